using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Decides whether its screen has a banner at the top, each time the screen or a popup changes. Until the network's banner has
/// loaded, the space shows the backfill banner, which leads to the membership offer. A screen includes "Ads/BannerSpace".
/// </summary>
public sealed partial class BannerLayout : Component
{
    private const string BattleResult = "ResultOnlineControllerSyncOp3";

    private static BannerLayout? _found;

    /// <summary>The backfill banner.</summary>
    public Node? rectTransformBannerSL;

    /// <summary>Covers the backfill banner once <c>AdsHelperV2.urlBannerAds</c> has been loaded.</summary>
    public UiImage? imgBanner;

    /// <summary>Views that have the "subscreen" placement on any screen.</summary>
    public List<string> listSubScreen = ["UserProfilerPopup", "ShopPopup", BattleResult];

    private string _backfillPlacement = "";
    private bool _isRequesting;
    private bool _awaitsOfferEnd;

    public static bool isShowingBanner { get => BannerSpace.IsInUse; private set => BannerSpace.IsInUse = value; }

    /// <summary>The battle's result has been shown with a banner; that screen clears it.</summary>
    public static bool isResultOnlineControllerSyncOp3 { get; set; }

    /// <summary>The banner's height on the current screen; 0 on a screen without a layout.</summary>
    public static float BannerHeight => (_found = _found.IfAlive() ?? SceneTree.Find<BannerLayout>())?.bannerSizeY ?? 0;

    public bool enableBanner { get; private set; }

    /// <summary>A game has been started, and banners are allowed only before the start.</summary>
    public bool isTileStart { get; private set; }

    /// <summary>A banner of the network has been loaded or shown in this run.</summary>
    public static bool bannerShowed { get; private set; }

    private static Scenes CurrentScene => SceneManager.Instance.CurrentScene;
    private static GamePlayCore? Board => GamePlayCore.IsInstanceValid() ? GamePlayCore.Instance : null;

    private static bool IsOfferOpen => ViewFramework.CurrentScreen == nameof(Scenes.VipSubPopup5)
        || ViewFramework.CurrentPopup is nameof(Scenes.VipSubPopup5) or nameof(Scenes.PromoteVIPVideoPopup);

    public static bool CheckTopBannerShown() => BannerSpace.IsTopBannerShown;

    /// <summary>For the battle's result, which is not a view and so has to announce itself.</summary>
    public static void OnResultUIShow() => SceneTree.Find<BannerLayout>()?.RefreshBannerSL(BattleResult);

    public override void OnEnable()
    {
        enableBanner = AdsHelperV2.enableBanner;
        MessageBusType[] changes = [MessageBusType.OnPopupClose, MessageBusType.RefreshBannerSL, MessageBusType.StackViewController_Create];
        foreach (var type in changes) this.Listen(type, OnRefreshBannerSL);
        this.Listen(MessageBusType.SplashSceneInited, ShowBannerAtLoadingScreen);
        this.Listen(MessageBusType.SplashSceneClose, ForceTurnOffBanner);
        AdsHelperV2.OnEnableBannerChanged += OnEnableBannerChanged;
        SceneTree.SceneLoaded += OnSceneLoaded;
        ViewFramework.ViewLoaded += RefreshBannerSL;
        CarouselViewController.OnPopupShowAll += OnRefreshBannerSL;
        CarouselViewController.OnPopupCloseAll += OnRefreshBannerSL;
        AdsV2.eventHook += HandleEvent;
        TileStart.onStartNormal += RefreshBannerTileStart;
        UntilDisabled(() =>
        {
            AdsHelperV2.OnEnableBannerChanged -= OnEnableBannerChanged;
            SceneTree.SceneLoaded -= OnSceneLoaded;
            ViewFramework.ViewLoaded -= RefreshBannerSL;
            CarouselViewController.OnPopupShowAll -= OnRefreshBannerSL;
            CarouselViewController.OnPopupCloseAll -= OnRefreshBannerSL;
            AdsV2.eventHook -= HandleEvent;
            TileStart.onStartNormal -= RefreshBannerTileStart;
        });
        // A cached screen comes back without a scene load, and the switch may have changed meanwhile.
        if (enableBanner) StartRoutine(NextFrame(OnRefreshBannerSL));
        else ResetLayout();
        DownLoadBannerWithUrl();
    }

    /// <summary>An offer that is a screen announces no close, so the end of one that took the banner away is polled.</summary>
    public override void OnFrame()
    {
        if (!_awaitsOfferEnd || IsOfferOpen) return;
        _awaitsOfferEnd = false;
        OnRefreshBannerSL();
    }

    /// <summary>Chooses the placement.</summary>
    /// <param name="name">The view that has just been loaded, or empty.</param>
    public void RefreshBannerSL(string name)
    {
        if (!enableBanner || CurrentScene is Scenes.OnBoarding or Scenes.AB_Intro4) return;
        if (CurrentScene == Scenes.ResultUI) isTileStart = false;
        if ((isTileStart && !Allows("gameplayall")) || IngamePopupSystem.IsShowing)
        {
            ForceTurnOffBanner();
            return;
        }

        TurnOffBanner();
        ResetUILayout();
        if (isResultOnlineControllerSyncOp3) name = BattleResult;
        ChoosePlacement(name);
        _awaitsOfferEnd = IsOfferOpen;
        var isOffer = _awaitsOfferEnd || name == nameof(Scenes.PromoteVIPVideoPopup);
        var isContinue = ContinuePopUpAB_Apr1.isActivePopup && Board?.IsReviveTileShowing() != true;
        if (!isShowingBanner || isOffer || isContinue) ForceTurnOffBanner();
        MessageBus.Annouce(new Message(MessageBusType.TopBannerStatus, isShowingBanner));
    }

