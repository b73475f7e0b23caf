/*
 * Reports what the player does with the perfect line's setting; the class keeps no state of its
 * own. Events without parameters only name themselves to the helper, while those that carry a
 * choice add a dictionary built at the call. The onboarding popup and the setting popup are the
 * callers here.
 */
namespace Starlume;

/// <summary>The analytics events of the perfect line's setting. Each carries its accumulated count.</summary>
public static class PerfectAreaEventTracking
{
    public const string EVENT_PERFECT_ZONE_MODE = "perfect_zone_mode";
    public const string EVENT_CHANGE_PERFECT_POS_CLICK = "change_perfect_pos_click";
    public const string EVENT_CHANGE_PERFECT_POS_DONE = "change_perfect_pos_done";
    public const string EVENT_PERFECT_ZONE_POPUP_SHOWN = "perfect_zone_popup_shown";
    public const string EVENT_PERFECT_ZONE_POPUP_CLICK = "perfect_zone_popup_click";
    public const string PARAM_MODE = "mode";
    public const string PARAM_LOCATION = "location";
    public const string PARAM_STATUS = "status";

    /// <summary>
    /// The member names are sent as they stand, through ToString, so renaming one changes the
    /// reported value.
    /// </summary>
    public enum Mode { adaptive, fix }

    public enum Status { setting, close }

    public static void LogPerfectZonePopupShown() => AnalyticsHelper.LogWithAccumulatedCount(EVENT_PERFECT_ZONE_POPUP_SHOWN);
    public static void LogChangePerfectPosClick() => AnalyticsHelper.LogWithAccumulatedCount(EVENT_CHANGE_PERFECT_POS_CLICK);
    public static void LogChangePerfectPosDone() => AnalyticsHelper.LogWithAccumulatedCount(EVENT_CHANGE_PERFECT_POS_DONE);

    public static void LogPerfectZonePopupClick(Status status) =>
        AnalyticsHelper.LogEventWithAccummulatedUpdate(EVENT_PERFECT_ZONE_POPUP_CLICK, new() { [PARAM_STATUS] = status.ToString() });

    /// <summary>
    /// The location is read at the moment of the call, so it tells where the mode was changed.
    /// </summary>
    public static void LogPerfectZoneMode(Mode mode) => AnalyticsHelper.LogEventWithAccummulatedUpdate(EVENT_PERFECT_ZONE_MODE, new()
    {
        [PARAM_MODE] = mode.ToString(),
        [PARAM_LOCATION] = SceneManager.Instance.CurrentScene == Scenes.GamePlay ? "action_phase" : "setting",
    });
}
