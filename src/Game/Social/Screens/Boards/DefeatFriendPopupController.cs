/*
 * Shows the player and a just-passed friend side by side and lets the player post the result.
 * OnSet must receive the friend's record first: it fills both panels and keeps the record and the
 * rank that OnShareClick later sends. Player figures are read from the profile each time, so the
 * share uses the current ones.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Compares the player with a friend who was just passed, and shares the moment. Opened with the friend's record.</summary>
public sealed class DefeatFriendPopupController : SSController
{
    public BeatenPlayer me = null!;
    public BeatenPlayer friend = null!;

    /// <summary>
    /// Stays null when the popup is opened with other data; the panels are then left unfilled and
    /// sharing does nothing while online.
    /// </summary>
    private OnePlayerRankingData? youBeatPlayer;
    private int meRank;

    /// <summary>As the friends' board counts them.</summary>
    private static int Crowns => BoardTotals.Of(Profile).Crown;

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        youBeatPlayer = data as OnePlayerRankingData;
        if (youBeatPlayer == null) return;
        meRank = LevelRankingService.Instance.infoAllSong.GetMeRankInFriendLeaderBoard();
        me.Show(Profile.facebook_name, Crowns, Profile.Level, meRank);
        // The friend is taken to stand directly below the player, so the rank is derived and not
        // looked up.
        friend.Show(youBeatPlayer.name, youBeatPlayer.totalCrown, youBeatPlayer.level, meRank + 1);
        if (SocialSdk.IsLoggedIn) me.ShowPicture(Profile.facebook_id);
        friend.ShowPicture(youBeatPlayer.id);
    }

    [Bindable]
    public void OnViewClick() => ViewFramework.OpenPopup("LeaderboardPopup");

    [Bindable]
    public void OnShareClick()
    {
        // Being offline still ends the post with a result, so the share flow is closed even though
        // no picture is made.
        if (!Device.IsOnline)
        {
            SocialPost.Instance.EndWith(SocialPost.NotShared);
            return;
        }

        if (youBeatPlayer == null) return;
        var own =
            new RawDataUserShare
            {
                rank = meRank,
                fbId = Profile.facebook_id,
                name = Profile.facebook_name,
                totalCrown = Crowns,
                level = Profile.Level,
            };
        // An account name can be empty, and the shared picture needs some label for the player.
        if (own.name.Length == 0) own.name = "ME";
        // The friend's row carries no account id and goes through ShareWindow.Anonymous before it
        // is shared.
        var other =
            new RawDataUserShare
            {
                rank = meRank + 1,
                name = youBeatPlayer.name,
                totalCrown = youBeatPlayer.totalCrown,
                level = youBeatPlayer.level,
            };
        SocialPost.Instance.ShareScreenshot(
            new() { typeScene = nameof(TYPESCENESHARE.rankUp), rawDataUser = [own, ShareWindow.Anonymous(other)] });
    }
}

/// <summary>One of the two players of the <see cref="DefeatFriendPopupController"/>.</summary>
public sealed class BeatenPlayer : Component
{
    public UiText name = null!;
    public UiText crowns = null!;
    public UiText level = null!;
    public UiText rank = null!;
    public UiImage avatar = null!;

    public void Show(string name, int crowns, int level, int rank)
    {
        this.name.Text = name;
        this.crowns.Text = $"{crowns}";
        this.level.SetKey("ui.level_short", level);
        // Zero and negative ranks mean no known place. If the player's rank is -1, the friend's
        // becomes 0, and both show dots.
        this.rank.Text = rank > 0 ? $"{rank}" : "...";
    }

    public void ShowPicture(string id) => ResourceLoaderManager.Instance.DownloadSprite(SocialSdk.PictureUrl(id), picture =>
    {
        // The download may finish after the popup has closed or without a picture, so both ends
        // are checked before the sprite is set.
        if (avatar.Alive() && picture.Alive()) avatar.Sprite = picture;
    });
}
