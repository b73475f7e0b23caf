using Starlume.Engine;

namespace Starlume;

public enum ViewType { Screen, Popup, Overlay }

/// <summary>The root node of the views of one kind. <see cref="ViewFramework"/> creates it with the first such view.</summary>
public abstract class ViewRoot(ViewType type) : Component
{
    public void HideTop() => ViewFramework.LayerOf(type).Top?.Close();
}

/// <summary>The root of the popup views.</summary>
public sealed class PopupViewCtrl() : ViewRoot(ViewType.Popup)
{
    public static PopupViewCtrl? API { get => field.IfAlive(); private set; }

    public static void Close() => API?.HideTop();

    public override void OnCreate() => API = this;
}

/// <summary>The root of the screen views.</summary>
public sealed class ScreenViewCtrl() : ViewRoot(ViewType.Screen)
{
    public static ScreenViewCtrl? API { get => field.IfAlive(); private set; }

    public static void Close() => API?.HideTop();

    public override void OnCreate() => API = this;
}

/// <summary>The root of the overlay views.</summary>
public sealed class OverlayViewCtrl() : ViewRoot(ViewType.Overlay);
