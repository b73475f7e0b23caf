using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Lights a buy button while it is held.</summary>
public sealed class AnimButtonSubscription : Component, IPressTarget, IHoverTarget
{
    /// <summary>Has the state "hold" after its first.</summary>
    public UiStates animator = null!;

    public void OnButtonDown() => animator.Set("hold");
    public void OnButtonExit() => animator.Set(0);

    void IPressTarget.OnPress(Press press) => OnButtonDown();
    void IPressTarget.OnRelease(Press press) => OnButtonExit();
    void IHoverTarget.OnEnter(Press press) { }
    void IHoverTarget.OnLeave(Press press) => OnButtonExit();
}

/// <summary>
/// Covers an offer for a moment each time it appears. One click buys, so the second half of the double click that opened the offer
/// must not reach it.
/// </summary>
public sealed class DoubleClickCover : Component
{
    private const float Seconds = 0.3f;

    public Node cover = null!;

    public override void OnEnable()
    {
        cover.Active = true;
        StartRoutine(Uncover());
    }

    private IEnumerator Uncover()
    {
        // The frame that builds the offer may be long, and must not count.
        yield return null;
        yield return Wait.RealSeconds(Seconds);
        cover.Active = false;
    }
}

/// <summary>Shrinks its node on a screen of a tablet's shape.</summary>
public sealed class ResizeTablet : Component
{
    public const float TABLET_RATIO = 0.75f;

    public float scaleSize = 0.8f;

    public float currentRation { get; private set; }

    public static bool Approximation(float a, float b, float tolerance) => Math.Abs(a - b) < tolerance;

    public override void OnStart()
    {
        currentRation = ScreenShape.Current.Aspect;
        if (Approximation(currentRation, TABLET_RATIO, 0.1f)) Node.Scale = new Vector2(scaleSize);
    }
}

/// <summary>Swaps a picture for players who get the tour of benefits.</summary>
public sealed class VipBenefitImgHelper : Component
{
    public UiImage vipImg = null!;
    public Sprite newBenefitImage = null!;
    public Node splash = null!;

    public override void OnCreate()
    {
        splash.Active = ABTestManager.Instance.IsShowNewVipBenefit;
        if (splash.Active) vipImg.Sprite = newBenefitImage;
    }
}
