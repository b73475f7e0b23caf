/*
 * Drives a configured survey from its opening to its report. OnSet takes the questions and starts
 * with the introduction or the first page; OnSend leaves the introduction, or stores the answer
 * and then turns the page or, at the last one, sends. _answers, _seconds and _questions are all
 * indexed by page, and Answers combines them for the analytics events. Sending, closing and a
 * failed opening each call OnCloseCb or pass it on.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Pages through the questions of a configured survey and reports the answers as analytics events.</summary>
public sealed partial class SurveyPaymentPopup : StateView
{
    public const string POPUP_NAME = "name";
    public const string QUESTION = "question_";
    public const string ANSWER = "answer_";
    public const string CHOICE_TEXT = "free";
    public const string CHOICE_ONE = "only";
    public const string CHOICE_OTHER = "_other";
    public const string LOC_SEND = "83";
    public const string LOC_NEXT = "683";
    public const string LOC_BEGIN = "1096";

    private const int LongestText = 100;

    public UiText introTxt = null!;
    public UiText buttonTxt = null!;
    public UiText titleTxt = null!;
    public UiButton buttonSend = null!;
    public UiButton buttonBack = null!;

    /// <summary>One for each page answered so far; the chosen options are joined by "_".</summary>
    private readonly List<(string Choice, string Text)> _answers = [];

    private NewSurveyData _data = new("");
    private ConfigSurveyItem _config = new();
    private List<SurveyQuestion> _questions = [];
    private float[] _seconds = [];

    public int pageIdx { get; private set; }
    public bool isAnimating { get; private set; }

    private SurveyQuestion Question => _questions[pageIdx];

    public override void OnSet(object? data)
    {
        // Without the right data, a configuration and at least one question there is nothing to
        // show. The popup then closes, and the callback still runs if the data carries one.
        if (data is not NewSurveyData survey
            || SurveyController.Instance.GetPopupDataByEnum(survey.type) is not { questions: [_, ..] } config)
        {
            Close();
            (data as NewSurveyData)?.OnCloseCb?.Invoke();
            return;
        }

        _data = survey;
        _config = config;
        _questions = config.questions;
        _seconds = new float[_questions.Count];
        SurveyController.Instance.UpdateCondition(survey.type, forceMax: false);
        titleTxt.ShowKey(config.title);
        if (string.IsNullOrEmpty(config.intro))
        {
            ShowPage();
            buttonSend.Interactable = false;
        }
        else
        {
            introTxt.Node.Active = true;
            introTxt.ShowKey(config.intro);
            buttonTxt.SetKey(LOC_BEGIN);
        }

        Log("popup_survey_show", []);
    }

    public override void OnFrame()
    {
        // Time adds up over visits: 4 s on a page and 3 s after coming back make 7. The length
        // check covers frames before OnSet has filled the array.
        if (IsOpen && pageIdx < _seconds.Length) _seconds[pageIdx] += Clock.RealDelta;
    }

    [Bindable]
    public void OnSend()
    {
        if (isAnimating || !IsOpen) return;
        // The active introduction marks the state before the first question; ShowPage hides it.
        if (introTxt.Node.Active)
        {
            TurnTo(0);
            Log("popup_survey_start",
                _questions.Index().ToDictionary(page => $"{QUESTION}{page.Index + 1}", object (page) => Describe(page.Item)));
            return;
        }

        var answer = ReadAnswer();
        if (answer == ("", "") && !Question.optional) return;
        // A page reached by going back already has an entry, which is replaced. A blank answer to
        // an optional question is stored too, which keeps the list index equal to the page.
        if (pageIdx < _answers.Count) _answers[pageIdx] = answer;
        else _answers.Add(answer);
        if (pageIdx + 1 < _questions.Count) TurnTo(pageIdx + 1);
        else Send();
    }

    [Bindable]
    public void OnBackClick()
    {
        // Only OnSend stores an answer, so changes on the page being left are not kept.
        if (!isAnimating && pageIdx > 0) TurnTo(pageIdx - 1);
    }

    [Bindable]
    public void OnClose()
    {
        if (isAnimating || !IsOpen) return;
        Close();
        Log("popup_survey_close", Answers());
        _data.OnCloseCb?.Invoke();
    }

    public override void OnKeyBack()
    {
        if (SSSceneManager.Instance is { M_IsBusy: true } || SceneManager.Instance.GetIsLoadingShield()) return;
        if (pageIdx > 0) OnBackClick();
        else OnClose();
    }

    private static string Describe(SurveyQuestion question) => $"{question.content};{question.choiceType}";

    private void Send()
    {
        Log("popup_survey_send", Answers());
        SurveyController.Instance.UpdateCondition(_data.type, forceMax: true);
        Close();
        SceneManager.Instance.ShowMessage(Localization.Get("865"), "800", _data.OnCloseCb);
    }

    private Dictionary<string, object> Answers()
    {
        var data = new Dictionary<string, object>();
        foreach (var (page, (choice, text)) in _answers.Index())
        {
            var key = $"{ANSWER}{page + 1}";
            // A choice "a" for the question "Q" gives "Q;only;a". Free text leaves the choice
            // empty, so the trailing ";" is trimmed and the result is "Q;free;other".
            data[key] = $"{Describe(_questions[page])};{choice}".TrimEnd(';') + (text.Length > 0 ? ";other" : "");
            // Cut by runes and not by chars, so that no surrogate pair is split.
            if (text.Length > 0) data[key + CHOICE_OTHER] = string.Concat(text.EnumerateRunes().Take(LongestText));
            data[key + "_time"] = (int)MathF.Round(_seconds[page]);
        }

        return data;
    }

    private void Log(string name, Dictionary<string, object> details)
    {
        var daysSinceLastRun = PlayerDataService.Instance.install_day_0h - Prefs.GetInt(GlobalService.LastDayKey);
        var data = new Dictionary<string, object> { [POPUP_NAME] = _config.name ?? "", ["session_day"] = daysSinceLastRun };
        // Copied last, so a detail with the key of a common entry would replace it.
        foreach (var (key, value) in details) data[key] = value;
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(name, data);
    }
}
