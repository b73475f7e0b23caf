using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A selection bar that stretches towards a target and then contracts under it.</summary>
public sealed class ScaleAnimBar : Component
{
    public const float TIME_EFFECT = 0.15f;

    /// <summary>The bar; this node when unset.</summary>
    public Node? rectTransform;

    /// <summary>Gets the width of <see cref="cacheFitWidth"/>.</summary>
    public Node? fitWidth;

    /// <summary>As wide as the bar is at rest; without it the bar keeps its first width.</summary>
    public Node? cacheFitWidth;

    /// <summary>Told which edge stands still: "Left", "Right", or "Mid" at rest.</summary>
    public UiStates? statePivot;

    /// <summary>The size at rest.</summary>
    public Vector2 sizeDelta { get; private set; }

    private UiRect Bar => (rectTransform ?? Node).MakeRect();
    private float Left => Bar.LocalPosition.X + Bar.Min.X;

    public override void OnStart() => Init();

    public void Init()
    {
        if (cacheFitWidth?.Rect is { } model) sizeDelta = new Vector2(model.Width, Bar.Height);
        else if (sizeDelta == Vector2.Zero) sizeDelta = Bar.Size;
        fitWidth?.MakeRect().SizeDelta = new Vector2(sizeDelta.X, 0);
    }

    /// <param name="target">The middle of the chosen button, in the space of the bar's parent.</param>
    public void PlayAnim(Vector2 target)
    {
        Init();
        Tween.Kill(Bar.Node);
        var from = new Vector2(Left, Left + Bar.Width);
        var to = new Vector2(target.X - sizeDelta.X / 2, target.X + sizeDelta.X / 2);
        var movesRight = target.X > (from.X + from.Y) / 2;
        var stretched = movesRight ? new Vector2(from.X, to.Y) : new Vector2(to.X, from.Y);
        SetPivot(movesRight ? "Left" : "Right");
        new TweenSequence(Bar.Node)
            .Append(MoveEdges(from, stretched).Ease(Ease.InOutQuad))
            .Then(() => SetPivot(movesRight ? "Right" : "Left"))
            .Append(MoveEdges(stretched, to).Ease(Ease.OutQuart))
            .Then(() => SetPivot("Mid"));
    }

    /// <summary>X is the left edge, Y the right one.</summary>
    private Tween MoveEdges(Vector2 from, Vector2 to) => Tween.Between(Bar.Node, 0, 1, TIME_EFFECT, share =>
    {
        var edges = Vector2.Lerp(from, to, share);
        Bar.Width = edges.Y - edges.X;
        Bar.Node.X += edges.X - Left;
    });

    /// <summary>A state that moves the pivot must not move the bar.</summary>
    private void SetPivot(string state)
    {
        var left = Left;
        statePivot?.Set(state, animated: false);
        Bar.Node.X += left - Left;
    }
}
