namespace Starlume;

/// <summary>What the continue popup is opened with.</summary>
/// <param name="callback">Hears once whether the game goes on.</param>
/// <param name="numContinue">How often this game was continued before.</param>
public readonly record struct ProgressLose(Action<bool> callback, int numContinue);
