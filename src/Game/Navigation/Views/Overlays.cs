using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Everything that lies over the screen, in the order of its opening, whichever manager opened it: stack popups, views and
/// panels. The newest is drawn on top and gets the back key, and however many are open, the screen is darkened once.
/// </summary>
public static class Overlays
{
    /// <summary>Screens and their own canvases stay below this depth.</summary>
    public const int FirstDepth = 44;

    /// <summary>Free for a part of the screen that is to shine through the shade of the first overlay.</summary>
    public const int AboveFirstShade = FirstDepth + 1;

    /// <summary>The input blocker, the loading overlay, toasts and covers have fixed depths above this.</summary>
    private const int LastDepth = 79;

    private static readonly List<Overlay> Shown = [];

    /// <summary>The open overlays, oldest first.</summary>
    public static IEnumerable<Overlay> All => Shown.Where(static overlay => overlay is { IsLeaving: false, IsNotice: false });

    public static Overlay? Top => Shown.FindLast(static overlay => overlay is { IsLeaving: false, IsNotice: false });

    /// <summary>Something lies over the screen. Ask this, unless you mean the popups of one manager.</summary>
    public static bool Any => Top.Alive();

    /// <summary>Lays a node over everything that is open, until it is deactivated, destroyed or removed.</summary>
    public static Overlay Add(Node root, bool hasShade, Action onBack)
    {
        Remove(root);
        var overlay = new Overlay { HasShade = hasShade };
        overlay.Back.Add(onBack);
        root.Add(overlay);
        return overlay;
    }

    public static void Remove(Node root) => root.Get<Overlay>()?.DestroyNow();

    /// <summary>Gives the back key to the newest overlay; returns false if there is none.</summary>
    public static bool KeyBack()
    {
        if (Top is not { } top) return false;
        top.Back.Raise();
        return true;
    }

    internal static void Register(Overlay overlay)
    {
        Shown.Add(overlay);
        Arrange();
    }

    internal static void Unregister(Overlay overlay)
    {
        Shown.Remove(overlay);
        Arrange();
    }

    /// <summary>Gives all overlays their depths anew.</summary>
    internal static void Arrange()
    {
        var depth = FirstDepth;
        foreach (var overlay in Shown.OrderBy(static overlay => overlay.IsNotice)) overlay.TakeDepths(Next);
        ShareShade();

        // Where the depths run out, views of equal depth are still drawn in the order of their enabling.
        int Next()
        {
            if (depth == AboveFirstShade) depth++;
            return Math.Min(depth++, LastDepth);
        }
    }

    /// <summary>
    /// The shade belongs to the newest overlay that has one. While that one comes or goes, it shares the shade with those below,
    /// in parts that together are always as dark as the whole.
    /// </summary>
    internal static void ShareShade()
    {
        var color = SSSceneManager.Instance.IfAlive()?.m_DefaultShieldColor ?? Look.Shade;
        var rest = 1f;
        for (var i = Shown.Count - 1; i >= 0; i--)
        {
            if (!Shown[i].HasShade) continue;
            var share = Shown[i].Presence * rest;
            rest -= share;
            Shown[i].SetShade(color.WithAlpha(1 - MathF.Pow(1 - color.A, share)));
        }
    }
}
