using System.Collections;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

// What the song list points out.
public sealed partial class UGUI_Home
{
    private const float TooltipSeconds = 6;

    /// <summary>Tells a player who put off the rating where feedback can be given.</summary>
    public UiGroup tooltip = null!;

    private bool _pointsAtPlay;

    private void ListenForHints()
    {
        this.Listen(MessageBusType.ShowToolTip, ShowToolTip);
        this.Listen(MessageBusType.SkipCheckPointOnboarding, PointAtFirstSong);
        this.Listen(MessageBusType.DownloadOnboarding, () => StartRoutine(PointAtDownload()));
        this.Listen(MessageBusType.SetSceneType, StopPointing);
    }

    private void ShowToolTip()
    {
        tooltip.Node.Active = true;
        tooltip.Alpha = 1;
        // Slow at first, so that the text stays readable for most of the fade.
        Tween.To(tooltip, () => tooltip.Alpha, alpha => tooltip.Alpha = alpha, 0, TooltipSeconds)
            .Ease(static part => MathF.Pow(part, 4)).OnDone(() => tooltip.Node.Active = false);
    }

    /// <summary>The tour of the checkpoints goes on in a game, so it asks for a song that has one to be played.</summary>
    private void PointAtFirstSong()
    {
        if (GlobalService.Instance.CurrentSongPlayType == "home") StartRoutine(PointWhenShown());
    }

    private IEnumerator PointWhenShown()
    {
        yield return Wait.Until(() => _tabs.Count > 0);
        if (RevealFirstOpenSong(HasCheckpoint) is not { } card)
        {
            GlobalService.Instance.isSkipCheckPointOnboarding = false;
            yield break;
        }

        var hints = OnboardingManager.Instance;
        hints.AppendVip(
            card.controls.Node, card.Node, Localization.Get("song.try_checkpoints"), (int)OnboardingManager.TOOLTIPPOS.BOTTOM,
            lockBackgroundTouch: true, haveExit: true,
            onShow: () =>
            {
                // During this tour the hole presses nothing, so the click has to reach the card itself.
                hints.SetMaskRaycastTarget(false);
                _pointsAtPlay = true;
                AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.play);
            },
            onExit: () =>
            {
                _pointsAtPlay = false;
                GlobalService.Instance.isSkipCheckPointOnboarding = false;
                AnalyticsHelper.LogTutorialExitClick(FeatureScreen.play);
            });
    }

    private static bool HasCheckpoint(ConfigSongDataItem song) =>
        PlayerDataService.Instance.GetSongData(song) is { } record && Checkpoints.Reached(record.star) > 0;

    /// <summary>The members' tour shows how to fetch a song ahead of play.</summary>
    private IEnumerator PointAtDownload()
    {
        yield return Wait.Until(() => _tabs.Count > 0);
        if (RevealFirstOpenSong(SongDownloadMark.IsOfferedFor) is not { download: { } mark } card)
        {
            ToastMessage.Instance.ShowText(Localization.Get("song.all_downloaded"), 1);
            yield break;
        }

        OnboardingManager.Instance.AppendVip(
            mark.button, card.Node, Localization.Get("song.try_download"), (int)OnboardingManager.TOOLTIPPOS.BOTTOM,
            lockBackgroundTouch: true, haveExit: true,
            onShow: static () => AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.download),
            onHighlightClick: static () => AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.download),
            onExit: static () => AnalyticsHelper.LogTutorialExitClick(FeatureScreen.download));
    }

    private SongCardUGUI? RevealFirstOpenSong(Predicate<ConfigSongDataItem> fits)
    {
        Choose(_tabs[0].id);
        var row = _rows.FindIndex(row => row >= 0 && SongOffer.Of(_songs[row]).IsOpen && fits(_songs[row]));
        if (row < 0) return null;
        list.ScrollTo(row);
        return list.RowAt(row)?.Need<SongCardUGUI>();
    }

    private void OnSongClicked(SongCardUGUI card, ConfigSongDataItem song)
    {
        if (_pointsAtPlay) AnalyticsHelper.LogTutorialButtonClick(FeatureScreen.play);
        StopPointing();
    }

    private void StopPointing()
    {
        if (_pointsAtPlay) OnboardingManager.Instance.SkipCheckpointHighlight_OnClick();
        _pointsAtPlay = false;
    }
}
