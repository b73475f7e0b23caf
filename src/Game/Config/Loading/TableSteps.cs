/*
 * Runs the table steps of the start-up chain, most of them through Load, which tries the wanted
 * table, then an older cached copy, then the shipped one. A step describes its table in a Source
 * and passes an install callback that puts the result into the shared ConfigManager. Song tables
 * that only ship with the game go through ParseShipped instead. The version numbers kept in the
 * preferences say which copy was last accepted, and -1 marks one that could not be read. The
 * remote settings and the version data are read when a step is called, so they have to be there
 * first.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The start-up steps that load the configuration tables. A failed download or a damaged local copy is reported and the shipped
/// table takes its place; the chain stops only when that cannot be read either.
/// </summary>
public static partial class TableSteps
{
    private const string ArtistUrl = Deployment.ContentHost + "kpop/Discovery_mapping_artist_2.txt";

    private static ConfigManager Config => ConfigManager.Instance;
    private static GameConfigFirebase Remote => Config.configsFrb;
    /// <summary>
    /// Before the version data is loaded, the steps get a fresh model with its default numbers
    /// instead of null.
    /// </summary>
    private static GameVersionModel Versions => Config.versionsData ?? new();
    private static bool IsDevMode => GameSettingInitial.Instance.bDevMode;

    /// <summary>The shop's products always come from the shipped table.</summary>
    public static ConfigCallBack DownLoadIAPConfig() => new(true, ShippedTables.Read(ShippedTables.Products) ?? "", true);

    public static void StepLoadIAPConfig(IStartChain chain)
    {
        const string versionKey = "PREF_CONFIG_IAP_VERSION";
        var game = Config.configs;
        var file = game.FILE_LOCAL_CONFIG_IAP;
        var country = GeoLocationManager.Instance.GetCountryCode();
        // The address is only recorded at the end of the step. The products themselves are parsed
        // from the shipped table.
        var url = LazyConfigLoader.GetLinkConfigByCountry(country, ABName.AB_IAP_CONFIG, game.iapDataConfigs,
            GameConfigModel.DEFAULT_IAP_URL);
        LazyConfigLoader.SeedIfOutdated(file, versions => versions.Config_IAP_version, versionKey, "GM_IAP_CONFIG");
        // Has to be read before the version is written below; afterwards the two numbers would be
        // equal at every start, and a new address would go unrecorded.
        var isSame = Prefs.GetInt(versionKey) == Versions.Config_IAP_version;
        if (TableCheck.Parse<ConfigIAPItem>(ShippedTables.Products, DownLoadIAPConfig().data) is not { } products)
        {
            // Forgets the accepted version, so that the next start does not take the products for
            // up to date.
            Prefs.SetInt(versionKey, -1);
            chain.OnInitFailed("The shop's products cannot be read");
            return;
        }

        Config.configIAPItem = products;
        Prefs.SetInt(versionKey, Versions.Config_IAP_version);
        // Follows the assignment of the products, so that the shop service starts with the new
        // table in place.
        InitializeIAPService();
        if (!isSame) Prefs.SetString("GM_IAP_CONFIG", url);
    }

    public static void InitializeIAPService() => IAPManager.Instance.Initialize(true);

    /// <summary>
    /// Has no address and no Step, so a table that cannot be read is neither reported nor allowed
    /// to stop the start; the icons then keep their former value.
    /// </summary>
    public static IEnumerator StepLoadPlaylistIcon(IStartChain chain) => Load<ConfigPlaylistIcon>(
        chain, new(ShippedTables.PlaylistIcons, "", "PREF_PLAYLIST_ICON_VERSION", Versions.ConfigPlaylistIcon_Version),
        (table, _) => Config.configPlaylistIcons = table);

    /// <summary>
    /// Only a damaged local copy has an error text here, so other failures fall back unreported. As
    /// Step is set, an unreadable shipped table still stops the chain.
    /// </summary>
    public static IEnumerator StepLoadConfigUserLevel(IStartChain chain) => Load<ConfigUserLevel>(
        chain,
        new(ShippedTables.Levels, "", "Pref_Level_Version", Versions.ConfigUserLevel_Version)
        {
            Step = "FN_loading_step8",
            BadCopyError = "Download game config fail",
        },
        (table, _) => Config.configUserLevel = table);

    public static IEnumerator StepDownloadConfigOnlineSongs(IStartChain chain) => ParseShipped(ShippedTables.BattleSongs, table =>
    {
        if (table != null)
        {
            Config.ConfigOnlineSong = table;
            return;
        }

        chain.LogGameOpenError("FN_loading_step10", "Parse config online song fail");
        LogV2.Log(LogV2Type.LOG_CONFIG, "End OnStep5_10: load local ConfigOnlineSong ERROR", verbose: true);
        chain.OnInitFailed("The battles' songs cannot be read");
    });

    public static IEnumerator StepArtistDiscoveryConfig(IStartChain chain) => Load<ConfigArtistDiscovery>(
        chain,
        new(ShippedTables.Artists, ArtistUrl, "PREF_ARTIST_DISCOVEY_VERSION", Versions.ConfigArtistDiscovery_Version)
        {
            IsSameVersion = !IsDevMode,
            Step = "FN_loading_step11",
            DownloadError = "Download artist discovery fail",
            BadDownloadError = "Artist discovery fail to deserialize",
        },
        (table, _) =>
        {
            Config.configArtistDiscovery = table;
            if (IsDevMode) Prefs.SetString(PackGmKey, ArtistUrl);
        });

    public static IEnumerator Step5_15_WordHuntConfig(IStartChain chain)
    {
        const string versionKey = "PREF_WORD_HUNT_VERSION";
        chain.TraceStep("config_word_hunt");
        LogV2.Log(LogV2Type.LOG_CONFIG, "Step5_15: WordHuntConfig", verbose: true);
        var version = Versions.ConfigWordHunt_Version;
        // Everything up to the return runs when the method is called, not when the chain first
        // advances the enumerator.
        var url = LazySteps.WordHuntUrl();
        var file = LazyConfigLoader.GetLocalFileName(url, $"{version}");
        // Comes before the stored version is compared below, so that the comparison sees what the
        // seeding has left.
        LazyConfigLoader.SeedIfOutdated(file, versions => versions.ConfigWordHunt_Version, versionKey, "GM_ARTIST_CONFIG");
        // The local file's name is made from address and version, so the shipped table has to be
        // named separately. Without a Step, a failure does not stop the start.
        var source = new Source(file, url, versionKey, version)
        {
            IsSameVersion = Prefs.GetInt(versionKey) == version,
            Shipped = ShippedTables.WordHunt,
        };
        return Load<ConfigWordHuntReward>(chain, source, (table, _) => Config.configWordHunt = table);
    }

    /// <summary>The tables that have no numbered step: quests, special songs, artists and genres, rewards, the genre list.</summary>
    public static IEnumerator LoadFeatureTables(IStartChain chain)
    {
        // These three may end up null when the shipped text cannot be parsed. Nothing is reported,
        // so code that uses them must allow for it.
        Config.configDailyQuest = Shipped<ConfigDailyQuest>(ShippedTables.Quests);
        Config.ConfigSpecialSong = Shipped<ConfigSpecialSong>(ShippedTables.SpecialSongs);
        Config.ArtistAndGenreConfigData = Shipped<ConfigArtistAndGenreData>(ShippedTables.ArtistsAndGenres);
        yield return ParseShipped(ShippedTables.ShardSongs, table => Config.ConfigSongShard = table);
        yield return Step5_15_WordHuntConfig(chain);
        var loader = LazyConfigLoader.Instance;
        loader.IsUsingLazyConfigLoader = true;
        loader.OnStep5_4_DownloadConfigLevelReward();
        loader.OnStep5_5_DownloadConfigDailyReward();
        loader.OnStep5_9_DownloadConfigGenreSong();
        if (ABTestManager.Instance.EnableCosmeticShop) loader.OnStep5_2_DownloadConfigCosmeticShop();
        // Comes after the requests above, and yielding it holds the step until the parsing is
        // done.
        yield return loader.ParseAll();
    }

    /// <summary>A game that was closed in kid mode opens in it. Needs the profile.</summary>
    public static IEnumerator LoadKidCatalogue()
    {
        if (!ABTestManager.Instance.IsInKidMode) yield break;
        LazyConfigLoader.Instance.LoadKidTables();
        yield return LazyConfigLoader.Instance.ParseAll();
        // Waits for the parsing above, so that the packs are refreshed against the children's
        // tables. Without packs there is nothing to refresh.
        Config.configSongPack?.RefreshAllPacks();
        // The profile was loaded before kid mode was known, and so with the adult's favourites.
        PlayerDataService.Instance.RebuildFavorites();
    }

    private static T? Shipped<T>(string name) where T : class, IConfigDataTable, new() =>
        TableCheck.Parse<T>(name, ShippedTables.Read(name));

    private static IEnumerator ParseShipped(string name, Action<ConfigSongData?> onParsed) =>
        TableCheck.ParseSongs(name, ShippedTables.Read(name), onParsed);

    /// <param name="install">Also receives whether the table is the one asked for, and not a fallback.</param>
    private static IEnumerator Load<T>(IStartChain chain, Source source, Action<T, bool> install) where T : class, IConfigDataTable, new()
    {
        // Puts a local copy in place first, so that the download step has something to fall back
        // on.
        TableCache.SeedIfMissing(source.File);
        var answer = new ConfigCallBack();
        T? table = null;
        // The last argument both judges and parses: it tells the downloader whether the text is
        // usable and leaves the result in table. For a downloaded text, table is therefore already
        // set when this line ends.
        yield return TableDownload.DownloadGameConfig(
            chain, given => answer = given, source.IsSameVersion, source.File, source.Url,
            text => (table = TableCheck.Parse<T>(source.File, text)) != null);
        // A local answer brings its text along and is parsed here, replacing whatever an
        // unsuccessful download left in table.
        if (answer.isLocal) table = TableCheck.Parse<T>(source.File, answer.data);
        if (table != null)
        {
            Prefs.SetInt(source.VersionKey, source.Version);
            install(table, true);
            yield break;
        }

        // The local copy is damaged, so its stored version must no longer vouch for it.
        if (answer.isLocal) Prefs.SetInt(source.VersionKey, -1);
        // Three outcomes are told apart: no answer, a local copy that does not parse, and a
        // download that does not parse. A null text means that the step does not report that case.
        var error = !answer.result ? source.DownloadError : answer.isLocal ? source.BadCopyError : source.BadDownloadError;
        if (source.Step != null && error != null) chain.LogGameOpenError(source.Step, error);
        // After a local answer this is skipped, because that copy has just failed. Otherwise an
        // earlier download may still be good, and it is preferred to the shipped table.
        if (!answer.isLocal && TableCache.Read(source.File) is { } older) table = TableCheck.Parse<T>(source.File, older);
        if (table == null)
        {
            // Nothing cached is readable. Deleting the copy lets SeedIfMissing place a new one at
            // the next start, and the stored address goes too, as it would name a copy that is
            // gone.
            TableCache.Delete(source.File);
            if (source.AddressKey != null) Prefs.Delete(source.AddressKey);
            table = Shipped<T>(source.Shipped);
        }

        // False tells the step that it got a fallback: the song packs then leave their address
        // unrecorded. The version is not written on this path either.
        if (table != null) install(table, false);
        else if (source.Step != null) chain.OnInitFailed($"{source.Shipped} cannot be read");
    }

    /// <summary>Where a table comes from, and what its step reports.</summary>
    private sealed record Source(string File, string Url, string VersionKey, int Version)
    {
        public bool IsSameVersion { get; init; } = true;
        /// <summary>
        /// The shipped table usually has the local copy's name; only a step whose local name
        /// differs has to set this.
        /// </summary>
        public string Shipped { get; init; } = File;

        /// <summary>The preference that names the address of the local copy.</summary>
        public string? AddressKey { get; init; }

        /// <summary>The step's event; without one the game starts also when the table is missing.</summary>
        public string? Step { get; init; }
        public string? DownloadError { get; init; }
        public string? BadDownloadError { get; init; }
        public string? BadCopyError { get; init; }
    }
}
