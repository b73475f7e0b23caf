/*
 * Runs a survey page from its definition to its report. SetUp fills the texts, builds either the
 * answers of a single question or a block of mini questions, and adds the new nodes to moveItems
 * for the slides. Taps come back through OnAnswer or the mini questions' callback, which fill
 * _selected or _answerByQuestion. PressNext, called directly or after a short delay by
 * PressNextSoon, ends the page and hands over one result per question. Call SetUp once per
 * instance, since it only adds nodes.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>One page of <see cref="InAppSurvey"/>: it lays out its question, lets the player choose and reports once.</summary>
public sealed partial class InAppSurveyQuestion : Component
{
    public UiText txtQuestion = null!;
    public Template goAnswer = null!;
    public Node pivotAnswers_1Column = null!;
    public Node pivotAnswers_2Column = null!;
    public UiText txtOptional = null!;
    public Node guidelineText = null!;
    public UiImage bgNextButton = null!;
    public UiText textNextButton = null!;
    public Node notSayLink = null!;
    public UiText notSayTxt = null!;
    public Template prefabMiniQuestion = null!;
    public Node pivotMiniQuestion = null!;

    /// <summary>Seconds from an answer that confirms the page to the confirmation.</summary>
    public float timeToNext = 0.1f;

    /// <summary>
    /// Ids of the chosen answers of a single question. The sorting makes the report independent of
    /// the order of taps: 3 and then 1 gives "1;3".
    /// </summary>
    private readonly SortedSet<int> _selected = [];
    private readonly Dictionary<int, string> _answerByQuestion = [];
    private InAppSurveyGroupQuestion _page = new();
    private Action<InAppSurveyAnswerResult>? _collect;
    private int _surveyId;

    public int questionId { get; private set; }
    public bool isMiltipleQuestionMode => _page.listQuestions.Count != 1;
    public bool isPressNext { get; private set; }
    public List<InAppSurveyAnswer> listAnswerObject { get; } = [];

    private bool HasGuideline => _page.additionalText.Length + _page.localizedIdAddition.Length > 0;

    /// <summary>Shuffles the answers that allow it among their own places.</summary>
    public static void shuffleAnswers(List<InAppSurveyAnswerData> answers)
    {
        // Fixed answers keep their index. With B fixed in A, B, C, D and the others shuffled to D,
        // A, C, the list becomes D, B, A, C.
        var movable = answers.FindAll(answer => answer.allowShuffleOrder);
        Rand.Shuffle(movable);
        for (int i = 0, next = 0; i < answers.Count; i++)
        {
            if (answers[i].allowShuffleOrder) answers[i] = movable[next++];
        }
    }

    /// <param name="collect">Called once for each question when the page is confirmed.</param>
    public void SetUp(int surveyId, InAppSurveyGroupQuestion page, Action<InAppSurveyAnswerResult> collect)
    {
        _surveyId = surveyId;
        _page = page;
        _collect = collect;
        // Must be read before the sort below: the heading and questionId belong to the last
        // question as given, not to the one of lowest priority.
        if (page.listQuestions is [.., var last])
        {
            questionId = last.questionId;
            txtQuestion.ShowKey(last.localizedId, last.question);
        }

        page.listQuestions = [.. page.listQuestions.OrderByDescending(question => question.priority)];
        guidelineText.Active = HasGuideline;
        txtOptional.ShowKey(page.localizedIdAddition, page.additionalText);
        textNextButton.ShowKey(page.localizedId, page.nextButtonText);
        bgNextButton.Color = bgNextButton.Color.WithAlpha(page.enableNextButtonBG ? 1 : 1 / 255f);
        if (isMiltipleQuestionMode) BuildMiniQuestions();
        else BuildAnswers(page.listQuestions[0]);
    }

    /// <summary>Confirms the page. A question without an answer reports "0".</summary>
    [Bindable]
    public void PressNext()
    {
        // Several delayed calls can arrive here after quick taps, and only the first may report.
        if (isPressNext) return;
        isPressNext = true;
        AudioEffectManager.Instance.PlayDemographicClicked();
        if (!isMiltipleQuestionMode && _selected.Count > 0) _answerByQuestion[questionId] = string.Join(';', _selected);
        foreach (var question in _page.listQuestions)
        {
            var answer = _answerByQuestion.GetValueOrDefault(question.questionId, "0");
            _collect?.Invoke(new(_page.groupId, question.questionId, question.questionType, answer));
        }
    }

    private void BuildAnswers(InAppSurveyData question)
    {
        // An answer with id 0 gives its text to the link and gets no button. The continue button
        // goes too, so a tap on another answer confirms the page. The flags must change before the
        // answers are built, as each is given needContinueButton.
        if (question.answers.FindLast(answer => answer.answerId == 0) is { } skip)
        {
            _page.needContinueButton = false;
            _page.hideBeforeAnswer = false;
            _page.havePreferNotToSay = true;
            notSayTxt.ShowKey(skip.localizedId, skip.answerContent);
            question.answers.Remove(skip);
        }

        var parent = question.isOneColumn ? pivotAnswers_1Column : pivotAnswers_2Column;
        parent.Active = true;
        bgNextButton.Node.Active = _page.needContinueButton && !_page.hideBeforeAnswer;
        notSayLink.Active = _page.havePreferNotToSay;
        shuffleAnswers(question.answers);
        foreach (var record in question.answers)
        {
            var answer = goAnswer.Build<InAppSurveyAnswer>(parent);
            answer.SetUp(record, isSelected => OnAnswer(answer, isSelected), _page.needContinueButton);
            listAnswerObject.Add(answer);
        }

        // Items slide in list order, so with three answers the former second item moves to index 4
        // and starts 4 × 0.05 = 0.2 s after the first. moveItems must already hold an item, or
        // inserting at 1 throws.
        moveItems.InsertRange(1, listAnswerObject.Select(answer => answer.body));
    }

    private void BuildMiniQuestions()
    {
        pivotMiniQuestion.Active = true;
        txtQuestion.Node.Active = false;
        foreach (var question in _page.listQuestions)
        {
            prefabMiniQuestion.Build<InAppMiniQuestion>(pivotMiniQuestion).Setup(question, (id, answer) =>
            {
                _answerByQuestion[id] = answer;
                // A changed answer replaces the old one under the same id, so the count reaches
                // the total only when each question has an answer. The ids must differ for that.
                if (_answerByQuestion.Count == _page.listQuestions.Count) StartRoutine(PressNextSoon());
            });
        }

        moveItems.Insert(1, pivotMiniQuestion);
    }

    /// <summary>
    /// Tiles on a waiting page add up; a text button, a skipping answer or a page without the
    /// continue button leaves only the tapped one. Tapping tiles 4, 2 and 4 again leaves {2}; a
    /// skipping tile 9 then gives {9} and confirms.
    /// </summary>
    private void OnAnswer(InAppSurveyAnswer answer, bool isSelected)
    {
        var waits = _page.needContinueButton && !answer.answerData.haveSkipFunction;
        if (!waits || answer.answerData.styleIndex == 0)
        {
            answer.SelectAmong(listAnswerObject);
            _selected.Clear();
        }

        if (answer.isSelected) _selected.Add(answer.GetAnswerID());
        else if (!isSelected) _selected.Remove(answer.GetAnswerID());
        if (!waits) StartRoutine(PressNextSoon());
        if (!waits || !_page.hideBeforeAnswer) return;
        bgNextButton.Node.Active = _selected.Count > 0;
        guidelineText.Active = _selected.Count == 0 && HasGuideline;
    }

    private IEnumerator PressNextSoon()
    {
        yield return Wait.Seconds(timeToNext);
        PressNext();
    }
}
