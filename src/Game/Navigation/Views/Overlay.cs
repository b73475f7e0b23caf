using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Makes its node lie over the screen, as one of the <see cref="Overlays"/>, for as long as it is enabled. The managers of popups
/// and views add it themselves; a panel inside a screen has it in its template: <c>&lt;Overlay Back="#panel.Close" /&gt;</c>.
/// </summary>
public sealed class Overlay : Component
{
    private const float FadeSeconds = 0.25f;

    private UiCanvas? _shadeCanvas;
    private UiImage? _shade;

    /// <summary>Darkens what lies below and keeps touches from it.</summary>
    [Authored] public bool HasShade { get; set; } = true;

    /// <summary>The back key was pressed while this was the newest overlay.</summary>
    [Authored] public Signal Back { get; } = new();

    /// <summary>It is still drawn during its closing transition, but no longer counts as open.</summary>
    public bool IsLeaving { get; private set; }

    /// <summary>It only tells something: it lies above the others, gets no back key and does not count as open.</summary>
    public bool IsNotice { get; set; }

    /// <summary>From 0 to 1 while it opens, and back while it leaves.</summary>
    internal float Presence { get; private set; }

    /// <summary>Call it when the closing transition begins, so that the shade fades with it.</summary>
    public void Leave() => IsLeaving = true;

    public override void OnCreate()
    {
        // A panel on its screen's canvas needs one of its own to have a depth.
        if (Node.Rect != null) Node.GetOrAdd<UiCanvas>();
    }

    public override void OnEnable()
    {
        IsLeaving = false;
        Presence = 0;
        if (HasShade)
        {
            // Not below the node: the shade must not shrink, slide or fade with it.
            _shadeCanvas = UiCanvas.Create("Shade");
            _shadeCanvas.Node.Keep();
            _shade = _shadeCanvas.Node.AddRect<UiImage>("Image");
            _shade.IsBackdrop = true;
            _shade.TakesTouches = true;
        }

        Overlays.Register(this);
    }

    public override void OnDisable()
    {
        if (_shadeCanvas.Alive())
        {
            _shadeCanvas.Node.Active = false;
            _shadeCanvas.Node.Destroy();
        }

        _shadeCanvas = null;
        _shade = null;
        Overlays.Unregister(this);
    }

    public override void OnFrame()
    {
        var presence = Math.Clamp(Presence + (IsLeaving ? -1 : 1) * Clock.RealDelta / FadeSeconds, 0, 1);
        if (presence == Presence) return;
        Presence = presence;
        Overlays.ShareShade();
    }

    internal void SetShade(Color color)
    {
        if (_shade.Alive()) _shade.Color = color;
    }

    /// <summary>Numbers the shade, then the cameras and canvases in the order that they have among themselves.</summary>
    internal void TakeDepths(Func<int> next)
    {
        var shadeDepth = next();
        if (_shadeCanvas.Alive()) _shadeCanvas.Depth = shadeDepth;
        var views = Node.AllInChildren<View>(includeInactive: true).Where(view => view.Node.GetInParents<Overlay>() == this);
        foreach (var view in views.OrderBy(view => view.Depth).ThenBy(view => view is UiCanvas).ToArray()) view.Depth = next();
    }
}
