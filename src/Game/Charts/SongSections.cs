namespace Starlume;

/// <summary>
/// The sections of a song: where each starts, how fast it plays, and where it starts on the time axis on which every
/// section is stretched by its speed.
/// </summary>
internal sealed class SongSections
{
    private const int MaxCount = 100;

    private readonly List<float> starts;
    private readonly List<float> speeds;
    private readonly List<float> scaledStarts;

    public SongSections(ConfigSongDataItem songItem)
    {
        (starts, speeds) = (songItem.SongTrackClip, songItem.SongTrackSpeed);
        if (starts.Count is 0 or > MaxCount || speeds.Count < starts.Count || speeds.Count > MaxCount)
            throw new InvalidDataException($"{starts.Count} sections have {speeds.Count} speeds");
        if (starts.Exists(start => !float.IsFinite(start)) || speeds.Exists(speed => !(speed is > 0 and < 100)))
            throw new InvalidDataException("A section has no usable start or speed");
        scaledStarts = songItem.SongTrackClipScaled;
    }

    public int Count => starts.Count;

    /// <summary>Index of the section that a moment lies in; a moment on the border belongs to the new section.</summary>
    public int IndexAt(double seconds) => Math.Max(0, starts.FindLastIndex(start => start <= (float)seconds));

    public float Speed(int index) => speeds[index];

    /// <summary>A moment on the stretched time axis.</summary>
    public float Scaled(double seconds)
    {
        var index = Math.Max(0, starts.FindLastIndex(start => start < seconds));
        return (float)(scaledStarts[index] + (seconds - starts[index]) / speeds[index]);
    }
}
