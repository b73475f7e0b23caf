using Starlume.Engine;

namespace Starlume;

/// <summary>A chart that was read without a fault: everything the game takes from it.</summary>
/// <param name="Notes">By start time.</param>
/// <param name="Moods">Seconds on the stretched time axis and the mood that begins there.</param>
/// <param name="TickPerTile">Length of one tile in ticks.</param>
/// <param name="BeatsPerMinute">The last tempo of the chart.</param>
public sealed record Chart(List<NoteData> Notes, List<(float time, int mood)> Moods, float TickPerTile, int BeatsPerMinute)
{
    /// <summary>Board speeds from their moments on; none when the board keeps the song's speed.</summary>
    public List<(float time, float speed)>? TempoSpeeds { get; init; }

    /// <summary>The perfect line may follow the player's touches.</summary>
    public bool CanMoveLine { get; init; } = true;

    /// <summary>The board leaves out notes that would cover the tile below them.</summary>
    public bool MayOverlap { get; init; }

    /// <summary>
    /// The lesson for the first kind of tile that is new to the player, see <see cref="LessonOf"/>; 0 when there is none.
    /// </summary>
    public int NextLesson()
    {
        var taught = Prefs.GetInt(GameConsts.LessonsKey);
        return Notes.Select(LessonOf).FirstOrDefault(lesson => lesson > 0 && (taught & (1 << (lesson - 1))) == 0);
    }

    /// <summary>
    /// Which lesson explains a note's tile: 1 slides, 2 tiles that are tapped together, 3 big tiles, and 0 for taps and holds.
    /// </summary>
    public static int LessonOf(NoteData note) => note.type switch
    {
        NoteDataType.Slide or NoteDataType.Dual_Slide => 1,
        NoteDataType.Dual_Single or NoteDataType.Dual_Multi or NoteDataType.Dual_Multi_Sfx => 2,
        NoteDataType.Big_Tile => 3,
        _ => note.inCompanionPhase ? 2 : 0,
    };
}

/// <summary>The same lessons in the preference "music_tut", which keeps those that the player has had.</summary>
[Flags]
public enum TileLessons
{
    None = 0,
    Slider = 1,
    Companion = 2,
    BigTile = 4,
}
