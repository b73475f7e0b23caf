/*
 * Builds the parameters of three analytics events and passes them to Log, where the play mode is
 * checked for all of them, so a new event should go through it too.
 */
namespace Starlume;

/// <summary>Reports songs whose files did not come, and songs chosen on the discovery screens. Only normal plays count.</summary>
public static class QVNAnalyticsHelper
{
    public const string GET_MP3_FAIL = "get_mp3_fail";
    public const string GET_MIDI_FAIL = "get_midi_fail";
    public const string SONG_CLICK = "song_click";

    public static void GetMp3Fail(string songName, string reason) => Log(GET_MP3_FAIL, ["song_name", songName, "reason", reason]);

    public static void GetMIDIFail(string songName, string reason) => Log(GET_MIDI_FAIL, ["song_name", songName, "reason", reason]);

    public static void SongClick(string songName, string unlockType, string location) =>
        Log(SONG_CLICK, ["song_name", songName, "unlock_type", unlockType, "location", location]);

    /// <summary>
    /// The list alternates names and values, as in "song_name", songName, "reason", reason; an
    /// added parameter needs both, in that order.
    /// </summary>
    private static void Log(string name, List<object> pairs)
    {
        if (GlobalService.Instance.PlayMode == GAME_PLAY_MODE.NORMAL) AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, [.. pairs]);
    }
}
