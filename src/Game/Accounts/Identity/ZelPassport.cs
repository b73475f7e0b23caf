/*
 * Obtains the ids of player and device and keeps both in Prefs. Init settles the device id, starts
 * the location lookup, and then takes the stored player id or asks the identity service. Requests
 * go through Post, and a reply with an id ends in Finish, which stores it and, the first time in a
 * run, raises the events and starts ReportOpening. Sign-ins and sign-outs use Post too, so a reply
 * to one of them can complete the start without Init.
 */
using System.Collections;
using System.Globalization;
using Starlume;
using Starlume.Engine;
using Zelltone.ZelSDK;
using Sdk = Zelltone.ZelSDK.ZelSDK;

namespace Zelltone.ZelPassport;

/// <summary>Asks the identity service for the player's id, keeps it, and reports sign-ins and sign-outs to that service.</summary>
public sealed class ZelPassport : Component, IZelPassport
{
    public const string ZEL_DEVICE_ID_KEY = GameConsts.ZelDeviceIdKey;
    public const string ZEL_ID_KEY = GameConsts.ZelIdKey;
    public const string FIRST_OPEN_KEY = "ZEL_FIRST_OPEN_KEY";
    private const string AttributionKey = "zel_appsflyer_id";
    private const string MediationKey = "zel_ironsource_id";

    /// <summary>
    /// Null until ReportOpening looks up the service, so a loss of focus before that reports no
    /// pause.
    /// </summary>
    private IEventGateway? _gateway;

    public event ZelIdChanged? OnChanged;
    public event Action<object, string?>? OnInitComplete;

    public static ZelPassport? Instance { get; private set; }

    public bool IsInitialized { get; private set; }
    public string? ZEL_ID { get; private set; }
    public string? ZEL_DEVICE_ID { get; private set; }
    public string? ADVERTISING_ID { get; private set; }
    public bool IS_TRACKING_ENABLED => false;
    public string? IDFV => null;
    public string? IDFA => null;
    public string? ANDROID_ID { get; private set; }
    public string? GAID { get; private set; }
    public string DEVICE_UNIQUE_ID => Device.Id;
    public string LANGUAGE => LanguageHelper.Get2LetterISOCodeFromSystemLanguage();
    public string? IPADDRESS { get; private set; }
    public string? COUNTRY { get; private set; }
    public Location? LOCATION { get; private set; }
    public string? firstOpen { get; private set; }

    /// <summary>
    /// Until a value is stored, the getter answers with the device id, which is itself unknown
    /// before Init has run. This fallback is not written to Prefs.
    /// </summary>
    public string? AppsflyerId
    {
        get => Prefs.GetString(AttributionKey, ZEL_DEVICE_ID ?? "");
        set => Prefs.SetString(AttributionKey, value);
    }

    public string? IronSourceUserId
    {
        get => Prefs.GetString(MediationKey, ZEL_DEVICE_ID ?? "");
        set => Prefs.SetString(MediationKey, value);
    }

    public override void OnCreate()
    {
        // A living Instance makes this node a duplicate. It destroys itself, so the first one
        // keeps its ids, its event handlers and its place as Instance.
        if (Instance.Alive())
        {
            Node.Destroy();
            return;
        }

        Instance = this;
        Node.Keep();
    }

    public override void OnAppFocus(bool focused)
    {
        if (!focused) _gateway?.PauseApp();
    }

    /// <summary>The window can be closed while it has the focus.</summary>
    public override void OnAppPause(bool paused) => OnAppFocus(!paused);

    public void Init() => AdvertisingIdFetcher.RequestAdvertisingId(id =>
    {
        ADVERTISING_ID = id;
        GAID = id;
        ANDROID_ID = DEVICE_UNIQUE_ID;
        // The stored id wins, so the device id stays the same when the advertising id changes
        // later. Without a stored one the advertising id is taken, and after that the device's
        // own. At least one of the three must have text, because First throws when none matches.
        ZEL_DEVICE_ID = new[] { Prefs.GetString(ZEL_DEVICE_ID_KEY), id, ANDROID_ID }.First(static known => known.Length > 0);
        Prefs.SetString(ZEL_DEVICE_ID_KEY, ZEL_DEVICE_ID);
        // Not waited for: the request below can be built before the lookup has answered, and then
        // carries no address and a blank Location.
        StartRoutine(Locate());
        // A stored id is used as it is, without asking the service again.
        if (Prefs.Has(ZEL_ID_KEY)) Finish(Prefs.GetString(ZEL_ID_KEY));
        else Post(Config.GET_ZEL_ID, new GetZelIdData { ids = BuildDeviceIdData() });
    });

    public void LoginWithFacebook(string accessToken) => Login("facebook", accessToken);
    public void LoginWithGoogle(string idToken) => Login("google", idToken);
    public void LoginWithApple(string identityToken) => Login("apple", identityToken);
    public void LoginWithAmazon(string idToken) => LogV2.LogError("Not implemented yet");

