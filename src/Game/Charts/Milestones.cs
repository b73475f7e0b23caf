/*
 * Writes noteEvent into the given notes, first at both ends of the list, then at neighbours
 * between which indexTrack rises above the highest value so far.
 */
namespace Starlume;

/// <summary>Marks the notes at which stars and crowns are counted, see <see cref="NoteData.noteEvent"/>.</summary>
internal static class Milestones
{
    public static void Mark(IReadOnlyList<NoteData> notes, int sectionCount)
    {
        if (notes.Count == 0) return;
        notes[0].noteEvent = 1;
        notes[^1].noteEvent = 2 * sectionCount;
        if (notes.Count > 1 && notes[^1].type is NoteDataType.Dual_Single or NoteDataType.Dual_Multi or NoteDataType.Dual_Multi_Sfx)
            notes[^2].noteEvent = 2 * sectionCount;

        var highest = notes[0].indexTrack;
        for (var i = 1; i <= notes.Count - 3; i++)
        {
            var (note, next) = (notes[i], notes[i + 1]);
            if (note.type is NoteDataType.Dual_Single or NoteDataType.Dual_Multi) continue;
            if (next.indexTrack > highest)
            {
                // From section 1 to 2, the note before the border gets 2 and the one after it 3. A
                // later return to section 1 marks nothing, since highest does not fall.
                note.noteEvent = 2 * highest;
                next.noteEvent = 2 * highest + 1;
            }
            highest = Math.Max(highest, next.indexTrack);
        }
    }
}
