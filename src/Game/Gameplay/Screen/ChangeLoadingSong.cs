/*
 * Picks the loading look whenever the component is enabled, from the parsed A/B option and a count
 * of games kept in Prefs. The settings read by InitData are static and outlast the component, but
 * the two lists belong to the instance. Until an option has been read, the default look holds and
 * the list counts are 0. Static methods move the saved game count and list positions on, and
 * GetIndexLoading turns a position into a list entry.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Chooses between the two looks of a song's loading screen. A player in the A/B test sees the default look for some games after
/// the tutorial, and the changed one from then on. The option reads "games|normal list|battle list"; the lists are optional.
/// </summary>
public sealed class ChangeLoadingSong : Component
{
    public const string COUNT_LOADING_CHANGE_SONG = "COUNT_LOADING_CHANGE_SONG";
    private const string NormalIndexKey = "LoadingScreenMainMenuIndex";
    private const string BattleIndexKey = "LoadingScreenBattleModeIndex";

    public UiStates stateHint = null!;
    /// <summary>
    /// Kept per instance, so a new component reads the option again and fills its own lists.
    /// </summary>
    private bool _isInit;

    public static bool isAbtestChangeLoadingScreen { get; private set; }
    public static bool isAbtestChangeLoadingScreenMainMenu { get; private set; }
    public static bool isAbtestChangeLoadingScreenBattleMode { get; private set; }
    public static int NumberSkipChange { get; private set; }
    public static int CountLoadingMainMenu { get; private set; }
    public static int CountLoadingBattleMode { get; private set; }

    /// <summary>
    /// With a skip number of 3, counts 0, 1 and 2 give the default look, and 3 is the first to give
    /// the changed one.
    /// </summary>
    public static bool DefaultChangeLoadingSong => !isAbtestChangeLoadingScreen || GetCountLoadingChangeSong < NumberSkipChange;

    /// <summary>Games started after the tutorial.</summary>
    public static int GetCountLoadingChangeSong => Prefs.GetInt(COUNT_LOADING_CHANGE_SONG);

    /// <summary>1 once the changed look has been shown.</summary>
    public int indexLoadingSong { get; private set; }

    public List<int>? LoadingScreenMainMenuData { get; private set; }
    public List<int>? LoadingScreenBattleModeData { get; private set; }

    private static bool IsBattle => GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE;

    public static void SetCountLoadingChangeSong()
    {
        if (PlayerDataService.Instance.isTutorialDone) Prefs.SetInt(COUNT_LOADING_CHANGE_SONG, GetCountLoadingChangeSong + 1);
    }

    public static void SetCountIndexLoadingNormal() => Advance(NormalIndexKey, CountLoadingMainMenu);

    public static void SetCountIndexLoadingOnline()
    {
        if (IsBattle) Advance(BattleIndexKey, CountLoadingBattleMode);
    }

    public override void OnEnable()
    {
        if (!_isInit) InitData();
        var isChanged = !DefaultChangeLoadingSong && PlayerDataService.Instance.isTutorialDone;
        // Nothing here sets it back to 0, so it still tells of the changed look after a later
        // enable.
        if (isChanged) indexLoadingSong = 1;
        stateHint.Set(isChanged ? 1 : 0, animated: false);
    }

    public void InitData()
    {
        var tests = AbtestController.Instance;
        // A negative option leaves _isInit false, so the next enable tries again.
        if (tests.GetOptionAb(ABName.AB_CHANGE_LOADING_SONG) < 0) return;
        var fields = tests.GetDataOptionAb(ABName.AB_CHANGE_LOADING_SONG).Split('|');
        try
        {
            // An option with more than three fields is not read, yet initialisation counts as
            // done, with empty lists.
            if (fields.Length <= 3) Read(fields);
        }
        catch (Exception exception) when (exception is FormatException or OverflowException)
        {
            LogV2.Log("error " + exception.Message);
            return;
        }

        CountLoadingMainMenu = LoadingScreenMainMenuData?.Count ?? 0;
        CountLoadingBattleMode = LoadingScreenBattleModeData?.Count ?? 0;
        _isInit = true;
    }

    /// <summary>The current entry of this kind of game's list; null without a list.</summary>
    public int? GetIndexLoading()
    {
        var (list, key) = IsBattle ? (LoadingScreenBattleModeData, BattleIndexKey) : (LoadingScreenMainMenuData, NormalIndexKey);
        // The saved position may come from a longer list, so it is clamped: position 4 in a list
        // of three gives the last entry.
        return list is { Count: > 0 } ? list[Math.Clamp(Prefs.GetInt(key), 0, list.Count - 1)] : null;
    }

    private void Read(string[] fields)
    {
        isAbtestChangeLoadingScreen = true;
        isAbtestChangeLoadingScreenMainMenu |= fields.Length > 1;
        isAbtestChangeLoadingScreenBattleMode |= fields.Length > 2;
        NumberSkipChange = Number(fields[0]);
        if (fields.Length > 1) LoadingScreenMainMenuData = [.. fields[1].Split(',').Select(Number)];
        if (fields.Length > 2) LoadingScreenBattleModeData = [.. fields[2].Split(',').Select(Number)];

        // Throws on text that is no whole number; InitData catches that and leaves _isInit false.
        static int Number(string text) => int.Parse(text, CultureInfo.InvariantCulture);
    }

    private static void Advance(string key, int count)
    {
        if (DefaultChangeLoadingSong) return;
        var next = Prefs.GetInt(key) + 1;
        // Positions wrap round: a count of 3 gives 0, 1, 2, 0, and a count of 0 keeps it at 0.
        Prefs.SetInt(key, next < count ? next : 0);
        Prefs.SaveSoon();
    }
}
