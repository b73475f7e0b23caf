/*
 * Delays an interstitial behind a timed popup and finds out whether the player has become free of
 * ads meanwhile. ABInterstitialBreakInit reads the option and the durations; before that, option
 * is -1 and ShowPopup ends at once. AdHelper waits for ShowPopup, then checks IsVipBought to
 * choose between closing the popup and showing the ad, in which case the popup is closed on the
 * ad's close event.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The option data of AB_INTERSTITIAL_ADS_BREAK_ANIM, in seconds.</summary>
public sealed class ISBreakConfig
{
    public float delayTime;
    public float adBreakLifeSpan;
}

/// <summary>Runs the short break that announces an interstitial. A player who becomes a member during it gets no ad.</summary>
public sealed class InterstitialBreakHandler : MonoSingleton<InterstitialBreakHandler>
{
    private const string PopupName = nameof(Scenes.InterstitialBreakPopup);
    private const string Placement = "commercial_break";
    private const float OfferFadeSeconds = 0.5f;

    private bool _wasOfferOpened;

    /// <summary>Below 0 there is no break.</summary>
    public int option { get; private set; } = -1;
    public ISBreakConfig optData { get; private set; } = new();
    public bool isShow { get; private set; }
    public bool IsVipOfferOpen { get; private set; }
    public bool IsVipBought { get; private set; }

    public static bool IsFreeOfAds => PlayerDataService.Instance.GetVipPass() || PlayerDataService.Instance.GetRemoveAdsNoLimmit();

    public static void ABInterstitialBreakInit() => Instance.ReadOption();

    /// <summary>Ends when the ad may come.</summary>
    public IEnumerator ShowPopup()
    {
        if (option < 0) yield break;
        IsVipBought = IsFreeOfAds;
        IsVipOfferOpen = false;
        _wasOfferOpened = false;
        isShow = true;
        ViewFramework.OpenPopup(PopupName);
        // Time also runs while the offer is open, but the break cannot end before the offer does.
        // With 5 seconds, an offer closed at 4 leaves 1 to wait; one closed at 8 ends the loop at
        // once.
        for (var left = optData.adBreakLifeSpan; (left > 0 || IsVipOfferOpen) && !IsVipBought; left -= Clock.RealDelta)
        {
            yield return null;
            // An offer that was swept away with its screen has not said goodbye.
            if (IsVipOfferOpen && !Overlays.Any) OnCloseVipOffer();
        }

        if (_wasOfferOpened) yield return Wait.RealSeconds(OfferFadeSeconds);
    }

    public void ClosePopup()
    {
        // CloseCurrentPopup takes whichever popup is on top, so another one there must stop the
        // call. isShow then stays true, and a later call can still close the break.
        if (option < 0 || !isShow || ViewFramework.CurrentPopup != PopupName) return;
        ViewFramework.CloseCurrentPopup();
        isShow = false;
    }

    public void ShowVipOffer()
    {
        // Both flags are set before the offer opens, so a close callback that comes during the
        // call is not overwritten.
        IsVipOfferOpen = true;
        _wasOfferOpened = true;
        VipSubcriptionCtrl.OpenVipSubPopup(Placement, Placement, "diamond", OnCloseVipOffer, asPopup: true);
    }

    public void OnCloseVipOffer()
    {
        IsVipOfferOpen = false;
        IsVipBought = IsFreeOfAds;
    }

    private void ReadOption()
    {
        option = AbtestController.Instance.GetOptionAb(ABName.AB_INTERSTITIAL_ADS_BREAK_ANIM);
        var data = AbtestController.Instance.GetDataOptionAb(ABName.AB_INTERSTITIAL_ADS_BREAK_ANIM);
        if (option < 0 || string.IsNullOrEmpty(data)) return;
        // Unreadable data or one duration at or below 0 replaces both: 3 and 0 become 2 and 5.
        optData = JsonMapper.General.TryRead(data, out ISBreakConfig? read, out _) && read is { delayTime: > 0, adBreakLifeSpan: > 0 }
            ? read
            : new() { delayTime = 2, adBreakLifeSpan = 5 };
        // The delay may not outlast the break: 8 with a life span of 5 becomes 5.
        optData.delayTime = Math.Min(optData.delayTime, optData.adBreakLifeSpan);
    }
}
