/*
 * Shows the update message in one of two forms, chosen in OnSet from the given data, and logs the
 * player's answer under that form's event. _isForced then decides which event an update click
 * sends and what Escape does.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Offers an update, or demands one. The forced form cannot be closed; Escape asks to quit the game instead.</summary>
public sealed class RequireUpdatePopup : MessagePopup
{
    /// <summary>0 forced, 1 optional.</summary>
    public UiStates popupVS = null!;

    private bool _isForced;

    public override void OnSet(object? data)
    {
        var given = data as RequireUpdatePopupData;
        // Missing data, or data of another type, gives the optional form, so only an explicit flag
        // locks the player in.
        _isForced = given is { isForceUpdate: true };
        base.OnSet(given?.messageData);
        popupVS.Set(_isForced ? 0 : 1, animated: false);
    }

    [Bindable]
    public void ButtonUpdate_OnClick()
    {
        var handler = RequireUpdatePopupHandler.Instance;
        if (_isForced) handler.LogForceUpdateClicked(RequireUpdatePopupHandler.Config.forceVersion, GameConsts.VERSION);
        else handler.LogOptionalUpdateClicked(RequireUpdatePopupHandler.Config.optionalVersion, GameConsts.VERSION);
        // Both forms take the link from forceUpdateConfig. The popup is not closed here, so a
        // forced one still stands when the player returns.
        Device.OpenUrl(ConfigManager.Instance.configsFrb.forceUpdateConfig?.linkUpdateGame);
    }

    [Bindable]
    public void ButtonNotNow_OnClick()
    {
        RequireUpdatePopupHandler.Instance.LogOptionalUpdateCanceled(RequireUpdatePopupHandler.Config.optionalVersion, GameConsts.VERSION);
        Close();
    }

    public override void OnKeyBack()
    {
        // In the optional form Escape takes the button's path, so that the cancellation is logged
        // too.
        if (_isForced) SceneManager.Instance.QuitGame();
        else ButtonNotNow_OnClick();
    }
}
