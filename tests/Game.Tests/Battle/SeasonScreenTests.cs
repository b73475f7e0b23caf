/*
 * Checks the battle page, the season's board and its popups, mostly with the answers that
 * SeasonSamples.Serve gives in place of a service. Some tests call the countdown and the row
 * builder directly, while others tap through the screens or send the messages that the controller
 * would send. Tiers appear in two forms here: promotions are set up with the first place of a
 * tier, season rewards with the last. Since the controller is reached through its static Instance,
 * tests that need tiers fill them in before the screen reads them, except where a late arrival is
 * the point.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Ranking;

namespace Starlume.Game.Tests.Battle;

/// <summary>The battle page and the season's board, with a service that answers for them.</summary>
public sealed class SeasonScreenTests
{
    private const int Day = SeasonCountdown.DAY;
    private const int Hour = SeasonCountdown.HOUR;

    [Fact]
    public void The_time_left_is_told_in_days_or_in_hours()
    {
        using var host = new Headless();
        Localization.LoadFolder("texts");
        // From a full day on, the text has days and hours; below that, hours and minutes. What is
        // left over is dropped and not rounded, so one second less than a day reads 23h 59m.
        var texts = new[] { 25 * Hour, 59 * SeasonCountdown.MINUTE, Day, Day - 1, 0 }.Select(SeasonCountdown.TextOf);
        Assert.Equal(["01d 01h remain", "00h 59m remain", "01d 00h remain", "23h 59m remain", "00h 00m remain"], texts);

        var countdown = new Node("Time").Add<SeasonCountdown>();
        countdown.labels = [countdown.Node.Add<UiText>()];
        Localization.Language = "German";
        Assert.Equal("", countdown.labels[0].Text);
        // Started in one language and read in another: the change of language alone must rewrite a
        // running countdown.
        countdown.Run(25 * Hour);
        Localization.Language = "English";
        Assert.Equal("01d 01h remain", countdown.labels[0].Text);

        // Two hours in a minimised window
        Clock.Skip(7200);
        host.Run(3);
        // 25 hours less two are 23, which also takes the text from the days form to the hours
        // form.
        Assert.Equal("23h 00m remain", countdown.labels[0].Text);
    }

    [Fact]
    public void A_place_wins_what_its_tier_does()
    {
        using var game = new GameDriver();
        var tiers = APIRankingController.Instance.promotions;
        // Without tiers the answer is a tier of rank -1 and not null, so callers can read it
        // without a check.
        Assert.Equal(-1, SeasonRows.GetPromotionData(5).rank);
        // These ranks are the first places of the tiers: 10 still belongs to the tier from 1, 11
        // starts the next, and 5000 falls into the last. Rank 0 is no place and has no tier.
        tiers.AddRange(
            ((int[])[1, 11, 51, 101]).Select(
                (first, index) => new PromotionText { rank = first, rewardIdx = index, title = $"from {first}" }));
        Assert.Equal([-1, 0, 0, 1, 2, 2, 3, 3],
            ((int[])[0, 1, 10, 11, 51, 100, 101, 5000]).Select(
                rank => SeasonRows.GetPromotionData(rank) is { rank: > 0 } tier ? tier.rewardIdx : -1));

        // A full board ends with the last tier; headings stand above their first player, but not above the last row.
        foreach (var (players, expected) in new[] { (0, "0"), (11, "0"), (12, "0 11"), (100, "0 11 52 103") })
        {
            // Headings push the rows down. With 100 players, place 11 has ten players and one
            // heading above it, so its heading is row 11; place 51 has 50 and two, giving row 52;
            // the last follows 100 players and three headings as row 103. With 11 players the
            // second heading would stand right above the last row, so it is left out.
            var rows = SeasonRows.WithPromotions([.. Enumerable.Range(0, players).Select(_ => new UserRankingModel())]);
            Assert.Equal(expected,
                string.Join(' ', rows.Index().Where(row => row.Item.typeItem == ERankBMItem.Promotion).Select(row => row.Index)));
        }

        tiers.Clear();
        // Without tiers no heading is added, not even at the top.
        Assert.Equal(100, SeasonRows.WithPromotions([.. Enumerable.Range(0, 100).Select(_ => new UserRankingModel())]).Count);
    }

    [Fact]
    public void Pulling_the_board_down_asks_again_at_most_once_a_minute()
    {
        using var game = new GameDriver();
        var requests = 0;
        SeasonSamples.Serve(game, 100, isSignedIn: true, url =>
        {
            // Counted with Interlocked, because the requests need not be reported on the test's
            // own thread.
            if (url.EndsWith("/top")) Interlocked.Increment(ref requests);
        });
        game.Open(Scenes.RankingLeaderboardScreen);
        var list = GameDriver.Find<SeasonBoard>().loopList!;
        game.Until(() => list.Count == 100);
        // Opening the board makes the first request. A pull at once makes the second, one 5
        // seconds later is held back, and one a further 60 seconds on makes the third. The opening
        // itself therefore does not start the minute.
        foreach (var (wait, expected) in new[] { (0, 2), (5, 2), (60, 3) })
        {
            game.Run(wait);
            game.Drag("SeasonRows", new(0, -400));
            // The waiting row leaves again, whether or not anything was asked.
            game.Until(() => list.Count == 100);
            game.Run(0.5);
            // A pull of 0 shows that the list has sprung back as well.
            Assert.Equal((expected, 0f), (requests, list.Scroll.Pull.Y));
        }
    }

    [Fact]
    public void A_board_that_cannot_be_had_says_so_and_can_be_asked_again()
    {
        using var game = new GameDriver();
        // Opened before there is a service, so that the first request fails and the board offers
        // Reload.
        game.Open(Scenes.RankingLeaderboardScreen);
        SeasonSamples.Serve(game, 30, isSignedIn: false);
        game.Tap("Reload");
        game.Until(() => GameDriver.Find<SeasonBoard>().loopList!.Count == 30);
        Assert.False(GameDriver.CanReach("Reload"));
        // The board loads for a guest too, who is still offered to sign in.
        Assert.True(GameDriver.CanReach("SignIn"));
    }

    [Fact]
    public void The_page_explains_itself_once_and_its_tutorial_leads_to_the_board()
    {
        using var game = new GameDriver();
        // Neither the introduction nor the tutorial is marked as done, so both appear, the
        // introduction first.
        SeasonSamples.Serve(game, 30, isSignedIn: false);
        SeasonSamples.SwitchTutorialOn();
        game.Tap("BattleTab");
        game.Run(1);
        game.Tap("GotIt");
        game.Run(1.9);
        // Not yet: the player is to see it first.
        game.Press(Keys.Back);
        Assert.Equal("BattleRankingTutorial", ViewFramework.CurrentPopup);
        // Taps the tutorial's own copy of the button. It must close the tutorial and also do what
        // the real button does.
        game.Tap("Copies/SeasonRanking");
        Assert.Equal(("", "RankingLeaderboardScreen"), (ViewFramework.CurrentPopup, ViewFramework.CurrentScreen));
        Assert.Equal(1, Prefs.GetInt(BattleRankingTutorial.StepKey));

        // Goes back from the board and then from the page. The next visit gets 3 seconds in which
        // nothing may open.
        game.Press(Keys.Back);
        game.Press(Keys.Back);
        game.Tap("BattleTab");
        game.Run(3);
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void Rewards_show_together_as_soon_as_their_pictures_are_there()
    {
        using var game = new GameDriver();
        var popup =
            (BattleRankingRewardPopup)ViewFramework.OpenPopup("BattleRankingRewardPopup",
                new ResultDataUserSeason { data = new() { coin = 5 } })!;
        // Coins need no picture, so the popup is ready as soon as it has opened and no wait is
        // needed.
        Assert.Equal("ready", popup.stateReward.Current);
        popup.Close();
        game.Settle();

        // The second time the pictures are there at once. Only the first two of a frame's ids are pictures.
        RankingSamples.Answer(_ => "");
        var withPictures = new ResultDataUserSeason { data = new() { rank_frame = "frame_wave,medal_star,x", avatar = ["Rare_2"] } };
        for (var i = 0; i < 2; i++)
        {
            popup = (BattleRankingRewardPopup)ViewFramework.OpenPopup("BattleRankingRewardPopup", withPictures)!;
            game.Until(() => popup.stateReward.Current == "ready", what: "The pictures");
            popup.Close();
            game.Settle();
        }

        // The end of a season is told before the tiers come.
        var ended = (BattleRankingSeasonEndedPopup)ViewFramework.OpenPopup("BattleRankingSeasonEndedPopup", SeasonSamples.Reward)!;
        APIRankingController.Instance.seasonRewards = [.. ((int[])[1, 2, 3, 10, 50, 100]).Select(rank => new SeasonReward { rank = rank })];
        // The result is an index into listGift: places 11, 51 and 101 lie just past the tiers
        // ending at 10, 50 and 100 and give 2, 3 and 4. The sample reward's place 12 shares index
        // 2 with place 11, hence the picture expected below.
        Assert.Equal([2, 3, 4, 0], ((int[])[11, 51, 101, 1]).Select(ended.GetStateGift));
        MessageBus.Annouce(new Message(MessageBusType.GetSeasonData, Day));
        game.Settle();
        Assert.Same(ended.listGift[2], ended.giftImg.Sprite);
    }

    [Fact]
    public void A_reward_that_comes_after_the_player_has_left_for_a_battle_is_told_on_the_return()
    {
        using var game = new GameDriver();
        Prefs.SetInt("ShardBattle", 1);
        Prefs.SetInt(BattleRankingTutorial.StepKey, BattleRankingTutorial.Done);
        SeasonSamples.Serve(game, 0, isSignedIn: true);
        game.Tap("BattleTab");
        game.OpenScene(Scenes.RoomPlayer);
        // The home is gone by now, so the message has no page to open a popup on. It must be kept
        // and not lost, without disturbing the battle.
        MessageBus.Annouce(new Message(MessageBusType.GetUserSeasonReward, SeasonSamples.Reward));
        game.Settle();
        Assert.Equal("", ViewFramework.CurrentPopup);
        // The first return tells of the reward and uses it up; the second must show nothing.
        for (var visit = 0; visit < 2; visit++)
        {
            game.OpenScene(Scenes.MergeSceneUI_3);
            game.Run(1);
            Assert.Equal(visit == 0 ? "BattleRankingSeasonEndedPopup" : "", ViewFramework.CurrentPopup);
            ViewFramework.CloseAllPopups();
            game.OpenScene(Scenes.RoomPlayer);
        }
    }

    [Theory]
    [InlineData("English")]
    [InlineData("Japanese")]
    public void The_rules_list_what_each_rank_wins(string language)
    {
        using var game = new GameDriver();
        Localization.Language = language;
        // The ranks are last places, so the entry for 10 is headed "4-10", while 1, 2 and 3 each
        // stand alone.
        APIRankingController.Instance.seasonRewards =
            [.. ((int[])[1, 2, 3, 10, 50, 100]).Select(rank => new SeasonReward { rank = rank, diamond = 7 })];
        game.Open(Scenes.BattleRankingSeasonRulePopup);
        var lines = GameDriver.TextOf("Rules").Split('\n', StringSplitOptions.RemoveEmptyEntries);
        // Each of the six tiers gives a heading and one prize line, 12 in all. Skipping four
        // passes places 1 and 2; the next three are place 3, its prize and the heading of the tier
        // after it.
        Assert.Equal([$"{Localization.Get("926")} 3", $"- {Localization.Get("917", 7)}", $"{Localization.Get("926")} 4-10"],
            lines.Skip(4).Take(3));
        Assert.Equal(12, lines.Length);
    }

    [Fact]
    public void A_chosen_avatar_is_worn_and_counts_as_seen()
    {
        using var game = new GameDriver();
        RankingSamples.Answer(_ => "");
        var owned = APIRankingController.Instance.RankingData.allAvatar;
        owned.AddRange(["Epic_1", "Rare_2"]);
        APIRankingController.Instance.RankingData.curAvatarType = "Epic_1";
        game.Open(Scenes.BattleRankingSeasonAvatarPopup, owned);
        Assert.All(SceneTree.FindAll<AvatarNotification>().Where(mark => mark.id.Length > 0),
            mark => Assert.True(mark.notification.Active));
        SceneTree.FindAll<BattleRankingSeasonAvatarItem>().Single(item => item.id == "Rare_2").OnAvatar_Click();
        game.Press(Keys.Back);
        Assert.Equal("Rare_2", APIRankingController.Instance.Avatar);
        // Epic_1 was never tapped, yet its mark is gone too: opening the popup is enough for the
        // avatars in it to count as seen.
        Assert.False(AvatarNotification.CheckWithList() || AvatarNotification.CheckWithID("Epic_1"));
        // Looking and choosing must not add to the owned avatars or remove any.
        Assert.Equal(2, owned.Count);
    }

    [Fact]
    public void An_invitation_answers_once()
    {
        using var game = new GameDriver();
        var answers = new List<bool>();
        game.Open(Scenes.OnboardingOnline, (bool isYes) => answers.Add(isYes));
        game.Press(Keys.Back);
        game.Open(Scenes.OnboardingOnline, (bool isYes) => answers.Add(isYes));
        game.Tap("Yes");
        // Both invitations write to the same list, Back as false and Yes as true. A second answer
        // from either would make it longer than two.
        Assert.Equal([false, true], answers);
        Assert.True(OnboardingOnlineController.isClickYesBtn);
    }
}
