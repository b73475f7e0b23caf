using Starlume.Engine;

namespace Starlume;

/// <summary>Hides its node unless the configuration offers the social sign-in.</summary>
public sealed class UseFacebookWithConfig : Component
{
    public override void OnEnable() => Node.Active = ConfigManager.Instance.configsFrb.useFacebookLogin;
}
