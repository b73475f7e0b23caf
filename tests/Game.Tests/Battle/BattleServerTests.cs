/*
 * Plays battles in the game against a running server, with scripted players on the other seats,
 * and checks that all sides agree on scores, places and endings. A ServedBattle holds the game,
 * the server and the others; Play or GetReady brings the battle on, the others act through their
 * own connections, and Until waits for the effect to arrive in the game. What the server knows of
 * the player is read from the messages that the others receive, so a check covers the whole way
 * there and back.
 */
using System.Text.Json.Nodes;
using Starlume.Engine;
using Starlume.Game.Tests.Quests;
using Starlume.Services;

namespace Starlume.Game.Tests.Battle;

/// <summary>The game against the real server and scripted players, who live in real time.</summary>
public sealed class BattleServerTests
{
    [Fact]
    public void One_wins_one_dies_one_leaves_one_breaks_and_all_agree()
    {
        using var battle = new ServedBattle("Ann", "Ben", "Cid");
        var (ann, ben, cid) = (battle.Others[0], battle.Others[1], battle.Others[2]);
        var missions = QuestSamples.Give(
            new Quest { type = QuestType.PlayQuickMatch, requirement = 2 }, new Quest { type = QuestType.WinQuickMatch, requirement = 2 },
            new Quest { type = QuestType.PlayCustomMatch, requirement = 2 });
        battle.Play();
        ann.Score(40);
        // Ann's 40 has to lead the board before the others go, which proves that scores reach the
        // game.
        battle.Until(() => battle.Board[0] == ("Ann", 40));
        Task.Run(ben.LeaveRoom).Wait();
        cid.Break();
        // One leaves properly and one breaks off, yet both keep their seats: four on the board,
        // two of them with the mark of a loss.
        battle.Until(() => battle.Board.Count == 4 && BattleStage.Manager.ingameCtrl.listItem.Count(card => card.die.Active) == 2);

        // Enough to lead, so that the others' end is the end.
        battle.Until(() => Counter.score > 60, 60);
        // 55 stays below the player's score of more than 60, so Ann's end leaves the player in
        // first place.
        ann.Die(55);
        battle.Until(() => BattleStage.Result.Node.ActiveInHierarchy, 30);
        var places = ann.Last(BattleMessage.Finished)["list_player_view"]!.AsArray();
        // A seat without a score in the message counts as 0. The comparison is in order, so it
        // covers the places as well as the scores.
        Assert.Equal(places.Select(seat => (int)(seat!["score"] ?? 0)), BattleStage.Result.listItem.Select(row => row.M_player!.score));
        Assert.Equal("Ada", (string)places[0]!["user_name"]!);
        Assert.Equal((1, 0), (PlayerDataService.Instance.GetOnlineWin(), PlayerDataService.Instance.GetOnlineLose()));
        // One quick match played and won gives 1 to each of the first two quests, and the one for
        // custom matches stays at 0. A requirement of 2 keeps them unfinished after one battle.
        Assert.Equal([1, 1, 0], missions.quests.Select(quest => quest.count));

        // The season is for accounts: the place's points follow when the player signs in.
        var season = APIRankingController.Instance;
        Assert.True(season.RankingData.battleRankingTrace is { isPlayed: true, lastTimePlayed: > 0 });
        TestAccounts.SignIn(battle.Game);
        var own = BattleStage.Result.listItem[0];
        own.ShowLoginButton(true);
        // Even when asked to show itself, the login button stays hidden for a player who has
        // signed in.
        Assert.False(own.loginObj.Active);
        ResultDataIndexMe? rank = null;
        season.GetRankMe(answer => rank = answer);
        battle.Until(() => rank != null);
        Assert.Equal((1, 100), (season.Rank, season.Point));
    }

