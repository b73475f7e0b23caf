using Starlume.Engine;

namespace Starlume;

public sealed partial class SceneManager
{
    /// <summary>Opens a popup by its id: a view, or a scene on the popup stack.</summary>
    public void OpenPopup(Scenes popup, object? data = null)
    {
        HideBannerFor(popup);
        if (StateViewRegistry.NameOf(popup) is { } view)
        {
            ViewFramework.OpenPopup(view, data);
            return;
        }

        AnalyticsHelper.LogOpenScene(popup.GetName());
        Stacks?.PopUp(popup.GetName(), data);
        popUpActive++;
    }

    /// <summary>Opens a view as a screen; other ids have no such form.</summary>
    public void OpenScreen(Scenes popup, object? data = null)
    {
        HideBannerFor(popup);
        if (StateViewRegistry.NameOf(popup) is { } view) ViewFramework.OpenScreen(view, data);
    }

    public void OpenPopupNoShield(Scenes popup, object? data = null)
    {
        AnalyticsHelper.LogOpenScene(popup.GetName());
        Stacks?.PopUpNoShield(popup.GetName(), data);
        popUpActive++;
    }

    /// <summary>Closes the top popup.</summary>
    public void CloseScene()
    {
        MessageBus.Annouce(new Message(MessageBusType.OnPopupClose));
        Stacks?.Close();
        popUpActive--;
    }

    public void ClosePopupWithName(string name)
    {
        Stacks?.ClosePopupWithName(name);
        popUpActive--;
    }

    public void CloseAllPopup() => Stacks?.CloseAllPopupok();

    /// <summary>A view of this name has become the screen.</summary>
    public void RegisterSVRoot(string currentTypeName) => CurrentScene = StateViewRegistry.IdOf(currentTypeName);

    private static void HideBannerFor(Scenes popup)
    {
        if (popup == Scenes.VipSubPopup4) AdsHelperV2.HideBanner(false);
    }
}
