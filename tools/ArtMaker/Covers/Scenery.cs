/*
 * Paints landscapes and buildings on the given Cover, working from the sky down to the foreground
 * so that nearer layers cover farther ones. Many tones are mixed from the cover's own Top and
 * Bottom colours, which ties a scene to its background and lets far and near layers differ in
 * depth. Dome and Hills are shared painters that take a position and restore the canvas after
 * changing it. Volcano also borrows Things.Flower. Repeated details come from small loops whose
 * arithmetic is fixed, with no random numbers in them here.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Covers;

/// <summary>Motifs that are places.</summary>
static class Scenery
{
    static readonly SKColor White = SKColors.White;

    /// <summary>
    /// The 24 rays are 15 degrees apart and start at 7.5, half a step, so none points straight up.
    /// Their tips meet under the sun. The birds scale wings and line by size; at x = 330 and size
    /// 0.55 the left wing tip is 315.7, a fraction, so the path needs invariant formatting to keep
    /// its decimal point.
    /// </summary>
    public static void Sunrise(Cover cover)
    {
        cover.Around(256, 300, 24, () => cover.Shape("M256,300L246,60L256,20L266,60Z", White.Alpha(0.28f), White.Alpha(0.02f)), 7.5f);
        cover.Disc(256, 300, 104, SKColor.Parse("#FFF6D0"), SKColor.Parse("#FFB04A"), 60);
        // The hills go far to near. Shares of 0.25 and 0.55 give Top weights of 0.275 and 0.065,
        // so the lower ridge is closer to the Bottom colour, and mirroring it keeps the two
        // outlines from matching.
        Hills(cover, 330, 0.25f);
        Hills(cover, 390, 0.55f, mirrored: true);
        cover.Sparkle(110, 120, 34);
        cover.Sparkle(408, 96, 24);
        // Birds, up into the light.
        foreach (var (x, y, size) in new[] { (150f, 210f, 1f), (368f, 190f, 0.8f), (330f, 130f, 0.55f) })
            cover.Stroke(FormattableString.Invariant(
                $"M{x - 26 * size},{y - 8 * size}Q{x - 10 * size},{y - 14 * size} {x},{y}Q{x + 10 * size},{y - 14 * size} {x + 26 * size},{y - 8 * size}"), White, 5 * size);
    }

    public static void Domes(Cover cover)
    {
        cover.Stars(4, 40);
        var dark = cover.Bottom.Mix(SKColors.Black, 0.35f);
        // The large middle dome is painted first so that the side domes stand in front of it. All
        // three towers run past y = 512, and the two white banks drawn afterwards cover their
        // feet.
        Dome(cover, 256, 200, 1.25f, SKColor.Parse("#FFE08A"), SKColor.Parse("#E0783A"));
        Dome(cover, 126, 276, 0.95f, SKColor.Parse("#7BE0FF"), SKColor.Parse("#3A5BD8"));
        Dome(cover, 386, 276, 0.95f, SKColor.Parse("#9BF0B0"), SKColor.Parse("#2A9A7A"));
        cover.Shape("M0,440Q120,400 256,424T512,430V512H0Z", White, SKColor.Parse("#D0C0FF"));
        cover.Shape("M0,480Q160,440 300,470T512,462V512H0Z", SKColor.Parse("#E4DAFF"), dark.Mix(White, 0.4f));
    }

    /// <summary>
    /// Paints a tower and its dome round a local origin that lands on (x, y), with size scaling
    /// everything about that point. Local heights run from about -88 at the ball to 260 at the
    /// foot; at size 0.95 and y = 276 the foot lies at 523.
    /// </summary>
    static void Dome(Cover cover, float x, float y, float size, SKColor top, SKColor bottom)
    {
        cover.Canvas.Save();
        // Shift first, then scale: with the two swapped, x and y would be multiplied by size as
        // well.
        cover.Canvas.Translate(x, y);
        cover.Canvas.Scale(size);
        cover.Shape("M-40,62H40V260H-40Z", SKColor.Parse("#FFF4EA"), SKColor.Parse("#C98AB0"));
        cover.Shape("M-10,150V118A10,12 0 0 1 10,118V150Z", cover.Bottom, cover.Bottom);
        // The bulb reaches down to 68 while the tower starts at 62, so they overlap by 6 and no
        // gap shows at the neck.
        cover.Shape("M0,-74C6,-40 62,-22 62,22C62,48 46,64 40,68H-40C-46,64 -62,48 -62,22C-62,-22 -6,-40 0,-74Z", top, bottom, 16);
        cover.Stroke("M-6,-38C-40,-14 -44,30 -26,62M6,-38C40,-14 44,30 26,62M0,-44V62", White.Alpha(0.4f), 4);
        cover.Disc(0, -80, 8, top, top, 8);
        cover.Canvas.Restore();
    }

    public static void Palace(Cover cover)
    {
        cover.Stars(11, 30, 220);
        // The cutting circle sits 36 to the right and 22 above, so the crescent opens to the upper
        // right, and the star that follows is placed within that opening.
        using (var moon = Shapes.Circle(330, 150, 82))
        using (var bite = Shapes.Circle(366, 128, 72))
        using (var crescent = moon.Op(bite, SKPathOp.Difference))
            cover.Shape(crescent, SKColor.Parse("#FFFBE0"), SKColor.Parse("#FFD26A"), 34);
        using (var star = Shapes.Star(392, 128, 26))
            cover.Shape(star, White, SKColor.Parse("#FFE08A"), 16);
        var dark = cover.Bottom.Mix(SKColors.Black, 0.45f);
        var far = cover.Bottom.Mix(SKColors.Black, 0.1f);
        cover.Shape("M0,512V400H40V376Q70,330 100,376V400H380V370Q416,322 452,370V400H512V512Z", far, far);
        // The minarets are written out twice, at 70 and 442, both 186 from the centre. A change to
        // one needs the matching change in the next line.
        cover.Shape("M60,512V250L70,214L80,250V512ZM52,292H88V304H52Z", dark, dark);
        cover.Shape("M432,512V250L442,214L452,250V512ZM424,292H460V304H424Z", dark, dark);
        cover.Shape("M120,512V424H146C140,340 236,318 256,280C276,318 372,340 366,424H392V512Z", dark.Mix(cover.Top, 0.25f), dark);
        for (var window = 0; window < 5; window++)
        {
            // Windows are centred on 168, 212, 256, 300 and 344. The last ends at 354, inside the
            // palace wall at 366; a sixth would fall outside it.
            var x = 168 + window * 44;
            cover.Shape($"M{x - 10},490V456A10,14 0 0 1 {x + 10},456V490Z", SKColor.Parse("#FFE08A"), SKColor.Parse("#FF9A4A"), 10);
        }
    }

    public static void Mountain(Cover cover)
    {
        cover.Stars(21, 46, 260);
        var dark = cover.Bottom.Mix(SKColors.Black, 0.4f);
        cover.Shape("M-40,512L120,250L210,380L330,230L560,512Z", cover.Bottom.Mix(cover.Top, 0.35f), cover.Bottom);
        cover.Shape("M40,512L256,180L472,512Z", cover.Bottom.Mix(cover.Top, 0.12f), dark);
        // The cap's lower corners lie on the slopes: the mountain widens by 216 over a drop of
        // 332, so 96 below the peak it reaches about 62 to each side, from 194 to 318. Reshape
        // both together.
        cover.Shape("M256,180L318,276L286,262L262,292L234,260L194,276Z", White, SKColor.Parse("#FFC9DA"), 10);
        // The glow of the cave must be down before the eyes, which are dark discs within it.
        cover.Shape("M196,512C196,420 226,384 256,384S316,420 316,512Z", SKColor.Parse("#FFE9A0"), SKColor.Parse("#FF7A3A"), 40);
        // The king: two eyes in the cave's light, his crown above the peak.
        cover.Disc(238, 444, 9, dark, dark);
        cover.Disc(274, 444, 9, dark, dark);
        cover.Shape("M186,150L174,72L216,106L256,52L296,106L338,72L326,150Z", SKColor.Parse("#FFF0A8"), SKColor.Parse("#FFAE3A"), 26);
        // Balls sit on the three tall points of the crown, at 174, 256 and 338, and have to move
        // with them.
        cover.Disc(174, 68, 9, White, White, 8);
        cover.Disc(256, 46, 11, White, White, 8);
        cover.Disc(338, 68, 9, White, White, 8);
    }

    public static void River(Cover cover)
    {
        cover.Disc(256, 170, 78, White, SKColor.Parse("#BFEFFF"), 50);
        // Waves run from the farthest, at y = 236, to the nearest, at 476, and each one fills down
        // to 512 over the wave behind it.
        for (var wave = 0; wave < 6; wave++)
        {
            var y = 236 + wave * 48;
            // Reads as (wave % 2) * 64 - 96, so waves start at -96 or -32 in turn. Crest and
            // trough together take 128, so a shift of 64 puts the crests of one row over the
            // troughs of the next.
            var shift = wave % 2 * 64 - 96;
            var colour = SKColor.Parse("#A8F0FF").Mix(cover.Bottom, 0.15f + wave * 0.15f);
            // Each t mirrors the previous control point, which makes 64-wide crests and troughs
            // alternate. A control height of 34 lifts the curve by only 17.
            cover.Shape($"M{shift},{y}q32,-34 64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0V512H{shift}Z", colour,
                colour.Mix(cover.Bottom, 0.5f), 8);
            // The same curve again, left open, so that the light line follows the water's edge and
            // not the sides. Keep both strings alike.
            cover.Stroke($"M{shift},{y}q32,-34 64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0", White.Alpha(0.55f - wave * 0.07f),
                4);
        }

        // Lengths of 60, 48, 36 and 24 start 6 further right each time, so the glints stay centred
        // on 256, below the moon.
        for (var glint = 0; glint < 4; glint++)
            cover.Stroke($"M{226 + glint * 6},{262 + glint * 48}h{60 - glint * 12}", White.Alpha(0.8f), 6, 8);
    }

    public static void Swan(Cover cover)
    {
        cover.Stars(61, 40);
        cover.Disc(372, 118, 54, SKColor.Parse("#FFFBE8"), SKColor.Parse("#FFE0B0"), 40);
        cover.Shape("M0,356H512V512H0Z", cover.Bottom.Mix(cover.Top, 0.35f), cover.Bottom.Mix(SKColors.Black, 0.3f));
        cover.Shape(
            "M120,352C96,300 150,282 190,292C176,240 214,220 250,214C330,200 420,236 436,300C442,330 424,362 392,366H172C146,366 128,364 120,352Z",
            White, SKColor.Parse("#A9B4F5"), 12);
        // The neck starts inside the body in the same white, so the two merge. Beak and eye come
        // afterwards to lie on top of its upper end.
        cover.Stroke("M172,330C146,262 214,214 198,152C188,112 142,106 124,136", White, 32, 5);
        cover.Shape("M134,122L84,152L128,154Z", SKColor.Parse("#FFB04A"), SKColor.Parse("#FF7A3A"));
        cover.Disc(140, 130, 5, SKColor.Parse("#1A1550"), SKColor.Parse("#1A1550"));
        cover.Stroke("M250,326C300,322 350,300 380,262M262,348C330,348 384,326 414,290", SKColor.Parse("#9AA6F0"), 6);
        // Ripples widen towards the viewer, from 120 to 400 at first and from 48 to 454 at last,
        // while fading from 0.5 to 0.2.
        for (var ring = 0; ring < 4; ring++)
            cover.Stroke($"M{120 - ring * 24},{392 + ring * 30}H{400 + ring * 18}", White.Alpha(0.5f - ring * 0.1f), 5);
    }

    public static void Night(Cover cover)
    {
        cover.Stars(31, 70, 360);
        using (var moon = Shapes.Circle(190, 180, 100))
        using (var bite = Shapes.Circle(236, 150, 88))
        using (var crescent = moon.Op(bite, SKPathOp.Difference))
            cover.Shape(crescent, SKColor.Parse("#FFFDE8"), SKColor.Parse("#FFD98A"), 44);
        var dark = cover.Bottom.Mix(SKColors.Black, 0.4f);
        cover.Shape(
            "M0,512V400L40,360L80,400V380H120V340L160,300L200,340V412H236V330L262,240L288,330V412H330V370L372,326L414,370V400H450V380L482,350L512,380V512Z",
            cover.Bottom.Mix(cover.Top, 0.2f), dark);
        // Each pair is the upper left corner of a 16 by 24 window. The corners are picked by hand
        // to fall inside the skyline, so they need checking if its path changes.
        foreach (var (x, y) in new[] { (32, 420), (150, 360), (150, 410), (254, 370), (254, 430), (364, 400), (364, 450), (474, 420),
            (90, 450) })
            cover.Shape($"M{x},{y}h16v24h-16Z", SKColor.Parse("#FFE08A"), SKColor.Parse("#FFB04A"), 10);
        using var note = Shapes.Icon("music", 366, 170, 130);
        cover.Shape(note, White, SKColor.Parse("#BFD0FF"), 22);
    }

    public static void Moonlight(Cover cover)
    {
        cover.Stars(41, 50, 280);
        cover.Disc(256, 196, 110, White, SKColor.Parse("#C9D8FF"), 70);
        cover.Disc(224, 170, 20, SKColor.Parse("#D8E2FF"), SKColor.Parse("#C4D2FA"));
        cover.Disc(292, 222, 28, SKColor.Parse("#DCE6FF"), SKColor.Parse("#C0CEF8"));
        cover.Disc(268, 146, 11, SKColor.Parse("#D4DFFF"), SKColor.Parse("#C8D4FA"));
        cover.Shape("M0,336H512V512H0Z", cover.Top.Mix(cover.Bottom, 0.6f), cover.Bottom);
        // Nine strips of reflected light, with remainders standing in for chance so that every run
        // gives the same picture.
        for (var line = 0; line < 9; line++)
        {
            // Read as ((line * 5) % 4) * 17. The half widths become 74, 62, 50, 38, 94, 82, 70, 58
            // and 114: three steps shorter, then a jump out, growing overall.
            var half = 74 + line * 5 - line * 5 % 4 * 17;
            var shift = line * 7 % 5 * 9 - 18;
            cover.Stroke($"M{256 - half + shift},{352 + line * 17}H{256 + half + shift}",
                SKColor.Parse("#DCE6FF").Alpha(0.85f - line * 0.08f), 6, 5);
        }
    }

    public static void Volcano(Cover cover)
    {
        cover.Disc(330, 176, 104, SKColor.Parse("#FFE0D0"), SKColor.Parse("#FF5A6E"), 50);
        cover.Shape("M-60,470C100,420 170,280 212,196L226,202L242,194L258,203L274,194L290,202L302,196C344,280 412,420 572,470V512H-60Z",
            SKColor.Parse("#8A7BF0"), SKColor.Parse("#2A1E7A"));
        // The snow begins with the same seven rim points as the mountain. Alter them in both
        // paths, or the peak will show through or the snow will stick out.
        cover.Shape(
            "M212,196L226,202L242,194L258,203L274,194L290,202L302,196C322,236 340,266 356,292L326,276L308,306L284,272L258,318L234,274L208,304L190,278L158,294C176,264 194,234 212,196Z",
            White, SKColor.Parse("#E4DCFF"), 8);
        // Start and length are looked up by cloud, so the loop may not run beyond the three
        // entries in each array.
        for (var cloud = 0; cloud < 3; cloud++)
            cover.Stroke($"M{new[] { -20, 250, 60 }[cloud]},{392 + cloud * 42}h{new[] { 190, 300, 230 }[cloud]}",
                SKColor.Parse("#FFD0E8").Alpha(0.6f - cloud * 0.1f), 16, 6);
        cover.Stroke("M-10,40C70,60 120,70 196,58M86,62C110,90 130,104 160,112", SKColor.Parse("#5A2A48"), 11);
        // Flower derives its tilt from x, so the blossoms on the branch differ without an angle
        // here: 112 gives 32 degrees, 164 gives 4.
        foreach (var (x, y, size) in new[] { (40f, 50f, 0.75f), (112f, 76f, 0.9f), (196f, 58f, 0.7f), (164f, 116f, 0.6f) }) Things.Flower(
            cover, x, y, size);
        foreach (var (x, y) in new[] { (84f, 190f), (150f, 240f), (60f, 310f), (420f, 330f), (392f, 60f) }) Things.Flower(cover, x, y,
            0.26f);
    }

    public static void Ship(Cover cover)
    {
        cover.Disc(256, 230, 150, SKColor.Parse("#FFF0C0"), SKColor.Parse("#FFB060"), 50);
        // The tilt about (256, 400) covers masts, sails, flag and hull. It is undone before the
        // waves, so the sea stays level and washes over the hull's lower part.
        cover.Canvas.Save();
        // She has had a glass too many as well.
        cover.Canvas.RotateDegrees(-9, 256, 400);
        cover.Stroke("M196,380V96M300,380V70M388,370V140", SKColor.Parse("#5A2A38"), 9);
        // Each entry is mast x, top y, width and height, two sails to a mast. Both side edges bend
        // right as if wind came from the left: the first sail has its corners at 154 and 238, yet
        // its right edge swells to about 247.
        foreach (var (x, y, width, height) in new[] { (196f, 120f, 84f, 90f), (196f, 220f, 108f, 110f), (300f, 94f, 92f, 104f),
            (300f, 208f, 118f, 122f), (388f, 160f, 66f, 74f), (388f, 242f, 84f, 88f) })
            cover.Shape(FormattableString.Invariant(
                    $"M{x - width / 2},{y}Q{x},{y + 12} {x + width / 2},{y}Q{x + width * 0.72f},{y + height * 0.55f} {x + width / 2},{y + height}Q{x},{y + height - 20} {x - width / 2},{y + height}Q{x - width * 0.2f},{y + height * 0.5f} {x - width / 2},{y}Z"),
                White, SKColor.Parse("#FFC8A8"), 6);
        cover.Shape("M300,70L352,54L300,40Z", SKColor.Parse("#FF6A7A"), SKColor.Parse("#D8143C"));
        cover.Shape("M96,352L140,366H400L450,326L460,340C452,410 420,446 380,452H172C132,446 108,402 96,352Z", SKColor.Parse("#B8623E"),
            SKColor.Parse("#4A1E38"), 8);
        cover.Stroke("M118,392H446", SKColor.Parse("#FFD08A"), 6);
        cover.Canvas.Restore();
        for (var wave = 0; wave < 3; wave++)
        {
            var colour = SKColor.Parse("#5BE0E8").Mix(cover.Bottom, 0.15f + wave * 0.3f);
            // Starts move right by 30, to -110, -80 and -50. The path always closes from -110, and
            // the slanted side this leaves stays off the canvas.
            cover.Shape($"M{wave * 30 - 110},{408 + wave * 34}q32,-38 64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0t64,0V530H-110Z",
                colour, colour.Mix(cover.Bottom, 0.5f), 6);
        }
    }

    public static void Windmill(Cover cover)
    {
        cover.Stars(71, 44, 300);
        var dark = cover.Bottom.Mix(SKColors.Black, 0.45f);
        cover.Shape("M0,512V404H70V372H130V420H380V384H440V410H512V512Z", cover.Bottom.Mix(cover.Top, 0.2f), dark);
        cover.Shape("M196,470L218,238H294L316,470Z", SKColor.Parse("#FF8A8A"), SKColor.Parse("#B8123E"), 14);
        cover.Shape("M206,246C210,196 302,196 306,246Z", SKColor.Parse("#FFB0A0"), SKColor.Parse("#D8244E"));
        foreach (var (x, y) in new[] { (256, 290), (238, 356), (274, 356), (256, 424) })
            cover.Shape($"M{x - 9},{y + 26}V{y + 6}A9,9 0 0 1 {x + 9},{y + 6}V{y + 26}Z", SKColor.Parse("#FFF0B0"),
                SKColor.Parse("#FFB04A"), 12);
        // One upright sail is described and Around repeats it at quarter turns, beginning at 24
        // degrees. The sailcloth frame is on one side of the spar only, so the turning gives all
        // four the same sense of rotation.
        cover.Around(256, 226, 4, () =>
        {
            cover.Stroke("M256,226V34", SKColor.Parse("#FFE3C0"), 9, 6);
            cover.Stroke("M256,44H308V172H256M282,44V172M256,76H308M256,108H308M256,140H308", SKColor.Parse("#FFE3C0"), 4.5f, 5);
            // Lamps fall at 44, 76, 108, 140 and 172, the heights of the frame's crossbars; change
            // the step of 32 together with the path above.
            for (var lamp = 0; lamp < 5; lamp++) cover.Disc(256, 44 + lamp * 32, 6.5f, White, SKColor.Parse("#FFD05A"), 12);
        }, 24);
        cover.Disc(256, 226, 15, SKColor.Parse("#FFF0C0"), SKColor.Parse("#FF9A4A"), 10);
        // This rise peaks at y = 455 in the middle and buries the foot of the tower, which ends at
        // 470.
        cover.Shape("M0,512V470Q256,440 512,470V512Z", dark, dark);
    }

    /// <summary>
    /// Draws one ridge from edge to edge and fills everything beneath it. A larger share means less
    /// of Top in the colour; beyond about 0.64 the weight would turn negative.
    /// </summary>
    static void Hills(Cover cover, float y, float share, bool mirrored = false)
    {
        var colour = cover.Bottom.Mix(cover.Top, 0.45f - share * 0.7f);
        void Draw() =>
            cover.Shape(FormattableString.Invariant($"M-10,{y + 40}Q90,{y - 50} 230,{y + 30}T522,{y}V522H-10Z"), colour,
                colour.Mix(cover.Bottom, 0.7f));
        if (!mirrored) Draw();
        else
        {
            cover.Canvas.Save();
            // Shift and flip together map x to 512 - x, so the span from -10 to 522 still covers
            // both edges. Flipping first would put the ridge left of the canvas.
            cover.Canvas.Translate(512, 0);
            cover.Canvas.Scale(-1, 1);
            Draw();
            cover.Canvas.Restore();
        }
    }
}
