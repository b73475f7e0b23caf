/*
 * Wraps the ConflictChoice sheet in two popups that differ in what closing means. Both feed it a
 * ConflictDataHandle in OnSet and announce OnConflictDataPopupClosed once closed. The first treats
 * leaving without a choice as a failed login, whereas the second closes itself shortly after
 * OnChosen.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Asks which copy of the profile to keep. Closing it without a choice cancels the sign-in.</summary>
public sealed class NewConflictDataPopup : StateView
{
    public ConflictChoice choice = null!;

    public override void OnSet(object? data)
    {
        if (data is ConflictDataHandle handle) choice.InitData(handle);
        else base.Close();
    }

    [Bindable]
    public void CloseSync()
    {
        // Close also leads here, so a repeated call must not cancel or announce a second time.
        if (!IsOpen) return;
        if (!choice.isComplete)
        {
            SocialSignIn.Cancel();
            MessageBus.Annouce(new Message(MessageBusType.FacebookLoginFailed));
        }

        choice.OnReturnConflictData();
        // Must be the base method, since this class's own Close calls CloseSync again.
        base.Close();
        MessageBus.Annouce(new Message(MessageBusType.OnConflictDataPopupClosed));
    }

    public override void Close() => CloseSync();

    public override void OnKeyBack()
    {
        // The back key first withdraws the second question, and closes the popup only when none is
        // showing.
        if (choice.IsConfirming) choice.OnReturnConflictData();
        else CloseSync();
    }
}

/// <summary>The older form of the question, for testers. It shows only the server's copy and never cancels the sign-in.</summary>
public sealed class ConflictDataPopUp : SSController
{
    private const float CloseDelay = 0.5f;

    public ConflictChoice choice = null!;

    public override void OnSet(object? data)
    {
        // Without a new handle the sheet's last one is shown again; with neither, the popup
        // closes.
        if ((data as ConflictDataHandle ?? choice.dataServer) is { } handle) choice.InitData(handle);
        else SceneManager.Instance.ClosePopupWithName(nameof(ConflictDataPopUp));
    }

    [Bindable]
    public void OnChosen() => Tween.Call(this, CloseDelay, CloseSync);

    [Bindable]
    public void CloseSync()
    {
        // Drops the delayed close that OnChosen may have queued, so closing by hand within the
        // half second does not run this twice.
        Tween.Kill(this);
        choice.OnReturnConflictData();
        SceneManager.Instance.ClosePopupWithName(nameof(ConflictDataPopUp));
        MessageBus.Annouce(new Message(MessageBusType.OnConflictDataPopupClosed));
    }

    public override void OnKeyBack() => choice.OnReturnConflictData();
}
