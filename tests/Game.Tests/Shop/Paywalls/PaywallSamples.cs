/*
 * Supplies named paywall states as samples, together with the helpers that the paywall tests use
 * to reach the same states. A sample first changes configuration, Prefs or the player, then opens
 * the screen, mostly through Offer or through AsMember, which sets a plan and calls Offer. That
 * order matters, because opening runs the game at once and later changes might not reach the
 * screen already built. The helpers let some game time pass after their steps, so a caller can go
 * on tapping directly.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Result;

namespace Starlume.Game.Tests.Shop;

internal sealed class PaywallSamples : ISamples
{
    /// <summary>
    /// Builds a new array on every access; the lambdas do nothing until a sample is run.
    /// </summary>
    public Sample[] All =>
    [
        new("Paywall/offer", game => Offer(game)),
        new("Paywall/revive-later", game =>
        {
            Prefs.SetString(VipSubPopup5.FirstTimeDateKey, "1/1/2001 1:00:00 AM");
            Offer(game, "revive", PaywallBody.FREE_REVIVE);
        }),
        new("Paywall/plans", game => Offer(game, "song", tap: "AllPlans")) { Leave = LeaveList },
        new("Paywall/welcome", game => Offer(game, tap: "Buy")),
        new("Paywall/no-ads-bought", game => Offer(game, tap: "RemoveAdsToday")),
        new("Paywall/tour", game => AsMember(game, StorePackage.VIP_subscription_1week)),
        new("Paywall/upgrade", game =>
        {
            // Has to come before AsMember, which opens the paywall straight away.
            SwitchTourOff();
            AsMember(game, StorePackage.VIP_subscription_1month);
        }),
        new("Paywall/monthly", game =>
        {
            ConfigManager.Instance.configsFrb!.enableMonthlyOffer = true;
            Prefs.SetInt(PaywallBody.PREF_MONTHLY_OFFER_SHOW_COUNT, 2);
            AsMember(game, StorePackage.VIP_subscription_1week, "new_monthly_offer");
        }),
        new("Paywall/five-offers", game =>
        {
            ConfigManager.Instance.configsFrb!.vipPaywallBody = "all_plans";
            PlayerDataService.Instance.SetUnlimitedlife(1);
            Offer(game);
        }),
        new("Paywall/kid", game => game.Open(Scenes.KidModeSubscriptionPopup)),
        new("Paywall/daily-diamonds", game =>
        {
            Prefs.Delete(VipDailyDiamonds.ClaimKey);
            ViewFramework.OpenPopup(nameof(VipDailyFreeDiamondPopup), DateTime.MinValue);
            game.Settle();
        }),
        new("Paywall/result", game =>
        {
            ConfigManager.Instance.configsFrb!.globalConfig.offerResultConfig.vipresult_timeeachsession = [1];
            ResultSamples.Finish(game, stars: 2, score: 840, tiles: 90);
        }),
        new("Paywall/intro", game => Intro(game, "0:Intro1:Intro2:Subscription")),
        new("Paywall/intro-artists", game =>
        {
            Intro(game, "1:ChooseArtist:Subscription");
            game.Tap("artist2");
        }),
    ];

    /// <summary>Opens the main paywall as the game does.</summary>
    public static void Offer(GameDriver game, string placement = "home", string view = "diamond", Action? onClose = null,
        string? tap = null)
    {
        VipSubcriptionCtrl.OpenVipSubPopup(placement, placement, view, onClose);
        game.Run(0.5);
        // Without a tap the offer stays open as it is. The name is used whole, so a caller with
        // several steps taps the others itself.
        if (tap == null) return;
        game.Tap(tap);
        game.Run(0.4);
    }

    /// <summary>
    /// Stores the plan directly, without a purchase, so no welcome page or purchase event comes
    /// before the member's view.
    /// </summary>
    public static void AsMember(GameDriver game, StorePackage plan, string placement = "home")
    {
        PlayerDataService.Instance.SetVipSubcription((int)plan);
        Offer(game, placement);
    }

    /// <summary>
    /// Turns at most PageCount times, so a page that does not exist ends the loop instead of
    /// hanging it. Nothing is reported then; the caller's next step has to notice. If the page is
    /// already showing, nothing is tapped.
    /// </summary>
    public static void TurnTourTo(GameDriver game, string page)
    {
        var carousel = GameDriver.Find<SnapScrollView>();
        for (var i = 0; i < carousel.PageCount && carousel.GetCurrentPageName() != page; i++)
        {
            game.Tap("Tour/Next");
            game.Run(0.4);
        }
    }

    public static void SwitchTourOff() => AbtestController.Instance.GetModelAb(ABName.AB_ONBOARDING_VIP)!.focusOp = -1;

    /// <summary>
    /// The order is a list separated by colons, such as 1:ChooseArtist:Subscription, whose later
    /// parts name the pages. Five seconds pass before the caller may act.
    /// </summary>
    public static void Intro(GameDriver game, string order)
    {
        game.OpenScene(Scenes.AB_Intro4, new IntroPopup.Pages(order));
        game.Run(5);
    }

    /// <summary>
    /// The first press leaves the list of plans and the second the paywall beneath it.
    /// </summary>
    private static void LeaveList(GameDriver game)
    {
        game.Press(Keys.Back);
        game.Press(Keys.Back);
    }
}
