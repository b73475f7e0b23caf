/*
 * Decides per mechanic whether it runs, by turning configuration texts into NewGameplayCriteria
 * objects. Each capitalised property passes its text to Criteria, which caches the parsed result
 * under the property's own name. A preference can override the text, and generalEnabled switches
 * all mechanics off together.
 */
using System.Runtime.CompilerServices;
using Starlume.Engine;

namespace Starlume;

/// <summary>Which gameplay mechanics run, and from how many played songs on.</summary>
public sealed class NewGameplayConfig
{
    public bool useHaptic;
    public bool generalEnabled;
    public bool forceFullMotif;
    public string songUrl = "";

    // One criterion text each, see NewGameplayCriteria.
    public string companionTile = "disable,0";
    public string sliderTile = "disable,0";
    public string pitch = "disable,0";
    public string intensity = "disable,0";
    public string bigTile = "disable,0";
    public string longDotTile = "disable,0";
    public string tempoFollow = "disable,0";
    public string moodChange = "disable,0";

    /// <summary>
    /// Keyed by property name. An entry keeps the text and the generalEnabled value it was built
    /// with, so changing either field has no effect on it until Reset.
    /// </summary>
    private readonly Dictionary<string, NewGameplayCriteria> _criteria = [];

    public NewGameplayCriteria CompanionTile => Criteria(companionTile);
    public NewGameplayCriteria SliderTile => Criteria(sliderTile);
    public NewGameplayCriteria Pitch => Criteria(pitch);
    public NewGameplayCriteria Intensity => Criteria(intensity);
    public NewGameplayCriteria BigTile => Criteria(bigTile);
    public NewGameplayCriteria LongDotTile => Criteria(longDotTile);
    public NewGameplayCriteria TempoFollow => Criteria(tempoFollow);
    public NewGameplayCriteria MoodChange => Criteria(moodChange);

    /// <summary>Reads the criteria anew, after a tester changed them.</summary>
    public void Reset() => _criteria.Clear();

    /// <summary>
    /// The compiler fills in the name of the calling property, so CompanionTile reads the
    /// preference "GM_CompanionTile". Renaming a property therefore also changes the preference it
    /// listens to.
    /// </summary>
    private NewGameplayCriteria Criteria(string text, [CallerMemberName] string name = "")
    {
        if (_criteria.TryGetValue(name, out var known))
            return known;
        var forced = Prefs.GetString("GM_" + name);
        // A non-empty preference replaces the whole text, switch and condition alike, but
        // generalEnabled still applies to it.
        return _criteria[name] = new NewGameplayCriteria(forced.Length > 0 ? forced : text, generalEnabled);
    }
}
