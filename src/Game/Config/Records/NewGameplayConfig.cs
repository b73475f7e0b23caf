namespace Starlume;

/// <summary>Which gameplay mechanics run, and from how many played songs on.</summary>
public sealed class NewGameplayConfig
{
    public bool useHaptic;
    public bool generalEnabled;
    public bool forceFullMotif;
    public string songUrl = "";

    // One criterion text each: "enable" or "disable", then optionally ",count" or ",event:count"
    public string companionTile = "disable,0";
    public string sliderTile = "disable,0";
    public string pitch = "disable,0";
    public string intensity = "disable,0";
    public string bigTile = "disable,0";
    public string longDotTile = "disable,0";
    public string tempoFollow = "disable,0";
    public string moodChange = "disable,0";
}
