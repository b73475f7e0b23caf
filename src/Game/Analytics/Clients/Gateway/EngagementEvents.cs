/*
 * Builds the records that follow a song from impression and click through start, end, result,
 * failure and revival. Each method joins the field groups of its arguments under a fixed event
 * name, and LogEvent adds the common fields before EventGateway.Dispatch sends the record on.
 * Groups can be joined only while their keys differ, because Dispatch rejects a repeated key.
 */
using Field = (string Key, object? Value);

namespace Starlume;

/// <summary>The gateway's records about songs. A custom key must not repeat one of the record.</summary>
public static class EngagementEvents
{
    /// <summary>
    /// Seven values come from the song, two from the place and six are common, so the record holds
    /// fifteen. The connection is part of the song, not of the place.
    /// </summary>
    public static void LogSongStart(GatewaySong song, GatewayPlace place, params Field[] custom) =>
        LogEvent("song_start", [.. song.Fields(), .. place.Fields()], custom);

    public static void LogSongImpression(GatewaySong song, GatewayPlace place, params Field[] custom) =>
        LogEvent("song_impression", [.. song.Fields(), .. place.Fields()], custom);

    public static void LogSongClick(GatewaySong song, GatewayPlace place, params Field[] custom) =>
        LogEvent("song_click", [.. song.Fields(), .. place.Fields()], custom);

    public static void LogSongAP(GatewaySong song, GatewayPlace place, params Field[] custom) =>
        LogEvent("song_ap", [.. song.Fields(), .. place.Fields()], custom);

    public static void LogSongUnlock(GatewaySong song, GatewayPlace place, params Field[] custom) =>
        LogEvent("song_unlock", [.. song.Fields(), .. place.Fields()], custom);

    public static void LogMeStart(GatewaySong song, GatewayPlace place, params Field[] custom) =>
        LogEvent("me_start", [.. song.Fields(), .. place.Fields()], custom);

    /// <summary>
    /// The play time is a single field here. GatewayResult has the same key, ep_song_playtime, so
    /// adding its fields to this event would throw.
    /// </summary>
    public static void LogSongEnd(GatewaySong song, GatewayPlace place, int songPlayTime, params Field[] custom) =>
        LogEvent("song_end", [.. song.Fields(), .. place.Fields(), ("ep_song_playtime", songPlayTime)], custom);

    public static void LogSongResult(GatewaySong song, GatewayPlace place, GatewayResult result, params Field[] custom) =>
        LogEvent("song_result", [.. song.Fields(), .. place.Fields(), .. result.Fields()], custom);

    public static void LogMeResult(GatewaySong song, GatewayPlace place, GatewayResult result, params Field[] custom) =>
        LogEvent("me_result", [.. song.Fields(), .. place.Fields(), .. result.Fields()], custom);

    /// <summary>
    /// Holds all that a song_result record does, plus the obstacle and the revive answer, which is
    /// passed on as the caller's text.
    /// </summary>
    public static void LogSongFailed(
        GatewaySong song, GatewayPlace place, GatewayResult result, string ostacleType, string ableToRevive, params Field[] custom) =>
        LogEvent("song_fail",
            [.. song.Fields(), .. place.Fields(), .. result.Fields(), ("ep_obstacle_type", ostacleType),
            ("ep_able_to_revive", ableToRevive)],
            custom);

    /// <summary>
    /// The two revive events take no place, so ep_location and ep_accumulated_count are absent
    /// unless passed as custom fields.
    /// </summary>
    public static void LogSongRevive(GatewaySong song, params Field[] custom) => LogEvent("song_revive", song.Fields(), custom);

    public static void LogSongReviveImpression(GatewaySong song, params Field[] custom) =>
        LogEvent("song_revive_impression", song.Fields(), custom);

    /// <summary>
    /// The event id is passed as text here, whereas AdsEvents and IAPEvents pass the Guid itself.
    /// </summary>
    public static void LogEvent(string name, Field[] parameters, params Field[] custom) =>
        EventGateway.Dispatch(name, [.. parameters, .. EventGateway.CommonFields(name, Guid.NewGuid().ToString()), .. custom]);
}
