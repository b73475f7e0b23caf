using SkiaSharp;
using Starlume.ArtMaker.Board;
using static Starlume.ArtMaker.Themes.Painting;

namespace Starlume.ArtMaker.Themes;

/// <summary>A piece that moves over a scene, drawn around its middle. With a "#" in its name there is one for each mood.</summary>
sealed record Piece(string Name, float Width, float Height, Action<Painting> Draw)
{
    /// <summary>Its pivot is the middle of its lower edge.</summary>
    public bool Stands { get; init; }
}

/// <summary>One theme's pictures: its bundle's backdrops, tiles, lines and pieces, and its preview for the shop.</summary>
/// <param name="Emblem">An icon's name, or an outline 100 wide around 0, 0. It marks the tiles and floats in the air.</param>
/// <param name="Rim">The tiles' rim from top to bottom. Never red, which marks the tiles to avoid.</param>
/// <param name="Moods">Calm, warm, cool and intense, each as <see cref="Mood.Parse"/> reads it.</param>
sealed record ThemeArt(string Id, Action<Painting> Scene, string Emblem, string Rim, string[] Moods)
{
    static readonly string[] MoodNames = ["calm", "warm", "cool", "intense"];
    static readonly SKRect Whole = new(-800, 0, 800, 900);

    /// <summary>The performer, drawn in the scene's coordinates within 170 of x = 0 and from y = 290 to 650.</summary>
    public Action<Painting>? Figure { get; init; }

    /// <summary>Transparent layers over the scene, one for each phase.</summary>
    public (int Count, Action<Painting, int> Draw)? Layers { get; init; }
    public Piece[] Pieces { get; init; } = [];

    /// <summary>False where the skin of the held tile brings a line of its own.</summary>
    public bool HasHoldLine { get; init; } = true;

    /// <summary>False for an older theme that cuts its long tiles into pieces.</summary>
    public bool HasLongTile { get; init; } = true;

    string Folder { get; init; } = $"../Bundles/themes/{Id.ToLowerInvariant()}/";

    public static void Paint(string name, SKRect area, float density, Mood mood, Action<Painting> draw, int quality = 92)
    {
        var picture = new Picture(area.Width, area.Height, density);
        using var painting = new Painting(picture, mood);
        picture.Canvas.Translate(-area.Left, -area.Top);
        draw(painting);
        picture.SaveSmall(name, quality: quality);
    }

    public static void Preview(string id, Mood mood, Action<Painting> draw) =>
        Paint("Sprites/theme_icon/" + id, new SKRect(-300, 220, 300, 820), 256f / 600, mood, draw);

    public void Draw()
    {
        var moods = Moods.Select(Mood.Parse).ToArray();
        foreach (var mood in moods)
        {
            Paint(Folder + "mood-" + MoodNames[mood.Index], Whole, 1, mood, Scene, quality: 90);
            if (Figure != null) Paint(Folder + "figure-" + mood.Index, new SKRect(-170, 290, 170, 650), 2, mood, Figure, quality: 85);
            foreach (var piece in Pieces.Where(piece => mood.Index == 0 || piece.Name.Contains('#')))
            {
                var area = SKRect.Create(-piece.Width / 2, -piece.Height / 2, piece.Width, piece.Height);
                var name = Folder + piece.Name.Replace("#", $"{mood.Index}");
                Paint(name, area, area.Width * area.Height > 90_000 ? 1 : 2, mood, piece.Draw);
                if (piece.Stands) SpriteNotes.Add(name, 0, 0, stands: true);
            }
        }

        for (var phase = 0; phase < Layers?.Count; phase++)
            Paint(Folder + "layer-" + phase, Whole, 1, moods[0], p => Layers.Value.Draw(p, phase));
        Paint(Folder + "mote", new SKRect(-64, -64, 64, 64), 0.75f, moods[0], p => Mark(p.Canvas, 0, 0, 100, White));
        Paint(Folder + "fever", Whole, 0.25f, moods[3], Fever);
        Preview(Id, moods[0], p =>
        {
            Scene(p);
            Layers?.Draw(p, 1);
            Figure?.Invoke(p);
        });
        DrawBoard([.. Rim.Split(' ').Select(SKColor.Parse)]);
    }

