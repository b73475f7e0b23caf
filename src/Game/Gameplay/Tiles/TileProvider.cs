using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Makes the tiles of a game before it begins and takes them back when they have left the screen, so that nothing is made or
/// destroyed during play.
/// </summary>
public sealed class TileProvider : Component, ITileProvider
{
    private const int countInstancePerPrefab = 15;
    private const string SetName = "Set";

    /// <summary>Where unused tiles wait, far beside the board.</summary>
    private const float Aside = -50;

    private readonly List<TileBase> prefabs = [];
    private readonly Dictionary<Type, NodePool> pools = [];

    /// <summary>Bears the tiles made after the present templates.</summary>
    private Node? home;

    public void SetTilePrefabs(IReadOnlyList<TileBase> tilePrefabs)
    {
        if (tilePrefabs.Count == 0)
        {
            LogV2.LogError("Can not set null prefab list");
            return;
        }

        prefabs.Clear();
        prefabs.AddRange(tilePrefabs);
        foreach (var pool in pools.Values) pool.Clear();
        pools.Clear();
        foreach (var set in Node.Children.ToArray())
            if (set.Name == SetName && set.Children.Count == 0) set.Destroy();
        home = new Node(SetName, Node);
        foreach (var prefab in prefabs)
        {
            pools.TryAdd(prefab.GetType(), new NodePool(prefab.Node, home, deactivates: false));
            for (var i = 0; i < countInstancePerPrefab; i++) ReuseTile(Make(prefab));
        }
    }

    public TileBase? GetTileByType(NoteDataType type) => type switch
    {
        NoteDataType.Single or NoteDataType.Dual_Single => Take<TileShort>(),
        NoteDataType.Multi or NoteDataType.Dual_Multi or NoteDataType.Hold or NoteDataType.Multi_Sfx or NoteDataType.Dual_Multi_Sfx
            or NoteDataType.Companion_Tile => Take<TileLong>(),
        NoteDataType.Slide or NoteDataType.Dual_Slide => Take<SlideTile>(),
        NoteDataType.Big_Tile => Take<BigTile>(),
        NoteDataType.Red_Tile_Single or NoteDataType.Red_Tile_Dual_Single => Take<TileShortRed>(),
        NoteDataType.Red_Tile_Multi or NoteDataType.Red_Tile_Dual_Multi => Take<TileLongRed>(),
        _ => null,
    };

    public void ReuseTile(TileBase tile)
    {
        if (tile.Node.Parent != home)
        {
            // The tile was on the board while another tile set took the place of its own.
            tile.Node.Destroy();
            return;
        }

        tile.Node.WorldPosition = tile.Node.WorldPosition with { X = Aside };
        tile.OnUnused();
        pools[tile.GetType()].Return(tile.Node);
    }

    /// <summary>A tile after the first template that is of the class or of one derived from it.</summary>
    private T? Take<T>() where T : TileBase
    {
        foreach (var prefab in prefabs)
            if (prefab is T) return pools[prefab.GetType()].Take().Need<T>();
        return null;
    }

    private TileBase Make(TileBase prefab) => prefab.Node.Copy(home, static copy => copy.Active = true).Need<TileBase>();
}
