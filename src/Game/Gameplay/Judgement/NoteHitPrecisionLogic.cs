using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Judges every tap by how far the middle of its tile was from the line, and keeps the streak of good ones.</summary>
public sealed class NoteHitPrecisionLogic : Component
{
    private GamePlayCore game = null!;
    private float distancePerfect;
    private float distanceGreat;
    private float distanceGood;
    private int per_streak;
    private HitPrecision hitBefore = HitPrecision.NONE;

    /// <summary>A judged tap: the tile, where it was pressed, the judgement, and whether the tap came early.</summary>
    public static event Action<TileBase, Vector2, HitPrecision, bool>? OnTileHit_PointerDown;

    public override void OnCreate()
    {
        game = GamePlayCore.Instance;
        game.OnTileHit_PointerDown += OnHit_Begin;
        game.OnShieldHit_Completed += OnShieldHit_Fake;
        game.OnGameStart += OnGameStarted;
        GamePlayLoseLogic.OnGameLose += OnMiss;
        UntilDestroyed(() => GamePlayLoseLogic.OnGameLose -= OnMiss);
        Counter.pefect = Counter.great = Counter.good = Counter.bad = 0;
    }

    private void OnGameStarted(int loop) =>
        (distancePerfect, distanceGreat, distanceGood) = (game.getDistantPerfect, game.getDistantGreat, game.getDistantGood);

    private void OnHit_Begin(TileBase tile, Vector2 worldPosition)
    {
        var early = tile.MiddleY - tile.ClimbedAtPress - game.perfectLine.WorldPosition.Y;
        if (game.isInSpectatorMode)
        {
            OnTileHit_PointerDown?.Invoke(tile, worldPosition, JudgeWatched(), early > 0);
            return;
        }

        var hit = Judge(MathF.Abs(early));
        game.CheckFeverModeCond();
        PerfectStreak(hit);
        Count(tile, hit);
        OnTileHit_PointerDown?.Invoke(tile, worldPosition, hit, early > 0);
    }

    private HitPrecision Judge(float distance) =>
        distance <= distancePerfect ? HitPrecision.PERFECT
        : distance <= distanceGreat ? HitPrecision.GREAT
        : distance <= distanceGood ? HitPrecision.GOOD : HitPrecision.BAD;

    /// <summary>How well the watched player does, told by what the score has gained. The player's own results stay as they are.</summary>
    private HitPrecision JudgeWatched()
    {
        if (game is not { spectatorReady: true, inspectedPlayer: not null }) return HitPrecision.BAD;
        var config = ConfigManager.Instance.configs;
        var gain = game.GetLastSpectatorScore();
        var hit = gain > config.SCORE_PERFECT ? HitPrecision.PERFECT : gain < config.SCORE_GREAT ? HitPrecision.BAD : HitPrecision.GREAT;
        PerfectStreak(hit);
        return hit;
    }

    /// <summary>The first good tap after a break only opens the streak; the second makes it 1.</summary>
    private void PerfectStreak(HitPrecision hit)
    {
        if (!IsInStreak(hit)) ResetPerfectStreak();
        else if (IsInStreak(hitBefore))
        {
            Counter.current_perfect_streak = ++per_streak;
            if (!game.isInSpectatorMode) Counter.perfect_streak = Math.Max(Counter.perfect_streak, per_streak);
        }

        hitBefore = hit;
    }

    private void ResetPerfectStreak() => per_streak = Counter.current_perfect_streak = 0;

    private void OnMiss()
    {
        ResetPerfectStreak();
        hitBefore = HitPrecision.NONE;
    }

    private void OnShieldHit_Fake(TileBase tile, Vector2 worldPosition)
    {
        Count(tile, HitPrecision.BAD);
        ResetPerfectStreak();
        game.CheckFeverModeCond();
    }

    private static bool IsInStreak(HitPrecision hit) => hit is HitPrecision.PERFECT or HitPrecision.GREAT;

    private static void Count(TileBase tile, HitPrecision hit)
    {
        // The new judgement takes the place of the shield's.
        if (tile.IsAskedAgain) Counter.bad--;
        else Counter.tile_hit++;
        if (hit == HitPrecision.PERFECT) Counter.pefect++;
        else if (hit == HitPrecision.GREAT) Counter.great++;
        else if (hit == HitPrecision.GOOD) Counter.good++;
        else Counter.bad++;
    }
}
