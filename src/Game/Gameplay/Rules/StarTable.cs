namespace Starlume;

/// <summary>
/// When a song's stars and crowns are won. A chart marks three notes of its song; the marks are counted on through the loops in
/// which the song is played.
/// </summary>
public static class StarTable
{
    /// <summary>Stars come first, then crowns.</summary>
    public const int Stars = 3;

    private const int MarksOfLoop = 3;

    /// <summary>The mark, from 1, at which each star and crown is won.</summary>
    private static readonly int[] WonAt = [1, 2, 3, 4, 6, 9];

    public static int Count => WonAt.Length;

    /// <summary>How many stars and crowns the player has at the end of each loop that brings any.</summary>
    public static int[] EndsOfLoops { get; } = [.. Enumerable.Range(1, Count).Where(static star => MarkOf(star) % MarksOfLoop == 0)];

    public static int MarkOf(int star) => WonAt[star - 1];

    /// <summary>Which star or crown a mark brings; 0 for none.</summary>
    public static int WonWith(int mark) => Array.IndexOf(WonAt, mark) + 1;

    /// <summary>How many notes, counted through the loops, come before each star and crown; 0 comes first.</summary>
    /// <param name="marks">The places of the marked notes in the chart. The last note of it is the last mark.</param>
    public static int[] NotesBefore(IReadOnlyList<int> marks)
    {
        var notes = marks[MarksOfLoop - 1] + 1;
        return [0, .. WonAt.Select(mark => (mark - 1) / MarksOfLoop * notes + marks[(mark - 1) % MarksOfLoop])];
    }
}
