/*
 * Renders the earned items as small pictures under emblems/. Draw lists them all: Jewel lights and
 * colours a named icon, Unlit makes the pale version, and Coin and Diamond build shapes that need
 * more than one icon. Jewel and Coin finish with Polish, which adds the light and shade at the
 * edge. Each picture is made, painted from back to front, saved and disposed within one call, so
 * the order in Draw is free.
 */
using SkiaSharp;

namespace Starlume.ArtMaker;

/// <summary>
/// The things a player earns, as small jewels: stars, crowns, coins, diamonds and the like, each also unlit where a screen counts
/// them.
/// </summary>
static class Emblems
{
    /// <summary>
    /// Side of each square picture. Icons are 76 across, which leaves 10 on each side for the glow;
    /// Coin and Diamond use fixed coordinates that also rely on 96.
    /// </summary>
    const float Size = 96;

    public static void Draw()
    {
        Jewel("star", "star", SKColor.Parse("#FFE58A"), SKColor.Parse("#FFA92E"), Palette.Gold);
        Jewel("crown", "crown", SKColor.Parse("#E6C9FF"), SKColor.Parse("#9A4DFF"), Palette.Lilac);
        Jewel("heart", "heart", SKColor.Parse("#FF9AC0"), SKColor.Parse("#F0246E"), Palette.Pink);
        Jewel("shield", "shield", SKColor.Parse("#9AF0FF"), SKColor.Parse("#2F7BFF"), Palette.Cyan);
        Jewel("bolt", "bolt", SKColor.Parse("#FFF0A0"), SKColor.Parse("#FF8A3D"), Palette.Gold);
        Jewel("key", "key", SKColor.Parse("#FFE9A8"), SKColor.Parse("#E88A2A"), Palette.Gold);
        Jewel("gift", "gift", SKColor.Parse("#FF9AC8"), SKColor.Parse("#A43BFF"), Palette.Pink);
        Jewel("trophy", "trophy", SKColor.Parse("#FFEBA0"), SKColor.Parse("#FF9A2E"), Palette.Gold);
        Jewel("flag", "flag", SKColor.Parse("#9BF5C8"), SKColor.Parse("#1FA88A"), Palette.Green);
        Jewel("chest", "chest", SKColor.Parse("#FFE9A8"), SKColor.Parse("#E88A2A"), Palette.Gold);
        // The chests of a season, below the golden one.
        Jewel("chest-violet", "chest", SKColor.Parse("#E6C9FF"), SKColor.Parse("#9A4DFF"), Palette.Lilac);
        Jewel("chest-blue", "chest", SKColor.Parse("#9AF0FF"), SKColor.Parse("#2F7BFF"), Palette.Cyan);
        Jewel("chest-green", "chest", SKColor.Parse("#9BF5C8"), SKColor.Parse("#1FA88A"), Palette.Green);
        Jewel("song", "music", SKColor.Parse("#FFB8DC"), SKColor.Parse("#FF5C9E"), Palette.Pink);
        Jewel("shard", "sparkle", SKColor.Parse("#C8F6FF"), SKColor.Parse("#A43BFF"), Palette.Pink);
        Coin();
        Diamond();
        // Unlit names its file after the icon, so "star-off" pairs with "star" only because that
        // jewel's name and icon are the same.
        Unlit("star");
        Unlit("crown");
        Unlit("flag");
    }

    /// <summary>
    /// The name decides the file and the icon the shape, which lets several chests share one
    /// outline in different colours.
    /// </summary>
    static void Jewel(string name, string icon, SKColor top, SKColor bottom, SKColor glow)
    {
        using var picture = new Picture(Size, Size);
        using var path = Shapes.Icon(icon, Size / 2, Size / 2, 76);
        // The blurred glow must come before the body, which covers all of it but the halo outside
        // the outline.
        using (var light = Brush.Fill(glow.Alpha(0.7f)).Soft(12))
            picture.Canvas.DrawPath(path, light);
        using (var body = Brush.Fill(Brush.Down(path.Bounds, top, bottom)))
            picture.Canvas.DrawPath(path, body);
        Polish(picture, path, bottom);
        picture.Save("emblems/" + name);
    }

