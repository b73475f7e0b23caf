using Starlume;
using Starlume.Engine;

namespace AnalytictFunnel;

/// <summary>Posts funnel events as forms to our own endpoint. As shipped there is none, and nothing is sent.</summary>
public static class SL_Analytics
{
    private const double TimeLimit = 30; // seconds

    public static string advertisingid = "";

    /// <summary>Empty while no endpoint is configured.</summary>
    public static string urlLogEventFN =>
        ConfigManager.Instance.configs.funnelHost is { Length: > 0 } host ? host + "/analytics/logEventFN" : "";

    public static string GetDeviceID => Device.Id;

    public static string GetCountryCode =>
        GeoLocationManager.Instance is { } location ? location.GetCountryCode() : Missing("GeoLocationManager.Instance");

    /// <summary>The endpoint expects the package name under this name.</summary>
    public static string GetAppsflyerID => ConfigManager.Instance.configsFrb.defaultConfig.APPSFLYER_PACKAGE_NAME;

    public static string GetAdvertisingID
    {
        get
        {
            if (advertisingid.Length == 0) advertisingid = Advertising.Id;
            if (advertisingid.Length == 0) LogV2.LogError("Problem when getting adsId");
            return advertisingid;
        }
    }

    /// <summary>Fire and forget: a failure only reaches the log.</summary>
    public static async void LogEventFunnel(string name) => await IESendRequested<ResultData>(urlLogEventFN, new()
    {
        ["event_name"] = name,
        ["version"] = GameConsts.VERSION,
        ["advertising_id"] = GetAdvertisingID,
        ["device_id"] = GetDeviceID,
        ["appsflyer_id"] = GetAppsflyerID,
        ["platform"] = OperatingSystem.IsAndroid() ? "android" : "ios",
    }, null);

    /// <summary>Posts the form. The callback gets the reply, or a record whose <c>detail</c> says what went wrong.</summary>
    public static async Task IESendRequested<T>(string url, Dictionary<string, string> form,
        Action<T>? callback) where T : ResultData, new()
    {
        if (string.IsNullOrEmpty(url)) return;
        using var call = WebCall.PostForm(url, form);
        call.TimeLimit = TimeLimit;
        call.Start();
        while (!call.IsDone) await Task.Yield();
        if (call.IsNetworkError)
        {
            LogV2.LogWarning(EventText.WithoutSecrets(call.Error ?? ""));
            callback?.Invoke(new T { detail = call.Error ?? "" });
            return;
        }

        LogV2.Log(call.Text);
        if (callback == null) return;
        try
        {
            callback(JsonMapper.General.Read<T>(call.Text));
        }
        catch (Exception exception)
        {
            callback(new T { detail = exception.Message, result_code = ResultData.ClientError });
        }
    }

    private static string Missing(string what)
    {
        LogV2.LogError(what + " == null");
        return "";
    }

    /// <summary>The endpoint's reply.</summary>
    public class ResultData
    {
        public const int NetworkError = -102;
        public const int ClientError = -101;

        public int result_code = NetworkError;
        public string detail = "";
        public string event_name = "";
    }
}
