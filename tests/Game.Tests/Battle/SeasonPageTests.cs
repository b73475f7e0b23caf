/*
 * Plays the battle page by taps and key presses against the local services, while the tests read
 * results from the controller and from the labels. Both tests mark the shard introduction and the
 * tutorial as done before the game starts, so that neither covers the page. The first moves the
 * clock over a season's end and follows the reward from popup to worn avatar; the second slows the
 * service and looks at what a rebuilt home shows meanwhile.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

/// <summary>The end of a season as a player meets it, with the real services.</summary>
public sealed class SeasonPageTests
{
    [Fact]
    public void A_season_ends_with_a_reward_that_is_told_once()
    {
        // The clock's lambda captures this variable, so raising it later moves the time of the
        // game that is already running.
        var days = 0;
        using var game = LocalServices.StartGame(prepare: _ =>
        {
            var start = DateTime.UtcNow;
            // Real seconds are added to the jump, so that time still passes between two jumps.
            Clock.WallClock = () => start.AddDays(days).AddSeconds(Clock.RealTime);
            Prefs.SetInt("ShardBattle", 1);
            Prefs.SetInt(BattleRankingTutorial.StepKey, BattleRankingTutorial.Done);
        });
        TestAccounts.SignIn(game);
        var client = APIRankingController.Instance;
        var isPosted = false;
        client.PostScore(100, 0, answer => isPosted = answer.result_code == 1);
        game.Until(() => isPosted, what: "The points");
        // The page is built with the home, but asks for nothing before it is visited.
        Assert.DoesNotContain(LocalServices.Requests, path => path.EndsWith("fetchSeason"));
        game.Tap("BattleTab");
        game.Until(() => client.UserSeason > 0, what: "The season");
        game.Tap("SeasonRanking");
        game.Until(() => GameDriver.Find<RankingLeaderboardScreen>().board.userUI!.playerPoint.Text == "100", what: "The player's points");
        game.Press(Keys.Back);
        var season = client.UserSeason;

        game.Tap("HomeTab");
        // The jump is made on the home tab; the next visit to the battle tab is what finds the new
        // season.
        days = 14;
        game.Tap("BattleTab");
        game.Until(() => ViewFramework.CurrentPopup == "BattleRankingSeasonEndedPopup", what: "The end of the season");
        game.Tap("OpenGift");
        game.Until(() => GameDriver.Find<BattleRankingRewardPopup>().stateReward.Current == "ready", what: "The rewards");
        game.Press(Keys.Back);
        Assert.Equal(season + 1, client.UserSeason);
        Assert.NotEmpty(client.RankingData.allAvatar);

        game.Tap("HomeTab");
        game.Tap("BattleTab");
        // Time for a second popup to open, if there were one.
        game.Run(2);
        Assert.False(Overlays.Any);

        game.Tap("ProfileTab");
        game.Tap("BattleAvatars");
        game.Tap(SceneTree.FindAll<BattleRankingSeasonAvatarItem>().Single(item => item.id == client.RankingData.allAvatar[0]).Node);
        game.Press(Keys.Back);
        Assert.Equal(client.RankingData.allAvatar[0], client.Avatar);
    }

    [Fact]
    public void A_new_home_knows_the_season_before_the_service_answers()
    {
        using var game = LocalServices.StartGame(prepare: _ =>
        {
            Prefs.SetInt("ShardBattle", 1);
            Prefs.SetInt(BattleRankingTutorial.StepKey, BattleRankingTutorial.Done);
        });
        game.Tap("BattleTab");
        game.Until(() => APIRankingController.Instance.serverSeason > 0, what: "The season");
        game.Settle();
        var season = GameDriver.TextOf("SeasonNumber");

        (LocalServices.FaultPath, LocalServices.Fault) = ("fetchSeason", ServiceFault.Slow);
        game.PlaySong();
        GamePlayCore.Instance.QuitGame();
        game.WaitFor(Scenes.ResultUI);
        GameDriver.Find<ResultSceneController>().Menu();
        game.WaitFor(Scenes.MergeSceneUI_3);
        game.Tap("BattleTab");
        // Compared right after the tap, without a wait: the slow answer cannot have supplied the
        // number.
        Assert.Equal(season, GameDriver.TextOf("SeasonNumber"));
        Assert.NotEqual("", GameDriver.TextOf("TimeLeft"));
    }
}
