using Stagemill;
using Onset = Stagemill.NoteData;

namespace Starlume;

/// <summary>A level made from the analysis of a song: its onsets are merged, thinned out, turned into notes and given lanes.</summary>
public sealed class GeneratedLevel(LevelGrid grid)
{
    /// <summary>Seconds at the start of a song without double tiles and mood changes.</summary>
    public const float Opening = 15;

    private const int NodeId = 98;

    private readonly HashSet<int> _moodTicks = [];
    private float _lastPlaced;

    public LevelGrid Grid => grid;
    public List<NoteData> Notes { get; } = [];
    public List<(float time, int mood)> Moods { get; } = [];

    /// <param name="minimumGap">Seconds.</param>
    /// <param name="minimumSpeed">World units a second.</param>
    /// <exception cref="InvalidDataException">The analysis holds too little for a level.</exception>
    public static GeneratedLevel Build(StagemillGenerator analysis, float minimumGap, float minimumSpeed)
    {
        var rates = new TPMSettings(targetAVG: 100, minTPM: 25, maxTPM: 300, allowedErrorWindow: 30);
        var merged = new TPMControlDownbeat().GetTPMNotes(analysis, rates) ?? throw new InvalidDataException("The song has no melody");
        var onsets = OnsetSelection.KeepApart(merged, minimumGap);
        var shortestGap = OnsetSelection.ShortestGap(onsets) ?? throw new InvalidDataException("The song has fewer than two notes");
        if (analysis.NovelSegmentData is not { Length: > 0 } segments) throw new InvalidDataException("The song has no segments");

        rates.UpdateCalculatedTPMAndAVGTPM(onsets);
        // A song of a few seconds has no measured rate.
        var level =
            new GeneratedLevel(new LevelGrid(rates.EffectiveAVG > 0 ? rates.EffectiveAVG : rates.TargetAVG, shortestGap, minimumSpeed));
        var dropped = OnsetSelection.Dropped(onsets);
        var doubles = OnsetSelection.Doubles(onsets, dropped, segments);
        var moods = Array.ConvertAll(Velocities(segments.Select(segment => segment.Arousal)), MoodOf);
        for (var i = 0; i < onsets.Count; i++)
        {
            if (dropped.Contains(i)) continue;
            var note = level.MakeNote(onsets[i], i);
            level.ChangeMoodIfDue(note, segments, moods);
            level.Place(note, doubles.Contains(i));
        }
        GeneratedLanes.Assign(level.Notes);
        level.Notes[^1].isLastNote = true;
        return level;
    }

    /// <summary>The note's lane holds the onset's pitch until <see cref="GeneratedLanes"/> replaces it.</summary>
    public NoteData MakeNote(Onset onset, int order)
    {
        var note = new NoteData
        {
            midiTimeOn = (int)(onset.Time / grid.TickSeconds),
            nodeID = NodeId,
            indexTrack = 1,
            timeAppear = onset.Time,
            timeAppearScaleApplied = onset.Time,
            laneIndex = onset.Midi,
            noteOrder = order,
            forceLanePos = true,
        };
        SetLength(note, onset.Duration, isDouble: false);
        return note;
    }

    /// <summary>Appends a note or a pair of it. A single note that follows too closely lengthens the last one instead.</summary>
    public void Place(NoteData note, bool isDouble)
    {
        if (!isDouble && Notes.Count > 0 && note.timeAppear <= _lastPlaced + grid.MergeWindow)
        {
            var isPair = GeneratedLanes.IsDouble(Notes[^1]);
            foreach (var last in Notes.TakeLast(isPair ? 2 : 1)) SetLength(last, last.realDuration + note.realDuration, isPair);
            return;
        }

        Notes.Add(note);
        _lastPlaced = note.timeAppear;
        if (!isDouble) return;
        note.laneIndex %= GeneratedLanes.Count;
        SetLength(note, note.realDuration, isDouble: true);
        var partner = note.Clone();
        partner.laneIndex = MidiGeneratorNew.GetIndexOfCouple(note.laneIndex);
        Notes.Add(partner);
    }

    /// <summary>Spreads values over 0 to 127.</summary>
    internal static int[] Velocities(IEnumerable<float> values) =>
        MidiGeneratorNew.ConvertToVelocity(MidiGeneratorNew.NormalizeArray([.. values]));

    private static int MoodOf(int velocity) => velocity switch { < 60 => 1, < 80 => 2, < 100 => 3, _ => 4 };

    private void SetLength(NoteData note, float seconds, bool isDouble)
    {
        note.realDuration = seconds;
        note.midiDuration = (int)MathF.Round(seconds / grid.TickSeconds);
        note.duration = note.midiDuration > grid.HoldTicks ? seconds : 0;
        note.durationScaleApplied = note.duration / note.speedBegin;
        note.type = note.duration > 0
            ? isDouble ? NoteDataType.Dual_Multi : NoteDataType.Multi
            : isDouble ? NoteDataType.Dual_Single : NoteDataType.Single;
    }

    /// <summary>Each segment sets its mood at a note of its own, the first one after the segment's start.</summary>
    private void ChangeMoodIfDue(NoteData note, NovelSegmentData[] segments, int[] moods)
    {
        var next = Moods.Count;
        if (next == segments.Length || note.timeAppear <= Opening || note.timeAppear < segments[next].Time) return;
        // A list, not a map: two changes that fall on one moment are no reason to refuse the level.
        if (_moodTicks.Add(note.midiTimeOn)) Moods.Add((note.timeAppearScaleApplied - note.durationScaleApplied / 2, moods[next]));
        else LogV2.LogError("duplicate signal moodchange");
    }
}
