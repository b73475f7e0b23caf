namespace Starlume;

/// <summary>What happens to ads, by the numbers of the event stream.</summary>
public enum AdsEventType
{
    INIT_START = 0,
    INIT_END = 1,
    INTER_REQUEST = 2,
    INTER_LOAD_SUCCESS = 3,
    INTER_LOAD_FAILED = 4,
    INTER_SHOW_CALLED = 5,
    INTER_OPEN = 6,
    INTER_BEFORE_SHOW = 7,
    INTER_SHOW_SUCCESS = 8,
    INTER_SHOW_FAILED = 9,
    INTER_SHOW_EXPIRED = 10,
    INTER_SCHEDULE_CHECK_EXPIRED = 11,
    INTER_CLICK = 12,
    INTER_CLOSE = 13,
    INTER_REWARD_RECEIVED = 14,
    REWARD_ADS_REQUEST = 15,
    REWARD_ADS_LOAD_SUCCESS = 16,
    REWARD_ADS_LOAD_FAILED = 17,
    REWARD_ADS_SHOW_CALLED = 18,
    REWARD_ADS_OPEN = 19,
    REWARD_ADS_BEFORE_SHOW = 20,
    REWARD_ADS_SHOW_SUCCESS = 21,
    REWARD_ADS_SHOW_FAILED = 22,
    REWARD_ADS_VIDEO_START = 23,
    REWARD_ADS_VIDEO_END = 24,
    REWARD_ADS_CLICK = 25,
    REWARD_ADS_CLOSE = 26,
    REWARD_ADS_REWARD_RECEIVED = 27,
    INTER_SHOW_READY = 28,
    INTER_SHOW_NOTREADY = 29,
    REWARD_ADS_SHOW_READY = 30,
    REWARD_ADS_SHOW_NOTREADY = 31,
    BANNERADS_REQUEST = 32,
    BANNERADS_REQUEST_FAILED = 33,
    BANNERADS_REQUEST_SUCCESS = 34,
    BANNERADS_READY = 35,
    BANNERADS_NOT_READY = 36,
    BANNERADS_SHOW = 37,
    BANNERADS_HIDE = 38,
    BANNERADS_CLICK = 39,
}

/// <summary>One record of <see cref="AdsV2.eventHook"/>. Times are seconds.</summary>
public sealed class AdsEvent
{
    public AdsEventType type;

    /// <summary>Null for events of the core that concern no adapter.</summary>
    public string? adsNetworkId;
    public float responseTime;
    public int retryCount;
    public float initDuration;

    /// <summary>The demand network that serves the ad.</summary>
    public string adSource = "";

    /// <summary>Tells the videos of a network apart; empty for other events.</summary>
    public string videoAdId = "";
    public string placementId = "";

    /// <summary>0 when the event is not a failure, -1 when the failure had no code.</summary>
    public int errorCode;
    public string errorMessage = "";

    public override string ToString()
    {
        if (string.IsNullOrEmpty(adsNetworkId)) return type.ToString();
        return errorCode != 0 || errorMessage.Length > 0
            ? $"{adsNetworkId} : {type} - errorCode:{errorCode} errorMessage:{errorMessage}"
            : $"{adsNetworkId} : {type} - responseTime:{responseTime} retryCount:{retryCount}";
    }
}

/// <summary>Receives the reports of the adapters.</summary>
public interface IAdsListener
{
    void HandleEvent(AdsNetworkBase target, AdsEventType evt, object? data);
}

/// <summary>The dictionary in which an adapter reports a failure.</summary>
public static class AdFailure
{
    public const string Code = "error_code";
    public const string Description = "error_description";
    public const string Source = "ad_source";

    public static Dictionary<string, object> Of(int code, string description, string? source = null)
    {
        var failure = new Dictionary<string, object> { [Code] = code, [Description] = description };
        if (source != null) failure[Source] = source;
        return failure;
    }
}
