namespace Starlume;

/// <summary>A mission or a daily quest as the screens show it.</summary>
/// <param name="Emblem">Name of a picture in "emblems".</param>
/// <param name="Key">Text key; <paramref name="Argument"/> fills its placeholder.</param>
/// <param name="Target">0 hides the numbers.</param>
public sealed record QuestGoal(string Emblem, string Key, object? Argument, int Progress, int Target, bool IsDone);
