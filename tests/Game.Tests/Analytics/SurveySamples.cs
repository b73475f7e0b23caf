using Starlume.Engine;

namespace Starlume.Game.Tests.Analytics;

internal sealed class SurveySamples : ISamples
{
    public const string TwoQuestions = """
        {"surveyId":1,"listGroupOfQuestion":[{"groupId":4,"localizedId":"683","enableNextButtonBG":true,"listQuestions":[
          {"questionId":10,"localizedId":"SURVEY_DEMO_GENDER_PROMPT_03","answers":[
            {"answerId":35,"localizedId":"SURVEY_DEMO_GENDER_OPTIONS_M_02"},{"answerId":36,"localizedId":"SURVEY_DEMO_GENDER_OPTIONS_F_02"}]},
          {"questionId":8,"priority":1,"isOneColumn":true,"localizedId":"SURVEY_DEMO_BIRTHDATE_DECADE_PROMPT_03","answers":[
            {"answerId":43,"localizedId":"SURVEY_DEMO_AGE_OPTIONS_UNDER_15"},{"answerId":44,"localizedId":"SURVEY_DEMO_AGE_OPTIONS_15_TO_24"}]}]}]}
        """;

    public Sample[] All =>
    [
        new("Survey/intro", game => Feedback(game)),
        new("Survey/one-choice", game => Feedback(game, "send", "survey.fun.good")),
        new("Survey/many-choices", game => Feedback(game, "send", "survey.fun.good", "send", "survey.more.songs", "other"))
        {
            Leave = Close,
        },
        new("Survey/free-text", game => Feedback(game, "send", "survey.fun.good", "send", "survey.more.songs", "send")) { Leave = Close },
        new("Survey/genres", game => Demographic(game, null, "Answer19", "Answer2")) { Prepare = _ => LocalServices.Connect() },
        new("Survey/gender", game => Demographic(game, null, "Answer19", "next")),
        new("Survey/thanks", game => Demographic(game, TwoQuestions, "next")),
        new("Survey/two-questions", game => Demographic(game, TwoQuestions, "Answer44")),
        new("Survey/long-page", game => Demographic(game, LongPage)),
        new("Survey/welcome", game => OnCanvas(game, "Survey/WelcomeSurvey")),
        new("Survey/widgets", Widgets),
    ];

    private static string LongPage =>
        """{"listGroupOfQuestion":[{"listQuestions":[{"localizedId":"SURVEY_DEMO_GENRE_PROMPT_06","isOneColumn":true,"answers":[""" +
        string.Join(',', Enumerable.Range(0, 12).Select(id => $$"""{"answerId":{{id}},"answerContent":"{{1900 + 10 * id}}"}""")) + "]}]}]}";

    /// <summary>Taps one node after the other, and waits for the page to turn after each.</summary>
    public static void Tap(GameDriver game, params string[] names)
    {
        foreach (var name in names)
        {
            game.Tap(name);
            game.Run(name is "send" or "back" ? 0.8 : name is "next" or "notSay" ? 1.3 : 0.3);
        }
    }

    public static void Demographic(GameDriver game, string? definition, params string[] taps)
    {
        if (definition != null) ConfigManager.Instance.configsFrb!.demographic_data = definition;
        ViewFramework.OpenPopup(SurveyController.DemographicView);
        game.Run(3.5);
        Tap(game, taps);
    }

    private static void Feedback(GameDriver game, params string[] taps)
    {
        game.Open(Scenes.SurveyPaymentPopup, new NewSurveyData("feedback"));
        Tap(game, taps);
    }

    private static void Close(GameDriver game) => game.Tap("SurveyPaymentPopup/close");

    private static Node OnCanvas(GameDriver game, params string[] templates)
    {
        var canvas = UiCanvas.Create("Sample", depth: 43).Node;
        foreach (var template in templates) Template.Find(template).Build(canvas);
        game.Run(0.2);
        return canvas;
    }

    private static void Widgets(GameDriver game)
    {
        Prefs.Delete(InAppSurvey.DONE_SURVEY);
        var canvas = OnCanvas(game, "Ui/Backdrop", "Survey/Paging", "Survey/Paging", "Survey/Tab");
        foreach (var (index, node) in canvas.Children.Skip(1).Index()) node.Rect!.Hang(new(0.5f), new(0, 80 - 80 * index), node.Rect.Size);
        var paging = canvas.AllInChildren<PagingManager>();
        paging[0].ShowIndicator(1);
        paging[1].pagingType = PagingType.Line;
        paging[1].listIndicator.Clear();
        paging[1].ShowIndicator(1);
        canvas.GetInChildren<Tab>()!.txtName.SetKey("GENRE_POP");
        game.Tap("Sample/Tab");
    }
}
