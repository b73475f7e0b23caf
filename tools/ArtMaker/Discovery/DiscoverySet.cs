/*
 * Renders the discovery pictures: Draw walks the table of scenes and then the sitters of
 * Portraits, and hands each to Save, which makes a cover, lets the motif paint on it and writes it
 * under covers/. The motifs are stored as delegates, so nothing is painted until Save calls them.
 * Strokes adds the drawing helpers that the motifs use, turning colour text into SKColor.
 */
using SkiaSharp;
using Starlume.ArtMaker.Covers;

namespace Starlume.ArtMaker.Discovery;

/// <summary>The pictures of albums, genres and artists. Each is only as large as the game shows it.</summary>
static class DiscoverySet
{
    static readonly (string Name, string Top, string Bottom, string Light, Action<Cover> Motif)[] Scenes =
    [
        ("album_dance", "#C83BE8", "#240C68", "#FF9AD8", Albums.MirrorBall),
        ("album_drama", "#5A1E7A", "#14082E", "#B05AC8", Albums.Stage),
        ("album_fast", "#FFB03A", "#D0285E", "#FFE8A0", Albums.Comet),
        ("album_night", "#3A4AC8", "#100C3E", "#8A9AF0", Albums.SleepingMoon),
        ("album_campfire", "#1E5A8A", "#0C1A3A", "#3A9AA8", Albums.Campfire),
        ("album_plugged", "#2AD8C0", "#1A2A8A", "#B0FFE8", Albums.Amplifier),

        ("style_pop", "#FF7AC0", "#8A2BE0", "#FFD8F0", Genres.Microphone),
        ("style_rock", "#FF6A4A", "#5A1058", "#FFC088", Genres.ElectricGuitar),
        ("style_electronica", "#6A2BE0", "#140A48", "#FF5CC8", Genres.GridSun),
        ("style_dance", "#3AD8F0", "#2A34D0", "#D0F8FF", Genres.Loudspeaker),
        ("style_lo-fi", "#FFB09A", "#7A4AC8", "#FFE8D0", Genres.Cassette),
        ("style_cinematic", "#FFC85A", "#B0342E", "#FFF0C0", Genres.Clapperboard),
        ("style_classical", "#9A7AF0", "#2A1680", "#E0C8FF", Genres.Lyre),
        ("style_folk", "#8AE08A", "#127068", "#F0FFC8", Genres.Guitar),
    ];

    public static void Draw()
    {
        // The start of the name chooses the density, so an album scene must keep its "album"
        // prefix or it drops to 0.5.
        foreach (var (name, top, bottom, light, motif) in Scenes)
            Save(name, top, bottom, SKColor.Parse(light), name.StartsWith("album") ? 0.875f : 0.5f, motif);
        // A sitter has no light of its own: it is the top colour mixed half with white.
        foreach (var sitter in Portraits.All)
            Save("artist_" + sitter.Name, sitter.Top, sitter.Bottom, SKColor.Parse(sitter.Top).Mix(SKColors.White, 0.5f), 0.5f,
                sitter.Draw);
    }

    static void Save(string name, string top, string bottom, SKColor light, float density, Action<Cover> motif)
    {
        // The cover is disposed even if the motif throws, and in that case no picture is written.
        using var cover = new Cover(SKColor.Parse(top), SKColor.Parse(bottom), light, density);
        motif(cover);
        cover.SaveAs("covers/" + name);
    }
}

/// <summary>Short forms for motifs whose colours are written as text.</summary>
static class Strokes
{
    /// <summary>
    /// Without a bottom colour the shape is flat, as top serves for both ends. Colours of eight
    /// digits carry alpha first, so "#80FFE0A0" is about half opaque.
    /// </summary>
    public static void Fill(this Cover cover, string svg, string top, string? bottom = null, float glow = 0) =>
        cover.Shape(svg, SKColor.Parse(top), SKColor.Parse(bottom ?? top), glow);

    public static void Line(this Cover cover, string svg, string colour, float width, float glow = 0) =>
        cover.Stroke(svg, SKColor.Parse(colour), width, glow);

    public static void Dot(this Cover cover, float x, float y, float radius, string top, string? bottom = null, float glow = 0) =>
        cover.Disc(x, y, radius, SKColor.Parse(top), SKColor.Parse(bottom ?? top), glow);

    public static void Ring(this Cover cover, float x, float y, float radius, string colour, float width)
    {
        using var paint = Brush.Fill(SKColor.Parse(colour)).Stroke(width);
        cover.Canvas.DrawCircle(x, y, radius, paint);
    }

    public static void Box(this Cover cover, SKRect area, float radius, string top, string? bottom = null, float glow = 0)
    {
        using var path = Shapes.Rounded(area, radius);
        cover.Shape(path, SKColor.Parse(top), SKColor.Parse(bottom ?? top), glow);
    }

    /// <summary>
    /// One pass about 256,256, the middle of the square that the motifs are drawn in.
    /// </summary>
    public static void Turned(this Cover cover, float degrees, Action draw) => cover.Around(256, 256, 1, draw, degrees);

    /// <summary>
    /// Takes over the clip and disposes it, so pass a fresh path on each call. Restore lifts the
    /// clip again for whatever is drawn next.
    /// </summary>
    public static void Within(this Cover cover, SKPath clip, Action draw)
    {
        using (clip)
        {
            cover.Canvas.Save();
            cover.Canvas.ClipPath(clip, antialias: true);
            draw();
            cover.Canvas.Restore();
        }
    }
}
