using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>Shown while a rewarded video is looked for. The player may give up.</summary>
public sealed class WaitingAdsPopup : StateView
{
    /// <summary>The second half of a double click must not cancel.</summary>
    private const float CancelAfter = 0.3f;

    private double _openedAt;

    public override void OnEnable()
    {
        _openedAt = Clock.RealTime;
        this.Listen(MessageBusType.WaitingAdsCallback, OnAnswer);
    }

    public override void OnKeyBack() => Cancel();

    [Bindable]
    public void Cancel()
    {
        if (Clock.RealTime - _openedAt >= CancelAfter) Close();
    }

    /// <summary>Whoever closes the popup ends the wait, or the video would open on whatever screen comes next.</summary>
    public override void Close()
    {
        if (!IsOpen) return;
        base.Close();
        MessageBus.AnnouceHighPriorityMessage(new Message(MessageBusType.WaitingAdsCancel));
    }

    private void OnAnswer(Message message)
    {
        if (!IsOpen) return;
        base.Close();
        if (message.data is false) ToastMessage.Instance.ShowText(Localization.Get("1226"));
    }
}
