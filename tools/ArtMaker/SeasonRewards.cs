/*
 * Draws twelve avatars, three ring frames and four medals, and saves them all under one folder.
 * Draw pairs each kind (background and accessory) with an animal from each set, and Avatar layers
 * the background, the face and the accessory. Frame builds a glowing ring and lets Waves, Comets
 * or Points decorate it by drawing one ornament at the top and turning the canvas. The tables tie
 * the parts together: a column of Sets belongs to the entry of Kinds with the same index.
 */
using SkiaSharp;
using Starlume.ArtMaker.Covers;

namespace Starlume.ArtMaker;

/// <summary>What the battle seasons give: avatars of four kinds, in three sets, and the frames and medals of the best ranks.</summary>
static class SeasonRewards
{
    const string Folder = "Battle/season/";

    /// <summary>A frame surrounds a round picture that is 80 wide.</summary>
    const float Side = 104;
    const float Radius = 40;

    static readonly SKColor Dark = SKColor.Parse("#2A1646");
    /// <summary>
    /// Dress receives a height that Avatar chooses, either the eyes or the top of the head. A new
    /// accessory that sits on the eyes must also be named in Avatar's test, or it lands on the
    /// head.
    /// </summary>
    static readonly (string Kind, string Top, string Bottom, Action<Cover> Back, Action<Cover, float> Dress)[] Kinds =
    [
        ("Common", "#9DB4E8", "#33427E", Dots, Headband),
        ("Rare", "#4FC3FF", "#1A2FA8", Stripes, Mask),
        ("Epic", "#E07BFF", "#4A129A", cover => Rays(cover, 12, SKColor.Parse("#FF9AE0")), StarShades),
        ("Legendary", "#FFD45A", "#D2451E", cover => Rays(cover, 16, SKColor.Parse("#FFF3B0")), Crown),
    ];

    // By set and kind: the face, the height of its eyes, the top of its head.
    static readonly (Action<Cover> Face, float Eyes, float Head)[][] Sets =
    [
        [(Faces.Rabbit, 310, 214), (Faces.Fox, 290, 176), (Faces.Panda, 286, 150), (Faces.Cat, 294, 176)],
        [(Faces.Bear, 270, 152), (Faces.Panda, 286, 150), (Faces.Cat, 294, 176), (Faces.Owl, 246, 150)],
        [(Faces.Fox, 290, 176), (Faces.Cat, 294, 176), (Faces.Rabbit, 310, 214), (Faces.Bear, 270, 152)],
    ];

    /// <summary>
    /// The set number in a name starts at 1, so the names run from Common_1 to Legendary_3. Each
    /// row of Sets needs an entry for each kind, since the inner loop indexes it by kind.
    /// </summary>
    public static void Draw()
    {
        for (var set = 0; set < Sets.Length; set++)
        {
            for (var kind = 0; kind < Kinds.Length; kind++)
                Avatar($"{Kinds[kind].Kind}_{set + 1}", Kinds[kind], Sets[set][kind]);
        }

        Frame("frame_wave", Palette.Cyan, Palette.Blue, Waves);
        Frame("frame_comet", Palette.Lilac, Palette.Pink, Comets);
        Frame("frame_crown", SKColor.Parse("#FFF0A0"), Palette.Orange, Points);
        Medal("medal_gold", "#FFF0A0", "#F08A1E", "crown");
        Medal("medal_silver", "#FFFFFF", "#8C9AC8", "crown");
        Medal("medal_bronze", "#FFD0A8", "#B85A30", "crown");
        Medal("medal_star", "#E6C9FF", "#8A3DF0", "star");
    }

    static void Avatar(
        string name, (string, string Top, string Bottom, Action<Cover> Back, Action<Cover, float> Dress) kind,
        (Action<Cover> Face, float Eyes, float Head) animal)
    {
        var top = SKColor.Parse(kind.Top);
        using var cover = new Cover(top, SKColor.Parse(kind.Bottom), top.Mix(SKColors.White, 0.5f), density: 0.5f);
        // The background comes before the canvas is scaled, so it keeps its full size while the
        // face and the accessory shrink together.
        kind.Back(cover);
        // Round pictures cut the corners off.
        cover.Canvas.Translate(256, 276);
        // Together the three calls shrink by 0.86 around (256, 256) and move that point down to
        // 276. The owl's crown has its tip at 150 - 122 = 28, which lands at 276 - 228 * 0.86,
        // about 80, instead of near the top edge.
        cover.Canvas.Scale(0.86f);
        cover.Canvas.Translate(-256, -256);
        animal.Face(cover);
        // Delegates compare by method, so this finds the two accessories that are worn on the
        // eyes. The heights are in the face's own coordinates, because the face and the accessory
        // share one transform.
        kind.Dress(cover, kind.Dress == Mask || kind.Dress == StarShades ? animal.Eyes : animal.Head);
        cover.SaveAs(Folder + name);
    }

