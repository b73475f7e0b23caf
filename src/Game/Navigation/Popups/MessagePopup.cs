using Starlume.Engine;

namespace Starlume;

/// <summary>A short message with one of five sets of buttons.</summary>
public class MessagePopup : StateView
{
    public UiText title = null!;
    public UiText content = null!;
    public UiStates vs = null!;
    public Node? closeBtn;
    private MessagePopupData? messageData;

    public override void OnSet(object? data)
    {
        if (data is MessagePopupData given) messageData = given;
        if (messageData == null)
        {
            EngineLog.Warning("Data is null!");
            messageData = new MessagePopupData();
        }

        title.Text = messageData.title;
        content.Text = messageData.content;
        vs.Set((int)messageData.type, animated: false);
        if (closeBtn.Alive()) closeBtn.Active = messageData.showClose;
    }

    [Bindable]
    public void OnYesBtnClicked() => Answer(messageData?.OnYes);

    [Bindable]
    public void OnNoBtnClicked() => Answer(messageData?.OnNo);

    [Bindable]
    public void OnConfirmClicked()
    {
        var data = messageData;
        if (data == null || !IsOpen) return;
        Helpers.Callback(data.OnConfirm);
        if (data.clearCloseCallback) data.OnClose = null;
        Close();
    }

    [Bindable]
    public void OnOkClicked() => Close();

    public override void Close()
    {
        if (!IsOpen) return;
        base.Close();
        Helpers.Callback(messageData?.OnClose);
    }

    public override void OnAfterShow() => Helpers.Callback(messageData?.OnShowComplete);
    public override void OnAfterHide() => Helpers.Callback(messageData?.OnHideComplete);

    private void Answer(Action? action)
    {
        if (messageData == null || !IsOpen) return;
        Helpers.Callback(action);
        Close();
    }
}
