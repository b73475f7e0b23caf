/*
 * Paints the body of a tile into a picture that the caller has made and will save. Dark and Lit
 * both work from the outside in: a glow around the outline, the body, light along the inside of
 * the edge, and the rim last. Edge and Outline give the shape they share, which other drawing code
 * also uses to match it.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Board;

/// <summary>
/// How a tile is made: near-black glass with a bright rim, or lit from within. Its picture is as large as its lane's share.
/// </summary>
static class Glass
{
    /// <summary>
    /// Room around the glass for its glow: in a picture 246 wide the glass runs from 9 to 237.
    /// </summary>
    const float Margin = 9;
    const float Radius = 30;
    static readonly SKColor Black = SKColor.Parse("#07051A");

    /// <summary>What lies inside this border may be stretched.</summary>
    public const float Border = 60;

    public static SKRect Edge(Picture picture, float inset = 0)
    {
        var edge = picture.Area;
        edge.Inflate(-Margin - inset, -Margin - inset);
        return edge;
    }

    /// <summary>
    /// The corner radius shrinks with the inset, so inner outlines keep an even distance from the
    /// edge. The inset must stay below 30.
    /// </summary>
    public static SKPath Outline(Picture picture, float inset = 0) => Shapes.Rounded(Edge(picture, inset), Radius - inset);

    public static void Dark(Picture picture, SKColor[] rim, float width = 4.5f, SKColor? tint = null)
    {
        var canvas = picture.Canvas;
        var edge = Edge(picture);
        using var outline = Outline(picture);
        using var light = Brush.Down(edge, rim);
        var glass = tint ?? SKColor.Parse("#1B1442");

        using (var glow = Brush.Fill(light).Stroke(width * 1.6f).Soft(Margin * 0.8f))
            canvas.DrawPath(outline, glow);
        using (var body = Brush.Fill(Brush.Down(edge, glass, glass.Mix(Black, 0.75f), Black)))
            canvas.DrawPath(outline, body);
        InnerLight(canvas, outline, light, width * 3, 0.5f);
        Rim(picture, light, width);
    }

    public static void Lit(Picture picture, params SKColor[] colours)
    {
        var canvas = picture.Canvas;
        var edge = Edge(picture);
        using var outline = Outline(picture);
        using var light = Brush.Down(edge, colours);
        using (var glow = Brush.Fill(light).Stroke(7).Soft(Margin * 0.8f))
            canvas.DrawPath(outline, glow);
        // Drawn over the glow, so with translucent colours the glow's inner half shines through.
        using (var body = Brush.Fill(light))
            canvas.DrawPath(outline, body);
        InnerLight(canvas, outline, SKShader.CreateColor(SKColors.White), 16, 0.55f);
        using var rim = Brush.Down(edge, SKColors.White.Alpha(0.95f), SKColors.White.Alpha(0.45f), SKColors.White.Alpha(0.8f));
        Rim(picture, rim, 3);
    }

    static void InnerLight(SKCanvas canvas, SKPath outline, SKShader light, float width, float strength)
    {
        canvas.Save();
        // The stroke lies astride the outline; the clip keeps only its inner half.
        canvas.ClipPath(outline, antialias: true);
        using var inner = Brush.Fill(light).Stroke(width).Soft(26);
        // With a shader set, only the alpha of this colour counts: it dims the light to the given
        // strength.
        inner.Color = SKColors.White.Alpha(strength);
        canvas.DrawPath(outline, inner);
        canvas.Restore();
    }

    static void Rim(Picture picture, SKShader light, float width)
    {
        // Half the width inwards puts the rim's outer side right on the outline: a rim of 4.5
        // covers 9 to 13.5.
        using var line = Outline(picture, width / 2);
        using (var paint = Brush.Fill(light).Stroke(width))
            picture.Canvas.DrawPath(line, paint);
        // Both ends catch light: so the rim reads as one piece at full speed.
        using var shine =
            Brush.Fill(Brush.Down(Edge(picture), SKColors.White.Alpha(0.8f), SKColors.White.Alpha(0.1f), SKColors.White.Alpha(0.5f)));
        picture.Canvas.DrawPath(line, shine.Stroke(width * 0.4f));
    }
}
