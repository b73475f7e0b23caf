namespace Starlume;

/// <summary>The word hunt's analytics events.</summary>
public static class WordHuntEventTracking
{
    public static void LogBottomClickMissionTab() => AnalyticsHelper.LogNormalAnalytic("bottom_click", "placement", "mission");

    /// <param name="position">In the word, from 1.</param>
    /// <param name="place">"in" for a letter in the middle of its tile, otherwise "out".</param>
    public static void LogLetterCollected(int position, string word, int cycle, string place, float time) =>
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("wordhunt_letter_collected", new()
        {
            ["letter_index"] = position,
            ["word"] = word,
            ["cycle"] = cycle,
            ["position"] = place,
            ["time_appear"] = time,
        });
}
