namespace Starlume;

/// <summary>The speed and the ticks of a generated level. At its speed the two closest notes are at least one tile apart.</summary>
/// <param name="NotesPerMinute">The measured rate, which stands in for the tempo.</param>
/// <param name="ShortestGap">Seconds.</param>
/// <param name="MinimumSpeed">The song's own speed; 0 for none.</param>
public sealed record LevelGrid(float NotesPerMinute, float ShortestGap, float MinimumSpeed)
{
    private const float TileHeight = AMidiParser.SIZE_Y_TILE;
    private const float HighestRate = 150;
    private const int TicksPerBeat = 96;
    private const float HoldTiles = 1.75f;
    private const float MergeDistance = 1.92f;

    public float TickSeconds => 60 / Math.Min(NotesPerMinute, HighestRate) / TicksPerBeat;

    /// <summary>World units a second.</summary>
    public float Speed => Math.Max(MinimumSpeed, TileHeight / ShortestGap);

    /// <summary>A note of more ticks is held.</summary>
    public float HoldTicks => MathF.Ceiling(TileHeight / Speed / TickSeconds * HoldTiles);

    /// <summary>Seconds after a note within which another one is merged into it.</summary>
    public float MergeWindow => MergeDistance / Speed;
}
