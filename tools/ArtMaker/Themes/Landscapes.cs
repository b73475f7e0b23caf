/*
 * Paints outdoor scenes onto a Painting, layer by layer from the sky to the foreground, so moving
 * a call changes what covers what. Places are given with x = 0 in the middle and y growing
 * downwards, and groups such as trees or houses are drawn around their own origin and placed with
 * p.At. Random positions come from p.Any, within ranges that keep details on their ground.
 * VillageLights and Lanterns paint no background: they add lights to a scene, and more of them in
 * later phases. Palm serves Beach alone.
 */
using SkiaSharp;
using Starlume.ArtMaker.Covers;
using static Starlume.ArtMaker.Themes.Painting;

namespace Starlume.ArtMaker.Themes;

/// <summary>Scenes in the open.</summary>
static class Landscapes
{
    public static void Starlight(Painting p)
    {
        p.Sky();
        p.Night(260, 640);
        // The rays share the star's centre and come first, so the star covers the point where they
        // meet.
        p.Rays(0, 390, 16, 480, p.Light.Alpha(0.14f));
        p.Star(0, 390, 105, p.Light.Mix(White, 0.6f), p.Light, 50);
        p.Ridge(700, 150, 130, p.Land(0.2f), p.Land(0.6f), sharp: true);
        p.Ridge(810, 90, 240, p.Land(0.6f), p.Land(1));
    }

    public static void Beach(Painting p)
    {
        p.Sky(560);
        p.Rays(0, 500, 20, 520, p.Light.Alpha(0.13f));
        // The sun reaches down to 605, and the water that starts at 560 is drawn later, so the sun
        // seems to be setting into the sea.
        p.Sun(0, 500, 105);
        p.Both(() => p.Shape("M330,562Q430,480 520,530Q620,450 820,562Z", p.Land(0.2f), p.Land(0.45f)));
        p.Water(560, 0, p.Lit("#28C0D8", 0.35f));
        p.At(110, 590, 0.8f, () =>
        {
            p.Shape("M0,-6V-84Q36,-44 40,-6ZM-6,-6V-62L-32,-6Z", White, p.Light);
            p.Flat("M-36,0H44L30,14H-24Z", p.Land(0.9f));
        });
        // One curve serves as foam and as the edge of the sand. The foam is stroked 16 wide and
        // the sand then covers its lower half, so about 8 stays visible. The sand's path only adds
        // the way around the lower corners, so both edges match.
        const string shore = "M-800,770Q-560,720 -300,762T200,750T800,756";
        p.Stroke(shore, White.Alpha(0.7f), 16, 8);
        p.Shape(shore + "V900H-800Z", p.Lit("#FFD088", 0.14f), p.Lit("#E0904A", 0.25f));
        // A negative size makes the palm lean the other way. The two nearest to the middle lean
        // inwards: the crown of the one at -262 is at about -177, and that of the one at 272 is at
        // 200.
        foreach (var (x, size) in new[] { (-262f, 1.12f), (272f, -0.95f), (-560f, -1.3f), (600f, 1.25f), (-720f, 0.85f),
            (450f, 0.7f) }) Palm(p, x, size);
        p.At(120, 850, 1, () =>
        {
            p.Stroke("M0,0V-90", White, 4);
            p.Shape("M-70,-76Q0,-160 70,-76Z", p.Lit("#FF6A8A", 0.1f), p.Lit("#E03A6A"));
            p.Flat("M-24,-76Q-14,-112 0,-118Q14,-112 24,-76Z", p.Lit("#FFFFFF", 0.1f));
        }, -12);
        p.Star(-90, 840, 18, p.Lit("#FF8A5A", 0.1f), p.Lit("#E0563A"));
    }

