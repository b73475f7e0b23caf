using Starlume.Engine;

namespace Starlume;

/// <summary>Starts the ad core with the configured queues of the player's country, and holds the banner switch, which is off.</summary>
public sealed partial class AdsHelperV2 : MonoSingleton<AdsHelperV2>
{
    public const string DAY_DIFF_AD_OPEN_APP = "DAY_DIFF_AD_OPEN_APP";

    /// <summary>The testers' preference that switches banners on from the next start; nothing else does.</summary>
    public const string TestBannersKey = "gm_banner_ads";

    public static event Action<bool>? OnEnableBannerChanged;

    public static bool enableBanner { get; set; }
    public static bool EnableBanner => enableBanner;
    public static bool IsActiveBannerAds => Prefs.GetInt(TestBannersKey) == 1 && !isVip && !isRemovedAds;
    public static bool isVip { get; private set; }
    public static bool isRemovedAds { get; private set; }
    public static ZelAdsV2Config? adsConfig { get; private set; }

    /// <summary>The address of the picture that fills an empty banner.</summary>
    public static string? urlBannerAds { get; set; }

    /// <summary>Starts the core, or refreshes its queues when it runs already.</summary>
    public static void Init()
    {
        StartCore(GetAdsConfig(refresh: true));
        CheckRemoveAds();
        SetBanner(IsActiveBannerAds);
        _ = AdHelper.AdsIntervalOption;
        HouseAdSdk.SetMetaData("privacy.mode", "mixed");
        HouseAdSdk.SetMetaData("user.nonbehavioral", "false");
        if (IsAppOpenSwitchOn) StartAppOpenAds(GeoLocationManager.Instance.GetCountryCode());
    }

    public static void InitWithoutChecking()
    {
        StartCore(GetAdsConfig(refresh: false));
        ReadOwnership();
        SetBanner(IsActiveBannerAds);
        if (enableBanner) AdsStart.EnsureCore().Banner_Request();
    }

    public static ZelAdsV2Config GetAdsConfig(bool refresh)
    {
        if (adsConfig != null && !refresh) return adsConfig;
        adsConfig = ConfigManager.Instance.configsFrb.adsConfig;
        var tests = AbtestController.Instance;
        if (tests.GetOptionAb(ABName.AB_ADS_CONFIG) != -1
            && JsonMapper.General.TryRead(tests.GetDataOptionAb(ABName.AB_ADS_CONFIG), out ZelAdsV2Config? option, out _))
        {
            adsConfig.interQueue = option.interQueue;
            adsConfig.rewardQueue = option.rewardQueue;
        }

        return adsConfig;
    }

    /// <summary>Returns whether the player is a member or has removed ads, and then switches the banner off.</summary>
    public static bool CheckRemoveAds()
    {
        ReadOwnership();
        if (!isVip && !isRemovedAds) return false;
        SetBanner(false);
        return true;
    }

    /// <summary>No ad is loaded during a song.</summary>
    public static bool CanRequestAds() => SceneManager.Instance.CurrentScene is not (Scenes.GamePlay or Scenes.GamePlayOnline);

    public static bool CheckShowBanner(string location)
    {
        AdLog.Info("CheckShowBanner called : " + location);
        // No banner lies over a running game.
        return enableBanner && location != "gameplayall";
    }

    /// <summary>Has no effect while banners are off.</summary>
    public static void ShowBanner(string from, string location, bool force)
    {
        if (force && enableBanner) AdsV2.Api.IfAlive()?.Banner_Show();
    }

    public static void HideBanner(bool force = false)
    {
        if (force) AdsV2.Api.IfAlive()?.Banner_Hide();
    }

    /// <summary>The first entry that names the country, else the last default one, else nothing.</summary>
    public static string[] QueueFor(AdsInstanceRegionConfig[]? entries, string country)
    {
        var code = country.ToUpperInvariant();
        AdLog.Info("AdsV2 - Country: " + code);
        var entry = entries?.FirstOrDefault(one => one.countries?.Contains(code) == true)
            ?? entries?.LastOrDefault(static one => one.countries?.Contains(AdsInstanceRegionConfig.DefaultCountry) == true);
        return entry?.GetAdsInstance() ?? [];
    }

    public override void OnEnable()
    {
        // A day pass and a profile from the cloud end the ads without a purchase.
        this.Listen(MessageBusType.ProductPurchased, static () => CheckRemoveAds());
        this.Listen(MessageBusType.PlayerDataSyncFinished, static () => CheckRemoveAds());
        DayPass.Follow(this, static () => CheckRemoveAds());
    }

    private static void StartCore(ZelAdsV2Config remote)
    {
        // The component follows the purchases.
        _ = Instance;
        var country = GeoLocationManager.Instance.GetCountryCode();
        var config = new AdsV2Config
        {
            adNetworkConfigs = remote.adNetworks ?? [],
            scheduleCheckExpire = remote.scheduleCheckExpire,
            maxCache = remote.maxCache,
            minCache = remote.minCache,
            doubleAdsRate = remote.doubleAdsRate,
            ignoreRequestValidator = remote.allowInGameAdsRequest,
            interQueue = QueueFor(remote.interQueue, country),
            rewardQueue = QueueFor(remote.rewardQueue, country),
            bannerQueue = QueueFor(remote.bannerQueue, country),
        };
        if (TestedMediationKey() is { } key && config.GetConfig(AdsV2_IronSrc.ID) is { } mediation)
        {
            mediation.serviceKeyAndroid = key;
            mediation.serviceKeyIOS = key;
        }

        var core = AdsStart.EnsureCore();
        if (core.isInited)
        {
            core.RefreshAdsNetworks(config);
            return;
        }

        core.InitAdsNetworks(config);
        core.canRequestValidater = CanRequestAds;
    }

    /// <summary>The test's data is a list of "key#name", one for each option.</summary>
    private static string? TestedMediationKey() =>
        AbtestController.Instance.GetModelAb(ABName.AB_TEST_IRONSR_ID) is { focusOp: >= 0 } test
        && JsonMapper.General.TryRead(test.dataJsonStr, out List<string?>? entries, out _)
        && entries.ElementAtOrDefault(test.focusOp)?.Split('#') is [{ Length: > 0 } key, _, ..]
            ? key
            : null;

    private static void ReadOwnership()
    {
        var player = PlayerDataService.Instance;
        if (!player.IsInit()) return;
        isVip = player.GetVipPass();
        isRemovedAds = player.GetRemoveAds() || player.GetRemoveAdsNoLimmit();
    }

    private static void SetBanner(bool isOn)
    {
        enableBanner = isOn;
        OnEnableBannerChanged?.Invoke(isOn);
    }
}
