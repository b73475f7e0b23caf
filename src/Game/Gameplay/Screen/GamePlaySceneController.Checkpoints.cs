using Starlume.Engine;

namespace Starlume;

/// <summary>Places in the song from which the player may start.</summary>
public sealed partial class GamePlaySceneController
{
    /// <summary>Hides the start tiles while a lesson is shown.</summary>
    public void SetVisibleStartTile(bool visible)
    {
        if (startTile.Alive()) startTile.Node.Active = visible;
    }

    private void CheckAndShowCheckpoint() { }

    private void OnFeverModeActivate(Message message) { }
}
