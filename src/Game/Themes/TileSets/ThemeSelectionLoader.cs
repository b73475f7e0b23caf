using Starlume.Engine;

namespace Starlume;

/// <summary>The tile sets of one variant of the selection panel.</summary>
[AuthoredRecord]
public sealed class ThemeSelection
{
    public List<TileSet> listTileSet = [];
}

/// <summary>Holds the tile sets that may be chosen before a game, for both variants of the panel.</summary>
public sealed class ThemeSelectionLoader : Component
{
    public ThemeSelection themeSelection = new();
    public ThemeSelection themeSelectionV2 = new();
}

/// <summary>The root of a template that holds only a tile set.</summary>
public sealed class TileSetData : Component
{
    public TileSet tileSet = null!;
}

/// <summary>The plain theme class, for templates that are offered in a selection.</summary>
public sealed class ThemeCommonSelection : ThemeController;
