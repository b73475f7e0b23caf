namespace Starlume;

/// <summary>A chart that was read without a fault: everything the game takes from it.</summary>
/// <param name="Notes">By start time.</param>
/// <param name="TempoSpeeds">Board speeds from their moments on; none when the board keeps the song's speed.</param>
/// <param name="Moods">Seconds on the stretched time axis and the mood that begins there.</param>
/// <param name="TickPerTile">Length of one tile in ticks.</param>
/// <param name="BeatsPerMinute">The last tempo of the chart.</param>
public sealed record Chart(
    List<NoteData> Notes,
    List<(float time, float speed)>? TempoSpeeds,
    List<(float time, int mood)> Moods,
    float TickPerTile,
    int BeatsPerMinute,
    TileLessons Lessons = TileLessons.None);

/// <summary>Tile kinds that are explained when a player first meets them. The preference "music_tut" keeps those explained.</summary>
[Flags]
public enum TileLessons
{
    None = 0,
    Slider = 1,
    Companion = 2,
    BigTile = 4,
}
