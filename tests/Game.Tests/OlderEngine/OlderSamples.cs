/*
 * Puts the older engine's screens into chosen states for the game's collection of samples. Each
 * entry of `All` pairs a name with an action on a GameDriver, and the private helpers open a
 * screen and drive it to the wanted moment. Settings in Prefs and GameConsts are made before a
 * screen is opened. States that would need a server, a slow download or a real defeat are mostly
 * forced by calling the screen or sending its message directly.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Ranking;
using Starlume.Game.Tests.Result;
using Zelltone.Rovevazaz;
using Zelltone.Rovevazaz.Online;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume.Game.Tests.OlderEngine;

internal sealed class OlderSamples : ISamples
{
    public Sample[] All =>
    [
        new("Older/start", game => Play(game, "ROCKCONCERT")) { StaysOpen = true },
        new("Older/play", game => PlayItself(game, "WORLDCUP")) { StaysOpen = true },
        new("Older/tutorial", game =>
        {
            // Set before the screen opens, as the tutorial tests do, so that the screen comes up
            // with it.
            Prefs.SetInt("gm_older_tutorial", 1);
            Play(game, "DEFAULT");
            game.Run(5);
        }) { StaysOpen = true },
        new("Older/passed friend", game =>
        {
            RankingSamples.Befriend(game, 900, 400);
            RankingSamples.Answer(_ => "");
            // Befriend must have run, since `First` throws on an empty list of friends.
            game.Open(Scenes.DefeatFriendPopup, LevelRankingService.Instance.infoAllSong.dicFriend.Values.First());
            game.WaitForPictures();
        })
        {
            MayCut = ["name"],
        },
        new("Older/result friends", game =>
        {
            RankingSamples.Befriend(game, 900, 400);
            RankingSamples.Answer(_ => "");
            LevelRankingService.Instance.RememberRanks("101");
            // The score of 700 lies between the two numbers given to Befriend.
            ResultSamples.Finish(game, stars: 3, score: 700, tiles: 80);
        })
        {
            StaysOpen = true,
            MayCut = ["Detail"],
        },
        new("Older/loading", Loading) { StaysOpen = true },
        new("Older/failed", Fail) { StaysOpen = true },
        new("Older/wrong press", PressWrong) { StaysOpen = true },
        new("Older/battle", game => Battle<OnlMainGameControllerSyncOp3>(game)) { StaysOpen = true, MayCut = ["Name"] },
        new("Older/battle oldest", game => Battle<OnlMainGameController>(game)) { StaysOpen = true, MayCut = ["Name"] },
        new("Older/battle lost", game =>
        {
            Battle<OnlMainGameController>(game);
            // The message that the player is out is sent directly, so nobody has to lose the
            // battle.
            MessageBus.Annouce(new Message(MessageBusType.OnMeDieOnline));
            game.Settle();
        })
        {
            StaysOpen = true,
        },
        new("Older/continue", Lose) { Leave = GiveUp },
        new("Older/continue again", game =>
        {
            Lose(game);
            // The first back key does not close the popup but brings up its second question, which
            // this sample shows.
            game.Press(Keys.Back);
            game.Settle();
        })
        {
            Leave = GiveUp,
        },
    ];

    /// <summary>
    /// All of these samples use one song, so only the theme differs between them.
    /// </summary>
    private static MainGameSceneControllerSyncOp3 Play(GameDriver game, string theme) => OlderGame.Open(game, theme, song: 109);

    private static void PlayItself(GameDriver game, string theme)
    {
        GameConsts.isPlayAuto = true;
        var screen = Play(game, theme);
        screen.gamelogic.OnStartGame(isOnline: false);
        // Steps through all six stages, so the stars and crowns are filled in turn.
        for (var stars = 1; stars <= 6; stars++) screen.gamelogic.ShowRecordProgress(stars);
        // Waits for a long note that is well filled, so that holding is seen; it fails with the
        // given text when none comes in time.
        game.Until(() => OlderGame.Board.listNoteActive.Exists(note => note is NoteMultiSyncOp3 { cacheYHeight: > 500 }), 30,
            "A held note");
    }

    /// <summary>
    /// `T` chooses the generation of the battle screen; the steps are the same for both.
    /// </summary>
    private static void Battle<T>(GameDriver game) where T : OlderBattleScreen
    {
        GameConsts.isPlayAuto = true;
        var screen = OlderBattle.Open<T>(game);
        // Plays the part of the server, which would otherwise announce that the room is ready.
        GameDriver.Find<RoomMessages>().OnRoomReadyToPlay();
        game.Until(() => screen.gamelogic.gameState == GameState.Playing);
        game.Run(6);
    }

    private static void Loading(GameDriver game)
    {
        var screen = Play(game, "DEFAULT");
        // The song has loaded already, so the loader's cover is switched on again before the state
        // is forced back to downloading.
        screen.levelLoader.Node.Active = true;
        screen.ChangeState(OlderGameScreen.UIState.Downloading);
        game.Settle();
    }

    private static void Fail(GameDriver game)
    {
        var screen = Play(game, "DEFAULT");
        screen.levelLoader.Node.Active = true;
        // Shows the failure directly, without a broken download.
        screen.levelLoader.ShowUIInfo(false, "test");
        game.Settle();
    }

    private static void PressWrong(GameDriver game)
    {
        Play(game, "SUMMER").gamelogic.OnStartGame(isOnline: false);
        // Waits until the next note is more than 2 world units below the camera's middle, low
        // enough for a tap beside it to count as wrong.
        game.Until(
            () => OlderGame.Board.GetLastNoteCanTouch()!.Node.WorldPosition.Y - OlderGame.Board.noteCamera.Node.WorldPosition.Y < -2);
        var next = OlderGame.Board.GetLastNoteCanTouch()!.Node.ToWorld(new(136, 240));
        // 2.7 units to the side, towards the middle of the board: left from a note on the right
        // half, right from the others. The touch so stays on the board.
        var place = OlderGame.Board.noteCamera.WorldToScreen(next with { X = next.X + (next.X > 0 ? -2.7f : 2.7f) });
        Touches.Begin(3, place);
        // One frame must pass between touch and release for the press to be seen.
        game.Host.Step();
        Touches.End(3, place);
        game.Run(0.2);
    }

    private static void Lose(GameDriver game)
    {
        // Chooses the older popup and has to be set before the screen is opened.
        Prefs.SetInt("gm_older_continue", 1);
        var screen = Play(game, "DEFAULT");
        screen.gamelogic.OnStartGame(isOnline: false);
        Counter.score = 120;
        // Nobody taps, so the first note runs out and the popup comes by itself.
        game.Until(() => SceneTree.Find<ContinuePopUpControllerSyncOp3>() is { IsWorking: true }, 20);
        game.Settle();
    }

    private static void GiveUp(GameDriver game) => game.Tap("GiveUp");
}
