using System.Numerics;

namespace Starlume.Engine;

public enum CursorShape { Arrow, Hand, Text }

/// <summary>The control under the mouse, tested anew each frame since lists move under it. The window shows <see cref="Cursor"/>.</summary>
public static class UiHover
{
    private const float FadeSeconds = 0.1f;

    private static float _amount;
    private static Node? _left;
    private static float _leftAmount;

    /// <summary>The usable control under the mouse; shades and tap-to-continue areas do not count.</summary>
    public static Node? Current { get; private set; }

    public static CursorShape Cursor { get; private set; }

    /// <summary>The topmost node under the mouse that takes touches.</summary>
    internal static Node? Hit { get; private set; }

    /// <summary>How far a node's hover look has faded in, from 0 to 1.</summary>
    internal static float AmountOf(Node node) => node == Current ? _amount : node == _left ? _leftAmount : 0;

    internal static void Update()
    {
        var isOnScreen = Pointer.IsOn && new Bounds(Vector2.Zero, Screen.Size).Contains(Touches.Hover);
        Hit = isOnScreen ? Pointer.HitTest(Touches.Hover) : null;
        var control = Controls.Owner(Hit);
        if (control.Alive() && (!Controls.IsUsable(control) || Controls.IsBackdrop(control))) control = null;
        Cursor = !control.Alive() ? CursorShape.Arrow : control.Get<UiInput>().Alive() ? CursorShape.Text : CursorShape.Hand;
        if (control != Current)
        {
            var amount = control.Alive() ? AmountOf(control) : 0;
            _left = Current;
            _leftAmount = _amount;
            Current = control;
            _amount = amount;
        }

        var step = Clock.RealDelta / FadeSeconds;
        _amount = Math.Min(1, _amount + step);
        _leftAmount = Math.Max(0, _leftAmount - step);
    }
}
