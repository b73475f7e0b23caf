using System.Text.Json.Nodes;

namespace Starlume;

public sealed class SongSuggestionSurveyConfig
{
    public bool enable;
    public bool must_show;
    public int song_start;
    public string? title1;
    public string? title2;
    public List<string>? option1;
    public List<string>? option2;
}

/// <summary>One survey: its pages, where and how often it may show, and the condition on the player's state.</summary>
public sealed class ConfigSurveyItem
{
    public bool enable;
    public bool randomChoice;
    public int showPerSession;
    public int showPerDay;
    public int maxShow;
    public string? intro;
    public string? title;
    public List<SurveyQuestion>? questions;
    public string[]? locations;
    public string? name;
    public JsonObject? jsonCondition;
}

public sealed class SurveyQuestion
{
    public string? content;
    public string? choiceType;
    public string? options;
    public bool otherAnswer;
    public bool optional;
}
