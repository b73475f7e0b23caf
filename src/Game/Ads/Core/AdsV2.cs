/*
 * Keeps the one live ad core, admits the adapters found on its node and passes their reports on to
 * subscribers. InitAdsNetworks has to run first: it creates the map that the lookups need and sets
 * up the request loop. After that OnFrame drives loading and watches a running show, while
 * adapters call HandleEvent, which completes the event's data, updates the show state and
 * publishes through TriggerHook.
 */
using Starlume.Engine;
using static Starlume.AdsEventType;

namespace Starlume;

/// <summary>
/// The network-neutral ad core. It owns the adapters on its node, keeps interstitials loaded, chooses who shows an ad, and
/// publishes everything that happens on <see cref="eventHook"/>. Screens do not call it; they ask <see cref="AdHelper"/>.
/// </summary>
public sealed partial class AdsV2 : Component, IAdsListener
{
    /// <summary>Everything that happens to ads. Subscribers are called at once, on the main thread.</summary>
    public static event Action<AdsEvent>? eventHook;

    public static AdsV2? Api { get; private set; }
    public static bool allowCacheAds { get; set; } = true;
    public static ABAdsConfig? adsConfigABTest { get; private set; }
    public static bool IsActiveABCheckAdsInterval => AbtestController.Instance.GetOptionAb(ABName.AB_CHECK_ADS_INTERVAL) >= 0;

    /// <summary>
    /// Only a parsed option is kept. While the option data is empty the result is null and the
    /// controller is asked again at the next access.
    /// </summary>
    public static ABAdsConfig? ABCheckAdsInterval => adsConfigABTest ??=
        string.IsNullOrEmpty(AbtestController.Instance.GetDataOptionAb(ABName.AB_CHECK_ADS_INTERVAL))
            ? null
            : AbtestController.Instance.ReadOption<ABAdsConfig>(ABName.AB_CHECK_ADS_INTERVAL);

    /// <summary>A full-screen ad is on the screen or being opened.</summary>
    public static bool IsShowing => Api.Alive() && Api.showingAds;

    public Dictionary<string, AdsNetworkBase>? adsNetworkMap { get; private set; }
    /// <summary>
    /// Tells that the map exists, not that any SDK has started; each adapter has its own isInited
    /// for that.
    /// </summary>
    public bool isInited => adsNetworkMap != null;
    public AdsV2Config config { get; private set; } = new();
    public string cachePlacementId { get; private set; } = "";
    /// <summary>
    /// Set by Begin before an adapter is asked to show, and cleared by FollowShow when the ad
    /// closes or fails. The request loop pauses while it is true.
    /// </summary>
    public bool showingAds { get; set; }

    internal static ABAdsConfig? PacingOverride => IsActiveABCheckAdsInterval ? ABCheckAdsInterval : null;

    public override void OnCreate()
    {
        if (Api.Alive())
        {
            // The first live instance stays in charge. Returning here keeps the second from
            // replacing Api or keeping its node.
            AdLog.Warn("AdsV2 instance already existed!");
            Destroy();
            return;
        }

        Api = this;
        Node.Keep();
    }

    public override void OnFrame()
    {
        RunRequestLoop();
        // A separate call, since RunRequestLoop returns early between passes while the silence of
        // a show has to be measured on each frame.
        WatchShow();
    }

    public List<string>? GetActiveAdsNetworks() => adsNetworkMap?.Keys.ToList();

    public AdsV2Config GetAdsV2Config() => config;

    public AdsNetworkBase? GetAdsNetwork(string? id)
    {
        if (adsNetworkMap != null) return id == null ? null : adsNetworkMap.GetValueOrDefault(id);
        AdLog.Warn("GetAdsNetwork - something wrong, adsNetwork map should not be null!");
        return null;
    }

    public void InitAdsNetworks(AdsV2Config config)
    {
        this.config = config;
        // The map must exist before Admit fills it, and the config must be in place before
        // StartRequestLoop reads its interval and target.
        adsNetworkMap = [];
        AdLog.Info("AdsV2 - Country: " + GeoLocationManager.Instance.GetCountryCode());
        Admit(config, isRefresh: false);
        StartRequestLoop();
    }

    /// <summary>Takes the queues of a new configuration and starts the adapters that it adds. Everything else stays.</summary>
    public void RefreshAdsNetworks(AdsV2Config config)
    {
        // Needs an earlier InitAdsNetworks, whose map Admit adds to. An adapter that has left the
        // queues stays in the map but is no longer chosen, because the choice walks the queues.
        // One already admitted keeps its old network config.
        this.config.interQueue = config.interQueue;
        this.config.rewardQueue = config.rewardQueue;
        this.config.bannerQueue = config.bannerQueue;
        Admit(config, isRefresh: true);
    }

