/*
 * Opens a song on the older engine's board and plays it with a single simulated finger. Creating
 * an instance already opens the board; Start then taps the start note, and Play presses and lifts
 * until a condition holds. The static Open serves tests that need the board but no player. Only
 * one note can be held at a time, which the field for the held note keeps track of.
 */
using System.Numerics;
using Starlume.Engine;
using Zelltone.Rovevazaz;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>A song in the older engine, and a player with one finger.</summary>
internal sealed class OlderGame(GameDriver game, int song = 101)
{
    private const int Finger = 7;
    /// <summary>
    /// The note under the finger, or null while the finger is up.
    /// </summary>
    private NoteBase? _held;

    public MainGameSceneControllerSyncOp3 Screen { get; } = Open(game, "DEFAULT", song: song);

    public static InGameUIControllerSyncOp3 Board => InGameUIControllerSyncOp3.Instance;

    public static MainGameSceneControllerSyncOp3 Open(GameDriver game, string theme, GAME_PLAY_MODE mode = GAME_PLAY_MODE.NORMAL,
        int song = 101)
    {
        GlobalService.Instance.SetSongToPlay(GameDriver.Song(song), theme, mode, "");
        MainGameSceneControllerSyncOp3.Open();
        // The song has to be chosen before the screen opens. After the screen reports its
        // transition, another 1.2 seconds pass before the board is handed out.
        game.Until(
            () => SceneTree.Find<MainGameSceneControllerSyncOp3>() is { currentState: OlderGameScreen.UIState.TransitioningToGamePlay },
            what: "The board");
        game.Run(1.2);
        return GameDriver.Find<MainGameSceneControllerSyncOp3>();
    }

    public void Start() => Tap(Board.startObj!.Node.ToWorld(new Vector2(136, 240)));

    /// <summary>Plays every note when its middle reaches the line, and holds long ones to their end.</summary>
    public void Play(Func<bool> until, double seconds = 30)
    {
        // The playing happens inside the condition that Until checks again and again. A long note
        // in progress blocks everything else, and the finger is lifted before the next press,
        // since both use the same touch id.
        game.Until(() =>
        {
            if (_held is NoteMultiSyncOp3 { isMoveComplete: false }) return until();
            if (_held != null) Lift();
            var line = Board.lineRoot.ToWorld(Board.GetPerfectLocation()).Y;
            if (Board.gameplay.IsRunning && Board.GetLastNoteCanTouch() is { } next && next.Node.ToWorld(new Vector2(136, 240)).Y <= line)
                Press(next);
            return until();
        }, seconds);
        // The condition may come true in the middle of a note, and the finger must not stay down
        // for the next call.
        Lift();
    }

    public void Tap(Vector2 world)
    {
        Touches.Begin(Finger, Board.noteCamera.WorldToScreen(world));
        // A step between touch and release lets the board see the finger down before it goes up.
        game.Host.Step();
        Touches.End(Finger, Board.noteCamera.WorldToScreen(world));
        game.Host.Step();
    }

    private void Press(NoteBase note)
    {
        _held = note;
        Touches.Begin(Finger, Board.noteCamera.WorldToScreen(note.Node.ToWorld(new Vector2(136, 240))));
    }

    private void Lift()
    {
        if (_held == null) return;
        // Ends the touch where it is now, or at the origin if it no longer exists.
        Touches.End(Finger, Touches.Get(Finger)?.Position ?? default);
        _held = null;
    }
}
