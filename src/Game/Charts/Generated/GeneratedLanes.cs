namespace Starlume;

/// <summary>
/// Gives the notes of a generated level their lanes. Double tiles come with theirs and always keep them; every other note comes
/// with its pitch in <see cref="NoteData.laneIndex"/>.
/// </summary>
public static class GeneratedLanes
{
    public const int Count = 4;

    /// <summary>Only this many notes belong to the opening.</summary>
    private const int OpeningNotes = 4;

    public static void Assign(List<NoteData> notes)
    {
        if (notes.Count == 0) return;
        FollowContour(notes);
        CentreAroundDoubles(notes);
        BreakUpRepeats(notes);
        ClearOpening(notes);
    }

    public static bool IsDouble(NoteData note) => note.type is NoteDataType.Dual_Single or NoteDataType.Dual_Multi;

    /// <summary>A rising pitch steps right, a falling one left, a repeated one left and right in turn; the edges wrap around.</summary>
    private static void FollowContour(List<NoteData> notes)
    {
        var pitch = notes[0].laneIndex;
        var turn = 1;
        notes[0].laneIndex %= Count;
        for (var i = 1; i < notes.Count; i++)
        {
            if (IsDouble(notes[i])) continue;
            var step = Math.Sign(notes[i].laneIndex - pitch);
            if (step == 0) turn = -turn;
            pitch = notes[i].laneIndex;
            notes[i].laneIndex = (notes[i - 1].laneIndex + (step == 0 ? turn : step) + Count) % Count;
        }
    }

    private static void CentreAroundDoubles(List<NoteData> notes)
    {
        for (var i = 1; i < notes.Count - 2; i++)
        {
            if (!IsDouble(notes[i]) || !IsDouble(notes[i + 1])) continue;
            var middle = (notes[i].laneIndex + notes[i + 1].laneIndex) / 2;
            Move(notes[i - 1], middle);
            Move(notes[i + 2], middle);
        }
    }

    private static void BreakUpRepeats(List<NoteData> notes)
    {
        for (var i = 2; i < notes.Count - 2; i++)
        {
            var (before, after) = (notes[i - 1], notes[i + 1]);
            if (notes[i].laneIndex != before.laneIndex) continue;
            var partner = IsDouble(before) ? notes[i - 2] : IsDouble(after) ? notes[i + 2] : before;
            Move(notes[i], Enumerable.Range(0, Count).Except([before.laneIndex, after.laneIndex, partner.laneIndex]).First());
        }
    }

    /// <summary>From an early note that repeats a lane on, the opening's notes go to the first lane where that is free.</summary>
    private static void ClearOpening(List<NoteData> notes)
    {
        var end = Math.Min(notes.Count, OpeningNotes);
        for (var i = 2; i < end; i++)
        {
            var repeats = notes[i].laneIndex == notes[i - 1].laneIndex
                ? !IsDouble(notes[i])
                : notes[i].laneIndex == notes[i - 2].laneIndex && IsDouble(notes[i - 2]);
            if (!repeats) continue;
            for (var k = i; k < end; k++)
                if (notes[k - 1].laneIndex != 0 && notes[k - 2].laneIndex != 0) Move(notes[k], 0);
            return;
        }
    }

    private static void Move(NoteData note, int lane)
    {
        if (!IsDouble(note)) note.laneIndex = lane;
    }
}
