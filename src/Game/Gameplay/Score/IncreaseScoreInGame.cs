using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Turns judged taps and held tiles into the score of the game.</summary>
public sealed class IncreaseScoreInGame : Component
{
    private Tween? updateProgressTween;

    /// <summary>The player's, which does not change during a loop.</summary>
    private int multiplier = 1;

    /// <summary>The new score, at every change.</summary>
    public static event Action<int>? OnScoreChange;

    public override void OnCreate()
    {
        NoteHitPrecisionLogic.OnTileHit_PointerDown += OnHit;
        UntilDestroyed(() => NoteHitPrecisionLogic.OnTileHit_PointerDown -= OnHit);
        TileStart.onStartInCheckPoint += OnStartInCheckPoint;
        UntilDestroyed(() => TileStart.onStartInCheckPoint -= OnStartInCheckPoint);
        GamePlayCore.Instance.OnTileHit_Completed += OnCompleted;
        GamePlayCore.Instance.OnGameStart += _ => multiplier = MultiplierSystem.Instance.Begin();
    }

    /// <summary>
    /// Adds points, doubled in fever and multiplied by what the player has earned. A spectator sees the watched player's.
    /// </summary>
    public void AddScoreToGame(int increase)
    {
        if (GamePlayCore.Instance is { isInSpectatorMode: true } game)
        {
            if (game is { spectatorReady: true, inspectedPlayer: { } watched }) OnScoreChange?.Invoke(watched.score);
            return;
        }

        // A battle that is won shows its result with the score that has won it.
        if (increase < 1 || OnlineHandleManager.isWinning) return;
        var fever = GamePlayCore.Instance.IsInFeverMode() ? 2 : 1;
        SetScore(Counter.score + increase * fever * multiplier);
    }

    public void ResetScore() => SetScore(0);

    /// <summary>Lets the score run from one value to another.</summary>
    public void UpdateScore(int from, int to, float seconds)
    {
        updateProgressTween?.Kill();
        updateProgressTween = Tween.Between(this, from, to, seconds, static value => SetScore((int)value)).Ease(Ease.Linear);
    }

    /// <summary>The score begins with that of the checkpoint, unless it has run up to it already.</summary>
    private void OnStartInCheckPoint(int star, int score)
    {
        if (Counter.score == score) return;
        ResetScore();
        multiplier = MultiplierSystem.Instance.TotalMultiplier;
        AddScoreToGame(score);
    }

    private void OnHit(TileBase tile, Vector2 worldPosition, HitPrecision hit, bool isTooEarly) => AddScoreToGame(Points(hit));

    private void OnCompleted(TileBase tile)
    {
        if (tile.ContentSize.Y > tile.tileSizeY) AddScoreToGame(tile.bonus);
    }

    private static int Points(HitPrecision hit)
    {
        var config = ConfigManager.Instance.configs;
        return hit switch
        {
            HitPrecision.PERFECT => config.SCORE_PERFECT,
            HitPrecision.GREAT => config.SCORE_GREAT,
            HitPrecision.GOOD => config.SCORE_GOOD,
            HitPrecision.NONE => 0,
            _ => config.SCORE_BAD,
        };
    }

    public static void SetScore(int score)
    {
        Counter.score = score;
        OnScoreChange?.Invoke(score);
    }
}
