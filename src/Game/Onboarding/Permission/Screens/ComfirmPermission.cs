using Starlume.Engine;

namespace Starlume;

/// <summary>Asks for the storage permission. Its data is an action, which runs once, when the player has granted it or given up.</summary>
public sealed class ComfirmPermission : SSController
{
    private Action? _onCompletedRequest;

    public override void OnSet(object? data) => _onCompletedRequest = data as Action;

    [Bindable]
    public void ComfirmGoToRequestPermission()
    {
        if (RuntimePermission.HasPermissionUserRequest()) ActiveAction();
        else Request();
    }

    /// <summary>Closes the popup and lets the caller go on. The caller's action need not close it.</summary>
    [Bindable]
    public void ActiveAction()
    {
        var completion = _onCompletedRequest;
        _onCompletedRequest = null;
        SceneManager.Instance.ClosePopupWithName(Scenes.ComfimPermission.GetName());
        completion?.Invoke();
    }

    public void Request() => RuntimePermission.Request(CompletedRequest);

    public void CompletedRequest(string result)
    {
        switch (Enum.TryParse<ResultCodePermission>(result, out var code) ? code : ResultCodePermission.OTHER)
        {
            case ResultCodePermission.USER_REPOSNE_NO:
                OnExitAppSetting();
                break;
            case ResultCodePermission.NERVER_ASK_ACTIVED or ResultCodePermission.OTHER:
                if (!SSSceneManager.Instance!.IsSceneActive(Scenes.GotoPermissionSetting.GetName()))
                    SceneManager.Instance.OpenPopup(Scenes.GotoPermissionSetting, (Action)OnExitAppSetting);
                break;
            default:
                ActiveAction();
                break;
        }
    }

    /// <summary>Offers to ask again or to go on without the permission.</summary>
    public void OnExitAppSetting() => SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopup, new MessageBoxDataModel
    {
        message = Localization.Get("655"),
        messageYes = Localization.Get("264"),
        OnYesButtonComplete = Request,
        messageNo = Localization.Get("265"),
        // Runs for the back key too, once the box has closed.
        OnNoButtonComplete = GiveUp,
        useKeyBackEvent = true,
    });

    [Bindable]
    public override void OnKeyBack()
    {
        if (IsManagerFree) OnExitAppSetting();
    }

    private void GiveUp()
    {
        RuntimePermission.isCheckedPermission = true;
        var settings = Scenes.GotoPermissionSetting.GetName();
        if (SSSceneManager.Instance!.IsSceneActive(settings)) SceneManager.Instance.ClosePopupWithName(settings);
        ActiveAction();
    }
}
