using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// When one gameplay mechanic runs, read from a text such as "enable,song_start:5": the switch, the event that is counted
/// and how often it must have happened.
/// </summary>
public sealed class NewGameplayCriteria
{
    public readonly bool enabled;
    public readonly int userUniqueSong;
    public readonly string? checkEvent;

    public NewGameplayCriteria(string configString, bool generalEnabled)
    {
        var parts = configString.Split(',');
        enabled = generalEnabled && parts[0] is "true" or "enable" or "1";
        if (parts.Length < 2)
            return;
        var condition = parts[1].Split(':');
        checkEvent = condition[0];
        _ = int.TryParse(condition[^1], NumberStyles.Integer, CultureInfo.InvariantCulture, out userUniqueSong);
    }

    public bool IsEnable => enabled && Count() >= userUniqueSong;

    private int? Count() => checkEvent switch
    {
        "song_start" => GlobalService.Instance.GetSongStartTotal(false),
        "unique_song_start" => PlayerDataService.Instance.GetTappedCount(),
        "song_end" => Prefs.GetInt("song_end_normal"),
        "unique_song_end" => Prefs.GetInt("song_end_unique"),
        "song_result" or "me_start" or "me_result" => Prefs.GetInt(checkEvent),
        _ => null,
    };
}
