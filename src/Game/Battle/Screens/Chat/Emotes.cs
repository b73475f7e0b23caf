using Starlume.Engine;

namespace Starlume;

/// <summary>A panel of emotions that goes when no more can be sent.</summary>
public sealed class Emotes : Component
{
    public override void OnEnable() => this.Listen(MessageBusType.StopAllEmotes, () => Node.Active = false);
}
