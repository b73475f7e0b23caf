/*
 * Paints the listed themes for the older engine, then three tiles that are saved in slices. Draw
 * is the way in: each ThemeArt in All paints its own scenes, pieces and tiles, and Cut then slices
 * the extra ones. Scenes and pieces are delegates that run only while a theme is drawn. A scene
 * draws in the 1600 x 900 space with x = 0 in the middle, a piece around 0, 0 within its own width
 * and height.
 */
using SkiaSharp;
using Starlume.ArtMaker.Board;
using static Starlume.ArtMaker.Themes.Painting;

namespace Starlume.ArtMaker.Themes;

/// <summary>
/// The backdrops and notes of the older play engine. They come with the game, so there is one small picture for each phase.
/// </summary>
static class OlderSet
{
    const string Leaf = "M-40,44C-52,-20 -10,-46 44,-44C48,10 22,46 -30,38L16,-16Z";
    /// <summary>
    /// The inner triangle runs the opposite way round to the outer one, so the fill leaves it open
    /// as a hole. The capital M at the start also matters: ThemeArt.Mark takes an emblem for an
    /// outline, not an icon's name, when its first letter is upper case.
    /// </summary>
    const string Triangle = "M0,44L-48,-38H48ZM0,20L27,-26H-27Z";
    const string Dusk = "#2A0F45 #8A2A62 #F0805A #FFD88A #FF7AA8";
    const string Night = "#081238 #17408A #3A9AC8 #CFF4FF #6BE8FF";
    const string Violet = "#120C3E #3F2A96 #9A62D8 #FFE6C0 #FF7AC0";

    /// <summary>
    /// Must stay above All: static fields are set in the order they are written, so further down it
    /// would still be null when All takes it.
    /// </summary>
    static readonly Piece Birds = new("birds", 120, 40, Props.Birds);

    /// <summary>
    /// Each mood string gives one scene picture, so POPULAR gets scene-0 to scene-2, while pieces
    /// and the blurred copy use the first mood alone. A string needs five colours, because
    /// Mood.Parse reads indexes 0 to 4.
    /// </summary>
    static readonly ThemeArt[] All =
    [
        new("BLUESKY", Landscapes.Reef, "sun", "#FFFFFF #8AE8FF #38A8FF", ["#0A3A6A #1070A8 #1AA8B8 #D0FFF8 #FF7AB0"])
        {
            Pieces =
                [Birds, new("wave", 220, 50, p => p.Stroke("M-100,0A100,16 0 0 0 100,0M-64,-4A64,9 0 0 0 64,-4", White.Alpha(0.7f), 3))],
        },
        new("VALLEY", Landscapes.Valley, Leaf, "#F8ECFF #B8F0A0 #5AC88A", ["#28287A #7A62C0 #FFB8A8 #FFF0C8 #FF6A8A"])
        {
            Pieces = [Birds, new("leaf", 100, 100, p => p.Flat(Leaf, White))],
        },
        new("SUMMER", Landscapes.Beach, "sun", "#FFFBD0 #FFD06A #FF9A5A", [Dusk])
        {
            Pieces = [Birds, new("ball", 60, 60, Props.Ball), new("cloud", 240, 150, p => p.Cloud(0, 14, 1, White, C("#FFD8E4")))],
        },
        new("ROCKCONCERT", Venues.RockArena, "bolt", "#FFFFFF #FFC890 #FF8A5A", ["#14081A #4A1430 #B03A30 #FFC060 #FF5A4A"])
        {
            Pieces =
            [
                new("flame", 110, 140, p => p.Flame(0, 50, 1)),
                new("bar", 26, 12, p => p.Box(-12, -5, 24, 10, C("#FFF0B0"), Palette.Orange, 3)),
                new("note", 48, 48, p => p.Stroke("M-2,12V-18Q2,-8 12,-6M-2,12a6,5 0 1 1 -1,-3Z", Palette.Gold, 5)),
                .. Enumerable.Range(0, 2).Select(pose => new Piece($"crowd-{pose}", 700, 130, p =>
                {
                    // Every Painting starts from the same random seed, so both poses would come
                    // out alike. Pose 1 throws one number away first, which shifts all the later
                    // ones and gives other heights, leans and arms.
                    for (var skip = 0; skip < pose; skip++) p.Any(0, 1);
                    p.Crowd(20, 300, C("#14081A"));
                })),
            ],
        },
        new("WORLDCUP", Stadium, "trophy", "#FFFFFF #9AF0A8 #38C86A", ["#062038 #0F5A68 #2AA06A #F0FFD0 #FFD06A"])
        {
            Pieces = [new("football", 120, 120, Football),
                new("cloud", 240, 150, p => p.Cloud(0, 14, 1, White.Alpha(0.7f), C("#B8E0D0").Alpha(0.5f)))],
        },
        new("INDEPENDENCEDAY", Dreamlands.City, "star", "#FFFFFF #9AD0FF #FF8AA8", ["#0A0A32 #2A2488 #8A48C0 #FFE0A0 #43E0FF"])
        {
            Pieces = [new("airship", 190, 90, Props.Airship), new("firework", 180, 180, Props.Firework)],
            HasLongTile = false,
        },
        new("POPULAR", Landscapes.Starlight, "star", "#FFF4D8 #FFC8F0 #C08BFF", [Violet, Dusk, Night]),
        new("POPULAR_FADED", Dreamlands.Grid, Triangle, "#FFFFFF #6BF0FF #8A6BFF", [Night, Violet, Dusk]),
    ];

