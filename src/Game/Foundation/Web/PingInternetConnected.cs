using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Checks once whether the network can be reached, which is more than that the shared server answers.</summary>
public sealed class PingInternetConnected : Component
{
    private const double TimeLimit = 10; // seconds

    public IEnumerator CheckInternetConnection(Action<bool> action)
    {
        using var call = WebCall.Get(Deployment.Connectivity);
        call.TimeLimit = TimeLimit;
        yield return call.Start();
        action(call.Error == null || (!Device.IsForcedOffline && Device.IsInNetwork()));
    }
}
