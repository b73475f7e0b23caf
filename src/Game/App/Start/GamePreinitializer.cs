/*
 * Loads the bundled game versions, the local configuration and the default remote values in a
 * coroutine spread over several frames, then the texts and the language, and finally raises
 * IsDone. The static methods each wrap one piece of work together with its marker, so they can
 * also be called one by one outside that coroutine. Most markers are 1 or 0 according to what was
 * done, and OnDestroy saves the preferences that hold them.
 */
using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Reads the local configuration while the logo shows. Each step leaves a marker in the preferences, by which the matching step of
/// the chain can skip work that is done already.
/// </summary>
public sealed class GamePreinitializer : MonoSingleton<GamePreinitializer>
{
    /// <summary>The local configuration and the texts are loaded.</summary>
    public static bool IsDone { get; private set; }

    private static GameSettingInitial Settings => GameSettingInitial.Instance;

    public override void OnCreate()
    {
        // Formatting and parsing that name no culture now follow en-US, so a decimal point stays a
        // point whatever the device's region.
        CultureInfo.CurrentCulture = CultureInfo.GetCultureInfo("en-US");
        Node.Keep();
    }

    public override void OnStart() => StartFailure.Watch(StartRoutine(Steps()));

    public override void OnDestroy()
    {
        base.OnDestroy();
        Prefs.Save();
    }

    public static void LoadLocalGameVersions()
    {
        Settings.LoadLocalGameVersions();
        Prefs.SetInt(GameSettingInitial.isLoadLocalGameVersions, 1);
    }

    public static void LoadDefaultFirebaseConfig()
    {
        FireBaseConfigManager.Instance.InitDefaultData();
        Prefs.SetInt(GameSettingInitial.isLoadDefaultFirebaseConfig, 1);
    }

    public static bool CheckFreeSpace() => Device.FreeMegabytes() >= GameSettingInitial.hardLimitMB;

    /// <summary>
    /// Records the result of the check, not that it ran: 0 means less space than the hard limit.
    /// </summary>
    public static void DoCheckFreeSpace() => Prefs.SetInt(GameSettingInitial.isCheckFreeSpace, CheckFreeSpace() ? 1 : 0);

    public static void LoadLocalFirst()
    {
        Settings.LoadLocalFirst();
        Prefs.SetInt(GameSettingInitial.isLoadLocalFirst, 1);
    }

    /// <summary>
    /// Clears its marker, and does so before the load, whereas the loaders above set theirs to 1
    /// afterwards.
    /// </summary>
    public static void RefreshGameVersionsData()
    {
        Prefs.SetInt(GameSettingInitial.isRefreshGameVersionsData, 0);
        Settings.LoadLocalGameVersionsData();
    }

    /// <summary>
    /// The marker is written in the callback, when the outcome is known.
    /// </summary>
    public static void RefreshGameConfigData() =>
        Settings.RefreshGameConfigData(success => Prefs.SetInt(GameSettingInitial.isRefreshGameConfigData, success ? 1 : 0));

    /// <summary>
    /// The two markers differ in meaning. Fetched says that the attempt is over, even if it failed;
    /// activated is set only after a fetch that succeeded by both the call and the source's own
    /// status.
    /// </summary>
    public static async Task FetchFirebaseConfig()
    {
        var source = FireBaseConfigManager.Instance.Source;
        var isFetched = await Succeeds(source.Fetch);
        Prefs.SetInt(GameSettingInitial.isRemoteConfigFetched, 1);
        if (!isFetched || source.LastFetchStatus != LastFetchStatus.Success) return;
        await Succeeds(source.Activate);
        Prefs.SetInt(GameSettingInitial.isRemoteConfigActivated, 1);
    }

    public static void AdInit()
    {
        AdsHelperV2.Init();
        Prefs.SetInt(GameSettingInitial.isAdInit, 1);
    }

    public static IEnumerator CheckAndLoadConfigSongCoroutine<T>(
        string url, string version, Action<T, string> onComplete, Action<string, string> onError, string gmName, bool checkCompress)
        where T : ConfigSongData, new() =>
        TableDownload.CheckAndLoadConfigSongCoroutine(url, version, onComplete, onError, gmName, checkCompress, true,
            retryUncompressed: true);

    /// <summary>
    /// Turns an exception into a warning and false, so a failed fetch does not break the caller.
    /// The work is started inside the try, which also covers what it throws before its first await.
    /// </summary>
    private static async Task<bool> Succeeds(Func<Task> work)
    {
        try
        {
            await work();
            return true;
        }
        catch (Exception exception)
        {
            LogV2.LogWarning("The early fetch of the configuration failed: " + exception.Message);
            return false;
        }
    }

    private static IEnumerator Steps()
    {
        // The logo reaches the screen first.
        yield return null;
        LoadLocalGameVersions();
        LoadLocalFirst();
        yield return null;
        LoadDefaultFirebaseConfig();
        // Not waited for, so IsDone says nothing about how the requests went.
        ConfigurationStart.StartRequests();
        yield return null;
        // The splash and the storage popups need texts before the chain has chosen the language.
        Localization.LoadFolder(GameSettingInitial.TextsFolder);
        // IsDone follows last, so whoever waits for it finds the texts loaded and a language
        // chosen.
        Localization.Language = ServiceSteps.FittingLanguage;
        IsDone = true;
    }
}
