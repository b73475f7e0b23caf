// What the change of screens asks of others; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

/// <summary>
/// Openings are written to the log, while the removal of a popup leaves no trace, so the log alone
/// does not show which popup is still open.
/// </summary>
internal static class ScenePopupTracking
{
    public static void StoreCurrentScene(string name) => EngineLog.Info("[screen] " + name);
    public static void StoreCurrentPopup(string name) => EngineLog.Info("[popup] " + name);
    public static void RemoveCurrentPopup(string name) { }
}

/// <summary>
/// The methods do nothing, so callers can ask for music and sounds and simply get silence.
/// </summary>
internal sealed class AudioEffectManager : MonoSingleton<AudioEffectManager>
{
    public void StopBG(bool isStop, bool isFade) { }
    public void PlayBGwithCache(ConfigSongDataItem? song, float delay) { }
    public void PlayGoToGame() { }
    public void PlayTabChange() { }
}

internal sealed class PlaySongPreviewManager : MonoSingleton<PlaySongPreviewManager>
{
    public void Reset() { }
}

internal sealed class AdsHelperV2 : MonoSingleton<AdsHelperV2>
{
    public void ShowBanner(string origin, string location, bool isForced) { }
    public void HideBanner(bool isForced) { }
}

internal static class ScreenAnswers
{
    /// <summary>
    /// Makes LogOpenScene callable on AnalyticsHelper itself; the scene's name goes out as the
    /// value of one ordinary event.
    /// </summary>
    extension(AnalyticsHelper)
    {
        public static void LogOpenScene(string name) => AnalyticsHelper.LogNormalAnalytic("Open scene", "scene Name", name);
    }
}
