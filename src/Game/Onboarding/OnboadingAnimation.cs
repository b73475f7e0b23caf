using Starlume.Engine;

namespace Starlume;

/// <summary>A hand that fades in and then taps, again and again. The template is "Onboarding/TapHint".</summary>
public sealed class OnboadingAnimation : Component
{
    private const float FadeSeconds = 0.5f;

    public UiGroup alphaTween = null!;
    public ClipPlayer anm = null!;

    [Bindable]
    public void PlayAnimation() => Tween.Between(alphaTween, 0, 1, FadeSeconds, alpha => alphaTween.Alpha = alpha).OnDone(TapEffect);

    public void TapEffect() => anm.Play("play");
}

/// <summary>Shows the second of two variants of a tutorial object.</summary>
public sealed class ABtutorialController : Component
{
    public Node ab0 = null!;
    public Node ab1 = null!;

    public override void OnEnable()
    {
        ab1.Active = true;
        ab0.Active = false;
    }
}