    public static void Draw()
    {
        // Themes are painted at the same time, so scenes must not share changing state, and each
        // Id must differ because it names the output folder.
        Parallel.ForEach(All, theme => theme.DrawOlder());
        SKColor[] rim = [C("#FFFFFF"), C("#9AD0FF"), C("#FF8AA8")];
        Cut("ThemesActionPhase/INDEPENDENCEDAY/note", picture => Glass.Dark(picture, rim, 5.5f, C("#1A1440")));
        Cut("ThemesActionPhase/INDEPENDENCEDAY/held", picture => LongTiles.Fill(picture, rim[1], rim[2]));
        Cut("OlderEngine/marker", picture => Glass.Lit(picture, [Palette.Red.Alpha(0.85f), C("#B0123F").Alpha(0.85f)]));
    }

    /// <summary>Cuts a tile into its two ends and the middle, which is stretched on the board.</summary>
    static void Cut(string name, Action<Picture> draw)
    {
        const float end = 90;
        using var whole = new Picture(Tiles.Lane, Tiles.Height, 1);
        draw(whole);
        using var image = whole.Snapshot();
        // The slices meet without overlap: rows 0 to 90, 90 to Height - 90, and the last 90.
        // Tiles.Height must therefore stay above 180, or nothing is left for the body.
        foreach (var (part, top, height) in new[] { ("high", 0, end), ("body", end, Tiles.Height - 2 * end), ("low", Tiles.Height - end, end) })
        {
            using var picture = new Picture(Tiles.Lane, height, 1);
            picture.Canvas.DrawImage(image, 0, -top, new SKSamplingOptions(SKFilterMode.Linear));
            picture.SaveSmall($"{name}-{part}", stands: true);
        }
    }

    static void Stadium(Painting p)
    {
        p.Sky(560);
        p.Night(60, 240);
        p.Both(() =>
        {
            p.Stroke("M470,560V170", p.Land(0.6f), 14);
            p.Box(400, 120, 140, 70, White, p.Light, 8, 30);
            p.Beam(470, 160, 38, 700, 190, p.Light.Alpha(0.3f));
        });
        for (var row = 0; row < 7; row++)
        {
            // Each band reaches down to y = 900 and the next one paints over its lower part, so
            // rows must go from back to front with their seats drawn in between.
            p.Shape($"M-800,{400 + row * 26}Q0,{470 + row * 22} 800,{400 + row * 26}V900H-800Z", p.Land(0.1f + row * 0.07f), p.Land(0.4f));
            for (var seat = -46; seat <= 46; seat++)
            {
                var x = seat * 17 + p.Any(-3, 3);
                // Follows the band's curved edge, 12 lower. The curve dips by half its control
                // point's offset, (70 - 4 * row) / 2 = 35 - 2 * row, and 640000 is 800 squared, so
                // the dip fades to zero at the sides. In row 0 the middle seat lies at 447, the
                // edge at 435.
                p.Dot(x, 412 + row * 26 + (1 - x * x / 640000) * (35 - row * 2), 5,
                    (seat + row) % 5 == 0 ? p.Accent.Alpha(0.8f) : p.Light.Alpha(p.Any(0.2f, 0.5f)));
            }
        }

        p.Box(-800, 600, 1600, 300, p.Lit("#4AD07A", 0.3f), p.Lit("#1A8A4A", 0.4f));
        for (var stripe = -4; stripe <= 4; stripe += 2) p.Flat($"M{stripe * 80},600h80L{(stripe + 1) * 210},900h-210Z", White.Alpha(0.07f));
        p.Stroke("M-800,602H800M-330,602L-470,760H470L330,602", White.Alpha(0.75f), 5);
        p.Oval(0, 762, 150, 36, White.Alpha(0.12f), White.Alpha(0.04f));
        p.Stroke("M-150,602V470H150V602", White, 9, 8);
        for (var net = -5; net <= 5; net++) p.Stroke($"M{net * 28},474V600", White.Alpha(0.25f), 2);
        for (var net = 1; net < 5; net++) p.Stroke($"M-146,{470 + net * 26}H146", White.Alpha(0.25f), 2);
    }

    static void Football(Painting p)
    {
        p.Disc(0, 0, 54, White, C("#C8D0E8"), 6);
        p.Flat("M0,-20L19,-6L12,16H-12L-19,-6Z", C("#24304A"));
        p.Around(0, 0, 5, () =>
        {
            p.Stroke("M0,-20V-38", C("#24304A"), 3);
            p.Flat("M-13,-50L0,-38L13,-50Q0,-56 -13,-50Z", C("#24304A"));
        });
    }
}
