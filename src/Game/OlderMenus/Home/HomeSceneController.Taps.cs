/*
 * Turns taps on the older home into song starts, purchases and opened screens. A tapped row and
 * the replay item both go through RuntimePermission.Ensure and end in Play, which starts one song
 * at most until OnEnable sets ShouldProcessSongItemClick again. Buying stays on this screen and
 * redraws the row that asked.
 */
using Starlume;
using Starlume.Engine;

namespace Zelltone.Rovevazaz;

// What the older home's rows and buttons do.
public sealed partial class HomeSceneController
{
    public void OnSongItemClicked(ConfigSongDataItem song) => RuntimePermission.Ensure(() => PlaySong(song));

    /// <summary>
    /// Passes a fixed theme, where PlaySong takes the song's own ActionPhase.
    /// </summary>
    public void ReplayLastSong(ConfigSongDataItem song) => RuntimePermission.Ensure(() =>
    {
        LogV2.Log("Calling ReplayLastSong");
        Play(song, "STAGENEW");
    });

    public void PlaySong(ConfigSongDataItem song) => Play(song, song.ActionPhase);

    /// <summary>Buys the song at once, without a question.</summary>
    public void OnTryToBuySong(SongItemView row)
    {
        var offer = SongOffer.Of(row.Model);
        // A failed check ends the tap here: Buy isn't called and the row isn't redrawn.
        if (!SongPurchase.CheckBalance(offer)) return;
        SongPurchase.Buy(row.Model, offer);
        row.RefreshItemView();
    }

    [Bindable]
    public void LoginFacebook() => GlobalService.Instance.LoginFacebook();

    [Bindable]
    public void InviteFriends() => LeaderBoardAvatar2.ShowInvitation();

    [Bindable]
    public void ShowRewardedAd() => AdHelper.Instance.ShowRewardedVideoAds(TypeReward.Ruby, "HomeScene", "");

    [Bindable]
    public void OnlineTap() => OpenBattles("Battle_From_Home");

    [Bindable]
    public void OnlineTapbelow() => OpenBattles("Battle_From_Home_Below");

    [Bindable]
    public void OpenCrossPromotionInHome() => SceneManager.Instance.OpenPopup(Scenes.CrossPromotionPopup);

    private static void OpenBattles(string from)
    {
        SceneManager.Instance.OpenScene(Scenes.RoomPlayer);
        AnalyticsHelper.LogNormalAnalytic("MP Player Battle", "From", from);
    }

    private void Play(ConfigSongDataItem song, string theme)
    {
        if (!ShouldProcessSongItemClick) return;
        // Cleared before the scene opens, so that a second tap during the change returns above.
        ShouldProcessSongItemClick = false;
        new SongStart(song) { Theme = theme }.Choose();
        SceneManager.Instance.OpenScene(Scenes.GamePlay);
    }
}
