/*
 * Runs the player's own view as four panels, with Show as the one place that switches their
 * canvases. OnSet reads the opening data, resets the panels and then may go on to the settings.
 * Messages about sync, login, purchases and language come back to ResetPanels, while buttons move
 * between panels or open further popups. _isSettingsOnly decides whether leaving the settings
 * leads to the profile or closes the view.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The player's own view: profile, settings, friends and a share preview, one at a time. It is opened with true to start on the
/// settings, or with <see cref="SettingsOnly"/>.
/// </summary>
public sealed class ProfilerUserPopup : StateView
{
    /// <summary>Data for a button that promises only the settings: leaving them closes the view.</summary>
    public const string SettingsOnly = "settings";

    /// <summary>
    /// The preference under this key counts the clicks on the fan page button, and ResetPanels
    /// compares it with the configured limit.
    /// </summary>
    internal const string FanPageKey = "LIKE_FANPAGE_SL3";

    public CanvasGroupController ProfileCanvas = null!;
    public CanvasGroupController SettingCanvas = null!;
    public CanvasGroupController LeaderboardCanvas = null!;
    public CanvasGroupController ShareCanvas = null!;
    public UserProfileUGUI userProfile = null!;
    public SettingSceneMerge settingScene = null!;
    public LeaderboardProfileUGUI leaderboard = null!;
    public SharePreview preview = null!;
    public UiText title = null!;
    public UiImage background = null!;
    public Node fanPageButton = null!;
    public Node vipPassTab = null!;
    public Node shopButton = null!;
    public Node syncButton = null!;

    private bool _isSettingsOnly;

    private enum Panel { Profile, Settings, Leaderboard, Share }

    /// <summary>
    /// Tells how the view was opened. It does not follow later moves between the panels.
    /// </summary>
    public bool showSetting { get; private set; }

    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;

    /// <summary>The player's battle avatars; the older profile has this button too.</summary>
    public static void OpenBattleAvatars()
    {
        AnalyticsHelper.LogNormalAnalytic("avt_change_click");
        SceneManager.Instance.OpenPopup(Scenes.BattleRankingSeasonAvatarPopup,
            PlayerDataService.Instance.GetPlayerData().BattleModeRanking.allAvatar);
    }

    public override void OnEnable()
    {
        ConfigManager.Instance.IsOpenUserProfile = true;
        // Each of these can change what the panels show. The reset also returns the player to the
        // starting panel, which is the profile, or the settings in settings-only mode.
        MessageBusType[] resets =
        [
            MessageBusType.FinishSyncLevelRanking, MessageBusType.FacebookLoginFailed, MessageBusType.ProductPurchased,
            MessageBusType.LanguageChanged,
        ];
        foreach (var type in resets) this.Listen(type, ResetPanels);
        // Updates just the tab, since a full reset would also take the player off the current
        // panel.
        DayPass.Follow(this, () => vipPassTab.Active = SellsMembership);
        this.Listen(MessageBusType.ProfileSettingClose, OnProfileSettingClose);
        this.Listen(MessageBusType.UserProfileClose, Close);
        this.Listen(MessageBusType.JumpToDiscovery, Close);
        this.Listen(MessageBusType.ProfileLeaderboardOpen, static () => SceneManager.Instance.OpenPopup(Scenes.LeaderboardPopup));
        this.Listen<IResultShareRequest>(MessageBusType.CallUserProfileShareFacebook, request =>
        {
            // The leaderboard that lies over this view shows its own shares.
            if (SceneTree.Find<LeaderboardPopup>() is { IsOpen: true }) return;
            // The preview gets its content before its panel is switched on.
            preview.Show(request);
            OnBtnShareFacebook();
        });
    }

    public override void OnDisable()
    {
        // Once the world has stopped running the flag is left as it is, and the config manager is
        // not touched.
        if (World.IsRunning) ConfigManager.Instance.IsOpenUserProfile = false;
    }

    public override void OnSet(object? data)
    {
        // Both kinds of data start on the settings, but only SettingsOnly makes closing them close
        // the view; after true, closing them leads to the profile.
        _isSettingsOnly = data is SettingsOnly;
        showSetting = _isSettingsOnly || data is true;
        // Has to come before the settings are shown: when the view is opened with true, the reset
        // switches to the profile and would undo that choice.
        ResetPanels();
        if (showSetting) Show(Panel.Settings);
        background.Node.Active = EventBackground.ShowOn(background);
    }

    public override void OnAfterShow()
    {
        if (SettingCanvas.Node.Active)
        {
            // The view's own name was put on top of it when the view opened.
            ScenePopupTracking.RemoveCurrentPopup("settings");
            ScenePopupTracking.StoreCurrentPopup("settings");
        }

        // Not earlier, or the transition would stutter.
        Garbage.Collect();
    }

    public override void OnAfterHide() => Garbage.Collect();

    public override void OnKeyBack()
    {
        if (SceneManager.Instance.GetIsLoadingShield()) return;
        // The share panel keeps the leaderboard canvas on, so the back key closes the view from
        // there as well. Only the last branch logs a return to the home.
        if (SettingCanvas.Node.Active) OnProfileSettingClose();
        else if (LeaderboardCanvas.Node.Active) Close();
        else OnBtnCloseClicked();
    }

    [Bindable]
    public void OnBtnCloseClicked()
    {
        Close();
        AnalyticsHelper.LogNormalAnalytic("profile_back_home");
    }

    [Bindable]
    public void OnBtnSettingClicked()
    {
        AnalyticsHelper.LogNormalAnalytic("setting_click");
        Show(Panel.Settings);
    }

    [Bindable]
    public void OnProfileSettingClose()
    {
        if (_isSettingsOnly) Close();
        else Show(Panel.Profile);
    }

    [Bindable]
    public void OnBtnLeaderboardClose() => Show(Panel.Profile);

    public void OnBtnShareFacebook() => Show(Panel.Share);

    [Bindable]
    public void OnBtnShareFacebookClose() => Show(Panel.Leaderboard);

    [Bindable]
    public void ShareFB()
    {
        // Sharing comes first, while the preview is still on show; the leaderboard then takes its
        // place.
        preview.ShareFB();
        OnBtnShareFacebookClose();
    }

    [Bindable]
    public void OnBtnLikeFanPage()
    {
        Prefs.SetInt(FanPageKey, Prefs.GetInt(FanPageKey) + 1);
        // Saved before the page opens, so the click is kept even if the game is ended while the
        // player is away. The reset below then reads the new count.
        Prefs.Save();
        Device.OpenUrl(Remote.FAN_PAGE_URL);
        ResetPanels();
        AnalyticsHelper.LogNormalAnalytic("fb_like_click");
    }

    [Bindable]
    public void OnBtnShopClicked() => SceneManager.Instance.OpenPopup(Scenes.ShopPopup, ShopItemType.VipPass);

    [Bindable]
    public void OnMusicSyncClicked() => SceneManager.Instance.OpenPopup(Scenes.SyncMusicPopup);

    [Bindable]
    public void OnBattleRankingSeasonAvatarPopup() => OpenBattleAvatars();

    [Bindable]
    public void LogFbClicked() => AnalyticsHelper.LogFBLoginClick("profile");

    private void ResetPanels()
    {
        Show(_isSettingsOnly ? Panel.Settings : Panel.Profile);
        // A player who never clicked counts as -1. With a limit of 0 the button therefore shows
        // until the first click, and with a limit of -1 it does not show even before that.
        fanPageButton.Active = Prefs.GetInt(FanPageKey, -1) < ConfigManager.Instance.configs.fanpageClick;
        // Checked after Show, which decides which canvases are on; a hidden board is not
        // refreshed.
        if (leaderboard.Node.ActiveInHierarchy) leaderboard.SetActive();
        vipPassTab.Active = SellsMembership;
        shopButton.Active = UseCurrencyWithConfig.IsRemoveCurrency;
        syncButton.Active = AbtestController.Instance.GetOptionAb(ABName.AB_SYNC_MUSIC) >= 0;
    }

    private static bool SellsMembership => Remote.defaultConfig.enableIAPChina && !PlayerDataService.Instance.GetVipPass();

    /// <summary>The settings put themselves on the popup tracking while their node is active.</summary>
    private void Show(Panel panel)
    {
        // Read before the switches below change the node. Only coming from another panel resets
        // the scroll position, so a repeated call for the settings leaves it alone.
        var entersSettings = panel == Panel.Settings && !SettingCanvas.Node.Active;
        ProfileCanvas.Switch(panel == Panel.Profile);
        SettingCanvas.Switch(panel == Panel.Settings);
        // The share preview lies over the leaderboard, so both canvases are on for it, and both
        // panels carry the friends title.
        LeaderboardCanvas.Switch(panel is Panel.Leaderboard or Panel.Share);
        ShareCanvas.Switch(panel == Panel.Share);
        title.Key = panel switch { Panel.Profile => "tab.profile", Panel.Settings => "settings.title", _ => "tab.friends" };
        if (entersSettings) settingScene.ResetContentScrollview();
        if (!SellsMembership) settingScene.vipPassOb.Active = false;
    }
}
