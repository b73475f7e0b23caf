using Starlume.Engine;

namespace Starlume;

public sealed partial class SceneManager
{
    private const string SaleBundle = "scenes/iapsale";

    /// <summary>Opens a popup by its id: a view, or a scene on the popup stack. The sale's art comes from the asset server.</summary>
    public void OpenPopup(Scenes popup, object? data = null)
    {
        HideBannerFor(popup);
        if (StateViewRegistry.NameOf(popup) is { } view)
        {
            ViewFramework.OpenPopup(view, data);
            return;
        }

        if (popup == Scenes.IAPsale) OpenSale(data);
        else PopUp(popup, data);
    }

    /// <summary>Shows a message with an OK button.</summary>
    /// <param name="titleKey">"Notice" by default.</param>
    public void ShowMessage(string text, string titleKey = "325", Action? onClose = null) =>
        OpenPopup(Scenes.MessagePopup, new MessagePopupData
        {
            type = MessagePopupType.Ok,
            title = Localization.Get(titleKey),
            content = text,
            OnClose = onClose,
        });

    /// <summary>Opens a scene popup that has no id.</summary>
    public void OpenPopupByName(string name, object? data = null)
    {
        AnalyticsHelper.LogOpenScene(name);
        Stacks?.PopUp(name, data);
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

    private void PopUp(Scenes popup, object? data) => OpenPopupByName(popup.GetName(), data);

    /// <summary>The art may take its time, and a player who has gone on to a song by then is left alone.</summary>
    private void OpenSale(object? data)
    {
        var screen = CurrentScene;
        Resources2.Load_AssetBundle<Template>(SaleBundle, _ => Show(), error =>
        {
            LogV2.LogWarning("Scene IAPsale load error!" + error);
            Show();
        });

        void Show()
        {
            if (CurrentScene == screen) PopUp(Scenes.IAPsale, data);
        }
    }

    private static void HideBannerFor(Scenes popup)
    {
        if (popup == Scenes.VipSubPopup4) AdsHelperV2.HideBanner(false);
    }
}
