/*
 * Paints objects, plants and animals on the given Cover, building a motif from layered paths with
 * the hindmost first. Shapes that recur are described once round a local origin and then placed by
 * shifting, turning and scaling the canvas, in that order, between Save and Restore. Bell serves
 * Bells alone, while Flower serves Blossom and is called from Scenery as well, so a change to it
 * shows on more than one cover. No mutable state is held between calls.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Covers;

/// <summary>Motifs that are things, plants and animals.</summary>
static class Things
{
    static readonly SKColor White = SKColors.White;

    public static void Violin(Cover cover)
    {
        var canvas = cover.Canvas;
        // Three of them, one after the other, as the voices come in.
        for (var voice = 2; voice >= 0; voice--)
        {
            canvas.Save();
            // The loop counts down, so the faintest violin is painted first and voice 0 ends up in
            // front. Voices 0, 1 and 2 stand at (196, 286), (284, 246) and (372, 206), rising to
            // the right.
            canvas.Translate(236 + voice * 88 - 40, 286 - voice * 40);
            canvas.RotateDegrees(24);
            // Scales are 1.24, 1.07 and 0.90. Shift and turn are set first, so the scale changes
            // the violin's size and not its place.
            canvas.Scale(1.24f - voice * 0.17f);
            // Opacity falls to 0.67 and 0.34 for the rear violins. A fourth voice would get 0.01
            // and hardly be seen.
            var alpha = 1 - voice * 0.33f;
            cover.Shape(
                "M0,-62C40,-62 64,-44 62,-12C60,8 40,14 42,34C46,56 78,62 78,104C78,146 44,168 0,168S-78,146 -78,104C-78,62 -46,56 -42,34C-40,14 -60,8 -62,-12C-64,-44 -40,-62 0,-62Z",
                SKColor.Parse("#FFE3A8").Alpha(alpha), SKColor.Parse("#F0702E").Alpha(alpha), voice == 0 ? 26 : 10);
            var dark = SKColor.Parse("#3A1240").Alpha(alpha);
            cover.Shape("M-11,-190H11L14,60H-14Z", dark, dark);
            cover.Shape("M-16,-214Q0,-236 16,-214L13,-182H-13Z", dark, dark);
            cover.Stroke("M-40,46C-52,66 -30,76 -40,98M40,46C52,66 30,76 40,98", dark, 6);
            cover.Shape("M-26,82H26V91H-26ZM-12,116H12L8,152H-8Z", dark, dark);
            // The strings multiply their own 0.75 by alpha, so they fade with their violin: about
            // 0.26 on the last.
            cover.Stroke("M-7,-186L-9,126M0,-186V126M7,-186L9,126", White.Alpha(0.75f * alpha), 1.8f);
            canvas.Restore();
        }
    }

    public static void Leaves(Cover cover)
    {
        cover.Stroke("M256,470C250,380 262,330 256,250S240,120 300,70", SKColor.Parse("#E9FFD0"), 9, 10);
        // The leaf grows rightwards from (0, 0), so each position in the list below is the point
        // where it joins the stem.
        const string leaf = "M0,0C30,-46 92,-60 150,-34C112,14 50,34 0,0Z";
        foreach (var (x, y, turn, size) in new[]
                 {
                     (256f, 430f, -20f, 1.05f), (254f, 400f, 200f, 1.1f), (258f, 330f, -26f, 1f), (258f, 300f, 206f, 1f),
                     (256f, 230f, -34f, 0.85f), (252f, 204f, 214f, 0.85f), (262f, 140f, -44f, 0.6f), (268f, 122f, 228f, 0.62f),
                     (298f, 74f, -64f, 0.5f),
                 })
        {
            cover.Canvas.Save();
            cover.Canvas.Translate(x, y);
            cover.Canvas.RotateDegrees(turn);
            // Leaves turned by about 200 degrees point left and would hang upside down, so their y
            // is flipped. After that a turn of 200 is the exact mirror image of -20: at size 1 the
            // tips land 129 to either side and 83 above the joint.
            cover.Canvas.Scale(size, turn > 90 ? -size : size);
            cover.Shape(leaf, SKColor.Parse("#F4FFC4"), SKColor.Parse("#3FC98A"), 10);
            cover.Stroke("M6,-3C50,-22 90,-34 132,-34", SKColor.Parse("#1E8F72").Alpha(0.6f), 4);
            cover.Canvas.Restore();
        }

        cover.Sparkle(120, 130, 26);
        cover.Sparkle(410, 190, 34);
    }

    public static void Rose(Cover cover)
    {
        cover.Stroke("M256,300C262,380 240,440 250,512", SKColor.Parse("#8FF0C0"), 12, 8);
        cover.Shape("M254,420C300,366 366,366 396,384C374,430 310,452 254,420Z", SKColor.Parse("#B0FFD4"), SKColor.Parse("#2FA88A"), 8);
        cover.Shape("M250,452C206,404 146,404 118,420C142,462 200,484 250,452Z", SKColor.Parse("#B0FFD4"), SKColor.Parse("#2FA88A"), 8);
        var outer = SKColor.Parse("#FF7AB8");
        var inner = SKColor.Parse("#FFE3F2");
        // Four rings of five petals go from the largest to the smallest, each covering the middle
        // of the one before.
        for (var ring = 0; ring < 4; ring++)
        {
            // Sizes are 1, 0.77, 0.54 and 0.31; a fifth ring would shrink to 0.08.
            var size = 1 - ring * 0.23f;
            // Dividing by 3.4 rather than 3 stops the innermost ring at 0.88 of the way, short of
            // the full inner colour.
            var light = outer.Mix(inner, ring / 3.4f);
            cover.Around(256, 210, 5, () =>
            {
                cover.Canvas.Save();
                // The petal is drawn from the rose's centre, so the origin is moved there before
                // scaling; otherwise smaller rings would drift towards the canvas corner. The
                // ring's turn of 36 degrees is half the 72 between petals, which sets them over
                // the gaps of the ring outside.
                cover.Canvas.Translate(256, 210);
                cover.Canvas.Scale(size);
                cover.Shape("M0,10C-70,-10 -92,-84 -50,-126C-24,-150 24,-150 50,-126C92,-84 70,-10 0,10Z", light,
                    light.Mix(SKColor.Parse("#B0248A"), 0.55f), ring == 0 ? 18 : 6);
                cover.Canvas.Restore();
            }, ring * 36);
        }

        cover.Disc(256, 210, 13, SKColor.Parse("#FFF0C0"), SKColor.Parse("#FFC04A"), 8);
    }

    /// <summary>
    /// Stalk and leaf go behind the fruit. The arrow is painted last as two separate pieces, with
    /// nothing between x = 118 and 400; since the apple spans 108 to 404, the missing shaft seems
    /// to run through it.
    /// </summary>
    public static void Apple(Cover cover)
    {
        cover.Stroke("M262,176C258,140 270,112 292,92", SKColor.Parse("#6B3A1E"), 13);
        cover.Shape("M282,118C306,70 366,62 400,74C388,120 330,142 282,118Z", SKColor.Parse("#E4FFB0"), SKColor.Parse("#3FB06A"), 8);
        cover.Shape(
            "M256,182C204,140 108,158 108,272C108,366 176,448 222,448C240,448 246,440 256,440S272,448 290,448C336,448 404,366 404,272C404,158 308,140 256,182Z",
            SKColor.Parse("#FF8A7A"), SKColor.Parse("#C8143C"), 26);
        cover.Stroke("M150,250C154,216 174,198 198,194", White.Alpha(0.75f), 14, 6);
        // The arrow, in at the left and out at the right.
        cover.Shape("M22,352L116,318L118,328L26,364ZM400,222L470,196L462,176L506,186L484,226L476,208L404,234Z", White, White, 8);
        // The feathers lie over the tail of the shaft, so they follow it.
        cover.Shape("M8,334L46,326L74,336L44,350ZM20,376L54,356L84,346L58,368Z", SKColor.Parse("#FFE08A"), SKColor.Parse("#FFB04A"), 6);
    }

    public static void Hat(Cover cover)
    {
        // Eight white keys of 64 fill the width of 512. Each is inset by 2 on both sides, leaving
        // gaps of 4, and runs to 520 so that its lower edge is off the canvas.
        for (var key = 0; key < 8; key++)
            cover.Shape($"M{key * 64 + 2},392H{key * 64 + 62}V520H{key * 64 + 2}Z", SKColor.Parse("#FFFBEA"), SKColor.Parse("#E8C9A0"));
        // A black key straddles the boundary at key * 64. Boundaries 3 and 7 are left out, which
        // gives the piano's groups of two and three.
        foreach (var key in new[] { 1, 2, 4, 5, 6 })
            cover.Shape($"M{key * 64 - 19},392H{key * 64 + 19}V462H{key * 64 - 19}Z", SKColor.Parse("#4A2030"), SKColor.Parse("#1E0C1A"));
        var dark = SKColor.Parse("#2A1028");
        cover.Canvas.Save();
        cover.Canvas.RotateDegrees(-10, 256, 230);
        cover.Shape("M150,110C190,90 322,90 362,110L344,286H168Z", SKColor.Parse("#6B3058"), dark, 18);
        cover.Shape("M160,232L164,278H348L352,232C300,246 212,246 160,232Z", SKColor.Parse("#FF8AA0"), SKColor.Parse("#E0345E"));
        // The brim comes after crown and band because it has to cover their lower edges.
        cover.Shape("M78,276C110,262 140,282 168,286H344C372,282 402,262 434,276C440,318 360,336 256,336S72,318 78,276Z",
            SKColor.Parse("#7A3A66"), dark, 10);
        cover.Stroke("M182,128L192,226", White.Alpha(0.35f), 12, 6);
        cover.Canvas.Restore();
        cover.Sparkle(412, 108, 34);
        cover.Sparkle(94, 150, 24);
    }

    public static void Bells(Cover cover)
    {
        cover.Stars(51, 50, 500);
        // Opposite turns swing the mouths outwards and bring the tops together, near x = 198 and
        // 316. The bow is painted afterwards to hide them.
        Bell(cover, 178, 214, 14, 1);
        Bell(cover, 336, 224, -14, 1);
        cover.Shape("M256,110C216,60 150,62 150,100S214,136 256,110C298,136 362,138 362,100S296,60 256,110Z", SKColor.Parse("#FF9AA8"),
            SKColor.Parse("#D8244E"), 12);
        cover.Disc(256, 108, 22, SKColor.Parse("#FFC0CA"), SKColor.Parse("#E8385E"));
    }

    /// <summary>
    /// Places a bell by its local origin, 84 below its crown, and turns it about that point.
    /// </summary>
    static void Bell(Cover cover, float x, float y, float turn, float size)
    {
        cover.Canvas.Save();
        cover.Canvas.Translate(x, y);
        cover.Canvas.RotateDegrees(turn);
        cover.Canvas.Scale(size);
        // The clapper spans 154 to 202 and the bell's mouth is at 164, so painting the bell second
        // leaves only the lower part showing.
        cover.Disc(0, 178, 24, SKColor.Parse("#FFE9A0"), SKColor.Parse("#D8802A"));
        cover.Shape("M0,-84C62,-84 70,-20 74,50C78,100 92,122 110,140V164H-110V140C-92,122 -78,100 -74,50C-70,-20 -62,-84 0,-84Z",
            SKColor.Parse("#FFF6C4"), SKColor.Parse("#F0982E"), 26);
        cover.Stroke("M-92,136H92", SKColor.Parse("#B85A1E").Alpha(0.5f), 6);
        cover.Stroke("M-40,-30C-50,10 -48,50 -56,84", White.Alpha(0.75f), 12, 5);
        cover.Canvas.Restore();
    }

    public static void Bee(Cover cover)
    {
        using (var trail = SKPath.ParseSvgPathData("M30,430C120,500 220,430 170,350C130,290 60,340 110,400C170,470 300,440 320,330"))
        using (var dots = Brush.Fill(White).Stroke(9))
        {
            // The pattern is 1 on and 24 off, so a mark falls at every 25 units along the trail.
            dots.PathEffect = SKPathEffect.CreateDash([1, 24], 0);
            cover.Canvas.DrawPath(trail, dots);
        }

        cover.Canvas.Save();
        cover.Canvas.RotateDegrees(-24, 300, 220);
        cover.Shape("M280,170C220,60 150,70 160,124C168,164 230,184 280,180Z", White.Alpha(0.95f), White.Alpha(0.45f), 14);
        cover.Shape("M310,168C300,50 380,30 394,84C404,126 350,166 310,180Z", White.Alpha(0.95f), White.Alpha(0.45f), 14);
        // The body path is kept in a variable because it is used twice, for the fill and as the
        // clip for the stripes.
        using (var body = SKPath.ParseSvgPathData(
            "M180,240C180,180 250,164 310,168C380,172 424,204 424,246C424,292 372,318 306,318C240,318 180,296 180,240Z"))
        {
            cover.Shape(body, SKColor.Parse("#FFF08A"), SKColor.Parse("#FFA51E"), 20);
            // This inner Save limits the clip to the stripes, which run past the body at both
            // ends. Its Restore lifts the clip but keeps the bee's tilt, so head and feelers are
            // drawn whole and at the same angle.
            cover.Canvas.Save();
            cover.Canvas.ClipPath(body, antialias: true);
            cover.Stroke("M232,150Q214,240 232,330M290,150Q272,240 290,330", SKColor.Parse("#2A1230"), 28);
            cover.Canvas.Restore();
        }

        cover.Disc(386, 232, 40, SKColor.Parse("#4A2050"), SKColor.Parse("#2A1230"));
        cover.Disc(398, 222, 11, White, White);
        cover.Stroke("M398,196C408,166 426,156 442,160M414,204C432,184 450,182 462,190", SKColor.Parse("#2A1230"), 7);
        cover.Canvas.Restore();
    }

    public static void Blossom(Cover cover)
    {
        cover.Stroke("M-10,440C120,420 180,330 290,300S440,200 530,120", SKColor.Parse("#6B3A4E"), 20);
        cover.Stroke("M190,350C220,260 210,210 250,150M380,262C420,300 440,340 490,360", SKColor.Parse("#6B3A4E"), 11);
        foreach (var (x, y, size) in new[] { (250f, 140f, 1.15f), (160f, 352f, 0.9f), (330f, 262f, 1.3f), (444f, 180f, 0.9f),
            (474f, 352f, 0.8f), (70f, 420f, 0.7f) })
            Flower(cover, x, y, size);

        // Loose petals carry their own turn, as they do not pass through Flower.
        foreach (var (x, y, turn) in new[] { (110f, 180f, 20f), (210f, 440f, 70f), (360f, 430f, 130f), (90f, 280f, 200f),
            (400f, 70f, 40f) })
        {
            cover.Canvas.Save();
            cover.Canvas.Translate(x, y);
            cover.Canvas.RotateDegrees(turn);
            cover.Shape("M0,16C-16,4 -14,-14 0,-18C14,-14 16,4 0,16Z", White, SKColor.Parse("#FFA8CE"), 5);
            cover.Canvas.Restore();
        }
    }

    /// <summary>
    /// Draws a five-petalled flower centred on (x, y). The origin is moved there first, so petals
    /// and heart are written round (0, 0) and scale in place.
    /// </summary>
    public static void Flower(Cover cover, float x, float y, float size)
    {
        cover.Canvas.Save();
        cover.Canvas.Translate(x, y);
        cover.Canvas.Scale(size);
        // The remainder x % 40 serves as the start angle: 250 gives 10 degrees, 474 gives 34.
        // Neighbours look different without another parameter, but moving a flower sideways also
        // turns it.
        cover.Around(0, 0, 5,
            () => cover.Shape("M0,4C-34,-8 -38,-48 -12,-60L0,-50L12,-60C38,-48 34,-8 0,4Z", White, SKColor.Parse("#FF8FC0"), 7), x % 40);
        cover.Disc(0, 0, 11, SKColor.Parse("#FFF0B0"), SKColor.Parse("#FF9A5A"));
        cover.Canvas.Restore();
    }

    public static void Organ(Cover cover)
    {
        cover.Around(256, 170, 16, () => cover.Shape("M256,170L244,-160H268Z", White.Alpha(0.02f), White.Alpha(0.16f)));
        var heights = new[] { 150, 190, 236, 290, 350, 290, 236, 190, 150 };
        for (var pipe = 0; pipe < heights.Length; pipe++)
        {
            // Index 4 is the middle of nine pipes and lands on 256; the outer ones are at 56 and
            // 456. Adding or removing heights means changing that 4.
            var x = 256 + (pipe - 4) * 50;
            // Pipes share a foot at 430, so a greater height means a smaller top: 150 gives 280
            // and 350 gives 80.
            var top = 430 - heights[pipe];
            cover.Shape($"M{x - 20},{top}A20,9 0 0 1 {x + 20},{top}V430H{x - 20}Z", SKColor.Parse("#FFF2C4"), SKColor.Parse("#C05A8A"), 12);
            // Two arcs, there and back, close into the dark oval of the pipe's opening.
            cover.Shape($"M{x - 12},{top}A12,5 0 0 0 {x + 12},{top}A12,5 0 0 0 {x - 12},{top}Z", SKColor.Parse("#4A1A5E"),
                SKColor.Parse("#4A1A5E"));
            cover.Shape($"M{x - 10},396L{x},378L{x + 10},396Z", SKColor.Parse("#3A1250"), SKColor.Parse("#3A1250"));
            // The highlight starts 26 below the top and ends at 370, leaving 64 on the shortest
            // pipe. A height under 86 would make it run upwards.
            cover.Stroke($"M{x - 12},{top + 26}V370", White.Alpha(0.6f), 4);
        }

        // The case goes over the pipes' feet at 430, and the gold line then covers the edge
        // between them.
        cover.Shape("M0,430H512V512H0Z", SKColor.Parse("#5A2478"), SKColor.Parse("#1A0A30"));
        cover.Stroke("M0,432H512", SKColor.Parse("#FFD98A"), 6, 10);
    }
}
