using Starlume.Engine;

namespace Starlume;

/// <summary>Tells the player that the disk is full. The only ways on are the system's settings and quitting.</summary>
public static class StorageNotice
{
    public static void Show(Action onSettings)
    {
        SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopupNew, new MessageBoxDataModel
        {
            title = Localization.Get("NOTICE"),
            message = Localization.Get("start.storage_full"),
            messageNo = Localization.Get("Setting App"),
            OnNoButtonClicked = onSettings + GoAndroidSetting,
            messageYes = Localization.Get("Exit"),
            OnYesButtonClicked = World.Quit,
            keyBack = static () => { },
        });
        AnalyticsHelper.LogNormalAnalytic("Loadconfig_fulldisk_popup");
    }

    /// <summary>Opens the storage settings on Windows, and elsewhere the data folder in the file manager.</summary>
    public static void GoAndroidSetting() =>
        Device.Opener(new Uri(OperatingSystem.IsWindows() ? "ms-settings:storagesense" : Files.DataFolder));
}
