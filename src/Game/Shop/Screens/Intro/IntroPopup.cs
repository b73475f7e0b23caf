/*
 * Runs the intro as a small state machine between the splash and the onboarding scene. OnSet
 * stores the request, and OnStart either leaves at once or shows the greeting. When
 * DoneWelcomeInappSurvey arrives, OnWelcomeDone picks the pages, builds their offers, fills the
 * scroll view and enters page 0. From then on the scroll view drives the screen: its page and
 * progress signals update currentScreen, the dots, the lock and the fade. The ways out meet in
 * OnClose, where canPlay lets the next scene be opened once.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>
/// The screen between the splash and the first run: a greeting, then pages that end in a membership offer. It leads on at once
/// unless it is opened with <see cref="Pages"/>, since no offer may come before the first songs.
/// </summary>
public sealed class IntroPopup : SSController
{
    private const string OfferPage = "Subscription";
    /// <summary>
    /// Also the end of the template path in BuildOffers, so renaming the class changes both that
    /// path and the name an order must use.
    /// </summary>
    private const string KidOfferPage = nameof(KidModeSubscriptionPopup);
    private const string ArtistPage = "ChooseArtist";
    private const float TurnSeconds = 0.5f;

    public SnapScrollView snapScrollView = null!;
    public SingerList singerList = null!;
    public Node offerPage = null!;
    public Node kidOfferPage = null!;

    /// <summary>Blends from shown to gone.</summary>
    public UiStates navGroupVS = null!;

    /// <summary>1 while the page cannot be left.</summary>
    public UiStates nextBtnVS = null!;

    public UiStates dotsVS = null!;
    public UiStates page1ImageVS = null!;
    public List<Node> dots = [];
    public Node xmasHat = null!;
    public Node welcomeObj = null!;
    public UiGroup subIntroCanvas = null!;

    private readonly HashSet<int> _loggedScreens = [];
    private Pages? _request;
    private float _timePageChanged;
    /// <summary>
    /// Counted from 1, unlike currentScreen; -1 matches no page, so entering the first page counts
    /// as a change.
    /// </summary>
    private int _lastScreen = -1;
    private bool _isDragged;
    private bool _isPickForced;

    // The offers are built with the pages, so that a player who passes through does not wait for them.
    public VipSubcriptionPopUp? vipPopup { get; private set; }
    public KidModeSubscriptionPopup? kidModeSubsPopup { get; private set; }
    public Node? animatorHand { get; private set; }

    public List<string> activePages { get; } = [];
    public int currentScreen { get; private set; }

    /// <summary>False once the player is on the way to the first run.</summary>
    public bool canPlay { get; private set; } = true;

    private static bool IsNewUser => GlobalService.Instance.IsNewUser;
    private static bool LogsOffer => IsNewUser && AbtestController.Instance.GetOptionAb(ABName.AB_VIP_SUB_SLSO) != -1;

    public override void OnCreate() => IsCache = false;

    /// <summary>
    /// Data of another type becomes null, which OnStart treats as passing straight through, so this
    /// has to run before OnStart.
    /// </summary>
    public override void OnSet(object? data) => _request = data as Pages;

    public override void OnEnable()
    {
        base.OnEnable();
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.sub_catalog;
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        this.Listen(MessageBusType.DoneWelcomeInappSurvey, OnWelcomeDone);
        Listen(snapScrollView.OnProgressChanged, OnProgressChanged);
        Listen(snapScrollView.OnPageChanged, OnPageChanged);
        Listen(snapScrollView.OnDragging, isDragged => _isDragged = isDragged);
        Listen(singerList.OnItemSelected, OnSingerItemSelected);
    }

    public override void OnStart()
    {
        base.OnStart();
        xmasHat.Active = ConfigManager.Instance.configsFrb.showXmasHat2;
        _timePageChanged = PaywallVisit.Now;
        if (IsNewUser) InAppSurveyEventTracking.LogWelcome();
        AudioEffectManager.Instance.SetInIntro(false);
        if (_request == null) OnClose();
        else StartRoutine(Appear());
    }

    public override void OnKeyBack()
    {
        // Until the greeting is done there are no pages to turn, so Back leaves. Later it first
        // closes an open list of plans, then turns back a page; on the first page it stays,
        // because BtnPrevious_Click stops at 0.
        if (activePages.Count == 0) OnClose();
        else if (vipPopup.Alive() && vipPopup.seeAllPlans.ActiveInHierarchy) vipPopup.CloseAllPlans();
        else BtnPrevious_Click();
    }

    public override void OnClose()
    {
        // Logged before GoToOnboarding clears canPlay, so a second close adds no second event.
        if (canPlay && LogsOffer) AnalyticsHelper.LogNormalAnalytic("FN_Subscription_Intro_Offer_Close");
        GoToOnboarding();
    }

    [Bindable]
    public void BtnNext_Click()
    {
        // While the drag flag is set, a click only clears it and turns nothing. On the last page,
        // such as index 2 of 3, 2 + 1 < 3 fails and the intro closes.
        if (_isDragged) _isDragged = false;
        else if (!CanNextPage(activePages[currentScreen])) ToastMessage.Instance.ShowText(Localization.Get("765"));
        else if (currentScreen + 1 < activePages.Count) snapScrollView.SetPage(currentScreen + 1, TurnSeconds);
        else OnClose();
    }

    [Bindable]
    public void BtnPrevious_Click() => snapScrollView.SetPage(Math.Max(0, currentScreen - 1), TurnSeconds);

    [Bindable]
    public void ButtonSkip_OnClick() => snapScrollView.SetPage(activePages.Count - 1, 0);

    /// <summary>The offer page's button.</summary>
    public void LogTrialClick()
    {
        AnalyticsHelper.LogNormalAnalytic("Vipsub_intro_trial_click");
        if (LogsOffer) AnalyticsHelper.LogNormalAnalytic("FN_Subscription_Intro_Offer_Click");
        vipPopup.IfAlive()?.BuySub();
    }

    public void ABHand()
    {
        if (AbtestController.Instance.GetOptionAb(ABName.AB_INTRO_VIP_HAND) == -1 || !animatorHand.Alive()) return;
        animatorHand.Active = true;
        animatorHand.ScaleTo(0.85f, 0.4f).Loop(-1, yoyo: true);
    }

    public bool CanNextPage(string page) => !_isPickForced || page != ArtistPage || singerList.NumberOfPickedItem > 0;

    /// <summary>
    /// Runs when a pick is added or removed, so with a forced pick, taking back the last artist
    /// locks the page again.
    /// </summary>
    public void OnSingerItemSelected(SingerItem item) => AllowNext(CanNextPage(ArtistPage));

    private static void OnProductPurchased(Message message)
    {
        if (message.data is StorePackage package && VipSubcriptionPopUp.CheckIncludeSubscription(package))
            AnalyticsHelper.LogNormalAnalytic("Vipsub_intro_trial_purchased");
    }

    private IEnumerator Appear()
    {
        SplashSceneUGUI.me.IfAlive()?.CalculateLoadingProgress();
        welcomeObj.Active = true;
        // The greeting is active for a frame before the splash is destroyed, so the screen is not
        // left empty between them.
        yield return null;
        SmoothSwichScene.Instance.Show(false);
        SplashSceneUGUI.me.IfAlive()?.Node.Destroy();
        page1ImageVS.Set(GeoLocationManager.Instance.GetCountryCode().Equals("jp", StringComparison.OrdinalIgnoreCase) ? 1 : 0);
    }

    private void GoToOnboarding()
    {
        if (!canPlay) return;
        // A player who only passes through hears the splash's music go on.
        if (_request != null && !FirstRun.Flow.genreSelect) AudioEffectManager.Instance.ResetIntro();
        // Cleared before the permission step, whose callback may come later; a second close in the
        // meantime returns at the top instead of opening the scene twice.
        canPlay = false;
        RuntimePermission.Ensure(static () =>
        {
            Prefs.Save();
            SceneManager.Instance.OpenScene(Scenes.OnBoarding);
        });
    }

    private void OnWelcomeDone()
    {
        // No survey follows the greeting.
        Prefs.Delete(InAppSurvey.SHOWN_WELCOME);
        ChoosePages();
        if (activePages.Count == 0)
        {
            OnClose();
            return;
        }

        // Has to precede OnPageChanged(0): if the first page is an offer, that call hands it its
        // data, and _loggedScreens rules out a second try.
        BuildOffers();
        subIntroCanvas.Node.Active = true;
        foreach (var (index, dot) in dots.Index()) dot.Active = index < activePages.Count;
        snapScrollView.Init(activePages);
        OnPageChanged(0);
        subIntroCanvas.Node.MakeRect().AnchoredPosition = new Vector2(Screen.Size.X, 0);
        subIntroCanvas.Node.SlideTo(Vector2.Zero, 0.4f).Ease(Ease.OutQuad).Delay(0.2f).OnDone(() => vipPopup.IfAlive()?.FixPlayParticle());
    }

    private void BuildOffers()
    {
        if (activePages.Contains(KidOfferPage))
            kidModeSubsPopup = Template.Find(StateViewRegistry.Folder + KidOfferPage).Build<KidModeSubscriptionPopup>(kidOfferPage);
        if (!activePages.Contains(OfferPage)) return;
        vipPopup = Template.Find("Vip/IntroOffer").Build<VipSubcriptionPopUp>(offerPage);
        var slot = vipPopup.btnBuy.Parent!;
        // First throws if the buy button's parent has no child of that name, so the template must
        // keep both "Trial" and "Hand".
        slot.Children.First(static child => child.Name == "Trial").Need<UiButton>().Click.Add(LogTrialClick);
        animatorHand = slot.Children.First(static child => child.Name == "Hand");
        vipPopup.Node.Active = true;
    }

    private void ChoosePages()
    {
        activePages.Clear();
        var order = _request?.Order ?? AbtestController.Instance.GetDataOptionAb(ABName.AB_CHOOSE_ARTIST);
        if (order.Length > 0)
        {
            // "1:Intro1:ChooseArtist" forces a pick and asks for two pages; a leading 0 forces
            // none. Repeated names and names without a page in the scroll view are dropped. If
            // nothing is left, the list stays empty without falling back to the offers below, and
            // OnWelcomeDone closes the intro.
            _isPickForced = order[0] != '0';
            activePages.AddRange(order.Split(':').Skip(1).Distinct().Where(snapScrollView.HasPage));
        }
        else if (VipSubcriptionCtrl.IsKidOfferUnseen)
        {
            activePages.Add(KidOfferPage);
        }
        else if (!ABTestManager.Instance.ABOptimizeSubPopup)
        {
            activePages.Add(OfferPage);
        }
    }

    private void OnPageChanged(int index)
    {
        var page = index + 1;
        _isDragged = false;
        // The pager also reports a page on which it has merely settled.
        if (page == _lastScreen) return;
        // The time is what passed since the previous change, sent with the new page's number; for
        // the first page it runs from OnStart and so includes the greeting.
        AnalyticsHelper.LogEventSubCataShow(page, PaywallVisit.Now - _timePageChanged);
        _timePageChanged = PaywallVisit.Now;
        AllowNext(CanNextPage(activePages[index]));
        currentScreen = index;
        dotsVS.Set(index);
        if (page > _lastScreen) Haptics.Play(HapticType.MediumImpact);
        _lastScreen = page;
        // Only a page's first visit gets past this line, so paging back and forth does not reset
        // an offer or repeat the event below. The data carries OnClose, through which closing the
        // offer leaves the intro.
        if (!_loggedScreens.Add(page)) return;

        var offer = new DataOnLoad(PaywallBody.INTRO_STATE, "intro") { placement = "intro", OnClose = OnClose };
        if (activePages[index] == KidOfferPage)
        {
            kidModeSubsPopup.IfAlive()?.OnSet(offer);
        }
        else if (activePages[index] == OfferPage && vipPopup.Alive())
        {
            vipPopup.OnSet(offer);
            vipPopup.FixPlayParticle();
            ABHand();
        }

        if (IsNewUser) AnalyticsHelper.LogNormalAnalytic("FN_Subscription_Intro_" + (IsOffer(index) ? "Offer" : $"0{page}"));
    }

    /// <summary>The buttons fade on the way to an offer, which has its own; on any other last page they lead on.</summary>
    private void OnProgressChanged(float position)
    {
        var distances = Enumerable.Range(0, activePages.Count).Where(IsOffer).Select(index => Math.Abs(position - index));
        // With an offer at index 2, position 1.25 gives a distance of 0.75 and a blend of 0.25; at
        // position 2 the blend is 1. Without an offer the default distance of 1 gives 0, and the
        // buttons stay.
        var offer = distances.DefaultIfEmpty(1).Min();
        navGroupVS.Blend = Math.Clamp(1 - offer, 0, 1);
    }

    private bool IsOffer(int index) => activePages[index] is OfferPage or KidOfferPage;

    private void AllowNext(bool isAllowed)
    {
        snapScrollView.allowNext = isAllowed;
        nextBtnVS.Set(isAllowed ? 0 : 1);
    }

    /// <summary>Asks for the greeting and the pages.</summary>
    /// <param name="Order">"forced pick:page:page", such as "1:Intro1:ChooseArtist"; null for that of the test AB_CHOOSE_ARTIST.</param>
    public sealed record Pages(string? Order = null);
}
