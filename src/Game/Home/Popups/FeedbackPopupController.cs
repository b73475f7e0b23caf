/*
 * Takes a feedback form from draft to upload. OnSet picks the form for the data's type from the
 * static Drafts, and the switches and the text field write straight into it, so a reopened popup
 * shows what was left unsent. A valid submit starts two routines that wait on one WebCall: Upload
 * clears the form on success, while ShowOutcome drives the button and closes the popup. Closing by
 * hand stops both.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Collects reasons and a free text and posts them. What was entered is kept until the service has taken it.</summary>
public sealed class FeedbackPopupController : StateView
{
    /// <summary>
    /// Applies only when no reason is chosen.
    /// </summary>
    private const int ShortestMessage = 8;
    private const float SendingSeconds = 1;
    private const float ThanksSeconds = 0.25f;

    /// <summary>What is sent for each switch, in any language.</summary>
    private static readonly string[] Reasons =
        ["Too much Ads", "\nAds last too long", "\nMusic doesn't sync", "\nCannot load song", "\nSound quality", "\nOther"];

    /// <summary>The unsent form of each type; the view itself is destroyed when it closes.</summary>
    private static readonly Dictionary<string, Form> Drafts = [];

    public UiText title = null!;
    public UiText subTitle = null!;
    public Node reasons = null!;
    public List<UiToggle> toggles = [];
    public UiInput txtMessage = null!;
    public UiText subFeedBack = null!;
    public UiButton btnSubmit = null!;
    public UiText lbSubmitButton = null!;

    private FeedbackDataModel _model = new();
    private Form _form = new();
    private int _cancelCount;

    public override void OnSet(object? data)
    {
        _model = data as FeedbackDataModel ?? FeedbackDataModel.ForFeedback();
        title.Text = _model.title;
        subTitle.Text = _model.subtitle;
        lbSubmitButton.Text = _model.buttonLabel;
        reasons.Active = _model.type != FeedbackDataModel.SongRequest;
        // TryAdd leaves an existing draft alone, so the view's own new form is used only for a
        // type not seen before. The lookup then makes _form the shared object.
        Drafts.TryAdd(_model.type, _form);
        _form = Drafts[_model.type];
        ShowForm();
        txtMessage.Changed.Add(text => _form.Message = text);
    }

    public override void OnAfterShow()
    {
        // Without the reasons the text is the only thing to fill in, so it gets the focus at once.
        if (!reasons.Active) txtMessage.Focus();
    }

    [Bindable] public void AddMessage1() => ReadReason(0);
    [Bindable] public void AddMessage2() => ReadReason(1);
    [Bindable] public void AddMessage3() => ReadReason(2);
    [Bindable] public void AddMessage4() => ReadReason(3);
    [Bindable] public void AddMessage5() => ReadReason(4);
    [Bindable] public void AddMessage6() => ReadReason(5);

    [Bindable]
    public void OnSubmitButtonClicked()
    {
        LogV2.Log("OnSubmitButtonClicked");
        if (!ValidationMessage()) return;
        AnalyticsHelper.LogNormal("feedback_sent");
        var upload = SubmitMessage();
        RatingRequest.LogCounted(new("action", "submit"), new("submit_score", "dislike"), new("type", "feedback"),
            new("feedback", _form.Text));
        StartRoutine(ShowOutcome(upload));
    }

    /// <summary>Starts the upload, which ends with the popup.</summary>
    public WebCall SubmitMessage()
    {
        var call = WebCall.PostForm(Deployment.Feedback, [new("game_id", Deployment.PackageName), new("feedback", _form.Text)]);
        call.TimeLimit = CloudBackend.TimeLimit;
        StartRoutine(Upload(call.Start(), _form));
        return call;
    }

    public bool ValidationMessage()
    {
        // One chosen reason is enough with an empty text. Without a reason, 7 characters fail and
        // 8 pass.
        var isValid = _form.Chosen.Contains(true) || _form.Message.Length >= ShortestMessage;
        if (!isValid) txtMessage.Text = "";
        ShowHint(isValid ? null : "68");
        return isValid;
    }

    public void ResetForm()
    {
        _form.Clear();
        ShowForm();
    }

    [Bindable]
    public void OnCloseButtonClicked()
    {
        RatingRequest.Log(++_cancelCount, new("action", "cancel"), new("type", "feedback"), new("feedback", ""));
        AnalyticsHelper.LogNormal("feedback_close");
        // Stopped before closing, so an upload still under way no longer reaches the step that
        // clears its form, and the draft remains.
        StopAllRoutines();
        Close();
    }

    public override void OnKeyBack() => OnCloseButtonClicked();

    private static IEnumerator Upload(WebCall call, Form form)
    {
        // Text is built anew at each read, so it is captured before the wait. If the player edits
        // the form meanwhile, the two differ and this routine leaves the form as it is.
        var sent = form.Text;
        using (call) yield return call;
        LogV2.Log(call.Error ?? "Upload feedback succeed");
        if (call.Error == null && form.Text == sent) form.Clear();
    }

    private IEnumerator ShowOutcome(WebCall upload)
    {
        btnSubmit.Interactable = false;
        lbSubmitButton.SetKey("148");
        // Waiting here first keeps the label above visible for at least a second, even when the
        // upload ends sooner.
        yield return Wait.Seconds(SendingSeconds);
        yield return upload;
        // The form is not reset on this path, so the next tap sends the same entries through a new
        // WebCall.
        if (upload.Error != null)
        {
            ShowHint("feedback.failed");
            lbSubmitButton.SetKey("ui.retry");
            btnSubmit.Interactable = true;
            yield break;
        }

        lbSubmitButton.SetKey("149");
        yield return Wait.Seconds(ThanksSeconds);
        ResetForm();
        Close();
    }

    /// <summary>
    /// One index serves toggles, Chosen and Reasons, so the three must keep the same order.
    /// </summary>
    private void ReadReason(int index) => _form.Chosen[index] = toggles[index].IsOn;

    private void ShowForm()
    {
        txtMessage.SetWithoutNotify(_form.Message);
        // Chosen has one slot for each of the six Reasons; a seventh toggle would throw here.
        foreach (var (index, toggle) in toggles.Index()) toggle.SetWithoutNotify(_form.Chosen[index]);
    }

    private void ShowHint(string? key)
    {
        subFeedBack.Node.Active = key != null;
        if (key != null) subFeedBack.SetKey(key);
    }

    private sealed class Form
    {
        public bool[] Chosen { get; } = new bool[Reasons.Length];
        public string Message { get; set; } = "";

        /// <summary>
        /// The line breaks belong to the reasons themselves: switches 0 and 1 give "Too much Ads"
        /// and, on the next line, "Ads last too long".
        /// </summary>
        public string Text => string.Concat(Reasons.Where((_, index) => Chosen[index])) + Message;

        public void Clear()
        {
            // Emptied in place, because Drafts, the view and a running Upload can hold this same
            // object.
            Array.Clear(Chosen);
            Message = "";
        }
    }
}
