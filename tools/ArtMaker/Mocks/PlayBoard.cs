/*
 * Composes one frozen moment of play per mood and writes each as a PNG. Paint lays everything down
 * from back to front: backdrop, lanes, tiles, holds, the line to hit, effects and numbers. Every
 * picture comes through Stage, which keeps loaded images, so later moods reuse those of the first.
 * The positions are fixed numbers on a screen of four lanes, each 246 wide.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Mocks;

/// <summary>A moment of play put together from the shipped pictures, in each mood.</summary>
static class PlayBoard
{
    const float Width = 984;
    const float Height = 1749;

    public static void Draw(string folder)
    {
        foreach (var mood in new[] { "calm", "warm", "cool", "intense", "fever" })
        {
            using var picture = new Picture(Width, Height, 1);
            Paint(picture.Canvas, mood);
            using var image = picture.Snapshot();
            using var data = image.Encode(SKEncodedImageFormat.Png, 100);
            // The folder must exist already, as WriteAllBytes does not create it.
            File.WriteAllBytes(Path.Combine(folder, $"play-{mood}.png"), data.ToArray());
        }
    }

    static void Paint(SKCanvas canvas, string mood)
    {
        // Only fever swaps the lanes, tiles, hold fill and line for other pictures; the remaining
        // moods differ in their backdrop alone.
        var fever = mood == "fever";
        const string stage = Board.Tiles.Folder;
        // The backdrop is 3110 wide around the middle, so it hangs over both sides and the canvas
        // cuts it off.
        Stage.Put(canvas, stage + "mood-" + mood, new SKRect(Width / 2 - 1555, 0, Width / 2 + 1555, Height));
        Stage.Put(canvas, "stars", new SKRect(0, 0, Width, Height));
        for (var line = 1; line < 4; line++)
            Stage.Put(canvas, stage + (fever ? "lane-light" : "lane-line"),
                new SKRect(line * 246 - (fever ? 48 : 16), 0, line * 246 + (fever ? 48 : 16), Height));

        var short_ = fever ? "tile-fever" : "tile";
        // The beam ends at y = 1310, the middle of the line at 1270 to 1350. The burst and ring
        // share that height and x = 123, the middle of lane 0.
        Tile(canvas, stage + "beam", 0, 1310 - 900, 900);
        Tile(canvas, stage + "tile-flash", 0, 1270, 480);
        Tile(canvas, stage + short_, 0, 60, 480);
        Tile(canvas, stage + short_, 1, 550, 720);
        Stage.Put(canvas, stage + "hold-line", new SKRect(246 * 1.5f - 20, 700, 246 * 1.5f + 20, 990));
        Stage.Put(canvas, stage + "hold-ring", new SKRect(246 * 1.5f - 70, 960, 246 * 1.5f + 70, 1100));
        // This long tile starts above the screen and ends at 480. The fill below has the same
        // foot, 160 + 320, and the tip sits around the fill's top.
        Tile(canvas, stage + short_, 2, -420, 900);
        Tile(canvas, stage + (fever ? "hold-fill-fever" : "hold-fill"), 2, 160, 320);
        Stage.Put(canvas, stage + "hold-tip", new SKRect(246 * 2.5f - 180, 90, 246 * 2.5f + 180, 250));
        Tile(canvas, stage + "tile-red", 3, 140, 480);
        Tile(canvas, stage + "tile-start", 3, 900, 480);
        Stage.Put(canvas, stage + (fever ? "perfect-line-fever" : "perfect-line"), new SKRect(0, 1270, Width, 1350));
        Stage.Put(canvas, stage + "burst", new SKRect(123 - 200, 1310 - 200, 123 + 200, 1310 + 200), Palette.Gold);
        Stage.Put(canvas, stage + "ring", new SKRect(123 - 128, 1310 - 128, 123 + 128, 1310 + 128), Palette.Cyan);
        Stage.Put(canvas, stage + "sparkle", new SKRect(200, 1180, 264, 1244), Palette.Gold);
        Stage.Put(canvas, stage + "bubble", new SKRect(560, 1500, 640, 1580));
        Stage.Put(canvas, stage + "snow", new SKRect(760, 1500, 808, 1548));
        Stage.Put(canvas, stage + "starfly", new SKRect(300, 1600, 460, 1632));
        Stage.Number(canvas, "score", "1284", Width / 2, 250, 0.62f);
        Stage.Number(canvas, "streak", "x12", Width / 2, 340, 0.62f);
    }

    static void Tile(SKCanvas canvas, string name, int lane, float top, float height) =>
        Stage.Put(canvas, name, new SKRect(lane * 246, top, lane * 246 + 246, top + height));
}
