/*
 * Receives attribution results as JSON text and passes them on to the game. Conversion data is
 * logged, parsed into a map, and then used for the install source and for the one-time install
 * event. ProcessDeepLink is a separate static path: it takes an already parsed map, picks one
 * action, and gives it as JSON text to NotificationDeepLink.
 */
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The second receiver of the attribution SDK (see <see cref="AnalyticsHelper.InitAppsFlyer"/>): it reports a new install
/// and can turn the data of a deep link into an in-game action.
/// </summary>
public sealed class AppsFlyerCallback : Component, IAttributionReceiver
{
    public const string DIC_AF_STATUS = "af_status";
    public const string DIC_INSTALL_TIME = "install_time";
    public const string DIC_AF_MESSAGE = "af_message";
    public const string PREF_NEW_USER_INSTALLATION = "PREF_NEW_USER_INSTALLATION";

    /// <summary>The keys of a deep link, which are also the types of their actions. The first one present decides.</summary>
    private static readonly string[] Actions = ["Navigate", "PlaySong", "PlaySongAndUnlock", "OpenVipSub", "OpenStore"];

    public override void OnCreate() => Node.Keep();

    public void onConversionDataSuccess(string data)
    {
        AttributionSdk.LogCallback("didReceiveConversionData", data);
        // Blank data stops before the first-time check below. Text that is not a JSON object does
        // not: it parses to an empty map, and the install is reported with empty fields.
        if (string.IsNullOrWhiteSpace(data)) return;
        var values = AttributionSdk.ParseCallback(data);
        SetInstallSource(values);
        LogNewUserInstallation(values);
    }

    public void onConversionDataFail(string error) => AttributionSdk.LogCallback("didReceiveConversionDataWithError", error);

    public void onAppOpenAttribution(string data)
    {
        AttributionSdk.LogCallback(nameof(onAppOpenAttribution), data);
        if (!string.IsNullOrEmpty(data)) ProcessDeferedDeeplink(AttributionSdk.ParseCallback(data));
    }

    public void onAppOpenAttributionFailure(string error) => AttributionSdk.LogCallback(nameof(onAppOpenAttributionFailure), error);

    public void SetInstallSource(Dictionary<string, object> values)
    {
        // Without the key the stored source stays as it is; a key with a null value passes an
        // empty text.
        if (values.ContainsKey(DIC_AF_STATUS)) EventGateway.Instance?.SetInstallSource(Text(values, DIC_AF_STATUS));
    }

    public void LogNewUserInstallation(Dictionary<string, object> values)
    {
        if (!AnalyticsHelper.IsFirstTime(PREF_NEW_USER_INSTALLATION)) return;
        AnalyticsHelper.LogNewUserInstallation(
            AttributionSdk.Id, Text(values, DIC_AF_STATUS), Text(values, DIC_INSTALL_TIME), Text(values, DIC_AF_MESSAGE));
    }

    public void ProcessDeferedDeeplink(Dictionary<string, object> values) => LogV2.Log("AppsFlyer new user ");

    /// <summary>Returns false when the values name no action.</summary>
    public static bool ProcessDeepLink(Dictionary<string, object>? values)
    {
        if (values == null) return false;
        var action = ActionOf(values)?.ToJsonString();
        LogV2.Log("AppsFlyer action data: " + action);
        if (action != null) NotificationDeepLink.ProcessDeeplinkAction(action);
        return action != null;
    }

    private static JsonObject? ActionOf(Dictionary<string, object> values)
    {
        // The order of Actions decides, not that of the map: with both OpenStore and PlaySong
        // present, PlaySong wins.
        if (Array.Find(Actions, values.ContainsKey) is not { } type) return null;
        // The Navigate arm must precede the song arm, which would match its text too. "Home.Shop"
        // becomes the path "Home/Shop". The VIP and store actions ignore their value; the others
        // need a non-empty text, otherwise the result is null and no later key is tried.
        JsonObject? param = (type, values[type]) switch
        {
            ("OpenVipSub", _) => new() { ["placement"] = "ActionSystem" },
            ("OpenStore", _) => [],
            ("Navigate", string { Length: > 0 } path) => new() { ["path"] = path.Replace('.', '/').Trim() },
            (_, string { Length: > 0 } song) => new() { ["qvnID"] = song },
            _ => null,
        };
        return param == null ? null : new JsonObject { ["type"] = type, ["param"] = param };
    }

    private static string Text(Dictionary<string, object> values, string key) =>
        values.GetValueOrDefault(key) is { } value ? EventText.Of(value) : "";
}
