/*
 * Loads the tutorial list, the main list and the hints at start-up, and replaces the main list
 * later in a running game. For a list, an address is chosen first, and getLocalFileNameFromURL
 * then tells whether a shipped copy answers for it; only otherwise is a download or a cached copy
 * tried. A list that fails gives way to a shipped one, and the chain is told to fail when that
 * cannot be parsed either. The stored address links start-up and refresh: a success writes it and
 * both compare with it. ChooseAddress reads the profile and the remote settings, so these must be
 * loaded before it runs.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The tutorial's and the main song list, and the loading hints. A list is downloaded only when the game ships no copy of it.
/// </summary>
public static partial class TableSteps
{
    public const string songdata_file = ShippedTables.Songs;
    public const string tutdata_file = ShippedTables.TutorialSongs;
    /// <summary>
    /// Must stay a constant, since getLocalFileNameFromURL uses it as a switch pattern. The whole
    /// text has to match: with a query added, the same address counts as one without a shipped
    /// copy.
    /// </summary>
    public const string song_url_release = ListHost + songdata_file + ".txt";
    public const string song_tut_url_release = ListHost + tutdata_file + ".txt";
    public const string song_url_dev = Deployment.ContentHost + "sheets/" + songdata_file + ".txt?output=tsv";
    public const string song_tut_url_dev = Deployment.ContentHost + "sheets/" + tutdata_file + ".txt?output=tsv";
    public const string MainSongListPrefKey = "main_song_list_pref_key";
    internal const string SongGmKey = "GM_SONG_CONFIG";

    private const string ListHost = Deployment.ContentHost + "song_list/classic_n_android/";
    private const string HintsUrl = Deployment.ContentHost + "kpop/loading-hints.txt";

    /// <summary>The refreshes must not put the grown-ups' tables in place of the children's.</summary>
    private static bool IsKidCatalogue => ABTestManager.Instance.IsInKidMode;

    public static IEnumerator LoadConfigTutorialSong(IStartChain chain)
    {
        if (PlayerDataService.Instance.isTutorialDone)
        {
            // An empty table instead of null, so that code reading the list after the tutorial
            // still finds an object.
            Config.ConfigTutorialSongData = new ConfigSongData();
            yield break;
        }

        var url = OrElse(TutorialUrl(), song_tut_url_release);
        var shipped = getLocalFileNameFromURL(url);
        ConfigSongData? table = null;
        // A download needs all four: no shipped copy for the address, a connection, a chain not
        // forced offline, and remote settings that have arrived. If one is lacking, the shipped
        // list below is used.
        if (shipped.Length == 0 && Device.IsOnline && !chain.forceLoadOffline && GlobalService.Instance.IsFetchDataFbSuccess)
        {
            TrackingCountrySong("tutorial_localize", "Remote");
            LogV2.Log("TUT songURL Remote : " + song_tut_url_release);
            byte[]? bytes = null;
            yield return WithProgress(chain, TableDownload.Fetch(url, fetched => bytes = fetched), 0.5f, 11);
            var name = Helpers.GetFileNameInUrl(url, "");
            if (bytes != null)
                yield return TableCheck.ParseSongs<ConfigSongData>(name, TableDownload.ToText(bytes), parsed => table = parsed);
            // The table is null both when no bytes came and when the text did not parse, so one
            // report covers the two cases.
            if (table == null) chain.LogGameOpenError("FN_loading_step6", "Load data error:\n" + FileUtilities.WithoutQuery(url));
        }

        if (table == null)
        {
            LogV2.Log("TUT songURL Cache : " + song_tut_url_release);
            // An address without a shipped copy gave an empty name, which OrElse turns into the
            // usual tutorial list.
            yield return ParseShipped(OrElse(shipped, tutdata_file), parsed => table = parsed);
        }

        LogV2.Log(LogV2Type.LOG_CONFIG, table != null ? "CONFIG TUTORIAL SONG: Succeeded" : "CONFIG TUTORIAL SONG Error !!!",
            verbose: true);
        if (table != null) Config.ConfigTutorialSongData = table;
        else chain.OnInitFailed("CONFIG TUTORIAL SONG Error");
    }

    public static IEnumerator OnStepDownloadSongConfig(IStartChain chain)
    {
        yield return WithProgress(chain, LoadMainList(chain), 0.85f, 21);
        NextStepAfterDownloadSongList(chain);
    }

    /// <summary>
    /// Passes by the cache and reads the shipped main list, which makes it the last resort of
    /// LoadMainList.
    /// </summary>
    public static IEnumerator LoadSongListFromLocal(Action<ConfigSongData?> onParsed) => ParseShipped(songdata_file, onParsed);

    public static IEnumerator OnStepDownloadHint(IStartChain chain)
    {
        var url = OrElse(Remote.hint_url, HintsUrl);
        string[]? hints = null;
        // The usual address stands for the hints the game ships, so only a different one is worth
        // a download.
        if (url != HintsUrl && Device.IsOnline)
        {
            var loader = TableDownload.CheckAndLoadHintsSongCoroutine(
                url, "1.0", (lines, _) => hints = lines, (_, _) => LogV2.LogError("FAIL to download song config "), SongGmKey, true, true);
            yield return WithProgress(chain, loader, 0.85f, 21);
        }

        // The hints are still null when the download was skipped or failed. The shipped lines are
        // parsed then, and an absent text counts as an empty one.
        Config.hints = [.. hints ?? TableDownload.ParseHintsData(ShippedTables.Read(ShippedTables.Hints) ?? "")];
    }

    /// <summary>Replaces the main list when its address has changed. The result screen calls it.</summary>
    public static void DownloadSongConfigOTA()
    {
        var start = Clock.RealTime;
        var url = OrElse(getSongListUrl(), song_url_release);
        // With nothing stored, the release address counts as the last one. LoadMainList relies on
        // this when it deletes the key after a failure.
        var isChanged = Prefs.GetString(MainSongListPrefKey, song_url_release) != url;
        AnalyticsHelper.LogSongListOTACheck(isChanged);
        if (!isChanged || !Device.IsOnline || IsKidCatalogue) return;
        LogV2.Log("songURL OTA : " + FileUtilities.WithoutQuery(url));
        AnalyticsHelper.LogSongListOTALoadStart(url);
        TableDownload.Start(TableDownload.CheckAndLoadConfigSongCoroutine<ConfigSongData>(
            url, "", Install, (_, _) => LogV2.LogError("FAIL to download song config OTA"), SongGmKey, true, true));

        void Install(ConfigSongData table, string from)
        {
            if (IsKidCatalogue) return;
            Config.configSongData = table;
            // The player's first songs stand open on top again, and the cached orders let go of the old table.
            var player = PlayerDataService.Instance;
            if (player.genreSelectRearrange)
            {
                player.ResetCommonVar();
                player.ArrangeSongBasedOnData();
            }

            player.BuildCacheCategoryPosition();
            RememberAddress(MainSongListPrefKey, SongGmKey, url);
            AnalyticsHelper.LogSongListOTALoadSuccess(url, (float)(Clock.RealTime - start));
            // Announced after the table, the player's order and the address are in place, so that
            // listeners read the new state.
            MessageBus.Annouce(new Message(MessageBusType.SongListChanged));
            QVNHelper.Instance.FilterNewTable();
        }
    }

    /// <summary>
    /// With the creative switch on, the advertisement decides and dev mode has no say; with it off,
    /// dev mode gets its own sheet and other builds the kpop list. The result may be empty, so both
    /// callers put the release address in its place.
    /// </summary>
    public static string getSongListUrl()
    {
        if (!Remote.enable_creative_to_product) return IsDevMode ? song_url_dev : Remote.kpop_songlist_main;
        var isKpop = UserAcquisition.IsKpopCreative();
        var url = isKpop ? Remote.kpop_songlist_main : Remote.songlist_main;
        LogV2.Log(
            $"GameInitializer => {(isKpop ? "KpopCreative" : "NonKpopCreative")}, kpop_songlist_main = {FileUtilities.WithoutQuery(url)}");
        return url;
    }

    /// <summary>The name of the shipped copy of a list; empty when there is none.</summary>
    public static string getLocalFileNameFromURL(string url) => url switch
    {
        song_url_release => songdata_file,
        ListHost + ShippedTables.OtherSongs + ".txt" => ShippedTables.OtherSongs,
        song_tut_url_release => tutdata_file,
        _ => "",
    };

    public static string? GetUrlTutSong()
    {
        var lists = Remote.songlist_localize_tut;
        var url = ForCountry(lists);
        string?[] all = [lists.urlUS, lists.urlID, lists.urlKR, lists.urlJP];
        LogV2.Log(string.Join(' ', all.Select(each => FileUtilities.WithoutQuery(each ?? ""))));
        LogV2.Log($"{FileUtilities.WithoutQuery(url ?? "")} {GeoLocationManager.Instance.GetCountryCode()}");
        return url;
    }

    public static string? GetUrlSongList() => ForCountry(Remote.songlist_localize_main);

    public static void TrackingCountrySong(string nameEvent, string country) =>
        AnalyticsHelper.LogNormalAnalytic(nameEvent, "country", country);

    private static void NextStepAfterDownloadSongList(IStartChain chain) =>
        LogV2.LogWarning("StepDownloadSongConfig:: " + chain.StepSeconds);

    /// <summary>
    /// Tries the chosen address first and the shipped main list second. The table variable carries
    /// the outcome between the stages: null means that nothing usable has been found so far.
    /// </summary>
    private static IEnumerator LoadMainList(IStartChain chain)
    {
        const string step = "FN_loading_step7";
        var (url, isChanged) = ChooseAddress(MainSongListPrefKey, song_url_release, getSongListUrl);
        if (PlayerDataService.Instance.isTutorialDone) AnalyticsHelper.LogSongListOTACheck(isChanged);
        if (isChanged) AnalyticsHelper.LogSongListOTALoadStart(url);
        ConfigSongData? table = null;
        // A shipped address needs neither network nor cache. It still counts as a success below
        // and is remembered, so moving back to it from a remote list is seen as a change only
        // once.
        if (getLocalFileNameFromURL(url) is { Length: > 0 } shipped)
        {
            LogV2.Log("songURL Cached : " + song_url_release);
            yield return ParseShipped(shipped, parsed => table = parsed);
        }
        else if ((Device.IsOnline && !chain.forceLoadOffline) || TableCache.Exists(Helpers.GetFileNameInUrl(url, "")))
        {
            // Also reached offline when the cache holds a file with the address's name, so that a
            // list downloaded earlier can still be used.
            LogV2.Log("songURL Remote : " + FileUtilities.WithoutQuery(url));
            yield return TableDownload.CheckAndLoadConfigSongCoroutine<ConfigSongData>(url, "", (loaded, _) => table = loaded, (error, _) =>
            {
                LogV2.LogError("FAIL to download song config ");
                chain.LogGameOpenError(step, error);
            }, SongGmKey, true, true);
        }

        if (table != null)
        {
            // Only the list that belongs to the address gets here. The fallback in the other
            // branch is not recorded, or it would pass for the requested list.
            RememberAddress(MainSongListPrefKey, SongGmKey, url);
            if (isChanged) AnalyticsHelper.LogSongListOTALoadSuccess(url, chain.StepSeconds);
        }
        else
        {
            // The result screen's refresh sees a change then, and tries again. The address of an earlier list stays, since its copy may
            // serve an offline start.
            if (!isChanged) Prefs.Delete(MainSongListPrefKey);
            // Example: X is stored and chosen again, but fails. With the key deleted, the refresh
            // compares X with the release address, finds them different and downloads X.
            yield return LoadSongListFromLocal(parsed => table = parsed);
        }

        if (table == null)
        {
            // Leaves before the waiting flag is cleared, so that flag goes down only when a list
            // is in place.
            chain.LogGameOpenError(step, "Parse local song config fail");
            chain.OnInitFailed("The song list cannot be read");
            yield break;
        }

        Config.configSongData = table;
        chain.bWaitDownloadConfig = false;
    }

    private static string TutorialUrl()
    {
        // The switch is tested first, so the attribution is asked only when the advertisement
        // matters; with the switch off the kpop list is taken.
        var isKpop = !Remote.enable_creative_to_product || UserAcquisition.IsKpopCreative();
        var url = isKpop ? Remote.kpop_songlist_tutorial : Remote.songlist_tutorial;
        var choice = isKpop ? "KpopCreative, kpop_songlist_tutorial" : "NonKpopCreative, songlist_tutorial";
        if (Remote.enable_creative_to_product) LogV2.Log($"GameInitializer => {choice} = {FileUtilities.WithoutQuery(url)}");
        // Dev mode wins over the choice made above, which has then only been logged.
        return IsDevMode ? song_tut_url_dev : url;
    }

    /// <summary>New players get the usual address; the others the remote one, or offline the one they had.</summary>
    private static (string Url, bool IsChanged) ChooseAddress(string prefKey, string usual, Func<string> remote)
    {
        // Comes first, so that outdated copies are gone before a caller looks into the cache for
        // the address.
        TableCache.DropOutdated();
        var last = Prefs.GetString(prefKey, usual);
        // Example with A stored and B set remotely, for a player past the tutorial: online gives B
        // and a change, offline gives A and no change. If the remote settings did not arrive, the
        // usual address is taken, which is a change when A differs from it. The remote delegate
        // runs only in the branch that needs it, so its logging and its look at the attribution
        // are otherwise spared.
        var url = !PlayerDataService.Instance.isTutorialDone || !GlobalService.Instance.IsFetchDataFbSuccess ? usual
            : Device.IsOnline || last.Length == 0 ? OrElse(remote(), usual)
            : last;
        return (url, url != last);
    }

    private static void RememberAddress(string prefKey, string gmKey, string url)
    {
        // The first key is the one ChooseAddress and the refreshes compare with. The second
        // receives the same address, and the two must be written together to agree.
        Prefs.SetString(prefKey, url);
        Prefs.SetString(gmKey, url);
        Prefs.SaveSoon();
    }

    /// <summary>
    /// Matches lower-case codes exactly: "kr" gives the Korean address, while "KR" or "fr" gives
    /// null, which the callers must expect.
    /// </summary>
    private static string? ForCountry(SongConfigRemoteModel lists) => GeoLocationManager.Instance.GetCountryCode() switch
    {
        "us" => lists.urlUS,
        "id" => lists.urlID,
        "kr" => lists.urlKR,
        "jp" => lists.urlJP,
        _ => null,
    };

    private static string OrElse(string? text, string fallback) => string.IsNullOrEmpty(text) ? fallback : text;

    /// <summary>Runs a loader in the chain, and keeps the bar moving meanwhile.</summary>
    private static IEnumerator WithProgress(IStartChain chain, IEnumerator loader, float limit, int period)
    {
        // The bar's coroutine runs beside the loader and watches this captured variable. Clearing
        // it after the loader has ended is what lets the bar's wait finish.
        var isRunning = true;
        TableDownload.Start(chain.WaitWhile(() => isRunning, limit, period));
        yield return loader;
        isRunning = false;
    }
}
