/*
 * Loads up to one ad of each kind and shows one on request or when the window returns from a
 * pause. ShowAppOpenAd first tries a hand-over: it announces ShowProgressionFS and waits for an
 * INTER_SHOW event or the timeout. Otherwise it tries the image ad, if the configuration prefers
 * it, and then the app-open ad. isAdsShowing blocks further requests on both paths, so each path
 * must clear it: End for an own ad, EndHandOver for a hand-over. An ad that closes or fails to
 * show is replaced by a new load.
 */
using System.Collections;
using System.Globalization;
using Starlume.Engine;
using static Starlume.AdsOpenEvents;

namespace Starlume;

/// <summary>
/// Shows a full-screen ad at the launch and when the minimised window comes back. After a long absence it can hand over to the
/// progression ad of the home or the result instead. <see cref="AdsHelperV2"/> decides when an ad is allowed.
/// </summary>
public sealed class AppOpenAdController : SingletonMono<AppOpenAdController>
{
    public const string AD_NAME = HouseAds.Name;

    /// <summary>
    /// The spelling is part of the stored preference; changing it would restart the day count of
    /// existing players.
    /// </summary>
    private const string FirstLoginKey = "FIST_TIME_LOGIN";
    private const string OpenAdTestUnitId = "starlume/app_open_test";
    private const string OpenAdUnitId = "starlume/app_open";
    private const string ImageUnitId = "starlume/image_interstitial";

    /// <summary>After this long, a hand-over that no screen has answered stops blocking other ads.</summary>
    private const float HandOverSeconds = 30;

    /// <summary>
    /// An ad stays here while it is shown and afterwards, until Load removes and destroys it.
    /// </summary>
    private readonly Dictionary<OpenAppAdType, HouseOpenAd> _loaded = [];
    /// <summary>
    /// Kinds with a request under way, so that a second Load of the same kind does nothing.
    /// </summary>
    private readonly HashSet<OpenAppAdType> _loading = [];
    private Routine? _handOver;

    /// <summary>
    /// Read when an app-open ad is requested; an ad already loaded is not affected, nor is the
    /// image ad.
    /// </summary>
    public bool isTestMode { get; set; }
    public string countryCode { get; private set; } = "";
    /// <summary>
    /// Also true during a hand-over, when this class shows no ad itself.
    /// </summary>
    public bool isAdsShowing { get; private set; }

    /// <summary>The window was minimised during a full-screen ad of the core.</summary>
    public bool bIsBackgroundWhenShowingAds { get; private set; }

    /// <summary>A hand-over waits for its outcome.</summary>
    public bool willClaimForegroundFS { get; private set; }

    /// <summary>
    /// Stays at DateTime.MinValue until an ad closes, which makes TimeDiffFromLastShow huge before
    /// the first one.
    /// </summary>
    public DateTime lastTimeShow { get; private set; }
    public DateTime timeBeginPause { get; private set; }

    /// <summary>
    /// Counts loaded ads even if they can no longer be shown; Ready is the stricter test.
    /// </summary>
    public bool IsAdAvailable => _loaded.Count > 0;
    public bool IsUs => countryCode.Equals("us", StringComparison.OrdinalIgnoreCase);
    public double TimeDiffFromLastShow => (Clock.Now - lastTimeShow).TotalSeconds;
    public double CountPauseTime => (Clock.Now - timeBeginPause).TotalSeconds;

    private static OpenAppAdModel? Config => ConfigManager.Instance.configsFrb.open_app_ad;
    private static bool PrefersImage => Config?.GetOpenAppAdType == OpenAppAdType.interstitial;

    public static void LogEvent(string name) => MainThread.Do(() => AnalyticsHelper.LogNormalAnalytic(name));

