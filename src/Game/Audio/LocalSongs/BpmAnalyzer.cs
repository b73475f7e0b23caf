using Starlume.Engine;

namespace Starlume;

/// <summary>Finds the tempo of a sound. Safe on any thread.</summary>
public static class BpmAnalyzer
{
    /// <summary>Answer where there is no clip.</summary>
    public const int NoClip = -1;

    /// <summary>Beats a minute, 80 to 200.</summary>
    public static int AnalyzeBpm(AudioClip? clip) => clip.Alive() ? new BeatGrid(new SoundLevels(clip)).Tempo : NoClip;
}
