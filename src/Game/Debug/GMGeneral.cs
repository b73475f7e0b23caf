/*
 * Gathers the testers' rows for the player's status, time and network, builds, screens, actions
 * and log tags. Most rows pair a getter with a setter on a static flag, a pref or a service, so
 * the value lives there and not in this class. Changes that take more than one step have methods
 * of their own below. The log rows are made from the tags that LogV2Type lists.
 */
using Starlume.Engine;
using Zelltone.Playlist.UI;
using Zelltone.ZelPassport;
using Zelltone.ZelSDK;
using static Starlume.GMGroup;

namespace Starlume;

/// <summary>The testers' rows for the player, the services, actions and the log.</summary>
internal sealed class GMGeneral : IGMRows
{
    /// <summary>
    /// Pref keys whose stored values the "Addresses of the tables" row prints, in this order. A key
    /// without a value shows "-".
    /// </summary>
    private static readonly string[] AddressKeys =
    [
        "GM_GAME_CONFIG", "GM_SONG_CONFIG", "GM_SONGPACK_CONFIG", "GM_IAP_CONFIG", "GM_ARTIST_CONFIG", "GM_GENRE_SONG",
        "GM_CONFIG_ONLINE_SONG", "GM_KID_SONG_CONFIG", "GM_SONGPACK_KID_CONFIG", "GM_KID_MODE_AVATAR_CONFIG",
        TestAssetBundle.PREF_PRODUCTION_ASSETBUNDLE_URL,
    ];

    /// <summary>
    /// Each read builds the rows anew. Number rows deliver a double, so the casts drop the
    /// fraction, and where there is a clamp it runs before the cast: a claimed day of 3.9 becomes
    /// 3, and 5000 becomes 1000. Without daily reward data that row shows 0. The server time offset
    /// is held within a billion seconds, nearly 32 years, either way.
    /// </summary>
    public IEnumerable<GMRow> Rows =>
    [
        new GMSwitch(Player, "VIP", () => GMTool.isCheatVip, SetVip),
        GMChoice.Override(Player, "No ads", "gm_tool_remove_ads"),
        new GMSwitch(Player, "Always show ads", () => PlayerDataService.HARDCODE_SHOW_ADS,
            isOn => PlayerDataService.HARDCODE_SHOW_ADS = isOn),
        GMSwitch.Pref(Player, "Ad test suite", GMTool.TestSuiteKey),
        GMField.Number(Player, "Offer day (-1: real)", () => Prefs.GetInt(PayAsYouGoHelper.ForcedDaysKey, -1),
            day => Prefs.SetInt(PayAsYouGoHelper.ForcedDaysKey, (int)day)),
        GMChoice.Override(Player, "Song reward after a battle", "GM_ShowSongRewardInBattleResult"),
        GMField.Number(Player, "Daily reward: claimed day",
            () => PlayerDataService.Instance.GetPlayerData().DailyRewardNormal?.currentClaimed ?? 0,
            day => PlayerDataService.Instance.GMClaimReward((int)Math.Clamp(day, 0, 1000))),

        new GMSwitch(Services, "Offline", () => Device.IsForcedOffline, isOn => Device.IsForcedOffline = isOn),
        GMSwitch.Pref(Services, "Device time as server time", "gm_tool_set_localtime"),
        new GMSwitch(Services, "Device time as game time", () => TimeManager.IsCheat_ForceUseSystemTime,
            isOn => TimeManager.IsCheat_ForceUseSystemTime = isOn),
        GMField.Number(Services, "Server time + seconds", () => GlobalService.Instance.secondCheatAdd,
            seconds => GlobalService.Instance.secondCheatAdd = (long)Math.Clamp(seconds, -1e9, 1e9)),
        GMField.Pref(Services, "Country code", "gm_tool_force_country"),
        new GMChoice(Services, "Battle server", ["Live", "Local"], () => Prefs.GetInt(SocketIOManager.TestServerKey),
            mode => Prefs.SetInt(SocketIOManager.TestServerKey, mode)),
        GMField.Pref(Services, "Bundle URL (restart)", TestAssetBundle.PREF_TEST_ASSETBUNDLE_URL),
        new GMText(Services, "Addresses of the tables",
            () => string.Join("\n\n", AddressKeys.Select(key => $"{key}\n{Prefs.GetString(key, "-")}"))),
        new GMText(Services, "Build", DescribeBuild),
        new GMText(Services, "Audio device", () => AudioDeviceDetector.GetInfo()?.ToString() ?? "None"),
        new GMCall(Services, "Start the identity client", StartIdentity),
        new GMCall(Services, "Clear the local database", ClearDatabase),
        new GMSwitch(Play, "Frame rate", () => FPSTracker.IsShown, isOn =>
        {
            if (isOn) FPSTracker.ShowTracker();
            else FPSTracker.HideTracker();
        }),

        new GMField(Actions, "Open a link", () => "", NotificationDeepLink.OpenLink),
        new GMField(Actions, "Run an action (JSON)", () => "", json => ActionSystem.ExecuteAction(json)),
        new GMText(Actions, "Action log", ActionSystemLogs.CurrentLogs),

        new GMCall(Screens, nameof(GeneratedLevels), GeneratedLevels.Open),
        new GMCall(Screens, nameof(NativeAudioSamples), NativeAudioSamples.Open),
        new GMCall(Screens, "Widgets", static () => WidgetPages.Open("Lists")),
        GMScreen.Popup(Scenes.SurveyPaymentPopup, () => new NewSurveyData("feedback")),
        GMScreen.Popup(Scenes.MessagePopup, () => new MessagePopupData { title = "Title", content = "A message." }),
        .. new[] { Scenes.MessageBoxPopup, Scenes.MessageBoxPopupNew }.Select(id =>
            GMScreen.Popup(id, () => new MessageBoxDataModel("A question?", "Yes", null, "No", null, "Title"))),

        .. LogV2Type.GetAllValueFields().Select(LogTag),
    ];

