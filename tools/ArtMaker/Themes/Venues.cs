/*
 * Paints indoor and stage scenes as lists of drawing calls from back to front, so the order of the
 * calls decides what covers what. Full scenes use x from -800 to 800, with 0 in the middle, and y
 * downwards to 900, while Spotlights and Chandelier draw around 0,0 as separate pieces. Many
 * colours come from the painting's mood, which lets one scene serve several skies. Code inside
 * Both describes one side, and the other is its mirror image. TreeLights is laid over GiftTree and
 * must keep to its positions.
 */
using SkiaSharp;
using static Starlume.ArtMaker.Themes.Painting;

namespace Starlume.ArtMaker.Themes;

/// <summary>Scenes indoors and on stages.</summary>
static class Venues
{
    public static void MainStage(Painting p)
    {
        p.Sky();
        for (var x = -790; x < 800; x += 20)
        {
            // The strength follows a sine of the distance to 0,440, which makes rings about 163
            // apart, 26 times a full turn. It swings between 0.01 and 0.19, so the alpha stays
            // above zero.
            for (var y = 250; y < 640; y += 20)
                p.Dot(x, y, 4, p.Accent.Alpha(0.1f + 0.09f * MathF.Sin(MathF.Sqrt(x * x + (y - 440) * (y - 440)) / 26)));
        }

        p.Disc(0, 440, 170, p.Mood.Mid, p.Mood.Low);
        p.Ring(0, 440, 170, p.Accent, 7, 18);
        p.Around(0, 440, 28, () => p.Disc(0, 246, 5, White, p.Light, 9));
        p.Star(0, 440, 120, p.Light.Alpha(0.8f), p.Accent.Alpha(0.7f), 26);
        p.Truss(196);
        p.Box(-800, 650, 1600, 250, p.Land(0.4f), p.Land(1));
        // Goes from the lowest and widest step to the top one, so that each lies on the one
        // before: step 2 measures 310 at y 702, step 0 only 170 at 650.
        for (var step = 2; step >= 0; step--)
        {
            p.Oval(0, 654 + step * 26, 170 + step * 70, 26 + step * 8, p.Accent, p.Accent, 8);
            p.Oval(0, 650 + step * 26, 170 + step * 70, 26 + step * 8, p.Land(0.1f), p.Land(0.6f));
        }

        p.Stroke("M0,644V500M-26,650L0,630L26,650", p.Mood.High, 6);
        p.Box(-15, 452, 30, 54, White, p.Lit("#8A83C9"), 15, 6);
        p.Stroke("M-22,484Q0,534 22,484M-12,470H12M-12,480H12", p.Mood.High, 3.5f);
        p.Both(() =>
        {
            p.Speaker(440, 690, 1.4f);
            // Stands on the speaker below, as a speaker is 120 tall at scale 1: 690 - 1.4 * 120 =
            // 522.
            p.Speaker(440, 522, 1.1f);
            p.Speaker(620, 690, 1.1f);
        });
        p.Crowd(800, 800, p.Land(0.8f));
        p.Crowd(860, 820, p.Mood.High);
    }

    public static void Spotlights(Painting p) => p.Both(() => p.Beam(-115, -210, -14, 430, 85, p.Light.Mix(White, 0.3f).Alpha(0.6f)));

