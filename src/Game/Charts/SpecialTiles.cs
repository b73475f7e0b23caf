namespace Starlume;

/// <summary>
/// Turns the plain notes of a main track into the tiles that are played: repeated notes become one big or long tile,
/// overlapping ones a slide or a row of tiles, strong ones a pair. What the player has not got yet becomes plain tiles.
/// </summary>
internal sealed partial class SpecialTiles
{
    /// <summary>Velocities from here on ask for a pair of tiles, or for one long tile of repeated notes.</summary>
    private const int StrongVelocity = 100;
    private const int BigTileVelocity = 127;

    /// <summary>In ticks: a note that starts this close to the end of another one follows it directly.</summary>
    private const int FollowTolerance = 4;

    private readonly List<NoteData> notes;
    private readonly float tile;
    private readonly float shortNote;
    private readonly ChartFeatures features;

    /// <summary>Notes that others have taken in.</summary>
    private readonly HashSet<NoteData> removed = [];

    /// <summary>Notes whose tile is settled, although they stay.</summary>
    private readonly HashSet<NoteData> done = [];

    /// <summary>Second tiles of pairs; each goes before its note.</summary>
    private readonly Dictionary<NoteData, NoteData> partners = [];

    /// <summary>Index up to which companion phases have covered the notes.</summary>
    private int accompanied;

    /// <param name="notes">By start tick.</param>
    /// <param name="tile">Length of a tile in ticks.</param>
    public SpecialTiles(List<NoteData> notes, float tile, ChartFeatures features)
    {
        this.notes = notes;
        this.tile = tile;
        this.features = features;
        shortNote = 0.8f * tile;
    }

    public List<NoteData> Run()
    {
        for (var i = 0; i < notes.Count; i++)
        {
            if (removed.Contains(notes[i]) || done.Contains(notes[i])) continue;
            if (IsRepeated(i)) i = MergeRepeated(i);
            else if (Settle(i)) AddPartner(notes[i]);
        }

        var played = new List<NoteData>(notes.Count + partners.Count);
        foreach (var note in notes.Where(note => !removed.Contains(note)))
        {
            if (partners.TryGetValue(note, out var partner)) played.Add(partner);
            played.Add(note);
        }
        return played;
    }

    private bool IsRepeated(int index) =>
        index + 1 < notes.Count && notes[index].midiDuration <= shortNote && notes[index + 1].nodeID == notes[index].nodeID
        && Math.Abs(notes[index + 1].midiTimeOn - End(notes[index])) <= FollowTolerance;

    /// <summary>Makes one tile of a note and its repetitions; returns the index of the last of them.</summary>
    private int MergeRepeated(int index)
    {
        var note = notes[index];
        var last = index;
        if (note.velocity >= StrongVelocity)
        {
            while (last + 1 < notes.Count && notes[last + 1].nodeID == note.nodeID && notes[last + 1].midiDuration <= shortNote)
            {
                removed.Add(notes[++last]);
            }
        }
        if (last == index)
        {
            removed.Add(note);
            return index;
        }

        Stretch(note, notes[last]);
        if (note.velocity == BigTileVelocity && features.BigTile)
        {
            note.type = NoteDataType.Big_Tile;
            note.laneIndex = 1;
            note.forceLanePos = true;
            note.numberOfTap = last - index;
        }
        else
        {
            note.type = features.LongDotTile ? NoteDataType.Multi_Sfx : NoteDataType.Multi;
        }
        return last;
    }

    /// <summary>Gives a note its slide or companions; false when the note needs no partner any more.</summary>
    private bool Settle(int index)
    {
        var note = notes[index];
        var end = End(note);
        if (note.type == NoteDataType.Multi)
        {
            var chain = Chain(index);
            if (chain.Count > 0)
            {
                end = End(chain[^1]);
                if (!features.SliderTile)
                {
                    SplitChain(note, chain);
                    return false;
                }
                MakeSlide(note, chain);
            }
        }
        return note.nodeID is < AMidiParser.NOTE_SUPPORT or > AMidiParser.NOTE_SUPPORT + 3 || AccompanyUntil(end, index);
    }

    /// <summary>Opens a companion phase over the main notes that start before its end; false when the player has no companions.</summary>
    private bool AccompanyUntil(int end, int index)
    {
        var companion = notes[index];
        var first = index;
        while (first > 0 && notes[first - 1].midiTimeOn == companion.midiTimeOn) first--;
        // The second tile of a strong mark is a main note, too.
        while (first < notes.Count && notes[first].nodeID < AMidiParser.NOTE_MAIN && !partners.ContainsKey(notes[first])) first++;
        if (first == notes.Count || notes[first].midiTimeOn >= end) return true;

        // Phases may overlap: what an earlier one covers is marked already.
        for (first = Math.Max(first, accompanied); first < notes.Count && notes[first].midiTimeOn < end; first++)
        {
            if (notes[first].nodeID >= AMidiParser.NOTE_MAIN) Accompany(notes[first]);
            if (partners.TryGetValue(notes[first], out var partner)) Accompany(partner);
        }
        accompanied = Math.Max(accompanied, first);

        if (features.CompanionTile) Accompany(companion);
        else removed.Add(companion);
        return features.CompanionTile;
    }

    private void Accompany(NoteData note)
    {
        note.forceLanePos = true;
        if (!features.CompanionTile)
        {
            done.Add(note);
            return;
        }
        note.inCompanionPhase = true;
        note.velocity = Math.Min(note.velocity, StrongVelocity - 1);
    }

    /// <summary>Doubles a strong note on the lane opposite to it.</summary>
    private void AddPartner(NoteData note)
    {
        if (note.velocity is < StrongVelocity or >= BigTileVelocity) return;
        if (!features.Intensity && note.type != NoteDataType.Slide) return;
        note.type = note.type switch
        {
            NoteDataType.Single => NoteDataType.Dual_Single,
            NoteDataType.Multi => NoteDataType.Dual_Multi,
            NoteDataType.Slide => features.Intensity ? NoteDataType.Dual_Slide : NoteDataType.Dual_Multi,
            var other => other,
        };
        var partner = note.Clone();
        partner.laneIndex = MidiGeneratorNew.GetIndexOfCouple(note.laneIndex);
        partner.nodeID = partner.laneIndex + AMidiParser.NOTE_MAIN;
        if (note.type == NoteDataType.Dual_Slide)
        {
            partner.segmentLane = partner.segmentLane!.ConvertAll(MidiGeneratorNew.GetIndexOfCouple);
            partner.laneSlider = partner.segmentLane[^1];
        }
        partners.Add(note, partner);
    }

    private static int End(NoteData note) => note.midiTimeOn + note.midiDuration;

    /// <summary>Lets a note last until the end of a later one.</summary>
    private static void Stretch(NoteData note, NoteData last)
    {
        note.midiDuration = End(last) - note.midiTimeOn;
        note.duration = last.timeAppear + last.realDuration - note.timeAppear;
        note.durationScaleApplied = note.duration / note.speedBegin;
    }
}
