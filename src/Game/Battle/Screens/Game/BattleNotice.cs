using Starlume.Engine;

namespace Starlume;

/// <summary>The message that ends a battle from outside. Whichever way it is closed, it leads on, and only once.</summary>
internal static class BattleNotice
{
    public static void Show(string key, Action leave)
    {
        var isClosed = false;
        SceneManager.Instance.OpenPopup(Scenes.MessageInviteFriends, new MessageBoxDataModel
        {
            message = Localization.Get(key),
            OnYesButtonClicked = () =>
            {
                if (isClosed) return;
                isClosed = true;
                SceneManager.Instance.CloseScene();
                leave();
            },
        });
    }

    public static void GoHome() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
}
