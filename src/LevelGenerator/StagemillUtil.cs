using System.Globalization;

namespace Stagemill;

/// <summary>Small operations on lists and texts of numbers. Numbers are written with a point, whatever the machine's culture.</summary>
public static class StagemillUtil
{
    /// <summary>Reads "[0.1, 0.2]". The opening bracket is optional and empty items are skipped.</summary>
    public static float[] SimpleArrayJSONParse(string? text)
    {
        if (string.IsNullOrWhiteSpace(text)) return [];
        var (start, end) = (text.IndexOf('[') + 1, text.LastIndexOf(']'));
        if (end < start) throw Malformed();
        return Array.ConvertAll(text[start..end].Split(',', StringSplitOptions.RemoveEmptyEntries),
            item => Number(item) ?? throw Malformed());

        static Exception Malformed() => new("Wrong Simple JSON Format!");
    }

    /// <summary>The mean from <paramref name="start"/> up to but excluding <paramref name="end"/>; NaN for an empty range.</summary>
    public static float GetMean(IReadOnlyList<float> numbers, int start, int end)
    {
        var sum = 0f;
        for (var i = start; i < end; i++) sum += numbers[i];
        return sum / (end - start);
    }

    /// <summary>Seconds between the closest neighbours; at most 1000.</summary>
    public static float GetMinDistanceBetweenNoteTime(IReadOnlyList<INoteData> notes)
    {
        var distance = 1000f;
        for (var i = 1; i < notes.Count; i++) distance = Math.Min(distance, notes[i].Time - notes[i - 1].Time);
        return distance;
    }

    internal static float? Number(string text) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;
}
