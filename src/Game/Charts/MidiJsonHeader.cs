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

    /// <summary>No number of the header is too strange to play with.</summary>
    public bool IsUsable =>
        Array.TrueForAll([gameSpeedIncrease, beginDistanceBySecond, noteTimeUnit, Math.Abs(addExtraDistance)],
            static value => value is >= 0 and < 100_000);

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
