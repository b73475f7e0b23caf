/*
 * Draws reusable props onto a Painting, mostly in colours mixed from its mood. Methods that take a
 * position and size go through At, so their outlines are written around a local origin, which for
 * standing things is the foot. The others draw around 0, 0; those that take only a Painting can
 * serve directly as a Piece's drawing. Within each prop the order of calls is the depth: later
 * shapes cover earlier ones.
 */
using SkiaSharp;
using Starlume.ArtMaker.Covers;
using static Starlume.ArtMaker.Themes.Painting;

namespace Starlume.ArtMaker.Themes;

/// <summary>Things that several scenes show, and the pieces that move over them.</summary>
static class Props
{
    static readonly SKColor Dark = C("#2A1646");

    /// <summary>An animal that stands on the point and dances more wildly from mood to mood.</summary>
    public static void Performer(this Painting p, float x, float y, float size, Action<Cover> face, string fur, Action? gear = null) =>
        p.At(x, y, size, () =>
        {
            // The left arm for each mood, mirrored by Both; the hand goes from y = -50 in the
            // first mood to -150 in the last. The mood's index also picks the tilt about the feet,
            // so an index above 3 would throw.
            string[] arms = ["M-30,-92Q-58,-76 -56,-50", "M-30,-92Q-62,-90 -76,-110", "M-30,-92Q-66,-98 -88,-88",
                "M-30,-92Q-78,-108 -92,-150"];
            p.Both(() =>
            {
                // Limbs come before the body, which then hides where they join.
                p.Stroke("M-17,-40V-9h-7", C(fur).Mix(Dark, 0.2f), 19);
                p.Stroke(arms[p.Mood.Index], C(fur), 17);
            });
            p.Shape("M-30,-108H30Q46,-70 48,-34Q0,-18 -48,-34Q-46,-70 -30,-108Z", p.Accent.Mix(White, 0.2f), p.Accent.Mix(Dark, 0.35f), 8);
            p.Star(0, -62, 14, White, p.Light);
            p.Motif(0, -162, 0.36f, face);
            // Runs inside the same At as the body, so the gear is scaled and tilted with the
            // performer and lies over everything else.
            gear?.Invoke();
        }, new[] { 0, -4, 5, -2 }[p.Mood.Index]);

    /// <summary>
    /// Has no position of its own; the caller's transform places it. The sound hole comes after the
    /// neck to cover its lower end, and the strings come last, ending on the bridge at y = 55.
    /// </summary>
    public static void Guitar(this Painting p, SKColor top, SKColor bottom)
    {
        p.Shape("M0,-40C26,-46 46,-28 36,-2C30,12 56,22 56,52C56,98 -56,98 -56,52C-56,22 -30,12 -36,-2C-46,-28 -26,-46 0,-40Z", top, bottom,
            8);
        p.Box(-7, -150, 14, 160, C("#8A5A48"), Dark, 3);
        p.Box(-12, -182, 24, 38, top, bottom, 7);
        p.Dot(0, 18, 15, Dark);
        p.Box(-17, 52, 34, 8, Dark, Dark, 3);
        p.Stroke("M-4,-160V55M0,-160V55M4,-160V55", White.Alpha(0.6f), 0.8f);
    }

    public static void Fir(this Painting p, float x, float y, float size, SKColor top, SKColor bottom) => p.At(x, y, size, () =>
    {
        p.Box(-6, -16, 12, 18, bottom.Mix(Dark, 0.5f), Dark);
        // From the lowest, widest tier up, so that each tier overlaps the one below. For i = 3 the
        // half width is 60 and the foot -15; for i = 0 they are 24 and -96, with the tip at -142.
        for (var i = 3; i >= 0; i--)
        {
            var half = 24 + i * 12;
            var foot = -96 + i * 27;
            p.Shape(
                $"M0,{foot - 46}Q{half * 0.4f},{foot - 16} {half},{foot}Q0,{foot + 13} {-half},{foot}Q{-half * 0.4f},{foot - 16} 0,{foot - 46}Z", top, bottom);
        }
    });

    public static void Crowd(this Painting p, float y, float reach, SKColor colour)
    {
        // A reach of 300 gives 14 figures, from x = -300 to 272. Each takes three random numbers,
        // or four with a raised arm, so any change here also shifts what the same Painting draws
        // at random afterwards.
        for (var x = -reach; x <= reach; x += 44)
        {
            var top = y + p.Any(-14, 14);
            var lean = p.Any(-22, 22);
            if (p.Any(0, 1) < 0.55f)
            {
                p.Stroke($"M{x + 18},{top + 34}l{8 + lean / 2},-62", colour, 9);
                // The arm ends at top - 28, since 34 - 62 = -28, and the glowing stick starts just
                // above it, with the same sideways shift.
                p.Stroke($"M{x + 26 + lean / 2},{top - 32}l{lean / 4},-20", p.Any(0, 1) < 0.5f ? p.Accent : p.Light, 4.5f, 8);
            }

            p.Dot(x, top, 15, colour);
            p.Box(x - 25, top + 15, 50, 160, colour, colour, 20);
        }
    }

