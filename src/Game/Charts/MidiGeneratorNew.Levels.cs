using Stagemill;

namespace Starlume;

/// <summary>Levels generated from the analysis of a song, and what they share with the chart readers.</summary>
public sealed partial class MidiGeneratorNew
{
    /// <summary>
    /// Makes a level from a song-analysis file for the current song. The callbacks run before the call returns;
    /// <paramref name="onComplete"/> receives the chart and the speed of the board.
    /// </summary>
    /// <param name="trackDuration">Where the song's sections start: "0;30;60".</param>
    /// <param name="trackScale">The speed of each section.</param>
    public void GenerateScoreVane(
        byte[]? source,
        string trackDuration,
        string trackScale,
        Action<float, List<NoteData>>? onProgress = null,
        Action<Chart, float>? onComplete = null,
        Action<string>? onError = null)
    {
        if (source is null)
        {
            onError?.Invoke("GenVane: data null");
            return;
        }

        var sections = new ConfigSongDataItem { str_SongClip = trackDuration, str_SongSpeed = trackScale };
        try
        {
            StagemillGenerator.TOKEN = GlobalKey.Instance.GetLevelKey();
            var analysis = new StagemillGenerator(source, isMetaContainer: true);
            var meta = analysis.SongMeta ?? throw new InvalidDataException("The song's metadata cannot be read");
            var song = GlobalService.Instance.CurrentSongPlay ?? throw new InvalidOperationException("No song is chosen");
            var level = GeneratedLevel.Build(analysis, MinimumGap(song), song.autoContentSpeed);
            onProgress?.Invoke(1, level.Notes);
            Milestones.Mark(level.Notes, sections.SongTrackClip.Count);
            onComplete?.Invoke(new Chart(level.Notes, level.Moods, level.Grid.HoldTicks, meta.BPM), level.Grid.Speed);
        }
        catch (Exception exception)
        {
            onError?.Invoke("GenVane: exception: " + exception.Message);
        }
    }

    /// <summary>Seconds that two notes of a generated level are apart at least.</summary>
    private static float MinimumGap(ConfigSongDataItem song) =>
        song.noteTimeUnit != 0 ? song.NoteTimeUnit : (ConfigManager.Instance.spinoffConfig ?? new()).limitTimePush;

    /// <summary>The lane that plays together with this one.</summary>
    public static int GetIndexOfCouple(int lane) => lane switch { 0 => 2, 1 => 3, 2 => 0, _ => 1 };

    /// <summary>The values spread over 0 to 1; equal ones are all 0.</summary>
    public static float[] NormalizeArray(float[] array)
    {
        if (array.Length == 0) return [];
        var (lowest, highest) = (array.Min(), array.Max());
        return Array.ConvertAll(array, value => highest > lowest ? (value - lowest) / (highest - lowest) : 0);
    }

    /// <summary>The lowest value against the highest, as a velocity.</summary>
    public static int GetBaseVelocity(float[] array) => array.Length > 0 && array.Max() > 0 ? (int)(array.Min() / array.Max() * 127) : 0;

    /// <summary>Values of 0 to 1 as velocities.</summary>
    public static int[] ConvertToVelocity(float[] array) => Array.ConvertAll(array, value => (int)(value * 127));
}
