/*
 * Runs the start chain's work on texts, language, A/B tests, ads and membership as routines.
 * LoadCSV_Localize and InitAdsV2 pass their work as a list of actions to OneInAFrame, which runs
 * them in order, one a frame, and reports progress after each. The order inside a list counts,
 * because later actions read what earlier ones set. SetConfigAbTest also keeps its state in
 * chain.lang, so that a second pass leaves the table addresses and file names alone.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The start-up steps between the tables: texts and language, then A/B tests, ads and membership.</summary>
public static class ServiceSteps
{
    /// <summary>
    /// SetConfigAbTest takes any other value in chain.lang as the sign that a song-data option is
    /// already applied.
    /// </summary>
    private const string NoOption = "DEFAULT";

    /// <summary>The first start takes the system's language, when the game offers it; later the player's choice holds.</summary>
    public static string FittingLanguage =>
        Prefs.GetInt(GameConsts.LanguageChosenKey) == 0
        && ConfigManager.Instance.configs.localizeConfig.Exists(entry => entry.Contains(Device.Language))
            ? Device.Language : Localization.Language;

    public static IEnumerator Step_InitializeLocalization(IStartChain chain)
    {
        chain.UpdateStepProgress();
        yield return null;
        GameSettingInitial.Instance.RefreshLocalizationData();
    }

    public static IEnumerator LoadCSV_Localize(IStartChain chain)
    {
        var settings = GameSettingInitial.Instance;
        // The font action reads the language only when it runs, after ChooseLanguage has set it.
        return OneInAFrame(chain, () => Localization.Load(settings.LocalizationData), ChooseLanguage,
            () => settings.SetupGameFont(Localization.Language));
    }

    public static IEnumerator InitAdsV2(IStartChain chain)
    {
        yield return OneInAFrame(chain, () => SetConfigAbTest(chain), StartAds, StartMembership);
        if (AdsHelperV2.enableBanner) MessageBus.Annouce(new Message(MessageBusType.SplashSceneInited));
        if (!ConfigManager.Instance.configsFrb.enable_creative_to_product) yield break;
        yield return UserAcquisition.LoadUAConfig(chain);
        yield return UserAcquisition.WaitForAppsflyerCreativeThenLoadTutorialSongs();
    }

    /// <summary>Assigns the A/B tests. The song-data test then moves five tables to its own addresses and files, once in a run.</summary>
    public static void SetConfigAbTest(IStartChain chain)
    {
        var game = ConfigManager.Instance.configs;
        var tests = AbtestController.Instance;
        if (!game.getFrebase)
        {
            LogV2.Log("getFrebase = " + game.getFrebase);
            FireBaseConfigManager.Instance.fetchCompleteOK = false;
        }

        // The repeat check keeps the suffixes below from being added twice, which would turn a
        // name ending in "_B" into one ending in "_B_B".
        var isRepeat = chain.lang != NoOption;
        if (isRepeat) tests.RemoveAb(ABName.AB_TEST_SONGDATA);
        tests.RunAbSystem(FireBaseConfigManager.Instance.fetchCompleteOK);
        if (isRepeat || tests.GetModelAb(ABName.AB_TEST_SONGDATA) is not { focusOp: >= 0 } test) return;
        // Both lookups come before the first assignment, so unreadable JSON or an index past the
        // end (2 in a list of two) changes no address or file name.
        if (!JsonMapper.General.TryRead(test.dataJsonStr, out List<AbConfigUrlModel>? options, out _)
            || options?.ElementAtOrDefault(test.focusOp) is not { } urls
            || test.eventName?.ElementAtOrDefault(test.focusOp) is not { } option)
        {
            LogV2.Log("Error: array ABtest songlist");
            return;
        }

        chain.lang = option;
        game.ConfigSongData_Link = urls.songDataUrl ?? "";
        game.ConfigDailyReward_Link = urls.dailyBonusDataUrl ?? "";
        game.ConfigUserLevel_Link = urls.levelDataUrl ?? "";
        game.ConfigLevelReward_Link = urls.levelRewardDataUrl ?? "";
        game.ConfigQuest_Link = urls.questDataUrl ?? "";
        game.FILE_LOCAL_CONFIG_SONGDATA += "_" + option;
        game.FILE_LOCAL_CONFIG_DAILY_REWARD += "_" + option;
        game.FILE_LOCAL_CONFIG_LEVEL += "_" + option;
        game.FILE_LOCAL_CONFIG_LEVEL_REWARD += "_" + option;
        game.FILE_LOCAL_CONFIG_QUEST += "_" + option;
        LogV2.Log(
            $"[GameInitializer] ABtest: AB_TEST_SONGDATA = {test.focusOp} url = {FileUtilities.WithoutQuery(game.ConfigSongData_Link)}");
    }

    private static void ChooseLanguage()
    {
        // Must be read before the flag is stored: FittingLanguage considers the system's language
        // only while the flag is 0.
        var language = FittingLanguage;
        Prefs.SetInt(GameConsts.LanguageChosenKey, 1);
        Localization.Language = language;
    }

    private static void StartAds()
    {
        InterstitialBreakHandler.ABInterstitialBreakInit();
        // A stored 1 skips Init for this pass only; the key is deleted, so the next pass starts
        // the ads unless it is set again.
        if (Prefs.GetInt(GameSettingInitial.isAdInit) == 1) Prefs.Delete(GameSettingInitial.isAdInit);
        else AdsHelperV2.Init();
    }

    private static void StartMembership()
    {
        // A missing key reads as -1 and so counts like 0: the creation date is set.
        if (Prefs.GetInt(GameConsts.IS_NEW_USER, -1) < 1) SegmentationForIRS.SetUserCreationDate();
        VipSubcriptionCtrl.Initialize();
    }

    private static IEnumerator OneInAFrame(IStartChain chain, params Action[] pieces)
    {
        // Three pieces take three frames, since the routine also waits after the last one. A piece
        // that throws ends the routine, and the later ones do not run.
        foreach (var piece in pieces)
        {
            piece();
            chain.UpdateStepProgress();
            yield return null;
        }
    }
}
