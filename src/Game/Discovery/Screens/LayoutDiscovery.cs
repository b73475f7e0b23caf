using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the discovery page.</summary>
public sealed class LayoutDiscovery : Component
{
    public void PressedBackKey() => MessageBus.Annouce(new Message(MessageBusType.SetSceneType, MergeSceneType.HOME));

    public void ScrollShard() { }

    public IEnumerator CheckShowOnboarding()
    {
        yield break;
    }
}
