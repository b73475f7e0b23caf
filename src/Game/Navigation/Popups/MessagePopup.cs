/*
 * Shows a message and routes its buttons through Close, which is overridden so that OnClose
 * follows whichever way the popup is closed. Keep stores the message that the later handlers read,
 * so OnSet has to run first. Yes, no and confirm run their own action before Close.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A short message with one of five sets of buttons.</summary>
public class MessagePopup : StateView
{
    public UiText title = null!;
    public UiText content = null!;
    public UiStates? vs;
    public Node? closeBtn;
    private MessagePopupData? messageData;

    public override void OnSet(object? data)
    {
        var message = Keep(data);
        title.Text = message.title;
        content.Text = message.content;
        // The enum value is the state index, so YesNo selects state 0 and Later state 4.
        vs.IfAlive()?.Set((int)message.type, animated: false);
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
        // This has to come before Close, which reads OnClose. It changes the caller's object, so
        // showing the same object again finds no OnClose either.
        if (data.clearCloseCallback) data.OnClose = null;
        Close();
    }

    [Bindable]
    public void OnOkClicked() => Close();

    public override void Close()
    {
        // A call on a popup that is not open ends here, before OnClose could run.
        if (!IsOpen) return;
        base.Close();
        Helpers.Callback(messageData?.OnClose);
    }

    public override void OnAfterShow() => Helpers.Callback(messageData?.OnShowComplete);
    public override void OnAfterHide() => Helpers.Callback(messageData?.OnHideComplete);

    /// <summary>Takes the message, or an empty one in place of other data, and shows the close button as it asks.</summary>
    protected MessagePopupData Keep(object? data)
    {
        // Null or data of another type leaves an earlier message in place; the empty one is made
        // only when there is none yet.
        if (data is MessagePopupData given) messageData = given;
        if (messageData == null)
        {
            EngineLog.Warning("Data is null!");
            messageData = new MessagePopupData();
        }

        if (closeBtn.Alive()) closeBtn.Active = messageData.showClose;
        return messageData;
    }

    private void Answer(Action? action)
    {
        if (messageData == null || !IsOpen) return;
        Helpers.Callback(action);
        Close();
    }
}
