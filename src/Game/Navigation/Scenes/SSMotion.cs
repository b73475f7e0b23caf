using Starlume.Engine;

namespace Starlume;

/// <summary>
/// How a screen or popup comes and goes: its content grows and fades in. It stands on the node that moves, with a group.
/// </summary>
public class SSMotion : Component
{
    private const float Small = 0.9f;

    /// <summary>Seconds of a transition.</summary>
    public float duration = 0.25f;

    public UiGroup? group;

    private UiGroup Group => group ??= Node.GetOrAdd<UiGroup>();

    public virtual float TimeShow() => duration;
    public virtual float TimeHide() => duration;
    public virtual float TimeShowBack() => 0;
    public virtual float TimeHideBack() => 0;

    /// <summary>The first pose of a transition.</summary>
    public virtual void Reset(AnimType animType)
    {
        if (animType is AnimType.SHOW) Pose(Small, 0);
        else Pose(1, 1);
    }

    public virtual void PlayShow() => Move(1, 1, TimeShow());
    public virtual void PlayHide() => Move(Small, 0, TimeHide());
    public virtual void PlayShowBack() => Pose(1, 1);
    public virtual void PlayHideBack() { }

    protected void Pose(float scale, float alpha)
    {
        Tween.Kill(this);
        Node.Scale = new(scale, scale);
        Group.Alpha = alpha;
    }

    private void Move(float scale, float alpha, float seconds)
    {
        Tween.Kill(this);
        Node.ScaleTo(scale, seconds).RealTime().For(this);
        Tween.To(this, () => Group.Alpha, value => Group.Alpha = value, alpha, seconds).RealTime();
    }
}