    // Light from above on the edge, shade below: small, but it makes a flat sign a thing.
    static void Polish(Picture picture, SKPath path, SKColor dark)
    {
        var canvas = picture.Canvas;
        canvas.Save();
        // The clip keeps both blurred strokes inside the shape, so the outer edge stays sharp.
        canvas.ClipPath(path, antialias: true);
        using (var shade = Brush.Fill(dark.Mix(Palette.Night, 0.15f).Alpha(0.5f)).Stroke(7).Soft(5))
        {
            // Raising the outline by 2.5 pulls its lower edge into the clip and pushes the upper
            // one out, so the shade gathers at the bottom.
            canvas.Translate(0, -2.5f);
            canvas.DrawPath(path, shade);
        }

        using (var shine = Brush.Fill(SKColors.White).Stroke(3).Soft(1.5f))
        {
            // Translations add up: -2.5 + 4 leaves the outline 1.5 below its true place, which
            // brings the upper edge inside for the shine.
            canvas.Translate(0, 4);
            // The white fades out towards the bottom, so the lower edges inside the shape get no
            // shine.
            using var upper = Brush.Down(path.Bounds, SKColors.White, SKColors.White.Alpha(0.1f), SKColors.White.Alpha(0));
            shine.Shader = upper;
            canvas.DrawPath(path, shine);
        }

        // Undoes the clip and both shifts together, so the caller's canvas is as it was.
        canvas.Restore();
    }

    static void Unlit(string icon)
    {
        using var picture = new Picture(Size, Size);
        using var path = Shapes.Icon(icon, Size / 2, Size / 2, 76);
        using (var body = Brush.Fill(SKColors.White.Alpha(0.16f)))
            picture.Canvas.DrawPath(path, body);
        // Half of this stroke lies over the body, where the two layers add up to about 0.33
        // opacity; the outer half stays at 0.2.
        using var rim = Brush.Fill(SKColors.White.Alpha(0.2f)).Stroke(2);
        picture.Canvas.DrawPath(path, rim);
        picture.Save($"emblems/{icon}-off");
    }

    static void Coin()
    {
        using var picture = new Picture(Size, Size);
        using var disc = Shapes.Circle(48, 48, 34);
        using (var light = Brush.Fill(Palette.Gold.Alpha(0.7f)).Soft(12))
            picture.Canvas.DrawPath(disc, light);
        using (var rim = Brush.Fill(Brush.Down(disc.Bounds, SKColor.Parse("#FFF0B0"), SKColor.Parse("#F08A1E"))))
            picture.Canvas.DrawPath(disc, rim);
        // The face is lighter at the bottom, the reverse of the rim, which makes it look sunken.
        // Radius 26 inside 34 leaves a rim of 8.
        using (var face = Brush.Fill(Brush.Down(disc.Bounds, SKColor.Parse("#F8A832"), SKColor.Parse("#FFD566"))))
            picture.Canvas.DrawCircle(48, 48, 26, face);
        using var note = Shapes.Icon("note", 46, 48, 36);
        using (var sign = Brush.Fill(SKColor.Parse("#FFF6D0")))
            picture.Canvas.DrawPath(note, sign);
        // Polish gets the disc and not the note, so the light follows the coin's edge.
        Polish(picture, disc, SKColor.Parse("#C8641E"));
        picture.Save("emblems/coin");
    }

    static void Diamond()
    {
        using var picture = new Picture(Size, Size);
        var canvas = picture.Canvas;
        // The facets below fill this outline exactly and share its corners, so a moved point has
        // to be changed in both.
        using var outline = SKPath.ParseSvgPathData("M28,20H68L86,42L48,82L10,42Z");
        using (var light = Brush.Fill(Palette.Cyan.Alpha(0.75f)).Soft(12))
            canvas.DrawPath(outline, light);
        foreach (var (facet, colour) in new[]
                 {
                     ("M28,20L10,42H32Z", "#7BEAFF"), ("M28,20H48L32,42Z", "#C8F8FF"), ("M48,20L32,42H64Z", "#8FF0FF"),
                     ("M48,20H68L64,42Z", "#E4FCFF"), ("M68,20L86,42H64Z", "#5BD0FF"),
                     ("M10,42H32L48,82Z", "#2F9BFF"), ("M32,42H64L48,82Z", "#5BC8FF"), ("M64,42H86L48,82Z", "#2F6BFF"),
                 })
        {
            using var path = SKPath.ParseSvgPathData(facet);
            using var paint = Brush.Fill(SKColor.Parse(colour));
            canvas.DrawPath(path, paint);
            // A thin stroke in the facet's own colour closes the hairline that smoothed edges
            // leave between neighbours.
            using var seam = Brush.Fill(SKColor.Parse(colour)).Stroke(0.8f);
            canvas.DrawPath(path, seam);
        }

        // Drawn after the facets, whose strokes spill slightly over the outline.
        using var rim = Brush.Fill(SKColors.White.Alpha(0.6f)).Stroke(1.5f);
        canvas.DrawPath(outline, rim);
        picture.Save("emblems/diamond");
    }
}
