namespace Stagemill;

/// <summary>A segment of the song, such as a verse. Times are seconds.</summary>
/// <param name="OnSet">The number of onsets in it.</param>
/// <param name="Arousal">Its energy.</param>
/// <param name="Valence">How positive it sounds.</param>
public sealed record NovelSegmentData(float Time, float Duration, int Label, int Power, int MidPower, int OnSet, float Arousal,
    float Valence);