    [Fact]
    public void Scores_come_at_once_after_a_pause_and_then_by_their_rhythm()
    {
        using var battle = new ServedBattle("Ann");
        battle.Play();
        battle.Until(() => Counter.score > 200, 60);
        var scores = battle.Others[0].Count(BattleMessage.Scores);
        // The upper bound is one message for each sync interval of the time played, plus 40 for
        // those sent at once: where the division gives 30, up to 70 pass. The lower bound catches
        // a game that hardly sends.
        Assert.InRange(scores, 5, (int)(Counter.time_played / OnlineHandleManager.MAX_TIME_SYNC_SCORE) + 40);
        BattleStage.Core.isAutoplay = false;
        battle.Until(() => BattleStage.Result.isSetup, 30);
        // Scores go out by a rhythm, so an earlier message may lag behind the counter. The final
        // state is awaited first, and then the last score must be equal.
        battle.Until(() => (int)StateOfAda(battle)["status"]! == 2, 10);
        Assert.Equal(Counter.score, (int)StateOfAda(battle)["score"]!);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_host_loses_the_room_after_a_while_on_the_result_but_not_on_the_way_back(bool goesBack)
    {
        using var battle = new ServedBattle("Ann");
        battle.Play();
        battle.Until(() => Counter.score > 0, 30);
        battle.Others[0].Die(0);
        battle.Until(() => BattleStage.Result.finishObj.Active, 30);
        // Stops 0.1 short of the limit, and the 0.2 below lead past it: with a limit of 30 that is
        // 29.9 and then 30.1. Replay has to be pressed between the two to keep the connection.
        battle.Game.Run(ConfigManager.Instance.configs.throwTimeOnline - 0.1);
        if (goesBack) BattleStage.Result.OnReplay();
        battle.Game.Run(0.2);
        Assert.Equal(goesBack, SocketIOManager.Instance!.IsConnected());
    }

    [Theory]
    [InlineData("waiting")]
    [InlineData("count-down")]
    [InlineData("playing")]
    [InlineData("losing")]
    [InlineData("out")]
    [InlineData("over")]
    public void When_the_server_goes_away_everybody_gets_back_to_a_menu(string stage)
    {
        using var battle = new ServedBattle("Ann");
        // The stages build on each other: "waiting" does nothing here, "count-down" only gets
        // ready, and the others go on until play has begun.
        if (stage != "waiting") battle.GetReady();
        if (stage is "playing" or "losing" or "out" or "over") battle.Until(() => BattleStage.Core.isPlaying);
        if (stage is "losing" or "out")
        {
            BattleStage.Core.isAutoplay = false;
            // "losing" stops as soon as play ends, while "out" waits on until the result is set
            // up.
            battle.Until(() => stage == "out" ? BattleStage.Result.isSetup : !BattleStage.Core.isPlaying, 30);
        }

        if (stage is "over")
        {
            battle.Until(() => Counter.score > 0, 30);
            battle.Others[0].Die(0);
            battle.Until(() => BattleStage.Result.Node.ActiveInHierarchy, 30);
        }

        // One that reports the loss
        Assert.Single(SceneTree.FindAll<OnlineAnalyticHelper>());
        // The menu asks for the season.
        battle.Game.Expect("Ranking Api");
        battle.StopServer();
        battle.Until(() => !SocketIOManager.Instance!.IsConnected());
        var game = battle.Game;
        // Nothing goes on behind the message.
        game.Run(3);
        Assert.False(BattleStage.Core.isPlaying);
        // A finished battle is left from its result, the other stages through the message about
        // the loss; both ways must end in the same menu.
        if (stage == "over") game.Tap("BattleResult/Replay");
        else game.Tap("MessageInviteFriends/MainButton");
        game.WaitFor(Scenes.MergeSceneUI_3);
        // The stages differ in whether the battle was counted, so 0 and 1 both pass, but a battle
        // counted twice does not.
        Assert.InRange(PlayerDataService.Instance.GetTotalOnline(), 0, 1);
    }

    /// <summary>As the server tells it to the others.</summary>
    private static JsonNode StateOfAda(ServedBattle battle) =>
        battle.Others[0].Last(BattleMessage.Scores)["list_player_view"]!.AsArray().First(seat => (string)seat!["sid"]! == battle.Sid)!;
}
