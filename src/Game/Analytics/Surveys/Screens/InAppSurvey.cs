/*
 * Runs the survey from definition to final message. Enabling starts the intro routine, which waits
 * until OnStart has read the definition and built the pages. Each page reports its answers through
 * a callback that stores them and, after the page's last one, advances curIndex. Passing the last
 * page marks the survey as done and logs it, then either shows the thanks or finishes directly.
 * Pages, results and curIndex live as long as the component and are not reset when it is enabled
 * again.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The demographic survey: an intro, the pages and, for a returning player, thanks. A host screen enables it and waits for
/// <see cref="MessageBusType.DoneInappSurvey"/>, which brings the answers.
/// </summary>
public sealed class InAppSurvey : Component
{
    public const string DONE_SURVEY = SurveyController.DoneKey;
    public const string SHOWN_WELCOME = GameConsts.WelcomeShownKey;

    public Template prefabSurveyItem = null!;
    public Node pivotSurvey = null!;
    public Node bgImage = null!;
    public bool useBackground = true;

    /// <summary>In seconds.</summary>
    public float transTime = 0.5f;

    public CanvasGroupController introCanvas = null!;
    public CanvasGroupController surveyCanvas = null!;
    public CanvasGroupController outtroCanvas = null!;

    /// <summary>The intro for a player in the tutorial.</summary>
    public Node letFind = null!;

    /// <summary>The intro for a returning player.</summary>
    public Node tellUs = null!;

    public PagingManager pagingManager = null!;

    private InAppSurveyWrapData _surveyData = new();

    public Func<float, float> ease { get; set; } = Ease.OutQuad;
    public List<InAppSurveyQuestion> listQuestions { get; } = [];
    public List<InAppSurveyAnswerResult> surveyResult { get; } = [];
    /// <summary>
    /// Index of the page in front; it equals the number of pages once the survey is complete.
    /// </summary>
    public int curIndex { get; private set; }

    public override void OnEnable() => ShowIntro();

    // Not before now, because the three panels ignore orders until they have been enabled.
    public override void OnStart()
    {
        Setup();
        initQuestion();
    }

    private static InAppSurveyWrapData ReadDefinition()
    {
        // The experiment's text has priority over the configured one. The configured text replaces
        // only an empty one: an experiment text that is unreadable or has no pages leads straight
        // to the built-in definition.
        var text = AbtestController.Instance.GetDataOptionAb(ABName.AB_DEMOGRAPHIC2);
        if (string.IsNullOrEmpty(text)) text = ConfigManager.Instance.configsFrb.demographic_data;
        if (JsonMapper.General.TryRead(text, out InAppSurveyWrapData? survey, out var error) && survey.listGroupOfQuestion.Count > 0)
            return survey;
        LogV2.LogWarning("The survey's definition has no pages, so the built-in one is used. " + error);
        return JsonMapper.General.Read<InAppSurveyWrapData>(DefaultTexts.DemographicSurvey);
    }

    private void Setup()
    {
        pivotSurvey.Active = true;
        bgImage.Active = useBackground;
        _surveyData = ReadDefinition();
        // The sort is stable, so pages of equal priority keep the order of the definition.
        _surveyData.listGroupOfQuestion = [.. _surveyData.listGroupOfQuestion.OrderByDescending(page => page.priority)];
        introCanvas.ToggleOnOff(false);
        surveyCanvas.ToggleOnOff(false);
        outtroCanvas.ToggleOnOff(false);
    }

    private void initQuestion()
    {
        foreach (var record in _surveyData.listGroupOfQuestion)
        {
            var page = prefabSurveyItem.Build<InAppSurveyQuestion>(pivotSurvey);
            // Declared inside the loop, so each page's callback counts down its own questions. A
            // page with two questions stays after the first result (2 to 1) and moves on after the
            // second (1 to 0), which relies on one result per question.
            var unanswered = record.listQuestions.Count;
            page.SetUp(_surveyData.surveyId, record, result =>
            {
                CollectAnswer(result);
                if (--unanswered == 0) PressNext();
            });
            listQuestions.Add(page);
        }

        pagingManager.Node.Active = false;
    }

    private void ShowIntro()
    {
        InAppSurveyEventTracking.LogIntro();
        StartRoutine(Intro());
    }

    private IEnumerator Intro()
    {
        // Waits at least one frame, and longer until initQuestion has added the pages, because
        // updateQuestion below needs them.
        do yield return Wait.EndOfFrame;
        while (listQuestions.Count == 0);
        introCanvas.ToggleOnOff(true);
        var panel = PlayerDataService.Instance.isTutorialDone ? tellUs : letFind;
        var place = panel.Rect!.AnchoredPosition;
        panel.Active = true;
        panel.Rect.AnchoredPosition = place with { X = place.X + Screen.Width };
        panel.SlideTo(place, transTime).Ease(ease);
        // Counted from the start of the slide in: with a transTime of 0.5 this is 2 seconds, of
        // which the panel stands still for about 1.5.
        yield return Wait.Seconds(4 * transTime);
        panel.SlideTo(place with { X = place.X - Screen.Width }, transTime).Ease(ease).OnDone(() =>
        {
            panel.Active = false;
            // Put back at its resting place, because the next intro reads its target from the
            // panel's current position.
            panel.Rect.AnchoredPosition = place;
            introCanvas.ToggleOnOff(false);
        });
        surveyCanvas.ToggleOnOff(true);
        updateQuestion();
    }

    private void updateQuestion()
    {
        foreach (var (index, page) in listQuestions.Index())
        {
            // Earlier pages are left active so that they can slide out. With curIndex 2 of four
            // pages, 0 and 1 move out, 2 is activated and moves in, and 3 stays hidden.
            if (index >= curIndex) page.Node.Active = index == curIndex;
            if (index == curIndex) page.MoveIn(transTime, ease);
            if (index < curIndex) page.MoveOut(transTime, ease);
        }

        if (curIndex >= listQuestions.Count) pivotSurvey.Active = false;
    }

    private void CollectAnswer(InAppSurveyAnswerResult result)
    {
        // Recorded per answer rather than at the end, so the player data already holds the
        // finished pages if the host closes early.
        surveyResult.Add(result);
        PlayerDataService.Instance.GetPlayerData().demographicData[result.questionId] = result.answer;
        SegmentationForIRS.SetDemographicInfo(result.questionId, result.answer);
    }

    private void PressNext()
    {
        curIndex++;
        updateQuestion();
        // Everything below runs once, when the index steps past the last page.
        if (curIndex != listQuestions.Count) return;
        Prefs.SetInt(DONE_SURVEY, 1);
        Prefs.Delete(SHOWN_WELCOME);
        InAppSurveyEventTracking.LogAnswers(_surveyData.surveyId, surveyResult);
        InAppSurveyEventTracking.LogEnd(_surveyData.surveyId);
        if (PlayerDataService.Instance.isTutorialDone) StartRoutine(ShowOuttro());
        else Finish();
        PlayerDataService.Instance.ForceSave(true);
    }

    private IEnumerator ShowOuttro()
    {
        surveyCanvas.ToggleFadeOnOff(false, transTime);
        yield return Wait.Seconds(transTime);
        InAppSurveyEventTracking.LogThanks();
        outtroCanvas.ToggleFadeOnOff(true, transTime);
        // Includes the fade in; with a transTime of 0.5 the thanks take 3 seconds.
        yield return Wait.Seconds(6 * transTime);
        Finish();
    }

    private void Finish()
    {
        // The message carries the answers to the host before this node is switched off.
        MessageBus.Annouce(new Message(MessageBusType.DoneInappSurvey, surveyResult));
        Node.Active = false;
    }
}
