using Starlume.Engine;

namespace Starlume;

/// <summary>The configuration of the ad core, as <see cref="AdsHelperV2"/> builds it for the player's country. Times are seconds.</summary>
public sealed class AdsV2Config
{
    private const int MegabytesPerAd = 512;

    public int maxCache = 3;
    public int minCache = 1;
    public float checkAdsInterval = 1;

    /// <summary>Out of 99 accepted shows, how many are asked of the adapter a second time.</summary>
    public int doubleAdsRate;
    public bool ignoreRequestValidator;
    public float scheduleCheckExpire = 1;

    // Adapter ids, first choice first.
    public string[] interQueue = [];
    public string[] rewardQueue = [];
    public string[] bannerQueue = [];
    public AdsNetworkConfig[] adNetworkConfigs = [];
    public Dictionary<string, AdsNetworkConfig>? configMap;
    public int nAdsCache = -1;

    /// <summary>How many interstitials are kept loaded; computed once.</summary>
    public int targetNAdsCache => nAdsCache == -1 ? nAdsCache = TargetFor(Device.MemoryMegabytes) : nAdsCache;

    public int TargetFor(int megabytes)
    {
        var byMemory = megabytes / MegabytesPerAd;
        var target = Math.Max(minCache, Math.Min(Math.Min(maxCache, adNetworkConfigs.Length), byMemory));
        AdLog.Info($"RAM: {megabytes} nAdsMax: {byMemory} minCache: {minCache} maxCache: {maxCache} "
            + $"adNetworkConfig: {adNetworkConfigs.Length} --> {target}");
        return target;
    }

    public AdsNetworkConfig? GetConfig(string id)
    {
        if (configMap == null)
        {
            configMap = [];
            foreach (var network in adNetworkConfigs)
            {
                if (network.id != null && !configMap.TryAdd(network.id, network))
                    AdLog.Warn($"Multiple AdsNetwork config for Id <{network.id}>");
            }
        }

        if (configMap.TryGetValue(id, out var found)) return found;
        AdLog.Warn($"No config found for adsNetwork Id <{id}>");
        return null;
    }
}

/// <summary>The option data of AB_CHECK_ADS_INTERVAL, in seconds.</summary>
public sealed class ABAdsConfig
{
    public float checkAdsInterval = 1;
    public float retryDelay = 1;
    public float requestInterval = 1;
}

/// <summary>Collects the adapters and the ids of a configuration.</summary>
public static class AdsV2_Utils
{
    public static List<T> GetComponents<T>(Node node) where T : Component => [.. node.Components.OfType<T>()];

    public static void AppendHash(HashSet<string> ids, string[] queue)
    {
        foreach (var (index, id) in queue.Index())
        {
            if (string.IsNullOrEmpty(id)) AdLog.Warn($"ToHash[{index}] error - .id should not be null or empty!");
            else ids.Add(id);
        }
    }

    public static void AppendID2Hash(HashSet<string> ids, AdsNetworkConfig[] networks)
    {
        foreach (var (index, network) in networks.Index())
        {
            if (string.IsNullOrEmpty(network.id)) AdLog.Warn($"AdsNetworkConfig[{index}] error - .id should not be null or empty!");
            else if (!ids.Add(network.id)) AdLog.Warn($"AdsNetworkConfig[{index}] error - duplicated id <{network.id}>");
        }
    }
}

/// <summary>The log of the ad layer.</summary>
internal static class AdLog
{
    public static void Info(string text) => LogV2.Log(LogV2Type.ADS, text);

    public static void Warn(string text) => LogV2.LogWarning(LogV2Type.ADS, text);

    /// <summary>Logs why an operation was refused and returns false.</summary>
    public static bool Refuse(string text)
    {
        Warn(text);
        return false;
    }
}
