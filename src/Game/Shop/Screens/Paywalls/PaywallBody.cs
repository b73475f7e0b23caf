using Starlume.Engine;

namespace Starlume;

/// <summary>
/// What the bodies of the paywall share. A body lies inside a host view. However a showing ends, the opener's close action runs once.
/// </summary>
public abstract partial class PaywallBody : Component
{
    public const string INTRO_STATE = "intro";
    public const string DIAMOND_STATE = "diamond";
    public const string FREE_REVIVE = "free_revive";
    public const string NO_ADS = "noads_highlight";
    public const string UNLOCK_ALL_SONG = "unlock_all_songs";
    public const string CHECKPOINT = "checkpoint";
    public const string DOWNLOAD_OFFLINE = "download_offline";
    public const string PREF_DONT_SHOW_MONTHLY = "dontShowMonthlyAgain";
    public const string PREF_MONTHLY_OFFER_SHOW_COUNT = "PREF_MONTHLY_OFFER_SHOW_COUNT";

    protected const string ShowEvent = "sub_offer_show";
    protected const string ClickEvent = "sub_offer_click";
    protected const string CloseEvent = "sub_offer_close";

    /// <summary>The host; none inside the intro.</summary>
    public StateView? ssControl;
    public BecomeVipPopup? becomeVipPopup;

    /// <summary>One state for each view state: the headline and its icon.</summary>
    public UiStates visualState = null!;

    /// <summary>0 shows the close button, 1 the seconds until it comes.</summary>
    public UiStates closeBtnVS = null!;

    public UiStates listBenefitState = null!;
    public UITimer closeTimer = null!;
    public Node closeBtn = null!;
    public Node subsriptionContent = null!;
    public Node topButtonsGroup = null!;
    public Node seeAllPlans = null!;
    public Node gbFreeDiamon = null!;
    public Node? topRightParticle;
    public UiText textFreeDiamond = null!;
    public UiText localizeSongsTxt = null!;
    public UiText textPrice = null!;
    public UiText textPriceAllPlan = null!;
    public AnimButtonSubscription? buyAnimation;

    private bool _isOver;
    private bool _hasBought;

    public DataOnLoad? popupData { get; private set; }
    public string currentView { get; protected set; } = "";
    public virtual string fromSceneName { get; protected set; } = "";
    public string currentProductId { get; protected set; } = "";
    public string price { get; protected set; } = "";
    public float timeStore { get; private set; }

    public bool isSkipWelcomeVip => !Remote.interactiveOnboarding.showWelcomingVip || PaywallVisit.IsFromSong(popupData);

    protected static PlayerDataService Player => PlayerDataService.Instance;
    protected static IAPManager Store => IAPManager.Instance;
    protected static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;

    /// <summary>The class-wide placement of this kind of body.</summary>
    protected abstract string? Placement { get; set; }

    public abstract void OnSet(DataOnLoad? data);

    [Bindable]
    public abstract void CloseAllPlans();

    public override void OnEnable()
    {
        PaywallVisit.MarkLocation(this);
        this.Listen<StorePackage>(MessageBusType.SelectPlan, OnPlanChange);
        this.Listen(MessageBusType.ProductPurchased, ProductPurchased);
        Listen(closeTimer.OnStart, () => closeBtnVS.Set(1));
        Listen(closeTimer.OnComplete, () => closeBtnVS.Set(0));
        currentProductId = Store.GetProductID(VipSubcriptionPopUp.GetCurrentPackageSubscription().ToString());
        listBenefitState.Set(ABTestManager.Instance.IsPlaylistEnabled ? "Playlist" : "Normal");
        gbFreeDiamon.Active = VipDailyDiamonds.Amount > 0 && VipSubcriptionCtrl.CanShowFreeDiamondByDay;
        textFreeDiamond.SetKey("771", VipDailyDiamonds.Amount);
    }

    public override void OnDisable() => VipSubcriptionCtrl.IsShowAllPlans = false;

    public abstract void ProductPurchased(Message message);

    public virtual void OnPlanChange(StorePackage plan) => textPriceAllPlan.ShowPlanPrice(plan.ToString());

