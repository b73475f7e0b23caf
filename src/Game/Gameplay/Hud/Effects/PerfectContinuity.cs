using Starlume.Engine;

namespace Starlume;

/// <summary>The streak of good taps, as a number.</summary>
public sealed class PerfectContinuity : Component
{
    private const int Largest = 9999;

    public UiNumber number = null!;

    /// <summary>Without a streak nothing is shown; beyond the largest number the display stays as it is.</summary>
    public void ShowPerfect(int value)
    {
        if (value > Largest) return;
        number.Node.Active = value >= 1;
        number.Value = value;
    }
}
