namespace Starlume;

/// <summary>Fits the tiles above the screen to a line that has moved: they are shifted, cut, given another lane or dropped.</summary>
public sealed partial class ChangeSyncLineBaseOnTouch
{
    private readonly List<TileBase> _tilesToBeMoved = [];

    /// <summary>Support voices in view. Tiles pass beside them, so they only grow or shrink with the line.</summary>
    private readonly List<TileBase> _supportTiles = [];

    /// <summary>No tile may come to stand below this height: it would appear out of nothing, or cover one in view.</summary>
    private float _limit;

    /// <summary>The last tile that stays.</summary>
    private TileBase _previous = null!;
    private bool _hasRemoved;

    /// <summary>False for the second tile of a pair that stands as it should.</summary>
    public static bool CanResetLane(TileBase tile, TileBase tileBefore) =>
        tile.dual_tile != tileBefore || Math.Abs(tile.lane - tileBefore.lane) != 2;

    /// <summary>Removes a tile that would follow another in its lane, or a pair on its side; true when it did.</summary>
    public bool RemoveTileForMusicalization(TileBase temp, TileBase tileBefore)
    {
        var end = tileBefore.GetCorrectEndLane();
        var isPair = tileBefore.noteData.type is NoteDataType.Dual_Single or NoteDataType.Dual_Multi or NoteDataType.Dual_Slide;
        var collides = isPair ? end % 2 == temp.lane % 2 : end == temp.lane;
        if (!collides || temp.dual_tile == tileBefore || EndsSong(temp)) return false;
        gamePlay.RemoveTileForSync(temp);
        return true;
    }

    private void ChangeSyncLine(float dy, TileBase tileSync)
    {
        if (dy == 0) return;
        Split(tileSync);
        foreach (var tile in _tilesToBeMoved)
        {
            var missing = _limit - (tile.Node.WorldPosition.Y + dy);
            var isLong = tile is not BigTile && tile.ContentSize.Y > gamePlay.tileSizeY;
            if (missing <= 0 || (isLong && dy > 0))
            {
                gamePlay.OnChangePosForSync(tile, dy);
            }
            else if (isLong && tile.ContentSize.Y - missing >= gamePlay.tileSizeY)
            {
                tile.SetNewLength(tile.ContentSize.Y - missing);
                gamePlay.OnSetNewPosForSync(tile, _limit);
            }
            else if (Drop(tile))
            {
                continue;
            }

            Keep(tile);
        }

        StretchSupportTiles(dy);
    }

    /// <summary>The clock was set to the pressed note: every tile above the screen is placed again by its note's time.</summary>
    private void ChangeSyncLineFirstTileOrDeadAtTile(TileBase firstTile)
    {
        LogV2.Log("ChangeSyncLineFirstNote");
        Split(firstTile);
        var shift = 0f;
        foreach (var tile in _tilesToBeMoved)
        {
            if (tile.isHit || tile.IsRed) continue;
            var dy = gamePlay.DistanceToItsPlace(tile);
            if (tile.Node.WorldPosition.Y + dy >= _limit)
            {
                gamePlay.OnChangePosForSync(tile, dy);
                shift = dy;
            }
            else if (Drop(tile))
            {
                LogV2.Log("Bỏ nốt này vì lấn xuống note trước");
                continue;
            }

            Keep(tile);
        }

        StretchSupportTiles(shift);
    }

    /// <summary>
    /// Tiles that were in view when the line moved still belong to the old one. A revived player must find them at the new one.
    /// </summary>
    private void RealignAfterLoss()
    {
        if (!_hasMoved) return;
        _hasMoved = false;
        foreach (var tile in gamePlay.activeTiles) gamePlay.OnChangePosForSync(tile, gamePlay.DistanceToItsPlace(tile));
    }

    private void Split(TileBase pressed)
    {
        var top = gamePlay.top.WorldPosition.Y;
        _limit = top;
        _previous = pressed;
        _hasRemoved = false;
        _tilesToBeMoved.Clear();
        _supportTiles.Clear();
        foreach (var tile in gamePlay.activeTiles)
        {
            if (tile.Node.WorldPosition.Y > top)
            {
                _tilesToBeMoved.Add(tile);
            }
            else if (LaneChooser.IsSupport(tile.noteData))
            {
                _supportTiles.Add(tile);
            }
            else
            {
                _previous = tile;
                _limit = Math.Max(_limit, tile.GetYTop());
            }
        }
    }

    /// <summary>
    /// Removes a tile that has no room; false for the song's last one, which brings the last star and waits at the limit.
    /// </summary>
    private bool Drop(TileBase tile)
    {
        if (EndsSong(tile))
        {
            gamePlay.OnSetNewPosForSync(tile, _limit);
            return false;
        }

        gamePlay.RemoveTileForSync(tile);
        _hasRemoved = true;
        return true;
    }

    /// <summary>After a gap the lanes no longer alternate by themselves.</summary>
    private void Keep(TileBase tile)
    {
        if (_hasRemoved && !gamePlay.useMusicalization && CanResetLane(tile, _previous)) gamePlay.SetNewLaneForTile(tile, _previous);
        if (_hasRemoved && gamePlay is { useMusicalization: true, removeTileSameLane: true }
            && RemoveTileForMusicalization(tile, _previous)) return;
        _previous = tile;
    }

    private void StretchSupportTiles(float dy)
    {
        var top = gamePlay.top.WorldPosition.Y;
        foreach (var tile in _supportTiles)
            if (tile.GetYTop() > top) tile.SetNewLength(Math.Max(tile.ContentSize.Y + dy, top - tile.Node.WorldPosition.Y));
    }

    private bool EndsSong(TileBase tile) => tile.noteData.timeAppear >= gamePlay.noteDatas[^1].timeAppear;
}
