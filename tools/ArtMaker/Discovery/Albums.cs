/*
 * Paints one motif per album onto a Cover that the caller has made and will save, in coordinates
 * where 512 units span the picture. DiscoverySet keeps these methods in its table and calls them
 * through a delegate, so they share one signature and hold no state between calls. Shapes go down
 * from back to front: moving a statement changes what hides what.
 */
using SkiaSharp;
using Starlume.ArtMaker.Covers;

namespace Starlume.ArtMaker.Discovery;

/// <summary>Motifs of the albums.</summary>
static class Albums
{
    public static void MirrorBall(Cover cover)
    {
        string[] lights = ["#FFFFFF", "#C8F4FF", "#FFB0E0", "#B89AFF", "#7A6AE8", "#E8DCFF"];
        // The fixed seed gives the facets the same colours on each run, so drawing the set again
        // does not change the picture.
        var chance = new Random(4);
        cover.Around(256, 220, 10, () => cover.Fill("M256,220L216,-200H296Z", "#00FFFFFF", "#55FFFFFF"), 18);
        for (var row = 0; row < 2; row++)
        {
            for (var column = -4; column < 4; column++)
            {
                // Each tile is narrower at its far edge: row 0, column 0 runs from 259 to 317 at y
                // 424 and from 259 to 337 at y 462. The 6 taken off each width is the joint
                // between tiles, and row 1 ends at 466 + 46 = 512.
                var (y, near, far) = (424 + row * 42, 84 + row * 22, 64 + row * 22);
                // Adding 8 keeps the sum at 4 or more. In C# the remainder of a negative number is
                // negative, which would break the cycle of three colours.
                var colour = (row + column + 8) % 3 == 0 ? "#FF5C9E" : (row + column + 8) % 3 == 1 ? "#3FE0FF" : "#5A2BC8";
                cover.Fill($"M{259 + column * far},{y}h{far - 6}L{253 + (column + 1) * near},{y + 38 + row * 8}h{6 - near}Z", colour,
                    "#3A1A9A", 6);
            }
        }

        cover.Line("M256,0V90", "#E8DCFF", 6);
        cover.Dot(256, 220, 138, "#C8B0FF", "#3A2490", 26);
        for (var band = -4; band < 4; band++)
        {
            for (var slice = -4; slice < 4; slice++)
            {
                // The inset of 0.06 on each side lets the disc below show through as a seam
                // between facets.
                var facet =
                    $"M{On(band + 0.06, slice + 0.06)}L{On(band + 0.06, slice + 0.94)}L{On(band + 0.94, slice + 0.94)}L{On(band + 0.94, slice + 0.06)}Z";
                cover.Fill(facet, lights[chance.Next(lights.Length)], band > 0 ? "#8A72E8" : "#E0D4FF");
            }
        }

        cover.Sparkle(178, 150, 52);
        cover.Sparkle(372, 286, 32);

        // Projects a point on the front of a sphere: 4 steps are 90 degrees, so On(0, 0) is
        // 256,220 and On(0, 4) is 393,220. The culture is fixed because a decimal comma would be
        // read as a separator in the path.
        static string On(double band, double slice) => FormattableString.Invariant(
            $"{256 + 137 * Math.Cos(band * Math.PI / 8) * Math.Sin(slice * Math.PI / 8):0.#},{220 + 137 * Math.Sin(band * Math.PI / 8):0.#}");
    }

    public static void Stage(Cover cover)
    {
        cover.Fill("M0,420H512V512H0Z", "#4A1E50", "#1A0A28");
        cover.Fill("M226,0H286L400,452C400,492 112,492 112,452Z", "#10FFF0C0", "#80FFE0A0", 10);
        cover.Turned(-10, () =>
        {
            cover.Fill("M166,176C216,196 296,196 346,176C366,290 326,388 256,400C186,388 146,290 166,176Z", "#FFF4C8", "#F0A03A", 18);
            cover.Mirrored(() => cover.Fill("M190,268C198,240 226,236 240,256C226,268 208,272 190,268Z", "#3A1040"));
            cover.Fill("M212,352C218,304 294,304 300,352C274,336 238,336 212,352Z", "#3A1040");
        });
        cover.Mirrored(() =>
        {
            cover.Fill("M0,0H190C180,150 130,270 62,330C92,390 104,450 104,512H0Z", "#F03A62", "#7A0E3A", 12);
            cover.Line("M140,20C130,140 96,250 44,324M84,20C80,140 60,240 26,318M40,350C58,400 64,460 62,512", "#50400020", 12);
            cover.Line("M0,318C24,338 46,340 66,330", "#FFC94A", 13, 4);
        });
        // Four swags of 128 fill the width. They come last to hide the tops of the curtains.
        for (var x = 0; x < 512; x += 128) cover.Fill($"M{x},0h128V34C{x + 108},92 {x + 20},92 {x},34Z", "#A81446", "#F0466A", 4);
    }

