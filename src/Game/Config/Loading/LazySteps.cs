/*
 * Builds the reload steps by settling three things for each table: its address, its version, and
 * the delegates that test and fill its slot in the config manager. An address is picked from the
 * switched catalogue, A/B tests, promotions, a remembered preference or the country's links, in an
 * order that each method sets. Song lists become LazySongStep records; the other tables go through
 * Data, which adds parsing and the version preference. Building a step installs nothing: a slot
 * changes when a caller later invokes Install or TryInstall.
 */
using Starlume.Engine;
using static Starlume.LazyConfigLoader;

namespace Starlume;

/// <summary>The twelve steps of the <see cref="LazyConfigLoader"/>. Each works out its address when it is run.</summary>
internal static class LazySteps
{
    /// <summary>
    /// Read anew at each use, also inside the delegates, so a step that was built earlier fills the
    /// config manager that is current when it installs.
    /// </summary>
    private static ConfigManager Config => ConfigManager.Instance;
    private static GameConfigModel Game => Config.configs;
    /// <summary>
    /// Without version data an empty model stands in, so versions read as that model's defaults
    /// instead of failing on null.
    /// </summary>
    private static GameVersionModel Versions => Config.versionsData ?? new();
    private static AbtestController Tests => AbtestController.Instance;
    private static string Country => GeoLocationManager.Instance.GetCountryCode();

    /// <summary>The other catalogue, while it is switched on.</summary>
    private static KWRConfig? Switched => ABTestManager.Instance.ABTestKWR is { enable: true } catalogue ? catalogue : null;

    public static LazyStep Songs()
    {
        // A switched catalogue without a song address gives an empty string, not the usual list,
        // so the two catalogues are not mixed.
        var url = Switched is { } other ? other.urlMainSong ?? "" : SongsUrl();
        // The remembered address counts only if the rules ended at the country's usual list; a
        // test, membership or suggestion that chose another address keeps precedence.
        var remote = url == UsualSongsUrl ? AddressOfStart(TableSteps.MainSongListPrefKey, TableSteps.song_url_release) : null;
        var version = Switched?.versionMain ?? Versions.ConfigSongData_Version;
        var step = MainList(Step5_1_ConfigSong_real, remote ?? url, version, ShippedTables.Songs, TableSteps.SongGmKey);
        // File is computed once, when the record is constructed, and a later "with" does not
        // recompute it. The remembered address therefore needs its own name here, made with an
        // empty version instead of the version number.
        return remote == null ? step : step with { File = Helpers.GetFileNameInUrl(remote, "") };
    }

    public static LazyStep KidSongs()
    {
        // The usual country lookup with no test, falling back to the default kid list.
        var url = GetLinkConfigByCountry(Country, ABName.NONE, Game.songKidDataConfigs, GameConfigModel.DEFAULT_KID_SONG_URL);
        // Fills the same slot as the main song list, so the loaded check is also true while the
        // main list is in place.
        var step = MainList(Step5_1_ConfigSong_kid, url, Versions.ConfigSongDataKid_Version, ShippedTables.KidSongs, "GM_KID_SONG_CONFIG");
        return step with { RecordsAddress = true };
    }

    public static LazyStep GenreSongs()
    {
        LogV2.LogAppend("Step5_9_DownloadConfigGenreSongcon", false);
        // A missing genre configuration becomes an empty address, which IsOptional below permits.
        var url = OptionOr(ABName.AB_TAB_GENRE_V2, GenreController.CurrentGenreConfig?.genre_song_url);
        return new LazySongStep(
            Step5_9_DownloadConfigGenreSong, url, Versions.ConfigGenreSong_Version, ShippedTables.Songs,
            () => Config.ConfigGenreSong != null, "GM_GENRE_SONG", table => Config.ConfigGenreSong = table)
        { IsOptional = true };
    }

