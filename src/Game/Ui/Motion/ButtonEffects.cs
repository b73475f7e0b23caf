using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A button on the board: it shrinks while its collider is pressed.</summary>
public sealed class SpriteButton : Component, IPressTarget, IClickTarget, IHoverTarget
{
    /// <summary>This node when unset.</summary>
    public Node? objBtnScale;

    public Vector2 originScale = Vector2.One;
    public Vector2 scaleAdd = new(-0.1f);
    public float duration = 0.2f;

    [Authored] public Signal OnButtonClicked { get; } = new();

    /// <summary>Takes the current scale as the one to return to.</summary>
    public void Init() => originScale = (objBtnScale ??= Node).Scale;

    public void OnMyPress() => ScaleTo(originScale + scaleAdd);
    public void OnMyReturn() => ScaleTo(originScale);

    void IPressTarget.OnPress(Press press) => OnMyPress();
    void IPressTarget.OnRelease(Press press) => OnMyReturn();
    void IHoverTarget.OnEnter(Press press) { }
    void IHoverTarget.OnLeave(Press press) => OnMyReturn();

    void IClickTarget.OnClick(Press press)
    {
        OnButtonClicked.Raise();
        OnMyReturn();
    }

    private void ScaleTo(Vector2 scale)
    {
        objBtnScale ??= Node;
        Tween.Kill(objBtnScale);
        objBtnScale.ScaleTo(scale, duration);
    }
}

/// <summary>Enlarges a node a little while its button is pressed or under the mouse.</summary>
public sealed class ScaleBtnEffect : Component, IPressTarget, IHoverTarget
{
    private const float Growth = 0.05f;
    private const float Seconds = 0.2f;

    private bool _isHovered;

    /// <summary>This node when unset.</summary>
    public Node? objBtnScale;

    public Vector2 currentScale { get; private set; } = Vector2.One;

    public override void OnStart() => currentScale = (objBtnScale ??= Node).Scale;

    public override void OnFrame()
    {
        if (_isHovered == (UiHover.Current == Node)) return;
        _isHovered = !_isHovered;
        if (_isHovered) MyOnMouseEnter();
        else MyOnMouseExit();
    }

    public void MyOnMouseEnter() => objBtnScale.IfAlive()?.ScaleTo(currentScale + new Vector2(Growth), Seconds);
    public void MyOnMouseExit() => objBtnScale.IfAlive()?.ScaleTo(currentScale, Seconds);

    void IPressTarget.OnPress(Press press) => MyOnMouseEnter();
    void IPressTarget.OnRelease(Press press) => MyOnMouseExit();
    void IHoverTarget.OnEnter(Press press) => MyOnMouseEnter();
    void IHoverTarget.OnLeave(Press press) => MyOnMouseExit();
}

/// <summary>Pulses that draw the eye to a button.</summary>
public sealed class ButtonZoomAnimation : Component
{
    public float zoomOutScale = 1.05f;
    public float zoomInScale = 0.95f;

    public Tween? zoomSequence { get; private set; }

    public override void OnDisable() => StopAnimation();

    /// <summary>Two pulses, a second apart. They run to their end whatever happens.</summary>
    public void StartZoomAnimation() => AppendPulse(AppendPulse(new TweenSequence(Node)).Interval(1));

    /// <summary>Pulses until <see cref="StopAnimation"/>.</summary>
    public void StartZoomAnimation2()
    {
        StopAnimation();
        zoomSequence = new TweenSequence(Node).Append(Zoom(1.1f, 0.4f)).Append(Zoom(1, 0.4f)).Loop(-1);
    }

    public void StopAnimation()
    {
        if (zoomSequence is not { IsDone: false }) return;
        zoomSequence.Kill();
        Node.Scale = Vector2.One;
    }

    private TweenSequence AppendPulse(TweenSequence sequence) =>
        sequence.Append(Zoom(zoomOutScale, 0.2f)).Append(Zoom(zoomInScale, 0.4f)).Append(Zoom(1, 0.2f));

    private Tween Zoom(float scale, float seconds) => Node.ScaleTo(scale, seconds).Ease(Ease.InOutQuad);
}
