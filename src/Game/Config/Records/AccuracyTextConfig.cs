/*
 * Carries settings for judgement texts and picks the perfect-streak steps, falling back to
 * built-in ones.
 */
namespace Starlume;

/// <summary>Judgement texts and the steps of perfect streaks.</summary>
public sealed class AccuracyTextConfig
{
    public bool IsEnabled = true;
    public string TypeUI = "new";
    public List<int> StreakPerfect = [];
    public int StreakPerfectLast = 20;
    public bool DefaultTextEffect = true;

    private readonly List<int> _defaultStreakPerfect = [10, 20, 50, 100, 200];

    public bool IsNewUI => TypeUI == "new";

    /// <summary>
    /// Only emptiness is tested: [] gives the defaults, while [5, 15] comes back unchanged.
    /// </summary>
    public List<int> GetStreakPerfectValidated => StreakPerfect.Count > 0 ? StreakPerfect : _defaultStreakPerfect;
}
