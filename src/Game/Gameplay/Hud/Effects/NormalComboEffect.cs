/*
 * Shows the effects configured for a judgement when a tap is judged, and treats a completed shield
 * hit as BAD. Both handlers lead to Show, which clears the former effects with HideAll before it
 * starts the new ones. OnEnable attaches the handlers and registers their removal, so the
 * component answers only while it is enabled.
 */
using System.Numerics;
using Starlume;
using Starlume.Engine;

namespace Zelltone.ComboEffect;

/// <summary>The plain answer to judged taps: a set of effects for each judgement.</summary>
public sealed class NormalComboEffect : Component
{
    public PrecisionEffects[] _precisionEffectConfigs = [];

    private GamePlayCore game = null!;

    /// <summary>What a judgement shows.</summary>
    [AuthoredRecord]
    public sealed class PrecisionEffects
    {
        public HitPrecision Hit;
        public EffectContent[] Effects = [];

        /// <summary>With the streak.</summary>
        public bool ShowCombo;
    }

    public override void OnEnable()
    {
        NoteHitPrecisionLogic.OnTileHit_PointerDown += OnHit;
        UntilDisabled(() => NoteHitPrecisionLogic.OnTileHit_PointerDown -= OnHit);
        game = GamePlayCore.Instance;
        game.OnShieldHit_Completed += OnShieldHit;
        UntilDisabled(() => game.OnShieldHit_Completed -= OnShieldHit);
        HideAll();
    }

    private void OnHit(TileBase tile, Vector2 position, HitPrecision hit, bool isTooEarly) => Show(hit);

    private void OnShieldHit(TileBase tile, Vector2 position) => Show(HitPrecision.BAD);

    private void Show(HitPrecision hit)
    {
        // The first config for the judgement wins. Without one the method leaves before HideAll,
        // so the former effects are not touched.
        if (Array.Find(_precisionEffectConfigs, config => config.Hit == hit) is not { } found) return;
        HideAll();
        foreach (var effect in found.Effects) effect.OnShowEffect(found.ShowCombo ? Counter.current_perfect_streak : 0);
    }

    private void HideAll()
    {
        foreach (var config in _precisionEffectConfigs)
            foreach (var effect in config.Effects) effect.OnHideEffect();
    }
}
