namespace Stagemill;

public enum ArousalEnum { Calm, Neutral, Energetic }

public enum ValenceEnum { Sad, Neutral, Happy }

/// <summary>How energetic and how positive a song sounds.</summary>
public sealed class SongMood
{
    /// <param name="text">Four "key=value" parts: arousal, valence, and a word for each. Any other number of parts gives zeros.</param>
    public SongMood(string? text)
    {
        if (text?.Split(',') is not { Length: 4 } parts) return;
        var values = Array.ConvertAll(parts, part => SongMeta.Pair(part).Value.ToLowerInvariant());
        ArousalValue = StagemillUtil.Number(values[0]) ?? 0;
        ValenceValue = StagemillUtil.Number(values[1]) ?? 0;
        ArousalType = values[2] switch { "calm" => ArousalEnum.Calm, "energetic" => ArousalEnum.Energetic, _ => ArousalEnum.Neutral };
        ValenceType = values[3] switch { "sad" => ValenceEnum.Sad, "happy" => ValenceEnum.Happy, _ => ValenceEnum.Neutral };
    }

    public ArousalEnum ArousalType { get; }
    public float ArousalValue { get; }
    public ValenceEnum ValenceType { get; }
    public float ValenceValue { get; }
}