    /// <summary>
    /// The analytics events use the format for the unit name and the placement too; the placement
    /// argument goes only to the attribution service.
    /// </summary>
    public static void LogAdImpression(AdValue value, string format, string placement) => MainThread.Do(() =>
    {
        // Micros are millionths of the currency unit: 2500 micros are 0.0025.
        var revenue = value.Micros / 1e6;
        var attributionId = AnalyticsHelper.GetAppsFlyerId();
        SdkParameter[] parameters =
        [
            new("appsflyerid", attributionId), new("ad_unit_name", format), new("ad_platform", AD_NAME), new("ad_format", format),
            new("currency", value.CurrencyCode), new("value", revenue), new("ad_placement", format),
        ];
        AnalyticsSdk.LogEvent(EVENT_ADOPEN_IMPRESSION, parameters);
        AnalyticsSdk.LogEvent(EVENT_ADOPEN_IMPRESSION_ZEL, parameters);
        var texts = new Dictionary<string, string>
        {
            ["appsflyerid"] = attributionId,
            ["zel_device_id"] = Prefs.GetString(GameConsts.ZelDeviceIdKey),
            ["monetizationNetwork"] = AD_NAME,
            ["mediationNetwork"] = AD_NAME.ToLowerInvariant(),
            ["eventRevenue"] = revenue.ToString(CultureInfo.InvariantCulture),
            ["revenueCurrency"] = value.CurrencyCode,
            ["ad_placement"] = placement,
            ["ad_unit_name"] = placement,
        };
        AttributionSdk.LogAdRevenue("monetizationNetworkEx", texts["mediationNetwork"], value.CurrencyCode, revenue, texts);
        AttributionSdk.SendEvent(EVENT_ADOPEN_IMPRESSION, texts);
    });

    public override void OnCreate()
    {
        Node.Keep();
        AdsV2.eventHook += HandleEvent;
        // The hook is static and would otherwise keep calling a destroyed controller.
        UntilDestroyed(() => AdsV2.eventHook -= HandleEvent);
    }

    public override void OnAppPause(bool paused)
    {
        if (paused)
        {
            timeBeginPause = Clock.Now;
            // Taken at the moment of the pause, because the ad may be gone when the window
            // returns.
            bIsBackgroundWhenShowingAds = AdsV2.IsShowing;
            return;
        }

        MainThread.Do(() =>
        {
            if (AdsHelperV2.CanShowAppOpenAds()) ShowAppOpenAd(isFirst: false);
            // Cleared last, so that the check and the show above can still read it.
            bIsBackgroundWhenShowingAds = false;
        });
    }

    public void Init()
    {
        HouseOpenAd.Initialize(InitLoadAds);
        // Written only if no readable time is stored, so later starts keep the first date.
        if (ReadTime(FirstLoginKey) == null) StoreTime(FirstLoginKey, Clock.Now);
    }

    public void SetCountry(string code) => countryCode = code;

    /// <summary>Loads what is missing.</summary>
    public void InitLoadAds()
    {
        if (!AdsHelperV2.IsAppOpenSwitchOn) return;
        if (Ready(OpenAppAdType.app_open_ad) == null) LoadAppOpenAd();
        if (PrefersImage && Ready(OpenAppAdType.interstitial) == null) LoadInterstitialAd();
    }

    public void LoadAppOpenAd() => Load(OpenAppAdType.app_open_ad);

    public void LoadInterstitialAd() => Load(OpenAppAdType.interstitial);

    public void ShowAppOpenAd(bool isFirst)
    {
        if (isAdsShowing) return;
        if (CanShowForegroundFS(isFirst))
        {
            // The flags and the timeout are set before the announcement, so that an answer raised
            // during it finds a hand-over to end.
            willClaimForegroundFS = true;
            isAdsShowing = true;
            AdLog.Info("Show Foreground FS");
            _handOver = StartRoutine(TimeOutHandOver());
            MessageBus.Annouce(new Message(MessageBusType.ShowProgressionFS));
            return;
        }

        AdLog.Info("Can not Foreground FS");
        if (PrefersImage && TryShow(OpenAppAdType.interstitial)) return;
        // With nothing to show, loading starts now so that a later request may find an ad.
        if (!TryShow(OpenAppAdType.app_open_ad)) InitLoadAds();
    }

    /// <summary>
    /// Days are full 24-hour spans: with a trigger day of 2, a first login at 18:00 on Monday
    /// allows it from 18:00 on Wednesday, and a negative setting counts as 0. A missing first login
    /// refuses. The pause must have lasted at least foregroundFSTriggerTime seconds, and the
    /// current scene must be the home or the result.
    /// </summary>
    public bool CanShowForegroundFS(bool isFirst) =>
        !isFirst && Config is { enableForegroundFS: true } config && PlayerDataService.Instance.isTutorialDone && !AdsV2.IsShowing
        && ReadTime(FirstLoginKey) is { } firstLogin && (Clock.Now - firstLogin).TotalDays >= Math.Max(0, config.foregroundFSTriggerDay)
        && CountPauseTime >= config.foregroundFSTriggerTime
        && SceneManager.Instance.CurrentScene is Scenes.MergeSceneUI_3 or Scenes.ResultUI;

