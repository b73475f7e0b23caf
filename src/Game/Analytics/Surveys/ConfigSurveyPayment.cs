using System.Text.Json;
using Starlume.Engine;
using kesso.JsonExpression;

namespace Starlume;

/// <summary>The surveys of the configuration, and the rules for when each may be shown.</summary>
public sealed class ConfigSurveyPayment
{
    public const string PREFIX = "PREF_SURVEY";
    public const char COMMA = ',';

    // What the packed count has room for
    private const int MostInTotal = 99;
    private const int MostPerDay = 9;

    private readonly Dictionary<string, int> _sessions = [];

    /// <summary>In the order in which they are tried; null until <see cref="Init"/>.</summary>
    public OrderedDictionary<string, ConfigSurveyItem>? Items { get; private set; }

    private static int Today => (Clock.Now.Year - 2020) * 1000 + Clock.Now.DayOfYear;

    public static string ConvertSceneLocation(Scenes scene) => scene switch
    {
        Scenes.ResultUI => "result",
        Scenes.MergeSceneUI_3 => "home",
        _ => "",
    };

    public static bool IsEventPassed(string eventName, int criteria) => AnalyticsHelper.GetAccumulatedCount(eventName, 1) > criteria;

    public void Init()
    {
        Items = [];
        _sessions.Clear();
        var text = ConfigManager.Instance.configsFrb.surveyConditions;
        if (string.IsNullOrWhiteSpace(text)) return;
        if (JsonMapper.General.TryRead(text, out Dictionary<string, ConfigSurveyItem>? items, out var error)) Items = new(items);
        else LogV2.LogWarning("surveyConditions cannot be read: " + error);
    }

    public ConfigSurveyItem? GetPopupDataByEnum(string name)
    {
        if (Items?.GetValueOrDefault(name) is not { } survey) return null;
        if (string.IsNullOrWhiteSpace(survey.name)) survey.name = name;
        return survey;
    }

    /// <summary>The survey may be shown now.</summary>
    public bool CheckCondition(string name)
    {
        if (GetPopupDataByEnum(name) is not { } survey || !CheckExtraCondition(name)) return false;
        if (_sessions.TryGetValue(name, out var shown) && shown >= survey.showPerSession) return false;
        var (isNewDay, total, today) = ReadCount(name);
        return total < Math.Min(survey.maxShow, MostInTotal) && (isNewDay || today < Math.Min(survey.showPerDay, MostPerDay));
    }

    /// <summary>The survey is enabled, belongs on the screen in front, and its condition holds.</summary>
    public bool CheckExtraCondition(string name)
    {
        var location = ConvertSceneLocation(SceneManager.Instance.CurrentScene);
        if (GetPopupDataByEnum(name) is not { enable: true, locations: { } locations } survey) return false;
        try
        {
            return location.Length > 0 && locations.Contains(location) && JsonExpressionEvaluator.IsMatch(survey.jsonCondition);
        }
        catch (JsonException exception)
        {
            LogV2.LogWarning($"Survey '{name}': {exception.Message}");
            return false;
        }
    }

    /// <summary>Counts one show. With <paramref name="forceMax"/>, a survey that was already shown today reaches its limits.</summary>
    public void UpdateCondition(string name, bool forceMax)
    {
        if (GetPopupDataByEnum(name) is not { } survey) return;
        _sessions[name] = _sessions.GetValueOrDefault(name) + 1;
        var (isNewDay, total, today) = ReadCount(name);
        (total, today) = isNewDay ? (total + 1, 1) : forceMax ? (survey.maxShow, survey.showPerDay) : (total + 1, today + 1);
        Prefs.SetInt(PREFIX + name, Today * 100_000 + Math.Clamp(total, 0, MostInTotal) * 10 + Math.Clamp(today, 0, MostPerDay));
        Prefs.Save();
    }

    /// <summary>The preference is: day of the last show x 100000 + shows in total x 10 + shows on that day.</summary>
    private static (bool IsNewDay, int Total, int Today) ReadCount(string name)
    {
        var packed = Prefs.GetInt(PREFIX + name);
        return (packed / 100_000 < Today, packed % 1000 / 10, packed % 10);
    }
}
