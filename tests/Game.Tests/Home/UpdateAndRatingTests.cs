/*
 * Covers the two requests the game makes of its player, to update and to rate. A pure comparison
 * of versions comes first, then a compulsory update that blocks the home, an optional one with
 * limits on how often it shows, and the rating with its thresholds. The tests start their own
 * games, because some need settings or a link opener in place before the start. Links are recorded
 * by Remember instead of being opened.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Home;

public sealed class UpdateAndRatingTests
{
    private static RequireUpdatePopupHandler Updates => RequireUpdatePopupHandler.Instance;

    /// <summary>
    /// The order is 1 when the configured version is the newer one. Parts compare as numbers, so
    /// 1.10.0 is above 1.9.9; a fourth part is ignored, a part that is no number counts as 0, and
    /// 3.1 with its two parts ranks below 1.0.0.
    /// </summary>
    [Theory]
    [InlineData("1.2.3", "1.2.4", 1)]
    [InlineData("1.10.0", "1.9.9", -1)]
    [InlineData("1.2.3", "1.2.3.9", 0)]
    [InlineData("1.0.0", "3.1", -1)]
    [InlineData("1.x.2", "1.0.2", 0)]
    public void Versions_compare_by_three_numbers(string app, string configured, int order) =>
        Assert.Equal(order, RequireUpdatePopupHandler.CompareVersions(app, configured));

    [Fact]
    public void A_forced_update_keeps_the_home_closed()
    {
        // The home does not open here, so the start is over as soon as an overlay is up.
        using var game = new GameDriver(prepare: _ => PopupSamples.ForceUpdate(), until: () => Overlays.Any);
        List<Uri> opened = [];
        Device.Opener = link => Remember(opened, link);
        // Following a link would close the popup.
        LinkInbox.Leave(Files.DataFolder, "starlume://open?PlaySong=101");
        game.Run(2);
        game.Tap("update");
        game.Press(Keys.Back);
        game.Press(Keys.Back);
        Assert.Equal(Deployment.StorePage, Assert.Single(opened).ToString());
        Assert.Equal("RequireUpdatePopup", ViewFramework.CurrentPopup);
        Assert.False(GameDriver.IsOpen(Scenes.MergeSceneUI_3));
    }

    [Fact]
    public void An_optional_update_keeps_to_its_limits_until_a_new_version_is_named()
    {
        using var game = new GameDriver();
        var now = Clock.UtcNow;
        List<bool> offers = [];
        // Day 0 offers once and then meets the daily limit; day 1 makes the second offer; day 2
        // meets the limit of two in all, until 9.1.0 starts a new count.
        foreach (var (day, version) in new[] { (0, "9.0.0"), (0, "9.0.0"), (1, "9.0.0"), (2, "9.0.0"), (2, "9.1.0") })
        {
            Clock.WallClock = () => now.AddDays(day);
            // Drops the handler as a new session would, so that the limit for one session does not
            // hide what the other limits do.
            Updates.DestroyNow();
            ConfigManager.Instance.configsFrb!.requireUpdateConfig =
                new() { optionalVersion = version, maxShow = 2, showPerDay = 1, showPerSession = 1 };
            Updates.OnRemoteConfigFetched();
            offers.Add(Updates.IsOptionalUpdate());
            if (offers[^1]) Updates.StoreCheckedOptionalUpdateVersion();
            // Holds on both paths: either no offer was due, or storing the one just made has used
            // up its limits.
            Assert.False(Updates.IsOptionalUpdate());
        }

        Assert.Equal([true, false, true, false, true], offers);
    }

    /// <summary>
    /// Five stars close the matter, while two count as a dislike and lead on to the feedback.
    /// </summary>
    [Theory]
    [InlineData(5, "CLOSED", "")]
    [InlineData(2, "DISLIKE", "FeedbackPopup")]
    public void The_rating_is_asked_again_after_later_but_not_after_an_answer(int stars, string answer, string next)
    {
        List<Uri> opened = [];
        using var game = new GameDriver(prepare: _ => Device.Opener = link => Remember(opened, link));
        Assert.False(IsAskedAt(14));
        Assert.True(IsAskedAt(15));
        // Put off before the first game of a run.
        game.Restart();
        game.Open(Scenes.RateMessagePopup);
        game.Tap("later");
        // The first request comes at 15 song starts, and putting it off adds 50, so 64 is too
        // early and 65 is due.
        Assert.False(IsAskedAt(64));
        var hint = GameDriver.Find<UGUI_Home>().tooltip.Node;
        game.Until(() => hint.Active);
        game.Until(() => !hint.Active);
        Assert.True(IsAskedAt(65));
        game.Settle();
        Assert.False(hint.Active);
        // No star is chosen yet, so there is nothing to send.
        Assert.False(GameDriver.Find<RateMessagePopup>().RateBtn.Interactable);
        game.Tap("star" + stars);
        RatingRequest.Check();
        game.Tap("rate");
        // There is no store page to lead to.
        Assert.Equal((answer, 0, next), (Prefs.GetString("rating"), opened.Count, ViewFramework.CurrentPopup));
        Assert.False(IsAskedAt(200));

        bool IsAskedAt(int songStarts)
        {
            // Sets the count directly instead of playing that many songs; the result tells whether
            // a popup came up.
            GlobalService.Instance.CountSongStart = songStarts;
            RatingRequest.Check();
            return SceneManager.Instance.ShowPopUpWithFlow();
        }
    }

    private static bool Remember(List<Uri> opened, Uri link)
    {
        opened.Add(link);
        return true;
    }
}
