using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Places the perfect line: where the player has fixed it, or where the player presses. Tiles in view stay where they are when it
/// moves; those still to come are fitted to the new line (see the other file of this class).
/// </summary>
public sealed partial class ChangeSyncLineBaseOnTouch : Component
{
    /// <summary>Share of the screen's height, from the bottom.</summary>
    private const float Usual = 0.25f;

    /// <summary>A press may lie this far beyond the perfect distance without moving the line.</summary>
    private const float Slack = 0.1f;

    // Distances from the board's edges: of any line, and of one that is carried into the next game
    private const float AboveBottom = 2.4f;
    private const float CarriedAboveBottom = 5.52f;
    private const float CarriedBelowTop = 7.2f;

    private const int Unread = -2;

    private static int _movingPerfectLineOption = Unread;

    public GamePlayCore gamePlay = null!;

    /// <summary>The sync line; the edges of the band are its children.</summary>
    public Node endPos = null!;
    public Node endPosUpperBound = null!;
    public Node endPosLowerBound = null!;

    /// <summary>Outlines the perfect band for testers.</summary>
    public LineRenderer? zonePerfect;

    private Vector2 _posOriginal;
    private bool _showDebugLine;
    private bool _hasMoved;

    /// <summary>No game has been opened in this run.</summary>
    public static bool firstPlay { get; private set; } = true;

    /// <summary>The line's height in the view, kept from game to game.</summary>
    public static float currentSyncLinePosY { get; private set; }

    // The limits of a line that is carried over
    public static Vector2 minPos { get; private set; } = new(0, -999);
    public static Vector2 maxPos { get; private set; } = new(0, 999);

    public static bool IsActiveABMovingPerfectLine
    {
        get
        {
            if (_movingPerfectLineOption == Unread)
                _movingPerfectLineOption = AbtestController.Instance.GetOptionAb(ABName.AB_MOVING_PERFECT_LINE);
            return _movingPerfectLineOption >= 0 && ConfigManager.Instance.configsFrb.perfect_line_move;
        }
    }

    private static bool CanMove => IsActiveABMovingPerfectLine && !GamePlayCore.IsInFirstLesson;

    /// <summary>Puts the line at the height that the player has fixed, or at the usual one.</summary>
    public static void SetPerfectAreaPosition()
    {
        var share = Prefs.GetInt(GlobalService.IsLineFixedKey) == 1 ? Prefs.GetFloat(PerfectAreaSettingPopup.PositionKey, Usual) : Usual;
        var game = GamePlayCore.Instance;
        var line = game.perfectLine;
        line.WorldPosition = line.WorldPosition with { Y = game.cam.ScreenToWorld(new Vector2(0, share * Screen.Height)).Y };
        currentSyncLinePosY = line.Y;
        MessageBus.Annouce(new Message(MessageBusType.SyncLineChanged));
    }

    public override void OnCreate()
    {
        _posOriginal = endPos.Position;
        _showDebugLine = zonePerfect.Alive() && HitBoxOutlines.IsWanted;
    }

    public override void OnStart()
    {
        // Later than the judgement, so that a press is judged by the line that the player saw.
        gamePlay.OnTileHit_PointerDown += OnTileHit;
        UntilDestroyed(() => gamePlay.OnTileHit_PointerDown -= OnTileHit);
        gamePlay.OnLoseGame += RealignAfterLoss;
        if (firstPlay && IsActiveABMovingPerfectLine) CalculateLimitSyncLine();
        var startsAnew = firstPlay || currentSyncLinePosY <= _posOriginal.Y || ConfigABThemeSelection.RunSelectionThemeV2
            || ABTestManager.Instance.ABTestNextEvolution.isUsingBooster;
        if (startsAnew) currentSyncLinePosY = _posOriginal.Y;
        else UpdatePerfectLine(Math.Clamp(currentSyncLinePosY, minPos.Y, maxPos.Y));
        endPosUpperBound.Y = gamePlay.getDistantPerfect + Slack;
        endPosLowerBound.Y = -endPosUpperBound.Y;
        // Whatever the theme: only some of them place the line themselves.
        var hasSetting = ABTestManager.Instance.IsABPerfectLineOptimization;
        if (GlobalService.Instance.IsFixedPerfectLine && (hasSetting || _showDebugLine)) SetPerfectAreaPosition();
        if (_showDebugLine) ShowBand();
        firstPlay = false;
    }

    /// <param name="y">In the view's space.</param>
    public void UpdatePerfectLine(float y)
    {
        if (!CanMove) return;
        currentSyncLinePosY = y;
        gamePlay.perfectLine.Y = y;
        MessageBus.Annouce(new Message(MessageBusType.SyncLineChanged));
    }

    /// <summary>Keeps a world height half a tile above the bottom and out of the board's upper third.</summary>
    public float ClampMoveSyncLine(float worldPos)
    {
        var (bottom, top) = (gamePlay.bottom.WorldPosition.Y, gamePlay.top.WorldPosition.Y);
        return Math.Clamp(worldPos, bottom + AboveBottom, top - (top - bottom) / 3);
    }

    public void ResetSynPos() => endPos.Position = _posOriginal;

    public void ResetPerfectLine()
    {
        ResetSynPos();
        UpdatePerfectLine(endPos.Y);
    }

    public void OnTileHit(TileBase tile, Vector2 worldPos)
    {
        // A key has no height of its own, and taps on a big tile aim at the tile, not at a line.
        if (tile.IsPressedByKey || tile is BigTile) return;
        if (worldPos.Y >= endPosLowerBound.WorldPosition.Y && worldPos.Y <= endPosUpperBound.WorldPosition.Y) return;
        if (GlobalService.Instance.IsFixedPerfectLine || gamePlay.isInSpectatorMode || !MidiGeneratorNew.canMovePerfectLine || !CanMove)
            return;

        var before = endPos.WorldPosition.Y;
        endPos.WorldPosition = endPos.WorldPosition with { Y = ClampMoveSyncLine(worldPos.Y) };
        UpdatePerfectLine(endPos.Y);
        _hasMoved = true;
        if (tile.noteData.noteOrder != 0)
        {
            LogV2.Log("ChangeSyncLine: " + endPos.WorldPosition.Y);
            ChangeSyncLine(endPos.WorldPosition.Y - before, tile);
            return;
        }

        gamePlay.ReCaculateSync(tile);
        ChangeSyncLineFirstTileOrDeadAtTile(tile);
    }

    private void CalculateLimitSyncLine()
    {
        var view = gamePlay.perfectLine.Parent!;
        minPos = view.ToLocal(new Vector2(0, gamePlay.bottom.WorldPosition.Y + CarriedAboveBottom));
        maxPos = view.ToLocal(new Vector2(0, gamePlay.top.WorldPosition.Y - CarriedBelowTop));
    }

    /// <summary>The outline is a child of the perfect line and follows it.</summary>
    private void ShowBand()
    {
        var (left, right, reach) = (gamePlay.left.X, gamePlay.right.X, gamePlay.getDistantPerfect);
        zonePerfect!.Node.Active = true;
        zonePerfect.SetPoints([new(left, -reach), new(left, reach), new(right, reach), new(right, -reach), new(left, -reach)]);
    }
}
