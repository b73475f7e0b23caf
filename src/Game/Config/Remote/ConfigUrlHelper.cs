/*
 * Finds the addresses of the remote configuration, starting from built-in ones and replacing them
 * with a cached or downloaded answer. Init loads the cached answer; RequestConfig starts a
 * coroutine that fetches a new one, stores it and reports through OnRequestConfigCompleted. Both
 * routes go through Take, which changes configUrl only when the text parses. The static flags keep
 * requests from overlapping and stop further ones after a success.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Asks a web service once where the regional remote configuration is kept. As shipped nothing starts it.</summary>
public static class ConfigUrlHelper
{
    public const string REMOTE_CONFIG_URL_CACHED = "remote_config_url_cached";
    private const string Folder = Deployment.ContentHost + "ConfigGenenal/RemoteConfig/";

    public static string API_URL { get; set; } = Deployment.ConfigUrlService;
    public static string ACCESS_KEY { get; set; } = "";

    /// <summary>A request is in flight.</summary>
    public static bool waitingRequest { get; private set; }

    /// <summary>A request has succeeded in this run.</summary>
    public static bool requested { get; private set; }
    /// <summary>
    /// Called on failure too, with the addresses still in force, so a handler can use the second
    /// argument either way.
    /// </summary>
    public static Action<bool, ConfigUrl>? OnRequestConfigCompleted { get; set; }

    public static ConfigUrl configUrl { get; private set; } =
        new() { url = Folder + "remote_config_china_android.txt", meta = Folder + "remote_config_china_meta_remote.txt" };

    /// <summary>
    /// Stays true after a failed request, as requested is still false, and also after Init, which
    /// restores addresses without counting as a request.
    /// </summary>
    public static bool ShouldWaitRequest => !requested || waitingRequest;

    public static string CreateRequestConfigUrl() =>
        $"{API_URL}/configUrl?package={Deployment.PackageName}&platform=android&version={GameConsts.VERSION}";

    /// <summary>
    /// Address and key are read at this moment, so API_URL and ACCESS_KEY have to be set before the
    /// request starts.
    /// </summary>
    public static WebCall CreateRequest()
    {
        var request = WebCall.Get(CreateRequestConfigUrl());
        request.Headers["access-key"] = ACCESS_KEY;
        return request;
    }

    /// <summary>Restores the answer of an earlier run.</summary>
    public static void Init() => Take(Prefs.GetString(REMOTE_CONFIG_URL_CACHED));

    /// <summary>
    /// After a success the handler is called at once, without a download. During a request the call
    /// does nothing, since the running one will report. After a failure it tries again.
    /// </summary>
    public static void RequestConfig()
    {
        if (requested) TriggerComplete(true);
        else if (!waitingRequest) TableDownload.Start(Request());
    }

    public static void TriggerComplete(bool isSuccess) => OnRequestConfigCompleted?.Invoke(isSuccess, configUrl);

    private static IEnumerator Request()
    {
        waitingRequest = true;
        using var request = CreateRequest().Start();
        yield return request;
        // A reply that arrives but cannot be parsed counts as a failure, so it is neither cached
        // nor marked as requested.
        requested = request.Error == null && Take(request.Text);
        if (requested)
        {
            Prefs.SetString(REMOTE_CONFIG_URL_CACHED, request.Text);
            Prefs.Save();
        }

        // Cleared before the handler runs, so a handler that calls RequestConfig after a failure
        // can start a new attempt.
        waitingRequest = false;
        TriggerComplete(requested);
    }

    private static bool Take(string json)
    {
        // Besides empty and malformed text this refuses the JSON literal null, which parses
        // without yielding an object; configUrl then keeps its previous value.
        if (json.Length == 0 || !JsonMapper.Plain.TryRead(json, out ConfigUrl? read, out _) || read == null) return false;
        configUrl = read;
        return true;
    }
}
