using Starlume.Engine;

namespace Starlume;

/// <summary>The host of the main paywall. Before the session's offer it greets a player who has not passed the survey.</summary>
public sealed class VipSubPopup2SSControl : StateView
{
    private const float FadeSeconds = 1;

    public VipSubcriptionPopUp popup = null!;
    public Node welcome = null!;
    public UiGroup vip = null!;

    /// <summary>The data that waits for the end of the greeting.</summary>
    public DataOnLoad? cache { get; private set; }

    public override void OnCreate() => this.Listen(MessageBusType.DoneWelcomeInappSurvey, OnDoneWelcome, Until.Destroyed);

    public override void OnSet(object? data)
    {
        var offer = data as DataOnLoad;
        if (offer?.placement != "session" || Prefs.GetInt(InAppSurvey.DONE_SURVEY) != 0)
        {
            popup.OnSet(offer);
            return;
        }

        InAppSurveyEventTracking.LogWelcomeBack();
        cache = offer;
        vip.Alpha = 0;
        welcome.Active = true;
    }

    public void OnDoneWelcome()
    {
        // No survey follows here, and the greeting's mark would hold back the home's popups for good.
        Prefs.Delete(InAppSurvey.SHOWN_WELCOME);
        if (cache == null) return;
        popup.OnSet(cache);
        cache = null;
        Tween.Between(vip, 0, 1, FadeSeconds, alpha => vip.Alpha = alpha).RealTime();
    }

    public override void OnKeyBack()
    {
        if (popup.popupData != null) popup.OnKeyBack();
        else popup.ssControl.IfAlive()?.Close();
    }

    /// <summary>Ends the offer, whether or not it has been shown yet.</summary>
    public override void Close()
    {
        base.Close();
        var waiting = cache;
        cache = null;
        if (popup.popupData != null) popup.OnClose();
        else Helpers.Callback(waiting?.OnClose);
    }
}
