using Starlume.Engine;

namespace Starlume;

/// <summary>A background cut into slices that sweeps to another picture with the stars and with fever. Its pictures are not made yet, so it stands in no scene.</summary>
public sealed class SliceAnim : Component
{
    /// <summary>Waits for the end of the fever.</summary>
    public int phaseBkup { get; set; }

    public void RunPhase(int phase) => phaseBkup = phase;

    public void RunBgFeverMode(bool isOn)
    {
        if (!isOn) RunPhase(phaseBkup);
    }
}
