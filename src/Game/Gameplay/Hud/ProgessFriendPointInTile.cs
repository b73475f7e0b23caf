using Starlume.Engine;

namespace Starlume;

/// <summary>Stub of the friends' scores on the tiles: none is shown.</summary>
public sealed class ProgessFriendPointInTile : Component
{
    public void OnInitFriendCtrl()
    {
    }
}
