namespace Starlume;

/// <summary>Judgement texts and the steps of perfect streaks.</summary>
public sealed class AccuracyTextConfig
{
    public bool IsEnabled = true;
    public string TypeUI = "new";
    public List<int> StreakPerfect = [];
    public int StreakPerfectLast = 20;
    public bool DefaultTextEffect = true;
}
