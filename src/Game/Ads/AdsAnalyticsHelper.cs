/*
 * Listens to AdsV2 events while enabled and turns the opening, clicking and closing of ads into
 * counter calls, a cleared scene name and a bus message. Event types without a case, such as
 * INTER_SHOW_NOTREADY, pass without effect.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the ad analytics: it keeps the counters and announces `RewardClose`, but logs no events of its own.</summary>
public sealed class AdsAnalyticsHelper : Component
{
    public override void OnEnable() => AdsV2.eventHook += HandleTrackingEvent;

    /// <summary>
    /// The hook is static, so without this a disabled component would still be called, and enabling
    /// it again would count each event twice.
    /// </summary>
    public override void OnDisable() => AdsV2.eventHook -= HandleTrackingEvent;

    public void HandleTrackingEvent(AdsEvent evt)
    {
        switch (evt.type)
        {
            case AdsEventType.INTER_OPEN:
                LogActionService.Instance.LogUserShowFullScreenAds();
                AdHelper.FireEventCountImpTotal(isReward: false);
                break;
            case AdsEventType.INTER_CLICK:
                LogActionService.Instance.LogUserClickAdsInstead();
                break;
            case AdsEventType.INTER_CLOSE:
                // Emptied on closing, so the scene of this ad does not carry over to the next one.
                AdHelper.fullads_call_from_scene = "";
                break;
            case AdsEventType.REWARD_ADS_OPEN:
                LogActionService.Instance.LogVideoReward();
                AdHelper.FireEventCountImpTotal(isReward: true);
                break;
            case AdsEventType.REWARD_ADS_CLOSE:
                MessageBus.Annouce(new Message(MessageBusType.RewardClose));
                break;
        }
    }
}