    /// <summary>The back key closes what is on top, also while the close button is hidden.</summary>
    public void OnKeyBack()
    {
        if (_hasBought) becomeVipPopup.IfAlive()?.ButtonLetsExplore_OnClick();
        else if (seeAllPlans.Active) CloseAllPlans();
        else OnClose();
    }

    [Bindable]
    public void OnClose()
    {
        if (_isOver) return;
        if (!_hasBought)
        {
            if (IngamePopupSystem.IsShowing) ScenePopupTracking.StoreCurrentPopup("ingamepopup");
            LogClose();
        }

        var placement = Placement;
        Leave();
        Finish();
        var isFromList = placement is "songitem" or "songvipsearch" or "tabsonggenre" || placement?.Contains("album_tabalbum") == true;
        if (!_hasBought && isFromList && PaywallVisit.IsAtHome) VipBarHelper.CheckAndShowBanner("home");
    }

    public virtual void ToggleDontShowMonthly_OnToggle(bool on)
    {
        Prefs.SetInt(PREF_DONT_SHOW_MONTHLY, on ? 1 : 0);
        Prefs.Save();
    }

    public void OnButtonDown() => buyAnimation.IfAlive()?.OnButtonDown();
    public void OnButtonExit() => buyAnimation.IfAlive()?.OnButtonExit();
    public void FixPlayParticle() => Tween.Call(this, 0.2f, () => topRightParticle.IfAlive()?.Active = true);

    [Bindable] public void OnPrivatePolicyClicked() => PaywallVisit.OpenPrivacyPolicy();
    [Bindable] public void OnTermsOfUseClicked() => PaywallVisit.OpenTermsOfUse();

    protected abstract void LogClose();

    /// <summary>Starts a showing.</summary>
    protected void Begin(DataOnLoad data)
    {
        popupData = data;
        _isOver = false;
        _hasBought = false;
        currentBenefit = "";
        PaywallVisit.LeaveSplash();
        visualState.Set(0);
    }

    /// <summary>Closes the host without running the close action.</summary>
    protected void Leave()
    {
        _isOver = true;
        ssControl.IfAlive()?.Close();
    }

    /// <summary>Forgets the showing, then runs the close action, which may open the next paywall.</summary>
    protected void Finish()
    {
        Placement = null;
        Store.placement = "";
        VipSubcriptionCtrl.retainMonthlyPackage = false;
        Helpers.Callback(popupData?.OnClose);
    }

    /// <summary>
    /// Shows the headline and starts the close button's countdown. A view state without a headline keeps the general one.
    /// </summary>
    protected void ShowView()
    {
        if (visualState.States.Exists(state => state.Name == currentView)) visualState.Set(currentView);
        closeBtnVS.Set(0);
        if (popupData?.timeShowCloseBtn > 0) closeTimer.Init(popupData.timeShowCloseBtn);
    }

    protected void ShowPlanList(bool isShown)
    {
        subsriptionContent.Active = !isShown;
        topButtonsGroup.Active = !isShown;
        seeAllPlans.Active = isShown;
        VipSubcriptionCtrl.IsShowAllPlans = isShown;
    }

    protected void Buy(string package, float timeOpen)
    {
        timeStore = PaywallVisit.Now;
        Store.BuyPackage(package, fromSceneName, Placement ?? "", timeOpen, timeStore);
        closeBtn.Active = true;
    }

    /// <summary>Ends the showing of a new member. One delivery sends several messages: only the first call acts.</summary>
    protected void Welcome(Action? log = null)
    {
        if (_hasBought || _isOver) return;
        _hasBought = true;
        SegmentationForIRS.SavePlayerPref("isPaying", "1");
        SegmentationForIRS.SetPayingInfo();
        log?.Invoke();
        ShowPlanList(false);
        if (becomeVipPopup.Alive() && !isSkipWelcomeVip)
        {
            Node.Active = false;
            becomeVipPopup.ShowPopup(OnClose);
        }
        else
        {
            OnClose();
        }
    }
}
