/*
 * Paints whole scenes onto a Painting, from back to front, so the order of the calls decides what
 * hides what. The coordinates put x = 0 in the middle, with the scene reaching to about 800 on
 * both sides and y growing downwards. Most scenes start with the sky and scatter details with
 * p.Any, while colours from p.Mood, p.Light, p.Accent and p.Land fit them to the painting's mood.
 * Lasers and Pilot paint no sky: they add to a scene. Tower serves City alone.
 */
using SkiaSharp;
using static Starlume.ArtMaker.Themes.Painting;

namespace Starlume.ArtMaker.Themes;

/// <summary>Scenes of sweets, neon, stars and crystal.</summary>
static class Dreamlands
{
    public static void Candy(Painting p)
    {
        p.Sky();
        string[] bands = ["#FF7AA8", "#FFB86B", "#FFE98A", "#8AF0C0", "#7AC8FF"];
        // The radii go down from 310 to 230 in steps of 20, the same as the width, so the bands
        // touch without gaps or overlap.
        for (var i = 0; i < bands.Length; i++) p.Ring(0, 560, 310 - i * 20, C(bands[i]).Alpha(0.55f), 20);
        foreach (var (x, y, size) in new[] { (-270f, 570f, 1.4f), (280f, 560f, 1.3f), (-560f, 230f, 1.3f), (520f, 180f, 1f),
            (690f, 400f, 1.2f) })
            p.Cloud(x, y, size, p.Lit("#FFFFFF", 0.15f), p.Lit("#FFB0E0"));
        p.Ridge(700, 90, 190, p.Lit("#FFA8D8", 0.3f), p.Land(0.5f));
        foreach (var (x, y, size) in new[] { (-196f, 600f, 0.9f), (204f, 640f, 0.75f), (-440f, 480f, 1.5f), (470f, 500f, 1.35f),
            (-680f, 590f, 1f), (690f, 620f, 0.9f) })
        {
            // The stick ends 260 below the sweet, times the size: at y = 600 and size 0.9 that is
            // 834. The ridge at 810 is drawn later so that it can hide the foot.
            p.At(x, y, size, () =>
            {
                p.Stroke("M0,0V260", p.Lit("#FFF4F0"), 8);
                p.Disc(0, 0, 50, White, p.Lit("#FFD8F0"), 10);
                // Each swirl covers about 36 of the 72 degrees between two swirls, so colour and
                // white take equal shares. Sweets left of the middle are pink, the others blue.
                p.Around(0, 0, 5, () => p.Flat("M0,0Q-26,-22 0,-50A50,50 0 0 1 29,-40Q-4,-30 0,0Z", x < 0 ? Palette.Pink : C("#38C8E8")));
            });
        }

        p.Ridge(810, 60, 170, p.Lit("#8AE8D0", 0.4f), p.Land(0.8f));
        p.Shape("M-112,690H112L84,830H-84Z", p.Lit("#FFC878"), p.Lit("#C8663A"));
        // The seven lines lie 29 apart at the top and 22 apart at the bottom, so they narrow with
        // the cup.
        for (var i = -3; i <= 3; i++) p.Stroke($"M{i * 29},700L{i * 22},826", p.Mood.High.Alpha(0.18f), 5);
        p.Box(-128, 660, 256, 52, p.Lit("#FFD0E8", 0.1f), p.Lit("#FF6AAA"), 26);
        p.Box(-100, 622, 200, 50, White, p.Lit("#FFB0D8", 0.1f), 25);
        for (var i = 0; i < 110; i++)
            p.Stroke($"M{p.Any(-800, 800)},{p.Any(836, 896)}l{p.Any(-8, 8)},{p.Any(-6, 6)}", p.Lit(bands[i % 5]), 5);
    }