    static void Dots(Cover cover) =>
        cover.Around(256, 256, 10, () => cover.Disc(256, 36, 10, SKColors.White.Alpha(0.35f), SKColors.White.Alpha(0.35f)));

    /// <summary>
    /// Nine slanted lines start at x from -300 to 468 and lean 360 to the right. Starting that far
    /// left lets the first one still cross the upper left corner, ending at x = 60.
    /// </summary>
    static void Stripes(Cover cover)
    {
        for (var x = -300; x < 512; x += 96) cover.Stroke($"M{x},540L{x + 360},-30", SKColors.White.Alpha(0.14f), 34);
    }

    /// <summary>
    /// A ray reaches from the middle to y = -110, a distance of 366, which is just beyond the 362
    /// from the middle to a corner of a square 512 wide.
    /// </summary>
    static void Rays(Cover cover, int count, SKColor colour) =>
        cover.Around(256, 256, count, () => cover.Shape("M256,256L226,-110H286Z", colour.Alpha(0.1f), colour.Alpha(0.55f)));

    /// <summary>
    /// The band's ends hang at y + 50 and its middle rises to y + 17, which rounds it over the
    /// forehead. The thin highlight peaks at y + 14.5, slightly above the middle of the band.
    /// </summary>
    static void Headband(Cover cover, float y)
    {
        cover.Stroke($"M134,{y + 50}C190,{y + 6} 322,{y + 6} 378,{y + 50}", Palette.Pink, 34);
        cover.Stroke($"M140,{y + 46}C194,{y + 4} 318,{y + 4} 372,{y + 46}", SKColors.White.Alpha(0.55f), 6);
    }

    /// <summary>
    /// Here y is the line of the eyes. The mask covers the face's own eyes, so new ones are drawn
    /// on top, with coordinates for the left side only.
    /// </summary>
    static void Mask(Cover cover, float y)
    {
        cover.Shape(
            $"M88,{y - 46}C150,{y - 74} 220,{y - 58} 256,{y - 34}C292,{y - 58} 362,{y - 74} 424,{y - 46}C420,{y + 44} 340,{y + 66} 256,{y + 22}C172,{y + 66} 92,{y + 44} 88,{y - 46}Z",
            SKColor.Parse("#3A2BD8"), SKColor.Parse("#160E5A"), 10);
        cover.Mirrored(() =>
        {
            cover.Shape($"M140,{y + 4}C150,{y - 34} 204,{y - 34} 216,{y + 10}C196,{y + 32} 156,{y + 30} 140,{y + 4}Z", SKColors.White,
                SKColor.Parse("#BFEFFF"));
            cover.Disc(184, y + 1, 13, Dark, Dark);
        });
    }

    /// <summary>
    /// The bridge is drawn first so that the lenses hide its ends. The rim is stroked 20 wide and
    /// then filled over, which leaves the outer 10 visible.
    /// </summary>
    static void StarShades(Cover cover, float y)
    {
        cover.Stroke($"M170,{y - 8}H342", Dark, 16);
        cover.Mirrored(() =>
        {
            using var lens = Shapes.Icon("star", 174, y, 152);
            using (var rim = Brush.Fill(Dark).Stroke(20)) cover.Canvas.DrawPath(lens, rim);
            cover.Shape(lens, SKColor.Parse("#FFB0F0"), SKColor.Parse("#5BE8FF"));
            cover.Stroke($"M150,{y - 14}L166,{y - 34}", SKColors.White.Alpha(0.85f), 9);
        });
    }

    /// <summary>
    /// Here y is the top of the head: the band reaches 30 below it and the middle tip 122 above it.
    /// The band starts at the crown's lower edge and is drawn later, to cover that edge.
    /// </summary>
    static void Crown(Cover cover, float y)
    {
        cover.Shape($"M176,{y + 6}L152,{y - 96}L212,{y - 50}L256,{y - 122}L300,{y - 50}L360,{y - 96}L336,{y + 6}Z",
            SKColor.Parse("#FFF6C0"), Palette.Gold, 18);
        cover.Shape($"M176,{y + 6}H336L332,{y + 30}H180Z", SKColor.Parse("#FFE08A"), SKColor.Parse("#E8801E"));
        cover.Disc(256, y - 34, 17, Palette.Pink, Palette.Purple, 6);
        cover.Mirrored(() => cover.Disc(202, y - 22, 11, Palette.Cyan, Palette.Blue, 4));
    }