    public static void Valley(Painting p)
    {
        p.Sky(620);
        p.Sun(-110, 470, 60);
        p.Ridge(600, 150, 150, p.Land(0.05f), p.Land(0.35f), sharp: true);
        p.Ridge(650, 60, 260, p.Lit("#4AA88A", 0.5f), p.Land(0.6f));
        p.Box(-800, 660, 1600, 240, p.Lit("#3A7A6A", 0.55f), p.Land(1));
        for (var step = 0; step < 16; step++)
        {
            // Squaring the step gives perspective: near goes from 0 to 1, as 15 * 15 = 225, and
            // rows lie closer together far away. Size grows from 8 to 44 and the spacing from 34
            // to 124. The rows are drawn from far to near, so that the front plants overlap those
            // behind.
            var near = step * step / 225f;
            // Twenty-four plants on each side are what the farthest row needs: 24 * 34 = 816, just
            // past the edge at 800. In nearer rows many fall outside.
            for (var row = -24; row <= 24; row++)
            {
                var size = 8 + near * 36;
                p.Disc(row * (34 + near * 90) + p.Any(-2, 2), 664 + near * 240, size, p.Lit("#C89AFF", 0.25f), p.Lit("#5A2FB8", 0.35f));
            }
        }

        for (var i = 0; i < 14; i++) p.Oval(p.Any(-780, 780), 634, 8, p.Any(22, 34), p.Lit("#2A7A6A", 0.4f), p.Land(0.8f));
        p.Balloon(70, 340, 1.55f, p.Accent, C("#FFF0D0"));
        p.Balloon(-160, 290, 0.75f, Palette.Gold, Palette.Pink);
        p.Balloon(-480, 300, 1.7f, Palette.Cyan, White);
        p.Balloon(440, 220, 0.9f, Palette.Orange, Palette.Gold);
        p.Balloon(650, 400, 1.2f, Palette.Lilac, White);
        p.Balloon(-690, 470, 0.55f, Palette.Pink, White);
    }

    public static void Desert(Painting p)
    {
        p.Sky(620);
        p.Night(120, 380);
        p.Sun(0, 440, 150);
        // The rocks are listed from far to near, with near choosing the shade, so a later one may
        // overlap a paler one. Their feet are at 650, where the ridge drawn next can hide them.
        foreach (var (x, size, near) in new[] { (-430f, 1.1f, 0.15f), (390f, -0.8f, 0.15f), (-215f, 0.9f, 0.4f), (240f, -1.15f, 0.4f),
            (640f, 1.4f, 0.45f), (-690f, 1.3f, 0.5f) })
        {
            p.At(x, 650, size, () =>
            {
                p.Shape("M-150,0L-84,-70L-72,-190L-54,-204H6L16,-150H30L34,-196H54L66,-76L150,0Z", p.Land(near).Mix(C("#E0603A"), 0.4f),
                    p.Land(near + 0.2f));
                p.Stroke("M-74,-120H58M-86,-66H72", p.Light.Alpha(0.15f), 5);
            });
        }

        p.Ridge(640, 22, 300, p.Lit("#E89A5A", 0.4f), p.Land(0.9f));
        p.Ridge(800, 50, 330, p.Lit("#C8704A", 0.55f), p.Land(1));
        foreach (var (x, y, size) in new[] { (-195f, 800f, 1.15f), (205f, 720f, -0.7f), (-430f, 720f, 0.7f), (690f, 850f, 1.6f),
            (-660f, 880f, -1.5f) })
        {
            p.At(x, y, size, () =>
            {
                // The same path is stroked twice, 24 wide for the body and 4 wide for a faint
                // highlight along its middle.
                const string cactus = "M0,0V-150M0,-56H-24Q-40,-56 -40,-72V-106M0,-80H22Q38,-80 38,-96V-124";
                p.Stroke(cactus, p.Lit("#2FA878", 0.4f), 24);
                p.Stroke(cactus, p.Light.Alpha(0.18f), 4);
            });
        }

        p.Shape("M360,790L450,640L540,790Z", p.Accent, p.Land(0.6f));
        p.Shape("M420,790L450,700L480,790Z", C("#FFE9A0"), Palette.Orange, 16);
        // The glow lies under the logs and the flame comes last, so that it burns in front of
        // them.
        p.Canvas.Halo(70, 800, 150, Palette.Orange.Alpha(0.3f));
        p.Stroke("M30,838L110,822M32,822L108,840", C("#5A2A38"), 12);
        p.Flame(70, 826, 0.85f);
    }

