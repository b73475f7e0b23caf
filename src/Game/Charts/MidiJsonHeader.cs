using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starlume;

/// <summary>Settings of the song that a chart carries as JSON in a text event. They count more than those of the song table.</summary>
public class MidiJsonHeader
{
    public int isCrypto;
    public float gameSpeedIncrease;
    public string str_SongClip = "";
    public string str_SongSpeed = "";
    public float beginDistanceBySecond;
    public float addExtraDistance;
    public bool isChangePitch;
    public float noteTimeUnit;

    private static readonly JsonSerializerOptions Options = new()
    {
        IncludeFields = true,
        AllowTrailingCommas = true,
        NumberHandling = JsonNumberHandling.AllowReadingFromString,
    };

    /// <exception cref="JsonException">The text is no JSON object.</exception>
    public static MidiJsonHeader Read(string text) => JsonSerializer.Deserialize<MidiJsonHeader>(text, Options) ?? new MidiJsonHeader();

    public void ApplyTo(ConfigSongDataItem songItem)
    {
        songItem.isCrypto = isCrypto;
        songItem.isChangePitch = isChangePitch;
        if (gameSpeedIncrease != 0) songItem.gameSpeedIncrease = gameSpeedIncrease;
        if (!string.IsNullOrEmpty(str_SongClip)) songItem.UpdateSongTrackClip(str_SongClip);
        if (!string.IsNullOrEmpty(str_SongSpeed)) songItem.UpdateSongSpeed(str_SongSpeed);
        if (beginDistanceBySecond != 0) songItem.beginDistanceBySecond = beginDistanceBySecond;
        if (addExtraDistance != 0) songItem.addExtraDistance = addExtraDistance;
        if (noteTimeUnit != 0) songItem.noteTimeUnit = noteTimeUnit;
    }
}
