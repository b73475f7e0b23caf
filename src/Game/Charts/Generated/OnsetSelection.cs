using Stagemill;
using Onset = Stagemill.NoteData;

namespace Starlume;

/// <summary>Decides which onsets of an analysis become notes, and which of them double tiles. Times are seconds.</summary>
public static class OnsetSelection
{
    private const float AllowedOverlap = 0.1f;
    private const float Shortest = 0.15f;

    /// <summary>A note that overlaps the next one stays if it is at least this long.</summary>
    private const float Sustained = 0.45f;

    /// <summary>Drums and instruments have this priority or a higher number.</summary>
    private const int Accompaniment = 2;

    /// <summary>A double tile needs this sum of the velocities of its note and the next four.</summary>
    private const int LoudPassage = 405;
    private const int PassageLength = 5;

    /// <summary>Onsets from one double tile to the next, at least.</summary>
    private const int DoubleSpacing = 8;

    /// <summary>Leaves out onsets that follow the last kept one, or the start of the song, too closely.</summary>
    public static List<Onset> KeepApart(IEnumerable<Onset> onsets, float minimumGap)
    {
        var kept = new List<Onset>();
        foreach (var onset in onsets)
            if (onset.Time - (kept.Count > 0 ? kept[^1].Time : 0) >= minimumGap) kept.Add(onset);
        return kept;
    }

    /// <summary>Null unless two onsets start at different times.</summary>
    public static float? ShortestGap(List<Onset> onsets) =>
        onsets.Zip(onsets.Skip(1), (onset, next) => (float?)(next.Time - onset.Time)).Where(gap => gap > 0).Min();

    /// <summary>The indices of onsets that are too short or overlap a neighbour; never the first or the last.</summary>
    public static HashSet<int> Dropped(List<Onset> onsets)
    {
        var dropped = new HashSet<int>();
        var end = 0f;
        for (var i = 1; i < onsets.Count - 1; i++)
        {
            if (onsets[i].Duration < Shortest || (onsets[i].Priority >= Accompaniment && Overlaps(i))) dropped.Add(i);
            else end = End(i);
        }

        // The second pass drops the melody's notes too, but measures only from those next to a dropped one.
        end = 0;
        for (var i = 1; i < onsets.Count - 1; i++)
        {
            if (dropped.Contains(i) || dropped.Contains(i + 1)) end = End(i);
            else if (Overlaps(i)) dropped.Add(i);
        }
        return dropped;

        float End(int i) => onsets[i].Time + onsets[i].Duration;

        bool Overlaps(int i) =>
            onsets[i].Time < end - AllowedOverlap || (End(i) > onsets[i + 1].Time + AllowedOverlap && onsets[i].Duration < Sustained);
    }

    /// <summary>The indices of double tiles: the first note of each loud segment, and loud passages of the last segment.</summary>
    public static HashSet<int> Doubles(List<Onset> onsets, HashSet<int> dropped, NovelSegmentData[] segments)
    {
        var velocities = GeneratedLevel.Velocities(onsets.Select(onset => onset.Power));
        var doubles = new HashSet<int>();
        var (segment, last) = (0, -DoubleSpacing);
        for (var i = 1; i < onsets.Count; i++)
        {
            if (dropped.Contains(i) || onsets[i].Time <= GeneratedLevel.Opening || onsets[i].Time <= segments[segment].Time) continue;
            if (i - last >= DoubleSpacing && velocities.Skip(i).Take(PassageLength).Sum() >= LoudPassage)
            {
                doubles.Add(i);
                last = i;
            }
            segment = Math.Min(segment + 1, segments.Length - 1);
        }
        return doubles;
    }
}
