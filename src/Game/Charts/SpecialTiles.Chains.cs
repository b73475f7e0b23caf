/*
 * Finds the later notes that overlap a long note and turns them, with it, into one slide or a row
 * of tiles. Settle calls Chain first, then MakeSlide or SplitChain by the player's features; both
 * read the chain's last link, so the chain must not be empty. Links that lose their tile go into
 * removed and those that a split keeps into done, which makes Run pass over them.
 */
namespace Starlume;

/// <summary>Chains: a long note and the notes near its pitch that start before the one before them ends.</summary>
internal sealed partial class SpecialTiles
{
    /// <summary>In semitones.</summary>
    private const int ChainReach = 3;

    /// <summary>In ticks: notes that overlap by less only touch.</summary>
    private const int ChainOverlap = 6;

    /// <summary>
    /// Relies on the notes being ordered by start tick. Pitch is measured from the first note,
    /// overlap from the end of the latest link: with a note at ticks 0 to 100 and a link at 90 to
    /// 200, a note at 194 still joins, while one at 195 ends the search.
    /// </summary>
    private List<NoteData> Chain(int index)
    {
        var chain = new List<NoteData>();
        var end = End(notes[index]);
        for (var i = index + 1; i < notes.Count && end - notes[i].midiTimeOn >= ChainOverlap; i++)
        {
            if (Math.Abs(notes[i].nodeID - notes[index].nodeID) > ChainReach) continue;
            chain.Add(notes[i]);
            end = End(notes[i]);
        }
        return chain;
    }

    /// <summary>One tile that leads over the lanes of the chain; the first segment spans the note itself and the first link.</summary>
    private void MakeSlide(NoteData note, List<NoteData> chain)
    {
        note.segmentLane = [];
        note.segmentMidi = [];
        note.segmentDurationScaled = [];
        var (tick, time) = (note.midiTimeOn, note.timeAppear);
        for (var i = 0; i < chain.Count; i++)
        {
            var link = chain[i];
            // A segment ends where the link after its own starts, the last one where its link
            // ends. A note at tick 0 with links at 90 and 190, the last ending at 300, gives
            // lengths of 190 and 110.
            var (nextTick, nextTime) = i + 1 < chain.Count
                ? (chain[i + 1].midiTimeOn, chain[i + 1].timeAppear)
                : (End(link), link.timeAppear + link.realDuration);
            note.segmentLane.Add(link.laneIndex);
            note.segmentMidi.Add(nextTick - tick);
            note.segmentDurationScaled.Add((nextTime - time) / note.speedBegin);
            (tick, time) = (nextTick, nextTime);
            removed.Add(link);
        }

        Stretch(note, chain[^1]);
        note.type = NoteDataType.Slide;
        note.laneSlider = chain[^1].laneIndex;
    }

    /// <summary>For players without slides: a row of single and long tiles, none of which overlap.</summary>
    private void SplitChain(NoteData note, List<NoteData> chain)
    {
        var kept = new List<NoteData> { note };
        foreach (var link in chain.SkipLast(1))
        {
            // Measured from the last tile kept, so a dropped link does not move the mark.
            if (link.midiTimeOn - kept[^1].midiTimeOn < shortNote)
            {
                removed.Add(link);
                continue;
            }
            EndAt(kept[^1], link.midiTimeOn, link.timeAppear);
            kept.Add(link);
        }

        // The last link needs a full tile of room and of length; otherwise the tile before it is
        // drawn out to the chain's end.
        var last = chain[^1];
        var lastLane = last.laneIndex;
        if (last.midiTimeOn - kept[^1].midiTimeOn >= tile && last.midiDuration >= tile)
        {
            EndAt(kept[^1], last.midiTimeOn, last.timeAppear);
            kept.Add(last);
        }
        else
        {
            EndAt(kept[^1], End(last), last.timeAppear + last.realDuration);
            removed.Add(last);
        }

        SpreadLanes(kept, chain, lastLane);
        done.UnionWith(kept);
    }

    private void SpreadLanes(List<NoteData> kept, List<NoteData> chain, int lastLane)
    {
        // Copied first, because the kept links are the chain's own notes and their lanes are
        // overwritten below.
        var chainLanes = chain.ConvertAll(link => link.laneIndex);
        kept[^1].laneIndex = lastLane;
        for (var i = 1; i < kept.Count - 1; i++)
        {
            var before = kept[i - 1].laneIndex;
            var lane = chainLanes[i - 1];
            // Goes on in the direction of the melody: after lane 1, with the last tile on lane 2,
            // a wish for lane 1 becomes 3. Only two of four lanes are barred, so the search ends.
            var step = lane < before ? -1 : 1;
            while (lane == before || lane == lastLane) lane = (lane + step + 4) % 4;
            kept[i].laneIndex = lane;
        }

        if (kept.Count != 2 || note(0).laneIndex != note(1).laneIndex) return;
        note(0).type = NoteDataType.Multi;
        note(0).midiDuration = End(note(1)) - note(0).midiTimeOn;
        note(0).duration += note(1).duration;
        note(0).durationScaleApplied = note(0).duration / note(0).speedBegin;
        removed.Add(note(1));

        NoteData note(int index) => kept[index];
    }

    /// <summary>
    /// The tick and the time must name the same moment. A tile of exactly the tile length stays
    /// single with duration 0, as in NoteReader.
    /// </summary>
    private void EndAt(NoteData note, int tick, float time)
    {
        note.midiDuration = tick - note.midiTimeOn;
        var isLong = note.midiDuration > tile;
        note.type = isLong ? NoteDataType.Multi : NoteDataType.Single;
        note.duration = isLong ? time - note.timeAppear : 0;
        note.durationScaleApplied = note.duration / note.speedBegin;
    }
}
