using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Slides a view in from the right and out to the left.</summary>
public sealed class KViewTransition : Component, IKViewTransition
{
    /// <summary>The view takes its parent's size; otherwise the screen's.</summary>
    public bool useParentSize = true;

    public static bool debugTransition { get; set; }

    private UiRect Rect => Node.MakeRect();

    public void OnBeforeShow(KViewDetail detail)
    {
        Trace(nameof(OnBeforeShow));
        Rect.Size = useParentSize && Node.Parent?.Rect is { } parent ? parent.Size : Screen.Size;
        if (detail.layer.stack.Count == 0) Rest(0);
        else Node.Move(new Vector2(Rect.Width, 0), Vector2.Zero, detail.info.transitionTime);
    }

    public void OnAfterShow(KViewDetail detail)
    {
        Trace(nameof(OnAfterShow));
        // A view that was hidden meanwhile is already sliding out.
        if (detail.isVisible) Rest(0);
    }

    public void OnBeforeHide(KViewDetail detail)
    {
        Trace(nameof(OnBeforeHide));
        Node.Move(new Vector2(-Rect.Width, 0), detail.info.transitionTime);
    }

    public void OnAfterHide(KViewDetail detail)
    {
        Trace(nameof(OnAfterHide));
        Rest(-Rect.Width);
    }

    public override void OnParentChange()
    {
        if (Node.Parent?.Rect is { } parent) Rect.Size = parent.Size;
    }

    private void Rest(float x)
    {
        Node.KillTweens();
        Rect.AnchoredPosition = new Vector2(x, 0);
    }

    private void Trace(string handler)
    {
        if (debugTransition) EngineLog.Info($"{handler}: {this}");
    }
}
