/*
 * Paints one object per genre, each method taking a cover that DiscoverySet has made and will
 * save. Most objects are written upright and symmetrical about x 256, then tilted as a whole by
 * Turned, which keeps their coordinates simple. Parts are laid from back to front, and Within
 * confines patterns such as a grille or stripes to an outline. Nothing is kept between calls.
 */
using Starlume.ArtMaker.Covers;

namespace Starlume.ArtMaker.Discovery;

/// <summary>Motifs of the genres: one object each, bold enough for a small tile.</summary>
static class Genres
{
    const string Dark = "#2A1646";

    public static void Microphone(Cover cover)
    {
        cover.Turned(28, () =>
        {
            cover.Fill("M208,240H304L282,460C278,482 234,482 230,460Z", "#4A2490", Dark, 8);
            cover.Dot(256, 156, 96, "#FFFFFF", "#C8B0F0", 22);
            // The clip is 4 smaller than the head of radius 96, which leaves a plain rim around
            // the mesh. It turns with the microphone because it is set inside Turned.
            cover.Within(Shapes.Circle(256, 156, 92), () =>
            {
                for (var x = 40; x < 360; x += 36) cover.Line($"M{x},60l200,200M{x + 120},60l-200,200", "#508A5AD8", 5);
            });
            cover.Box(new(176, 212, 336, 252), 16, "#FFE9A0", "#F0A03A");
            cover.Box(new(245, 300, 267, 352), 11, "#FF9AC4");
        });
        cover.Sparkle(106, 130, 44);
        cover.Sparkle(408, 384, 34);
    }

    public static void ElectricGuitar(Cover cover) => cover.Turned(38, () =>
    {
        cover.Fill("M226,250H286L384,500C388,520 368,528 354,514L256,420L158,514C144,528 124,520 128,500Z", "#FFFFFF", "#FFD8B0", 20);
        cover.Box(new(238, 40, 274, 320), 4, "#4A2468", Dark);
        // The headstock rises to y -34, above the square, but the turn of 38 degrees brings its
        // tip down to about y 27.
        cover.Fill("M236,56L222,0L256,-34L290,0L276,56Z", "#FFFFFF", "#FFD8B0", 8);
        for (var y = 84; y < 300; y += 36) cover.Line($"M241,{y}H271", "#FFC94A", 4);
        cover.Box(new(226, 332, 286, 354), 6, Dark);
        cover.Box(new(222, 370, 290, 392), 6, Dark);
        cover.Dot(318, 426, 11, "#F0503A");
        cover.Dot(338, 460, 11, "#F0503A");
    });

    public static void GridSun(Cover cover)
    {
        cover.Stars(3, 30, 200);
        cover.Dot(256, 226, 146, "#FFE86A", "#FF3AA0", 24);
        // The clip is 1 wider than the sun, so no bright edge is left at the ends of the stripes.
        cover.Within(Shapes.Circle(256, 226, 147), () =>
        {
            // Stripes thicken downwards, since the lower edge moves by 33 and the upper by 30:
            // heights are 6, 9, 12 and 15.
            for (var i = 0; i < 4; i++) cover.Box(new(100, 208 + i * 30, 412, 214 + i * 33), 0, "#9A3AB8");
        });
        cover.Fill("M0,326H512V512H0Z", "#2A0F68", "#100830");
        foreach (var y in (int[])[326, 356, 402, 472]) cover.Line($"M0,{y}H512", "#3FE0FF", 5, 5);
        // The lines fan out from 56 apart at the horizon to 150 apart at the lower edge, where the
        // outer ones have left the picture.
        for (var i = -4; i <= 4; i++) cover.Line($"M{256 + i * 56},326L{256 + i * 150},512", "#3FE0FF", 5, 5);
    }

    public static void Loudspeaker(Cover cover)
    {
        cover.Mirrored(() => cover.Line("M100,220C78,270 78,330 100,380M58,186C26,256 26,344 58,414", "#C0FFFFFF", 13, 6));
        cover.Box(new(138, 66, 374, 446), 36, "#3A2A8A", "#160E48", 14);
        cover.Dot(256, 148, 44, "#FF9AD0", "#C83BE8", 10);
        cover.Dot(256, 148, 18, Dark);
        // The discs share a centre and must go from large to small, or the widest would hide the
        // others.
        cover.Dot(256, 316, 96, "#FF9AD0", "#A43BFF", 16);
        cover.Dot(256, 316, 74, "#1E1050", "#4A34A8");
        cover.Dot(256, 316, 32, "#FFFFFF", "#FFB0E0", 8);
    }

