using Starlume.Engine;

namespace Starlume;

/// <summary>The first two stars change the backdrop behind blurred layers, which then fade away.</summary>
public class PopularActionPhaseThemes : IndipendentEffectActionThemes
{
    public UiStates bgVS = null!;

    /// <summary>By phase; the first one is the look before any star.</summary>
    public Node[] effectsPhase = [];
    public SpriteRenderer[] blurEffect = [];

    public override void OnEnable()
    {
        base.OnEnable();
        foreach (var layer in blurEffect) layer.Enabled = false;
    }

    public override void EffectShowBlurBG(Action? completedShowBlurBG) => Blur(blurEffect, completedShowBlurBG);

    protected override void OnPhase(int phase)
    {
        if (phase is 1 or 2) StarReactions.ChangeBehindBlur(bgVS, phase, blurEffect, effectsPhase);
    }
}

/// <summary>The same, with touch effects that follow the speed.</summary>
public sealed class PopularFadedActionPhaseThemes : PopularActionPhaseThemes
{
    protected override (float Speed, float Height)[] Heights { get; } = [(2500, 0), (2600, 100), (2800, 150), (float.MaxValue, 200)];
}