    /// <summary>
    /// The blurred ring goes under the sharp one as a glow. Ornaments come next and the thin white
    /// line last, so that it stays unbroken across them. The ornaments get the ring's own shader,
    /// which is why their colours match it.
    /// </summary>
    static void Frame(string name, SKColor top, SKColor bottom, Action<SKCanvas, SKShader> ornaments)
    {
        using var picture = new Picture(Side, Side);
        var canvas = picture.Canvas;
        using var ring = Shapes.Circle(Side / 2, Side / 2, Radius + 2.5f);
        using var colours = Brush.Down(picture.Area, top, bottom);
        using (var light = Brush.Fill(colours).Stroke(7).Soft(5)) canvas.DrawPath(ring, light);
        using (var line = Brush.Fill(colours).Stroke(7)) canvas.DrawPath(ring, line);
        ornaments(canvas, colours);
        using (var shine = Brush.Fill(SKColors.White.Alpha(0.6f)).Stroke(1.4f)) canvas.DrawCircle(Side / 2, Side / 2, Radius + 3.5f, shine);
        picture.SaveSmall(Folder + name);
    }

    /// <summary>
    /// Draws at the top, then turns by an equal share of the circle. After the last step the turns
    /// add up to 360 degrees, so the canvas is upright again without a save and restore. A shader
    /// turns with the canvas, so repeated ornaments get equal colours.
    /// </summary>
    static void Around(SKCanvas canvas, int count, Action draw)
    {
        for (var i = 0; i < count; i++)
        {
            draw();
            canvas.RotateDegrees(360f / count, Side / 2, Side / 2);
        }
    }

    /// <summary>
    /// The counter lives outside the lambda so that the heights advance from bar to bar. Thirty-six
    /// bars hold nine whole rounds of the four heights, so the pattern closes without a seam. A
    /// height of 5 ends at y = 2.5, while 1.5 ends at 6, where the line began.
    /// </summary>
    static void Waves(SKCanvas canvas, SKShader colours)
    {
        using var bar = Brush.Fill(colours).Stroke(3.2f);
        var index = 0;
        Around(canvas, 36, () =>
        {
            float[] heights = [2.5f, 5, 3.5f, 1.5f];
            canvas.DrawLine(Side / 2, 6, Side / 2, 6 - heights[index++ % heights.Length] + 1.5f, bar);
        });
    }

    /// <summary>
    /// The white head is drawn after the tail to cover its blunt end. Each comet spans roughly 43
    /// of the 72 degrees between two comets, which keeps them apart.
    /// </summary>
    static void Comets(SKCanvas canvas, SKShader colours)
    {
        using var tail = SKPath.ParseSvgPathData("M52,9C66,4 78,8 86,15C76,11 64,10 53,12Z");
        using var paint = Brush.Fill(colours);
        Around(canvas, 5, () =>
        {
            canvas.DrawPath(tail, paint);
            using var head = Brush.Fill(SKColors.White);
            canvas.DrawCircle(53, 7.5f, 3.4f, head);
        });
    }

    /// <summary>
    /// The base at y = 11 is 41 from the middle, inside the ring's 39 to 46, so the points grow out
    /// of the ring without a gap.
    /// </summary>
    static void Points(SKCanvas canvas, SKShader colours)
    {
        using var point = SKPath.ParseSvgPathData("M44,11L52,1L60,11Z");
        using var paint = Brush.Fill(colours);
        Around(canvas, 12, () => canvas.DrawPath(point, paint));
    }

    /// <summary>
    /// The disc of radius 19 leaves 5 around it for the blurred shadow. The inner disc has the same
    /// colours upside down, which makes the remaining 4.5 look like a raised rim.
    /// </summary>
    static void Medal(string name, string top, string bottom, string icon)
    {
        const float side = 48;
        using var picture = new Picture(side, side);
        var canvas = picture.Canvas;
        using var disc = Shapes.Circle(side / 2, side / 2, 19);
        using (var shadow = Brush.Fill(Palette.Night.Alpha(0.7f)).Soft(5)) canvas.DrawPath(disc, shadow);
        using (var body = Brush.Fill(Brush.Down(disc.Bounds, SKColor.Parse(top), SKColor.Parse(bottom)))) canvas.DrawPath(disc, body);
        using (var face = Brush.Fill(Brush.Down(disc.Bounds, SKColor.Parse(bottom), SKColor.Parse(top)))) canvas.DrawCircle(side / 2,
            side / 2, 14.5f, face);
        using var sign = Shapes.Icon(icon, side / 2, side / 2, 21);
        using (var ink = Brush.Fill(SKColors.White)) canvas.DrawPath(sign, ink);
        picture.SaveSmall(Folder + name);
    }
}
