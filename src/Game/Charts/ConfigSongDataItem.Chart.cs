namespace Starlume;

/// <summary>What a loaded chart lays over the song's own settings.</summary>
public partial class ConfigSongDataItem
{
    private float tableBeginDistance;
    private float chartBeginDistance;

    /// <summary>The item as a chart reader takes it: a copy to try the chart's settings on, without those of the last reading.</summary>
    internal ConfigSongDataItem CopyForChart()
    {
        var copy = (ConfigSongDataItem)MemberwiseClone();
        if (HasChartBeginDistance) copy.beginDistanceBySecond = tableBeginDistance;
        return copy;
    }

    /// <summary>Sets the begin distance that follows from a chart and remembers the one of the song table.</summary>
    internal void SetChartBeginDistance(float distance)
    {
        if (!HasChartBeginDistance) tableBeginDistance = beginDistanceBySecond;
        beginDistanceBySecond = chartBeginDistance = distance;
    }

    private bool HasChartBeginDistance => chartBeginDistance != 0 && beginDistanceBySecond == chartBeginDistance;
}