    /// <summary>
    /// ZEL_ID and its stored copy are not cleared here. They change only if the reply carries an
    /// id, which Post passes to Finish.
    /// </summary>
    public void LogOut()
    {
        Sdk.GetService<IEventGateway>()?.LogUserLogout();
        Post(Config.LOG_OUT, new LogOutData { ids = BuildDeviceIdData() });
    }

    /// <summary>
    /// Sends the id known so far, or null, together with the token of the account. The service can
    /// answer with a different id, which then replaces the known one.
    /// </summary>
    private void Login(string platform, string token)
    {
        Sdk.GetService<IEventGateway>()?.LogUserLogin();
        var social = new Social { socialToken = token, socialPlatform = platform };
        Post(Config.GET_ZEL_ID, new GetZelIdData { zelId = ZEL_ID, social = social, ids = BuildDeviceIdData() });
    }

    private DeviceInfo BuildDeviceIdData() => new()
    {
        zelDeviceId = ZEL_DEVICE_ID,
        idfa = IDFA,
        gaid = GAID,
        idfv = IDFV,
        appsflyerId = AppsflyerId,
        ironsourceId = IronSourceUserId,
        androidId = ANDROID_ID,
        deviceModel = Device.Model,
        deviceName = Device.Name,
        operatingSystem = Device.OperatingSystem,
        processorType = Device.Processor,
        systemMemorySize = Device.MemoryMegabytes,
        ipAddress = IPADDRESS,
        location = LOCATION ?? new(),
    };

    /// <summary>A failure leaves the id that is known.</summary>
    private void Post<T>(string call, T body)
    {
        StartRoutine(WebRequestHelper.Post(Config.SERVER_URL + call, JsonHelper.ToJson(body), reply =>
        {
            // Text that is missing or unreadable and a blank id all stop here, with no retry. If
            // no id was known before, IsInitialized then stays false.
            if (!JsonMapper.Plain.TryRead<ZelPassportResponseData>(reply.data as string, out var answer, out _)
                || answer.data.zelId.Length == 0) return;
            Finish(answer.data.zelId);
            LogV2.Log("[GetZelIdCallback] Get ZelId Success: " + ZEL_ID);
        }));
    }

    /// <summary>
    /// Runs for the stored id as well as for each usable reply. The id is replaced every time, but
    /// the events belong to the first id of a run, so code that needs a later one must read ZEL_ID
    /// again.
    /// </summary>
    private void Finish(string id)
    {
        ZEL_ID = id;
        Prefs.SetString(ZEL_ID_KEY, id);
        if (IsInitialized)
        {
            LogV2.LogWarning("[FinishGetZelID] ZelPassport has already initialized");
            return;
        }

        // Set before the events are raised, so that a handler which leads back here takes the
        // early return above instead of raising them twice.
        IsInitialized = true;
        OnInitComplete?.Invoke(this, null);
        OnChanged?.Invoke(id);
        StartRoutine(ReportOpening());
    }

    private IEnumerator ReportOpening()
    {
        // Must be read before the next line writes the key, since the missing key is the only sign
        // of a first opening. The result is kept for the report after the wait.
        var isFirst = !Prefs.Has(FIRST_OPEN_KEY);
        if (isFirst) Prefs.SetString(FIRST_OPEN_KEY, Clock.UtcNow.ToString(CultureInfo.CurrentCulture));
        firstOpen = Prefs.GetString(FIRST_OPEN_KEY);
        while ((_gateway = Sdk.GetService<IEventGateway>()) is not { IsInitialized: true }) yield return null;
        // Reached only with an initialized gateway. The loop looks the service up again each frame
        // and has no time limit.
        _gateway.LogAppClose();
        _gateway.LogAppOpen();
        if (isFirst) _gateway.LogAppFirstOpen();
    }

    private IEnumerator Locate()
    {
        using var call = WebCall.Get(Deployment.GeoIp);
        call.TimeLimit = CloudBackend.TimeLimit;
        yield return call.Start(Lifetime);
        // On an error or an unreadable reply the address, country and location keep their former
        // values, and later requests are sent with those.
        if (call.Error != null) yield break;
        if (!JsonMapper.Plain.TryRead<GeoData>(call.Text.Trim(), out var place, out var error))
        {
            LogV2.LogError("The location cannot be read: " + error);
            yield break;
        }

        IPADDRESS = place.query;
        COUNTRY = place.country;
        LOCATION = new Location { lat = place.lat, lon = place.lon };
    }
}

/// <summary>Fetches the platform's id for advertisers.</summary>
public static class AdvertisingIdFetcher
{
    /// <summary>Calls back on the main thread, in the next frame.</summary>
    public static void RequestAdvertisingId(Action<string> callback) => gc.MainThread.Do(() => callback(Advertising.Id));
}
