using Starlume.Engine;
using static Starlume.PlaylistTutorial;

namespace Starlume;

// The one-time hints, and the last step of the playlist tour.
public sealed partial class PlaylistViewController
{
    // Kept in the options, which outlast a game, so that neither happens again on the return.
    private const string TryNowOption = "triggerTryNow";
    private const string OpenedAddSongOption = "openedAddSong";

    public PlaylistHint tutorialPlay = null!;

    /// <summary>The plain hint, the step of the tour with its exit button.</summary>
    public UiStates tutorialPlayState = null!;

    public PlaylistHint tutorialShuffle = null!;

    private bool IsTryNow => FlagOption(TryNowOption);
    private bool CanTeach => IsVip && Model.Count > 0;

    public override void OnAnimationEnded(bool isMoveIn)
    {
        if (!isMoveIn)
        {
            if (TextOption("sourceView") == FromDiscovery) AnnounceClose();
            return;
        }

        // A purchase may have brought up the play hint during the slide.
        if (!tutorialPlay.IsShown && !CheckShowTutorialPlay()) TutorialPlay_OnClose();
        if (TextOption("sourceView") == FromCreate && Options.TryAdd(OpenedAddSongOption, true)) ButtonAdd_OnClick();
    }

    /// <summary>The shuffle hint follows the play hint.</summary>
    [Bindable]
    public void TutorialPlay_OnClose()
    {
        if (CanTeach && PlaylistHint.TakeFirstTime(PREF_USER_COMPLETE_SHUFFLE_PLAYLIST)) tutorialShuffle.Show(shuffle.Node);
    }

    [Bindable]
    public void OnClickExit()
    {
        Options[TryNowOption] = false;
        tutorialPlay.Hide();
        AnalyticsHelper.LogTutorialExitClick(FeatureScreen.nonstop);
    }

    private bool CheckShowTutorialPlay()
    {
        if (!CanTeach || !PlaylistHint.TakeFirstTime(PREF_USER_COMPLETE_PLAY_PLAYLIST)) return false;
        AnalyticsHelper.LogNormal("play_playlist_popup_shown");
        ShowPlayHint(state: 0);
        return true;
    }

    private void TryNowPlaylist()
    {
        if (Model.Count == 0) return;
        if (!Prefs.Has(PREF_USER_COMPLETE_SHUFFLE_PLAYLIST)) PlaylistHint.TakeFirstTime(PREF_USER_COMPLETE_PLAY_PLAYLIST);
        ShowPlayHint(state: 1);
        AnalyticsHelper.LogTutorialPopupShown(FeatureScreen.nonstop);
    }

    private void ShowPlayHint(int state)
    {
        tutorialPlay.Show(buttonPlay.Node);
        tutorialPlayState.Set(state, animated: false);
    }
}
