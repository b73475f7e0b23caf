using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Covers the home while the catalogue of the other mode is loaded.</summary>
public sealed class SwitchModePopup : StateView
{
    /// <summary>Seconds for the content service's check of the songs. Those that it withdraws later leave the list then.</summary>
    private const double LongestCheck = 10;

    public UiText loadingTxt = null!;

    private static bool IsEntering => Prefs.GetInt(KidModeController.PREF_KID_MODE) == 1;

    public static void FilterQvn()
    {
        var content = QVNHelper.Instance;
        content.RefreshQvn(() =>
        {
            content.FilterMainSongList();
            content.FilterOfflineCache();
        }, content.FilterWhenOffline);
    }

    public override void OnEnable() => loadingTxt.SetKey(IsEntering ? "1313" : "1314");

    public override void OnAfterShow() => StartRoutine(Switch(IsEntering));

    /// <summary>There is no song list until the switch is over, so it cannot be left.</summary>
    public override void OnKeyBack() { }

    private IEnumerator Switch(bool isKid)
    {
        var loader = LazyConfigLoader.Instance;
        loader.NextLazyParseConfig = () =>
        {
            FilterQvn();
            PlayerDataService.Instance.BuildCacheCategoryPosition();
            if (!isKid) PlayerDataService.Instance.ArrangeSongBasedOnData();
        };
        MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.HOME));
        if (isKid) loader.SwitchToKidMode();
        else loader.SwitchToNormalMode();
        yield return Wait.Seconds(0.25f);
        yield return loader.ParseAll();
        // The menus' music is the other mode's last song.
        GlobalService.Instance.CurrentSongPlay = null;
        PlaySongPreviewManager.Instance.ShowNone();
        AudioEffectManager.Instance.StopBG(fade: false);
        var latest = Clock.RealTime + LongestCheck;
        yield return Wait.Until(() => QVNHelper.Instance.FilterFinished || Clock.RealTime > latest);
        MessageBus.Annouce(new Message(MessageBusType.SwitchGameMode));
        yield return Wait.Seconds(0.15f);
        if (!AudioEffectManager.Instance.IsMusicMuted) PlaySongPreviewManager.Instance.PlayFirstSongAsPreview();
        yield return Wait.Seconds(0.2f);
        MessageBus.Annouce(new Message(MessageBusType.ClearStateDiscovery));
        if (isKid) ConfigManager.Instance.configSongPack?.RefreshAllPacks();
        Close();
        if (isKid) KidModeController.HandleShowAuthentication();
    }
}