    public static LazyStep BattleSongs()
    {
        Log("Step5_10: DownloadConfigOnlineSongs");
        var url = OptionOr(ABName.AB_VIP_CHOOSE_SONG_ONLINE, Config.configsFrb.defaultConfig.new_online_song_url);
        // An empty address is only logged here; the step is still built, and IsOptional marks that
        // it may have none.
        if (url.Length == 0) Log("OnlineSong url is NULL! ----> SKIP to Step6");
        return new LazySongStep(
            Step5_10_DownloadConfigOnlineSongs, url, Versions.ConfigOnlineSong_Version, ShippedTables.BattleSongs,
            () => Config.ConfigOnlineSong != null, "GM_CONFIG_ONLINE_SONG", table => Config.ConfigOnlineSong = table)
        { IsOptional = true };
    }

    public static LazyStep Cosmetics()
    {
        // Held in a local so that the address, the version and LocalVersion all come from one
        // reading of the test.
        var shop = ABTestManager.Instance.CosmeticShop;
        var url = shop.url ?? "";
        Announce(Step5_2_DownloadConfigCosmeticShop, "COSMETIC SHOP " + Helpers.GetFileNameInUrl(url, $"{shop.version}"), url);
        // The shop object exists before its table does, so isLoaded is translated to null, which
        // Data takes as not loaded. The shop's own version overrides the one in the version data.
        var step = Data(
            Step5_2_DownloadConfigCosmeticShop, url, versions => versions.ConfigCosmeticShop_version, "Pref_Quest_Version",
            ShippedTables.Cosmetics,
            () => Config.CosmeticsShop.isLoaded ? Config.CosmeticsShop : null, table => Config.CosmeticsShop = table, shop.version);
        return step with { LocalVersion = shop.version };
    }

    public static LazyStep LevelRewards()
    {
        Announce(Step5_4_DownloadConfigLevelReward, "LEVEL REWARD", Game.ConfigLevelReward_Link);
        var step = Data(
            Step5_4_DownloadConfigLevelReward, Game.ConfigLevelReward_Link, versions => versions.ConfigLevelReward_version,
            "PREF_CONFIG_LEVEL_REWARD_VERSION", ShippedTables.LevelRewards, () => Config.Config_Level_Reward,
            table => Config.Config_Level_Reward = table);
        // The file name comes from the game configuration, not from address and version. A missing
        // preference reads as -1, so it stays distinct from a stored version 0.
        return step with { File = Game.FILE_LOCAL_CONFIG_LEVEL_REWARD, MissingVersion = -1 };
    }

    public static LazyStep DailyRewards()
    {
        Announce(Step5_5_DownloadConfigDailyReward, "DAILY REWARD", Game.ConfigDailyReward_Link);
        var step = Data(
            Step5_5_DownloadConfigDailyReward, Game.ConfigDailyReward_Link, versions => versions.ConfigDailyReward_version,
            "PREF_CONFIG_DAILY_REWARD_VERSION", ShippedTables.DailyRewards, () => Config.Config_daily_reward,
            table => Config.Config_daily_reward = table);
        return step with { File = Game.FILE_LOCAL_CONFIG_DAILY_REWARD, MissingVersion = -1 };
    }

    public static LazyStep Packs()
    {
        // Null and empty differ here: null means no promotion and lets the search go on, while a
        // switched catalogue without an address gives "" and ends it.
        var url = Switched is { } other ? other.urlSongpack ?? "" : PromotedPacksUrl;
        var remote = url == null ? AddressOfStart(TableSteps.AlbumPrefKey, TableSteps.urlAlbum) : null;
        // Example: with no switch, no promotion and a remembered address X, both remote and url
        // become X; with nothing remembered, the country's link is used.
        url ??= remote ?? ForCountry(Game.songPackDataConfigs);
        Announce(Step5_6_DownloadConfigSongPack, "SONG PACK", url);
        var step = Data(
            Step5_6_DownloadConfigSongPack, url, versions => versions.ConfigUserSongPack_Version, TableSteps.PackVersionKey,
            ShippedTables.Packs,
            () => Config.configSongPack, table => Config.configSongPack = table, Switched?.versionPack);
        // Seeding overwrites a local copy with the shipped table. It is off for a remembered
        // address, whose copy bears the shipped table's own name, and for the switched catalogue,
        // whose packs are other data.
        step = step with { GmKey = TableSteps.PackGmKey, IsSeeded = Switched == null && remote == null, StoresVersion = true };
        return remote == null ? step : step with { File = ShippedTables.Packs };
    }

