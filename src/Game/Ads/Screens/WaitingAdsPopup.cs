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
        if (!IsOpen || Clock.RealTime - _openedAt < CancelAfter) return;
        Close();
        MessageBus.AnnouceHighPriorityMessage(new Message(MessageBusType.WaitingAdsCancel));
    }

    private void OnAnswer(Message message)
    {
        if (!IsOpen) return;
        Close();
        if (message.data is false) ToastMessage.Instance.ShowText(Localization.Get("1226"));
    }
}
