using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>One registered step of the <see cref="LazyConfigLoader"/>.</summary>
public sealed class StepConfig
{
    public string configURL = "";
    public string localName = "";

    /// <summary>The table's text; null when its download failed.</summary>
    public string? urlData;
    public string versionNamePref = "";
    public int versionID;

    /// <summary>The fetch is over, from the local copy or the web.</summary>
    public bool isDownloaded;
    public bool isLocal;

    /// <summary>Parsed, or given up.</summary>
    public bool isParsed;
}

/// <summary>
/// Replaces tables while the game runs. Steps fetch their texts at once and parse them one at a time when a caller raises
/// <see cref="IsStartLazyLoading"/>; then <see cref="NextLazyParseConfig"/> runs. The steps are listed in <see cref="LazySteps"/>.
/// </summary>
public sealed partial class LazyConfigLoader : SingletonMono<LazyConfigLoader>
{
    public static readonly Dictionary<string, StepConfig> listConfig = [];

    /// <summary>Parsing may start. Falls back to false when all steps have finished.</summary>
    public static bool IsStartLazyLoading { get; set; }

    public static bool isBusyParse { get; private set; }

    /// <summary>A reload is under way.</summary>
    public bool IsUsingLazyConfigLoader { get; set; }

    /// <summary>Runs after every reload, until a caller replaces it.</summary>
    public Action? NextLazyParseConfig { get; set; }

    /// <summary>"kid_songdata.txt" of version 7 gives "kid_songdata_7".</summary>
    public static string GetLocalFileName(string url, string version) => $"{Helpers.GetFileNameInUrl(url, "")}_{version}";

    /// <summary>The test's option data, else the country's address, else the default.</summary>
    public static string GetLinkConfigByCountry(string country, ABName test, LinkConfig? links, string defaultUrl) =>
        AbtestController.Instance.GetDataOptionAb(test) is { Length: > 0 } option
            ? option : links?.GetDataWithCoutryCode(country)?.url ?? defaultUrl;

    /// <summary>The text of the local copy, else of the shipped table, else null.</summary>
    public static string? GetLocalData(string fileName, string gmKey)
    {
        var name = fileName.Replace(".txt", "");
        if (TableCache.Read(name) is { } cached)
        {
            if (cached.Length > 0) return cached;
            LogV2.LogWarning("Invalid local cached data: " + name);
        }

        Prefs.SetString(gmKey, name);
        var shipped = ShippedTables.Read(name);
        if (shipped == "")
        {
            LogV2.LogWarning("Invalid embed data in Resources: " + name);
            return null;
        }

        if (shipped != null) TableCache.Write(name, shipped);
        return shipped;
    }

    /// <summary>Makes the shipped table the local copy when it is newer, or when the copy or its version is missing.</summary>
    /// <param name="localVersion">In place of the version that the last run recorded.</param>
    public static void SeedIfOutdated(string file, Func<GameVersionModel, int> versionOf, string versionKey, string? gmKey,
        int? localVersion = null)
    {
        var settings = GameSettingInitial.Instance;
        var shipped = versionOf(settings.VersionFromResource);
        if (shipped <= (localVersion ?? versionOf(settings.VersionOldLocal)) && TableCache.Exists(file) && Prefs.Has(versionKey)) return;
        if (gmKey != null) Prefs.SetString(gmKey, file);
        TableCache.Seed(file);
        Prefs.SetInt(versionKey, shipped);
    }

    /// <summary>Registers a data step. With <paramref name="isDownloaded"/> its local copy will do.</summary>
    public void DownloadConfig(string stepName, string url, bool isDownloaded, string localName, string versionNamePref, int version)
    {
        var text = isDownloaded ? TableCache.Read(localName) : null;
        DownloadSongConfig(stepName, url, text != null, localName, versionNamePref, version, text);
    }

    /// <summary>Registers a song step. With <paramref name="isDownloaded"/> it has its text already.</summary>
    public void DownloadSongConfig(string stepName, string url, bool isDownloaded, string localName, string versionName, int version,
        string? text)
    {
        var step = new StepConfig
        {
            configURL = url,
            localName = localName,
            versionNamePref = versionName,
            versionID = version,
            isDownloaded = isDownloaded,
            isLocal = isDownloaded,
            urlData = isDownloaded ? text : null,
        };
        listConfig[stepName] = step;
        if (isDownloaded) return;
        StartRoutine(TableDownload.Fetch(url, bytes =>
        {
            step.urlData = bytes == null ? null : TableDownload.ToText(bytes);
            step.isDownloaded = true;
        }));
    }

    /// <summary>Parses a data step. A text that is refused is downloaded once more; after that the step is given up.</summary>
    public IEnumerator ParseDataConfig(string stepName, Func<string, bool>? parser)
    {
        if (Registered(stepName) is not { } step) yield break;
        isBusyParse = true;
        yield return null;
        var isSound = Parses(step);
        if (!isSound && step.urlData != null)
        {
            if (step.isLocal) TableCache.Delete(step.localName);
            DownloadConfig(stepName, step.configURL, false, step.localName, step.versionNamePref, step.versionID);
            step = listConfig[stepName];
            yield return Wait.Until(() => step.isDownloaded);
            isSound = Parses(step);
        }

        if (!isSound)
        {
            LogV2.LogError(
                $"Could not re download and reparse data, escape here, {stepName} url {FileUtilities.WithoutQuery(step.configURL)}");
        }
        else if (!step.isLocal)
        {
            TableCache.Write(step.localName, step.urlData);
            Prefs.SetInt(step.versionNamePref, step.versionID);
            LogV2.Log("Finish Parse: " + stepName);
        }

        step.isParsed = true;
        isBusyParse = false;

        bool Parses(StepConfig given) => given.urlData != null && parser != null && parser(given.urlData);
    }

    public void ParseSongConfig(string stepName, Action<bool, ConfigSongData> callback)
    {
        if (Registered(stepName) is not { } step)
        {
            callback(false, new());
            return;
        }

        isBusyParse = true;
        StartRoutine(TableCheck.ParseSongs<ConfigSongData>(step.localName, step.urlData, table =>
        {
            if (table == null) TableCache.Delete(step.localName);
            else if (!step.isLocal) TableCache.Write(step.localName, step.urlData);
            step.isParsed = true;
            isBusyParse = false;
            callback(table != null, table ?? new());
        }));
    }

    /// <summary>Lets the posted steps parse, and waits for the end of the reload.</summary>
    public IEnumerator ParseAll()
    {
        IsStartLazyLoading = IsUsingLazyConfigLoader;
        while (IsStartLazyLoading) yield return null;
    }

    public void CheckStatusLazy()
    {
        if (_runningSteps > 0 || listConfig.Values.Any(step => !step.isParsed)) return;
        try
        {
            NextLazyParseConfig?.Invoke();
        }
        finally
        {
            IsUsingLazyConfigLoader = false;
            IsStartLazyLoading = false;
            listConfig.Clear();
        }
    }

    // A reload may span a change of screens.
    public override void OnCreate()
    {
        Node.Keep();
        ChangeMainBG.IsReloading = () => IsStartLazyLoading && IsUsingLazyConfigLoader;
    }

    public override void OnFrame()
    {
        if (IsUsingLazyConfigLoader && IsStartLazyLoading) CheckStatusLazy();
    }

    private static StepConfig? Registered(string stepName)
    {
        if (!listConfig.TryGetValue(stepName, out var step)) LogV2.LogError("Fail to cache, something when wrong with " + stepName);
        return step;
    }
}
