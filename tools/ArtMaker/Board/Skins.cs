/*
 * Draws the parts that skins pick from, by hue: fills, lines, rings and stars, then the sheets of
 * sparks, a crown and the tile sets. Draw runs through the tables and calls one method for each
 * kind of picture, which saves it under Folder at density 1. Hues is the shared palette, and its
 * keys also become part of the file names. Mark and Glyph take over the path they are given and
 * dispose of it, so callers pass a new one each time.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Board;

/// <summary>
/// The pictures of skinned tiles and of the selection panel's tile sets. They stay in memory, so they are small and shared.
/// </summary>
static class Skins
{
    const string Folder = "skins/";
    const float Cell = 48;

    /// <summary>
    /// The frames in Sheets and the sets in Draw look hues up by these keys; a key that is missing
    /// throws when the pictures are drawn.
    /// </summary>
    static readonly Dictionary<string, SKColor> Hues = new()
    {
        ["pink"] = SKColor.Parse("#FF6FB5"),
        ["orange"] = SKColor.Parse("#FF8A3D"),
        ["gold"] = SKColor.Parse("#FFD25E"),
        ["green"] = SKColor.Parse("#4FF0B0"),
        ["cyan"] = SKColor.Parse("#4FD8FF"),
        ["lilac"] = SKColor.Parse("#C08BFF"),
    };

    /// <summary>The frames of each sheet of sparks, as "icon:hue".</summary>
    static readonly (string Name, string Frames)[] Sheets =
    [
        ("crystals", "diamond:cyan diamond:gold diamond:lilac diamond:pink"),
        ("notes", "music:gold note:orange music:cyan note:pink"),
        ("beach", "sun:gold sun:orange star:cyan heart:pink"),
        ("space", "star:lilac star:cyan star:pink sparkle:cyan sparkle:pink moon:gold moon:cyan moon:pink"),
        ("sky", "heart:pink cloud:pink heart:gold sun:gold heart:cyan cloud:cyan heart:lilac star:lilac"),
        ("bubbles", "ring:cyan ring:gold ring:green ring:pink ring:lilac ring:orange"),
        ("bolts", "bolt:orange fire:gold bolt:cyan fire:pink"),
    ];

    public static void Draw()
    {
        foreach (var (name, hue) in Hues)
        {
            Fill(name, hue);
            // Green gets a fill but no line, ring or star; the other hues get a line and a ring,
            // and three of them a star as well.
            if (name == "green") continue;
            Line(name, hue);
            Mark("ring-" + name, Shapes.Circle(60, 60, 36), hue);
            if (name is "cyan" or "lilac" or "pink") Mark("star-" + name, Shapes.Star(60, 62, 40), hue);
        }

        foreach (var (name, frames) in Sheets) Sheet(name, frames.Split(' '));
        Crown();
        Set("candy", "heart", Hues["pink"], Hues["lilac"], "#4A1238");
        Set("ember", "fire", Hues["gold"], SKColor.Parse("#FF6A2B"), "#3A1A08");
        Set("mint", "sparkle", Hues["green"], Hues["cyan"], "#08352E");
        Set("royal", "crown", Hues["lilac"], Hues["gold"], "#2E1260");
        Set("crystal", "diamond", Hues["cyan"], Hues["lilac"], "#0A2A4A");
        Set("sunny", "sun", Hues["gold"], Hues["pink"], "#40280A");
        Set("lunar", "moon", SKColors.White, Hues["cyan"], "#1A1F3D");
        // Only an icon is made for the default set. Without a glass colour, Glass.Dark falls back
        // on its own.
        Icon("default", "note", Tiles.Cool, null);
    }

    static void Fill(string name, SKColor hue)
    {
        // The borders take 60 at either end, so of the 160 only the middle 40 is left to stretch.
        using var picture = new Picture(Tiles.Lane, 160, density: 1);
        using var outline = Glass.Outline(picture);
        using var body =
            Brush.Fill(Brush.Down(picture.Area, hue.Mix(SKColors.White, 0.35f).Alpha(0.95f), hue.Alpha(0.75f), hue.Alpha(0.4f)));
        picture.Canvas.DrawPath(outline, body);
        using var rim = Brush.Fill(Brush.Down(picture.Area, SKColors.White, hue)).Stroke(4);
        picture.Canvas.DrawPath(outline, rim);
        picture.Save(Folder + "fill-" + name, Glass.Border, stands: true);
    }

    // Skins hang their line from its upper end, so it is drawn upside down.
    static void Line(string name, SKColor hue)
    {
        using var picture = new Picture(20, 160, density: 1);
        using var paint = Brush.Fill(Brush.Down(picture.Area, hue, hue.Alpha(0.55f), hue.Alpha(0.06f)));
        picture.Canvas.DrawRoundRect(new SKRect(4, 0, 16, 160), 6, 6, paint);
        picture.Save(Folder + "line-" + name, 12, upright: true, stands: true);
    }

    /// <summary>
    /// Disposes of the shape once it is drawn, so it can't be used again afterwards.
    /// </summary>
    static void Mark(string name, SKPath shape, SKColor hue)
    {
        using var picture = new Picture(120, 120, density: 1);
        using (shape) picture.Canvas.Neon(shape, SKShader.CreateColor(hue), 8, 12);
        picture.Save(Folder + name);
    }

    static void Crown()
    {
        using var picture = new Picture(140, 140, density: 1);
        Glyph(picture.Canvas, Shapes.Icon("crown", 70, 70, 104), Hues["gold"], glow: 14);
        picture.Save(Folder + "crown");
    }

    static void Sheet(string name, string[] frames)
    {
        using var picture = new Picture(Cell * frames.Length, Cell, density: 1);
        for (var i = 0; i < frames.Length; i++)
        {
            var parts = frames[i].Split(':');
            // The middle of the frame's cell: 24, 72, 120 and so on. The order in the table is
            // thus the order from left to right, and a sheet of four frames is 192 wide.
            var x = Cell * (i + 0.5f);
            if (parts[0] == "ring")
            {
                // A ring is no icon but a plain circle in neon; the other names go to Shapes.Icon.
                using var ring = Shapes.Circle(x, Cell / 2, 15);
                picture.Canvas.Neon(ring, SKShader.CreateColor(Hues[parts[1]]), 3, 3);
            }
            else
            {
                Glyph(picture.Canvas, Shapes.Icon(parts[0], x, Cell / 2, 36), Hues[parts[1]], glow: 3);
            }
        }

        picture.Save(Folder + name);
    }

    /// <summary>
    /// Makes four pictures from two colours: the tile, its fever form, the start tile and the icon
    /// for the panel. The rim runs from top to bottom through an even mix of both.
    /// </summary>
    static void Set(string name, string mark, SKColor top, SKColor bottom, string glass)
    {
        SKColor[] rim = [top, top.Mix(bottom, 0.5f), bottom];
        Tile("tile-" + name, mark, rim, SKColor.Parse(glass));
        // Fever looks alike in all sets: the warm rim replaces the set's own, while mark and glass
        // stay.
        Tile("tile-" + name + "-fever", mark, Tiles.Warm, SKColor.Parse(glass));
        using var start = new Picture(Tiles.Lane, Tiles.Height, density: 1);
        // Both colours are darkened, the lower one more, and the white sign stands out against
        // them.
        Glass.Lit(start, top.Mix(SKColors.Black, 0.15f), bottom.Mix(SKColors.Black, 0.35f));
        Glyph(start.Canvas, Shapes.Icon("play", start.Middle.X, start.Middle.Y, 96), SKColors.White, glow: 22);
        start.Save(Folder + "start-" + name, Glass.Border, stands: true);
        Icon(name, mark, rim, SKColor.Parse(glass));
    }

    static void Tile(string name, string mark, SKColor[] rim, SKColor glass)
    {
        using var picture = new Picture(Tiles.Lane, Tiles.Lane, density: 1);
        Glass.Dark(picture, rim, 7, glass);
        // In the corners, which are not stretched.
        foreach (var x in new[] { 42, Tiles.Lane - 42 })
        {
            // Centred 42 from the sides and 28 large, a mark reaches to 56 and so stays within the
            // border of 60. The upper marks take the first colour of the rim and the lower ones
            // the last, like the rim beside them.
            Glyph(picture.Canvas, Shapes.Icon(mark, x, 42, 28), rim[0], glow: 4);
            Glyph(picture.Canvas, Shapes.Icon(mark, x, Tiles.Lane - 42, 28), rim[^1], glow: 4);
        }

        picture.Save(Folder + name, Glass.Border, stands: true);
    }

    static void Icon(string name, string mark, SKColor[] rim, SKColor? glass)
    {
        // Saved without a border, unlike the tiles, as the glass is already drawn at its full
        // size.
        using var picture = new Picture(120, 160, density: 1);
        Glass.Dark(picture, rim, 6, glass);
        Glyph(picture.Canvas, Shapes.Icon(mark, 60, 80, 56), rim[0], glow: 8);
        picture.Save(Folder + "icon-" + name);
    }

    /// <summary>
    /// Draws a blurred halo, then the shape over it in a slightly lighter hue. It disposes of the
    /// shape at the end, so a path made inside the call needs no variable.
    /// </summary>
    static void Glyph(SKCanvas canvas, SKPath shape, SKColor hue, float glow)
    {
        using var halo = Brush.Fill(hue.Alpha(0.7f)).Soft(glow);
        canvas.DrawPath(shape, halo);
        using var paint = Brush.Fill(hue.Mix(SKColors.White, 0.2f));
        canvas.DrawPath(shape, paint);
        shape.Dispose();
    }
}