    /// <summary>Registers under the name of the other packs; the two never run together.</summary>
    public static LazyStep KidPacks()
    {
        var url = ForCountry(Game.songPackKidConfigs);
        Announce("On" + Step5_6_DownloadConfigSongPackKid, "KID SONG PACK", url);
        // Shares its key and slot with the other packs but has its own version preference, so the
        // version of one is not taken for that of the other.
        var step = Data(
            Step5_6_DownloadConfigSongPack, url, versions => versions.ConfigKidSongPack_Version, "PREF_CONFIG_SONGPACK_KID_VERSION",
            ShippedTables.KidPacks, () => Config.configSongPack, table => Config.configSongPack = table);
        return step with { GmKey = "GM_SONGPACK_KID_CONFIG" };
    }

    public static LazyStep Artists()
    {
        Log("Step5_13: ArtistDiscoveryConfig");
        // As with the songs, a switched catalogue that names no artist table yields an empty
        // address rather than the country's table.
        var url = Switched is { } other ? other.urlArtist ?? "" : ForCountry(Game.artistDiscoveryConfigs);
        var step = Data(
            Step5_13_ArtistDiscoveryConfig, url, versions => versions.ConfigArtistDiscovery_Version, "PREF_ARTIST_DISCOVEY_VERSION",
            ShippedTables.Artists, () => Config.configArtistDiscovery, table => Config.configArtistDiscovery = table,
            Switched?.versionArtist);
        return step with { GmKey = "GM_ARTIST_CONFIG", IsSeeded = Switched == null, StoresVersion = true };
    }

    public static LazyStep KidAvatars()
    {
        Log("Step5_14: KidModeAvatarConfig");
        var step = Data(
            Step5_14_KidModeAvatarConfig, Game.kidModeAvatarConfigs, versions => versions.ConfigKidModeAvatar_Version,
            "PREF_KID_MODE_AVATAR_VERSION",
            ShippedTables.KidAvatars, () => Config.configKidModeAvatar, table => Config.configKidModeAvatar = table);
        return step with { GmKey = "GM_KID_MODE_AVATAR_CONFIG" };
    }

    public static LazyStep WordHunt()
    {
        Log("Step5_15: WordHuntConfig");
        var step = Data(
            Step5_15_WordHuntConfig, WordHuntUrl(), versions => versions.ConfigWordHunt_Version, "PREF_WORD_HUNT_VERSION",
            ShippedTables.WordHunt,
            () => Config.configWordHunt, table => Config.configWordHunt = table);
        return step with { GmKey = "GM_ARTIST_CONFIG" };
    }

    /// <summary>
    /// A non-empty address from the test wins; otherwise the address is built from the content host
    /// and the shipped table's name.
    /// </summary>
    public static string WordHuntUrl() =>
        ABTestManager.Instance.ABTestWordHunt.linkUrl is { Length: > 0 } url
            ? url : $"{Deployment.ContentHost}ConfigGenenal/{ShippedTables.WordHunt}.txt";

    /// <summary>
    /// The country's list before any test or override, which Songs compares with the result of
    /// SongsUrl.
    /// </summary>
    private static string UsualSongsUrl => Game.songDataConfigs.GetDataWithCoutryCode(Country)?.url ?? GameConfigModel.DEFAULT_SONG_URL;

    /// <summary>
    /// The first active promotion with a non-empty address wins, "45" before "46"; null if neither
    /// has one.
    /// </summary>
    private static string? PromotedPacksUrl =>
        PromotedUrl(PromoteAlbumHelper.IsActiveGlintmouseAlbum, "45") ?? PromotedUrl(PromoteAlbumHelper.IsActiveDespacitoAlbum, "46");

