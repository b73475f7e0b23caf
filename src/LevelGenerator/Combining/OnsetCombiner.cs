namespace Stagemill;

/// <summary>Fills the gaps of a main list with copies of another channel's onsets. Both lists are sorted by time.</summary>
public static class OnsetCombiner
{
    /// <summary>The pitch of every inserted drum or instrument note.</summary>
    private const int FillMidi = 40;

    /// <summary>Seconds that a note may start before the end of the one that it follows.</summary>
    private const float Tolerance = 0.01f;

    public static List<NoteData> DeepCopyAllNoteData(IReadOnlyList<NoteData> source) => [.. source.Select(note => note.DeepCopy())];

    /// <summary>
    /// Fills the gaps, and puts the second channel's first note in front if that channel starts well before the main one.
    /// </summary>
    public static void CombineWithLowerPriority(
        StagemillGenerator generator, ref List<NoteData> main, IReadOnlyList<NoteData>? second, OnsetCombineSettings settings, int priority)
    {
        if (second is not { Count: > 0 }) return;
        if (main[0].Time - second[0].Time > settings.MinTimeDistanceToHighPriorityNoteAfterMerge) main.Insert(0, Copy(second[0], priority));
        Fill(generator, main, second, settings, priority, midi: null);
    }

    /// <summary>Fills the gaps with notes of one pitch.</summary>
    public static void CombineDrumOrInstrusment(
        StagemillGenerator generator, ref List<NoteData> main, IReadOnlyList<NoteData>? second, OnsetCombineSettings settings, int priority)
    {
        if (second is { Count: > 0 }) Fill(generator, main, second, settings, priority, FillMidi);
    }

    /// <summary>
    /// The first index from <paramref name="startIndex"/> on whose note is not earlier than the time; null if there is none.
    /// </summary>
    public static int? GetNextIdxAfterTime(float startTime, IReadOnlyList<NoteData> notes, int startIndex)
    {
        for (var i = startIndex; i < notes.Count; i++)
            if (notes[i].Time >= startTime) return i;
        return null;
    }

    private static void Fill(
        StagemillGenerator generator, List<NoteData> main, IReadOnlyList<NoteData> second, OnsetCombineSettings settings, int priority,
        int? midi)
    {
        // Appending to a new list stays linear where inserting would not.
        var merged = new List<NoteData>(main.Count);
        var next = 0;
        for (var i = 0; i < main.Count; i++)
        {
            merged.Add(main[i]);
            while (next < second.Count)
            {
                var until = i + 1 < main.Count ? main[i + 1].Time
                    : generator.SongMeta?.Duration ?? throw new NoteGeneratorException("The song's metadata cannot be read.");
                next = GetNextIdxAfterTime(merged[^1].Time + merged[^1].Duration - Tolerance, second, next) ?? second.Count;
                if (next == second.Count || second[next].Time >= until) break;
                var note = Copy(second[next++], priority);
                note.Duration = Math.Max(Math.Min(note.Duration, until - note.Time), settings.MinNoteDuration);
                note.Midi = midi ?? note.Midi;
                merged.Add(note);
            }
        }
        main.Clear();
        main.AddRange(merged);
    }

    private static NoteData Copy(NoteData note, int priority)
    {
        var copy = note.DeepCopy();
        copy.Priority = priority;
        return copy;
    }
}
