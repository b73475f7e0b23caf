using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Our own small ad network, in the place of a mediation SDK. Its ads are cards for the game's own songs, nothing leaves the
/// machine, and callbacks arrive on the main thread. <see cref="HouseAds"/> holds its settings.
/// </summary>
public sealed class HouseAdSdk : MonoSingleton<HouseAdSdk>
{
    public event Action? InitCompleted;
    public event Action<AdImpression?>? ImpressionReady;

    public HouseAdUnit Interstitial { get; } = new(AdKind.Interstitial);
    public HouseAdUnit Rewarded { get; } = new(AdKind.Rewarded);
    public HouseAdUnit Banner { get; } = new(AdKind.Banner);
    public bool IsBannerShown { get; private set; }
    public (AdBannerSize Size, AdBannerPosition Position)? RequestedBanner { get; private set; }
    public bool IsPaused { get; set; }

    // What a real network would target its ads by. Ours only keeps it.
    public bool HasConsent { get; set; }
    public string UserId { get; set; } = "";
    public string AppKey { get; private set; } = "";
    public AdSegment? Segment { get; set; }

    public static void SetMetaData(string key, string value) => AdLog.Info($"Metadata {key}: {value}");

    public static void StartAdQuality(bool hasConsent) => AdLog.Info($"Ad quality checks start, consent {hasConsent}");

    /// <summary>From here on the SDK keeps a rewarded video loaded by itself.</summary>
    public void Init(string? appKey)
    {
        AppKey = appKey ?? "";
        After(0, () =>
        {
            InitCompleted?.Invoke();
            Rewarded.Load();
        });
    }

    /// <summary>Checks that the card and a song to advertise are there.</summary>
    public static void ValidateIntegration() =>
        AdLog.Info($"Integration: card {Template.TryFind(AdCard.TemplateName) != null}, songs {AdCard.Songs().Count}");

    /// <summary>The test suite is the fill-rate readout, beside the rows of the testers' panel.</summary>
    public static void LaunchTestSuite() => AdsV2_FillRate.IsShown = true;

    public void LoadBanner(AdBannerSize size, AdBannerPosition position)
    {
        RequestedBanner = (size, position);
        Banner.Load();
    }

    public void DisplayBanner(bool isShown)
    {
        if (IsBannerShown == isShown) return;
        IsBannerShown = isShown;
        if (isShown) CountImpression(Banner.Info);
    }

    internal void CountImpression(AdInfo ad) => ImpressionReady?.Invoke(new(ad, HouseAds.Revenue > 0 ? HouseAds.Revenue : null));

    internal void After(float seconds, Action action) => Tween.Call(this, seconds, action).RealTime();
}
