namespace Starlume.Engine;

/// <summary>
/// The keyboard focus of all canvases. It shows from the first navigation key until the next touch, follows popups as they open
/// and close, and needs nothing from a screen. The keys are in UiFocus.Keys.cs.
/// </summary>
public static partial class UiFocus
{
    /// <summary>How often the focus looks for a place while it has none, or none that the player chose.</summary>
    private const double SearchSeconds = 0.1;

    /// <summary>
    /// The ring waits so long before it shows where the focus moved by itself, so that it does not hop about while a page slides in.
    /// </summary>
    private const double HopSeconds = 0.08;

    private static readonly List<Node> Reachable = [];

    /// <summary>Places that the player chose and that something covered or took away; the newest is last.</summary>
    private static readonly List<FocusPlace> Left = [];

    private static Node? _current;
    private static Node? _scope;
    private static FocusPlace _place;
    private static bool _isChosen;
    private static double _nextSearch;

    /// <summary>Real time at which the focus last moved without a key.</summary>
    private static double _movedItself = double.NegativeInfinity;

    public static bool IsShown { get; private set; }

    /// <summary>The control that shows the focus now.</summary>
    public static Node? Current => IsShown ? _current.IfAlive() : null;

    /// <summary>
    /// While this node is active, only controls below it are reachable: for panels without a shade, such as a drop-down's.
    /// </summary>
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
        if (_current.Alive() && (!Controls.IsReachable(_current) || !_place.IsSameRow))
        {
            if (_isChosen)
            {
                Left.RemoveAll(static place => place.Control == _current);
                Left.Add(_place);
            }

            Set(null, isChosen: false);
            searchNow = true;
        }

        if (_current.Alive() && _isChosen) _place = FocusPlace.Of(_current);
        // A place that nobody chose is given up for a better one, such as a main button that appears late.
        else if (searchNow || Clock.RealTime >= _nextSearch) Search();
    }

    /// <summary>Back to the newest place that is there again, or near to where it was, or else to where the focus starts.</summary>
    private static void Search()
    {
        _nextSearch = Clock.RealTime + SearchSeconds;
        Controls.Collect(Reachable);
        var before = _current;
        Node? found = null;
        for (var i = Left.Count - 1; i >= 0 && !found.Alive(); i--)
        {
            found = Left[i].Find(Reachable);
            var isExact = found.Alive();
            found ??= Left[i].FindNear(Reachable, Left[i].Scroll);
            if (!found.Alive()) continue;
            // A list may still be filling: the place itself is looked for again until the player moves on.
            Left.RemoveRange(isExact ? i : i + 1, Left.Count - (isExact ? i : i + 1));
            Set(found, isExact);
        }

        if (!found.Alive())
        {
            Set(FocusOrder.Default(Reachable), isChosen: false);
            if (_current.Alive()) Left.RemoveAll(static place => place.IsClosedAbove(_current));
        }

        if (_current == before) return;
        _movedItself = Clock.RealTime;
        Since = Clock.RealTime + HopSeconds;
    }

    /// <summary>The player moves on.</summary>
    private static void Choose(Node control)
    {
        Left.RemoveAll(static place => place.IsObsolete);
        Set(control, isChosen: true);
        _movedItself = double.NegativeInfinity;
    }

    private static void Set(Node? control, bool isChosen)
    {
        _isChosen = isChosen;
        if (control.Alive()) _place = FocusPlace.Of(control);
        if (_current == control) return;
        var left = _current;
        _current = control;
        Since = Clock.RealTime;
        left.IfAlive()?.Get<IControl>()?.OnFocus(false);
        if (isChosen) control?.Get<IControl>()?.OnFocus(true);
    }

    private static void Reveal(Node control)
    {
        for (var scroll = Controls.ScrollAbove(control); scroll.Alive(); scroll = Controls.ScrollAbove(scroll.Node))
            scroll.ScrollIntoView(control, UiScroll.KeySeconds);
    }
}
