using Starlume.Engine;

namespace Starlume;

/// <summary>Shows the version of the game.</summary>
public sealed class VersionLabel : Component
{
    public UiText lbVersion = null!;

    public override void OnStart() => lbVersion.Text = "v" + GameConsts.VERSION;
}
