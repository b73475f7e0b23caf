namespace Starlume;

public sealed partial class GameConfigFirebase
{
    // Survey definition: survey id 9 with three question groups (gender, age, genre), each question and answer with a localization id
    public string demographic_data = DefaultTexts.DemographicSurvey;
    public List<string> eventBlacklist2 = [];
    public List<string> INGAME_POPUP = []; // in-game popup definitions (live and test)
    public List<string> INGAME_POPUP_Test = [];
    public List<string> LOCAL_NOTI = []; // carried only
    public List<string> LOCAL_NOTI_Test = [];
    public bool showXmasSnow2; // seasonal decorations
    public bool showXmasHat2;
    public bool showXmasIntro; // seasonal intro
    public string? surveyConditions; // conditions of the payment survey
    public string missionTemplate1 = DefaultTexts.MissionTemplate1; // first mission template
    public string missionTemplate2 = DefaultTexts.MissionTemplate2; // second mission template
    public string rewardTemplate = DefaultTexts.RewardTemplate; // mission reward template
    public List<PartyConfig> liveEvents = []; // the first one whose time has come runs
    public bool useEventGateway;
    public bool showXmasSubscreen;
    public string tournamentUrl = Deployment.Tournament;
    public ConfigSurveyItem? kidmode_survey;
    public bool onlineChallenge = true; // online battles offered
    public bool isActivePopupEvent;
    public List<string> timeStartEvent = ["2018/3/27", "2018/3/27", "2018/3/27"]; // carried only
    public List<string> timeEndEvent = ["2018/4/7", "2018/4/7", "2018/4/7"]; // carried only
    public List<string> configPopUpSurvay = ["on", "3", "VN"];
    public Halloweenconfig EventPack = new();
    public Halloweenconfig EventPack_Christmas = new()
    {
        Data =
        [
            new ItemBaseData("Diamond") { Value = 600 },
            new ItemBaseData("Coin") { Value = 20000 },
            new ItemBaseData("Gacha_Key") { Value = 15 },
            new ItemSongPackData("Unlock_SongPack") { Value = 10 },
        ],
    };
    public SongSuggestionSurveyConfig surveySuggestionConfig = new()
    {
        enable = true,
        must_show = true,
        song_start = 5,
        title1 = "",
        title2 = "",
        option1 = [],
        option2 = [],
    };
    public List<int> retentionLogDay = [0, 1, 2, 3, 4, 5, 6, 7, 30, 60]; // days since install on which a retention event is logged
}
