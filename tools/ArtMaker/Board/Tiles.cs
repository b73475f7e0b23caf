/*
 * Draws the tiles and holds the measures, colours and folder that the rest of the board's pictures
 * share. Draw lists the tiles; Dark and Lit each make a picture, have Glass paint its body, add a
 * mark if one is named, and save it with Glass.Border. A change to Lane or Height therefore also
 * changes the effects, the held tiles and the skins.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Board;

/// <summary>The tiles that are tapped. The colour of the rim tells the kind.</summary>
static class Tiles
{
    public const string Folder = "themes/stagenew/";
    public const float Lane = 246;
    public const float Height = 480;

    /// <summary>
    /// Rim colours run from top to bottom. The first also colours the mark on a dark tile, so their
    /// order matters.
    /// </summary>
    public static readonly SKColor[] Cool = [Palette.Cyan, SKColor.Parse("#4F8DFF"), SKColor.Parse("#7A6BFF")];
    public static readonly SKColor[] Warm = [Palette.Gold, Palette.Pink, Palette.Purple];
    public static readonly SKColor[] Plain = [SKColors.White, SKColors.White, SKColors.White];
    static readonly SKColor[] Big = [SKColor.Parse("#F3C4FF"), Palette.Lilac, Palette.Purple];
    static readonly SKColor[] Danger = [SKColor.Parse("#FF9A8A"), Palette.Red, SKColor.Parse("#D81B60")];
    static readonly SKColor[] Prize = [SKColor.Parse("#FFF0B0"), Palette.Gold, Palette.Orange];

    public static void Draw()
    {
        Dark("tile", Cool);
        Dark("tile-fever", Warm);
        Dark("tile-plain", Plain);
        Dark("tile-red", Danger, tint: SKColor.Parse("#45102A"), mark: "close");
        // The same as the red tile, only without the mark.
        Dark("tile-red-long", Danger, tint: SKColor.Parse("#45102A"));
        Dark("tile-bonus", Prize, tint: SKColor.Parse("#3A2410"));
        Dark("tile-big", Big, width: Lane * 2, height: Height * 1.5f, rim: 6.5f);
        Dark("tile-big-fever", Warm, width: Lane * 2, height: Height * 1.5f, rim: 6.5f);
        // Has the size of the big tile, 492 by 720, and so the same outline; its colours are
        // translucent.
        Lit("tile-big-fill", null, Lane * 2, Height * 1.5f, Palette.Lilac.Alpha(0.75f), Palette.Purple.Alpha(0.75f));
        Lit("tile-start", "play", Lane, Height, SKColor.Parse("#59D9FF"), Palette.Blue);
        Lit("tile-checkpoint", "flag", Lane, Height, Palette.Gold, Palette.Orange);
        Lit("tile-revive", "heart", Lane, Height, Palette.Pink, Palette.Purple);
        Lit("tile-revive-vip", "crown", Lane, Height, SKColor.Parse("#FFDC7A"), SKColor.Parse("#E07A1F"));
        Lit("tile-lose", null, Lane, Height, Palette.Red.Alpha(0.85f), SKColor.Parse("#B0123F").Alpha(0.85f));
    }

    /// <summary>
    /// Without a tint the glass gets the default colour of Glass.Dark; without a mark the middle
    /// stays empty.
    /// </summary>
    static void Dark(string name, SKColor[] colours, float width = Lane, float height = Height, float rim = 4.5f, SKColor? tint = null,
        string? mark = null)
    {
        using var picture = new Picture(width, height);
        Glass.Dark(picture, colours, rim, tint);
        if (mark != null) Mark(picture, mark, colours[0]);
        picture.Save(Folder + name, Glass.Border, stands: true);
    }

    /// <summary>
    /// The colours fill the whole body from top to bottom, so the mark is white instead of taking
    /// one of them.
    /// </summary>
    static void Lit(string name, string? mark, float width, float height, params SKColor[] colours)
    {
        using var picture = new Picture(width, height);
        Glass.Lit(picture, colours);
        if (mark != null) Mark(picture, mark, SKColors.White);
        picture.Save(Folder + name, Glass.Border, stands: true);
    }

    /// <summary>
    /// Centred by the picture's own middle, so it fits any tile size; the glow goes first, to lie
    /// behind the sharp icon.
    /// </summary>
    static void Mark(Picture picture, string icon, SKColor colour)
    {
        using var path = Shapes.Icon(icon, picture.Middle.X, picture.Middle.Y, 96);
        using var glow = Brush.Fill(colour.Alpha(0.6f)).Soft(22);
        picture.Canvas.DrawPath(path, glow);
        using var paint = Brush.Fill(colour);
        picture.Canvas.DrawPath(path, paint);
    }
}
