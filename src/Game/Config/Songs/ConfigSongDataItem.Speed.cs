using System.Globalization;

namespace Starlume;

/// <summary>Speed of the play, and the tracks into which the song's audio is cut.</summary>
public partial class ConfigSongDataItem
{
    /// <summary>The value of <see cref="difficulty"/> for hard songs, which speed up by rules of their own.</summary>
    private const int Hard = 2;

    private List<float>? songTrackClip;
    private List<float>? songTrackSpeed;
    private List<float>? songTrackClipScaled;

    /// <summary>In seconds.</summary>
    public float NoteTimeUnit => noteTimeUnit / 1000f;

    /// <summary>Times in the audio, in seconds, at which the tracks begin.</summary>
    public List<float> SongTrackClip => songTrackClip ??= ParseList(str_SongClip);

    public List<float> SongTrackSpeed => songTrackSpeed ??= ParseList(str_SongSpeed);

    /// <summary>The clip times as they pass when each track plays at its own speed.</summary>
    public List<float> SongTrackClipScaled => songTrackClipScaled ??= ScaleClips();

    /// <summary>The clip times were cut from the audio's length, since the table had none.</summary>
    public bool IsAutoSongTrackClip { get; private set; }

    public float GetDistanceBySecond() => beginDistanceBySecond;

    public float GetGameSpeedIncrease(bool isFirstLoop)
    {
        if (difficulty != Hard)
            return gameSpeedIncrease;
        return isFirstLoop ? percentSpeedByDifficulty : nextPercentSpeedByDifficulty;
    }

    /// <summary>Speed of a track, counted on through all loops.</summary>
    public float GetSpeedinGameTrack(int track)
    {
        var loop = SongTrackClip.Count == 0 ? 0 : track / SongTrackClip.Count;
        return gameSpeedBegin + GetGameSpeedIncrease(isFirstLoop: false) * loop;
    }

    public void UpdateSongTrackClip(string clips)
    {
        str_SongClip = clips;
        songTrackClip = ParseList(clips);
        songTrackClipScaled = null;
    }

    public void UpdateSongTrackClip(float duration)
    {
        songTrackClip = [0f, 0.3f * duration, 0.6f * duration];
        IsAutoSongTrackClip = true;
        songTrackClipScaled = ScaleClips();
    }

    public void UpdateSongSpeed(string speeds)
    {
        str_SongSpeed = speeds;
        songTrackSpeed = ParseList(speeds);
        songTrackClipScaled = null;
    }

    private static List<float> ParseList(string text)
    {
        var values = new List<float>();
        foreach (var part in text.Split([',', ';'], StringSplitOptions.RemoveEmptyEntries))
        {
            if (part.Contains(' '))
                continue;
            try
            {
                values.Add(float.Parse(part, CultureInfo.InvariantCulture));
            }
            catch (FormatException e)
            {
                LogV2.LogError($"Error:{part},{text},{e}");
            }
        }
        return values;
    }

    private List<float> ScaleClips()
    {
        var (clips, speeds) = (SongTrackClip, SongTrackSpeed);
        if (clips.Count == 0 || speeds.Count == 0)
            return [];
        var scaled = new List<float> { clips[0] };
        for (var i = 1; i < speeds.Count; i++)
        {
            var length = clips[Math.Min(clips.Count - 1, i)] - clips[Math.Min(clips.Count - 1, i - 1)];
            scaled.Add(scaled[i - 1] + length / (speeds[i - 1] > 0f ? speeds[i - 1] : 1f));
        }
        return scaled;
    }
}
