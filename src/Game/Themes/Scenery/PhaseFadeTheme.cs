using Starlume.Engine;

namespace Starlume;

/// <summary>A theme with one backdrop layer for each phase: stars fade the next layer in over a blurred copy of the previous one.</summary>
public abstract class PhaseFadeTheme(PhaseFadeTheme.Rules rules) : ThemeController
{
    /// <summary>The layers, by phase.</summary>
    public SpriteRenderer[] effectsPhase = [];

    /// <summary>Shows the previous layer while the next one fades in.</summary>
    public SpriteRenderer blurEffect = null!;

    /// <summary>Shown at the end of a trial game.</summary>
    public SpriteRenderer bgTrial = null!;

    private Tween? _changeTween;
    private bool _canCallback = true;

    public int curPhase { get; private set; }

    public override void OnEnable()
    {
        blurEffect.Node.Active = false;
        bgTrial.Node.Active = false;
        base.OnEnable();
    }

    /// <summary>Calls back only the first time, so that the trial's offer opens once.</summary>
    public override void ShowBlurBG(Action? onDone)
    {
        bgTrial.Sprite = Layer(curPhase).Sprite;
        bgTrial.Node.Active = true;
        bgTrial.Color = Color.White.WithAlpha(0);
        bgTrial.FadeTo(1, rules.TrialSeconds).OnDone(() =>
        {
            if (onDone == null || !_canCallback) return;
            _canCallback = false;
            onDone();
        });
    }

    protected override void OnChangeActionPhase(Message message)
    {
        if (message.data is int stars && stars >= rules.FirstStar && stars <= rules.LastStar) FadeToPhase(stars - rules.FirstStar + 1);
    }

    private SpriteRenderer Layer(int phase) => effectsPhase[Math.Clamp(phase, 0, effectsPhase.Length - 1)];

    private void FadeToPhase(int phase)
    {
        curPhase = phase;
        if (rules.CompletesRunningFade) _changeTween?.Kill(complete: true);
        var layer = Layer(phase);
        layer.Color = (rules.KeepsLayerColor ? layer.Color : Color.White).WithAlpha(0);
        layer.Node.Active = true;
        _changeTween = layer.FadeTo(1, rules.FadeSeconds).OnDone(() =>
        {
            blurEffect.Node.Active = false;
            foreach (var other in effectsPhase) other.Node.Active = other == layer;
        });
        blurEffect.Sprite = Layer(phase - 1).Sprite;
        blurEffect.Enabled = true;
        blurEffect.Node.Active = true;
    }

    /// <summary>What the themes of this family differ in. <paramref name="FirstStar"/> brings phase 1.</summary>
    public sealed record Rules(
        int FirstStar = 1,
        int LastStar = 2,
        float FadeSeconds = 3,
        float TrialSeconds = 1,
        bool KeepsLayerColor = false,
        bool CompletesRunningFade = false);
}

/// <summary>A second star completes the fade of the first at once.</summary>
public sealed class LetItGoTheme() : PhaseFadeTheme(new Rules(CompletesRunningFade: true));

/// <summary>The plain cross-fade.</summary>
public sealed class ShapeOfYouTheme() : PhaseFadeTheme(new Rules());

/// <summary>The plain cross-fade, for winter scenes.</summary>
public sealed class XmasTheme() : PhaseFadeTheme(new Rules());

/// <summary>A cross-fade between tinted layers.</summary>
public sealed class ThemeChina() : PhaseFadeTheme(new Rules(KeepsLayerColor: true));

/// <summary>A cross-fade between tinted layers.</summary>
public sealed class ThinkingOutLoudTheme() : PhaseFadeTheme(new Rules(KeepsLayerColor: true));

/// <summary>Fades at the second and third star, or switches a visual state with every star instead.</summary>
public sealed class ThemeJapan() : PhaseFadeTheme(new Rules(FirstStar: 2, LastStar: 3, KeepsLayerColor: true))
{
    public UiStates? stateEffectFollowStar;

    protected override void OnChangeActionPhase(Message message)
    {
        if (!stateEffectFollowStar.Alive()) base.OnChangeActionPhase(message);
        else if (message.data is int stars and >= 0 and <= 3) stateEffectFollowStar.Set(stars);
    }
}
