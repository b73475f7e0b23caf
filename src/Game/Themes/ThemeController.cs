using Starlume.Engine;

namespace Starlume;

/// <summary>The look of a game: what is seen behind the lanes, their lines, and the tiles.</summary>
public class ThemeController : Component
{
    /// <summary>Stands below a node that is switched off.</summary>
    public TileSet tileSet = null!;

    public TileSet GetTileSet() => tileSet;
}
