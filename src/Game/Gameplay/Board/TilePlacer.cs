/*
 * Turns notes of the song into tiles, as far as the board has room. TopUp calls PlaceNext, which
 * moves game.NextNote past a note, and past the one after it if the first is dual, then either
 * drops them or takes their tiles and places them in the lanes that game.Lanes chooses. Apart from
 * DropsOverlaps, the state lives in the game: NextNote says where to go on, and the last entry of
 * activeTiles is what a new note is compared with.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Takes notes from the song and puts their tiles where the line will be when they sound.</summary>
internal sealed class TilePlacer(GamePlayCore game)
{
    /// <summary>A tile may cover this share of the one below it in its lane.</summary>
    private const float Overlap = 1 / 2.5f;

    /// <summary>Notes shorter than this many seconds are short tiles.</summary>
    private const float ShortNote = 0.01f;

    /// <summary>Notes that would cover the tile below them are left out.</summary>
    public bool DropsOverlaps { get; set; }

    public void TopUp()
    {
        // Room is measured once, and a pass uses up one place whether it adds one tile, a pair or
        // none: with 3 free, three pairs add six tiles.
        for (var free = game.MaxActiveTiles - game.activeTiles.Count; free > 0 && game.NextNote < game.noteDatas.Count; free--) PlaceNext();
    }

    private void PlaceNext()
    {
        // The index moves on before any test, so a note that is dropped or gets no tile is not
        // tried again.
        var note = game.noteDatas[game.NextNote++];
        var partner = IsDual(note) && game.NextNote < game.noteDatas.Count ? game.noteDatas[game.NextNote++] : null;
        var previous = game.activeTiles.Count > 0 ? game.activeTiles[^1] : null;
        var y = HeightOf(note);
        // Both notes of a pair are dropped together. Only the first is measured, but a milestone
        // in either keeps both.
        if (DropsOverlaps && previous.Alive() && !IsMilestone(partner) && CoversAnother(note, previous, y)) return;
        var next = game.NextNote < game.noteDatas.Count ? game.noteDatas[game.NextNote] : null;
        var first = Take(note);
        if (!first.Alive()) return;
        var second = partner == null ? null : Take(partner);
        var (lane, otherLane) = game.Lanes.Choose(note, partner, previous, next);
        Place(first, note, lane, y);
        if (!second.Alive()) return;
        Place(second, partner!, otherLane, y);
        (first.dual_tile, second.dual_tile) = (second, first);
    }

    public static bool IsDual(NoteData note) =>
        note.type is NoteDataType.Dual_Single or NoteDataType.Dual_Multi or NoteDataType.Dual_Slide or NoteDataType.Dual_Multi_Sfx
            or NoteDataType.Red_Tile_Dual_Single or NoteDataType.Red_Tile_Dual_Multi;

    private TileBase? Take(NoteData note)
    {
        var tile = game.tileProvider.GetTileByType(note.type);
        if (tile.Alive()) game.Listen(tile);
        return tile;
    }

    private void Place(TileBase tile, NoteData note, int lane, float y)
    {
        var size = new Vector2(game.tileSizeX, game.tileSizeY);
        tile.Setup(new TilePlace(note, lane, new Vector2(game.LaneX(lane), y), size, game.LengthOf(note), game.NextTileIndex()));
        var (box, offset) = note.duration < ShortNote ? game.HitBoxes.Short : game.HitBoxes.Long;
        tile.SetBoxSize(box, offset);
        game.activeTiles.Add(tile);
        game.TellPlaced(tile);
    }

    /// <summary>
    /// Dividing by the scale turns song time into playing time: at scale 2, a middle at 10 seconds
    /// is reached at 5. With the line at 0, a tile height of 2, no modSizeY and a distance of 6,
    /// the result is 5.
    /// </summary>
    public float HeightOf(NoteData note) =>
        game.syncLine.WorldPosition.Y - game.tileSizeY / 2 + game.modSizeY
        + (float)game.Speeds.Distance(game.elapsedTime, game.Speeds.MiddleOf(note) / game.CurrentScale);

    private static bool IsMilestone(NoteData? note) => note != null && note.noteEvent % 2 == 0;

    private bool CoversAnother(NoteData note, TileBase previous, float y)
    {
        if (note.laneIndex != previous.lane || note.inCompanionPhase || IsMilestone(note)) return false;
        var highest = game.top.WorldPosition.Y;
        foreach (var tile in game.activeTiles)
            if (tile.lane == note.laneIndex && tile.noteData is not { inCompanionPhase: true, nodeID: < AMidiParser.NOTE_MAIN })
                highest = Math.Max(highest, tile.GetYTop());
        // With a tile height of 2 and a highest top of 10 the limit is 9.2, so a note at 9.5 stays
        // and one at 9 is dropped.
        if (y >= highest - game.tileSizeY * Overlap) return false;
        LogV2.Log($"Note bi lan xuong duoi: {note.noteOrder}");
        LogV2.Log("Bỏ nốt này vì lấn xuống note trước đó 1 khoảng cách quá MIN_NOTE_OVERLAPPED chiều cao tile ngắn: highest Top Y: "
            + $"{highest}\tstartY: {y}\ttileSizeY / MIN_NOTE_OVERLAPPEDf: {game.tileSizeY * Overlap}");
        return true;
    }
}
