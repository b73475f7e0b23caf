using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>One of the small questions of a survey page that has several. It takes one answer.</summary>
public sealed class InAppMiniQuestion : Component
{
    public UiText txtQuestionContent = null!;
    public Template goPrefabAnswer = null!;
    public UiGrid pivotGroup1Column = null!;
    public UiGrid pivotGroup2Column = null!;

    /// <summary>The height of an answer.</summary>
    public float fixedHeight1Item = 150;

    private Action<int, string>? _choose;
    private int _questionId;

    public List<InAppSurveyAnswer> listAnswerObject { get; } = [];

    /// <param name="choose">Gets the ids of the question and of the answer.</param>
    public void Setup(InAppSurveyData question, Action<int, string> choose)
    {
        _questionId = question.questionId;
        _choose = choose;
        txtQuestionContent.ShowKey(question.localizedId, question.question);
        var grid = question.isOneColumn ? pivotGroup1Column : pivotGroup2Column;
        grid.Node.Active = true;
        grid.Cell = grid.Cell with { Y = fixedHeight1Item };
        foreach (var record in question.answers)
        {
            var answer = goPrefabAnswer.Build<InAppSurveyAnswer>(grid.Node);
            answer.SetUp(record, multipleSelection: false, nextAction: _ =>
            {
                answer.SelectAmong(listAnswerObject);
                processOutput(record.answerId.ToString(CultureInfo.InvariantCulture));
            });
            listAnswerObject.Add(answer);
        }
    }

    public void processOutput(string answerId) => _choose?.Invoke(_questionId, answerId);
}
