using System.Collections;
using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Makes the one merged configuration and publishes it as `ConfigManager.configsFrb`: early in the start from the copy of the
/// last fetch or the shipped text, later once more with the remote values laid over the shipped ones.
/// </summary>
public sealed partial class FireBaseConfigManager : SingletonMono<FireBaseConfigManager>
{
    public const string CONFIG_FIREBASE_LOCAL = "CONFIG_FIREBASE_LOCAL";
    private const string ShippedPref = "CONFIG_FIREBASE_SHIPPED";
    internal const string ManualPref = "Manual_set_config_ab_test";
    private const string SegmentPref = "CP_SEGMENT_USER";
    private const string BuiltInName = "firebaseconfig";
    private const string LogTag = LogV2Type.LOG_CONFIG;

    /// <summary>The remote side. A deployment with a service of its own puts it here before the first fetch.</summary>
    public IRemoteConfigSource Source { get; set; } = new RemoteConfigClient();

    /// <summary>The local stage has run.</summary>
    public bool isInit { get; private set; }

    /// <summary>This run put the install into the new players' group of the cross promotion.</summary>
    public bool isActiveCPro { get; private set; }

    /// <summary>The fetch has ended, well or badly, or is not needed.</summary>
    public bool fetchCompleteOK { get; set; }

    private static bool IsManual => Prefs.GetInt(ManualPref) == 1;

    public override void OnCreate() => Node.Keep();

    /// <summary><see cref="InitializeFirebase"/> has been called.</summary>
    public bool IsStarted { get; private set; }

    public void InitializeFirebase()
    {
        IsStarted = true;
        InitialData();
        if (IsManual)
            fetchCompleteOK = true;
        else
            _ = Fetchdata();
    }

    public void InitDefaultData() => InitialData();

    /// <summary>The local stage: a complete configuration without any network. Runs once.</summary>
    public void InitialData()
    {
        if (isInit)
            return;
        isInit = true;
        var text = CachedText();
        if (text.Length == 0 || !TryPublish(text))
        {
            text = LoadOldLocalConfig();
            Remember(text);
            if (!TryPublish(text))
                ConfigManager.Instance.configsFrb = new();
        }

        var config = ConfigManager.Instance.configsFrb;
        ConfigManager.Instance.spinoffConfig = config.spinoffConfig;
        LogV2.Log(LogTag, "CONFIG FIREBASE: Get file config local: " + config.checkversion_config);
        UpdateLogV2TagHash();
    }

    /// <summary>The remote stage. Whatever happens, it ends with <see cref="AfterFetch"/>.</summary>
    public async Task Fetchdata()
    {
        LogV2.Log("FB fetch data ....");
        fetchCompleteOK = false;
        var start = Clock.RealTime;
        var success = false;
        try
        {
            success = await FetchAndActivate();
            if (success)
                OnFetchCompleteOK();
        }
        catch (Exception exception)
        {
            LogV2.Log($"Fetch IsCanceled or IsFaulted: {exception.Message}");
        }

        AfterFetch(success, start);
    }

    /// <summary>Keeps the present configuration for the next start, which then fetches nothing: the testers' manual mode.</summary>
    public void GM_SaveCurrentConfig()
    {
        var text = JsonMapper.General.Write(ConfigManager.Instance.configsFrb);
        Remember(text);
        Prefs.SetString(GameConsts.LAST_GAME_VERSION, GameConsts.BUILD_NUMBER);
        Prefs.Save();
        LogV2.Log($"Save s:: {text.Length} characters");
    }

    /// <summary>Enables the log tags that the configuration names.</summary>
    public void UpdateLogV2TagHash() => LogV2.SetTagHash(ConfigManager.Instance.configsFrb.GetLogV2Config);

