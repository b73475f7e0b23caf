using Starlume.Engine;

namespace Starlume;

/// <summary>Explains the tracking permission before a platform asks for it.</summary>
public sealed class ATTConsentPromptPopup : MessagePopup
{
    public static void LogShownEvent() => AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("pre_idfa_popup_shown",
        ["order_number", Prefs.GetInt(IDFAHelper.IDFA_POPUP_SHOW_COUNT, 1), "placement", IDFAHelper.currentPlacement]);

    public override void OnSet(object? data)
    {
        LogShownEvent();
        base.OnSet(data);
    }
}
