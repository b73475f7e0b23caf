/*
 * Brings the version record and the game configuration up to date and falls back to local data
 * when the network or the text fails. The version record has to be refreshed first, because its
 * config number decides whether the stored configuration is still current. Results are published
 * in ConfigManager before they are saved, since the save methods write what is published there.
 * Callers learn the outcome through callbacks.
 */
using Starlume.Engine;

namespace Starlume;

// Refreshing the version record and the game configuration from the addresses in the build settings.
public sealed partial class GameSettingInitial
{
    private const float VersionTimeout = 15; // seconds
    private const float ConfigTimeout = 10;
    private const string UsingLocalConfig = "FILE CONFIG: Failed to download game data from the Internet, using local game config";

    /// <summary>Downloads the version record. That fails only when there is no local record to go on with.</summary>
    public void RefreshGameVersionsData(Action? onComplete = null, Action<string>? onError = null)
    {
        if (!Device.IsOnline)
        {
            UseLocal("Fail to initial game version file", "Can not connect to the Internet, using local game version data");
            return;
        }

        Log("FILE VERSION: url link: " + FileUtilities.WithoutQuery(gameVersionSLURL));
        AssetDownloader.Instance.DownloadAssetWebRequest(gameVersionSLURL, null, Fail, Take, VersionTimeout);

        void Fail(string error) => UseLocal(
            "Error trying to download game versions data \n " + error,
            "Failed to download game versions data from the Internet, using local");

        void Take(WebCall call)
        {
            Log("FILE VERSION: Successfully download game versions from the internet");
            // Text that arrives but cannot be read is treated like a failed download, and the
            // record in memory is left alone.
            if (!JsonMapper.Plain.TryRead<GameVersionModel>(call.Text, out var versions, out _))
            {
                Log("Could not de-serialize game version data downloaded from server");
                UseLocal(
                    "Error trying to parse game version data \n ",
                    "Failed to download game version data from the Internet, using local game version");
                return;
            }

            Config.versionsData = versions;
            Log("FILE VERSION: Save file version data: " + versions.config);
            SaveGameVersionsData();
            onComplete?.Invoke();
        }

        // The outcome depends on the record in memory: if there is one, the caller gets onComplete
        // just as after a download, and otherwise onError with the error text. The notice is only
        // logged.
        void UseLocal(string error, string notice)
        {
            Log("FILE VERSION: " + (Config.versionsData == null ? error : notice));
            if (Config.versionsData == null) onError?.Invoke(error);
            else onComplete?.Invoke();
        }
    }

    /// <summary>Downloads the game configuration unless the stored one has the current version.</summary>
    /// <param name="onComplete">False when the local record has to do.</param>
    public void RefreshGameConfigData(Action<bool>? onComplete = null, Action<string>? onError = null)
    {
        // Loading comes first and also publishes the stored record, so it is already in place if
        // the download then fails. With 12 stored and 12 in the version record nothing is
        // downloaded; with 13 there, or with no version record at all, the numbers differ and the
        // download goes ahead.
        var isCurrent = LoadGameConfigDataFromLocal() && Prefs.GetInt(GameConsts.PREF_CONFIG_GAME_MODEL) == Config.versionsData?.config;
        if (isCurrent)
        {
            onComplete?.Invoke(true);
            Log("FILE CONFIG: Config Model is same Version not need to download new: ");
        }
        else if (!Device.IsOnline)
        {
            Log("FILE CONFIG: Fail to load configuration file");
            onError?.Invoke("Fail to load configuration file");
        }
        else
        {
            Log("FILE CONFIG: download with url: " + FileUtilities.WithoutQuery(configSLURL));
            // The time in the query changes the address between requests, so a cache that goes by
            // address does not answer with an older file.
            var url = $"{configSLURL}?t={(long)TimeHelper.DateTimeToUnixTimeStamp(Clock.Now)}";
            DownloadFileUtil.Instance.OnDownloadFile(url, call => TakeConfig(call, onComplete, onError), null, ConfigTimeout);
        }
    }

    /// <summary>
    /// The error reaches the caller through the notice's callback, so the refresh stays open until
    /// the notice calls back.
    /// </summary>
    public static void ShowPopUpStorage(Action<string>? onError) => StorageNotice.Show(() => onError?.Invoke(Localization.Get("354")));

    private void TakeConfig(WebTransfer? call, Action<bool>? onComplete, Action<string>? onError)
    {
        // The pattern turns away both a missing transfer and one with an error. Neither counts as
        // an error for the caller, who gets false and goes on with the configuration already in
        // memory.
        if (call is not { error: null })
        {
            Log(UsingLocalConfig);
            onComplete?.Invoke(false);
            return;
        }

        // Not the text itself, which holds keys.
        LogV2.Log($"Successfully Downloaded gameconfig: {call.text.Length} characters");
        var isRead = JsonMapper.Plain.TryRead<GameConfigModel>(call.text, out var record, out _);
        if (isRead)
        {
            Config.configs = record!;
            // The limit is divided by 1024 before it is compared with the free megabytes, and
            // equality stops too: a limit of 20480 needs more than 20 free. On this way out the
            // new record is in memory, but neither the file nor its version number is stored, so
            // the next refresh still compares against the old number.
            if (record!.IS_CHECK_HARDDISK && record.freeStorageForContinue / 1024 >= Device.FreeMegabytes())
            {
                ShowPopUpStorage(onError);
                return;
            }

            Log("FILE CONFIG: Save file susscess:");
            SaveGameConfigData();
            // Only now, or the old file would pass for the new version.
            Prefs.SetInt(GameConsts.PREF_CONFIG_GAME_MODEL, Config.versionsData?.config ?? 0);
        }
        else
        {
            Log("FILE CONFIG: Could not de-serialize game data downloaded from server:");
            Log(UsingLocalConfig);
        }

        Prefs.SetString(SourceKey, configSLURL);
        // False here means that the text could not be read; the configuration in memory, its file
        // and its version number are then unchanged.
        onComplete?.Invoke(isRead);
    }

    private static void Log(string line) => LogV2.Log(LogV2Type.LOG_CONFIG, line, verbose: true);
}
