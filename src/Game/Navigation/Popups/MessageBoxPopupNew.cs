/*
 * Fills a question box from its model and turns a button press, the back key or a timer into a
 * close. OnSet stores the model that the other handlers read, so it has to come before them. A
 * button's click action runs while the box is still open, and the matching completion action runs
 * after Close.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>A question with two buttons. A button with neither a text nor an action is not shown.</summary>
public sealed class MessageBoxPopupNew : StateView
{
    public UiText lblTitle = null!;
    public UiText lblMessage = null!;
    public UiText lblYes = null!;
    public UiText lblNo = null!;
    public Node exitObj = null!;
    private MessageBoxDataModel? messageData;

    public override void OnSet(object? data)
    {
        messageData = data as MessageBoxDataModel;
        exitObj.Active = messageData?.keyBack == null;
        lblTitle.Text = messageData?.title ?? "";
        lblMessage.Text = messageData?.message ?? "";
        // A completion action alone is enough to show the yes button, whereas the no button counts
        // only its click action.
        Fill(lblYes, messageData?.messageYes, messageData?.OnYesButtonClicked ?? messageData?.OnYesButtonComplete, "ui.ok");
        Fill(lblNo, messageData?.messageNo, messageData?.OnNoButtonClicked, "ui.cancel");
    }

    public override void OnAfterShow()
    {
        // A missing model compares as false here, and so does the default of -1, so neither starts
        // a timer.
        if (messageData?.timeAutoClose > 0) StartRoutine(CloseLater(messageData.timeAutoClose));
    }

    [Bindable]
    public void OnYesButtonClicked() => Answer(messageData?.OnYesButtonClicked, isConfirm: true);

    [Bindable]
    public void OnNoButtonClicked() => Answer(messageData?.OnNoButtonClicked, isConfirm: false);

    public void HandleOnCloseComplete(bool isConfirm) =>
        Helpers.Callback(isConfirm ? messageData?.OnYesButtonComplete : messageData?.OnNoButtonComplete);

    [Bindable]
    public override void OnKeyBack()
    {
        if (!IsOpen || SSSceneManager.Instance is { m_IsBusy: true } || SceneManager.Instance.GetIsLoadingShield()) return;
        if (messageData?.keyBack is { } keyBack)
        {
            keyBack();
            exitObj.Active = false;
            return;
        }

        // Back shares the completion action of no, but the click action of the no button does not
        // run.
        Close();
        HandleOnCloseComplete(isConfirm: false);
    }

    private void Answer(Action? action, bool isConfirm)
    {
        if (!IsOpen) return;
        Helpers.Callback(action);
        Close();
        HandleOnCloseComplete(isConfirm);
    }

    private static void Fill(UiText label, string? text, Action? action, string fallbackKey)
    {
        // An action without a text borrows the fallback first, because visibility is decided below
        // by the text alone.
        if (string.IsNullOrEmpty(text) && action != null) text = Localization.Get(fallbackKey);
        label.Text = text ?? "";
        label.Node.GetInParents<UiButton>()!.Node.Active = !string.IsNullOrEmpty(text);
    }

    private IEnumerator CloseLater(float seconds)
    {
        yield return Wait.Seconds(seconds);
        // A timed close runs neither click nor completion actions.
        Close();
    }
}
