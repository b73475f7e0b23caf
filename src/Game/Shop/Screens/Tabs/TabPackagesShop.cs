using Starlume.Engine;

namespace Starlume;

/// <summary>The tab of membership and the end of ads. A test decides between the plans and the pass.</summary>
public sealed class TabPackagesShop : TabScrollBase
{
    public ShopVipSubscription[] shopVipPasseAb = [];
    public ShopVipPass shopVipPass = null!;
    public ShopNoAds shopNoAds = null!;

    /// <summary>The links to the privacy policy and the terms of use.</summary>
    public Node ConditionGroup = null!;

    /// <summary>The player is offered plans of membership in place of the pass.</summary>
    public static bool OffersPlans => AbtestController.Instance.GetOptionAb(ABName.AB_VIP_SUBCRIPTION) >= 0;

    public override TabShopType type => TabShopType.Packages;

    public override void OnCreate() => ConditionGroup.Active = false;

    public override void OnStart()
    {
        foreach (var plan in shopVipPasseAb) plan.Node.Active = OffersPlans;
        checkShowTextVipPass();
        if (OffersPlans) shopVipPass.Node.Active = false;
        else if (PlayerDataService.Instance.GetVipPass()) shopVipPass.ShowOwned(ShopPopup.LOCALIZE_PURCHASED);
    }

    [Bindable]
    public void checkShowTextVipPass()
    {
        if (shopVipPasseAb is [var first, ..] && !shopVipPasseAb.Any(static plan => plan.Node.Active)) first.Node.Parent!.Active = false;
    }

    [Bindable] public void OnPrivatePolicyClicked() => PaywallVisit.OpenPrivacyPolicy();
    [Bindable] public void OnTermsOfUseClicked() => PaywallVisit.OpenTermsOfUse();
}
