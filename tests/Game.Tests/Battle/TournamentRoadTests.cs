/*
 * Follows the tournament over a player's weeks and checks the places that show it: the home's card
 * and panel, the board, the reward popup and the result's card. The first test runs against local
 * services and moves its own clock from day to day, while the others build a GameDriver directly
 * and put ready data in place. The home decides on arrival what to show, so tests call GoHome to
 * leave and come back. Static state such as TournamentPopup.ranks is shared between screens and
 * has to be set before the screen that reads it opens.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Boards;
using Starlume.Game.Tests.Ranking;
using Starlume.Game.Tests.Result;

namespace Starlume.Game.Tests.Battle;

/// <summary>The weekly tournament as a player meets it, and its cards.</summary>
public sealed class TournamentRoadTests
{
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>
    /// The stages run in order, as each needs the state the one before left: a first day without a
    /// tournament, joining on the second, a score of 5,000, the end on Sunday with one reward, and
    /// later weeks without a restart.
    /// </summary>
    [Fact]
    public void A_player_joins_a_tournament_climbs_and_is_rewarded_when_it_ends()
    {
        // A Tuesday. Tournaments run from Monday to Saturday.
        var now = new DateTime(2027, 3, 2, 12, 0, 0, DateTimeKind.Utc);
        // The lambda captures the variable, not its value, so each later assignment to now moves
        // the game's clock.
        using var game = LocalServices.StartGame(prepare: _ => Clock.WallClock = () => now.AddSeconds(Clock.RealTime));
        TestAccounts.BePatient();
        Assert.False(HomeTournamentItem.IsDue);
        now = now.AddDays(1);
        GoHome(game);
        game.Until(() => HomeTournamentItem.IsDue, what: "The tournament of the second day");
        game.Settle();
        GoHome(game);
        GameDriver.Find<MergeSceneUI_3>().tourUserName.Text = "Lovelace";
        game.Tap("Join");
        game.Until(() => ViewFramework.CurrentPopup == "TournamentPopup", what: "The board");
        // The popup can open before its places have arrived, so a null list counts as not there
        // yet.
        game.Until(() => (TournamentPopup.ranks ?? []).Any(Tournament.IsOwn), what: "The player's place");

        // Sends the score straight to the service instead of playing for it. The home's card, and
        // then the reopened board, must pick it up.
        APIRankingController.Instance.UpdateScore(Profile.tournament_id, 5_000);
        game.Until(() => !Background.IsBusy);
        game.Press(Keys.Back);
        game.Run(3.5);
        Assert.Equal("1", GameDriver.Find<HomeTournamentItem>().rankImg.number.Text);
        game.Tap("HomeTournamentItem");
        game.Until(() => TournamentPopup.ranks!.First(Tournament.IsOwn).score == 5_000, what: "The new score");
        game.Press(Keys.Back);

        // Sunday, after a restart.
        now = now.AddDays(4);
        game.Restart();
        TestAccounts.BePatient();
        // Two things must have arrived: the date of the next tournament, which the countdown below
        // needs, and a status above 2, the value of a tournament that is still running.
        game.Until(() => Prefs.GetString(APIRankingController.NEXT_TOUR_DATE).Length > 0 && TournamentPopup.tournamentStatus > 2,
            what: "The end of the tournament");
        game.Run(1);
        // An answer that comes after the home's popups waits for the next arrival.
        if (ViewFramework.CurrentPopup != "TournamentRewardPopup") GoHome(game);
        game.Until(() => ViewFramework.CurrentPopup == "TournamentRewardPopup", what: "The reward's popup");
        game.Press(Keys.Back);
        // A second arrival must not offer the reward again, and three seconds leave time for a
        // popup that should not come.
        GoHome(game);
        game.Run(3);
        Assert.NotEqual("TournamentRewardPopup", ViewFramework.CurrentPopup);
        Assert.Contains(":", GameDriver.TextOf("TournamentTime"));
        game.Tap("HomeTournamentItem");
        // Sunday noon is twelve hours before Monday, and some seconds have gone by, so the
        // countdown begins with 11.
        Assert.Contains("Next Season in 11:", GameDriver.TextOf("placeText"));
        game.Press(Keys.Back);

        // The game stays open: over Monday, and then from one tournament into the next.
        foreach (var days in new[] { 2, 7 })
        {
            // Moves the clock under the running game. Two days after Sunday is Tuesday, inside the
            // next tournament, and seven more lead to the Tuesday of the one after.
            Clock.Skip(TimeSpan.FromDays(days).TotalSeconds);
            game.Until(() => Tournament.IsRunning, what: "The next tournament");
        }
    }

    /// <summary>
    /// A closed panel is remembered by tournament id: cup-1 asks once and is quiet on the second
    /// arrival, and cup-2 asks again.
    /// </summary>
    [Fact]
    public void A_panel_that_was_closed_stays_away_until_the_next_tournament()
    {
        using var game = new GameDriver();
        SocialSdk.SharedServer = "friends:6969";
        foreach (var (cup, isAsked) in new[] { ("cup-1", true), ("cup-1", false), ("cup-2", true) })
        {
            APIRankingController.Instance.UpdateTourData(new() { tournament_id = cup, status = 2 });
            GoHome(game);
            Assert.Equal(isAsked, GameDriver.CanReach("Join"));
            if (isAsked) game.Press(Keys.Back);
        }
    }

    /// <summary>
    /// Ten crowns just reach the sample's milestone of 10, which gives two shields. After that a
    /// direct call returns nothing and the button is gone, so both ways to a second payment are
    /// checked.
    /// </summary>
    [Fact]
    public void A_milestone_is_claimed_once()
    {
        using var game = new GameDriver();
        TournamentSamples.Enter(20, ownPlace: 4, hours: 52, crowns: 10);
        var shields = Profile.Inventory.boostShield;
        game.Open(Scenes.TournamentPopup);
        game.Tap("ClaimMilestone");
        game.Press(Keys.Back);
        Assert.Equal(shields + 2, Profile.Inventory.boostShield);
        Assert.Empty(Tournament.ClaimMilestone());
        Assert.False(GameDriver.CanReach("ClaimMilestone"));
    }

    /// <summary>
    /// claimReward answers in turn with text that is not JSON, with rank -1 and no rewards, and
    /// with rank 2 and two rewards. The loading shield must go away after each. Only the third
    /// pays, three shields from the entry of type 4, while the entry of type 2 is left out because
    /// isUsingMultiplier is false.
    /// </summary>
    [Fact]
    public void A_final_reward_has_only_what_is_in_use_and_every_answer_ends_the_wait()
    {
        using var game = new GameDriver();
        TournamentSamples.Enter(20, ownPlace: 4, hours: 52, crowns: 0);
        ABTestManager.Instance.ABTestNextEvolution.isUsingMultiplier = false;
        // Taken once before the loop, which works because the two answers that pay nothing come
        // first.
        var shields = Profile.Inventory.boostShield;
        foreach (var (answer, won) in new[] { ("<html>", 0), ("""{"rank":-1,"reward":[]}""", 0), ("""{"rank":2,"reward":[{"type":2,"quantity":1},{"type":4,"quantity":3}]}""", 3) })
        {
            // The rounds share the id cup-9, so the mark of a claim has to be cleared before the
            // next one.
            Profile.SyncLocalData.GetRewardClaims().claimedTournament = null;
            // An address that ends in claimReward gets the round's answer, and other calls get
            // cup-9 as a tournament that has ended.
            RankingSamples.Answer(url => new ResultData
            {
                result_code = 1,
                rawdata = url.EndsWith("claimReward") ? answer : """{"tournament_id":"cup-9","status":3}""",
            });
            TournamentPopup.needCheckTournament = true;
            // Makes this the player's second day, as no tournament is due on the first.
            Profile.UserFirstPlayDate = Clock.Today.AddDays(-1);
            Tournament.Check(showsWait: true);
            Assert.True(SceneManager.Instance.GetIsLoadingShield());
            game.Until(() => !SceneManager.Instance.GetIsLoadingShield(), 2, "The end of the wait");
            Assert.Equal(shields + won, Profile.Inventory.boostShield);
        }

        // Reads what the last round left: the entry that was not paid must be missing from the
        // stored rewards too.
        Assert.Equal((QuestRewardType.SHIELD, 2),
            (Assert.Single(GlobalService.Instance.tournamentReward).type, GlobalService.Instance.tournamentRank));
    }

    /// <summary>
    /// The tournament ends three seconds after Enter and the next starts 24 hours later. After one
    /// second the card still names the cup, after four it says that it ended, and then it counts
    /// down from just under a day. The last place, 12, stays on the card.
    /// </summary>
    [Fact]
    public void The_card_counts_to_the_end_then_to_the_next_start()
    {
        var start = new DateTime(2027, 3, 2, 12, 0, 0, DateTimeKind.Utc);
        using var game = new GameDriver(prepare: _ => Clock.WallClock = () => start.AddSeconds(Clock.RealTime));
        TournamentSamples.Enter(20, ownPlace: 12, hours: 3.0 / 3600, crowns: 0);
        MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
        game.Run(1);
        Assert.Equal(("Comet Cup", "12"), (GameDriver.TextOf("TournamentName"), GameDriver.Find<HomeTournamentItem>().rankImg.number.Text));
        game.Run(3);
        Assert.Equal("Tournament ended", GameDriver.TextOf("TournamentTime"));
        game.Until(() => GameDriver.TextOf("TournamentName") == "Next Season in", what: "The next tournament");
        Assert.StartsWith("23:59:", GameDriver.TextOf("TournamentTime"));
        Assert.True(GameDriver.Find<HomeTournamentItem>() is { borderImg.Active: true, rankImg.number.Text: "12" });
    }

    /// <summary>
    /// Without a tournament the result has no card for the place. Once one is entered, the card
    /// shows place 4 and leads to the board.
    /// </summary>
    [Fact]
    public void The_result_tells_the_place_in_the_tournament_or_nothing()
    {
        using var game = new GameDriver();
        ResultSamples.Finish(game, stars: 1, score: 300, tiles: 40);
        Assert.Null(SceneTree.Find<NextRankResultView>());
        game.Tap("Home");
        game.WaitFor(Scenes.MergeSceneUI_3);

        TournamentSamples.Enter(20, ownPlace: 4, hours: 52, crowns: 0);
        TournamentPopup.callUpdateScore = true;
        ResultSamples.Finish(game, stars: 1, score: 300, tiles: 40);
        Assert.EndsWith("Top 4", GameDriver.TextOf("RankText"));
        game.Tap("RankCard");
        Assert.Equal("TournamentPopup", ViewFramework.CurrentPopup);
    }

    /// <summary>
    /// A score of 700 is above the 500 given to Befriend but below the friend's scoreMult of 2,000,
    /// so nobody may be named. With 2,500 the friend is beaten.
    /// </summary>
    [Theory]
    [InlineData(700, false)]
    [InlineData(2500, true)]
    public void The_result_names_a_friend_only_when_the_multiplied_score_was_beaten(int score, bool isBeaten)
    {
        using var game = new GameDriver();
        RankingSamples.Befriend(game, 500);
        LevelRankingService.Instance.infoAllSong.GetListPlayerBySongId("101")[0].scoreMult = 2000;
        // An index of -1 and an empty list leave the global board without places, so a name can
        // only come from the friends' list.
        BoardSamples.AnswerCalls(new SongRankingGlobal { result_code = 1, index_me = -1, data = [] });
        ResultSamples.Finish(game, stars: 2, score, tiles: 90);
        game.Run(1);
        Assert.Equal(isBeaten, NextRankResultView.FinishRankProcess);
        if (isBeaten) Assert.Equal("You beat Mirabel", GameDriver.TextOf("RankText"));
    }

    /// <summary>
    /// Goes through an empty scene, so that the home is opened anew and does what it does on
    /// arrival. The 1.5 seconds let its popups come up before the test looks.
    /// </summary>
    private static void GoHome(GameDriver game)
    {
        game.OpenScene(Scenes.Empty);
        game.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);
        game.Run(1.5);
    }
}
