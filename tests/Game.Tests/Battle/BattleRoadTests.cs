/*
 * Plays online battles through the started game against the local server, with a scripted player
 * as the friend or partner, from entering a room to what follows the result. The first test hosts
 * a room, repeats the battle by Replay and goes home; the second lets a partner be matched into a
 * RANK room. Both turn on autoplay once the board is up, let the partner die to end the battle,
 * and then check the stored wins. The server and the partner act in real time, so the steps
 * between them are held together by UntilReal.
 */
using Starlume.Engine;
using Starlume.Services;
using Starlume.Services.Tests;

namespace Starlume.Game.Tests.Battle;

public sealed class BattleRoadTests
{
    /// <summary>By taps alone: a room of one's own, two battles with a friend, and home.</summary>
    [Fact]
    public void A_player_battles_a_friend_twice_and_comes_home()
    {
        using var game = LocalServices.StartGame();
        game.OpenScene(Scenes.RoomPlayer);
        game.Tap("CreateRoom");
        game.Tap("Go");
        game.WaitFor(Scenes.Lobby);
        using var ben = Task.Run(() => ScriptedPlayer.LogIn(LocalServices.Server.EndPoint, "Ben")).Result;
        for (var battle = 1; battle <= 2; battle++)
        {
            // The id is read afresh in each round, so the friend joins whichever room the game
            // holds after Replay.
            Task.Run(() => ben.JoinRoom(SocketIOManager.Instance!.Room!.unique_id)).Wait();
            // One without a theme that has to be loaded
            GameDriver.Find<LobbySceneHandler>().ChooseSong(new DataSongInfor { songId = 101 });
            // The choice counts once the room's record names song 101, and the button is awaited
            // after it, so that the tap does not come too early.
            game.Host.UntilReal(() => SocketIOManager.Instance!.Room!.songData?.songId == 101);
            game.Host.UntilReal(() => GameDriver.Find("StartOnline").Need<UiButton>().Interactable);
            game.Tap("StartOnline");
            Task.Run(() => ben.Expect(BattleMessage.GameStarts)).Wait();
            // The pattern also fails on null, so this waits first for the controller to exist and
            // then for its canvas group to be inactive.
            game.Host.UntilReal(() => SceneTree.Find<GamePlayOnlineCtrl>() is { canvasGroup.Node.Active: false });
            BattleStage.Core.isAutoplay = true;
            ben.Send(BattleRequest.Ready);
            // The friend ends with 0, so a score above zero is enough to put the player first and
            // make this a win.
            game.Host.UntilReal(() => Counter.score > 0);
            ben.Die(0);
            game.Host.UntilReal(() => GameDriver.CanReach("Replay"));
            // Wins add up over the rounds: (1, 0) after the first and (2, 0) after the second. A
            // round counted twice or not at all would show here.
            Assert.Equal((battle, 0), (PlayerDataService.Instance.GetOnlineWin(), PlayerDataService.Instance.GetOnlineLose()));
            Assert.Equal(battle, GlobalService.Instance.GetSongStartTotal(addOne: false));
            if (battle == 2) break;
            game.Tap("Replay");
            game.WaitFor(Scenes.Lobby, 20);
        }

        game.Tap("BattleResult/CloseButton");
        game.WaitFor(Scenes.RoomPlayer, 20);
        game.Press(Keys.Back);
        game.WaitFor(Scenes.MergeSceneUI_3, 20);
    }

    [Fact]
    public void A_quick_match_leads_from_the_lobby_to_the_result_and_to_the_next_match()
    {
        using var game = LocalServices.StartGame();
        using var ben = BattlePartners.Invite("Ben");
        SceneManager.Instance.OpenScene(Scenes.Lobby, ROOM_TYPE.RANK);
        // The player has to sit alone in the room before the partner asks for a quick match, so
        // that there is a room to be matched into.
        game.Host.UntilReal(() => SocketIOManager.Instance.Room is { list_player_view.Count: 1 }, "The room");
        ben.QuickMatch();
        ben.Expect(BattleMessage.Room).Now();
        game.Host.UntilReal(() => SocketIOManager.Instance.Room is { list_player_view.Count: 2 }, "The partner");
        // The jump comes after both are seated; the start of the game is expected from the server
        // only then.
        BattlePartners.SkipServerTime(11);
        ben.Expect(BattleMessage.GameStarts).Now();
        ben.Send(BattleRequest.Ready);
        game.Host.UntilReal(() => SceneTree.Find<GamePlayOnlineCtrl>() is { canvasGroup.Node.Active: false }, "The game");
        BattleStage.Core.isAutoplay = true;
        game.Host.UntilReal(() => BattleStage.Core.isPlaying, "The start");
        // Waits until a score has gone through the server to the partner, so that the battle does
        // not end before one was passed on.
        game.Host.UntilReal(() => ben.Last(BattleMessage.Scores).ContainsKey("list_player_view"), "A score");
        ben.Die(1);
        game.Host.UntilReal(() => SceneTree.Find<ResultOnlineControllerSyncOp3>() is { finishObj.Active: true }, "The result");
        var result = SceneTree.Find<ResultOnlineControllerSyncOp3>()!;
        Assert.Equal((1, 0), (PlayerDataService.Instance.GetOnlineWin(), PlayerDataService.Instance.GetOnlineLose()));
        Assert.Equal(("1", "1"), (AnalyticsSdk.UserProperties["Songstart"], AnalyticsSdk.UserProperties["Songend"]));
        result.OnReplay();
        // The open lobby alone would not prove a new match; a room with one seat shows that the
        // old partner is gone.
        game.Host.UntilReal(() => GameDriver.IsOpen(Scenes.Lobby) && SocketIOManager.Instance.Room is { list_player_view.Count: 1 },
            "The next match");
    }
}
