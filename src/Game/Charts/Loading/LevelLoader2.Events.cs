/*
 * Builds the analytics events of a load, from the first step to the opened audio. The loading
 * steps call LogLoading with an event's name, and the table of keys decides which values go with
 * it, taken from the song, the chart's type and the arguments. Onboarding events bypass the table
 * and carry one fixed pair.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Reports a load to the analytics.</summary>
public partial class LevelLoader2
{
    /// <summary>The loading events with their keys.</summary>
    private static readonly Dictionary<string, string> LoadingEvents = new()
    {
        ["get_midi_start"] = "from song_id song_qvn_id song_name",
        ["get_midi_success_s3"] = "type from song_id song_qvn_id time_download song_name",
        ["get_midi_fail_s3"] = "from song_id song_qvn_id time_download song_name",
        ["get_midi_success_qvn"] = "type from song_id song_qvn_id time_download song_name",
        ["get_midi_fail_qvn"] = "from song_id song_qvn_id time_download song_name",
        ["parse_midi_start"] = "type from song_id song_qvn_id song_name",
        ["parse_midi_success"] = "type song_qvn_id from song_id song_name",
        ["parse_midi_fail"] = "type song_qvn_id from song_id error song_name",
        ["get_mp3_start"] = "from song_id song_qvn_id song_name",
        ["get_mp3_success_s3"] = "from song_id time_download song_qvn_id song_name",
        ["get_mp3_fail_s3"] = "from song_id time_download song_qvn_id song_name",
        ["get_mp3_success_qvn"] = "from song_id time_download song_qvn_id song_name",
        ["get_mp3_fail_qvn"] = "from song_id time_download song_qvn_id song_name",
    };

    /// <summary>Without <paramref name="seconds"/> the step took the time since it began.</summary>
    private void LogLoading(string name, string from, string? error = null, float? seconds = null)
    {
        // Steps that know their download time pass it in; failures of the content service do not,
        // and report the time since the step began.
        var time = seconds ?? (float)(Clock.RealTime - stepStarted);
        // The reports know this time as a text for charts of the content service, and as a number everywhere else.
        var isText = name is "get_midi_success_qvn" or "get_midi_fail_qvn";
        // Keys and values alternate in the table's order: "from song_id" gives "from", its value,
        // "song_id", its value. A name that is not in the table throws.
        var items = new List<object>();
        foreach (var key in LoadingEvents[name].Split(' '))
        {
            items.Add(key);
            // The last arm takes whatever is not named above it, so a key new to the table needs
            // an arm of its own or it is sent with the error text.
            items.Add(key switch
            {
                "type" => isBlueprint ? "blueprintv4" : "midi",
                "from" => from,
                "song_id" => song.id,
                "song_qvn_id" => song.qvnID,
                "song_name" => song.songName,
                "time_download" => isText ? EventText.Of(time) : time,
                _ => error ?? "",
            });
        }
        AnalyticsHelper.LogGameSessionLoadingEvent(name, items);
    }

    private static void LogFirstSteps()
    {
        // Later songs send neither of the two events below.
        if (!IsFirstSong) return;
        AnalyticsHelper.LogGameSessionLoadingEvent("load MP3", []);
        LogOnboarding("FN Tutorial In Gameplay");
    }

    private static void LogOnboarding(string name) => AnalyticsHelper.LogGameSessionLoadingEvent(name, ["from", "onboarding"]);
}
