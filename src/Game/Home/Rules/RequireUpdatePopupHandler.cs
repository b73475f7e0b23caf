/*
 * Compares the running version with the remote configuration and counts the optional offers shown.
 * The home asks IsOptionalUpdate, opens the popup and then calls
 * StoreCheckedOptionalUpdateVersion, without which the limits would not advance. Three counters
 * limit the offers, and each restarts differently: the session's with the handler, the day's in
 * OnCreate, and the total when a fetched configuration names another optional version.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>The data of the update popup.</summary>
public sealed class RequireUpdatePopupData
{
    public MessagePopupData? messageData = new();
    public bool isForceUpdate;
}

/// <summary>Decides whether this version must or should update, and limits how often an update is offered.</summary>
public sealed class RequireUpdatePopupHandler : MonoSingleton<RequireUpdatePopupHandler>
{
    private const string CountKey = "PREF_OPTIONAL_UPDATE_SHOW_COUNT";
    private const string DayCountKey = "PREF_OPTIONAL_UPDATE_SHOW_PER_DAY_COUNT";
    private const string DayKey = "PREF_OPTIONAL_UPDATE_SHOW_PER_DAY_TIME";
    private const string CacheKey = "PREF_REQUIRE_UPDATE_CONFIG_CACHE";

    /// <summary>
    /// Kept in memory only, unlike the other two counts, so it starts at zero with each new
    /// handler.
    /// </summary>
    public int showPerSessionCount { get; private set; }

    public static RequireUpdateConfig Config => ConfigManager.Instance.configsFrb.requireUpdateConfig ?? new();

    private static CultureInfo Culture => CultureInfo.GetCultureInfo("en-US");

    /// <summary>A start step: the handler has to exist before the remote configuration arrives.</summary>
    public static void Create() => _ = Instance;

    /// <summary>"2.10.3" gives 2,010,003; a text with fewer than three parts gives 0.</summary>
    public static long ParseVersionToLong(string? version)
    {
        if (version?.Split('.') is not { Length: >= 3 } parts) return 0;
        // The second and third parts must stay below 1000 to keep the order: "1.0.1000" and
        // "1.1.0" both give 1,001,000.
        return Part(0) * 1_000_000 + Part(1) * 1_000 + Part(2);

        // A part that is no whole number counts as 0, so "2.10.3b" gives 2,010,000.
        int Part(int index) => int.TryParse(parts[index], CultureInfo.InvariantCulture, out var number) ? number : 0;
    }

    /// <summary>Returns 1 when the second version is newer, -1 when the first is, and 0 when they are equal.</summary>
    public static int CompareVersions(string? first, string? second) => ParseVersionToLong(second).CompareTo(ParseVersionToLong(first));

    public override void OnCreate()
    {
        var now = Clock.UtcNow;
        // A missing or unreadable date leaves the earliest possible one, so the first run resets
        // the count and stores today.
        _ = DateTime.TryParse(Prefs.GetString(DayKey), Culture, out var lastReset);
        // Days change at midnight UTC. The test runs only when the handler is created, so a
        // session that lasts past midnight keeps its count.
        if (now.Date <= lastReset.Date) return;
        Prefs.SetInt(DayCountKey, 0);
        // Written in the culture that reads it above. With the device's own culture, day and month
        // could change places.
        Prefs.SetString(DayKey, now.ToString("G", Culture));
    }

    public override void OnEnable() => this.Listen(MessageBusType.RemoteConfigFetched, OnRemoteConfigFetched);

    /// <summary>
    /// With version 2.10.3, a forceVersion of 2.11.0 compares 2,011,000 with 2,010,003 and gives 1,
    /// so the update is forced. An unreadable forceVersion counts as 0 and forces nothing. The
    /// listed versions are forced on equality, however new they are.
    /// </summary>
    public bool IsForceUpdate() =>
        CompareVersions(GameConsts.VERSION, Config.forceVersion) == 1
        || Config.forceSpecificVersions.Exists(version => CompareVersions(GameConsts.VERSION, version) == 0);

    /// <summary>
    /// Every limit is strict: with a maxShow of 3, the counts 0, 1 and 2 still allow an offer, and
    /// a limit of 0 allows none.
    /// </summary>
    public bool IsOptionalUpdate() =>
        CompareVersions(GameConsts.VERSION, Config.optionalVersion) == 1
        && GetOptionalUpdateShowCount() < Config.maxShow
        && showPerSessionCount < Config.showPerSession
        && GetOptionalUpdateShowPerDayCount() < Config.showPerDay;

    public int GetOptionalUpdateShowCount() => Prefs.GetInt(CountKey);
    public int GetOptionalUpdateShowPerDayCount() => Prefs.GetInt(DayCountKey);

    /// <summary>
    /// Call it once for each offer shown, since it raises all three counts together.
    /// </summary>
    public void StoreCheckedOptionalUpdateVersion()
    {
        Prefs.SetInt(CountKey, GetOptionalUpdateShowCount() + 1);
        Prefs.SetInt(DayCountKey, GetOptionalUpdateShowPerDayCount() + 1);
        showPerSessionCount++;
    }

    /// <summary>
    /// The texts are the same for both forms. The arrival flow passes an onClose that follows the
    /// pending link and ends its own wait.
    /// </summary>
    public void ShowRequireUpdatePopup(bool isForce, Action? onClose) => SceneManager.Instance.OpenPopup(Scenes.RequireUpdatePopup,
        new RequireUpdatePopupData
        {
            messageData = new() { title = Localization.Get("1264"), content = Localization.Get("1265"), OnClose = onClose },
            isForceUpdate = isForce,
        });

    public void LogForceUpdateShown(string? version, string current) => Log("force_update_shown", version, current);
    public void LogForceUpdateClicked(string? version, string current) => Log("force_update_click", version, current);
    public void LogOptionalUpdateShown(string? version, string current) => Log("optional_update_shown", version, current);
    public void LogOptionalUpdateClicked(string? version, string current) => Log("optional_update_click", version, current);
    public void LogOptionalUpdateCanceled(string? version, string current) => Log("optional_update_cancel", version, current);

    /// <summary>A new optional version may be offered <see cref="RequireUpdateConfig.maxShow"/> times again.</summary>
    public void OnRemoteConfigFetched()
    {
        var isCached = JsonMapper.Plain.TryRead<RequireUpdateConfig>(Prefs.GetString(CacheKey), out var cached, out _);
        // Without a readable cache, as on the first fetch, the count stays. The versions are
        // compared as text, so any change resets it, even to a lower version.
        if (isCached && cached!.optionalVersion != Config.optionalVersion) Prefs.SetInt(CountKey, 0);
        // Stored only after the comparison, which would otherwise compare the new configuration
        // with itself.
        CacheConfig(Config);
    }

    public void CacheConfig(RequireUpdateConfig config) => Prefs.SetString(CacheKey, JsonMapper.Plain.Write(config));

    private static void Log(string name, string? version, string current) => AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(
        name, ["update_version", version ?? "", "current_version", current, "accumulated_count", AnalyticsHelper.TakeCount(name)]);
}
