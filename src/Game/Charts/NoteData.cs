namespace Starlume;

/// <summary>
/// One note of a chart. Every chart reader makes a list of these, the level loader hands the list to the
/// gameplay, and the gameplay turns each entry into a tile.
/// </summary>
public class NoteData
{
    /// <summary>
    /// Milestone for stars and crowns: 1 first note of the song, 2k last note of section k, 2k + 1 first note
    /// after the end of section k, -1 none.
    /// </summary>
    public int noteEvent = -1;

    /// <summary>Seconds the song keeps playing after this note was pressed, where taps drive the music.</summary>
    public float timeKeepSong = 0.2f;

    /// <summary>1-based index of the song section in which the note starts.</summary>
    public int indexTrack;

    /// <summary>Speed multiplier of that section.</summary>
    public float speedBegin = 1f;

    /// <summary>Seconds from the start of the audio to the start of the note.</summary>
    public float timeAppear;

    /// <summary>The same moment on the time axis on which each section is stretched by its speed.</summary>
    public float timeAppearScaleApplied;

    /// <summary>MIDI pitch; a running index for notes made from audio analysis.</summary>
    public int nodeID;

    /// <summary>Length in seconds as written in the chart.</summary>
    public float realDuration;

    /// <summary>Seconds the tile is held; 0 for a short note.</summary>
    public float duration;

    /// <summary><see cref="duration"/> on the stretched time axis.</summary>
    public float durationScaleApplied;

    /// <summary>MIDI velocity, 0..127.</summary>
    public int velocity;

    /// <summary>Lane 0..3 from left to right.</summary>
    public int laneIndex;

    /// <summary>How many notes the reader had made before this one.</summary>
    public int noteOrder;

    /// <summary>Mood index, -1 for none.</summary>
    public int mood = -1;

    /// <summary>Lane of a slide's last segment, -1 on other notes.</summary>
    public int laneSlider;

    /// <summary>Lane of each segment of a slide.</summary>
    public List<int>? segmentLane;

    /// <summary>Length in ticks of each segment of a slide.</summary>
    public List<int>? segmentMidi;

    /// <summary>Length in seconds on the stretched time axis of each segment of a slide.</summary>
    public List<float>? segmentDurationScaled;

    public NoteDataType type = NoteDataType.Single;

    /// <summary>True on the note that the reader made last, which need not be the last of the list.</summary>
    public bool isLastNote;

    /// <summary>Marks a note that its reader drops before the list is handed over.</summary>
    public bool excludeFromRendering;

    /// <summary>Length in ticks.</summary>
    public int midiDuration;

    /// <summary>Start in ticks from the start of the track.</summary>
    public int midiTimeOn;

    public bool inCompanionPhase;

    /// <summary>True where the gameplay keeps <see cref="laneIndex"/> instead of choosing a lane itself.</summary>
    public bool forceLanePos;

    /// <summary>Taps that a <see cref="NoteDataType.Big_Tile"/> takes.</summary>
    public int numberOfTap;

    /// <summary>Marks the first note of the second tutorial, which is tapped differently.</summary>
    public bool tutorial2_firstNote;

    /// <summary>A copy that shares no list with this note. The tutorial mark stays with the original.</summary>
    public NoteData Clone()
    {
        var copy = (NoteData)MemberwiseClone();
        copy.segmentLane = segmentLane?.ToList();
        copy.segmentMidi = segmentMidi?.ToList();
        copy.segmentDurationScaled = segmentDurationScaled?.ToList();
        copy.tutorial2_firstNote = false;
        return copy;
    }

    public override string ToString() =>
        $"[NoteData] indexTrack: {indexTrack} noteOrder: {noteOrder} timeAppear: {timeAppear}"
        + $" timeAppearScaleApplied: {timeAppearScaleApplied} duration: {duration}"
        + $" durationScaleApplied: {durationScaleApplied} noteEvent: {noteEvent} speedBegin: {speedBegin}"
        + $" type: {type} nodeID: {nodeID} stringIndex: {laneIndex} timeKeepSong: {timeKeepSong}"
        + $" isLastNote: {isLastNote}";
}

/// <summary>Kind of a note's tile. The <c>Dual_</c> kinds are one of two notes that start together.</summary>
public enum NoteDataType
{
    Single = 0,
    Multi = 1,
    Slash = 2,
    Shake = 3,
    Dual_Single = 4,
    Dual_Multi = 5,
    Hold = 6,
    Slide = 7,
    Dual_Slide = 8,
    Multi_Sfx = 9,
    Dual_Multi_Sfx = 10,
    Companion_Tile = 11,
    Big_Tile = 12,
    Red_Tile_Single = 13,
    Red_Tile_Multi = 14,
    Red_Tile_Dual_Single = 15,
    Red_Tile_Dual_Multi = 16,
}

/// <summary>One sound cue inside a note that was merged from several.</summary>
public class NoteSfx
{
    public string trackName = "";

    /// <summary>Seconds after the start of the note that owns the cue.</summary>
    public float timeAppear;

    public float timeSyncMusic;
}
