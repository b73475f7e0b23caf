using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the playlist tutorial: it never starts.</summary>
public sealed class PlaylistTutorial : Singleton<PlaylistTutorial>
{
    public int UserStep { get; set; }

    public void Step0(Node button) { }
}
