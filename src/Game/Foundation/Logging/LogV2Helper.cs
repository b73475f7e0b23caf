using Starlume.Engine;

namespace Starlume;

/// <summary>Switches the log's filter on when the game starts.</summary>
public sealed class LogV2Helper : Component
{
    public override void OnStart() => LogV2.Init(null, showAllDefault: false);
}
