using Starlume.Engine;

namespace Starlume;

/// <summary>A label beside the revive tile that starts hidden.</summary>
public sealed class ShowSkipTextForFreeStart : Component
{
    public override void OnCreate() => Node.Active = false;
}