    public static void Forest(Painting p)
    {
        p.Sky();
        for (var i = 0; i < 5; i++) p.Beam(-300 + i * 130, -30, -12, 700, 60, p.Light.Alpha(0.16f));
        for (var i = 0; i < 44; i++) p.Box(p.Any(-800, 800), 0, p.Any(10, 26), 760, p.Mood.Mid.Alpha(0.5f), p.Land(0.3f).Alpha(0.7f));
        // The waterfall is 124 wide around x = 0. The cliffs come after it and start at x = 48, so
        // they overlap its sides by up to 14 and no gap shows.
        p.Box(-62, 350, 124, 380, p.Light.Mix(White, 0.3f).Alpha(0.75f), p.Lit("#58D0E8"), 16, 20);
        for (var i = 0; i < 18; i++) p.Stroke($"M{p.Any(-52, 52)},{p.Any(360, 620)}v{p.Any(40, 100)}", White.Alpha(0.3f), 3);
        p.Both(
            () => p.Shape("M48,730L62,560L46,470L54,350Q110,318 180,372Q290,400 330,520Q560,560 800,640V730Z", p.Land(0.45f),
                p.Land(0.8f)));
        for (var i = 0; i < 60; i++)
        {
            // The factor is -1 for even and 1 for odd i, which shares the bushes between both
            // cliffs. The upper limit for y falls with the distance, from 352 at x = 70 to 508 at
            // x = 330, so bushes stay below the slope.
            var x = p.Any(70, 330) * (i % 2 * 2 - 1);
            var size = p.Any(16, 36);
            p.Oval(x, p.Any(310 + Math.Abs(x) * 0.6f, 716), size, size * 0.62f, p.Lit("#7BE08A", p.Any(0.4f, 0.75f)), p.Land(0.7f));
        }

        // The water starts at 720 and hides the cliffs' lower edge at 730. The foam after it spans
        // -66 to 66, which is the foot of the waterfall.
        p.Water(720, 0, p.Lit("#38B8C8", 0.4f));
        for (var i = -3; i <= 3; i++) p.Dot(i * 22, 720, p.Any(12, 20), White.Alpha(0.4f), 12);
        // These trunks start at y = 0, and the leaves drawn next cover their tops.
        foreach (var x in new[] { -262, 268, -480, 520, -720, 730 })
            p.Shape($"M{x - 24},0Q{x - 14},560 {x - 40},800L{x - 80},850H{x + 80}L{x + 40},800Q{x + 14},560 {x + 24},0Z", p.Land(0.85f),
                p.Land(1));
        for (var i = 0; i < 90; i++) p.Disc(p.Any(-820, 820), p.Any(-30, 110), p.Any(36, 72), p.Land(1), p.Land(p.Any(0.5f, 0.85f)));
        p.Ridge(870, 50, 150, p.Land(0.6f), p.Land(1));
        foreach (var (x, size) in new[] { (-180f, 1.3f), (-110f, 0.7f), (170f, 1f), (-560f, 1.6f), (420f, 1.4f), (620f, 0.9f),
            (-390f, 0.8f) })
        {
            p.At(x, 870, size, () =>
            {
                // The stem reaches 50 up and the cap's lower edge lies at about 44 or less, so the
                // cap hides the stem's end.
                p.Box(-8, -50, 16, 52, p.Lit("#FFF0D8"), p.Land(0.4f), 7);
                p.Shape("M-44,-44C-40,-96 40,-96 44,-44Q0,-34 -44,-44Z", p.Accent.Mix(White, 0.25f), p.Accent, 20);
                foreach (var (left, high) in new[] { (-20, -56), (2, -70), (22, -54) }) p.Dot(left, high, 5.5f, White.Alpha(0.85f));
            });
        }
    }

