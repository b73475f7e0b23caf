using System.Globalization;
using Starlume.Engine;
using Zelltone.ZelPassport;
using Zelltone.ZelSDK;
using Field = (string Key, object? Value);

namespace Starlume;

/// <summary>The gateway's settings. It has no transport, so there are only these two.</summary>
[AuthoredRecord]
public sealed class CountlyConfiguration
{
    public bool EnableSendEvent = true;

    /// <summary>Records also go to the SDK's analytics service, when there is one.</summary>
    public bool EnableFirebaseEvent = true;
}

/// <summary>
/// The SDK's service that turns typed calls (<see cref="IEventGateway"/>) into flat records. It sends nothing over the network:
/// the log gets each record's name. The game's own events go through <see cref="AnalyticsHelper"/> instead.
/// </summary>
public sealed class EventGateway : Component, IEventGateway
{
    public const string Platform = "Desktop";

    public CountlyConfiguration configuration = new();

    public event Action<object, string?>? OnInitComplete;

    public static EventGateway? Instance { get; private set; }
    public static string? FirebaseAppInstanceId { get; set; }

    public bool IsInitialized { get; private set; }
    public IZelPassport? zelPassport { get; set; }

    public Dictionary<string, object?> DeviceInfo => field ??= new()
    {
        ["mobile_model_name"] = Device.Model,
        ["mobile_os_hardware_model"] = Device.Processor,
        ["operating_system"] = Platform,
        ["operating_system_version"] = Device.OperatingSystem,
        ["advertising_id"] = zelPassport?.ADVERTISING_ID,
        ["language"] = zelPassport?.LANGUAGE,
        ["is_limited_ad_tracking"] = !zelPassport?.IS_TRACKING_ENABLED,
        ["time_zone_offset_seconds"] = (int)TimeZoneInfo.Local.GetUtcOffset(Clock.UtcNow).TotalSeconds,
    };

    public Dictionary<string, object?> AppInfo => field ??= new()
    {
        ["id"] = Deployment.PackageName,
        ["firebase_app_id"] = null,
        ["install_source"] = "",
        ["version"] = GameConsts.VERSION,
    };

    public static string ChangeDateFormat(DateTime date) => string.Create(CultureInfo.InvariantCulture, $"{date.Year}{date:MMdd}");
    public static string GetMicrosecond() => ZelPassportEvents.GetMicrosecond().ToString(CultureInfo.InvariantCulture);

    public override void OnCreate()
    {
        if (Instance.Alive())
        {
            Node.Destroy();
            return;
        }

        Instance = this;
        Node.Keep();
    }

    public override void OnStart()
    {
        zelPassport ??= ZelSDK.GetService<IZelPassport>();
        IsInitialized = true;
        OnInitComplete?.Invoke(this, null);
    }

    public void SetInstallSource(string installSource) => AppInfo["install_source"] = installSource;

    public void LogEvent(string name) => LogEvent(name, []);

    public void LogEvent(string name, Dictionary<string, object?> parameters)
    {
        if (configuration.EnableSendEvent) AnalyticsSdk.Write($"EventGateway: {name} with {parameters.Count} values");
    }

    internal static Field[] CommonFields(string name, object eventId) =>
    [
        ("event_name", name), ("event_date", ChangeDateFormat(Clock.Now)), ("event_timestamp", GetMicrosecond()),
        ("ep_zel_device_id", Prefs.GetString(GameConsts.ZelDeviceIdKey)), ("ep_zel_id", Prefs.GetString(GameConsts.ZelIdKey)),
        ("ep_event_id", eventId),
    ];

    /// <exception cref="ArgumentException">A key is repeated.</exception>
    internal static void Dispatch(string name, Field[] fields)
    {
        var record = fields.ToDictionary();
        if (!Instance.Alive()) return;
        if (Instance.configuration.EnableFirebaseEvent) ZelSDK.GetService<IFirebaseAnalytics>()?.LogEvent(name, record);
        Instance.LogEvent(name, record);
    }
}

/// <summary>Builds a gateway record of any name.</summary>
public static class EGHelper
{
    /// <summary>Each key gets the prefix "ep_"; one that the record has already is skipped.</summary>
    public static void LogEvent(string name, Dictionary<string, object?> parameters)
    {
        var record = EventGateway.CommonFields(name, Guid.NewGuid().ToString()).ToDictionary();
        foreach (var (key, value) in parameters) record.TryAdd("ep_" + key, value);
        ZelSDK.GetService<IEventGateway>()?.LogEvent(name, record);
    }
}