    public static void Cinema(Painting p)
    {
        p.Sky(900);
        p.Box(-232, 262, 464, 376, p.Lit("#C8862E"), p.Lit("#7A3A2A"), 18);
        p.Box(-212, 282, 424, 336, p.Accent.Mix(p.Mood.Mid, 0.45f), p.Light.Mix(p.Mood.Low, 0.4f), 8, 24);
        // Cuts the rays and the ridge off at the edge of the screen. The path repeats the box
        // above, so both must change together.
        p.Inside("M-212,282h424v336h-424Z", () =>
        {
            p.Rays(0, 470, 14, 380, White.Alpha(0.2f));
            p.Ridge(600, 50, 120, p.Land(0.2f), p.Land(0.6f));
        });
        for (var i = -7; i <= 7; i++)
        {
            p.Disc(i * 30, 272, 4.5f, White, Palette.Gold, 8);
            p.Disc(i * 30, 628, 4.5f, White, Palette.Gold, 8);
        }

        p.Both(() =>
        {
            // Works from the outside in, since a fold is 130 wide at the top but the next is only
            // 48 away, and the inner ones must lie on top.
            for (var fold = 13; fold >= 0; fold--)
            {
                var x = 140 + fold * 48;
                // How far the fold is drawn aside at the cord: 90, 74, 58, 42, 26, 10, then 0.
                // Without the limit the outer folds would bend towards the middle.
                var pull = Math.Max(0, 90 - fold * 16);
                p.Shape($"M{x},0Q{x},330 {x + pull},500Q{x + pull - 14},620 {x + pull - 10},740H{x + 130}V0Z",
                    p.Lit("#7A1038", 0.35f), p.Lit("#D0284E", 0.3f));
            }

            // The shine needs a second pass, because folds painted later would cover it. Its pull
            // must stay equal to the one above.
            for (var fold = 0; fold < 14; fold++)
            {
                var x = 150 + fold * 48;
                var pull = Math.Max(0, 90 - fold * 16);
                p.Stroke($"M{x + 22},0Q{x + 22},330 {x + pull + 16},500Q{x + pull + 4},620 {x + pull + 10},736", p.Mood.High.Alpha(0.3f),
                    13);
            }

            p.Stroke("M226,498q36,22 84,6", Palette.Gold, 8, 6);
            p.At(520, 400, 1, () =>
            {
                p.Disc(0, 0, 90, C("#FFE9A0"), C("#D88A2E"), 16);
                p.Around(0, 0, 6, () => p.Dot(0, -54, 20, p.Lit("#7A1038")));
                p.Dot(0, 0, 10, p.Lit("#7A1038"));
            });
        });
        for (var x = -900; x < 800; x += 200)
        {
            p.Shape($"M{x},0V50Q{x + 100},130 {x + 200},50V0Z", p.Lit("#5A0C30", 0.3f), p.Lit("#B81E48", 0.3f));
            p.Stroke($"M{x},50Q{x + 100},130 {x + 200},50", p.Lit("#FFC94A"), 4);
        }

        p.Box(-800, 730, 1600, 170, p.Land(0.8f), p.Land(1));
        for (var row = 0; row < 3; row++)
        {
            // Nearer rows have wider seats, 70, 92 and 114, and start 58 lower, so each hides the
            // lower part of the row behind.
            var width = 70 + row * 22;
            for (var x = -840f + row * 30; x < 800; x += width + 8)
                p.Box(x, 712 + row * 58, width, 120, p.Lit("#D0385A", 0.35f + row * 0.1f), p.Mood.High, width * 0.3f);
        }
    }

    public static void JazzClub(Painting p)
    {
        p.Sky();
        var brass = p.Light.Alpha(0.6f);
        foreach (var (x, size) in new[] { (-580f, 0.85f), (580f, 0.85f), (0f, 1.15f) })
        {
            p.At(x, 690, size, () =>
            {
                for (var ring = 0; ring < 3; ring++)
                {
                    var half = 215 - ring * 30;
                    // Left open at the foot, so that the stroke draws no line along the floor;
                    // only the fill closes it with Z.
                    var arch = $"M{-half},0V-200A{half},{half} 0 0 1 {half},-200V0";
                    p.Shape(arch + "Z", p.Land(0.9f - ring * 0.2f), p.Land(0.5f - ring * 0.2f));
                    p.Stroke(arch, brass, ring == 0 ? 4 : 2, ring == 0 ? 10 : 0);
                }

                // 155 is the half width of the innermost ring, 215 - 2 * 30. It must follow the
                // ring sizes, or the rays no longer fit the opening.
                p.Inside("M-155,0V-200A155,155 0 0 1 155,-200V0Z", () => p.Rays(0, 0, 36, 460, p.Light.Alpha(0.3f)));
                // Steps of 15 from -90 to 90 give thirteen bulbs around the top. Their 200 lies
                // midway between the outer arch of 215 and the next of 185.
                for (var i = -6; i <= 6; i++) p.At(0, -200, 1, () => p.Disc(0, -200, 5, White, p.Light, 9), i * 15);
            });
        }

        p.Both(() =>
        {
            p.Stroke("M322,0V250", brass, 2);
            p.Shape("M290,280Q322,226 354,280Z", p.Accent, p.Accent.Mix(p.Mood.Mid, 0.4f));
            p.Beam(322, 276, 0, 360, 90, p.Light.Alpha(0.3f));
            p.Motif(580, 510, 0.5f, Covers.Things.Violin);
        });
        p.Box(-800, 690, 1600, 210, p.Land(0.7f), p.Land(1));
        for (var key = -17; key <= 17; key++)
            p.Shape($"M{key * 48 - 23},740h46L{key * 62 + 30},900h-60Z", p.Lit("#FFF4E0", 0.4f), p.Lit("#FFF4E0", 0.65f));
        // A black key covers the join to the right, except after the third and seventh of each
        // seven, as on a piano: key 0 leaves 0 and gets one, key 2 leaves 2 and gets none. Adding
        // 21, three whole groups, keeps the remainder from going negative on the left half.
        for (var key = -17; key <= 17; key++)
            if ((key + 21) % 7 is not (2 or 6)) p.Shape($"M{key * 48 + 11},738h26L{key * 56 + 44},836h-32Z", p.Land(0.9f), p.Mood.High);
        p.Stroke("M-800,738H800", p.Light, 4, 8);
    }