    public static void Cassette(Cover cover) => cover.Turned(-12, () =>
    {
        cover.Box(new(60, 128, 452, 384), 28, "#4A3490", Dark, 14);
        cover.Box(new(86, 152, 426, 312), 14, "#FFF6E8", "#FFDCC0");
        cover.Box(new(86, 196, 426, 222), 0, "#FF7A9E");
        cover.Box(new(138, 208, 374, 288), 40, Dark);
        cover.Mirrored(() =>
        {
            cover.Dot(180, 248, 28, "#FFFFFF");
            // A bar through the centre is laid down three times, which gives the reel six teeth.
            // Mirrored adds the second reel.
            cover.Around(180, 248, 3, () => cover.Line("M180,232V264", "#4A3490", 8));
        });
        cover.Box(new(226, 232, 286, 264), 6, "#8A72D8");
        cover.Fill("M160,332H352L372,384H140Z", "#7A62C8", "#5A44A8");
    });

    public static void Clapperboard(Cover cover) => cover.Turned(-8, () =>
    {
        cover.Box(new(96, 226, 416, 430), 20, "#3A2468", "#1A0E38", 12);
        Slat();
        // The same slat again, raised by 58 and swung by 18 degrees about the hinge at 100,222.
        // The hinge dot below uses unshifted coordinates, so the shift must end with this call.
        cover.Around(100, 222, 1, () =>
        {
            cover.Canvas.Translate(0, -58);
            Slat();
        }, -18);
        cover.Dot(108, 222, 14, "#FFC94A");
        cover.Fill("M226,306L306,352L226,398Z", "#FFE9A0", "#F0A03A", 10);

        // Each call builds its own clip, because Within disposes the one it gets. Stripes of 42 at
        // steps of 84 make light and dark equally wide.
        void Slat() => cover.Within(Shapes.Rounded(new(96, 222, 416, 276), 8), () =>
        {
            cover.Box(new(96, 222, 416, 276), 0, Dark);
            for (var x = 126; x < 440; x += 84) cover.Fill($"M{x},222h42l-30,54h-42Z", "#FFFFFF");
        });
    });

    public static void Lyre(Cover cover)
    {
        // The strings go first so that the crossbar and the foot of the frame cover their ends.
        for (var x = 211; x <= 301; x += 30) cover.Line($"M{x},140V392", "#F4E8FF", 6, 4);
        cover.Mirrored(
            () => cover.Line("M256,396C120,396 96,300 144,226C176,176 186,110 146,92C120,82 102,108 120,126", "#FFD06A", 30, 14));
        cover.Box(new(140, 128, 372, 152), 12, "#FFF4C8", "#F0A03A", 6);
        cover.Fill("M226,400H286L322,450H190Z", "#FFE090", "#F08A2E", 8);
        cover.Sparkle(430, 380, 32);
    }

    public static void Guitar(Cover cover) => cover.Turned(36, () =>
    {
        cover.Fill(
            "M256,206C330,206 350,250 332,302C324,330 374,358 374,420C374,488 316,512 256,512C196,512 138,488 138,420C138,358 188,330 180,302C162,250 182,206 256,206Z",
            "#FFE0A0", "#E8802E", 16);
        cover.Box(new(238, 30, 274, 290), 4, "#7A3E28", "#4A2420");
        cover.Box(new(226, -24, 286, 54), 14, "#FFD890", "#D8803A", 6);
        cover.Dot(256, 326, 40, "#3A1A20");
        cover.Ring(256, 326, 50, "#A8542A", 6);
        cover.Box(new(210, 420, 302, 442), 8, "#4A2420");
        // Last, so that the strings cross the sound hole; they end at 430, on the bridge.
        cover.Line("M246,40V430M256,40V430M266,40V430", "#FFF4D8", 3);
    });
}
