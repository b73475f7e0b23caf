using Starlume.Engine;

namespace Starlume;

/// <summary>Shown to a player who comes back to a minimised game. A tap on it goes on, and reaches no tile below it.</summary>
public sealed class ResumeTile : Component, IPressTarget
{
    public void OnPress(Press press) => GamePlayCore.Instance.UnPauseInterup();
}
