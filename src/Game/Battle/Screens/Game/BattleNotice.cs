using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The message box of the battle screens. Whichever way it is closed, it leads on, and only once.</summary>
internal static class BattleNotice
{
    private const int OfflineCode = -150;
    private const string OfflineKey = "849";

    public static void Show(string key, Action? leave = null) => ShowText(Localization.Get(key), leave);

    /// <summary>The battle ends here, and with it what lies over it: it would stay on the next screen.</summary>
    public static void End(string key, Action leave)
    {
        ViewFramework.CloseAll();
        StackViewController.Instance.IfAlive()?.PopToRoot();
        Show(key, leave);
    }

    /// <summary>Tells of an error, or rather of the missing network where there is none.</summary>
    public static void ShowError(string text, Action? leave = null) =>
        ShowText(OnlineAnalyticHelper.HasInternet ? text : WithCode(OfflineKey, OfflineCode), leave);

    public static string WithCode(string key, int code) => $"{Localization.Get(key)}\n{{{code}}}";

    public static void GoHome() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);

    private static void ShowText(string text, Action? leave)
    {
        var isClosed = false;
        SceneManager.Instance.OpenPopup(Scenes.MessageInviteFriends, new MessageBoxDataModel
        {
            message = text,
            OnYesButtonClicked = () =>
            {
                if (isClosed) return;
                isClosed = true;
                SceneManager.Instance.ClosePopupWithName(Scenes.MessageInviteFriends.GetName());
                leave?.Invoke();
            },
        });
    }
}
