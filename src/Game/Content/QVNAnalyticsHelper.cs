namespace Starlume;

/// <summary>Tells the analytics of songs whose files did not come, and of songs chosen on the discovery screens. Only plain plays count.</summary>
public static class QVNAnalyticsHelper
{
    private static bool IsNormalPlay => GlobalService.Instance.PlayMode == GAME_PLAY_MODE.NORMAL;

    public static void GetMp3Fail(string songName, string reason) => Log("get_mp3_fail", new() { ["song_name"] = songName, ["reason"] = reason });

    public static void GetMIDIFail(string songName, string reason) => Log("get_midi_fail", new() { ["song_name"] = songName, ["reason"] = reason });

    public static void SongClick(string songName, string unlockType, string location) =>
        Log("song_click", new() { ["song_name"] = songName, ["unlock_type"] = unlockType, ["location"] = location });

    private static void Log(string name, Dictionary<string, object> data)
    {
        if (IsNormalPlay)
            AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, data);
    }
}