    public static void RockArena(Painting p)
    {
        p.Sky();
        p.Rays(0, 450, 18, 760, p.Light.Alpha(0.13f));
        p.Truss(20);
        p.Both(() =>
        {
            p.Shape("M210,230L110,380H166L120,520L262,340H200L262,230Z", p.Light.Mix(White, 0.3f), p.Accent, 22);
            // Stacks of 1, 2, 3, 4 and 4 speakers rise outwards and leave the middle free for the
            // guitar. One speaker at scale 1.2 is 144 tall.
            for (var column = 0; column < 5; column++)
                for (var row = 0; row < Math.Min(4, column + 1); row++) p.Speaker(215 + column * 124, 720 - row * 144, 1.2f);
        });
        p.At(-12, 500, 1.35f, () =>
        {
            p.Shape("M-14,-40L-78,110L-48,112L0,56L48,112L78,110L14,-40Z", p.Accent.Mix(White, 0.2f), p.Accent.Mix(p.Mood.Mid, 0.4f), 16);
            p.Flat("M-10,-24L-38,56L0,36L38,56L10,-24Z", White.Alpha(0.85f));
            p.Box(-7, -170, 14, 160, C("#C8875A"), C("#5A2A38"));
            p.Flat("M-9,-168L-13,-196L0,-216L13,-196L9,-168Z", p.Accent, 8);
            p.Stroke("M-11,2H11M-11,20H11", p.Mood.High, 8);
            p.Stroke("M-4,-190V30M0,-196V30M4,-190V30", White.Alpha(0.7f), 0.8f);
        }, 10);
        p.Box(-800, 716, 1600, 184, p.Land(0.3f), p.Land(1));
        p.Stroke("M-800,718H800", p.Accent, 4, 12);
        p.Crowd(850, 820, p.Land(0.9f));
    }

    public static void Ballroom(Painting p)
    {
        p.Sky();
        var gold = p.Lit("#FFD27A", 0.3f);
        for (var x = -750; x <= 750; x += 250)
        {
            // Fill, clip and outline share this path, so the night view always ends at the frame.
            var window = $"M{x - 86},660V330A86,96 0 0 1 {x + 86},330V660Z";
            p.Shape(window, p.Mood.High, p.Mood.Low);
            p.Inside(window, () => p.Night(160, 640));
            p.Stroke(window, gold, 5);
            p.Stroke($"M{x},236V660M{x - 86},340h172M{x - 86},500h172", gold.Alpha(0.4f), 2.5f);
            p.Box(x + 108, 190, 34, 480, p.Lit("#F0D8F0", 0.6f), p.Land(0.5f));
            p.Box(x + 98, 180, 54, 18, gold, p.Land(0.3f), 6);
            p.Box(x + 98, 654, 54, 18, gold, p.Land(0.3f), 4);
            p.Shape($"M{x - 125},0V120Q{x},230 {x + 125},120V0Z", p.Mood.High, p.Accent.Mix(p.Mood.Mid, 0.65f));
            p.Stroke($"M{x - 125},120Q{x},230 {x + 125},120", gold, 3);
        }

        p.Box(-800, 670, 1600, 230, p.Land(0.3f), p.Land(1));
        for (var row = 0; row < 6; row++)
        {
            float Wide(int line) => 50 + line * (line + 4) * 1.7f;
            float High(int line) => 670 + line * (line + 4) * 3.9f;
            for (var i = -18 + row % 2; i < 18; i += 2)
                p.Flat($"M{i * Wide(row)},{High(row)}h{Wide(row)}L{(i + 1) * Wide(row + 1)},{High(row + 1)}h{-Wide(row + 1)}Z",
                    p.Light.Alpha(0.24f));
        }

        p.Both(() => p.At(500, 330, 1, () => Chandelier(p)));
    }

