/*
 * Static switches for automatic play and for the state of the latest game, which is reached
 * through `m_Instance`.
 */
namespace Starlume;

/// <summary>For testers.</summary>
public partial class DororIduduzizuGamePlaySyncOp3
{
    public static void GMSetGameSpeed(float newSpeed) => LogV2.Log("Current game speed changed into: " + newSpeed);

    public static void GMSetAutoPlay(bool shouldAutoPlay)
    {
        GameConsts.isPlayAuto = shouldAutoPlay;
        LogV2.Log("Game auto play changed into " + shouldAutoPlay);
    }

    public static void GMPauseGame() => SetState(GameState.Paused);
    public static void GMContinueGame() => SetState(GameState.Continue);

    /// <summary>
    /// Sets the state alone: unlike `ContinueGame`, it neither uses up a continue nor resets the
    /// board.
    /// </summary>
    private static void SetState(GameState state)
    {
        if (Starlume.Engine.DestroyableExtensions.Alive(m_Instance)) m_Instance.CurrentState = state;
    }
}
