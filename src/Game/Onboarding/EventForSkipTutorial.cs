/*
 * Sends analytics in one pass, through MakeUpEvents. The tutorial events of the first unlocked
 * song go out first, then the song events of each unlocked one, the impressions of the top main
 * songs and the single events. All of them pass through Log, which reads the count back out of the
 * parameters and also stores it as the accumulated count of that event name.
 */
namespace Starlume;

/// <summary>Logs the events that a skipped tutorial would have produced.</summary>
public static class EventForSkipTutorial
{
    public const string SONG_IMPRESSION = "song_impression";
    private const string CountKey = "accumulated_count";

    private static readonly string[] otherEvents =
    [
        "demographic_survey", "FN_demographic_survey_end", "FN_Tutorial_Play_Click", "FN_Song_15s", "FN_Song_30s", "FN_Song_45s",
        "FN_Song_60s", "FN_Song_End_Tutorial", "home_first_click", "event_tutorial_preview_button_shown",
        "event_tutorial_home_button_shown",
    ];

    private static readonly string[] standardizedEventsTutorial = ["me_start", "me_result", "unique_song_end", "song_end"];

    private static readonly string[] standardizedEvents =
        ["song_unlock", "song_click", "song_ap", "unique_song_start", "song_start", "song_result"];

    public static void MakeUpEvents(ConfigSongDataItem?[] unlockedSongs)
    {
        // An empty array or a null first entry fails the pattern, and these events are left out.
        if (unlockedSongs is [{ } first, ..])
            foreach (var (index, name) in standardizedEventsTutorial.Index()) Log(name, GetSongParams(first, index + 1));
        foreach (var (index, song) in unlockedSongs.Index())
        {
            // A null entry still uses up its number: of [a, null, c], c is logged with count 3.
            if (song == null) continue;
            foreach (var name in standardizedEvents) Log(name, GetSongParams(song, index + 1));
        }

        foreach (var (index, song) in FirstRun.MainSongs.Take(SkipTutorial.TopSongs).Index())
            Log(SONG_IMPRESSION, new() { ["song_id"] = song.id, ["song_qvn_id"] = song.qvnID, [CountKey] = index + 1 });
        foreach (var name in otherEvents) Log(name, new() { [CountKey] = 1 });
    }

    public static Dictionary<string, object> GetSongParams(ConfigSongDataItem song, int count) =>
        new() { ["song_id"] = song.id, ["song_qvn_id"] = song.qvnID, ["song_name"] = song.songName, [CountKey] = count };

    private static void Log(string name, Dictionary<string, object> parameters)
    {
        // The parameters must hold a boxed int under CountKey; a missing key or another number
        // type throws here.
        var count = (int)parameters[CountKey];
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, parameters);
        AnalyticsHelper.SetAccummulatedCount(name, count);
    }
}