    public static void Village(Painting p)
    {
        p.Sky();
        p.Night();
        p.Sun(130, 290, 52);
        p.Ridge(610, 210, 150, p.Lit("#DCE8FF", 0.4f), p.Land(0.9f), sharp: true);
        p.Ridge(660, 50, 280, p.Lit("#DCE8FF", 0.35f), p.Land(0.4f));
        for (var i = 0; i < 36; i++) p.Fir(p.Any(-800, 800), p.Any(650, 680), p.Any(0.35f, 0.6f), p.Lit("#5AB8B0", 0.45f), p.Land(0.8f));
        // The tower, its roof and the clock are all centred on x = 10. The houses follow later and
        // stand in front of the tower.
        p.Box(-16, 500, 52, 180, p.Lit("#F0D0B8", 0.35f), p.Land(0.5f));
        p.Shape("M-26,504L10,410L46,504Z", p.Lit("#FFFFFF", 0.15f), p.Lit("#8AA8F0"));
        p.Disc(10, 536, 14, C("#FFF4C8"), Palette.Gold, 14);
        string[] walls = ["#E0506A", "#4A8AE0", "#F0A04A", "#3AB098"];
        for (var i = 0; i < 11; i++)
        {
            var wall = walls[i % 4];
            // Houses are 138 apart, from -740 to 640. Those with an odd number stand 34 lower and
            // are 1.15 times as large, which makes them look nearer. VillageLights repeats the 138
            // and the -50, so change them together.
            p.At((i - 5) * 138 - 50, 700 + i % 2 * 34, 1 + i % 2 * 0.15f, () =>
            {
                // The chimney comes before the walls and the roof, so its lower part is hidden.
                p.Box(20, -118, 14, 40, p.Land(0.7f), p.Land(0.9f));
                p.Shape("M-44,0V-66L0,-108L44,-66V0Z", p.Lit(wall), p.Lit(wall, 0.6f));
                p.Stroke("M-52,-60L0,-110L52,-60", p.Lit("#FFFFFF", 0.12f), 13);
                p.Both(() => p.Box(9, -50, 20, 24, C("#FFF0B0"), C("#FFB04A"), 3, 10));
            });
        }

        // The snow covers the feet of the houses, and the firs after it stand in front.
        p.Ridge(770, 44, 300, p.Lit("#E8F0FF", 0.3f), p.Land(0.5f));
        foreach (var x in new[] { -225, 250, -520, 480, 720, -740 })
            p.Fir(x, 890, p.Any(1.2f, 1.7f), p.Lit("#A8E8E0"), p.Lit("#14606A", 0.35f));
        p.Disc(90, 846, 34, White, p.Lit("#A8B8F0"));
        p.Disc(90, 798, 23, White, p.Lit("#C8D4FF"));
        // The snowman's body begins at 812 and the head ends at 821. The scarf lies across that
        // overlap and hides the joint.
        p.Stroke("M72,818Q90,826 108,818l4,20", Palette.Red, 7);
        p.Flat("M70,780h40v-5h-9v-20h-22v20h-9ZM80,792h4v5h-4ZM96,792h4v5h-4Z", p.Mood.High);
        p.Flat("M90,799l17,4l-17,3Z", Palette.Orange);
    }

    /// <summary>
    /// Phase 0 hangs every second garland and no northern lights. From phase 1 the row is complete,
    /// and each phase adds one band of light: the first is green, later ones are pink.
    /// </summary>
    public static void VillageLights(Painting p, int phase)
    {
        for (var i = -6; i < 6; i++)
            if (phase > 0 || i % 2 == 0)
                p.Garland(new(i * 138 - 50, 612), new(i * 138 + 88, 612), 20, 6, Palette.Gold, Palette.Pink, Palette.Cyan);
        for (var band = 0; band < phase; band++)
        {
            var colour = band == 0 ? Palette.Green : Palette.Pink;
            // A band is made of columns 5 wide and 150 high that fade out upwards. The slow sine
            // bends the lower edge by 50 both ways, and the fast one lets the brightness ripple
            // between 0.2 and 0.4. At x = 0 the green band ends at 380.
            for (var x = -800; x < 800; x += 5)
            {
                var foot = 380 - band * 110 + 50 * MathF.Sin(x / 130f + band * 2) + x * 0.04f;
                p.Box(x, foot - 150, 5, 150, colour.Alpha(0), colour.Alpha(0.3f + 0.1f * MathF.Sin(x / 17f)));
            }
        }
    }

