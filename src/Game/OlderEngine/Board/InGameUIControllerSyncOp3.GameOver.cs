/*
 * Plays out a loss, from the missed note or wrong press to the end of the game. Both routines run
 * BeginLoss, wait in timed steps while the view may move, and finish with EndLoss, which treats a
 * battle differently from other play. The game-over status is set before either starts: here for a
 * wrong press, in CheckGameOver for a missed note.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;
using static Starlume.DororIduduzizuGamePlaySyncOp3;

namespace Starlume;

/// <summary>What the player sees of a loss: the view goes back to the note that was missed, which then waits for a continue.</summary>
public partial class InGameUIControllerSyncOp3
{
    /// <summary>
    /// Both routines wait longer than this once the move starts, 0.9 s or 0.8 s; a move longer than
    /// that would still be running at EndLoss.
    /// </summary>
    private const float CameraSeconds = 0.5f;

    /// <summary>Board units in a unit of the world.</summary>
    private const float WorldUnit = 100;

    /// <summary>Template of the mark on a wrong press.</summary>
    public NoteDie? missMarker;

    public void GameOverByPressWrong(TouchCover touch)
    {
        gameplay.ChangeStatusToGameOver();
        StartRoutine(RoutineGameOverByPressWrong(touch));
    }

    public IEnumerator RoutineGameOverByMissing(NoteBase noteDie)
    {
        BeginLoss();
        yield return Wait.Seconds(0.4);
        var fit = Math.Min(scale, 1);
        var back =
            fit * (noteDie.GetDistanceAcceptPass() - Config.PERPECT_LOCATION - Config.PERPECT_LOCATION_Y_SPRITE - Config.NOTE_CENTER);
        var from = noteCamera.Node.Position;
        MoveUtils.MoveWithEaseType(noteCamera.Node, Node, from, from - new Vector2(0, back), null, Ease.InOutQuad, CameraSeconds);
        yield return Wait.Seconds(0.4);
        // Runs alongside this routine: its 8 steps of 0.1 s go on for about 0.3 s after EndLoss.
        StartRoutine(EffectDieByMissing(noteDie));
        yield return Wait.Seconds(0.5);
        if (noteDie.Alive()) noteDie.ResetClickable();
        EndLoss();
    }

    /// <summary>The note blinks.</summary>
    public IEnumerator EffectDieByMissing(NoteBase noteDie)
    {
        const int blinks = 8;
        const float seconds = 0.1f;
        for (var i = 0; i < blinks; i++)
        {
            if (!noteDie.Alive()) yield break;
            // Even steps hide the note and odd ones show it, so the last, 7, leaves it visible; an
            // odd count would leave it hidden.
            noteDie.Node.Active = i % 2 == 1;
            yield return Wait.Seconds(seconds);
        }
    }

    public IEnumerator RoutineGameOverByPressWrong(TouchCover touch)
    {
        BeginLoss();
        GenerateNoteDie(touch);
        yield return Wait.Seconds(0.4);
        if (listNoteActive.Count > 1)
        {
            var next = GetLastNoteCanTouch() ?? listNoteActive[0];
            next.ResetClickable();
            var view = noteCamera.Node;
            // The line's offset from the view. Subtracting it brings the line to the note: with an
            // offset of -3 and the note at 10, the view goes to 13 plus the NOTE_CENTER part.
            var line = LineWorldPosition.Y - view.WorldPosition.Y;
            view.MoveWorldTo(view.WorldPosition with { Y = next.Node.WorldPosition.Y + Config.NOTE_CENTER / WorldUnit - line },
                CameraSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(0.8);
        }

        EndLoss();
    }

    /// <summary>Marks a wrong press: over the lane that was hit, as high as the note beside it.</summary>
    public void GenerateNoteDie(TouchCover touch)
    {
        if (!missMarker.Alive()) return;
        const float stays = 2, fadeAfter = 1.2f, fade = 0.5f;
        var place = GetRootPositionHit(touch);
        var beside = listNoteActive.FindLast(note => note.IsLevelWith(place.Y));
        var mark = missMarker.Node.Copy(lineRoot).Need<NoteDie>();
        mark.Node.Active = true;
        mark.Node.Scale = Vector2.One;
        // Truncating snaps the press to its lane's edge: with lanes 270 wide, x = 600 gives 2, so
        // 540. Without a note level with it, the mark starts half a short note below the press.
        mark.Node.Position = new Vector2(tileWidth * MathF.Truncate(place.X / tileWidth),
            beside?.Node.Y ?? place.Y - NoteBase.ShortHeight / 2f);
        mark.Setup(beside?.height ?? NoteBase.ShortHeight);
        if (GlobalService.Instance.PlayMode == GAME_PLAY_MODE.TRIALTHEMES) mark.FadeOut(fadeAfter, fade);
        Tween.Call(mark, stays, mark.Node.Destroy);
    }

    /// <summary>The player's battle is over.</summary>
    public void CallMeDieOnline()
    {
        gameplay.CurrentState = GameState.GameOver;
        MessageBus.Annouce(new Message(MessageBusType.OnMeDieOnline));
    }

    private void BeginLoss()
    {
        ForceStopSound();
        onMiss?.Invoke();
        AudioEffectManager.Instance.PlayMissNote();
    }

    private void EndLoss()
    {
        if (IsOnline) CallMeDieOnline();
        else gameplay.ProcessGameOverEvent();
    }
}
