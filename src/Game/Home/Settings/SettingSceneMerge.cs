/*
 * Runs the full settings page on top of the shared rows of SettingsPanel. OnEnable takes over the
 * analytics location, subscribes to login, purchase and language messages, and then sets each row
 * from the present state; OnDisable gives the location back. The Show methods read the player's
 * data afresh, so they serve both the first display and later messages. The bindable methods
 * answer taps, mostly by logging an event and opening a popup through SceneManager.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The settings page. A row that leads to another screen is shown only when the game has that screen.</summary>
public sealed class SettingSceneMerge : SettingsPanel
{
    private const string Place = "setting";

    public Node FacebookButton = null!;
    public Node removeAds = null!;
    public UiText priceAdsRemove = null!;
    public Node removeAdsActive = null!;
    public Node noCharge = null!;
    public Node vipPassOb = null!;
    public UiText vipLabel = null!;
    public Node itemCross = null!;
    public Node syncAudioObj = null!;
    public Node perfectLineSetting = null!;

    /// <summary>For parents: the PIN that guards the way out of kid mode.</summary>
    public Node kidPin = null!;

    // These three stay hidden unless a layout switches them on afterwards.
    public Node permissionBtn = null!;
    public Node TermOfUserGo = null!;
    public Node PrivatePolicesGo = null!;

    /// <summary>
    /// The location found on enabling, kept so that OnDisable can restore it.
    /// </summary>
    private SceneLocationForAnalytics _lastScreen;

    /// <summary>Raised by <see cref="CloseScene"/>; the older home screen leaves the settings on it.</summary>
    public Signal SettingBack { get; } = new();

    /// <summary>The test that the testers' toggle pair changes.</summary>
    public AbTestModel? model { get; set; }

    /// <summary>For testers: the next start is a first one, with the present configuration.</summary>
    public static void ClearApply()
    {
        // Every stored preference goes, the music switch and the forced tutorial flag included.
        Prefs.DeleteAll();
        GM_ABTest.SetManual(true);
        World.Quit();
    }

    /// <summary>
    /// A negative option hides the row; zero already shows it.
    /// </summary>
    public override void OnCreate() =>
        syncAudioObj.Active = AbtestController.Instance.GetOptionAb(ABName.AB_SYNC_MUSIC) >= 0;

    /// <summary>
    /// The base call fills the shared toggles and attaches their handlers. The former location has
    /// to be read before it is overwritten, or OnDisable would have nothing to return to.
    /// </summary>
    public override void OnEnable()
    {
        base.OnEnable();
        _lastScreen = SceneManager.Instance.SceneLocation;
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.setting;
        ScenePopupTracking.StoreCurrentPopup("settings");
        foreach (var type in new[] { MessageBusType.LogedintoServer, MessageBusType.LogedOutServer, MessageBusType.LanguageChanged })
            this.Listen(type, ShowLogin);
        this.Listen(MessageBusType.PurchaseRemoveAdsFailed, ShowAdsRemoved);
        this.Listen(MessageBusType.ProductPurchased, ShowAdsRemoved);
        this.Listen(MessageBusType.OnCompletedRestoreApple, ShowAdsRemoved);

        itemCross.Active = GlobalService.Instance.crossPM.GetNewDataCross().Count > 0;
        ShowLogin();
        ShowAdsRemoved();
        priceAdsRemove.Text = IAPManager.Instance.GetCurrentPriceItem(IAPManager.RemoveAdsPackage);
        // Hidden again on each enabling, so a layout that wants one of these rows must switch it
        // on after this call.
        foreach (var row in new[] { permissionBtn, TermOfUserGo, PrivatePolicesGo }) row.Active = false;
        // The event outlives the page. Without the removal on disabling, each reopening would add
        // a handler and one chosen PIN would be passed on several times.
        DevicePasscode.onEvaluatePolicyFinished += OnPinChosen;
        UntilDisabled(() => DevicePasscode.onEvaluatePolicyFinished -= OnPinChosen);
        perfectLineSetting.Active = ABTestManager.Instance.IsABPerfectLineOptimization;
        removeAds.Active = vipPassOb.Active = Remote.defaultConfig.enableIAPChina;
        // The second handler for this message: ShowAdsRemoved updates the ad rows, this one the
        // VIP label and the kid PIN row.
        this.Listen(MessageBusType.ProductPurchased, ShowMembership);
        ShowMembership();

        void ShowMembership()
        {
            vipLabel.Key = PlayerDataService.Instance.GetVipPass() ? "vip.benefits" : "679";
            kidPin.Active = PlayerDataService.Instance.IsBoughtKidMode;
        }
    }

    /// <summary>
    /// The popup entry is removed in any case. Once the world no longer runs, the location and the
    /// music switch are left alone; OnSoundChange has already stored each change of the switch.
    /// </summary>
    public override void OnDisable()
    {
        ScenePopupTracking.RemoveCurrentPopup("settings");
        if (!World.IsRunning) return;
        // A song that was started from here has set its own location already.
        if (SceneManager.Instance.SceneLocation == SceneLocationForAnalytics.setting) SceneManager.Instance.SceneLocation = _lastScreen;
        StoreMusic();
    }

    public override void OnSoundChange()
    {
        base.OnSoundChange();
        AnalyticsHelper.LogEventWithAccummulatedUpdate("music_setting_click", new() { ["sound"] = sound.IsOn ? "on" : "off" });
    }

    /// <summary>
    /// The base call comes first because it may switch the toggle back off, when the configured
    /// haptic type is None. The event then reports the state that took effect, not the tap.
    /// </summary>
    public override void OnHapticChange()
    {
        base.OnHapticChange();
        AnalyticsHelper.LogEventWithAccummulatedUpdate("haptic_setting_click", new() { ["haptic"] = haptic.IsOn ? "on" : "off" });
    }

    /// <summary>
    /// Takes the id from the first song of the general table and looks it up in the tutorial's
    /// table. If that has no such song, the general record is played; if there is no first song at
    /// all, only an error is logged.
    /// </summary>
    [Bindable]
    public void OnTutorialClicked()
    {
        AnalyticsHelper.LogNormalAnalytic("tutorial_setting_click");
        if (FirstSong is not { } first)
        {
            LogMissingTutorialSong();
            return;
        }

        // Set before ReplayTutorial, which starts the song.
        GlobalService.Instance.CurrentSongPlayType = "tutorial_setting";
        ReplayTutorial(TutorialSongs?.GetSongDataItemById(first.id) ?? first, "tutorial_setting");
        Prefs.SetInt(GameConsts.ForcedTutorialKey, 1);
    }

    [Bindable]
    public void OnChooseLanuageClicked() => OpenPopup(Scenes.ChooseLanguagePopUp, "language_setting_show");

    [Bindable]
    public void OnFeedbackButtonClicked() => OpenPopup(Scenes.FeedbackPopup, "feedback_click", FeedbackDataModel.ForFeedback());

    /// <summary>
    /// Shares its popup with the feedback row; the data passed along tells the two apart. No event
    /// is logged here.
    /// </summary>
    [Bindable]
    public void OnRequestButtonClicked() => SceneManager.Instance.OpenPopup(Scenes.FeedbackPopup, FeedbackDataModel.ForSongRequest());

    [Bindable]
    public void OnClickMoreGames() => OpenPopup(Scenes.CrossPromotionPopup, "cross_promotion_show");

    [Bindable]
    public void OnClickThankPopUp() => SceneManager.Instance.OpenPopup(Scenes.ThanksPopUp);

    [Bindable]
    public void OnClickSpeicalThankPopup() => OpenPopup(Scenes.SpecialThankPopup, "special_thanks_popup_show");

    [Bindable]
    public void OnAboutZelltone() => OpenPopup(Scenes.MessagePopup, "about_zel_popup_show", new MessagePopupData
    {
        type = MessagePopupType.Ok,
        title = Localization.GetOr("1043", "About Zelltone"),
        content = Localization.GetOr("1042", "We are a small team that loves music and makes games of it."),
    });

    /// <summary>
    /// Opens the shop at the no-ads item; the second call only logs that opening.
    /// </summary>
    [Bindable]
    public void OnNoAdsClicked()
    {
        SceneManager.Instance.OpenPopup(Scenes.ShopPopup, ShopItemType.NoAds);
        BuyRemoveAdsItem();
    }

    /// <summary>
    /// Buys nothing, in spite of its name: it logs that the shop was opened from the settings.
    /// </summary>
    [Bindable]
    public void BuyRemoveAdsItem() => AnalyticsHelper.LogOpenShopPopup(Place);

    /// <summary>
    /// A VIP player sees the benefits, anyone else the offer.
    /// </summary>
    [Bindable]
    public void OnVipClicked()
    {
        if (PlayerDataService.Instance.GetVipPass()) VipSubcriptionCtrl.ShowBenefits();
        else VipSubcriptionCtrl.OpenVipSubPopup(Place, Place);
    }

    /// <summary>
    /// Only logs the tap; the login does not start here.
    /// </summary>
    [Bindable]
    public void LogFbClicked() => AnalyticsHelper.LogFBLoginClick(Place);

    [Bindable]
    public void LikeFanpage()
    {
        AnalyticsHelper.LogNormalAnalytic("fb_like_click");
        Device.OpenUrl(Remote.FAN_PAGE_URL);
    }

    [Bindable]
    public void OnTermOfUserClicked() => Device.OpenUrl(Remote.termsOfUserLinkIOS);

    [Bindable]
    public void OnPrivatePolicesClicked() => Device.OpenUrl(Remote.privatePolicesIOS);

    [Bindable]
    public void OnPerfectAreaSetting() => SceneManager.Instance.OpenScreen(Scenes.PerfectAreaSettingPopup);

    [Bindable]
    public void OnKidPinClicked() => DevicePasscode.ChoosePin();

    [Bindable]
    public void OnSyncMusicClicked() => SceneManager.Instance.OpenPopup(Scenes.SyncMusicPopup);

    /// <summary>
    /// The callback runs later, when the row may be gone, hence the check that it is alive. The row
    /// stays only while the permission is not granted.
    /// </summary>
    [Bindable]
    public void OnPermissionBtnClicked() =>
        SceneManager.Instance.OpenPopup(Scenes.ComfimPermission, () => { permissionBtn.IfAlive()?.Active = !RuntimePermission.IsGranted; });

    /// <summary>
    /// Compares with the names of the enum's members, so renaming one there changes what is
    /// accepted here. Any other result leaves the row as it is.
    /// </summary>
    public void onCompletedRequest(string result)
    {
        if (result is nameof(ResultCodePermission.PERMISSION_ACTIVE_ALL) or nameof(ResultCodePermission.USER_REPOSNE_YES))
            permissionBtn.Active = false;
    }

    /// <summary>
    /// Switching one toggle of the pair on switches the other off, and only the one that is on
    /// counts: "On" gives 2, any other name 1. Without a model nothing is stored.
    /// </summary>
    public void OnQuickAmazonChange(UiToggle toggle)
    {
        if (toggle.IsOn) model?.focusOp = toggle.Name == "On" ? 2 : 1;
    }

    /// <summary>
    /// Hides nothing itself; that is left to whoever listens to SettingBack.
    /// </summary>
    [Bindable]
    public void CloseScene() => SettingBack.Raise();

    private static void OnPinChosen(string result) => KidModeController.AcceptPasscode(result, KidModeEventTracking.Location.profile);

    private static void OpenPopup(Scenes popup, string eventName, object? data = null)
    {
        AnalyticsHelper.LogNormalAnalytic(eventName);
        SceneManager.Instance.OpenPopup(popup, data);
    }

    /// <summary>
    /// Needs both: a login that is possible and a player who has not logged in with it yet.
    /// </summary>
    private void ShowLogin() => FacebookButton.Active = FacebookManager.CanLogin && !PlayerDataService.Instance.IsLoginedFacebook();

    /// <summary>
    /// The owned mark and the offer exclude each other: after the purchase the mark shows, before
    /// it the price and noCharge do.
    /// </summary>
    private void ShowAdsRemoved()
    {
        var isRemoved = PlayerDataService.Instance.GetRemoveAds();
        removeAdsActive.Active = isRemoved;
        priceAdsRemove.Node.Active = !isRemoved;
        noCharge.Active = !isRemoved;
    }
}