    /// <summary>
    /// The flag changes the running game and the pref keeps the choice under the tester's VIP key.
    /// </summary>
    private static void SetVip(bool isOn)
    {
        GMTool.isCheatVip = isOn;
        Prefs.SetInt(PlayerDataService.TesterVipKey, isOn ? 1 : 0);
        // Sent last, so that a listener rebuilding the song list already finds the new flag and
        // pref.
        MessageBus.Annouce(new Message(MessageBusType.ResetSongsList));
    }

    /// <summary>
    /// Empties the tables but keeps them, so code that expects the schema still finds it.
    /// </summary>
    private static void ClearDatabase()
    {
        var database = new SQLiteService();
        // The filter leaves out SQLite's own tables, whose names begin with "sqlite". One of them,
        // sqlite_sequence, holds the AUTOINCREMENT counters, so new rows in such tables go on from
        // the old numbers rather than from 1. A game table with that prefix would be passed over
        // too.
        var tables = database.ExecuteQuery("SELECT name FROM sqlite_master WHERE type = 'table' AND name NOT LIKE 'sqlite%'");
        // The names come from the database itself, and the double quotes let one with a space or
        // an SQL keyword work as an identifier.
        foreach (var table in tables.rows.Select(row => row[0])) database.ExecuteNonQuery($"DELETE FROM \"{table}\"");
    }

    /// <summary>
    /// The client is optional: when the SDK has none registered, a toast says so and nothing is
    /// started.
    /// </summary>
    private static void StartIdentity()
    {
        if (ZelSDK.GetService<IZelPassport>() is { } client) client.Init();
        else ToastMessage.Instance.ShowText("No identity client is registered");
    }

    /// <summary>
    /// The version and build number come from constants and always appear. When the setting data is
    /// null, the app's name, version and bundle id turn into empty text, leaving the second line
    /// blank.
    /// </summary>
    private static string DescribeBuild()
    {
        var build = GlobalService.settingData;
        return $"Version {GameConsts.VERSION} ({GameConsts.BUILD_NUMBER})\n{build?.GMAppName} {build?.GMAppVersion} {build?.GMAppBundleID}";
    }

    /// <summary>
    /// LogV2 takes the whole set of tags at once, so the setter rebuilds it: every other tag stays,
    /// and this one is added only when switched on. With A and B enabled, switching B off passes A
    /// alone. Since the tag is removed first, switching on one that is already enabled does not
    /// list it twice.
    /// </summary>
    private static GMSwitch LogTag(string tag) => new(Log, tag, () => LogV2.IsEnabled(tag), isOn =>
        LogV2.SetTagHash([.. LogV2.GetListTagHash.Where(other => other != tag), .. isOn ? [tag] : Array.Empty<string>()]));
}