    /// <summary>
    /// Three rows of houses go from far to near, each 105 lower than the last. Windows and outlines
    /// grow stronger towards the front, which gives the depth.
    /// </summary>
    public static void City(Painting p)
    {
        p.Sky(760);
        p.Night(110, 400);
        p.Sun(-120, 320, 64);
        for (var depth = 0; depth < 3; depth++)
        {
            // The tower is drawn between the second and the third row, so the front houses hide
            // its foot.
            if (depth == 2) Tower(p);
            for (var x = -820f; x < 800;)
            {
                var width = p.Any(48, 84);
                // The last term raises houses towards the sides and leaves the middle low: in the
                // first row a roof lies between 380 and 510 at x = 0, but 128 higher at x = -800.
                var top = 400 + depth * 105 + p.Any(-20, 110) - Math.Abs(x) * 0.16f;
                p.Box(x, top, width, 790 - top, p.Land(0.2f + depth * 0.36f), p.Land(0.05f + depth * 0.36f));
                for (var y = top + 14; y < 770; y += 17)
                {
                    // The limit keeps a window, 6 wide, more than 6 away from the right wall.
                    for (var left = x + 8; left < x + width - 12; left += 13)
                        if (p.Any(0, 1) < 0.36f)
                            p.Box(left, y, 6, 8, p.Light.Alpha(0.2f + depth * 0.25f), p.Light.Alpha(0.2f + depth * 0.2f));
                }

                // The farthest row never gets a neon outline. The line climbs the left wall for 50
                // and follows the roof.
                if (depth > 0 && p.Any(0, 1) < 0.5f)
                    p.Stroke($"M{x + 2},{top + 50}V{top}h{width - 4}", depth == 1 ? p.Accent : Palette.Pink, 3, 9);
                x += width + p.Any(0, 14);
            }
        }

        // The houses end at 790, so the water from 786 covers their lower edges.
        p.Water(786, 0);
        p.Stroke("M-800,786H800", p.Accent, 3, 10);
    }

    public static void Grid(Painting p)
    {
        p.Sky(600);
        p.Night(160, 480);
        p.Canvas.Halo(0, 440, 300, p.Light.Alpha(0.25f));
        // The strips below y = 422 get thinner, from 21 to 9, while their starts stay 25 apart.
        // Used as a clip with the block above, they cut the lower half of the sun into bars with
        // widening gaps: 4, 6, 8 and so on.
        var stripes = string.Concat(Enumerable.Range(0, 7).Select(i => $"M-200,{426 + i * 25}h400v{21 - i * 2}h-400Z"));
        p.Inside("M-200,200H200V422H-200Z" + stripes, () => p.Disc(0, 440, 170, p.Light, p.Mood.Low.Mix(Palette.Pink, 0.6f)));
        p.Both(() =>
        {
            // The outline stays open so that it can serve twice: with Z it becomes a filled range
            // along y = 600, and without it the stroke leaves out the base.
            const string peaks = "M90,600L190,510L240,548L350,410L450,520L540,440L660,540L760,400L860,600";
            p.Shape(peaks + "Z", p.Mood.Mid, p.Mood.High);
            p.Stroke(peaks, p.Accent, 2.5f, 8);
            p.Stroke("M190,510L210,600L240,548L310,600L350,410L400,600L450,520L510,600L540,440L600,600L660,540L720,600L760,400",
                p.Accent.Alpha(0.4f), 1.5f);
        });
        p.Box(-800, 600, 1600, 300, p.Mood.Mid, p.Mood.High.Mix(p.Mood.Mid, 0.4f));
        p.Floor(600, p.Accent.Alpha(0.55f));
        p.Stroke("M-800,600H800", p.Accent.Mix(White, 0.5f), 3, 16);
    }

    /// <summary>
    /// Adds one beam more with each phase, so phase 0 shows one and phase 3 all four. Colours has
    /// four entries, so a higher phase would run past its end. The odd lanes end 480 further left,
    /// which makes beams cross: lane 0 goes from 250 to 330, lane 1 from 226 to 20.
    /// </summary>
    public static void Lasers(Painting p, int phase)
    {
        SKColor[] colours = [Palette.Cyan, Palette.Pink, Palette.Gold, Palette.Green];
        for (var i = 0; i <= phase; i++)
        {
            var colour = colours[i].Alpha(0.6f);
            var lane = i;
            p.Both(() => p.Stroke($"M{250 - lane * 24},596L{330 + lane * 170 - lane % 2 * 480},-10", colour, 2, 8));
        }
    }

