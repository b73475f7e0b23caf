namespace Starlume;

/// <summary>
/// Reads charts without a main track, and songs without a tile length: all tracks together, kinds of notes and moods from
/// pitch ranges, lanes drawn so that two notes in a row never share a lane or its opposite.
/// </summary>
internal sealed class FallbackParser(Random rand)
{
    /// <summary>Pitches below are mood signals.</summary>
    private const int ignoreNoteLow = 12;
    private const int noteSfxId = 99;

    /// <summary>From here up to the companions are marks that are not tiles, but for <see cref="sliderNoteId"/>.</summary>
    private const int redNoteId = 108;
    private const int sliderNoteId = 113;
    private const int companionNoteId = 120;

    private const float tickTolerance = 1.125f;
    private const int DefaultTile = 86;
    private const int LongestTile = 900;

    /// <summary>In ticks: below it the tempo counts several times.</summary>
    private const int UsualTile = 48;

    /// <summary>A merged file with fewer events is taken for broken, and only its first track is read.</summary>
    private const int MinEvents = 11;

    /// <summary>In seconds: notes this close together start together.</summary>
    private const float Together = 0.005f;

    public Chart Parse(ConfigSongDataItem songItem, MidiFile file)
    {
        var tempo = new TempoMap(file);
        var sections = new SongSections(songItem);
        var (tickPerTile, tempoSpeeds) = TileLength(songItem.beginDistanceBySecond, tempo.BeatsPerMinute);
        var events = MidiFile.Combine(file.Tracks).Events;
        if (events.Count < MinEvents) events = file.Tracks[0].Events;

        var reader = new NoteReader(tempo, sections, tickPerTile);
        var notes = new List<NoteData>();
        var moods = new List<(float time, int mood)>();
        var moodTicks = new HashSet<int>();
        foreach (var (on, offTick) in NoteReader.Pairs(events))
        {
            if (on.Code < ignoreNoteLow)
            {
                var lead = tempo.SecondsPerTickAt(on.Tick) * tickPerTile * 0.5;
                if (moodTicks.Add(offTick)) moods.Add(((float)(sections.Scaled(tempo.SecondsAt(on.Tick)) - lead), on.Code + 1));
                else LogV2.LogError("duplicate signal moodchange");
                continue;
            }

            var note = reader.Read(on, offTick);
            SetKind(note);
            note.laneIndex = DrawLane(notes.LastOrDefault());
            note.tutorial2_firstNote = notes.Count == 0;
            notes.Add(note);
        }
        if (notes.Count == 0) throw new InvalidDataException("The chart has no notes");
        notes[^1].isLastNote = true;

        var played = Pair([.. notes.OrderBy(note => note.timeAppear)]);
        Milestones.Mark(played, sections.Count);
        return new Chart(played, moods, tickPerTile, tempo.BeatsPerMinute) { TempoSpeeds = tempoSpeeds };
    }

    /// <summary>
    /// Such songs keep the ticks of a tile in the place of the begin distance. The speed that goes with them is a tempo in
    /// beats a minute, told from board speeds by its moment before the song.
    /// </summary>
    private static (float TickPerTile, List<(float time, float speed)>? TempoSpeeds) TileLength(float ticks, int beatsPerMinute)
    {
        if (!(ticks is >= 1 and <= LongestTile)) return (DefaultTile, null);
        if (ticks < UsualTile) beatsPerMinute *= (int)Math.Ceiling(UsualTile / ticks);
        return (MathF.Ceiling(ticks * tickTolerance), [(-1, beatsPerMinute)]);
    }

    private static void SetKind(NoteData note)
    {
        note.excludeFromRendering = note.nodeID is >= redNoteId and < companionNoteId and not sliderNoteId;
        if (note.duration <= 0) return;
        note.type = note.nodeID switch
        {
            < noteSfxId => NoteDataType.Multi,
            < redNoteId => NoteDataType.Multi_Sfx,
            < companionNoteId => NoteDataType.Single,
            _ => NoteDataType.Companion_Tile,
        };
    }

    private int DrawLane(NoteData? previous)
    {
        if (previous == null || previous.type == NoteDataType.Companion_Tile) return rand.Next(4);
        var couple = MidiGeneratorNew.GetIndexOfCouple(previous.laneIndex);
        int[] free = [.. Enumerable.Range(0, 4).Where(lane => lane != previous.laneIndex && lane != couple)];
        return free[rand.Next(free.Length)];
    }

    /// <summary>Drops the marks, then finds the notes that start together. A third one stays single.</summary>
    private static List<NoteData> Pair(List<NoteData> notes)
    {
        notes.RemoveAll(note => note.excludeFromRendering);
        if (notes.Count == 0) throw new InvalidDataException("The chart has no notes");
        NoteData? previous = null;
        foreach (var note in notes) previous = previous != null && CheckCombie2Notes(previous, note) ? null : note;
        notes[0].noteOrder = 0;
        if (notes.Count > 1 && notes[0].type is NoteDataType.Dual_Single or NoteDataType.Dual_Multi or NoteDataType.Dual_Multi_Sfx)
            notes[1].noteOrder = 0;
        return notes;
    }

    /// <summary>Makes two notes in a row a pair, if they are one.</summary>
    private static bool CheckCombie2Notes(NoteData first, NoteData second)
    {
        var bothLong = first.type != NoteDataType.Single && second.type != NoteDataType.Single;
        NoteDataType kind;
        if (second.timeAppear - first.timeAppear <= Together)
        {
            if (first.nodeID < noteSfxId != second.nodeID < noteSfxId) return false;
            kind = !bothLong ? NoteDataType.Dual_Single
                : first.nodeID < noteSfxId ? NoteDataType.Dual_Multi
                : NoteDataType.Dual_Multi_Sfx;
        }
        else
        {
            if (!IsSfx(first) || !IsSfx(second) || first.type != NoteDataType.Single) return false;
            kind = NoteDataType.Dual_Single;
        }
        (first.type, second.type) = (kind, kind);
        return true;

        static bool IsSfx(NoteData note) => note.nodeID is >= noteSfxId and < redNoteId;
    }
}
