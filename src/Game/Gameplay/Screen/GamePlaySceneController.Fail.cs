namespace Starlume;

/// <summary>What follows a lost tile.</summary>
public sealed partial class GamePlaySceneController
{
    public bool isInSafetyNet { get; set; }
    public bool IsReviveTileShowing { get; private set; }

    private void ProgressWhenGameLose() => EndGame("saga_failed");
}