    /// <summary>A theme of the older play engine: a small picture for each phase, its pieces and two tiles.</summary>
    public void DrawOlder()
    {
        var older = this with { Folder = $"ThemesActionPhase/{Id}/" };
        var moods = Moods.Select(Mood.Parse).ToArray();
        foreach (var mood in moods) Paint($"{older.Folder}scene-{mood.Index}", Whole, 0.8f, mood, Scene, quality: 80);
        // So small a picture looks blurred on the screen.
        Paint(older.Folder + "blur", Whole, 0.05f, moods[0], Scene);
        foreach (var piece in Pieces)
            Paint(older.Folder + piece.Name, SKRect.Create(-piece.Width / 2, -piece.Height / 2, piece.Width, piece.Height), 1, moods[0],
                piece.Draw);
        SKColor[] rim = [.. Rim.Split(' ').Select(SKColor.Parse)];
        older.Tile("tile", rim, marked: true);
        if (HasLongTile) older.Tile("tile-long", rim, marked: false);
    }

    // Added to the scene: light from the lower edge and both sides, least where the score and the coming tiles are.
    static void Fever(Painting p)
    {
        p.Canvas.Clear(SKColors.Black);
        p.Rays(0, 980, 30, 950, Palette.Gold.Alpha(0.3f));
        p.Canvas.Halo(0, 980, 480, Palette.Orange.Alpha(0.5f));
        p.Both(() => p.Canvas.Halo(620, 420, 560, p.Accent.Alpha(0.4f)));
    }

    void Mark(SKCanvas canvas, float x, float y, float size, SKColor colour)
    {
        using var path = char.IsUpper(Emblem[0]) ? SKPath.ParseSvgPathData(Emblem) : Shapes.Icon(Emblem, 0, 0, 110);
        path.Transform(SKMatrix.CreateScaleTranslation(size / 100, size / 100, x, y));
        using var paint = Brush.Fill(colour);
        canvas.DrawPath(path, paint);
    }

    void DrawBoard(SKColor[] rim)
    {
        SKColor[] hot = [C("#FFF0B0"), Palette.Gold, rim[^1]];
        Tile("tile", rim, marked: true);
        Tile("tile-fever", hot, marked: true);
        Tile("tile-long", rim, marked: false);
        Tile("tile-long-fever", hot, marked: false);
        Part("slide", Tiles.Lane, Tiles.Lane, picture => Glass.Dark(picture, rim, tint: Tint(rim)), Glass.Border);
        Part("hold-fill", Tiles.Lane, Tiles.Height, picture => LongTiles.Fill(picture, rim[0], rim[^1]), Glass.Border, stands: true,
            density: 1);
        Part("hold-ring", 140, 140, picture => LongTiles.Ring(picture, rim[0]));
        if (HasHoldLine) Part("hold-line", 40, 320, picture => LongTiles.Line(picture, rim[0]), 12, upright: true, stands: true);
        Part("perfect-line", Tiles.Lane * 4, 80, picture => Effects.PerfectLine(picture, rim[^1]), density: 1);
    }

    static SKColor Tint(SKColor[] rim) => C("#120C2E").Mix(rim[^1], 0.14f);

    void Tile(string name, SKColor[] rim, bool marked) => Part(name, Tiles.Lane, Tiles.Height, picture =>
    {
        Glass.Dark(picture, rim, 5.5f, Tint(rim));
        if (marked) Mark(picture.Canvas, picture.Middle.X, picture.Middle.Y, 84, rim[0].Alpha(0.4f));
    }, Glass.Border, stands: true);

    void Part(string name, float width, float height, Action<Picture> draw,
        float border = 0, bool upright = false, bool stands = false, float density = 2)
    {
        using var picture = new Picture(width, height, density);
        draw(picture);
        picture.SaveSmall(Folder + name, border, upright, stands);
    }
}
