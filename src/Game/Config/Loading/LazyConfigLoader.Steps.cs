/*
 * Starts table reloads and carries each step from its description to an installed table. The
 * public methods post steps; a posted step registers its text in listConfig, waits for its turn
 * and then parses and installs. Downloads may overlap, but isBusyParse admits one waiting step at
 * a time, and none before IsStartLazyLoading is raised. _runningSteps covers a step from Post to
 * the end of Run, which keeps CheckStatusLazy from closing the reload early.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The mode switches, and how a step runs.</summary>
public sealed partial class LazyConfigLoader
{
    /// <summary>
    /// nameof makes each value equal to its own identifier, so renaming a constant also changes its
    /// text.
    /// </summary>
    public const string Step5_1_ConfigSong_real = nameof(Step5_1_ConfigSong_real);
    public const string Step5_1_ConfigSong_kid = nameof(Step5_1_ConfigSong_kid);
    public const string Step5_2_DownloadConfigCosmeticShop = nameof(Step5_2_DownloadConfigCosmeticShop);
    public const string Step5_4_DownloadConfigLevelReward = nameof(Step5_4_DownloadConfigLevelReward);
    public const string Step5_5_DownloadConfigDailyReward = nameof(Step5_5_DownloadConfigDailyReward);
    public const string Step5_6_DownloadConfigSongPack = nameof(Step5_6_DownloadConfigSongPack);
    public const string Step5_6_DownloadConfigSongPackKid = nameof(Step5_6_DownloadConfigSongPackKid);
    public const string Step5_9_DownloadConfigGenreSong = nameof(Step5_9_DownloadConfigGenreSong);
    public const string Step5_10_DownloadConfigOnlineSongs = nameof(Step5_10_DownloadConfigOnlineSongs);
    public const string Step5_13_ArtistDiscoveryConfig = nameof(Step5_13_ArtistDiscoveryConfig);
    public const string Step5_14_KidModeAvatarConfig = nameof(Step5_14_KidModeAvatarConfig);
    public const string Step5_15_WordHuntConfig = nameof(Step5_15_WordHuntConfig);

    /// <summary>Posted and not yet finished; the reload waits for these too, also before they have registered.</summary>
    private int _runningSteps;

    public void SwitchToKidMode()
    {
        QVNHelper.Instance.ClearQvnState();
        LoadKidTables();
    }

    /// <summary>A start in kid mode is not a switch: the content service's caches and its map of downloaded files stay.</summary>
    public void LoadKidTables()
    {
        DropCatalogue();
        PlayerDataService.Instance.ResetCommonVar();
        OnStep5_1_ConfigSong_kid();
        OnStep5_6_DownloadConfigSongPackKid();
        OnStep5_14_KidModeAvatarConfig();
    }

    /// <summary>
    /// Returns before any table is replaced: the steps are only posted, and they parse once a
    /// caller raises IsStartLazyLoading, for example through ParseAll.
    /// </summary>
    public void SwitchToNormalMode()
    {
        QVNHelper.Instance.ClearQvnState();
        DropCatalogue();
        OnStep5_1_ConfigSong_real();
        OnStep5_6_DownloadConfigSongPack();
        OnStep5_10_DownloadConfigOnlineSongs();
    }

    /// <summary>
    /// Leaves the current song list in place, so it raises the reload flag itself instead of going
    /// through DropCatalogue. The two tests are read at the moment of the call.
    /// </summary>
    public void LazyDownloadAndParseConfigData()
    {
        IsUsingLazyConfigLoader = true;
        OnStep5_6_DownloadConfigSongPack();
        OnStep5_10_DownloadConfigOnlineSongs();
        OnStep5_13_ArtistDiscoveryConfig();
        if (ABTestManager.Instance.ABTestWordHunt.enabled) OnStep5_15_WordHuntConfig();
        if (ABTestManager.Instance.EnableCosmeticShop) OnStep5_2_DownloadConfigCosmeticShop();
    }

    public void OnStep5_1_ConfigSong_real() => Post(LazySteps.Songs);
    public void OnStep5_1_ConfigSong_kid() => Post(LazySteps.KidSongs);
    public void OnStep5_2_DownloadConfigCosmeticShop() => Post(LazySteps.Cosmetics);
    public void OnStep5_4_DownloadConfigLevelReward() => Post(LazySteps.LevelRewards);
    public void OnStep5_5_DownloadConfigDailyReward() => Post(LazySteps.DailyRewards);
    public void OnStep5_6_DownloadConfigSongPack() => Post(LazySteps.Packs);
    public void OnStep5_6_DownloadConfigSongPackKid() => Post(LazySteps.KidPacks);
    public void OnStep5_9_DownloadConfigGenreSong() => Post(LazySteps.GenreSongs);
    public void OnStep5_10_DownloadConfigOnlineSongs() => Post(LazySteps.BattleSongs);
    public void OnStep5_13_ArtistDiscoveryConfig() => Post(LazySteps.Artists);
    public void OnStep5_14_KidModeAvatarConfig() => Post(LazySteps.KidAvatars);
    public void OnStep5_15_WordHuntConfig() => Post(LazySteps.WordHunt);

    /// <summary>Runs an action at once, or, during a reload, hurries that and runs the action after it.</summary>
    public void AfterReload(Action action)
    {
        if (!IsUsingLazyConfigLoader)
        {
            action();
            return;
        }

        NextLazyParseConfig += Once;
        IsStartLazyLoading = true;

        void Once()
        {
            // NextLazyParseConfig outlives a reload, so without this removal the action would run
            // again after the next one. Removing it first also holds when the action throws.
            NextLazyParseConfig -= Once;
            action();
        }
    }

    /// <summary>
    /// The state is read afresh at each poll. A failed download counts as downloaded, and a step
    /// with no entry passes too, so that parsing can report the problem instead of waiting forever.
    /// </summary>
    private static Func<bool> MayParse(string stepName) =>
        () => IsStartLazyLoading && !isBusyParse && listConfig.GetValueOrDefault(stepName) is not { isDownloaded: false };

    private void DropCatalogue()
    {
        // From here on AfterReload defers its actions, which keeps them from running against the
        // emptied song list.
        IsUsingLazyConfigLoader = true;
        ConfigManager.Instance.ClearSongData();
    }

    private void Post(Func<LazyStep> describe)
    {
        // Counted here and not in Run, which may start later. Otherwise CheckStatusLazy could meet
        // a zero count and an empty listConfig, and end the reload before the step had begun.
        _runningSteps++;
        MainThread.Do(() => StartRoutine(Run(describe)));
    }

    private IEnumerator Run(Func<LazyStep> describe)
    {
        LazyStep? step = null;
        var isOver = false;
        try
        {
            // Describing the step inside the try lets a throw here still lower the count; step is
            // then null and no entry is marked.
            step = describe();
            yield return step is LazySongStep songs ? RunSongStep(songs) : RunDataStep((LazyDataStep)step);
            isOver = true;
        }
        finally
        {
            _runningSteps--;
            // A step that has thrown is given up, or else the reload would never end.
            if (!isOver && step != null && listConfig.TryGetValue(step.Key, out var failed)) (failed.isParsed, isBusyParse) = (true, false);
        }
    }

    private IEnumerator RunSongStep(LazySongStep step)
    {
        // An optional table without an address becomes an empty one. Nothing is registered, so the
        // reload waits for this step through _runningSteps alone.
        if (step.Url.Length == 0 && step.IsOptional)
        {
            step.Install(new());
            yield break;
        }

        var text = GetLocalData(step.File, step.GmKey);
        // Has to follow GetLocalData, which may store the file name under the same key; in the
        // other order the name would overwrite the address.
        if (step.RecordsAddress) Prefs.SetString(step.GmKey, step.Url);
        DownloadSongConfig(step.Key, step.Url, text != null, step.File, step.GmKey, step.Version, text);
        yield return Wait.Until(MayParse(step.Key));
        // Null means that the callback has not come yet; afterwards it holds the result of the
        // parse.
        bool? isInstalled = null;
        ParseSongConfig(step.Key, (isParsed, table) =>
        {
            isInstalled = isParsed;
            if (isParsed) step.Install(table);
            else LogV2.LogError("Fail to parse Configdata");
        });
        while (isInstalled == null) yield return null;
        // A mode switch has dropped the old list, and the game must not be left without songs.
        if (isInstalled.Value || step.IsLoaded()) yield break;
        // Last resort when the parse failed and no list is loaded: the shipped table, or an empty
        // one if that does not parse either.
        yield return TableCheck.ParseSongs<ConfigSongData>(step.Shipped, ShippedTables.Read(step.Shipped),
            table => step.Install(table ?? new()));
    }

    private IEnumerator RunDataStep(LazyDataStep step)
    {
        // Seeding comes before the version check because it writes the shipped number under
        // VersionKey. If it seeds version 4 and the step wants 4, the local copy will do; if the
        // step wants 5, a download follows.
        if (step.IsSeeded) SeedIfOutdated(step.File, step.VersionOf, step.VersionKey, step.GmKey, step.LocalVersion);
        // Compared for equality, so a lower wanted version causes a download as well.
        // MissingVersion stands in when no number is stored.
        var isCurrent = Prefs.GetInt(step.VersionKey, step.MissingVersion) == step.Version;
        DownloadConfig(step.Key, step.Url, isCurrent, step.File, step.VersionKey, step.Version);
        yield return Wait.Until(MayParse(step.Key));
        yield return ParseDataConfig(step.Key, text =>
        {
            // May run twice for one step, since ParseDataConfig downloads a refused text again and
            // offers the new one.
            var isInstalled = step.TryInstall(step.File, text);
            // ParseDataConfig records the version only for a text from the web. This also covers a
            // local copy accepted because MissingVersion equals Version while the key is absent.
            if (isInstalled && step.StoresVersion) Prefs.SetInt(step.VersionKey, step.Version);
            return isInstalled;
        });
        // A table loaded earlier stays when the new text is refused; the shipped one fills in only
        // when there is none.
        if (!step.IsLoaded()) step.TryInstall(step.Shipped, ShippedTables.Read(step.Shipped));
    }
}