    public static void Space(Painting p)
    {
        p.Sky(1100);
        for (var i = 0; i < 26; i++)
        {
            var x = p.Any(-800, 800);
            // The halos follow a slanting line, from y = 710 at the left edge to 150 at the right,
            // with up to 90 of scatter. They come before the stars, which therefore shine over
            // them.
            p.Canvas.Halo(x, 430 - x * 0.35f + p.Any(-90, 90), p.Any(120, 260), (i % 2 == 0 ? p.Accent : p.Mood.Low).Alpha(0.13f));
        }

        p.Night(520, 820);
        for (var i = 0; i < 12; i++) p.Sparkle(p.Any(-780, 780), p.Any(60, 700), p.Any(8, 20));
        p.At(-540, 260, 1, () => p.Planet(110, p.Accent, ringed: false));
        p.At(560, 480, 1, () => p.Planet(80, p.Mood.Low, ringed: true));
        p.Oval(0, 1130, 1100, 380, p.Lit("#C8C0F0", 0.35f), p.Mood.High, 30);
        for (var i = 0; i < 22; i++)
        {
            var x = p.Any(-620, 620);
            var size = p.Any(14, 44);
            // The term x * x / 6000 lets craters follow the curved ground: it is 0 in the middle
            // and about 64 at x = 620.
            p.Oval(x, p.Any(785, 880) + x * x / 6000, size, size * 0.28f, p.Land(0.7f), p.Lit("#C8C0F0", 0.45f));
        }
    }

    /// <summary>A robot in a flying saucer.</summary>
    public static void Pilot(Painting p) => p.At(0, 510, 1, () =>
    {
        // The beam lies behind everything, the robot comes before the translucent dome, and the
        // saucer then hides the lower edge of both. The tilt is picked by the mood's index, which
        // must be from 0 to 3.
        p.Beam(0, 20, 0, 116, 80, p.Light.Alpha(0.6f));
        p.Motif(0, -52, 0.25f, Covers.Faces.Robot);
        p.Shape("M-72,0C-84,-150 84,-150 72,0Z", White.Alpha(0.3f), p.Light.Alpha(0.1f));
        p.Oval(0, 10, 128, 32, p.Accent.Mix(White, 0.4f), p.Accent.Mix(p.Mood.High, 0.5f), 8);
        for (var i = -2; i <= 2; i++) p.Disc(i * 44, 18 - i * i * 2, 7, White, p.Light, 8);
    }, new[] { 0, -7, 7, -12 }[p.Mood.Index]);

    public static void Cave(Painting p)
    {
        p.Sky();
        for (var depth = 0; depth < 4; depth++)
        {
            var wall = "M-900,-100H900V1000H-900Z M";
            for (var corner = 0; corner < 26; corner++)
            {
                // The angle runs backwards so that the hole winds against the outer rectangle.
                // With the path's default winding fill, this is what keeps the hole open; the same
                // direction would fill it. The hole widens with depth, from 170 to 734 at the
                // sides before the random reach, so each nearer wall leaves the farther ones
                // visible.
                var (sin, cos) = MathF.SinCos(-corner * MathF.Tau / 26);
                var reach = p.Any(0.88f, 1.1f);
                wall += $"{cos * (170 + depth * depth * 46 + depth * 50) * reach},{470 + sin * (210 + depth * 70) * reach} ";
            }

            p.Shape(wall + "Z", p.Land(0.35f + depth * 0.22f), p.Land(0.15f + depth * 0.22f));
        }

        // The spikes are 72 wide but only 40 to 80 apart, so most of the ceiling's edge is
        // covered.
        for (var x = -800f; x < 800; x += p.Any(40, 80)) p.Shape($"M{x - 36},0L{x},{p.Any(90, 250)}L{x + 36},0Z", p.Land(1), p.Land(0.7f));
        p.Water(770, 0);
        p.Shape("M-130,790L-70,640L-50,620H54L76,650L136,790Z", p.Land(0.4f), p.Land(0.9f));
        p.Both(() =>
        {
            p.Crystals(400, 60, 1, p.Light, 170);
            p.Crystals(440, 800, 1.2f, p.Light, -6);
            p.Crystals(660, 880, 2.2f, p.Accent, -12);
            p.Crystals(205, 830, 1.35f, p.Accent, -10);
            p.Crystals(90, 810, 0.6f, p.Light, 12);
        });
    }

    /// <summary>
    /// The shaft stands on the same line, 790, as City's houses, and the tower is centred on x =
    /// 80. The platform is drawn after the struts to hide their joints.
    /// </summary>
    static void Tower(Painting p)
    {
        p.Shape("M40,790L72,400H88L120,790Z", p.Land(0.6f), p.Land(0.9f));
        p.Stroke("M80,380V250M72,410L44,760M88,410L116,760", p.Accent, 2.5f, 8);
        p.Oval(80, 384, 46, 24, p.Land(0.5f), p.Land(1));
        p.Stroke("M38,384H122", p.Light, 5, 12);
        p.Dot(80, 248, 5, Palette.Pink, 12);
    }
}
