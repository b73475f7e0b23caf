using Starlume.Engine;

namespace Starlume;

/// <summary>Which note comes next, and where. The song's notes repeat from loop to loop, each time higher up.</summary>
public partial class DororIduduzizuGamePlaySyncOp3
{
    /// <summary>Board units between two loops, beside a second of the song.</summary>
    private const float LoopGap = 2000;

    /// <summary>The event of the note that ends the song.</summary>
    internal const int EndOfSong = 6;

    /// <summary>Notes made or skipped since the game began, through all loops.</summary>
    public int numTileGenerated { get; private set; }

    /// <summary>Makes the next note. Those that would come up within the view are skipped, except the song's first and last.</summary>
    public void GenerateNextTile2()
    {
        if (StarlumeGameplayData.Instance.notesData is not { Count: > 0 } notes) return;
        var board = Board;
        var lowest = Math.Max(board.GetTopPositionY(), board.cacheLastPosLimit);
        var last = numTileGenerated > 0 ? board.GetLastNoteGenerate() : board.GetLastNoteActive();
        while (true)
        {
            var loop = Math.DivRem(numTileGenerated++, notes.Count, out var index);
            var note = notes[index];
            var spawn = dafaultspawnPos with { Y = dafaultspawnPos.Y + HeightOfLoop(notes[^1], loop) };
            if (note.noteOrder > 0 && note.noteEvent < EndOfSong && board.NativeHeight(note, spawn.Y) < lowest) continue;
            note.timeKeepSong = (index + 1 < notes.Count ? notes[index + 1].timeAppear : board.GetClipLength()) - note.timeAppear;
            board.CreateNewNote(note, spawn, loop, index, FreeLane(note.laneIndex, last));
            return;
        }
    }

    /// <summary>Goes back to the first note of the loop.</summary>
    public void ResetNumtileGeneratedFlowCoffLoop()
    {
        if (StarlumeGameplayData.Instance.notesData is { Count: > 0 } notes) numTileGenerated -= numTileGenerated % notes.Count;
    }

    private static float HeightOfLoop(NoteData last, int loop) =>
        ((last.timeAppear + last.duration + 1) * InGameUIControllerSyncOp3.DistanceBySecond + LoopGap) * loop;

    /// <summary>Two notes in a row never share a lane.</summary>
    private static int FreeLane(int lane, NoteBase? last)
    {
        if (!last.Alive()) return lane;
        return last.indexColumn == lane || last.dual_note_referen.IfAlive()?.indexColumn == lane ? TILE_COLUMN - 1 - lane : lane;
    }
}
