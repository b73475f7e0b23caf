/*
 * Sends the old form of song events and decides which forms of an event go out.
 * LogStandardizedEvent reads the option and calls up to two delegates, and the exceptions they
 * throw end there as log entries. SendOldForm takes an event's row from OldKeys, lets
 * AddSongValues fill it, and translates the name only for sending. AddSongValues turns to
 * OldFormValue for the keys it does not know itself. The name table is shared static state that
 * LoadOldEventNames replaces.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Some song events have an old form beside the standardized one, with another name and other parameters.</summary>
public sealed partial class AnalyticsHelper
{
    /// <summary>
    /// Stays empty until LoadOldEventNames has run; until then events of the old form go out under
    /// their standardized names.
    /// </summary>
    private static readonly Dictionary<string, string> OldEventNames = [];

    /// <summary>
    /// Rows are found by the standardized name. LogSong takes a missing row to mean that the event
    /// has no old form, while an empty row still sends the event, without parameters. A key must be
    /// given by the caller or be known to AddSongValues or OldFormValue, or building the event
    /// throws.
    /// </summary>
    private static readonly Dictionary<string, string[]> OldKeys = new()
    {
        ["song_ap"] = ["song_id", "song_name", "type", "No", "genre", "category"],
        ["song_unlock"] = ["song_id", "song_name", "type", "No", "genre", "quantity", "category"],
        ["song_result"] =
        [
            "song_id", "song_name", "type", "tile_count", "perfect_pct", "great_pct", "cool_pct", "score", "continue_count", "per_streak",
            "time_played", "achievement", "No", "category",
        ],
        ["song_click"] = ["song_id", "song_name"],
        ["song_revive"] = ["count", "revive_type", "song_playtime"],
        ["song_revive_impression"] = [],
        ["me_start"] =
        [
            "song_id", "song_name", "type_song", "item_source", "unlock", "play_type", "song_mode", "song_difficulty", "current_count",
            "accumulated_count",
        ],
        ["me_result"] =
        [
            "song_id", "song_name", "type_song", "unlock", "item_source", "progress", "score", "playtime", "note_midi", "playtime_midi",
            "currency", "type_currency", "current_count", "accumulated_count", "revive_count", "play_type", "song_mode", "song_difficulty",
        ],
    };

    /// <summary>Overrides the configuration's choice of forms: 0 old, 1 standardized, 2 both.</summary>
    public static int? ForcedAnalyticOption { get; set; }

    /// <summary>
    /// Calls the forms that the configuration chooses, the old one with the old name. A song starts also when its event fails.
    /// </summary>
    public static void LogStandardizedEvent(string name, Action<string>? oldForm, Action<string>? standardized)
    {
        // A forced 0 also wins, since only null falls through to the configuration. A number
        // outside 0 to 2 sends neither form.
        var option = ForcedAnalyticOption ?? ConfigManager.Instance.configsFrb.AnalyticOption;
        try
        {
            if (option is 0 or 2) oldForm?.Invoke(ConvertToOldEventName(name));
            if (option is 1 or 2) standardized?.Invoke(name);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, name);
        }
    }

    public static string ConvertToOldEventName(string name) => OldEventNames.GetValueOrDefault(name, name);

    /// <summary>Reads lines of "standardized name,old name"; other lines are ignored.</summary>
    public static void LoadOldEventNames(string text)
    {
        // A load replaces the table instead of adding to it.
        OldEventNames.Clear();
        // Just lines with exactly one comma match. Trim also takes off the carriage return of a
        // Windows line end, and a name that occurs twice keeps its last translation.
        foreach (var line in text.Split('\n'))
            if (line.Split(',') is [var name, var oldName]) OldEventNames[name.Trim()] = oldName.Trim();
    }

    private static void SendOldForm(string name, ConfigSongDataItem song, params ReadOnlySpan<(string Key, object Value)> given)
    {
        // Starts empty, unlike SendSong, so the old form carries its own row and not the shared
        // song set.
        var data = new Dictionary<string, object>();
        AddSongValues(data, song, OldKeys[name], given);
        LogNormalAnalyticMultipleKeyValue(ConvertToOldEventName(name), data);
    }

    private static void SendOldMeResult(ConfigSongDataItem song, int score, float percent, int coins)
    {
        var run = GlobalService.Instance;
        // The flag is set before sending, so further results skip the event while it stays set.
        if (!run.isTriggerEvent_UserActivated && run.GetSongStartTotal(addOne: false) > 1)
        {
            run.isTriggerEvent_UserActivated = true;
            LogNormalAnalytic("user_activated");
        }

        // The cast cuts the fraction: 99.9 percent is sent as 99.
        SendOldForm("me_result", song, ("progress", (int)percent), ("score", score), ("currency", coins),
            ("current_count", run.GetSongPlayedCount_ID(song.id, isResultScreen: true)));
    }

    private static object? OldFormValue(string key, ConfigSongDataItem song)
    {
        var notes = AnalyticsContext.Notes;
        // A null, such as a missing list position, makes AddSongValues leave the key out. The
        // remainder in note_midi keeps the index inside the list: with 10 notes, 10 hits read note
        // 0 and 12 hits read note 2.
        return key switch
        {
            "song_id" => song.id,
            "song_name" => song.songName,
            "type" or "type_song" => song.songTypeAnalyticsName,
            "No" => ListPosition(song),
            "perfect_pct" => GetPct(Counter.pefect, Counter.tile_hit),
            "great_pct" => GetPct(Counter.good, Counter.tile_hit),
            "cool_pct" => GetPct(Counter.bad, Counter.tile_hit),
            "per_streak" => Counter.perfect_streak,
            "unlock" => song.Types_S.ToString(),
            "play_type" => GlobalService.Instance.isPlayingANewSong ? "no_replay" : "replay",
            "song_mode" => GetModeLog(song),
            "song_difficulty" => song.difficult.ToString(),
            "accumulated_count" => GlobalService.Instance.GetSongStartTotal(addOne: false),
            "note_midi" => notes.Count == 0 ? 0 : notes[Counter.tile_hit % notes.Count].nodeID,
            "playtime_midi" => notes.Count == 0 ? 0f : notes[^1].timeAppear,
            "type_currency" => "coin",
            _ => throw new ArgumentException($"No song event has the key '{key}'."),
        };
    }
}
