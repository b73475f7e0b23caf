using System.Collections;
using Starlume.Engine;

namespace Starlume;

// The song's heart and add button, and the next song of a playlist that is being played.
public sealed partial class ResultSceneController
{
    /// <summary>The favourites are introduced once the player has played this many songs.</summary>
    private const int SongsBeforeFavoriteHint = 5;

    public SongPlaylistButtons playlistButtons = null!;
    public ResultAutoplay autoplay = null!;

    public void ButtonAddToPlaylist_OnClick() => playlistButtons.OnAdd();

    public void PressCancel_PlayListMode() => autoplay.Cancel();

    private void ShowPlaylistControls(GameResult result)
    {
        playlistButtons.Fill(result.Song);
        autoplay.Continue();
        if (result is { Star: >= 3, Reward: null } && !PlaylistManager.IsPlayingPlaylistMode) StartRoutine(IntroduceFavorites());
    }

    private IEnumerator IntroduceFavorites()
    {
        yield return Wait.RealSeconds(1);
        if (Overlays.Any || playlistButtons.favorite.IsOn || !OnboardingManager.Instance.CanShowOnboarding) yield break;
        if (PlayerDataService.Instance.GetPlayerData().GetTotalUniqueSongPlayed() < SongsBeforeFavoriteHint) yield break;
        if (!PlaylistHint.TakeFirstTime(OnboardingManager.PREF_ONBOARDING_RESULT)) yield break;
        ViewFramework.OpenPopup(
            nameof(PopupTutorialResultScreen), new MessageBoxDataModel { OnYesButtonClicked = () => playlistButtons.favorite.IsOn = true });
    }
}
