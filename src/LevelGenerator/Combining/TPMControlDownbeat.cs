/*
 * Builds a single note list in layers of falling precedence. GetTPMNotes checks for beats,
 * InitParams turns the allowed rates into merge thresholds kept in a field, and GetNotes copies
 * the leading channel and fills its gaps. Each layer sees the notes inserted before it, so the
 * order melody, drums, instruments decides who gets a gap.
 */
namespace Stagemill;

/// <summary>
/// Merges the channels of an analysis into one list: the vocal line or else the melody, filled up by the channels below it.
/// </summary>
public sealed class TPMControlDownbeat(
    float minPowerDB, float endTimeOffset, float endTrailConfMin, float endTrailPowerMin, bool isAllowDrumOrInstrAsMainChannel)
{
    private const int MelodyPriority = 1;
    private const int DrumPriority = 2;
    private const int InstrumentPriority = 3;
    private const float ShortestWait = 0.05f;
    private const float ShortestLeadIn = 0.4f;

    // Stored for callers; the merge does not depend on them.
    public readonly float endTimeOffset = endTimeOffset;
    public readonly float endTrailConfMin = endTrailConfMin;
    public readonly float endTrailPowerMin = endTrailPowerMin;
    public readonly bool isAllowDrumOrInstrAsMainChannel = isAllowDrumOrInstrAsMainChannel;

    private OnsetCombineSettings _combineSettings = new();

    public TPMControlDownbeat() : this(endTimeOffset: 5, endTrailConfMin: 15, endTrailPowerMin: 30) { }

    public TPMControlDownbeat(float endTimeOffset, float endTrailConfMin, float endTrailPowerMin)
        : this(minPowerDB: 0, endTimeOffset, endTrailConfMin, endTrailPowerMin, isAllowDrumOrInstrAsMainChannel: true) { }

    /// <summary>Returns copies of the onsets, or null for a song with neither vocal nor melody.</summary>
    /// <exception cref="NoteTPMControlDownbeatException">The analysis has no beats.</exception>
    public List<NoteData>? GetTPMNotes(StagemillGenerator generator, TPMSettings settings)
    {
        if (generator.BeatOnset is not { Length: > 0 })
            throw new NoteTPMControlDownbeatException(
                "beatNotes must NOT be null or empty! Please use TPMControl for files without beat data!");
        InitParams(settings);
        return GetNotes(generator);
    }

    public void InitParams(TPMSettings settings)
    {
        // Converts notes a minute to seconds a note: a maximum of 100 gives 0.6 s, while 200 gives
        // 0.3 s and is raised to 0.4. TPMSettings clamps its rates to at least 1, so the division
        // never meets zero.
        var leadIn = Math.Max(60 / settings.MaxAllowed, ShortestLeadIn);
        _combineSettings = new OnsetCombineSettings
        {
            MaxHighPriorityNoteDuration = Math.Max(60 / settings.MinAllowed, ShortestWait),
            MinSilenceTimeToConsiderMerging = leadIn,
            MinTimeDistanceToHighPriorityNoteAfterMerge = leadIn,
            IsSyncNotePowerWithBeatPower = false,
            MinValidBeatPowerDB = minPowerDB,
        };
    }

    /// <summary>
    /// Call InitParams first, or the thresholds of the previous call or the defaults apply.
    /// </summary>
    public List<NoteData>? GetNotes(StagemillGenerator generator)
    {
        var hasVocal = generator.VocalOnset is { Length: > 0 };
        if ((hasVocal ? generator.VocalOnset : generator.MelodyOnset) is not { Length: > 0 } lead) return null;
        // The merge shortens and relabels only copies, so the generator's onsets stay unchanged.
        // The list has at least one note here, which CombineWithLowerPriority needs to read its
        // first element.
        var main = OnsetCombiner.DeepCopyAllNoteData(lead);
        if (hasVocal) OnsetCombiner.CombineWithLowerPriority(generator, ref main, generator.MelodyOnset, _combineSettings, MelodyPriority);
        CombineDrumAndInstrument(generator, main);
        return main;
    }

    /// <summary>
    /// Changes the given list in place. An empty list stays empty, and nothing is put before its
    /// first note.
    /// </summary>
    public void CombineDrumAndInstrument(StagemillGenerator generator, List<NoteData> main)
    {
        OnsetCombiner.CombineDrumOrInstrusment(generator, ref main, generator.DrumOnset, _combineSettings, DrumPriority);
        OnsetCombiner.CombineDrumOrInstrusment(generator, ref main, generator.InstrumentsOnset, _combineSettings, InstrumentPriority);
    }
}
