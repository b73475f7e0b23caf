/*
 * Starts the social login if the device is online and otherwise explains why it cannot.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Invites the player to sign in.</summary>
public sealed class LoginMessagePopup : StateView
{
    [Bindable]
    public void OnLoginClick()
    {
        // Click and promotion event are sent before the connection check, so attempts made offline
        // count too.
        AnalyticsHelper.LogFBLoginClick("message_popup");
        Promotions.CheckAndSentEvent("log_in_facebook");
        if (Device.IsOnline)
        {
            Close();
            GlobalService.Instance.LoginFacebook();
            return;
        }

        // Offline, this popup is not closed here; a message opens and the attempt is logged as
        // failed.
        SceneManager.Instance.OpenPopup(Scenes.MessageInviteFriends,
            new MessageBoxDataModel(Localization.Get("402"), SceneManager.Instance.CloseScene));
        AnalyticsHelper.LogFBLoginFailed();
    }

    [Bindable]
    public void OnCloseClick() => Close();

    public void CloseScene() => Close();
}
