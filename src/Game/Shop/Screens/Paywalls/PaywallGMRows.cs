/*
 * Gives the testers' menu rows that open the two membership offers and the intro, choose the
 * paywall's body and forget stored dates. The configuration is changed in memory, so a choice made
 * here shapes the offers opened afterwards.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The testers' way to the paywalls, and to the intro's pages, which players pass by.</summary>
internal sealed class PaywallGMRows : IGMRows
{
    /// <summary>
    /// The choice works with positions in this array. A configured name that is not listed gives
    /// -1, which is raised to 0 and shows as "main".
    /// </summary>
    private static readonly string[] Bodies = ["main", "plans", "all_plans"];

    public IEnumerable<GMRow> Rows =>
    [
        GMScreen.Popup(Scenes.VipSubPopup5, static () => Offer("home")),
        GMScreen.Popup(Scenes.VipSubPopup4, static () => Offer("home")),
        new GMCall(GMGroup.Screens, "VIP: monthly upgrade", static () =>
        {
            // Set before the screen opens, because the main body checks enableMonthlyOffer when it
            // decides whether the tour of benefits replaces this offer.
            ConfigManager.Instance.configsFrb.enableMonthlyOffer = true;
            SceneManager.Instance.OpenScreen(Scenes.VipSubPopup5, Offer("new_monthly_offer"));
        }),
        new GMCall(GMGroup.Screens, "VIP: intro with pages", static () =>
            SceneManager.Instance.OpenScene(Scenes.AB_Intro4, new IntroPopup.Pages("1:Intro1:Intro2:ChooseArtist:Subscription"))),
        new GMChoice(GMGroup.Player, "Paywall body", Bodies,
            static () => Math.Max(0, Array.IndexOf(Bodies, ConfigManager.Instance.configsFrb.vipPaywallBody)),
            static index => ConfigManager.Instance.configsFrb.vipPaywallBody = Bodies[index]),
        new GMCall(GMGroup.Player, "Forget the paywalls' days", static () =>
        {
            // Without this date the next IsInDay0 starts a new first day, and the discount with
            // it.
            Prefs.Delete(VipSubPopup5.FirstTimeDateKey);
            Prefs.Delete(VipSubPopup5.OpenSubscriptionPopupTimeKey);
            Prefs.Delete(VipDailyDiamonds.ClaimKey);
        }),
    ];

    private static DataOnLoad Offer(string placement) => new(PaywallBody.DIAMOND_STATE, "menu") { placement = placement };
}
