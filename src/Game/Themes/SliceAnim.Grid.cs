using System.Numerics;
using SkiaSharp;
using Starlume.Engine;

namespace Starlume;

/// <summary>One row of a <see cref="SliceAnim"/>: its slices from left to right, and how far each is from the wave's start.</summary>
[AuthoredRecord]
public sealed class SliceAnimRow
{
    public List<SpriteRenderer> cols = [];
    public List<float> dis = [];
}

// The grid. What a template leaves empty is made here: the slices are cut from the middle of the whole pictures.
public sealed partial class SliceAnim
{
    /// <summary>The slices of each picture, row by row from the top left.</summary>
    public Sprite[] phase0 = [], phase1 = [], phase2 = [], phase3 = [], phase4 = [], feverPhase = [];
    public List<SliceAnimRow> sliceAnimRows = [];

    /// <summary>Makes the next sweeps ripple out from a tile, and from its partner if it has one.</summary>
    public void CaclFakeDis(TileBase tile)
    {
        var step = GlobalService.Instance.speedChangeBG;
        if (GamePlayCore.IsInstanceValid()) step = Math.Max(0.05f, step - step * (GamePlayCore.Instance.CurrentScale - 1));
        var place = Node.ToLocal(tile.Node.WorldPosition);
        var column = Math.Clamp((int)MathF.Ceiling(place.X + 4), 0, Columns);
        var row = Math.Clamp((int)MathF.Floor(8 - place.Y - 2.4f), 0, Rows);
        var isDual = tile.noteData.type.ToString().Contains("Dual", StringComparison.Ordinal);
        var partner = isDual ? (column + (tile.noteData.laneIndex == 3 ? -5 : 5)) % Columns : column;
        for (var r = 0; r < Rows; r++)
        {
            for (var k = 0; k < Columns; k++)
                sliceAnimRows[r].dis[k] = Math.Abs(step) * (Math.Abs(r - row) + Math.Min(Math.Abs(column - k), Math.Abs(partner - k)));
        }
    }

    private static Sprite[] OrCut(Sprite[] authored, Sprite whole)
    {
        if (authored.Length > 0) return authored;
        var side = whole.Rect.Height / Rows;
        var left = whole.Rect.MidX - side * Columns / 2;
        var slices = new Sprite[Rows * Columns];
        for (var i = 0; i < slices.Length; i++)
        {
            var cell = SKRectI.Create(left + i % Columns * side, whole.Rect.Top + i / Columns * side, side, side);
            slices[i] = new Sprite(whole.Texture, cell, density: side / Sprite.PointsPerUnit);
        }

        return slices;
    }

    private void BuildGrid()
    {
        phase0 = OrCut(phase0, listMainSpr[0]);
        phase1 = OrCut(phase1, listMainSpr[1]);
        phase2 = OrCut(phase2, listMainSpr[2]);
        phase3 = OrCut(phase3, listMainSpr[3]);
        phase4 = OrCut(phase4, listMainSpr[4]);
        feverPhase = OrCut(feverPhase, feverBg);
        if (sliceAnimRows.Count > 0) return;

        // A slice is one unit wide and high; the wave runs from the top left corner, so that the last slice ends it.
        var parent = groupSlice.IfAlive() ?? new Node("Slices", Node);
        parent.Scale = new Vector2(listMainSpr[0].WorldSize.Y / Rows);
        for (var r = 0; r < Rows; r++)
        {
            var row = new SliceAnimRow();
            for (var k = 0; k < Columns; k++)
            {
                var node = new Node("Slice", parent) { Position = new Vector2(k - (Columns - 1) / 2f, (Rows - 1) / 2f - r) };
                var slice = node.Add<SpriteRenderer>();
                slice.Sprite = phase0[r * Columns + k];
                slice.IsBackdrop = true;
                slice.SortingOrder = mainSpr.SortingOrder + 1;
                row.cols.Add(slice);
                row.dis.Add(r + k);
            }

            sliceAnimRows.Add(row);
        }
    }
}