    public void OnRefreshBannerSL() => RefreshBannerSL("");

    public void ShowBannerAtLoadingScreen() => Show("splash", "splash");

    public void ShowBannerSL(string placement)
    {
        if (placement != _backfillPlacement && rectTransformBannerSL.IfAlive() is { Active: false })
            AnalyticsHelper.LogNormalAnalytic("backfill_banner_show");
        _backfillPlacement = placement;
        ShowBackfill();
    }

    /// <summary>Hides the backfill banner.</summary>
    public void TurnOffBanner() => rectTransformBannerSL.IfAlive()?.Active = false;

    /// <summary>The network's banner takes the space.</summary>
    public void ShowBannerAds() => TurnOffBanner();

    public void ForceTurnOffBanner()
    {
        TurnOffBanner();
        ResetUILayout();
        isShowingBanner = false;
        if (bannerShowed) AdsHelperV2.HideBanner(force: true);
    }

    public void RefreshBannerTileStart()
    {
        if (!enableBanner || !Allows("gameplaynotstart")) return;
        isTileStart = true;
        ForceTurnOffBanner();
    }

    public void OnEnableBannerChanged(bool value)
    {
        enableBanner = value;
        DownLoadBannerWithUrl();
        Refresh();
    }

    public void DownLoadBannerWithUrl()
    {
        if (!imgBanner.Alive() || string.IsNullOrEmpty(AdsHelperV2.urlBannerAds) || PictureView.On(imgBanner).Picture.Alive()) return;
        imgBanner.Node.Active = true;
        PictureView.On(imgBanner).Show(AdsHelperV2.urlBannerAds);
    }

    public void HandleEvent(AdsEvent evt)
    {
        switch (evt.type)
        {
            // Not for the answer to our own request, which would ask again without end.
            case AdsEventType.BANNERADS_REQUEST_FAILED or AdsEventType.BANNERADS_NOT_READY when !_isRequesting:
                OnRefreshBannerSL();
                break;
            case AdsEventType.BANNERADS_REQUEST_SUCCESS:
                TakeNetworkBanner();
                if (isShowingBanner && enableBanner) AdsV2.Api.IfAlive()?.Banner_Show();
                break;
            case AdsEventType.BANNERADS_SHOW:
                TakeNetworkBanner();
                var isInGame = CurrentScene == Scenes.GamePlay;
                if (isInGame && enableBanner && isTileStart && Allows("gameplaynotstart")) ForceTurnOffBanner();
                // The network displays its banner after this event, so a refusal is repeated in the next frame.
                if (!isShowingBanner || (isInGame && Board?.CanShowBanner() != true)) MainThread.Do(WhileEnabled(TurnOffIfUnwanted));
                break;
        }
    }

    [Bindable]
    public void OnBannerClick()
    {
        AnalyticsHelper.LogNormalAnalytic("backfill_banner_click");
        VipSubcriptionCtrl.OpenVipSubPopup("bannerbackfill", "bannerbackfill");
    }

    private static bool Allows(string placement) => AdsHelperV2.CheckShowBanner(placement);

    private static IEnumerator NextFrame(Action action)
    {
        yield return null;
        action();
    }

    private void ChoosePlacement(string name)
    {
        var isHome = CurrentScene is Scenes.MergeSceneUI_1 or Scenes.MergeSceneUI_3;
        var isLobby = CurrentScene is Scenes.Lobby or Scenes.RoomPlayer;
        var isSubScreen = !isHome && !isLobby && CurrentScene is not (Scenes.GamePlay or Scenes.GamePlayOnline);
        if (isHome && Allows("mainmenu"))
        {
            Show("mainmenu", "mainmenu");
        }
        else if (CurrentScene == Scenes.GamePlay && (Allows("gameplayall") || Allows("gameplaynotstart")))
        {
            if (Board?.CanShowBanner() == true) Show("gameplay", "gameplayall");
        }
        else if ((isSubScreen || listSubScreen.Contains(name)) && Allows("subscreen"))
        {
            if (name == BattleResult)
            {
                isResultOnlineControllerSyncOp3 = true;
                StartRoutine(NextFrame(Refresh));
            }

            Show("subscreen", "subscreen");
        }
        else if (isLobby)
        {
            Show("lobby", "lobby");
        }
        else
        {
            isShowingBanner = false;
        }
    }

    private void Show(string placement, string networkPlacement)
    {
        ShowBannerSL(placement);
        // Before the request, whose events come at once.
        isShowingBanner = true;
        _isRequesting = true;
        AdsHelperV2.ShowBanner("", networkPlacement, force: true);
        _isRequesting = false;
        Refresh();
    }

    private void ShowBackfill()
    {
        if (!bannerShowed) rectTransformBannerSL.IfAlive()?.Active = true;
    }

    private void TakeNetworkBanner()
    {
        bannerShowed = true;
        ShowBannerAds();
        if (isShowingBanner) Refresh();
        else ForceTurnOffBanner();
    }

    private void TurnOffIfUnwanted()
    {
        if (!isShowingBanner || (CurrentScene == Scenes.GamePlay && Board?.CanShowBanner() != true)) ForceTurnOffBanner();
    }

    private void OnSceneLoaded(Scene scene) => OnRefreshBannerSL();
}
