namespace Starlume;

/// <summary>What the generator of levels from analysed songs shares with the chart readers.</summary>
public sealed partial class MidiGeneratorNew
{
    /// <summary>
    /// Makes a level from the analysis of a song; the answer has its notes and the speed of the board. Until that is built it
    /// answers the error.
    /// </summary>
    public void GenerateScoreVane(
        byte[]? source,
        string trackDuration,
        string trackScale,
        Action<float, List<NoteData>>? onProgress = null,
        Action<List<NoteData>, float>? onComplete = null,
        Action<string>? onError = null) =>
        onError?.Invoke(source is null ? "GenVane: data null" : "Levels cannot be made from analysed songs yet.");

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
