namespace Starlume;

/// <summary>Where the board gets its tiles and puts them back.</summary>
public interface ITileProvider
{
    /// <summary>From now on tiles are made after these, one of each class.</summary>
    void SetTilePrefabs(IReadOnlyList<TileBase> tilePrefabs);

    /// <summary>A free tile for a kind of note; null when the tile set has none.</summary>
    TileBase? GetTileByType(NoteDataType type);

    void ReuseTile(TileBase tile);
}

/// <summary>Decides whether a press on a tile counts.</summary>
public interface ICheckHitTile
{
    bool ShoudBeCountAsHit(TileBase tile, System.Numerics.Vector2 worldPosition);
}
