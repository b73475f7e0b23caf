using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The lane keys of the older board.</summary>
public sealed class OlderLaneKeys : LaneFingers
{
    /// <summary>Board units above a note's lower edge between which a finger is sure to hit it.</summary>
    private const float LowestHit = 40, HighestHit = 440;

    public InGameUIControllerSyncOp3 board = null!;

    protected override bool IsPlaying => board.gameplay.IfAlive() is { IsRunning: true };

    /// <summary>
    /// The lane at the line; lower, where the note to be pressed has gone by already. What begins or resumes the game takes any key.
    /// </summary>
    protected override Vector2 Aim(int lane)
    {
        var height = board.GetPerfectLocation().Y;
        if (IsPlaying)
        {
            if (NoteOf(lane) is { } own) height = Math.Min(height, own.Node.Y + HighestHit);
            return At((lane + 0.5f) * InGameUIControllerSyncOp3.tileWidth, Math.Max(height, board.GetBottomPosition().Y + 1));
        }

        var waiting = board.startObj.IfAlive() is { Node.ActiveInHierarchy: true } start ? start : board.GetLastNoteCanTouch();
        // A note that is still above the view is not played by resuming.
        return waiting.Alive() && waiting.Node.Y <= board.GetTopPositionY()
            ? At(waiting.Node.X + InGameUIControllerSyncOp3.tileWidth / 2,
                Math.Clamp(height, waiting.Node.Y + LowestHit, waiting.Node.Y + HighestHit)) : At(0, height);
    }

    private Vector2 At(float x, float y) => board.noteCamera.WorldToScreen(board.lineRoot.ToWorld(new Vector2(x, y)));

    /// <summary>The note that the key is meant for: the next one, or the second one of its pair.</summary>
    private NoteBase? NoteOf(int lane)
    {
        if (board.GetLastNoteCanTouch() is not { } next) return null;
        if (next.indexColumn == lane) return next;
        return next.dual_note_referen.IfAlive() is { IsClickable: true } partner && partner.indexColumn == lane ? partner : null;
    }
}

/// <summary>Shows the lane keys whenever the game waits for the player.</summary>
public sealed class OlderLaneKeyHints : LaneKeyHints
{
    public override void OnCreate() { }
    public override void OnEnable() => Show();
}
