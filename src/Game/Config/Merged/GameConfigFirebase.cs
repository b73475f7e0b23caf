using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The merged remote configuration: one public field for each key, with the default that holds when neither the remote
/// side nor the shipped configuration names the key. `ConfigManager.configsFrb` holds the published record; it is
/// replaced as a whole, so take the current one each time. Nothing reads the keys that are "carried only".
/// </summary>
public sealed partial class GameConfigFirebase
{
    private List<TutorialSongList>? tutSongList;
    private NewGameplayConfig? _music_config;
    private List<AbTestModel>? tmpAbtestListModel;
    private List<string>? _listIAPSale_filterd;

    public List<TutorialSongList> TutSongList =>
        tutSongList ??= ReadText<List<TutorialSongList>>(tutorialSongList, nameof(tutorialSongList));

    /// <summary>The gameplay mechanics: the player's option of their test, else the key `newGameplayConfig`.</summary>
    public NewGameplayConfig MusicalizationConfig
    {
        get
        {
            if (_music_config != null)
                return _music_config;
            var tests = AbtestController.Instance;
            var text = tests.GetOptionAb(ABName.AB_MUSICALIZATION2) >= 0 ? tests.GetDataOptionAb(ABName.AB_MUSICALIZATION2)
                : newGameplayConfig;
            return _music_config = ReadText<NewGameplayConfig>(text, nameof(newGameplayConfig));
        }
    }

    public Layout2020Config DiscoveryLayout => ABTestManager.Instance.ABTestKWR.enable ? layout_kwr : layout2020;

    public bool ShowSongRewardInBattleResult => Prefs.GetInt("GM_ShowSongRewardInBattleResult", -1) switch
    {
        0 => false,
        1 => true,
        _ => showSongRewardInBattleResult,
    };

    /// <summary>The running A/B tests. All callers share the list, and see what is added to it or removed.</summary>
    public List<AbTestModel> GetListAllAbtest => tmpAbtestListModel ??= RunningList ?? [];

    public List<AbTestModel> GetListAllABTestRun =>
        RunningList?.FindAll(test => test.state == nameof(AbTestState.FOCUS) && test.focusOp != -1) ?? [];

    public List<string> GetadsFullQueue => adsFullQueue;
    public List<string> GetadsVideoQueue => adsVideoQueue;
    public List<string> GetlistRegionOgury => listRegionOgury;

    /// <summary>The package ids of the seasonal sale.</summary>
    public List<string> ListIAPSale_filterd => _listIAPSale_filterd ??= listIAPSale_Christmas.ConvertAll(entry => entry.Split(',')[0]);

    public bool CheckSalePack(string id) => ListIAPSale_filterd.Contains(id);

    public int AnalyticOption => 1;
    public bool useSuperpowered => true;
    public bool useFacebookLogin => false;
    public int abPriceInButtonVipSub => -1;
    public bool IsEnableIAP => enableIAP;

    public FSCommercialBreakType GetFSCommercialBreakType =>
        fs_commercial_break_new_ui ? FSCommercialBreakType.NEW : FSCommercialBreakType.OLD;

    /// <summary>The tags whose log lines are shown.</summary>
    public List<string> GetLogV2Config => [.. logV2Config.Split(',').Select(tag => tag.Trim())];

    /// <summary>How long tiles vibrate.</summary>
    public LongNoteHaptic GetLongNoteHapticSetting() =>
        ReadText<LongNoteHaptic>(string.IsNullOrEmpty(longNoteHaptic) ? DefaultTexts.LongNoteHaptic : longNoteHaptic,
            nameof(longNoteHaptic));

    /// <summary>Lets the values that are derived from the sale and event lists be built anew.</summary>
    public void setDirty()
    {
        _listIAPSale_filterd = null;
        globalConfig.ForgetEvents();
    }

    internal List<AbTestModel>? RunningList =>
        listAllAbtest_2019Jan2.Find(entry => entry.dataVersion == GameConsts.AB_TEST_DATA_MODEL_VERSION)?.data;

    /// <summary>A key that holds JSON as text. What cannot be read is logged and counts as not set.</summary>
    private static T ReadText<T>(string? text, string key)
        where T : new()
    {
        if (string.IsNullOrWhiteSpace(text))
            return new T();
        if (JsonMapper.General.TryRead(text, out T? value, out var error))
            return value;
        LogV2.LogError($"The configuration's {key} cannot be read: {error}", verbose: true);
        return new T();
    }
}

public enum FSCommercialBreakType
{
    OLD,
    NEW,
}

public sealed class LongNoteHaptic
{
    public float intensity;
    public float sharpness;
    public float interval; // seconds
}
