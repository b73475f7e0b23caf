using Starlume.Engine;

namespace Starlume;

/// <summary>Invites a player to a first battle. Its data is the action that receives the answer.</summary>
public sealed class OnboardingOnlineController : SSController
{
    private const string ShowEvent = "MP_Onboarding_Showpopup";

    private Action<bool>? isComplete;

    /// <summary>The player accepted the invitation in this run.</summary>
    public static bool isClickYesBtn { get; set; }

    public override void OnSet(object? data)
    {
        isComplete = data as Action<bool>;
        if (isComplete == null)
        {
            OnClose();
            return;
        }

        AnalyticsHelper.LogNormalAnalytic(ShowEvent);
        GlobalService.Instance.SetTotalShowPopupSuggestOnline();
        isClickYesBtn = false;
    }

    [Bindable]
    public void OnYesBtn()
    {
        isClickYesBtn = true;
        AnalyticsHelper.LogNormalAnalytic(ShowEvent + "_Yes");
        Answer(true);
        GlobalService.Instance.SetTotalShowPopupSuggestOnline();
        AnalyticsHelper.LogNormalAnalytic(OnlineAnalyticHelper.ONLINEMODE_CLICK, "from", "popup");
    }

    [Bindable]
    public void OnNoBtn()
    {
        AnalyticsHelper.LogNormalAnalytic(ShowEvent + "_No");
        Answer(false);
    }

    public override void OnKeyBack() => OnNoBtn();

    /// <summary>A second click while the popup is closing does nothing.</summary>
    private void Answer(bool isYes)
    {
        var done = isComplete;
        isComplete = null;
        if (done == null) return;
        OnClose();
        done(isYes);
    }
}
