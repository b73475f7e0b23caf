/*
 * Empties the Countdown image over the handler's adBreakLifeSpan and then has the handler close
 * the popup.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Thanks the player and counts down to an interstitial.</summary>
public sealed class InterstitialBreakPopup : StateView
{
    private static readonly string[] localizeKeys = ["1092", "1093", "1094"];

    public UiImage Countdown = null!;
    public UiText content = null!;
    public Node removeAds = null!;

    private static InterstitialBreakHandler Handler => InterstitialBreakHandler.Instance;

    public override void OnSet(object? data)
    {
        var player = PlayerDataService.Instance;
        Countdown.FillAmount = 1;
        content.SetKey(Rand.Pick(localizeKeys));
        // Either entitlement alone keeps the button visible; it goes only with both, or when
        // subscriptions are off.
        removeAds.Active = GlobalService.ENABLE_SUBSCRIPTION && !(player.GetVipPass() && player.GetRemoveAdsNoLimmit());
        AnalyticsHelper.LogNormalAnalytic("is_ad_break_shown");
    }

    public override void OnFrame()
    {
        var seconds = Handler.optData.adBreakLifeSpan;
        // With a life span of 4 seconds, a frame of half a second takes off an eighth; a span of 0
        // or less empties the image at once and avoids the division.
        Countdown.FillAmount = seconds > 0 ? Math.Max(0, Countdown.FillAmount - Clock.RealDelta / seconds) : 0;
        // The image goes on emptying behind an open VIP offer, but the close waits until the offer
        // has gone.
        if (IsOpen && Countdown.FillAmount == 0 && !Handler.IsVipOfferOpen) Handler.ClosePopup();
    }

    /// <summary>It ends by itself; without it the ad would come unannounced.</summary>
    public override void OnKeyBack() { }

    [Bindable]
    public void OnClickRemoveAds() => Handler.ShowVipOffer();
}
