namespace Starlume;

/// <summary>What the continue popup is opened with.</summary>
/// <param name="callback">Called once, with whether the game goes on.</param>
/// <param name="numContinue">How often this game was continued before.</param>
public readonly record struct ProgressLose(Action<bool> callback, int numContinue);

/// <summary>A screen of the older engine, whose lost game the popup continues or ends itself.</summary>
public interface IOlderGameScreen
{
    /// <summary>How often this game was continued before.</summary>
    int numContinue { get; }

    void ContinueGame(bool afterPause);
    void EndGame();
}
