using Starlume.Engine;

namespace Starlume;

public sealed partial class GamePlayCore
{
    public FeverModeController? fever;

    public bool IsInFeverMode() => fever.Alive() && fever.isInfeverMode;

    /// <summary>Lets fever begin or end by the streak that the player has now.</summary>
    public void CheckFeverModeCond() => fever.IfAlive()?.CheckFeverModeCondition(Counter.current_perfect_streak);
}
