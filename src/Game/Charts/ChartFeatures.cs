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

    /// <summary>What the configuration gives the player at this moment; some kinds come only after a number of songs.</summary>
    public static ChartFeatures Current
    {
        get
        {
            if (ConfigManager.Instance.configsFrb.MusicalizationConfig is not { } config) return new ChartFeatures();
            // The first song has only what its lesson teaches: taps and holds.
            var isPlain = GlobalService.Instance.IsInTutorialForNewUser;
            return new ChartFeatures
            {
                Intensity = config.Intensity.IsEnable,
                TempoFollow = config.TempoFollow.IsEnable,
                MoodChange = config.MoodChange.IsEnable,
                CompanionTile = config.CompanionTile.IsEnable && !isPlain,
                SliderTile = config.SliderTile.IsEnable && !isPlain,
                BigTile = config.BigTile.IsEnable && !isPlain,
                LongDotTile = config.LongDotTile.IsEnable,
                ForceMotif = config.forceFullMotif || ABTestManager.Instance.ABTestKWR.forceMotif,
            };
        }
    }
}
