using Starlume.Engine;

namespace Starlume;

public sealed class ConfigAdsPhase1
{
    public float ironsrcRetryDelay = 1f;
    public float oguryRetryDelay = 30f;
}

public sealed class AdsPopUpModel
{
    public string? message;
    public string? imageUrl;
    public string? linkUrl;
}

/// <summary>The ad layer's remote settings: how many ads are kept loaded, and the networks asked in each country.</summary>
public sealed class ZelAdsV2Config
{
    public int maxCache = 3;
    public int minCache = 1;
    public int doubleAdsRate;
    public float scheduleCheckExpire = 1f; // seconds
    public bool allowInGameAdsRequest;
    public AdsInstanceRegionConfig[] interQueue = [new()];
    public AdsInstanceRegionConfig[] rewardQueue = [new()];
    public AdsInstanceRegionConfig[] bannerQueue = [new()];
    public AdsNetworkConfig[] adNetworks =
    [
        new()
        {
            id = AdsNetworkConfig.Mediation,
            serviceKeyAndroid = Deployment.MediationKeyAndroid,
            serviceKeyIOS = Deployment.MediationKeyIOS,
        },
    ];
    public bool enableBanner;
}

/// <summary>The ad networks, in order, for a group of countries.</summary>
public sealed class AdsInstanceRegionConfig
{
    public const string DefaultCountry = "default";

    public string[] countries = [DefaultCountry];
    public string[] android = [AdsNetworkConfig.Mediation];
    public string[] ios = [AdsNetworkConfig.Mediation];

    public string[] GetAdsInstance() => android;
}

/// <summary>How one ad network is started and asked; the numbers are seconds.</summary>
public sealed class AdsNetworkConfig
{
    public const string Mediation = "ironsrc";

    public string? id;
    public string? serviceKeyAndroid;
    public string? serviceKeyIOS;
    public string? interPlacement;
    public float initDelay;
    public float retryDelay;
    public float retryResetDelay;
    public float requestInterval;
}

/// <summary>The game's own ads for the native ad slot.</summary>
public sealed class NativeAdConfig
{
    public CrossPromotionModel? crossdefault;
    public CrossPromotionModel? currentcross;
    public List<CrossPromotionModel>? data;

    public CrossPromotionModel? FindCross(string crossname) => data?.Find(record => record.crossname == crossname);

    public void InitWithPlatform() => data?.RemoveAll(record => !record.enableinandroid);

    /// <summary>Marks the current record as used and draws one that was not, or else the default.</summary>
    public void ResetAndRandomNewCross()
    {
        if (currentcross == null)
        {
            InitWithPlatform();
        }
        else if (data is { Count: > 0 } && currentcross.crossname is { Length: > 0 } used)
        {
            Prefs.SetInt(used, 1);
            Prefs.Save();
        }

        data?.RemoveAll(record => Prefs.GetInt(record.crossname ?? "", -1) != -1);
        currentcross = data is { Count: > 0 } ? Rand.Pick(data) : crossdefault;
    }
}

public sealed class CrossPromotionModel
{
    public string? crossname;
    public string? title;
    public string? textbtn;
    public string? subtitle;
    public string? socialcontext;
    public bool enableinandroid;
    public bool enableinios;
    public string? iconURL;
    public string? appstoreURL;
    public string? googleplayURL;
}

/// <summary>When a promotion video stands in for an ad: chances in percent, times in seconds.</summary>
public sealed class PromoteAdsConfig
{
    public bool enable;
    public float reward;
    public float rewardTime = 15f;
    public float interstitial;
    public float interstitialTime = 5f;
    public string videoName = "video_2";
}

public sealed class IDFAConfig
{
    public BoolConfigByVersion enable = new();
    public int idfaPopupShowTimes;
    public int rewardSongToShowPopup = -1;
    public string notAllowTrackingSongUrl = "";
}
