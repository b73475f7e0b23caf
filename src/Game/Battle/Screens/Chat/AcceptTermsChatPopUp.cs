/*
 * Lets a confirmation through only while the box is ticked. OnSet takes the caller's texts and
 * callback and clears the box; each change of the toggle then redraws the button, and
 * OnConfirmClicked either plays the hint or runs the callback and closes.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>What <see cref="AcceptTermsChatPopUp"/> shows, and what follows.</summary>
public sealed class AcceptTermsChatPopupData
{
    public string title = "";
    public string content = "";
    public bool showClose = true;
    public Action? OnConfirm;
}

/// <summary>Asks the player to accept the terms before the first chat. The button is faint until the box is ticked.</summary>
public sealed class AcceptTermsChatPopUp : StateView
{
    private const float FaintAlpha = 0.4f;

    public UiText title = null!;
    public UiText content = null!;
    public Node closeBtn = null!;
    public UiToggle toggle = null!;
    public UiGroup btnAccept = null!;

    /// <summary>Draws the eye to the box.</summary>
    public ClipPlayer effectCheckBox = null!;

    private AcceptTermsChatPopupData? messageData;

    public override void OnEnable() => Listen<bool>(toggle.Changed, _ => CheckButtonConfirmStatus());

    public override void OnSet(object? data)
    {
        messageData = data as AcceptTermsChatPopupData;
        if (messageData == null) LogV2.LogWarning("Data is null!");
        var shown = messageData ?? new();
        title.Text = shown.title;
        content.Text = shown.content;
        closeBtn.Active = shown.showClose;
        toggle.IsOn = false;
        CheckButtonConfirmStatus();
    }

    /// <summary>
    /// Only the alpha changes here, so a press on the faint button can still reach OnConfirmClicked
    /// and its hint.
    /// </summary>
    public void CheckButtonConfirmStatus() => btnAccept.Alpha = toggle.IsOn ? 1 : FaintAlpha;

    [Bindable]
    public void OnConfirmClicked()
    {
        // Null if OnSet got no matching data, and again after Close, so a second press cannot run
        // OnConfirm twice.
        if (messageData is not { } data) return;
        if (!toggle.IsOn)
        {
            // A hint that is still playing runs on instead of restarting with each press.
            if (effectCheckBox.Playing.Length == 0) effectCheckBox.Play("hint");
            return;
        }

        Helpers.Callback(data.OnConfirm);
        Close();
    }

    [Bindable]
    public void TermsAndConditions() => Device.OpenUrl(Deployment.TermsOfUse);

    public override void Close()
    {
        base.Close();
        messageData = null;
    }
}