    public static void Truss(this Painting p, float y)
    {
        var steel = p.Mood.Low.Mix(White, 0.2f).Alpha(0.55f);
        p.Stroke($"M-800,{y}H800M-800,{y + 26}H800", steel, 4);
        // Each repeat is 52 wide, so 32 of them run from -806 to 858 and cross the whole scene
        // between the two rails.
        p.Stroke($"M-806,{y}" + string.Concat(Enumerable.Repeat("l26,26l26,-26", 32)), steel, 2);
        for (var i = -6; i <= 6; i++)
        {
            var colour = i % 2 == 0 ? p.Light : p.Accent;
            // A positive turn swings the beam to the left. Even lamps lean towards the middle, as
            // i = 2 turns by 10; odd ones take 26 degrees off and lean outwards, as i = 1 turns by
            // -21. Sign keeps both sides mirrored.
            p.Beam(i * 115, y + 42, i * 5 + (i % 2 == 0 ? 0 : -Math.Sign(i) * 26), 560, 70, colour.Alpha(0.24f));
            p.Box(i * 115 - 14, y + 24, 28, 22, p.Land(1), p.Land(1), 6);
            p.Disc(i * 115, y + 44, 9, White, colour, 16);
        }
    }

    public static void Speaker(this Painting p, float x, float y, float size) => p.At(x, y, size, () =>
    {
        p.Box(-50, -120, 100, 118, p.Land(0.6f), p.Land(1), 8);
        p.Stroke("M-46,-116H46V-6H-46Z", p.Accent.Alpha(0.5f), 2);
        foreach (var (high, radius) in new[] { (-94, 14), (-44, 31) })
        {
            p.Disc(0, high, radius, p.Mood.High, p.Mood.Mid);
            p.Ring(0, high, radius, p.Light.Alpha(0.6f), 2.5f);
            p.Disc(0, high, radius * 0.35f, p.Mood.Low, p.Mood.Mid);
        }
    });

    public static void Balloon(this Painting p, float x, float y, float size, SKColor first, SKColor second) => p.At(x, y, size, () =>
    {
        p.Stroke("M-15,72L-10,96M15,72L10,96", p.Land(1), 1.5f);
        p.Box(-12, 94, 24, 18, C("#C8875A"), C("#7A4438"), 4);
        for (var i = 0; i < 3; i++)
        {
            // Gives half widths of 62, 42 and 14 at the same height, so the narrower shapes leave
            // the wider ones showing as upright stripes. Only the widest glows.
            var half = 62 - i * i * 4 - i * 16;
            var colour = i % 2 == 0 ? first : second;
            p.Shape(
                $"M{-half},0A{half},64 0 0 1 {half},0C{half},32 {half * 0.45f},54 {half * 0.27f},74H{-half * 0.27f}C{-half * 0.45f},54 {-half},32 {-half},0Z",
                colour.Mix(White, 0.2f), colour.Mix(p.Mood.Mid, 0.4f), i == 0 ? 8 : 0);
        }

        p.Disc(0, 82, 5, White, Palette.Gold, 10);
    });

    public static void Jellyfish(this Painting p, float x, float y, float size, SKColor colour) => p.At(x, y, size, () =>
    {
        // The bit test gives 1 for negative odd numbers too, where % would give -1. Odd tentacles
        // are thus 14 longer on both sides.
        for (var i = -2; i <= 2; i++) p.Stroke($"M{i * 12},4q-10,18 0,34t0,{24 + (i & 1) * 14}", colour.Alpha(0.6f), 3.5f);
        p.Shape("M-40,4C-42,-52 42,-52 40,4q-10,10 -20,2q-10,9 -20,0q-10,9 -20,0q-10,8 -20,-2Z", colour.Mix(White, 0.5f),
            colour.Alpha(0.7f), 14);
        p.Stroke("M-24,-14Q-20,-26 -8,-28", White.Alpha(0.7f), 3.5f);
    });

    public static void Crystals(this Painting p, float x, float y, float size, SKColor colour, float turn = 0) => p.At(x, y, size, () =>
    {
        // Outer crystals first, so the tallest stands in front. The foot moves by half the lean,
        // to the same side, which fans them out: -48 starts at x = -24 and tips left at half size.
        foreach (var (lean, length) in new[] { (-48, 0.5f), (44, 0.55f), (-22, 0.8f), (24, 0.72f), (2, 1) })
        {
            p.At(lean * 0.5f, 0, length, () =>
            {
                p.Shape("M-16,0L-24,-130L0,-170L24,-130L16,0Z", colour.Mix(White, 0.35f), colour.Mix(p.Mood.Mid, 0.65f), 16);
                // Shades the right facet. It shares its outer corners with the outline above, so
                // the two must change together.
                p.Shape("M0,-170L24,-130L16,0H3L5,-124Z", p.Mood.High.Alpha(0.2f), p.Mood.High.Alpha(0.45f));
                p.Stroke("M-24,-130L5,-124L0,-170", White.Alpha(0.5f), 1.5f);
            }, lean);
        }
    }, turn);

