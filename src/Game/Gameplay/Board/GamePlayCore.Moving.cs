using Starlume.Engine;

namespace Starlume;

/// <summary>What the moving perfect line does to the clock and to tiles that are already placed.</summary>
public sealed partial class GamePlayCore
{
    /// <summary>A placed tile has a new height or lane.</summary>
    public event Action<TileBase>? OnChangePosTileForSync;

    /// <summary>The player is in the short song that the first tutorial begins with.</summary>
    public static bool IsInFirstLesson =>
        PlayerDataService.Instance is { isTutorialDone: false, Tutorial2Step: <= 1 }
        && ConfigManager.Instance.configsFrb.TutorialFlow is { phases: true };

    /// <summary>The chart's lanes follow its melody, so a dropped tile does not change those after it.</summary>
    public bool useMusicalization => Level.Song.NoteTimeUnit > 0.1f;

    /// <summary>In such a chart, a tile that a gap would put behind another in the same lane is dropped too.</summary>
    public bool removeTileSameLane => ABTestManager.Instance.ABTestKWR is { removeTile: true };

    /// <summary>Sets the clock, and with it the song, to the note of a tile. The view stays where it is.</summary>
    public void ReCaculateSync(TileBase tile)
    {
        elapsedTime = TimeOf(tile.noteData);
        if (!isPlaying) return;
        resumedIn = Clock.Frame;
        SetSoundToView();
    }

    public void OnChangePosForSync(TileBase tile, float dy) => OnSetNewPosForSync(tile, tile.Node.WorldPosition.Y + dy);

    public void OnSetNewPosForSync(TileBase tile, float y)
    {
        tile.Node.WorldPosition = tile.Node.WorldPosition with { Y = y };
        OnChangePosTileForSync?.Invoke(tile);
    }

    /// <summary>Chooses a tile's lane anew, after the tile that now precedes it.</summary>
    public void SetNewLaneForTile(TileBase tile, TileBase previous)
    {
        Lanes.ChooseAgain(tile, previous);
        OnChangePosTileForSync?.Invoke(tile);
    }

    /// <summary>Takes a tile off the board because the line has moved; its note is not played.</summary>
    public void RemoveTileForSync(TileBase tile)
    {
        if (tile.dual_tile is { } partner) partner.dual_tile = null;
        ReuseTile(tile);
        OnRemoveTileForSync?.Invoke(tile);
    }

    /// <summary>The tile begins beside a held note that goes on under the melody.</summary>
    public bool IsInHoldTile(TileBase tile)
    {
        var y = tile.Node.WorldPosition.Y;
        foreach (var other in activeTiles)
            if (other != tile && other.noteData.type == NoteDataType.Hold && y >= other.Node.WorldPosition.Y && y < other.GetYTop())
                return true;
        return false;
    }

    /// <summary>How far a tile has to rise to be at the line when its note sounds.</summary>
    internal float DistanceToItsPlace(TileBase tile) => placer.HeightOf(tile.noteData) + tileSizeY / 2 - tile.MiddleY;
}
