/*
 * Carries merge thresholds that can be copied and compared by value. The Values array drives both
 * equality and the hash code, and the copy constructor takes over the same six properties, so a
 * new settable property belongs in both places. Because the properties stay settable, changing one
 * while the object is a key in a hash set or dictionary makes it impossible to find there.
 */
namespace Stagemill;

/// <summary>The thresholds of <see cref="OnsetCombiner"/>, in seconds. Two with the same values are equal.</summary>
public sealed class OnsetCombineSettings
{
    public OnsetCombineSettings() { }

    public OnsetCombineSettings(OnsetCombineSettings other)
    {
        MinSilenceTimeToConsiderMerging = other.MinSilenceTimeToConsiderMerging;
        MinTimeDistanceToHighPriorityNoteAfterMerge = other.MinTimeDistanceToHighPriorityNoteAfterMerge;
        MaxHighPriorityNoteDuration = other.MaxHighPriorityNoteDuration;
        IsAlsoCombineBeatTracking = other.IsAlsoCombineBeatTracking;
        IsSyncNotePowerWithBeatPower = other.IsSyncNotePowerWithBeatPower;
        MinValidBeatPowerDB = other.MinValidBeatPowerDB;
    }

    public float MinSilenceTimeToConsiderMerging { get; set; } = 0.1f;

    /// <summary>How much earlier than the main channel another one must start to open the level.</summary>
    public float MinTimeDistanceToHighPriorityNoteAfterMerge { get; set; } = 0.1f;
    public float MaxHighPriorityNoteDuration { get; set; } = 3;

    /// <summary>The shortest length of an inserted note.</summary>
    public float MinNoteDuration => 0.2f;
    /// <summary>
    /// Fixed for every instance, like MinNoteDuration, so copying and comparing leave these out.
    /// </summary>
    public float MinOverlapDurationPre => 0.7f;
    public float MinOverlapDurationPost => 0.7f;
    public bool IsAlsoCombineBeatTracking { get; set; }
    public bool IsSyncNotePowerWithBeatPower { get; set; } = true;

    /// <summary>Decibels.</summary>
    public float MinValidBeatPowerDB { get; set; } = 20;

    private object[] Values =>
    [
        MinSilenceTimeToConsiderMerging, MinTimeDistanceToHighPriorityNoteAfterMerge, MaxHighPriorityNoteDuration,
        IsSyncNotePowerWithBeatPower, IsAlsoCombineBeatTracking, MinValidBeatPowerDB,
    ];

    /// <summary>
    /// Resolves to the static object.Equals, which accepts null on either side before it calls the
    /// override below.
    /// </summary>
    public static bool operator ==(OnsetCombineSettings? left, OnsetCombineSettings? right) => Equals(left, right);

    public static bool operator !=(OnsetCombineSettings? left, OnsetCombineSettings? right) => !Equals(left, right);

    public override bool Equals(object? obj) => obj is OnsetCombineSettings other && Values.SequenceEqual(other.Values);

    /// <summary>
    /// The hash starts at 13 and depends on the order of Values; overflow wraps instead of
    /// throwing.
    /// </summary>
    public override int GetHashCode() => Values.Aggregate(13, (hash, value) => unchecked(hash * 7 + value.GetHashCode()));
}
