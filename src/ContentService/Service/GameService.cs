using System.Net;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>
/// The SDK's connection to the content service: endpoint, tokens, settings and the queries. The facade owns the one instance.
/// Everything starts on the main thread and calls back there.
/// </summary>
public sealed partial class GameService
{
    private const string GameIdKey = "key_game_id";
    private const string ProductCodeKey = "key_product_code";
    private const string MediaBaseUrlKey = "@Qvn_cached_base_url@";

    private readonly ILogService _logService = QVNSDK.Instance.LogService;

    public GameService(string deviceUniqueId)
    {
        DeviceUniqueId = deviceUniqueId;
        SetEndpoint(QVNConstant.API_BASE_URL);
        ApiHandlerCaller
            .SetHeader(APIConstant.Header.VERSION, QVNVersion.VERSION)
            .SetHeader(APIConstant.Header.AUTHORIZATION, CurrentToken)
            .SetHeader(APIConstant.Header.COOKIE, MyWebClient.Cookie)
            .SetHeader(APIConstant.Header.ACCEPT_ENCODING, "gzip,deflate");
        QVNDebug.Log(ApiHandlerCaller.DumpHeader());
        SetupLocale();
        QVNSDK.Instance.OnApplicationPaused += PauseStopwatches;
    }

    /// <summary>The base URL of the API. It is not stored: every run starts at production.</summary>
    public string Endpoint { get; private set; } = "";

    /// <summary>The base URL of media files, with a scheme and a closing slash; empty before the first sign-in.</summary>
    public string MediaBaseUrl { get; private set; } = Prefs.GetString(MediaBaseUrlKey);
    public string GameId { get; private set; } = Prefs.GetString(GameIdKey);
    public string ProductCode { get; private set; } = Prefs.GetString(ProductCodeKey);
    public string? GameName { get; private set; }
    public string DeviceUniqueId { get; }
    public RestAPIHandlerAsync ApiHandlerCaller { get; } = new();

    /// <summary>The timers of running downloads; they stand still while the app is paused.</summary>
    internal List<CustomizedStopWatch> Stopwatches { get; } = [];

    public void SetEndpoint(string url)
    {
        Endpoint = url;
        QVNDebug.Log("Set endpoint: " + url);
    }

    public void SetMediaBaseUrl(string url)
    {
        if (!url.EndsWith('/') && !url.EndsWith('\\')) url += "/";
        if (!url.StartsWith("http://", StringComparison.Ordinal) && !url.StartsWith("https://", StringComparison.Ordinal))
            url = "https://" + url;
        MediaBaseUrl = url;
        QVNDebug.Log("Media Url: " + url);
        Store(MediaBaseUrlKey, url);
    }

    public void SetGameId(string id) => GameId = LogAndStore(GameIdKey, id);

    public void SetProductCode(string code) => ProductCode = LogAndStore(ProductCodeKey, code);

    /// <summary>Sends a request. After a 401 it refreshes the token, or else signs in again, and sends the request once more.</summary>
    public async Task<HttpResponse> ExecuteApi(string url, RestType type, Activity? parent, string? json = null)
    {
        try
        {
            var response = await ApiHandlerCaller.AsyncCallApi(url, type, json);
            if (response is not { HasError: true, StatusCode: HttpStatusCode.Unauthorized }) return response;
            if (!await RefreshAsync(parent)) await InitAsync(parent);
            return await ApiHandlerCaller.AsyncCallApi(url, type, json);
        }
        catch (Exception exception)
        {
            QVNDebug.Error(exception.ToString());
            return new HttpResponse { HasError = true, ErrorMessage = exception.Message };
        }
    }

    private static string LogAndStore(string key, string value)
    {
        QVNDebug.Log($"Set variable and save to Prefs, key: {key}, value: {value}");
        Store(key, value);
        return value;
    }

    private static void Store(string key, string value)
    {
        Prefs.SetString(key, value);
        Prefs.Save();
    }

    private void PauseStopwatches(bool paused)
    {
        QVNDebug.Log(paused ? "Application pause , let's pause all stopwatches" : "Application resume , let's start all stopwatches");
        Stopwatches.RemoveAll(static watch => watch.WatchState == EnumWatchState.EndLifeCycle);
        foreach (var watch in Stopwatches)
        {
            if (paused) watch.Stop();
            else watch.Start();
        }
    }
}
