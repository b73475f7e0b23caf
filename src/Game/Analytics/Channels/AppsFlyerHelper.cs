using Starlume.Engine;

namespace Starlume;

/// <summary>Starts the attribution SDK and keeps the campaign that brought the player, also across restarts.</summary>
public sealed class AppsFlyerHelper : MonoSingleton<AppsFlyerHelper>, IAttributionReceiver
{
    private const string AdIdKey = "af_ad_id";
    private const string AdSetIdKey = "af_adset_id";
    private const string StatusKey = "af_status";

    public bool isDebug;

    public string AdId { get => Prefs.GetString(AdIdKey); set => Prefs.SetString(AdIdKey, value); }
    public string AdSetId { get => Prefs.GetString(AdSetIdKey); set => Prefs.SetString(AdSetIdKey, value); }

    /// <summary>Whether the install is organic; empty until the first conversion data has come.</summary>
    public string Status { get => Prefs.GetString(StatusKey); set => Prefs.SetString(StatusKey, value); }

    public void Init()
    {
        AttributionSdk.IsDebug = isDebug;
        AttributionSdk.Start(this);
    }

    public void onConversionDataSuccess(string data)
    {
        AttributionSdk.LogCallback("didReceiveConversionData", data);
        Log("didReceiveConversionData: " + data);
        var values = AttributionSdk.ParseCallback(data);
        SetStringFromDictionary(values, AdIdKey, text => AdId = text ?? "");
        SetStringFromDictionary(values, AdSetIdKey, text => AdSetId = text ?? "");
        SetStringFromDictionary(values, StatusKey, text => Status = text ?? "");
        foreach (var (key, value) in values) Log($"Key: {key}, Value: {EventText.Of(value)}");
        Log("Status: " + Status);
        Log("AdId: " + AdId);
        Log("AdSetId: " + AdSetId);
        AnalyticsHelper.LogAFCreativeIds(AdId, AdSetId);
    }

    public void onConversionDataFail(string error) => AttributionSdk.LogCallback("didReceiveConversionDataWithError", error);
    public void onAppOpenAttribution(string data) => AttributionSdk.LogCallback(nameof(onAppOpenAttribution), data);
    public void onAppOpenAttributionFailure(string error) => AttributionSdk.LogCallback(nameof(onAppOpenAttributionFailure), error);

    /// <summary>Calls the setter only when the key is present, with null when its value is not a text.</summary>
    public static void SetStringFromDictionary(Dictionary<string, object> values, string key, Action<string?> setter)
    {
        if (values.TryGetValue(key, out var value)) setter(value as string);
    }

    private static void Log(string line) => LogV2.Log("AppsFlyerHelper => " + EventText.WithoutSecrets(line));
}
