using Starlume.Engine;

namespace Starlume;

/// <summary>Invites the player, once, to choose how the perfect line behaves.</summary>
public sealed class PerfectAreaOnboardingPopup : MessagePopup
{
    private const string ShownKey = "PREF_PERFECT_AREA_AP_ONBOARDING_SHOWN";

    /// <summary>
    /// A player of the test, who has not seen it yet, has begun enough songs. The line never moves for those who play by keys, and a child
    /// is not asked.
    /// </summary>
    public static bool IsDue => ABTestManager.Instance is { IsABPerfectLineOptimization: true, IsInKidMode: false } tests
        && Prefs.GetInt(ShownKey) != 1 && !LaneKeys.AreUsed
        && AnalyticsHelper.GetAccumulatedCount("song_ap", 1) >= tests.abPerfectLineOptimization.numSongsToOnboardingAP;

    public static void Invite()
    {
        Prefs.SetInt(ShownKey, 1);
        Prefs.Save();
        PerfectAreaEventTracking.LogPerfectZonePopupShown();
        ViewFramework.OpenPopup(nameof(PerfectAreaOnboardingPopup), new MessagePopupData { showClose = true });
    }

    /// <summary>Its texts are those of the template.</summary>
    public override void OnSet(object? data) => Keep(data);

    public override void OnKeyBack() => ButtonNoThanks_OnClick();

    [Bindable]
    public void ButtonGoToSetting_OnClick()
    {
        PerfectAreaEventTracking.LogPerfectZonePopupClick(PerfectAreaEventTracking.Status.setting);
        Close();
        ViewFramework.OpenScreen(nameof(PerfectAreaSettingPopup));
    }

    [Bindable]
    public void ButtonNoThanks_OnClick()
    {
        PerfectAreaEventTracking.LogPerfectZonePopupClick(PerfectAreaEventTracking.Status.close);
        Close();
    }
}