    public static void Chandelier(Painting p)
    {
        p.Stroke("M0,-150V30", Palette.Gold, 3);
        p.Both(() =>
        {
            for (var arm = 1; arm <= 3; arm++)
            {
                p.Stroke($"M0,14Q{arm * 24},{34 + arm * 8} {arm * 32},-4", Palette.Gold, 3);
                p.Stroke($"M{arm * 32},-4v-14", White, 5);
                p.Disc(arm * 32, -27, 5, White, p.Light, 14);
                p.Flat($"M{arm * 24},{30 + arm}l5,12l-5,10l-5,-10Z", p.Accent.Mix(White, 0.5f), 5);
            }
        });
    }

    public static void GiftTree(Painting p)
    {
        p.Sky();
        for (var x = -800; x < 800; x += 64) p.Box(x, 0, 32, 760, White.Alpha(0.01f), White.Alpha(0.06f));
        p.Both(() =>
        {
            const string window = "M380,600V320A120,120 0 0 1 620,320V600Z";
            p.Shape(window, C("#141A5A"), C("#4A7AD8"));
            p.Inside(window, () =>
            {
                p.Night(420, 600);
                p.Ridge(580, 40, 120, C("#E8F0FF"), C("#8AA8F0"));
                p.Fir(560, 570, 0.9f, C("#A8E8E0"), C("#14606A"));
            });
            // The glazing bars follow the Z as lines of their own, so they are stroked here but
            // are no part of the fill or clip.
            p.Stroke(window + "M500,200V600M380,400H620M364,604H636", p.Lit("#FFE8C8"), 8);
        });
        p.Box(-800, 750, 1600, 150, p.Land(0.5f), p.Land(1));
        p.Oval(0, 810, 330, 56, p.Lit("#E0385A", 0.35f), p.Lit("#7A1038", 0.4f));
        p.Fir(0, 790, 3.75f, p.Lit("#58E0A0", 0.2f), p.Lit("#0E6A58", 0.25f));
        SKColor[] colours = [Palette.Pink, Palette.Gold, Palette.Cyan, Palette.Lilac];
        for (var row = 0; row < 5; row++)
        {
            // Row 3 has four baubles, at -108, -36, 36 and 108. Dividing by 2f keeps the half that
            // centres such rows; whole numbers would shift them.
            for (var i = 0; i <= row; i++)
                p.Disc((i - row / 2f) * 72, 380 + row * 88 + p.Any(-12, 12), 13, colours[(row + i) % 4].Mix(White, 0.5f),
                    colours[(row + i) % 4], 6);
        }

        p.Star(0, 258, 40, C("#FFF6D0"), Palette.Gold, 24);
        for (var i = 0; i < 10; i++)
        {
            var colour = colours[i % 4].Mix(p.Mood.Mid, 0.2f);
            // The four presents in the middle stand closer, at 56 and 168 either way, and the
            // others from 350 outwards. Every second one is 22 lower.
            p.At((i - 4.5f) * (i is > 2 and < 7 ? 112 : 140), 850 + i % 2 * 22, p.Any(0.8f, 1.25f), () =>
            {
                p.Box(-36, -58, 72, 58, colour, colour.Mix(p.Mood.High, 0.4f), 4);
                p.Box(-41, -70, 82, 17, colour.Mix(White, 0.3f), colour, 4);
                p.Stroke("M0,-2V-70C-40,-104 -34,-66 0,-70C34,-66 40,-104 0,-70", C("#FFF4D8"), 7);
            });
        }
    }

    /// <summary>
    /// Each phase adds to the one before: 0 lights two garlands on the tree, 1 all four and those
    /// along the wall, and from 2 on there are rays around the star too.
    /// </summary>
    public static void TreeLights(Painting p, int phase)
    {
        if (phase > 1) p.Rays(0, 258, 14, 330, Palette.Gold.Alpha(0.3f));
        for (var row = 0; row < (phase == 0 ? 2 : 4); row++)
            p.Garland(new(-58 - row * 42, 400 + row * 98), new(48 + row * 42, 370 + row * 98), 18, 5 + row * 3, Palette.Gold, White);
        for (var i = -4; i < 4 && phase > 0; i++)
            p.Garland(new(i * 250 - 125, 190), new(i * 250 + 125, 190), 26, 8, Palette.Pink, Palette.Gold, Palette.Cyan, Palette.Green);
    }
}
