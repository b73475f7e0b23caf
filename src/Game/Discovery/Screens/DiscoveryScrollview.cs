using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the discovery page's rows: it knows no path.</summary>
public sealed class DiscoveryScrollview : Component
{
    public bool Navigate(string[] paths, bool skipAnim) => false;
}
