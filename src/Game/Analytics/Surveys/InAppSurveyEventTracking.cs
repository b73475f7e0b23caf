/*
 * Names the survey's events and fills in their parameters, then hands them to AnalyticsHelper,
 * which counts them. The intro, question and end events take a funnel prefix that is looked up at
 * each call; the other names are fixed.
 */
namespace Starlume;

/// <summary>The counted events of the welcome screen and the demographic survey.</summary>
public static class InAppSurveyEventTracking
{
    private static string Funnel => GlobalService.Instance.IsNewUser ? "FN_" : "";

    public static void LogWelcome() => AnalyticsHelper.LogWithAccumulatedCount("FN_welcome");
    public static void LogWelcomeBack() => AnalyticsHelper.LogWithAccumulatedCount("welcome_back");
    public static void LogIntro() => AnalyticsHelper.LogWithAccumulatedCount(Funnel + "demographic_intro");
    public static void LogThanks() => AnalyticsHelper.LogWithAccumulatedCount("demographic_survey_thanks");

    public static void LogQuestion(int surveyId, int questionId, int order) => AnalyticsHelper.LogEventWithAccummulatedUpdate(
        Funnel + "demographic_survey_question",
        new() { ["survey_id"] = surveyId, ["question_id"] = questionId, ["question_order"] = order });

    /// <summary>
    /// Sends one event for the whole survey, with one parameter per question: answers 1 and 4 to
    /// question 3 become q3 = "1;4". If a question id occurs twice, the later answer wins.
    /// </summary>
    public static void LogAnswers(int surveyId, List<InAppSurveyAnswerResult> results)
    {
        var data = new Dictionary<string, object> { ["survey_id"] = surveyId };
        foreach (var result in results) data[$"q{result.questionId}"] = result.answer;
        AnalyticsHelper.LogEventWithAccummulatedUpdate("demographic_survey", data);
    }

    public static void LogEnd(int surveyId) =>
        AnalyticsHelper.LogEventWithAccummulatedUpdate(Funnel + "demographic_survey_end", new() { ["survey_id"] = surveyId });
}
