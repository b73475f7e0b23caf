using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// The keyboard focus of all canvases. It shows from the first navigation key until the next touch, follows popups as they open
/// and close, and needs nothing from a screen. The keys are in UiFocus.Keys.cs.
/// </summary>
public static partial class UiFocus
{
    /// <summary>How often the focus looks for a place while it has none, or none that the player chose.</summary>
    private const double SearchSeconds = 0.1;

    private static readonly List<Node> Reachable = [];

    /// <summary>Controls that had the focus when something covered them; the newest is last.</summary>
    private static readonly List<Node> Covered = [];

    private static Node? _current;
    private static Node? _scope;
    private static int _row;
    private static bool _isChosen;
    private static double _nextSearch;

    /// <summary>Where the focus last was in a scroll view, to stay there when its row is recycled or changes its buttons.</summary>
    private static (UiScroll? Scroll, Vector2 Point) _place;

    public static bool IsShown { get; private set; }

    /// <summary>The control that shows the focus now.</summary>
    public static Node? Current => IsShown ? _current.IfAlive() : null;

    /// <summary>While this node is active, only controls below it are reachable: for panels without a shade, such as a drop-down's.</summary>
    public static Node? Scope
    {
        get => _scope is { ActiveInHierarchy: true } ? _scope : null;
        set => _scope = value;
    }

    /// <summary>Real time at which the focus came to its control, for the ring's animation.</summary>
    internal static double Since { get; private set; }

    /// <summary>Makes a control the place where the keyboard goes on. It does not make the focus show.</summary>
    public static void Select(Node control)
    {
        Choose(control);
        if (IsShown) Reveal(control);
    }

    /// <summary>Hides the focus until the next navigation key.</summary>
    public static void Hide() => IsShown = false;

    internal static void Update()
    {
        foreach (var touch in Touches.All)
            if (touch.Phase == TouchPhase.Began) Hide();
        if (Pointer.IsOn)
            for (var i = 0; i < Keys.Strokes.Count; i++) Handle(Keys.Strokes[i]);
        if (IsShown) Follow(searchNow: false);
    }

    /// <summary>Keeps the focus on a reachable control.</summary>
    private static void Follow(bool searchNow)
    {
        if (_current.Alive() && !Controls.IsReachable(_current))
        {
            if (_isChosen && _current.ActiveInHierarchy) Covered.Add(_current);
            Set(null, isChosen: false);
            searchNow = true;
        }
        else if (_current.Alive() && RowOf(_current) != _row)
        {
            Set(null, isChosen: false);
            searchNow = true;
        }

        if (_current.Alive() && _isChosen)
        {
            _place = (Controls.ScrollAbove(_current), _current.ScreenBounds().Center);
            return;
        }

        // A place that nobody chose is given up for a better one, such as a main button that appears late.
        if (searchNow || Clock.RealTime >= _nextSearch) Search();
    }

    private static void Search()
    {
        _nextSearch = Clock.RealTime + SearchSeconds;
        Controls.Collect(Reachable);
        Covered.RemoveAll(static node => !node.Alive() || !node.ActiveInHierarchy);
        for (var i = Covered.Count - 1; i >= 0; i--)
        {
            if (!Reachable.Contains(Covered[i]) || !Covered[i].IsInView(0.5f)) continue;
            Set(Covered[i], isChosen: true);
            Covered.RemoveAt(i);
            return;
        }

        var near = _place.Scroll is { IsWorking: true } scroll ? FocusOrder.Nearest(Reachable, scroll, _place.Point) : null;
        if (near.Alive()) Set(near, isChosen: true);
        else Set(FocusOrder.Default(Reachable), isChosen: false);
    }

    /// <summary>Whoever moves on has no wish to return to a button that was disabled, such as the tab of the last page.</summary>
    private static void Choose(Node control)
    {
        Covered.RemoveAll(static node => node.IfAlive()?.Get<UiPressable>() is { Interactable: false });
        Set(control, isChosen: true);
    }

    private static void Set(Node? control, bool isChosen)
    {
        _isChosen = isChosen;
        _row = control.Alive() ? RowOf(control) : -1;
        if (_current == control) return;
        var left = _current;
        _current = control;
        Since = Clock.RealTime;
        left.IfAlive()?.Get<IControl>()?.OnFocus(false);
        if (isChosen) control?.Get<IControl>()?.OnFocus(true);
    }

    private static int RowOf(Node control) => control.GetInParents<UiList>()?.IndexOf(control) ?? -1;

    private static void Reveal(Node control)
    {
        for (var scroll = Controls.ScrollAbove(control); scroll.Alive(); scroll = Controls.ScrollAbove(scroll.Node))
            scroll.ScrollIntoView(control, UiScroll.KeySeconds);
    }
}
