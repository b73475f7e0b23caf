/*
 * Answers the tracking-permission checks as granted, and holds the pre-prompt and the routine that
 * swaps the song table. Callers either get their callback run at once or leave one with
 * C_InitAndWait, which TriggerRequestCallback later runs a single time. RefreshSongData starts
 * SwitchSongTable, which takes the table from the cache or the network, puts it into ConfigManager
 * and then triggers that same callback. The state is static and shared, so there is one pending
 * callback and one current song address at a time.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The permission to track across apps. The desktop has no such permission, so it counts as granted and every check goes on at
/// once. The pre-prompt and the switch of the song table serve platforms that ask.
/// </summary>
public static class IDFAHelper
{
    public const string PREF_ATT_PROMPT_SHOWN = "PREF_ATT_PROMPT_SHOWN";
    public const string IDFA_POPUP_SHOW_COUNT = "idfa_popup_show_count";
    public const string IDFA_REWARD_SONG_COUNT = "idfa_reward_song_count";

    private const string DefaultPrompt = "<size=30><b>To allow us to offer free features\nand avoid unrelated ads</b></size>\n\n"
        + "Your information is only used in this capacity.\n<size=27><b>Please allow tracking on next screen</b></size>";

    public static readonly Version TARGET_IOS_VERSION = new(14, 0);
    public static readonly Version currentVersion = new(1, 0);

    /// <summary>
    /// A single slot: a later C_InitAndWait replaces the callback that is still waiting, and one
    /// without an argument clears it.
    /// </summary>
    private static Action? _requestCallback;

    public static bool waitingRequestPermission { get; private set; }
    public static bool hasRequested { get; private set; }
    public static bool allowedIDFAPermission { get; private set; } = true;

    /// <summary>The variant of the pre-prompt; in variant 0 it cannot be put off.</summary>
    public static int popupOption { get; set; } = -1;

    public static IDFAConfig popupConfig { get; set; } = new();
    public static string currentSongUrl { get; private set; } = "";
    public static string defaultSongUrl { get; private set; } = "";
    /// <summary>
    /// Goes into the show and click events of the pre-prompt, so it has to be set before
    /// ShowIDFAPopup.
    /// </summary>
    public static string currentPlacement { get; set; } = "";

    public static bool HasRequested() => true;

    public static bool AllowedIDFAPermission() => true;

    public static void Init()
    {
        allowedIDFAPermission = true;
        waitingRequestPermission = false;
        hasRequested = true;
    }

    /// <summary>Waits for a pending request. The callback is kept for <see cref="TriggerRequestCallback"/>.</summary>
    public static IEnumerator C_InitAndWait(Action? callback = null)
    {
        // As an iterator, the method stores nothing until it is first advanced. Init then clears
        // waitingRequestPermission, so the loop below ends without waiting a frame.
        _requestCallback = callback;
        Init();
        while (waitingRequestPermission) yield return Wait.EndOfFrame;
    }

    public static bool CheckAndShowPopup() => false;

    public static void CheckAndShowPopupToViewRW(Action? callback, string placement) => callback?.Invoke();

    public static void CheckAndShowPopupToPlay(Action? callback, string placement) => callback?.Invoke();

    public static bool CheckAndShowPopupToPlayRWSong(Action? callback, string placement)
    {
        callback?.Invoke();
        return true;
    }

    public static void CountUnlockRWSong() => CountAndSave(IDFA_REWARD_SONG_COUNT);

    public static void TriggerRequestCallback() => MainThread.Do(static () =>
    {
        var callback = _requestCallback;
        // Cleared before the call, so a second trigger does not run it again and a callback stored
        // during the call is not lost.
        _requestCallback = null;
        callback?.Invoke();
    });

    public static void ShowIDFAPopup(MessagePopupType popupType)
    {
        // Counted before the popup opens, so the number in the event includes this showing.
        var count = CountAndSave(IDFA_POPUP_SHOW_COUNT);
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("pre_idfa_popup_show", ["order_number", count, "placement", currentPlacement]);
        ViewFramework.OpenPopup("MessagePopup", PromptData(popupType));
    }

    /// <summary>The pre-prompt's texts and answers. The popup closes itself after an answer.</summary>
    public static MessagePopupData PromptData(MessagePopupType popupType) => new()
    {
        title = Localization.GetOr("958", "UNLOCK FREE FEATURES"),
        content = Localization.GetOr("959", DefaultPrompt),
        showClose = false,
        type = popupType,
        OnNo = OnLaterClicked,
        OnYes = OnYesClicked,
        OnOK = OnYesClicked,
        OnHideComplete = OnHideComplete,
    };

    public static void OnYesClicked() => LogClick("allow");

    public static void OnLaterClicked()
    {
        LogClick("deny");
        // Putting off goes on only while the stored count is below the limit. With
        // idfaPopupShowTimes at 3, counts 1 and 2 release the waiting caller, while 3 returns
        // after the click is logged. A missing count is read as 1.
        if (Prefs.GetInt(IDFA_POPUP_SHOW_COUNT, 1) >= popupConfig.idfaPopupShowTimes || popupOption == 0) return;
        waitingRequestPermission = false;
        TriggerRequestCallback();
    }

    /// <summary>
    /// Ends the wait after either answer, but does not run the stored callback.
    /// </summary>
    public static void OnHideComplete() => waitingRequestPermission = false;

    /// <summary>
    /// Sets the address that RefreshSongData compares with, without downloading anything.
    /// </summary>
    public static string RefreshSongDataURL(string defaultUrl)
    {
        currentSongUrl = defaultUrl;
        defaultSongUrl = defaultUrl;
        return defaultUrl;
    }

    public static string CheckAggressiveIDFASongList(string defaultUrl) => defaultUrl;

    /// <summary>Starts to replace the song table with that of another address; false when there is nothing to do.</summary>
    public static bool RefreshSongData(string? songUrl)
    {
        if (string.IsNullOrEmpty(songUrl) || songUrl == currentSongUrl) return false;
        // Set before the routine starts, so a second call with the same address returns false
        // instead of starting another download. A result of true means that the switch has begun,
        // not that the table is in place.
        currentSongUrl = songUrl;
        TableDownload.Start(SwitchSongTable(songUrl));
        return true;
    }

    public static void LogEventSongList(bool allow)
    {
        // focusOp may lie outside the list of names; ElementAtOrDefault then gives the default
        // instead of throwing.
        if (AbtestController.Instance.choosedABTest is { } test && test.eventName?.ElementAtOrDefault(test.focusOp) is { } option)
            AnalyticsHelper.LogNormalAnalytic($"{option}_idfa_{(allow ? "yes" : "no")}");
    }

    private static IEnumerator SwitchSongTable(string url)
    {
        // Address and version both go into the name, so that a table is looked up for this pair.
        var name = LazyConfigLoader.GetLocalFileName(url, $"{ConfigManager.Instance.versionsData?.ConfigSongData_Version}");
        ConfigSongData? table = null;
        if (LazyConfigLoader.GetLocalData(name, TableSteps.SongGmKey) is { } cached)
            yield return TableCheck.ParseSongs<ConfigSongData>(name, cached, parsed => table = parsed);
        // Reached with a null table when nothing is cached or when the cached text gave no table;
        // both cases download it.
        if (table == null)
        {
            Prefs.SetString(TableSteps.SongGmKey, url);
            string? text = null;
            yield return TableDownload.Fetch(url, bytes => text = bytes == null ? null : TableDownload.ToText(bytes));
            // After a failed download the routine ends below, before its last line, so the waiting
            // caller is released here.
            if (text == null) TriggerRequestCallback();
            else yield return TableCheck.ParseSongs<ConfigSongData>(name, text, parsed => table = parsed);
            if (table == null) yield break;
            // Written only after the text has been parsed into a table, so a download that cannot
            // be read does not enter the cache.
            TableCache.Write(name, text);
            Prefs.SetString("CACHE_LAST_SONG_CONFIG", name);
        }

        // Assigned before the trigger, so the callback finds the new table in place.
        ConfigManager.Instance.configSongData = table;
        TriggerRequestCallback();
    }

    private static void LogClick(string button) =>
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("pre_idfa_popup_click", ["button", button, "placement", currentPlacement]);

    /// <summary>
    /// Saves at once, so the new count does not depend on a later save.
    /// </summary>
    private static int CountAndSave(string key)
    {
        var count = AnalyticsHelper.CountUp(key);
        Prefs.Save();
        return count;
    }
}
