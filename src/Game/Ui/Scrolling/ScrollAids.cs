using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A bobbing arrow that shows while more rows lie below. Enabling it scrolls the view to its top.</summary>
public sealed class ScrollViewArrow : Component
{
    private const float Dip = 5;
    private const float DipSeconds = 0.5f;
    private const float Bottom = 0.01f;

    public Node arrow = null!;
    public UiScroll scrollView = null!;

    public Vector2 originPosition { get; private set; }

    public override void OnEnable()
    {
        originPosition = arrow.MakeRect().AnchoredPosition;
        Listen(scrollView.Changed, ShowArrow);
        Tween.Kill(arrow);
        arrow.SlideTo(originPosition - new Vector2(0, Dip), DipSeconds).Loop(-1, yoyo: true);
        SetVerticalNormalizedPosition(1);
        ShowArrow();
    }

    public override void OnDisable()
    {
        Tween.Kill(arrow);
        arrow.MakeRect().AnchoredPosition = originPosition;
    }

    /// <summary>1 is the top, 0 the bottom.</summary>
    public void SetVerticalNormalizedPosition(float position) => scrollView.Position = scrollView.Position with { Y = position };

    private void ShowArrow() =>
        arrow.Active = scrollView.Position.Y > Bottom && scrollView.Content.MakeRect().Height > scrollView.Node.MakeRect().Height;
}

/// <summary>Plays the clip "show" when a scroll view leaves its bottom, and "hide" when it returns there.</summary>
public sealed class ScrollViewHint : Component
{
    private const float Bottom = 0.1f;

    public UiScroll scroll = null!;
    public ClipPlayer anmtor = null!;
    public string curr_state = "hide";

    public override void OnEnable() => Listen(scroll.Changed, position =>
    {
        var state = position.Y <= Bottom ? "hide" : "show";
        if (state == curr_state) return;
        curr_state = state;
        anmtor.Play(state);
    });
}

/// <summary>Scrolls a view at a constant speed, except while the player drags it.</summary>
public sealed class AutoScroll : Component
{
    private const float UnitsPerNotch = 120;

    public UiScroll scrollView = null!;

    /// <summary>Wheel notches per sixtieth of a second; positive towards the start.</summary>
    public float scrollSpeed = 0.05f;

    public override void OnFrame()
    {
        if (!scrollView.IsDragged) scrollView.ScrollBy(new Vector2(-1, 1) * (scrollSpeed * UnitsPerNotch * 60 * Clock.Delta));
    }
}

/// <summary>A marker without behaviour that templates may carry.</summary>
public sealed class EndlessScrollToBottom : Component;
