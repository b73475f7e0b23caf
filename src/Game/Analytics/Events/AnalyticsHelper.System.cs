/*
 * Turns system happenings into analytics events. Most methods hand a name and bare values to Send,
 * so the order of the arguments has to match the keys listed for that name in EventCatalogue. The
 * loading events share one id, held in GlobalService: the first step creates it, later steps and
 * the loading result read it, and the reset clears it.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Events of devices, loading, table updates and the install. Their keys are in <see cref="EventCatalogue"/>.</summary>
public sealed partial class AnalyticsHelper
{
    /// <summary>
    /// Compared with "&gt;", so a count of 2 still sends and a count of 3 does not.
    /// </summary>
    private const int MostUserIdMappings = 2;

    public static void LogAudioDeviceConnect(AudioDeviceInfo? device) => LogAudioDevice("extaudio_connect", device);
    public static void LogAudioDeviceDisconnect(AudioDeviceInfo? device) => LogAudioDevice("extaudio_disconnect", device);

    public static void LogNotificationClick(string json)
    {
        // With notifications off the JSON is not even parsed. A readable payload with a blank id
        // sends nothing and logs no error.
        if (!NotificationsSettingHandler.IsNotificationOn()) return;
        if (!JsonMapper.General.TryRead<ZelNotificationData>(json, out var data, out var error))
            LogV2.LogError("LogNotificationClick error: " + error);
        else if (!string.IsNullOrWhiteSpace(data.notification_id)) Send("ln_click", data.notification_id);
    }

    /// <summary>How a load ended that the player waited for. The first one of the install has a name of its own.</summary>
    public static void LogLoadingResult(LoadingType type, string songId, string songName, float time, string result, string errorId = "")
    {
        const string name = "loading_result";
        var reach = Device.Reach switch
        {
            Reach.Offline => "Offline",
            Reach.Carrier => "DataNetwork",
            _ => "Wifi",
        };
        // Other loading types leave this null, and Build then omits sqlite_size_kb.
        long? databaseSize = type == LoadingType.initial_loading ? SQLiteDBCleaner.GetDBFileSizeInKB() : null;
        var load = GlobalService.Instance.CurrentSessionSongLoading;
        // No id is created here. After a reset the text is empty and its key is left out, so log
        // the result before resetting if it should carry the id of its steps.
        var loadId = load == Guid.Empty ? "" : load.ToString();
        var data = EventCatalogue.Build(name, type.ToString(), songId, songName, time, reach, result, errorId, databaseSize, loadId)!;
        // The catalogue knows only the plain name, so the prefix is added after Build. The first
        // result goes out under the prefixed name instead of the plain one, not in addition.
        LogNormalAnalyticMultipleKeyValue(IsFirstTime("is_fired_FN_loading_result") ? "FN_" + name : name, data);
    }

    /// <summary>A step of loading a song. All steps up to the next reset carry the same id.</summary>
    public static void LogGameSessionLoadingEvent(string name, IEnumerable<object?> pairs)
    {
        var session = GlobalService.Instance;
        // Guid.Empty means that no load is running, so the first step after a reset starts a new
        // id.
        if (session.CurrentSessionSongLoading == Guid.Empty) session.CurrentSessionSongLoading = Guid.NewGuid();
        LogNormalAnalyticMultipleKeyValue(name, [.. pairs, "loading_session_id", session.CurrentSessionSongLoading.ToString()]);
    }

    public static void ResetGameSessionLoadingEvent() => GlobalService.Instance.CurrentSessionSongLoading = Guid.Empty;

    public static void LogSongListOTACheck(bool changed) => Send("check_songlist_ota", changed ? "1" : "0");
    public static void LogSongListOTALoadStart(string url) => Send("songlist_ota_load_start", url);
    public static void LogSongListOTALoadSuccess(string url, float duration) => Send("songlist_ota_load_end", url, duration);
    public static void LogAlbumOTACheck(bool changed) => Send("check_album_ota", changed ? "1" : "0");
    public static void LogAlbumOTALoadStart(string url) => Send("album_ota_load_start", url);
    public static void LogAlbumOTALoadSuccess(string url, float duration) => Send("album_ota_load_end", url, duration);

    public static void LogNewUserInstallation(string? attributionId, string? mediaSource, string? installTime, string? message) =>
        Send("new_user_installation", attributionId, mediaSource, installTime, message);

    /// <summary>Sent once for each install.</summary>
    public static void LogAFCreativeIds(string adId, string adSetId)
    {
        if (IsFirstTime("is_fired_af_user")) Send("af_user", adId, adSetId);
    }

    public static void LogUserIdMapping(Dictionary<string, object> data)
    {
        const string name = "map_user_id";
        // The limit is checked before TakeCount, so a call that is turned away does not use up a
        // count.
        if (GetAccumulatedCount(name, 1) > MostUserIdMappings) return;
        TakeCount(name);
        LogNormalAnalyticMultipleKeyValue(name, data);
    }

    /// <summary>
    /// Without a device all three values are null, and the type is a required key ("type!"), so
    /// Build drops the event without counting it.
    /// </summary>
    private static void LogAudioDevice(string name, AudioDeviceInfo? device) =>
        Send(name, device == null ? null : device.deviceType.ToEventString(), device?.deviceName, device?.deviceRawType);
}
