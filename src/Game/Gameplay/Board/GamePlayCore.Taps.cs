using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>What taps and misses do to the game.</summary>
public sealed partial class GamePlayCore : ICheckHitTile
{
    /// <summary>The tile whose miss ended the game.</summary>
    public TileBase? lastDieTile { get; private set; }

    /// <summary>
    /// Tiles are taken in the order of the board: one counts only when no earlier tile of another note still waits below it.
    /// Red tiles wait for nobody.
    /// </summary>
    public bool ShoudBeCountAsHit(TileBase tile, Vector2 worldPosition)
    {
        if (isEnded) return false;
        if (isActiveShield() && shield!.IsNewGameplay) return true;
        var height = tile.Node.WorldPosition.Y - 0.01f;
        foreach (var earlier in activeTiles)
        {
            if (earlier == tile) break;
            if (!earlier.isHit && !earlier.isShieldHit && !earlier.IsRed && earlier.noteData != tile.noteData
                && earlier.Node.WorldPosition.Y < height) return false;
        }

        return true;
    }

    /// <summary>A finger came down beside all tiles. That loses the game where a tile waits at the same height.</summary>
    public void OnPointerDown_BackCollider(Vector2 worldPosition)
    {
        if (isEnded) return;
        HideResumeNote();
        if (!isPlaying)
        {
            if (isPausedByInterupt) UnPauseInterup();
            return;
        }

        if (lockTap) return;
        Counter.touches += Touches.Count;
        foreach (var tile in activeTiles)
        {
            if (tile is BigTile big && big.ForgivesTap()) return;
            if (tile.isHit || tile.isShieldHit || !tile.IsTouchable || !tile.IsYInsideTouchableRange(worldPosition)) continue;
            if (!CheckShieldStatus(tile)) LoseClickWrong(tile, worldPosition);
            return;
        }
    }

    /// <summary>The player goes on after a loss; the next tap on a tile brings the song back.</summary>
    public void Continue()
    {
        isEnded = false;
        OnContinueGame?.Invoke();
    }

    /// <summary>Subscribes to the events of a tile that is about to be placed.</summary>
    internal void Listen(TileBase tile)
    {
        tile.checkHitTileCustomLogic = this;
        tile.OnTileHit_PointerDown = pressed ??= OnTileHit_Begin;
        tile.OnTileHit_PointerUp = released ??= (tile, position) => OnTileHit_PointerUp?.Invoke(tile, position);
        tile.OnTileHit_Completed = completed ??= tile => OnTileHit_Completed?.Invoke(tile);
        tile.OnShieldHit = shielded ??= OnShieldHit;
    }

    // Made once: placing a tile must not cost memory.
    private Action<TileBase, Vector2>? pressed, released, shielded;
    private Action<TileBase>? completed;

    private void OnTileHit_Begin(TileBase tile, Vector2 position)
    {
        OnTileHit(tile);
        OnTileHit_PointerDown?.Invoke(tile, position);
    }

    private void OnShieldHit(TileBase tile, Vector2 position)
    {
        OnTileHit(tile);
        OnShieldHit_Completed?.Invoke(tile, position);
    }

    private void OnTileHit(TileBase tile)
    {
        if (isFirstHit)
        {
            isFirstHit = false;
            OnFirstTileHit?.Invoke(tile);
        }

        if (isPlaying || isEnded) return;
        if (screen is { isInSafetyNet: true })
        {
            screen.isInSafetyNet = false;
            if (GlobalService.Instance.CurrentSongPlay is { } song)
                AnalyticsHelper.LogEventSongReviveSafetyNet(song, Counter.continue_count, "normal");
            Counter.continue_count++;
        }

        Resume();
        StartOnetimeShield();
    }

    /// <summary>A tile has gone by; false when the game is lost by it.</summary>
    private bool Miss(TileBase tile)
    {
        // A board that plays by itself may have been set beyond its next tiles.
        if (isInSpectatorMode && isAutoplay) return true;
        // Nobody is out of a battle before having begun it.
        if (isFirstHit && IsFirstLoop() && GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE)
        {
            tile.ShieldHit(tile.Node.WorldPosition);
            tile.dual_tile?.ShieldHit(tile.Node.WorldPosition);
            return true;
        }

        if (CheckShieldStatus(tile))
        {
            BreakByShield(tile, tile.Node.WorldPosition);
            return true;
        }

        LogV2.Log("LoseTileGoOutOfScreen");
        Lose("tile_go_out_of_screen", tile);
        OnGameEndTileGoOutOfScreen?.Invoke(tile);
        return false;
    }

    private void LoseClickWrong(TileBase tile, Vector2 position)
    {
        var reason = tile.IsRed ? "red_tile_note" : "wrong_note";
        LogV2.Log("LoseClickWrong: " + reason);
        Lose(reason, tile);
        OnGameEndClickWrong?.Invoke(tile, position);
    }

    private void Lose(string reason, TileBase tile)
    {
        LogV2.Log("Failed");
        GamePlaySceneController.reasonGameLose = reason;
        lastDieTile = tile;
        isEnded = true;
        foreach (var broken in activeTiles)
            if (broken is { isShieldHit: true, reachedSync: true, IsRed: false }) broken.AskAgain();
        RememberLoss();
        Pause();
        Counter.current_perfect_streak = 0;
        CheckFeverModeCond();
        OnLoseGame?.Invoke();
    }
}
