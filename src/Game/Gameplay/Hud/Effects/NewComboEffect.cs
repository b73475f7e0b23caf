/*
 * Answers judged taps and shield hits with a word and a light. OnHit and OnShieldHit turn both
 * events into a TextEffectType for Show, which swaps the word and then either hands the streak
 * from Counter to ShowStreak or clears the number. ShowStreak and IsMilestone read the milestones
 * that OnCreate prepares, so it has to run before the first tap.
 */
using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace Zelltone.ComboEffect;

/// <summary>
/// Answers every judged tap with its word. While taps are good the streak stands beside it, and the light behind them grows
/// with each milestone that the streak passes.
/// </summary>
public sealed class NewComboEffect : Component
{
    /// <summary>Degrees by which the streak may be tilted.</summary>
    private const int MostTilt = 14;

    public PrecisionEffectConfig[] _precisionEffectConfigs = [];

    /// <summary>A milestone was reached.</summary>
    public EffectContent _transitionEffect = null!;

    /// <summary>Behind words that end the streak.</summary>
    public EffectContent _commonEffect = null!;

    /// <summary>From the smallest to the largest.</summary>
    public EffectContent[] _perfectEffects = [];
    public PerfectContinuity _perfectTextEffect = null!;
    public Pop _perfectTextAnimation = null!;

    private readonly List<int> _streakMilestone = [];
    private int _streakLast = 100;
    private GamePlayCore game = null!;

    public enum TextEffectType
    {
        None = -1,
        PERFECT = 0,
        GREAT = 1,
        GOOD = 2,
        LATE = 3,
        EARLY = 4,
    }

    /// <summary>The word for a judgement.</summary>
    [AuthoredRecord]
    public sealed class PrecisionEffectConfig
    {
        public TextEffectType Hit;
        public EffectContent TextEffect = null!;
    }

    public override void OnCreate()
    {
        var config = ConfigManager.Instance.configsFrb.accuracyTextConfig;
        _streakMilestone.AddRange(config.GetStreakPerfectValidated);
        _streakLast = config.StreakPerfectLast;
        // Without a positive step the configured list stays as it is. Otherwise it grows until
        // each effect after the first has a milestone: 10 and 30 with a step of 100 and five
        // effects become 10, 30, 130, 230.
        if (_streakLast <= 0) return;
        while (_streakMilestone.Count < _perfectEffects.Length - 1) _streakMilestone.Add(_streakMilestone[^1] + _streakLast);
    }

    public override void OnEnable()
    {
        NoteHitPrecisionLogic.OnTileHit_PointerDown += OnHit;
        UntilDisabled(() => NoteHitPrecisionLogic.OnTileHit_PointerDown -= OnHit);
        game = GamePlayCore.Instance;
        game.OnShieldHit_Completed += OnShieldHit;
        UntilDisabled(() => game.OnShieldHit_Completed -= OnShieldHit);
        HideWords();
        _perfectTextEffect.ShowPerfect(0);
    }

    /// <summary>
    /// Only BAD looks at isTooEarly. A judgement not named here becomes None, for which Show still
    /// clears the streak.
    /// </summary>
    private void OnHit(TileBase tile, Vector2 position, HitPrecision hit, bool isTooEarly) => Show(hit switch
    {
        HitPrecision.PERFECT => TextEffectType.PERFECT,
        HitPrecision.GREAT => TextEffectType.GREAT,
        HitPrecision.GOOD => TextEffectType.GOOD,
        HitPrecision.BAD => isTooEarly ? TextEffectType.EARLY : TextEffectType.LATE,
        _ => TextEffectType.None,
    });

    private void OnShieldHit(TileBase tile, Vector2 position) => Show(TextEffectType.LATE);

    private void Show(TextEffectType type)
    {
        // Words are hidden only once a config matches, so a type without one leaves the former
        // word alone. If two configs share a type, the later word replaces the earlier.
        foreach (var config in _precisionEffectConfigs)
        {
            if (config.Hit != type) continue;
            HideWords();
            config.TextEffect.OnShowEffect(0);
        }

        if (type is TextEffectType.PERFECT or TextEffectType.GREAT)
        {
            ShowStreak(Counter.current_perfect_streak);
            return;
        }

        _commonEffect.OnShowEffect(0);
        _perfectTextEffect.ShowPerfect(0);
    }

    private void ShowStreak(int streak)
    {
        // The count of milestones reached is the effect's index, capped at the last effect. With
        // 10, 30, 130, 230 a streak of 9 gives 0 and one of 30 gives 2. This needs the milestones
        // in ascending order.
        var passed = 0;
        while (passed < _streakMilestone.Count && _streakMilestone[passed] <= streak) passed++;
        _perfectEffects[Math.Min(passed, _perfectEffects.Length - 1)].OnShowEffect(0);
        _perfectTextEffect.Node.Angle = Rand.Range(0, MostTilt + 1);
        _perfectTextEffect.ShowPerfect(streak);
        _perfectTextAnimation.Restart();
        if (IsMilestone(streak)) _transitionEffect.OnShowEffect(0);
    }

    private bool IsMilestone(int streak)
    {
        if (_streakMilestone.Count == 0 || streak < _streakMilestone[0]) return false;
        // Past the last milestone each full step counts as another: after 230 with a step of 100
        // come 330, 430 and so on.
        var beyond = streak - _streakMilestone[^1];
        return beyond > 0 ? _streakLast != 0 && beyond % _streakLast == 0 : _streakMilestone.Contains(streak);
    }

    private void HideWords()
    {
        foreach (var config in _precisionEffectConfigs) config.TextEffect.OnHideEffect();
    }
}
