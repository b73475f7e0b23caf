/*
 * Shows the membership offer in one of three arrangements: a purchase, the upgrades, or the tour
 * of benefits; the monthly offer is laid over the first two. OnEnable prepares the default plan,
 * its prices and the listeners. OnSet takes the opening data, settles placement and view, picks
 * the arrangement and logs the showing at the end. The plan, placement and opening time are
 * static: VipPackageController writes the plan as rows are selected, BuySub buys it, and the
 * events report all three. ProductPurchased then welcomes the new member.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The main body of the paywall: the offer and its list of plans; for members the upgrades and a tour of their benefits.</summary>
public sealed partial class VipSubcriptionPopUp : PaywallBody
{
    private const string TourPlacement = "VIP_onboarding";
    private const string MonthlyPlacement = "new_monthly_offer";
    private const float HiddenCloseSeconds = 100;
    private const float PlanHeight = 100;
    private const int ShowsBeforeOptOut = 3;

    public UiStates contentSub = null!;
    public UiStates starSub = null!;
    public UiStates vippass = null!;
    public UiStates layout = null!;

    /// <summary>The plans offered as upgrades, without and with the tour: one state for each <see cref="Upgrade"/>.</summary>
    public UiStates iapSub = null!;
    public UiStates iapBtnVS = null!;

    /// <summary>1 shows a weekly member the monthly plan.</summary>
    public UiStates abIntroState = null!;
    public UiStates abParticleEffect = null!;

    public UiText textBtnVipSub = null!;
    public UiText textBtnVipSub2 = null!;
    public UiText textMonthlyPrice = null!;
    public UiText textMonthlyOldPrice = null!;
    public Node group = null!;
    public Node purchaseGroup = null!;
    public Node benefitsGroup = null!;
    public Node tip = null!;
    public Node btnBuy = null!;
    public Node closeXImg = null!;
    public Node closeBackImg = null!;
    public Node upgradePlanTxtObj = null!;
    public Node buttonSeeAllPlans = null!;
    public Node dontShowAgainObject = null!;
    public Node kidModeDesc = null!;
    public Node normalBg = null!;
    /// <summary>
    /// May be absent, in which case OnSet does not choose the tour.
    /// </summary>
    public Node? groupNewBenefit;
    public Node bgNewBenefit = null!;
    public VipPackageController planSelector = null!;
    public List<VipScreenSubscription> planPackages = [];

    /// <summary>
    /// The full height, taken once at creation. ShowUpgrades subtracts from this and not from the
    /// current height, so repeated showings do not shrink the group further.
    /// </summary>
    private float _groupHeight;

    /// <summary>
    /// The order matters: the values are used as state numbers for iapSub and iapBtnVS, and
    /// ShowUpgrades calculates a height from them.
    /// </summary>
    private enum Upgrade { None, FromMonth, FromWeek, All }

    public static string? currentPlacement { get; set; }
    public static float timeOpen { get; set; }

    /// <summary>The plan that the buy button buys.</summary>
    public static StorePackage currentPackageSubscription { get; set; } = StorePackage.VIP_subscription_1month;

    /// <summary>The buy button was pressed in this showing.</summary>
    public static bool isBuySubClicked { get; set; }

    protected override string? Placement { get => currentPlacement; set => currentPlacement = value; }

    private static bool IsInIntro => SceneTree.Find<IntroPopup>().Alive();

    public override void OnCreate()
    {
        localizeSongsTxt.Key = ABTestManager.Instance.ABTestKWR.enable ? "1403" : "769";
        _groupHeight = group.MakeRect().Size.Y;
    }

    public override void OnEnable()
    {
        base.OnEnable();
        hasShownFirstSession = true;
        if (snapScrollBenefit.Alive()) Listen(snapScrollBenefit.OnPageChanged, onPageChanged);
        // The placement is read at the click, so a row reports what OnSet gave it after this
        // listener was added.
        foreach (var row in planPackages) Listen(row.Node.Need<UiButton>().Click, () => OnEventBuySubClick(row.CurrentPlacement));
        ShowPlanList(false);
        // Hidden from a player who has the pass, unless that pass is one by the day.
        buttonSeeAllPlans.Active = !Player.GetVipPass() || Player.GetPlayerData().CheckVipPassByDay();
        closeBtn.Active = !IsIn(ABName.AB_HIDE_CLOSE_BTN_VIP);
        if (!closeBtn.Active) StartRoutine(ShowCloseLater());

        var offered = GetCurrentPackageSubscription();
        // Set here as well because Prefer merely changes the selector's default, which is applied
        // when the selector is next enabled.
        currentPackageSubscription = offered;
        planSelector.Prefer(offered);
        price = Store.GetCurrentPriceItem(offered);
        textPrice.ShowPlanPrice(offered.ToString());
        // The rest of the method concerns the price on the button; steps that every showing needs
        // belong above this line.
        if (PriceInButtonOption == -1) return;
        ShowPriceOn(textBtnVipSub, offered);
        textPrice.Weight = FontWeight.Bold;
        if (SceneManager.Instance.CurrentScene != Scenes.AB_Intro4) textPrice.Size = 30;
    }

    public override void OnSet(DataOnLoad? data)
    {
        if (data == null) return;
        Node.Active = true;
        Begin(data);
        // With an empty stateView the node is active and Begin has the data, but no parts are
        // arranged and no showing is logged.
        if (data.stateView.Length == 0) return;
        var hasKidMode = ABTestManager.Instance.IsABTestKidMode;
        var hasPass = Player.GetPlayerData().CheckVipPassByDay();
        var hasNewArt = IsIn(ABName.AB_NEW_ASSET_VIP_SUB_OFFER);
        fromSceneName = data.fromSceneName;
        currentView = data.placement switch
        {
            "song" => UNLOCK_ALL_SONG,
            "session" or "home" when hasKidMode => "kidmode_playlist",
            _ => data.stateView,
        };
        // With a pass by the day "home" becomes "home_vp". The suffix also makes the exact
        // comparison with MonthlyPlacement below fail, while the search for "vipscreen_click"
        // still succeeds.
        currentPlacement = data.placement + (hasPass ? "_vp" : "");
        timeOpen = PaywallVisit.Now;
        isBuySubClicked = false;
        abParticleEffect.Set(IsIn(ABName.AB_PARTICLE_EFFECT_VIP) ? 1 : 0);
        contentSub.Set(hasNewArt && currentView != FREE_REVIVE ? 1 : 0);
        starSub.Set(hasPass ? 2 : hasNewArt ? 1 : 0);
        vippass.Set(hasPass ? 1 : 0);
        layout.Set(hasPass ? 1 : 0);
        iapSub.Set(0);
        AnalyticsHelper.LogEventWithNumber(
            ShowEvent, "pref_vipsubpopup_show_counter", AnalyticsHelper.LOG_VIPSUB_POPUP_SHOW_LIST, ["placement", currentPlacement]);

        var isMonthlyOffer = currentPlacement == MonthlyPlacement;
        // A player without a membership also gets the upgrades when the placement comes from a
        // click on the VIP screen.
        var isUpgrade = Player.IsVipSubcriptionPurchase || currentPlacement.Contains("vipscreen_click");
        // The monthly offer holds back the tour while its remote flag is on. With the flag off, a
        // member in the benefit test gets the tour, and the monthly offer is left out.
        var isTour = isUpgrade && ABTestManager.Instance.IsShowNewVipBenefit && !(isMonthlyOffer && Remote.enableMonthlyOffer)
            && groupNewBenefit.Alive();
        // Sets the parts both on and off, which clears an earlier showing. It must precede the
        // steps below, which adjust single parts, as ShowMonthlyOffer does when it hides the
        // purchase group.
        ShowParts(isUpgrade, isTour);
        if (isTour) ShowTour();
        else if (isUpgrade) ShowUpgrades();
        // Called with false too, to put back the state that an earlier monthly offer may have
        // left.
        ShowMonthlyOffer(isMonthlyOffer && !isTour);
        ShowView();
        kidModeDesc.Active = hasKidMode && !Player.IsBoughtKidMode && !IsInIntro;
        // Rows and event come after ShowTour, which replaces the placement; earlier they would
        // carry the old one.
        foreach (var row in planPackages) row.CurrentPlacement = currentPlacement;
        LogShow();
    }

    [Bindable]
    public void BuySub()
    {
        isBuySubClicked = true;
        LogBuyClick();
        Buy(currentPackageSubscription.ToString(), timeOpen);
    }

    [Bindable]
    public void BuyMonthlyOffer()
    {
        LogMonthlyOfferAccept();
        // Must precede BuySub, which logs and buys whatever plan is current.
        currentPackageSubscription = StorePackage.VIP_subscription_1month;
        BuySub();
    }

    [Bindable]
    public void DeclineMonthlyOffer()
    {
        LogMonthlyOfferClose();
        OnClose();
    }

    public override void ProductPurchased(Message message)
    {
        // A plan's row buys without the buy button. A delivery's first message comes before the membership begins.
        isBuySubClicked = true;
        // The product is checked as well, so that something else bought by a member brings no
        // welcome.
        if (Player.IsVipSubcriptionPurchase && message.data?.ToString()?.Contains("VIP") == true)
            Welcome(() => LogPlacement("vipsubpopup_purchased"));
    }

    public override void OnPlanChange(StorePackage plan)
    {
        base.OnPlanChange(plan);
        // This second label follows the chosen plan; the first keeps the plan that OnEnable
        // offered.
        if (PriceInButtonOption != -1) ShowPriceOn(textBtnVipSub2, plan);
    }

    /// <summary>Changes to the kid-mode paywall, which leads back here; the close action waits until then.</summary>
    [Bindable]
    public void ButtonKidModeInfo_OnClick()
    {
        // The data is held in a local for the callback, which reopens the paywall from it. Its
        // placement has no "_vp" suffix yet, so OnSet does not add the suffix twice.
        if (Player.IsBoughtKidMode || popupData is not { } own) return;
        Leave();
        SceneManager.Instance.OpenPopup(Scenes.KidModeSubscriptionPopup, new DataOnLoad("", "")
        {
            placement = currentPlacement ?? "",
            OnClose = () =>
            {
                if (Player.IsBoughtKidMode) Finish();
                else VipSubcriptionCtrl.OpenVipSubPopup(own.placement, own.fromSceneName, own.stateView, own.OnClose);
            },
        });
    }

    /// <summary>
    /// Option -1 means that the player is not in the test; any other option, 0 included, counts as
    /// in.
    /// </summary>
    private static bool IsIn(ABName test) => AbtestController.Instance.GetOptionAb(test) != -1;

    /// <summary>
    /// A yearly member has nothing higher to buy and falls to None, as does any value not listed.
    /// </summary>
    private static Upgrade OpenUpgrades() => (VIPSUBCRIPTION_TYPE)Player.currentVipSubscription switch
    {
        VIPSUBCRIPTION_TYPE.NONE => Upgrade.All,
        VIPSUBCRIPTION_TYPE.WEEK => Upgrade.FromWeek,
        VIPSUBCRIPTION_TYPE.MONTH => Upgrade.FromMonth,
        _ => Upgrade.None,
    };

    private static void ShowPriceOn(UiText button, StorePackage plan)
    {
        // Compares with the weekly plan on offer, which a test may change. That plan gets a text
        // of its own around the price; the others show price and period, as in "$4.99/month".
        if (plan == GetWeeklySubscription()) button.SetKey("1053", Store.GetCurrentPriceItem(plan));
        else button.ShowPlanPrice(plan.ToString());
    }

    private void ShowParts(bool isUpgrade, bool isTour)
    {
        purchaseGroup.Active = !isUpgrade;
        benefitsGroup.Active = !isTour;
        tip.Active = !isUpgrade;
        btnBuy.Active = !isUpgrade && !IsInIntro;
        iapSub.Node.Active = isUpgrade;
        group.Active = !isTour;
        normalBg.Active = !isTour;
        bgNewBenefit.Active = isTour;
        groupNewBenefit.IfAlive()?.Active = isTour;
        closeXImg.Active = !isTour;
        closeBackImg.Active = isTour;
    }

    private void ShowUpgrades()
    {
        var upgrade = OpenUpgrades();
        // Takes off 100 for each plan missing from the list: None is 2 below FromWeek and loses
        // 200, FromMonth loses 100, FromWeek nothing. All would give -1, which is held at 0 so
        // that the group does not grow.
        group.MakeRect().Size = group.MakeRect().Size with { Y = _groupHeight - PlanHeight * Math.Max(0, Upgrade.FromWeek - upgrade) };
        starSub.Set(3);
        vippass.Set(2);
        layout.Set(1);
        iapSub.Set((int)upgrade);
        if (upgrade == Upgrade.All) contentSub.Node.MakeRect().AnchoredPosition = new Vector2(0, -17.5f);
    }

    private void ShowTour()
    {
        // Comes first because LogTour reads it; the showing and closing events later recognise the
        // tour by it.
        currentPlacement = TourPlacement;
        LogTour("VIP_onboarding_click");
        ActiveTryNowButton();
        StartCarousel();
        var upgrade = OpenUpgrades();
        // Someone without a membership but with an active pass by the day is offered the same
        // upgrades as a weekly member.
        if (upgrade == Upgrade.All && Player.GetPlayerData().VipPassByDayData.isActiveVip) upgrade = Upgrade.FromWeek;
        iapBtnVS.Set((int)upgrade);
        upgradePlanTxtObj.Active = upgrade != Upgrade.None;
    }

    private void ShowMonthlyOffer(bool isShown)
    {
        abIntroState.Set(isShown ? 1 : 0);
        // CountUp runs only when the offer is shown, since && skips it otherwise. The opt-out
        // appears once the count reaches 3.
        dontShowAgainObject.Active = isShown && AnalyticsHelper.CountUp(PREF_MONTHLY_OFFER_SHOW_COUNT) >= ShowsBeforeOptOut;
        if (!isShown) return;
        if (dontShowAgainObject.GetInChildren<UiToggle>().IfAlive() is { } toggle) Listen(toggle.Changed, ToggleDontShowMonthly_OnToggle);
        purchaseGroup.Active = false;
        AnalyticsHelper.LogNormal("sub_m_upgrade_show");
        textMonthlyPrice.ShowPlanPrice(nameof(StorePackage.VIP_subscription_1month));
        // The old price is what a month would cost at the weekly rate, 30 days over 7: a weekly
        // 4.99 gives about 21.39, shown struck through.
        textMonthlyOldPrice.SetStruck(PriceText.Scale(Store.GetCurrentPriceItem(GetWeeklySubscription()), 30f / 7, "N2"));
    }

    /// <summary>
    /// Started by OnEnable for players in the test that hides the close button, which comes back
    /// after 100 seconds of real time.
    /// </summary>
    private IEnumerator ShowCloseLater()
    {
        yield return Wait.RealSeconds(HiddenCloseSeconds);
        closeBtn.Active = true;
    }
}
