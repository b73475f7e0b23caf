namespace Starlume;

/// <summary>Which special tiles and effects the chart readers may make for this player.</summary>
public sealed record ChartFeatures
{
    public bool Intensity { get; init; }
    public bool TempoFollow { get; init; }
    public bool MoodChange { get; init; }
    public bool CompanionTile { get; init; }
    public bool SliderTile { get; init; }
    public bool BigTile { get; init; }
    public bool LongDotTile { get; init; }

    /// <summary>Every note keeps the lane of the chart, not only the notes of the motif.</summary>
    public bool ForceMotif { get; init; }
}