    public static void Comet(Cover cover)
    {
        cover.Turned(-24, () =>
        {
            // The row runs from -110 to 629, well past the square, so that the turn leaves no
            // corner bare.
            for (var key = 0; key < 12; key++) cover.Box(SKRect.Create(-110 + key * 62, 356, 57, 260), 8, "#FFFFFF", "#FFC8B0");
            // Black key n is centred on the gap before white key n. Leaving out 3, 7 and 10 gives
            // a keyboard's groups of two and three.
            foreach (var key in (int[])[1, 2, 4, 5, 6, 8, 9, 11])
                cover.Box(SKRect.Create(-131 + key * 62, 350, 37, 110), 7, "#2A1040", "#4A2068");
            foreach (var (y, from) in new[] { (138, 60), (176, -30), (214, 30), (252, -60), (290, 70) })
                cover.Line($"M{from},{y}H250", "#90FFFFFF", 11, 6);
        });
        using var star = Shapes.Star(330, 170, 124, turn: 12);
        cover.Shape(star, SKColors.White, SKColor.Parse("#FFE07A"), 24);
        cover.Sparkle(96, 96, 28);
    }

    public static void SleepingMoon(Cover cover)
    {
        cover.Stars(7, 70, 400);
        cover.Fill("M296,76A158,158 0 1 0 412,296A132,132 0 0 1 296,76Z", "#FFF6D0", "#FFC86A", 28);
        cover.Line("M158,240C168,260 194,262 208,244M196,310C210,326 234,328 250,316", "#9A5A2A", 8);
        cover.Dot(164, 286, 17, "#70FF8A7A");
        foreach (var (x, y, radius) in new[] { (30, 450, 84), (150, 440, 70), (400, 420, 78), (500, 440, 70) })
            cover.Dot(x, y, radius, "#8A8AF0", "#3A349A", 6);
        foreach (var (x, y, radius) in new[] { (70, 520, 76), (270, 470, 96), (170, 510, 70), (400, 510, 80), (500, 530, 70) })
            cover.Dot(x, y, radius, "#E0DCFF", "#6A5AD0", 8);
        cover.Sparkle(384, 150, 36);
    }

    public static void Campfire(Cover cover)
    {
        cover.Stars(11, 60, 280);
        foreach (var (x, top) in new[] { (30, 130), (104, 210), (486, 120), (410, 220) })
            for (var y = top; y < 380; y += 56)
                cover.Fill($"M{x},{y}l{44 + (y - top) / 6},100h-{88 + (y - top) / 3}Z", "#0E4450", "#0A2238");
        cover.Fill("M0,420C140,390 372,390 512,420V512H0Z", "#3A2A48", "#140E28");
        cover.Canvas.Halo(256, 340, 250, SKColor.Parse("#A0FF8A3D"));
        cover.Line("M150,452L356,396", "#7A3E28", 38);
        cover.Line("M362,452L156,396", "#A85A32", 38);
        cover.Fill(
            "M262,104C276,180 352,222 352,316C352,378 308,410 256,410C200,410 160,376 160,318C160,280 180,252 200,228C204,254 212,264 222,270C216,206 232,150 262,104Z",
            "#FFB03A", "#FF4A4A", 24);
        cover.Fill("M260,250C272,296 308,316 308,358C308,392 284,408 256,408C226,408 204,390 204,360C204,322 246,300 260,250Z", "#FFFBD8",
            "#FFC94A", 10);
        foreach (var (x, y) in new[] { (330, 160), (190, 170), (306, 96) }) cover.Dot(x, y, 5, "#FFD88A", glow: 6);
    }

    public static void Amplifier(Cover cover)
    {
        cover.Line("M206,136V108H306V136", "#1E1446", 16);
        cover.Box(new(86, 130, 426, 430), 30, "#3A2A7A", "#160E3A", 16);
        cover.Box(new(106, 150, 406, 210), 12, "#FFE9A0", "#F0A03A");
        for (var x = 200; x < 400; x += 44)
        {
            cover.Dot(x, 180, 15, "#2A1646");
            // The pointers lean from left to right along the row: the division gives -6, -1, 2, 7
            // and 11.
            cover.Line($"M{x},180l{(x - 260) / 10},-9", "#FFFFFF", 4);
        }

        cover.Box(new(106, 224, 406, 410), 14, "#5A48B0", "#2E2070");
        cover.Fill("M276,236L200,330H250L234,400L314,300H262Z", "#FFFFFF", "#FFD84A", 18);
        cover.Line("M140,180C60,180 20,300 50,400S220,490 320,464S470,450 520,490", "#FF5C9E", 13, 8);
        cover.Dot(140, 180, 15, "#FFFFFF", "#FF9AC4");
        cover.Sparkle(436, 92, 34);
    }
}
