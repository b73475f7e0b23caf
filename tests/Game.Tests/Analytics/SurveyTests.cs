using Starlume.Engine;
using static Starlume.Game.Tests.Analytics.SurveySamples;

namespace Starlume.Game.Tests.Analytics;

public sealed class SurveyTests : IDisposable
{
    private readonly GameDriver _game = new(framesPerSecond: 20);
    private readonly EventLog _log = EventLog.Listen();
    private DateTime _now = new(2025, 12, 18, 12, 0, 0, DateTimeKind.Local);

    private static ConfigSurveyPayment Surveys => SurveyController.Instance.Config;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_survey_keeps_to_its_place_condition_and_limits()
    {
        Clock.WallClock = () => _now.ToUniversalTime();
        const string limits = """ "enable":true, "showPerSession":9, "showPerDay":1, "maxShow":3 """;
        ConfigManager.Instance.configsFrb!.surveyConditions = $$$"""
            {"elsewhere":{ {{{limits}}}, "locations":["result"] }, "nowhere":{ {{{limits}}} },
             "later":{ {{{limits}}}, "locations":["home"], "jsonCondition":{"$ge":{"song_result":5}} },
             "broken":{ {{{limits}}}, "locations":["home"], "jsonCondition":{"$and":1} },
             "closed":{ {{{limits}}}, "locations":["home"] }, "sent":{ {{{limits}}}, "locations":["home"] }}
            """;
        Surveys.Init();
        var shown = new List<string>();
        for (var check = 0; check < 10; check++)
        {
            foreach (var name in Surveys.Items!.Keys.Where(Surveys.CheckCondition))
            {
                shown.Add($"{name} {_now.Day}");
                Surveys.UpdateCondition(name, forceMax: false);
                if (name == "sent") Surveys.UpdateCondition(name, forceMax: true);
            }

            if (check % 2 == 1) _now = _now.AddDays(1);
        }

        Assert.Equal(["closed 18", "sent 18", "closed 19", "closed 20"], shown);
        Assert.Equal(535_200_031, Prefs.GetInt("PREF_SURVEYsent"));
    }

    [Fact]
    public void The_popup_keeps_answers_across_pages_and_goes_on_once_after_the_thanks()
    {
        var closed = 0;
        _game.Open(Scenes.SurveyPaymentPopup, new NewSurveyData("feedback", () => closed++));
        Tap(_game, "send");
        var popup = GameDriver.Find<SurveyPaymentPopup>();
        Assert.False(popup.buttonSend.Interactable);
        Tap(_game, "survey.fun.great", "survey.fun.good", "send", "survey.more.themes", "survey.more.songs", "other");
        _game.Type("otherText", "pianos");
        Tap(_game, "send", "back", "back", "send", "send", "send");

        var sent = _log.Last("popup_survey_send");
        Assert.Equal(
            ["feedback", "survey.fun;only;survey.fun.good", "survey.more;many;survey.more.songs_survey.more.themes;other", "pianos",
                "survey.change;free"],
            new[] { "name", "answer_1", "answer_2", "answer_2_other", "answer_3" }.Select(key => sent[key]));
        Assert.Equal(["popup_survey_show", "popup_survey_start", "popup_survey_send"],
            _log.Names.Where(name => name.StartsWith("popup_survey")));
        Assert.Equal(0, closed);
        _game.Press(Keys.Back);
        Assert.Equal((1, false), (closed, Overlays.Any));
    }

    [Fact]
    public void As_shipped_the_result_asks_only_a_seasoned_player_and_only_once_a_run()
    {
        bool Asks(int results)
        {
            AnalyticsHelper.SetAccummulatedCount("song_result", results + 1);
            SurveyController.Instance.CheckShowSurvey();
            return Overlays.Any;
        }

        Assert.False(Asks(3));
        _game.LoadSong();
        SetInstallDay(5);
        PlayerDataService.Instance.GetPlayerData().demographicData[8] = "0";
        AnalyticsHelper.SetAccummulatedCount("song_result", 50);
        _game.OpenScene(Scenes.ResultUI);
        _game.Until(() => ViewFramework.CurrentPopup == "SurveyPaymentPopup");
        Assert.Equal(51, AnalyticsHelper.GetAccumulatedCount("song_result", 1));
        _game.Settle();
        Tap(_game, "send", "survey.fun.poor", "send", "SurveyPaymentPopup/close");
        Assert.Equal("survey.fun;only;survey.fun.poor", _log.Last("popup_survey_close")["answer_1"]);
        Assert.False(Asks(60));
    }

    [Fact]
    public void The_home_asks_for_the_built_in_survey_which_stores_each_page()
    {
        Prefs.SetInt(InAppSurvey.DONE_SURVEY, 1);
        SetInstallDay(1);
        AnalyticsHelper.SetAccummulatedCount("song_result", 20);
        _game.Open(Scenes.UserProfilerPopup);
        _game.Press(Keys.Back);
        _game.Run(4);
        Assert.False(GameDriver.CanReach("next"));
        Tap(_game, "Answer19", "Answer7", "Answer2", "Answer7", "next");
        var answers = PlayerDataService.Instance.GetPlayerData().demographicData;
        Assert.Equal("2;19", answers[12]);
        Assert.Equal(37, GameDriver.Find<InAppSurvey>().listQuestions[1].listAnswerObject[^1].GetAnswerID());
        Tap(_game, "Answer36");
        _game.Run(1.2);
        Tap(_game, "notSay");
        _game.Until(() => !Overlays.Any);

        Assert.Equal("demographic_survey survey_id=9 q12=2;19 q10=36 q8=0 accumulated_count=1", _log.Last("demographic_survey").ToString());
        Assert.Equal(["12", "10", "8"],
            _log.Events.Where(logged => logged.Name.EndsWith("survey_question")).Select(logged => logged["question_id"]));
        Assert.Contains("demographic_survey_thanks", _log.Names);
        _game.Restart(kill: true);
        Assert.Equal(3, PlayerDataService.Instance.GetPlayerData().demographicData.Count);
    }

    [Theory]
    [InlineData("q8=44 q10=35", "Answer43", "Answer44", "Answer35")]
    [InlineData("q8=0 q10=36", "Answer36", "next")]
    public void A_page_of_several_questions_reports_each(string expected, params string[] taps)
    {
        Demographic(_game, TwoQuestions, taps);
        Assert.Contains(expected, Assert.Single(_log.Events, logged => logged.Name == "demographic_survey").ToString());
    }

    [Fact]
    public void The_welcome_tells_its_host_as_it_fades()
    {
        var told = 0;
        MessageBus.Instance.Subscribe(MessageBusType.DoneWelcomeInappSurvey, _ => told++);
        var welcome = Template.Find("Survey/WelcomeSurvey").Build(UiCanvas.Create("Host", depth: 43).Node);
        _game.Run(4);
        Assert.Equal((1, 1, true), (told, Prefs.GetInt(InAppSurvey.SHOWN_WELCOME), welcome.Active));
        _game.Run(1);
        Assert.False(welcome.Active);
    }

    private static void SetInstallDay(int day)
    {
        Prefs.SetInt("CACHE_DAY_INSTALL_0H", day);
        PlayerDataService.Instance.CalculateInstallDay0h(0);
    }
}
