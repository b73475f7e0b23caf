using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Takes the callbacks of the attribution SDK on the main thread; each brings one JSON text or error message.</summary>
public interface IAttributionReceiver
{
    void onConversionDataSuccess(string data);
    void onConversionDataFail(string error);
    void onAppOpenAttribution(string data);
    void onAppOpenAttributionFailure(string error);
}

/// <summary>
/// Stands in for an install-attribution service: every install is organic, and events end in the log. It needs no developer key
/// and therefore reads none.
/// </summary>
public static class AttributionSdk
{
    /// <summary>Prints the callbacks whichever log tags are enabled.</summary>
    public static bool IsDebug { get; set; }

    /// <summary>The attribution id of this install.</summary>
    public static string Id => Remembered("attribution_id", static () => Guid.NewGuid().ToString("N"));

    /// <summary>The conversion data follows in the next frame, since the start waits for it.</summary>
    public static void Start(IAttributionReceiver receiver)
    {
        var installed = Remembered("attribution_install_time", static () => Clock.UtcNow.ToString("u", CultureInfo.InvariantCulture));
        var data =
            new Dictionary<string, string> { ["af_status"] = "Organic", ["af_message"] = "organic install", ["install_time"] = installed };
        MainThread.Do(() => receiver.onConversionDataSuccess(EventText.Json(data)));
    }

    public static void SendEvent(string name, Dictionary<string, string> values) =>
        AnalyticsSdk.Write("AttributionSdk: " + name + " with " + values.Count + " values");

    public static void LogAdRevenue(string network, string mediation, string currency, double revenue, Dictionary<string, string> values) =>
        AnalyticsSdk.Write($"AttributionSdk: ad revenue {revenue} {currency} of {network} by {mediation} with {values.Count} values");

    /// <summary>Parses the text of a callback; one that is not a JSON object gives an empty map.</summary>
    public static Dictionary<string, object> ParseCallback(string text) => EventText.ParseJson(text) ?? [];

    public static void LogCallback(string callback, string text) =>
        LogV2.Log(LogV2Type.EVENT_ANALYTICS, $"AttributionSdk: {callback} {EventText.WithoutSecrets(text)}", verbose: IsDebug);

    private static string Remembered(string key, Func<string> make)
    {
        if (Prefs.GetString(key).Length == 0) Prefs.SetString(key, make());
        return Prefs.GetString(key);
    }
}

/// <summary>Stands in for the second attribution service, which hears of song starts and payments. Events end in the log.</summary>
public static class SecondAttributionSdk
{
    private static bool _isCreated;

    public static void Create(string account, string secret)
    {
        _isCreated = true;
        AnalyticsSdk.Write($"SecondAttributionSdk: account '{account}', {(secret.Length > 0 ? "with" : "without")} a secret");
    }

    public static void FireEvent(string name)
    {
        if (_isCreated) AnalyticsSdk.Write("SecondAttributionSdk: " + name);
    }
}
