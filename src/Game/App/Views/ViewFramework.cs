using Starlume.Engine;

namespace Starlume;

/// <summary>Opens views by name as screens, popups or overlays.</summary>
public static class ViewFramework
{
    private static readonly ViewLayer Screens = new("View screens", 40, shade: 0);
    private static readonly ViewLayer Popups = new("View popups", 55, shade: 0.6f);
    private static readonly ViewLayer Overlays = new("View overlays", 70, shade: 0);

    /// <summary>A view came up; the name is the one it was opened by.</summary>
    public static event Action<string>? ViewLoaded;

    public static bool HasPopup => Popups.Count + Overlays.Count + Screens.Count > 0;

    /// <summary>The name of the topmost popup; empty when there is none.</summary>
    public static string CurrentPopup => Popups.Top?.ViewName ?? "";

    public static string CurrentScreen => Screens.Top?.ViewName ?? "";

    public static StateView? OpenScreen(string viewName, object? data = null) => Notify(Screens.Open(viewName, data));
    public static StateView? OpenPopup(string viewName, object? data = null) => Notify(Popups.Open(viewName, data));
    public static StateView? OpenOverlay(string viewName, object? data = null) => Notify(Overlays.Open(viewName, data));

    /// <summary>Gives the back key to the topmost view.</summary>
    public static void KeyBack() => (Overlays.Top ?? Popups.Top ?? Screens.Top)?.OnKeyBack();

    public static void CloseAllPopups() => Popups.CloseAll();

    public static void CloseAll()
    {
        Overlays.CloseAll();
        Popups.CloseAll();
        Screens.CloseAll();
    }

    private static StateView? Notify(StateView? view)
    {
        if (view.Alive()) ViewLoaded?.Invoke(view.ViewName);
        return view;
    }
}
