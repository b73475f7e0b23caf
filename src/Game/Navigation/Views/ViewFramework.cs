using Starlume.Engine;

namespace Starlume;

/// <summary>Opens views by name as screens, popups or overlays.</summary>
public static class ViewFramework
{
    private static readonly ViewLayer Screens = new("View screens", hasShade: false, static () => new ScreenViewCtrl());
    private static readonly ViewLayer Popups = new("View popups", hasShade: true, static () => new PopupViewCtrl());
    private static readonly ViewLayer OverlayViews = new("View overlays", hasShade: false, static () => new OverlayViewCtrl());

    /// <summary>A view came up; the name is the one it was opened by.</summary>
    public static event Action<string>? ViewLoaded;

    /// <summary>A view of any kind is open. <see cref="Overlays.Any"/> also knows the popups of the other managers.</summary>
    public static bool HasPopup => Popups.Count + OverlayViews.Count + Screens.Count > 0;

    /// <summary>The name of the topmost popup; empty when there is none.</summary>
    public static string CurrentPopup => Popups.Top?.ViewName ?? "";

    public static string CurrentScreen => Screens.Top?.ViewName ?? "";

    public static StateView? OpenScreen(string viewName, object? data = null) => Notify(Screens.Open(viewName, data));
    public static StateView? OpenPopup(string viewName, object? data = null) => Notify(Popups.Open(viewName, data));
    public static StateView? OpenOverlay(string viewName, object? data = null) => Notify(OverlayViews.Open(viewName, data));

    /// <summary>Gives the back key to the newest view.</summary>
    public static void KeyBack() =>
        Overlays.All.Select(static overlay => overlay.Node.GetInChildren<StateView>()).LastOrDefault(
            static view => view.Alive())?.OnKeyBack();

    public static void CloseCurrentPopup() => Popups.Top?.Close();

    public static void CloseAllPopups() => Popups.CloseAll();

    public static void CloseAllOverlays() => OverlayViews.CloseAll();

    public static void CloseAllScreens() => Screens.CloseAll();

    public static void CloseAll()
    {
        OverlayViews.CloseAll();
        Popups.CloseAll();
        Screens.CloseAll();
    }

    internal static ViewLayer LayerOf(ViewType type) =>
        type switch { ViewType.Screen => Screens, ViewType.Popup => Popups, _ => OverlayViews };

    private static StateView? Notify(StateView? view)
    {
        if (view.Alive()) ViewLoaded?.Invoke(view.ViewName);
        return view;
    }
}