    public static void Cherry(Painting p)
    {
        p.Sky();
        p.Night(100, 420);
        p.Sun(20, 380, 135);
        p.Shape("M-520,700C-260,640 -130,520 -76,440H-4C50,520 180,640 440,700Z", p.Land(0.2f), p.Land(0.6f));
        // The snow shares the summit's edge, from -76 to -4 at y = 440, and is drawn over the
        // mountain so that it sits exactly on top.
        p.Shape("M-76,440H-4Q24,484 56,518L20,506L0,534L-30,502L-60,536L-84,504L-132,516Q-100,478 -76,440Z", White, p.Lit("#E4DCFF"));
        p.Ridge(700, 60, 220, p.Land(0.5f), p.Land(0.8f));
        p.Water(700, 20);
        p.Shape("M60,760Q170,690 420,740L480,770Z", p.Land(0.8f), p.Land(1));
        for (var floor = 0; floor < 4; floor++)
        {
            // Each floor stands 54 higher and is 0.14 smaller, so the sizes are 1, 0.86, 0.72 and
            // 0.58. A floor begins just below the top of the roof beneath it and is drawn later,
            // so the tower has no gaps. The highest roof ends near 525, and the spire starts at
            // 530 to overlap it.
            p.At(175, 730 - floor * 54, 1 - floor * 0.14f, () =>
            {
                p.Box(-36, -50, 72, 50, p.Lit("#E0485A"), p.Lit("#A02848"));
                p.Box(-10, -32, 20, 24, C("#FFF0B0"), C("#FFB04A"), 3, 10);
                p.Shape("M-74,-52Q-40,-50 -24,-74H24Q40,-50 74,-52Q62,-38 40,-40H-40Q-62,-38 -74,-52Z", p.Land(0.7f), p.Land(1));
            });
        }

        p.Stroke("M175,530V486", p.Land(1), 4);
        p.Stroke("M-196,830V730M-104,830V730M-210,752H-90M-224,722Q-150,736 -76,722", p.Lit("#F0485A", 0.15f), 12);
        foreach (var (x, y, size) in new[] { (-330f, 240f, 1f), (400f, 130f, -0.95f), (-820f, 130f, 1.7f), (830f, 330f, -1.6f) })
        {
            p.At(x, y, size, () =>
            {
                // The branch begins far outside the group's origin, so that it seems to grow in
                // from beyond the picture. The flowers are scattered only around its outer end,
                // where the twigs are.
                p.Stroke("M-480,-260Q-200,-20 0,0Q110,30 230,-4M90,14Q130,60 190,74M40,6Q80,-40 140,-52", C("#4A2040"), 9);
                for (var i = 0; i < 26; i++) Things.Flower(p, p.Any(-60, 230), p.Any(-56, 76), p.Any(0.16f, 0.34f));
            });
        }
    }

    /// <summary>
    /// The first ten lanterns stay low, between 780 and 880, and each phase adds 22 that float
    /// between 180 and 660: phase 0 has 10, phase 1 has 32. Even ones are drawn towards the middle
    /// by 0.35, within 266 of it, while odd ones spread over the full width.
    /// </summary>
    public static void Lanterns(Painting p, int phase)
    {
        for (var i = 0; i < 10 + phase * 22; i++)
        {
            var y = i < 10 ? p.Any(780, 880) : p.Any(180, 660);
            p.At(p.Any(-760, 760) * (i % 2 == 0 ? 0.35f : 1), y, p.Any(0.5f, 1), () =>
                p.Shape("M-10,16L-14,-12Q0,-24 14,-12L10,16Z", C("#FF9A4A"), C("#FFF4C0"), 16));
        }
    }

