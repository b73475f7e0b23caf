/*
 * Refresh first puts the row into a neutral state and, for a signed-in player, ShowRanking then
 * adds the rank and the passed friend. It runs when the row is enabled and again on the ranking
 * and login messages, so it has to undo whatever an earlier run has shown. ShowRanking keeps the
 * passed friend in youBeatPlayer, which the click handlers read later to choose between a
 * challenge, a comparison and the song's ranking.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The result's row about friends: the player's rank among them on the song, or the friend who was just passed.</summary>
public sealed class FacebookResultController : Component
{
    private const int LongestName = 13;

    public UiText lbRanking = null!;
    public UiText lbLevelRanking = null!;
    public Node socialIcon = null!;
    public Node rankIcon = null!;
    public UiButton btnLevelRank = null!;

    // The friend who was passed
    public Node youBeatGroup = null!;
    public UiImage avatarFriend = null!;
    public UiText lbFriendName = null!;
    public Node btnSendNotify = null!;

    /// <summary>
    /// Set by ShowRanking, and null there unless the friend has a score above 0.
    /// </summary>
    private InfoPlayerInSong? youBeatPlayer;

    private static string SongId => GlobalService.Instance.CurrentSongPlay?.GetCorrectSongId() ?? "";

    public override void OnEnable()
    {
        this.Listen(MessageBusType.FinishGetInfoFacebook, OnSignedIn);
        this.Listen(MessageBusType.FinishSyncLevelRanking, Refresh);
        this.Listen(MessageBusType.FailSyncLevelRanking, Refresh);
        Listen(LevelRankingService.Instance.Refreshed, Refresh);
        this.Listen(MessageBusType.FacebookLoginFailed, OnSignInFailed);
        // Shows what is known already, without waiting for a message.
        Refresh();
    }

    [Bindable]
    public void OnLevelRankClick()
    {
        if (PlayerDataService.Instance.IsLoginedFacebook())
        {
            AnalyticsHelper.LogOpenLeaderBoardClick("result");
            SceneManager.Instance.OpenPopup(Scenes.LevelRanking, GlobalService.Instance.CurrentSongPlay);
            return;
        }

        OnLoginFacebookClicked();
        GlobalService.Instance.LoginFacebook();
    }

    /// <summary>
    /// Only logs the click; the login itself is started by OnLevelRankClick.
    /// </summary>
    public void OnLoginFacebookClicked() => AnalyticsHelper.LogFBLoginClick("result");

    /// <summary>Asks whether to challenge the friend who was passed.</summary>
    [Bindable]
    public void SendNotificationForFriend()
    {
        if (youBeatPlayer == null) return;
        var question = string.Format(Localization.Get("338"), youBeatPlayer.player_name);
        SceneManager.Instance.OpenPopup(Scenes.MessageInviteFriends, new MessageBoxDataModel(question, () =>
        {
            SceneManager.Instance.CloseScene();
            // The answer comes through a callback, by when the button may be gone.
            if (btnSendNotify.Alive()) btnSendNotify.Active = false;
        }));
        AnalyticsHelper.LogNormalAnalytic("friendchallenge_sent");
    }

    /// <summary>Compares the two players if the friend was passed on the friends' board too; otherwise shows the song's ranking.</summary>
    [Bindable]
    public void OnFriendClick()
    {
        var ranking = LevelRankingService.Instance;
        if (youBeatPlayer != null && ranking.infoAllSong.dicFriend.GetValueOrDefault(youBeatPlayer.player_id) is { } friend
            && ranking.HasPassed(friend))
            SceneManager.Instance.OpenPopup(Scenes.DefeatFriendPopup, friend);
        else
            OnLevelRankClick();
    }

    private void OnSignedIn()
    {
        lbLevelRanking.SetKey("167");
        // Locked while the ranking is loading; the Refresh that follows a finished or failed sync,
        // or a failed login, unlocks it.
        btnLevelRank.Interactable = false;
        ShowIcon(isSignedIn: true);
    }

    /// <summary>It may fail after the account was accepted, and the player can try again.</summary>
    private void OnSignInFailed()
    {
        // Has to come first: it unlocks the button, but also sets the caption, and would overwrite
        // the one for the failure.
        Refresh();
        lbLevelRanking.SetKey("402");
    }

    private void Refresh()
    {
        var isSignedIn = PlayerDataService.Instance.IsLoginedFacebook();
        btnLevelRank.Interactable = true;
        ShowIcon(isSignedIn);
        lbRanking.Text = "";
        // ShowRanking only switches these on, so a friend from an earlier run has to be hidden
        // here.
        youBeatGroup.Active = lbFriendName.Node.Active = btnSendNotify.Active = false;
        lbLevelRanking.Node.Active = true;
        // A starting caption: ShowRanking may replace it when the player leads, or hide it in
        // favour of a friend's name.
        lbLevelRanking.SetKey(isSignedIn ? "139" : "165");
        if (isSignedIn) ShowRanking();
    }

    private void ShowIcon(bool isSignedIn)
    {
        socialIcon.Active = !isSignedIn;
        rankIcon.Active = isSignedIn;
    }

    private void ShowRanking()
    {
        var ranking = LevelRankingService.Instance;
        // Offline or before the boards are ready, the row stays as Refresh has left it: no rank,
        // and the plain caption.
        if (!Device.IsOnline || !ranking.IsInit()) return;
        // A friend without points may only stand behind by name.
        youBeatPlayer = ranking.GetYouBeatPlayerBySong(SongId) is { RankedScore: > 0 } friend ? friend : null;
        var rank = ranking.GetRankMeBySong(SongId);
        // The rank counts from 0, so 0 is shown as 1; a negative one leaves the text empty.
        if (rank >= 0) lbRanking.Text = $"{rank + 1}";
        btnSendNotify.Active = youBeatPlayer != null;
        if (youBeatPlayer == null)
        {
            // Nobody leads alone.
            if (rank == 0 && ranking.infoAllSong.DicSong[SongId].listPlayer.ElementAtOrDefault(1) is { RankedScore: > 0 })
                lbLevelRanking.SetKey("163");
            return;
        }

        lbLevelRanking.Node.Active = false;
        youBeatGroup.Active = lbFriendName.Node.Active = true;
        var name = youBeatPlayer.player_name;
        // A name of 13 characters stays whole; one of 14 is cut to 13 and gets three dots.
        if (name.Length > LongestName) name = name.Start(LongestName) + "...";
        // Text 637 lets a translation place the name anywhere in the sentence; without it, the
        // name goes behind text 168.
        lbFriendName.Text = Localization.Has("637") ? Localization.Get("637").Replace("[name]", name) : Localization.Get("168") + name;
        // The picture arrives through a callback, so the name does not wait for it.
        ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(youBeatPlayer.player_id),
            WhileEnabled<Sprite>(picture => avatarFriend.Sprite = picture));
        Prefs.SetInt(GameConsts.LeaderboardKey, 1);
        AnalyticsHelper.LogNormalAnalytic("Song_beatfriend");
    }
}