    /// <summary>Null when the preference is missing or no local time in ticks.</summary>
    internal static DateTime? ReadTime(string key) =>
        long.TryParse(Prefs.GetString(key), CultureInfo.InvariantCulture, out var ticks) && ticks >= 0 && ticks <= DateTime.MaxValue.Ticks
            ? new DateTime(ticks) : null;

    internal static void StoreTime(string key, DateTime time) => Prefs.SetString(key, time.Ticks.ToString(CultureInfo.InvariantCulture));

    private HouseOpenAd? Ready(OpenAppAdType type) => _loaded.GetValueOrDefault(type) is { CanShowAd: true } ad ? ad : null;

    private bool TryShow(OpenAppAdType type)
    {
        if (Ready(type) is not { } ad)
        {
            LogEvent(For(type, EVENT_ADOPEN_SHOW_NOTREADY));
            return false;
        }

        // Set before Show, so that a failure reported during the call clears the flag instead of
        // being overwritten by it.
        isAdsShowing = true;
        ad.Show();
        return true;
    }

    private void Load(OpenAppAdType type)
    {
        if (!_loading.Add(type)) return;
        var isImage = type == OpenAppAdType.interstitial;
        if (_loaded.Remove(type, out var old)) old.Destroy();
        Trace("Loading the app open ad.");
        Log(EVENT_ADOPEN_REQUEST);
        HouseOpenAd.Load(isImage ? ImageUnitId : isTestMode ? OpenAdTestUnitId : OpenAdUnitId, ad =>
        {
            // Released on failure as well, or this kind could never be requested again. A failed
            // load is not retried here; the next InitLoadAds does that.
            _loading.Remove(type);
            if (ad == null)
            {
                Log(EVENT_ADOPEN_REQUEST_FAILED);
                return;
            }

            _loaded[type] = ad;
            ad.Paid += OnPaid;
            ad.Clicked += OnClicked;
            ad.Opened += () => Log(EVENT_ADOPEN_SHOW);
            ad.Closed += () => End(EVENT_ADOPEN_FINISH);
            ad.Closed += () => lastTimeShow = Clock.Now;
            ad.ShowFailed += () => End(EVENT_ADOPEN_SHOW_FAILED);
            Log(EVENT_ADOPEN_REQUEST_SUCCESS);
            Log(EVENT_ADOPEN_SHOW_READY);
        });

        void OnPaid(AdValue value)
        {
            Trace($"App open ad paid {value.Micros} {value.CurrencyCode}.");
            LogAdImpression(value, isImage ? "interstitial_image" : "open_app", isImage ? "app_open" : "open_ads");
        }

        void OnClicked()
        {
            Trace("App open ad was clicked.");
            Log(EVENT_ADOPEN_CLICK);
        }

        void End(string name)
        {
            // Removes and destroys the used ad and requests its successor.
            Load(type);
            isAdsShowing = false;
            Log(name);
        }

        void Log(string name) => LogEvent(For(type, name));

        void Trace(string line)
        {
            if (!isImage) AdLog.Info(line);
        }
    }

    private void HandleEvent(AdsEvent evt)
    {
        // Any of these outcomes answers the hand-over, including the INTER_SHOW_NOTREADY that
        // AdHelper raises for each full-screen request.
        if (evt.type is AdsEventType.INTER_SHOW_SUCCESS or AdsEventType.INTER_SHOW_FAILED or AdsEventType.INTER_SHOW_NOTREADY)
            EndHandOver();
    }

    private IEnumerator TimeOutHandOver()
    {
        yield return Wait.RealSeconds(HandOverSeconds);
        EndHandOver();
    }

    private void EndHandOver()
    {
        // Without a hand-over the event belongs to some other ad, and clearing isAdsShowing would
        // unblock requests while an own ad is open.
        if (!willClaimForegroundFS) return;
        willClaimForegroundFS = false;
        isAdsShowing = false;
        // A timer left running could cut a later hand-over short: answered at 5 s and followed by
        // a new one at 20 s, it would end that one at 30 s, after only 10.
        StopRoutine(_handOver);
    }
}