    /// <summary>True when the values of a successful fetch are active.</summary>
    private async Task<bool> FetchAndActivate()
    {
        // The early fetch of the first scene leaves these marks when it was quicker.
        var wasFetched = TakeMark(GameSettingInitial.isRemoteConfigFetched);
        if (wasFetched && TakeMark(GameSettingInitial.isRemoteConfigActivated))
            return true;
        if (!wasFetched)
        {
            await Source.Fetch();
            switch (Source.LastFetchStatus)
            {
                case LastFetchStatus.Pending:
                    LogV2.Log("Latest Fetch call still pending.");
                    return false;
                case LastFetchStatus.Failure:
                    LogV2.Log(Source.LastFetchFailureReason == FetchFailureReason.Throttled
                        ? "Fetch throttled until " + Source.ThrottledUntil
                        : "Fetch failed for unknown reason");
                    return false;
            }

            LogV2.Log("FB Fetch completed successfully!");
        }

        await Source.Activate();
        return true;
    }

    private void AfterFetch(bool success, double start)
    {
        FetchFirebaseDataResult(success);
        fetchCompleteOK = true;
        LogV2.Log($"FIREBASE loading time {Clock.RealTime - start:0.00} s");
        StartRoutine(AnnounceEnd());
    }

    /// <summary>A quick answer comes while the logo shows, and the bus drops what is announced before it is initialized.</summary>
    private static IEnumerator AnnounceEnd()
    {
        while (!MessageBus.isInitialize) yield return null;
        MessageBus.Annouce(new Message(MessageBusType.RemoteConfigFetched));
    }

    /// <summary>Puts the install into its group of the cross promotion, once.</summary>
    private void FetchFirebaseDataResult(bool success)
    {
        var config = ConfigManager.Instance.configsFrb;
        var segment = Prefs.GetInt(SegmentPref);
        LogV2.Log($"FetchFirebaseDataResult:{success},{config.isActiveCpro},{segment},{GlobalService.Instance.IsNewUser}");
        if (!config.isActiveCpro || segment != 0)
            return;
        isActiveCPro = GlobalService.Instance.IsNewUser;
        Prefs.SetInt(SegmentPref, isActiveCPro ? 1 : 2);
    }

    /// <summary>Tells whether the shipped text is still the one that a copy was made from.</summary>
    private static string ShippedMark => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(LoadOldLocalConfig())), 0, 8);

    /// <summary>The copy of the last fetch. One that was made with an older build or another shipped text does not count.</summary>
    private static string CachedText()
    {
        if (!Prefs.Has(CONFIG_FIREBASE_LOCAL) || !Prefs.Has(GameConsts.LAST_GAME_VERSION))
            return "";
        var last = ToNumber(Prefs.GetString(GameConsts.LAST_GAME_VERSION), -1);
        var isCurrent = last >= ToNumber(GameConsts.BUILD_NUMBER, 0) && Prefs.GetString(ShippedPref) == ShippedMark;
        return IsManual || isCurrent ? FileUtilities.DecodeData(Prefs.GetString(CONFIG_FIREBASE_LOCAL)) : "";
    }

    /// <summary>Stored enciphered, since the configuration holds keys.</summary>
    private static void Remember(string text)
    {
        Prefs.SetString(CONFIG_FIREBASE_LOCAL, FileUtilities.EncodeData(text));
        Prefs.SetString(ShippedPref, ShippedMark);
    }

    private static bool TryPublish(string text)
    {
        if (!JsonMapper.General.TryRead(text, out GameConfigFirebase? config, out var error))
        {
            LogV2.LogError(LogTag, "CONFIG FIREBASE: the local configuration cannot be read: " + error, verbose: true);
            return false;
        }

        TryAddFocusTests(config);
        ConfigManager.Instance.configsFrb = config;
        return true;
    }

    private static bool TakeMark(string pref)
    {
        var isSet = Prefs.GetInt(pref) == 1;
        if (isSet)
            Prefs.Delete(pref);
        return isSet;
    }

    private static long ToNumber(string text, long fallback) =>
        long.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out var number) ? number : fallback;
}
