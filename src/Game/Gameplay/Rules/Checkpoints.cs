namespace Starlume;

/// <summary>Where a song has checkpoints: at the end of each of its first three loops.</summary>
public static class Checkpoints
{
    /// <summary>Stars and crowns that the player has at the end of each loop.</summary>
    public static int[] EndsOfLoops => StarTable.EndsOfLoops;

    /// <summary>The last checkpoint reached with so many stars and crowns; -1 before the first.</summary>
    public static int Reached(int star) => Array.FindLast(EndsOfLoops, end => end <= star) is > 0 and var end ? end : -1;

    /// <summary>The loop that a checkpoint leads to.</summary>
    public static int LoopAfter(int star) => Array.IndexOf(EndsOfLoops, star) + 1;
}
