/*
 * Shows the two copies of a profile side by side and reports the player's pick once. InitData
 * fills the columns and rearms the sheet; a tap then reaches Choose, directly for the server's
 * copy or through the second question for the device's. Choose answers the handle's callback first
 * and raises Chosen afterwards.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The sheet of both conflict popups: the copies, a button for each, and a second question before the server's copy is replaced.
/// </summary>
public sealed class ConflictChoice : Component
{
    private const float FadeSeconds = 0.25f;

    public UiText explanation = null!;
    public ConflictColumn server = null!;
    public ConflictColumn local = null!;

    /// <summary>Dims the copies and holds the second question.</summary>
    public UiGroup confirmNo = null!;

    /// <summary>The player has chosen.</summary>
    [Authored] public Signal Chosen { get; } = new();

    /// <summary>
    /// Kept after the choice, so ConflictDataPopUp can show the same handle again when it is opened
    /// without data.
    /// </summary>
    public ConflictDataHandle? dataServer { get; private set; }
    public bool isComplete { get; private set; }
    public bool IsConfirming => confirmNo.Node.Active;

    public void InitData(ConflictDataHandle handle)
    {
        dataServer = handle;
        isComplete = false;
        // The sheet may be filled again, so a second question left open from before is hidden.
        OnReturnConflictData();
        var isOfOther = SocialSignIn.IsProgressOfOther(handle.data.facebook_id);
        explanation.Key = isOfOther ? "account.conflict_other" : "account.conflict_text";
        server.ShowServerCopy(handle.data);
        local.ShowDeviceCopy(isOfOther);
        MessageBus.Annouce(new Message(MessageBusType.UserProfileClose));
    }

    [Bindable]
    public void OnYesBtnTap() => Choose(isUsingServer: true);

    [Bindable]
    public void OnNoBtnTap()
    {
        if (isComplete) return;
        confirmNo.Node.Active = true;
        // Stops a fade still running from an earlier tap, so that two do not set the alpha at
        // once.
        Tween.Kill(confirmNo);
        Tween.Between(confirmNo, 0, 1, FadeSeconds, alpha => confirmNo.Alpha = alpha).RealTime();
    }

    [Bindable]
    public void OnReturnConflictData() => confirmNo.Node.Active = false;

    [Bindable]
    public void OnUsingLocaldata() => Choose(isUsingServer: false);

    /// <summary>
    /// The first choice wins and later taps are ignored. isComplete is set before the callback, so
    /// a NewConflictDataPopup closed from inside it does not take the sign-in for cancelled.
    /// </summary>
    private void Choose(bool isUsingServer)
    {
        if (isComplete || dataServer == null) return;
        isComplete = true;
        OnReturnConflictData();
        dataServer.callbackResult(isUsingServer);
        AnalyticsHelper.LogDataSyncPopupShow(isUsingServer);
        Chosen.Raise();
    }
}
