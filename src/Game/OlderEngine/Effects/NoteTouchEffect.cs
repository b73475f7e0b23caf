using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The light under a finger that holds a long note.</summary>
public sealed class NoteTouchEffect : Component
{
    public SpriteRenderer spriteRenderer = null!;

    /// <summary>Has the clips "show" and "hide", which call back at their beginning and end.</summary>
    public ClipPlayer animator = null!;

    /// <summary>Parent of the copies.</summary>
    public Node parentTranform = null!;

    public void OnTouchDown(float x, float y)
    {
        Node.WorldPosition = new Vector2(x, y);
        animator.Play("show");
    }

    public void OnTouchUp() => animator.Play("hide");

    public NoteTouchEffect Instantiate() => Node.Copy(parentTranform).Need<NoteTouchEffect>();

    [Bindable]
    public void OnAnimationShowStart() => spriteRenderer.Enabled = true;

    [Bindable]
    public void OnAnimationHideComplete() => spriteRenderer.Enabled = false;
}