    public static void Reef(Painting p)
    {
        p.Sky(900);
        for (var i = -6; i <= 6; i++) p.Beam(i * 90, -60, -i * 5, 760, 54, p.Light.Alpha(0.15f));
        p.At(0, 370, 1.05f, () =>
        {
            // The belly and the fin are drawn over the body, and the belly follows its lower edge.
            // The whole whale is one group, so the tilt of -8 turns its parts together.
            p.Shape(
                "M-190,0C-190,-90 -40,-92 50,-40C100,-12 140,-20 156,-56Q130,-76 134,-104Q164,-96 174,-76Q196,-92 224,-84Q212,-56 184,-50"
                + "C170,40 60,84 -70,74C-150,68 -190,40 -190,0Z", p.Lit("#7AB8FF"), p.Lit("#2A4AC0"), 14);
            p.Shape("M-188,14Q-60,44 96,48Q20,82 -70,74C-140,68 -180,46 -188,14Z", p.Lit("#F0F8FF", 0.15f), p.Lit("#A8C8F0"));
            p.Shape("M-40,36Q-20,104 36,106Q30,60 4,34Z", p.Lit("#4A7AE0"), p.Lit("#2A3AA0"));
            p.Dot(-118, -2, 7, p.Mood.High);
            p.Dot(-116, -4, 2.4f, White);
        }, -8);
        p.Ridge(760, 110, 170, p.Land(0.4f), p.Land(0.7f));
        for (var i = 0; i < 34; i++)
            p.Stroke($"M{p.Any(-800, 800)},880q-22,-40 0,-80t0,-80t0,{p.Any(-90, -20)}", p.Lit("#38D0A0", p.Any(0.4f, 0.7f)), p.Any(7, 12));
        p.Ridge(880, 46, 200, p.Lit("#E8C898", 0.5f), p.Land(0.8f));
        SKColor[] corals = [p.Accent, p.Lit("#FF9A5A", 0.15f), p.Lit("#C08BFF", 0.15f)];
        for (var i = 0; i < 13; i++)
        {
            var colour = corals[i % 3];
            // Corals stand 124 apart from -744 to 744, give or take 20. The sign of the size flips
            // every second one, so that one outline does not look repeated, and the three colours
            // take turns.
            p.At((i - 6) * 124 + p.Any(-20, 20), 885, p.Any(0.7f, 1.35f) * (i % 2 * 2 - 1), () =>
                p.Stroke(
                    "M0,0V-110M0,-30Q-44,-34 -46,-84M-38,-52Q-66,-52 -70,-70M0,-52Q36,-56 38,-104M28,-66Q58,-64 60,-82M0,-84Q-18,-90 -20,-122", colour, 13, 6));
        }

        foreach (var (x, y, size) in new[] { (-170f, 560f, 0.8f), (-520f, 300f, 1.4f), (470f, 420f, 1.1f),
            (660f, 220f, 0.8f) }) p.Jellyfish(x, y, size, p.Accent);
    }

    /// <summary>
    /// The palm is drawn around the foot of its trunk, which always stands at y = 830, and a
    /// negative size flips it. The trunk ends at (76, -430), where the leaves are joined.
    /// </summary>
    static void Palm(Painting p, float x, float size) => p.At(x, 830, size, () =>
    {
        p.Shape("M-16,0Q-10,-260 70,-430L82,-426Q16,-260 16,0Z", p.Lit("#B8703A", 0.2f), p.Lit("#5A2A28", 0.25f));
        // Three leaves go to the right and three, flipped by a side of -1, to the left. Their
        // turns have nearly opposite values, such as -50 and 52, which keeps the crown balanced
        // without making it exactly even.
        foreach (var (turn, side) in new[] { (-50, 1), (-12, 1), (28, 1), (52, -1), (14, -1), (-26, -1) })
            p.At(76, -430, side, () => p.Shape("M0,0Q70,-62 150,22Q74,-10 0,0Z", p.Lit("#58E09A", 0.3f), p.Lit("#14806A", 0.4f)), turn);
        // The nuts come last so that they cover the point where the leaves meet.
        p.Dot(68, -418, 10, p.Lit("#6A3A2A"));
        p.Dot(86, -416, 9, p.Lit("#6A3A2A"));
    });
}