    public void HandleEvent(AdsNetworkBase target, AdsEventType evt, object? data)
    {
        var record = new AdsEvent();
        var now = AdsNetworkBase.Now;
        switch (evt)
        {
            // The ranges here and below follow the order in which AdsEventType declares its
            // members, so moving or inserting a member can change which case it falls into.
            case INIT_START or BANNERADS_REQUEST or (>= BANNERADS_READY and <= BANNERADS_CLICK):
                break;
            case INIT_END:
                record.initDuration = now - target.startTimeInit;
                break;
            case INTER_LOAD_SUCCESS or INTER_LOAD_FAILED:
                // Pairs with the count in RequestOne, so an adapter has to report one result for
                // each accepted request. A request at 100 answered at 102.5 gives a responseTime
                // of 2.5.
                nAdsRequest--;
                record.responseTime = now - target.lastRequestTS;
                record.retryCount = target.retryCount;
                record.adSource = target.fullAdSource;
                break;
            case (>= INTER_OPEN and <= INTER_SHOW_FAILED) or INTER_CLICK or INTER_CLOSE:
                record.adSource = target.fullAdSource;
                break;
            case REWARD_ADS_REQUEST or REWARD_ADS_LOAD_SUCCESS or REWARD_ADS_LOAD_FAILED:
                record.responseTime = now - target.lastRequestRewardTS;
                record.adSource = target.videoAdSource;
                break;
            case >= REWARD_ADS_OPEN and <= REWARD_ADS_REWARD_RECEIVED:
                (record.adSource, record.videoAdId) = (target.videoAdSource, target.videoAdId);
                break;
            case BANNERADS_REQUEST_FAILED or BANNERADS_REQUEST_SUCCESS:
                record.responseTime = now - target.lastRequestBannerTS;
                break;
            default:
                // An event that no case lists ends here and reaches neither FollowShow nor the
                // subscribers, so a new type needs a case above.
                AdLog.Warn("Should never be here: Unhandled event - " + evt);
                return;
        }

        // The data test applies to all three events. A missing code, or one that is not an int,
        // becomes -1, and a missing text becomes empty.
        if (evt is INTER_SHOW_FAILED or REWARD_ADS_SHOW_FAILED or REWARD_ADS_CLOSE && data is Dictionary<string, object> failure)
        {
            record.errorCode = failure.GetValueOrDefault(AdFailure.Code) as int? ?? -1;
            record.errorMessage = failure.GetValueOrDefault(AdFailure.Description) as string ?? "";
        }

        // Runs before the hook, so a subscriber to a close or a failed show already finds
        // showingAds false and can start another show.
        FollowShow(evt);
        TriggerHook(evt, target.id, record);
        // Comes last and reads showingAds afresh, since a subscriber may have begun a show during
        // the hook. A fresh ad then serves an interstitial that is still pending.
        if (evt == INTER_LOAD_SUCCESS && !showingAds) Inter_RetryShowAds();
    }

    public void TriggerHook(AdsEventType type, string? adsNetworkId = null, AdsEvent? eventObject = null)
    {
        var record = eventObject ?? new AdsEvent();
        record.type = type;
        record.adsNetworkId = adsNetworkId;
        // The placement of the latest rewarded show, also on interstitial and banner events.
        record.placementId = cachePlacementId;
        AdLog.Info(record.ToString());
        eventHook?.Invoke(record);
    }

    public void TriggerHookInterShowNotReady() => TriggerHook(INTER_SHOW_NOTREADY);

    /// <summary>
    /// Admits an adapter only if its id has a network config and stands in at least one queue. The
    /// ids are gathered first, so each adapter is tested against the complete sets.
    /// </summary>
    private void Admit(AdsV2Config from, bool isRefresh)
    {
        HashSet<string> configured = [];
        HashSet<string> queued = [];
        AdsV2_Utils.AppendID2Hash(configured, from.adNetworkConfigs);
        (string Name, string[] Ids)[] queues =
            [("InterQueue", from.interQueue), ("rewardQueue", from.rewardQueue), ("bannerQueue", from.bannerQueue)];
        foreach (var (name, ids) in queues)
        {
            AdsV2_Utils.AppendHash(queued, ids);
            AdLog.Info($"{(isRefresh ? "Refresh " : "")}AdsV2 - {name}: {string.Join(',', ids)}");
        }

        foreach (var adapter in AdsV2_Utils.GetComponents<AdsNetworkBase>(Node))
        {
            var id = adapter.id;
            if (!configured.Contains(id))
            {
                AdLog.Warn($"{id} - AdNetwork disabled because configuration not found!");
            }
            else if (!queued.Contains(id))
            {
                // A place in the banner queue is enough as well, because all three queues feed the
                // same set.
                AdLog.Info($"{id} - AdNetwork disabled because not in InterQueue and RewardQueue!");
            }
            else if (adsNetworkMap!.TryAdd(id, adapter))
            {
                AdLog.Info($"AdsV2 - InitAdsNetworks <{id}>");
                // Called after the adapter is in the map, so a lookup made during Init already
                // finds it.
                adapter.Init(from.GetConfig(id), this);
            }
            else if (!isRefresh)
            {
                AdLog.Warn($"Multiple AdNetwork with the same id <{id}>");
            }
        }
    }

    /// <summary>
    /// Keeps the order of the queue, which is the order of preference, and drops ids without an
    /// admitted adapter. It is evaluated lazily, so each walk looks the ids up again.
    /// </summary>
    private IEnumerable<AdsNetworkBase> AdaptersOf(string[] queue) => queue.Select(GetAdsNetwork).OfType<AdsNetworkBase>();
}