    /// <summary>
    /// The foot is at y and the tip 100 above it, before scaling. A piece must leave room around
    /// that for the glow.
    /// </summary>
    public static void Flame(this Painting p, float x, float y, float size) => p.At(x, y, size, () =>
    {
        p.Shape("M0,0C-44,0 -40,-44 -20,-64C-18,-50 -10,-48 -8,-56C-8,-76 0,-90 8,-100C10,-70 36,-60 34,-28C32,-8 18,0 0,0Z", C("#FFC04A"),
            C("#FF4A3A"), 18);
        p.Shape("M0,0C-22,0 -18,-26 0,-48C18,-26 22,0 0,0Z", White, C("#FFD86B"));
    });

    public static void Planet(this Painting p, float radius, SKColor colour, bool ringed)
    {
        // Half of the ring: sweep 1 takes the upper arc, sweep 0 the lower. The upper is drawn
        // before the globe and the lower after it, so the ring seems to pass around. Outlines are
        // made for a radius of 100 and scaled.
        void Ring(int sweep) =>
            p.At(0, 0, radius / 100, () => p.Stroke($"M-165,0A165,38 0 0 {sweep} 165,0", p.Light.Alpha(0.75f), 13), -18);
        if (ringed) Ring(1);
        p.Disc(0, 0, radius, colour.Mix(White, 0.3f), colour.Mix(p.Mood.High, 0.65f), 12);
        // The bands overshoot the globe by 10 on each side and are clipped to its circle, so their
        // ends follow its edge.
        p.At(0, 0, radius / 100, () => p.Inside("M-100,0a100,100 0 0 1 200,0a100,100 0 0 1 -200,0Z", () =>
            p.Stroke("M-110,-56Q0,-34 110,-56M-110,-14Q0,10 110,-14M-110,44Q0,66 110,44", White.Alpha(0.16f), 17)), -18);
        if (ringed) Ring(0);
    }

    /// <summary>Two frames side by side: wings up and wings down.</summary>
    public static void Birds(Painting p)
    {
        // Each bird keeps to its own half of the 120 wide piece, around x = -30 and x = 30; a line
        // across 0 would show up in the other frame.
        p.Stroke("M-52,-9Q-38,-13 -30,3Q-22,-13 -8,-9", White, 4);
        p.Stroke("M9,7Q20,-7 30,0Q40,-7 51,7", White, 4);
    }

    public static void Airship(Painting p)
    {
        p.Shape("M-50,0L-84,-26L-78,0L-84,26Z", p.Accent, p.Mood.Mid);
        p.Box(-12, 20, 40, 16, p.Light, p.Mood.Low, 6, 6);
        // Covers the inner ends of the fins and the top of the cabin, so it has to follow them.
        p.Oval(4, 0, 72, 26, C("#E8DCFF"), C("#6A55C0"), 4);
        p.Stroke("M-44,2H54", p.Accent, 6, 8);
    }

    public static void Firework(Painting p)
    {
        p.Around(0, 0, 18, () =>
        {
            p.Stroke("M0,-36V-66", Palette.Gold.Alpha(0.8f), 2, 4);
            // The sparks reach about 80 from the middle before their glow, which has to fit the 90
            // that a piece 180 wide offers.
            p.Disc(0, -76, 3.5f, White, Palette.Pink, 7);
        });
        p.Around(0, 0, 9, () => p.Stroke("M0,-14V-42", Palette.Cyan, 2.5f, 5), 10);
    }

    public static void Ball(Painting p)
    {
        p.Disc(0, 0, 28, White, C("#D8D0F0"));
        SKColor[] colours = [Palette.Pink, Palette.Cyan, Palette.Gold];
        // The lambda reads the loop's shared i, which works because At calls it at once; kept for
        // later, it would see 3.
        for (var i = 0; i < 3; i++) p.At(0, 0, 1, () => p.Flat("M0,0Q-16,-10 -14,-24A28,28 0 0 1 14,-24Q0,-16 0,0Z", colours[i]), i * 120);
        p.Dot(0, 0, 5, White);
    }

    /// <summary>The flash of a tapped lane.</summary>
    public static void LaneFlash(Painting p)
    {
        p.Box(-110, -450, 220, 900, p.Light.Alpha(0), p.Light.Alpha(0.5f));
        // Arrows point up and fade as they climb, from 0.8 at y = 400 to 0.15 at y = -150. More
        // than seven would take the alpha below zero.
        for (var i = 0; i < 6; i++) p.Stroke($"M-90,{400 - i * 110}l90,-60l90,60", p.Light.Alpha(0.8f - i * 0.13f), 10);
    }
}
