/*
 * Draws the player's profile panel and keeps it current while it is enabled. OnStart settles the
 * privacy button and hands the store models to the products. OnEnable subscribes to changes and
 * draws everything, with Refresh for the player's figures and ShowLanguage for the language row,
 * while OnFrame fits the friends panel to its active rows. ProfileTab is independent of the panel
 * and answers the same leaderboard message as the profile view when that view is not open.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The player's picture, name, level and totals, with the ways to change them (template "Profile/Panel").</summary>
public sealed class UserProfileUGUI : Component
{
    private const float FriendsTitleHeight = 54;
    private const float FriendRowHeight = 82;
    private const float PromptHeight = 96;

    /// <summary>Where the law asks for a way to change one's consent. Greece and Britain have two codes each.</summary>
    private static readonly string[] PrivacyCountries =
        "be bg cz dk de ee ie el es fr hr it cy lv lt lu hu mt nl at pl pt ro si sk fi se is no li ch uk gb gr".Split(' ');

    public UiImage avatar = null!;
    public UiImage countryFlag = null!;
    public UiText username = null!;
    public UiText level = null!;
    public UiText experience = null!;
    public UiImage levelBar = null!;
    public UiNumber stars = null!;
    public UiNumber crowns = null!;
    public UiText language = null!;
    public PictureView languageFlag = null!;
    public UiButton privacyButton = null!;
    public LeaderboardProfileUGUI friends = null!;
    public Node snow = null!;
    public Node storePanel = null!;
    public Node noStorePanel = null!;
    public List<IapProductUserProfile> products = [];
    public Node? songRewardItem;
    public Node? closeButton;
    public BecomeVipPopup? becomeVipPopup;

    private static GameConfigFirebase Remote => ConfigManager.Instance.configsFrb;
    /// <summary>
    /// Lower case to match PrivacyCountries. The invariant form matters: under Turkish rules "IT"
    /// would get a dotless i and no longer be found.
    /// </summary>
    private static string Country => GeoLocationManager.Instance.GetCountryCode().ToLowerInvariant();

    public override void OnStart()
    {
        privacyButton.Node.Active = PrivacyCountries.Contains(Country);
        InitIAP();
    }

    public override void OnEnable()
    {
        MessageBusType[] changes =
            [MessageBusType.LogedintoServer, MessageBusType.UserLevelChanged, MessageBusType.SetUserAvatar, MessageBusType.SetUsername];
        foreach (var type in changes) this.Listen(type, Refresh);
        this.Listen(MessageBusType.LanguageChanged, ShowLanguage);
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        // The scene and product are read when the failure arrives, not when the listener is added,
        // so they belong to the purchase that failed.
        this.Listen(MessageBusType.PurchaseFailed, static () =>
            IapProductUserProfile.LogEventIAP("sub_offer_cancel", IAPManager.fromSceneName, IAPManager.currentProductIdTracking));
        // Drawn on each enable, because changes made while the panel was off had no listener here.
        Refresh();
        ShowLanguage();
        foreach (var product in products) product.RefreshUI();
        songRewardItem.IfAlive()?.Active = RewardTile.IsOffered(RewardTileKind.Songs);
        friends.Node.Active = FacebookManager.CanLogin && SocialSdk.HasOthers;
        StartRoutine(AnalyticsHelper.WhenStaying(AnalyticsHelper.LogProfileEngagement));
        // A player who left during the welcome has seen it.
        becomeVipPopup.IfAlive()?.Node.Active = false;
    }

    public override void OnFrame()
    {
        // The title plus one height for each active row: three rows give 54 + 3 × 82 = 300.
        // Without friends data the result is dropped for the fixed height of the prompt. Doing
        // this on each frame means that no one has to announce a change of rows.
        var height = FriendsTitleHeight;
        foreach (var row in friends.listItem) height += row.Node.Active ? FriendRowHeight : 0;
        friends.Node.Need<UiLayoutItem>().Preferred = new(-1, friends.data.Active ? height : PromptHeight);
    }

    public void InitIAP()
    {
        string[] plans = [StorePackageString.VIP_WEEKLY, StorePackageString.VIP_MONTHLY];
        // Products and plans are paired by position, so the first in the list must be the weekly
        // tile and the second the monthly one. A product beyond the second gets no model here.
        foreach (var (product, plan) in products.Zip(plans)) product.InitData(IAPManager.Instance.GetItemIAPModel(plan));
    }

    [Bindable]
    public void OnEditProfileClicked() => SceneManager.Instance.OpenPopup(Scenes.EditUserProfilePopUp);

    [Bindable]
    public void OnEditAvatarClicked() => SceneManager.Instance.OpenPopup(Scenes.EditAvatarPopUp);

    [Bindable]
    public void OnShowPopupRating() => SceneManager.Instance.OpenPopup(Scenes.RateMessagePopup);

    [Bindable]
    public void OnChooseLanguageClicked() => SceneManager.Instance.OpenPopup(Scenes.ChooseLanguagePopUp);

    [Bindable]
    public void OnCloseUserProfile() => MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.HOME));

    [Bindable]
    public void OnEditPrivacyOptions()
    {
        // Disabled until the form calls back, so a second click cannot ask for another form. The
        // button may be gone by then, hence the check in the callback.
        privacyButton.Interactable = false;
        CMPWrapper.Instance.ShowPrivacyOptionsForm(_ => privacyButton.IfAlive()?.Interactable = true);
    }

    /// <summary>
    /// A missing sprite hides the whole node, so no empty image is left in the layout.
    /// </summary>
    private static void ShowOrHide(UiImage image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.Node.Active = sprite.Alive();
    }

    private void Refresh()
    {
        snow.Active = Remote.showXmasHat2;
        var player = PlayerDataService.Instance;
        var profile = player.GetPlayerData();
        username.Text = profile.username;
        // Read once, so the level, the numbers and the bar below agree with each other.
        var progress = LevelProgress.Now;
        level.SetKey("ui.level_number", progress.Level);
        // There is nothing to gain on the last level.
        experience.Node.Active = progress.Needed > 0;
        experience.SetKey("result.xp_goal", progress.Done, progress.Needed);
        levelBar.FillAmount = progress.Share;
        stars.Value = profile.GetTotalStar();
        crowns.Value = profile.GetTotalCrown();
        ShowOrHide(countryFlag, ResourcesManager.Instance.GetCountryFlag(Country));
        ShowOrHide(avatar, player.CurrentAvatarSprite);
        storePanel.Active = Remote.enableIAP;
        noStorePanel.Active = !Remote.enableIAP;
        closeButton.IfAlive()?.Active = player.IsHideBottomBar();
    }

    private void ShowLanguage()
    {
        var name = Localization.Language;
        language.Text = ChooseLanguagePopUp.NameOf(name);
        // The shipped flag stands in until the configured one is there.
        var isHindi = name.Equals("hindi", StringComparison.OrdinalIgnoreCase);
        // Hindi is recognised in any letter case and looked up in lower case, while other names
        // are used as they are. It also passes null to Show below, so it keeps the shipped flag
        // whatever is configured.
        languageFlag.defaultSprite = ResourcesManager.Instance.GetLanguageFlag(isHindi ? "hindi" : name);
        // An entry counts only if it splits at "#" into exactly two parts, the language name and
        // the picture's address. The name must match in letter case too. With no match the address
        // is null and the shipped flag stays.
        var entry = ConfigManager.Instance.configs.localizeConfig.Select(text => text.Split('#')).FirstOrDefault(
            parts => parts.Length == 2 && parts[0] == name);
        languageFlag.Show(isHindi ? null : entry?[1]);
    }

    private void OnProductPurchased(Message message)
    {
        // The paying mark and the welcome need both an active subscription purchase and a message
        // whose id is a subscription product. Other purchases only refresh the tiles below.
        if (PlayerDataService.Instance.IsVipSubcriptionPurchase && message.data is string id && IAPManager.CheckProductSub(id))
        {
            SegmentationForIRS.SavePlayerPref(SegmentationForIRS.IS_PAYING, "1");
            SegmentationForIRS.SetPayingInfo();
            if (Remote.interactiveOnboarding.showWelcomingVip) becomeVipPopup.IfAlive()?.ShowPopup(null);
        }

        foreach (var product in products) product.RefreshUI();
    }
}

/// <summary>The home's profile tab. It opens the friends' board for the panel in it, unless the profile view does.</summary>
public sealed class ProfileTab : Component
{
    public override void OnEnable() => this.Listen(MessageBusType.ProfileLeaderboardOpen, static () =>
    {
        // An open profile view answers this message itself, so opening the board here too would
        // ask for it twice.
        if (SceneTree.Find<ProfilerUserPopup>() is not { IsOpen: true }) SceneManager.Instance.OpenPopup(Scenes.LeaderboardPopup);
    });

    [Bindable]
    public void OpenBattleAvatars() => ProfilerUserPopup.OpenBattleAvatars();
}