    /// <summary>The remote address of the last table that a start could load; null if it was the usual one.</summary>
    private static string? AddressOfStart(string prefKey, string usual) =>
        Prefs.GetString(prefKey, usual) is { Length: > 0 } url && url != usual ? url : null;

    /// <summary>Each rule overrides those above it.</summary>
    private static string SongsUrl()
    {
        // This result is handed to the next call in the place where the default address stands
        // here, so the second test builds on the first.
        var url = GetLinkConfigByCountry(Country, ABName.AB_SONG_CONFIG3, Game.songDataConfigs, GameConfigModel.DEFAULT_SONG_URL);
        url = GetLinkConfigByCountry(Country, ABName.AB_SONG_CONFIG4, Game.songDataConfigs, url);
        if (VipSubcriptionCtrl.CanUseConfigSong && VipSubcriptionCtrl.GetConfigSongURL() is { Length: > 0 } members) url = members;
        if (Config.SongSuggestionOption is { isInAbtest: true, urlSongList: { Length: > 0 } suggested }) url = suggested;
        // Comes after the member and suggested lists because it receives whichever address they
        // left; moved up, it would work on one that is then replaced.
        url = IDFAHelper.RefreshSongDataURL(url);
        var option = Tests.GetOptionAb(ABName.AB_SONG_CONFIG4);
        Log($"CONFIG SONG: url link with [AB_SONG_CONFIG3][{option}]\n{FileUtilities.WithoutQuery(url)}");
        // A negative option keeps the address found so far; from 0 upwards this test's data
        // replaces it, whatever the earlier rules chose.
        if (Tests.GetOptionAb(ABName.AB_STAGE_MILL) < 0) return url;
        Log("CONFIG SONG: url link with [AB_STAGE_MILL]\n" + FileUtilities.WithoutQuery(url));
        return Tests.GetDataOptionAb(ABName.AB_STAGE_MILL);
    }

    /// <summary>
    /// Inactive, unknown and without an address all give null, so that the callers' ?? moves on to
    /// the next candidate.
    /// </summary>
    private static string? PromotedUrl(bool isActive, string albumId) =>
        isActive && PromoteAlbumHelper.GetAlbumConfig(albumId)?.url is { Length: > 0 } url ? url : null;

    /// <summary>
    /// Gives an empty string, not null, when the country has no link, since a step's address may
    /// not be null.
    /// </summary>
    private static string ForCountry(LinkConfig links) => links.GetDataWithCoutryCode(Country)?.url ?? "";

    private static string OptionOr(ABName test, string? url) => GetLinkConfigByCountry(Country, test, null, url ?? "");

    private static LazySongStep MainList(string key, string url, int version, string shipped, string gmKey) =>
        new(key, url, version, shipped, () => Config.configSongData != null, gmKey, table => Config.configSongData = table);

    /// <summary>
    /// The version is fixed when the step is built: an explicit one wins, otherwise versionOf reads
    /// the current version data. For example, Switched?.versionPack is null while no catalogue is
    /// switched on, so the pack version comes from the version data.
    /// </summary>
    private static LazyDataStep Data<T>(
        string key, string url, Func<GameVersionModel, int> versionOf, string versionKey, string shipped, Func<T?> loaded,
        Action<T> install,
        int? version = null) where T : class, IConfigDataTable, new() =>
        new(key, url, version ?? versionOf(Versions), shipped, () => loaded() != null)
        {
            VersionKey = versionKey,
            VersionOf = versionOf,
            TryInstall = (name, text) =>
            {
                // Parsing comes before installing, so a text that is refused as cut off, faulty or
                // without rows leaves the present table in its slot.
                if (TableCheck.Parse<T>(name, text) is not { } table) return false;
                install(table);
                return true;
            },
        };

    /// <summary>
    /// The query is stripped from the address before it is logged.
    /// </summary>
    private static void Announce(string step, string table, string url)
    {
        LogV2.LogAppend(step, false);
        Log($"CONFIG {table}: url link with \n{FileUtilities.WithoutQuery(url)}");
    }

    private static void Log(string line) => LogV2.Log(LogV2Type.LOG_CONFIG, line);
}
