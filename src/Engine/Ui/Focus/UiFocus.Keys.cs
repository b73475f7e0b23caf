using System.Numerics;

namespace Starlume.Engine;

/// <summary>What keys do on a canvas: arrows and Tab move the focus, Enter and Space press, the paging keys scroll.</summary>
public static partial class UiFocus
{
    /// <summary>The pause after which a player is taken to have stopped playing.</summary>
    public const double QuietSeconds = 0.8;

    /// <summary>A press so soon after the focus moved by itself was meant for what had it before.</summary>
    private const double SurpriseSeconds = 0.25;

    /// <summary>Units that an arrow scrolls where no control lies ahead.</summary>
    private const float ArrowStep = 90;

    private static string[] _heldOff = [];
    private static double _heldOffUntil;

    /// <summary>
    /// Keeps keys from the canvas until none of them has been pressed for <see cref="QuietSeconds"/>. A game calls it every frame
    /// for the keys that play it, so that a player who is still hammering cannot press what comes up next.
    /// </summary>
    public static void HoldOff(string[] keys)
    {
        _heldOff = keys;
        _heldOffUntil = Clock.RealTime + QuietSeconds;
    }

    /// <summary>Goes on from a text field, which takes all keys while it is edited.</summary>
    internal static void Leave(Node field, string key)
    {
        Set(field, isChosen: true);
        IsShown = true;
        Move(key, Keys.Modifiers);
    }

    private static void Handle(KeyStroke stroke)
    {
        if (Clock.RealTime < _heldOffUntil && Array.IndexOf(_heldOff, stroke.Key) >= 0)
        {
            HoldOff(_heldOff);
            return;
        }

        if ((stroke.Modifiers & (KeyModifiers.Alt | KeyModifiers.Control)) != 0) return;
        try
        {
            Act(stroke);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception);
        }
    }

    private static void Act(KeyStroke stroke)
    {
        var key = stroke.Key;
        var isMove = key == "Tab" || DirectionOf(key) != Vector2.Zero;
        var isPaging = key is "PageUp" or "PageDown" or "Home" or "End";
        var isPress = Keys.IsConfirm(key) && !stroke.IsRepeat;
        if (!isMove && !isPaging && !isPress) return;

        if (IsShown)
        {
            // The rows that a held arrow asks for exist only once the last step has been scrolled.
            for (var scroll = _current.Alive() ? Controls.ScrollAbove(_current) : null; scroll.Alive(); scroll =
                Controls.ScrollAbove(scroll.Node))
                scroll.Settle();
            Follow(searchNow: true);
        }

        if (Current?.Get<IControl>()?.OnKey(key) == true) _isChosen = true;
        else if (isPaging) Page(key);
        else if (isPress) Press();
        else if (IsShown || !Show() || IsAnswer(key)) Move(key, stroke.Modifiers);
    }

    /// <summary>A box's answers stand side by side: an arrow goes on from the one that Enter would have pressed.</summary>
    private static bool IsAnswer(string key) =>
        DirectionOf(key).X != 0 && !_isChosen && _current == FocusOrder.Main(Reachable);

    /// <summary>Shows the focus where it was or where it starts; false if there is no control.</summary>
    private static bool Show()
    {
        IsShown = true;
        if (_current.Alive() && !_current.IsInView(0.5f)) Set(null, isChosen: false);
        Follow(searchNow: true);
        Since = Clock.RealTime;
        _movedItself = double.NegativeInfinity;
        return _current.Alive();
    }

    private static void Press()
    {
        if (Current is { } focused)
        {
            if (Clock.RealTime - _movedItself < SurpriseSeconds) return;
            Choose(focused);
            Click(focused);
            return;
        }

        Controls.Collect(Reachable);
        if (FocusOrder.Main(Reachable) is { } main) Click(main);
        else if (Reachable.Count > 0) Show();
    }

    private static void Click(Node control)
    {
        control.Get<UiPressable>()?.ShowPress();
        if (control.Get<IClickTarget>() != null) Pointer.Click(control);
    }

    private static void Move(string key, KeyModifiers modifiers)
    {
        Controls.Collect(Reachable);
        var from = _current.IfAlive();
        Node? target = null;
        if (key != "Tab") target = Step(from, DirectionOf(key));
        else if (from.Alive() && Reachable.Contains(from))
            target = FocusOrder.Next(Reachable, from, modifiers.HasFlag(KeyModifiers.Shift) ? -1 : 1);
        if (target.Alive()) Select(target);
    }

    /// <summary>
    /// The control in a direction, the innermost scroll view first. A view with more to show scrolls before the focus leaves it.
    /// </summary>
    private static Node? Step(Node? from, Vector2 direction)
    {
        if (from.Alive())
        {
            for (var scroll = Controls.ScrollAbove(from); scroll.Alive(); scroll = Controls.ScrollAbove(scroll.Node))
            {
                if (FocusOrder.Toward(Reachable, from, direction, scroll) is { } inside) return inside;
                if (!scroll.CanScroll(direction)) continue;
                scroll.ScrollBy(direction * ArrowStep, UiScroll.KeySeconds);
                return null;
            }
        }

        // A view without controls, such as a long text, is read to its end first.
        if (Controls.MainScroll() is { } text && text.CanScroll(direction) && !Reachable.Exists(node => node.IsWithin(text.Node)))
        {
            text.Settle();
            text.ScrollBy(direction * ArrowStep, UiScroll.KeySeconds);
            return null;
        }

        return from.Alive() ? FocusOrder.Toward(Reachable, from, direction, null) : null;
    }

    private static void Page(string key)
    {
        var own = Current is { } focused ? Controls.ScrollAbove(focused) : null;
        while (own is { Overflows: false } or { Vertical: false }) own = Controls.ScrollAbove(own.Node);
        if ((own ?? Controls.MainScroll()) is not { } scroll) return;

        var isToEnd = key is "Home" or "End";
        var sign = key is "PageDown" or "End" ? 1 : -1;
        var direction = scroll.Vertical ? new Vector2(0, -sign) : new Vector2(sign, 0);
        scroll.Settle();
        if (isToEnd) scroll.ScrollToEnd(direction);
        else scroll.ScrollBy(direction * scroll.Node.Rect!.Size * 0.85f, own.Alive() ? 0 : UiScroll.KeySeconds * 2);
        if (!own.Alive()) return;

        // The focus keeps its place on the screen, or goes to the end that was asked for.
        scroll.Settle();
        Controls.Collect(Reachable);
        var target = isToEnd || !scroll.CanScroll(direction) ? FocusOrder.Outermost(Reachable, scroll, direction, _place.Point)
            : _place.FindNear(Reachable, scroll);
        if (target.Alive()) Choose(target);
    }

    private static Vector2 DirectionOf(string key) => key switch
    {
        "Left" => -Vector2.UnitX,
        "Right" => Vector2.UnitX,
        "Up" => Vector2.UnitY,
        "Down" => -Vector2.UnitY,
        _ => Vector2.Zero,
    };
}
