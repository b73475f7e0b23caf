/*
 * Paints pictures for children's songs on the given Cover, back to front in a 512 by 512 square.
 * Symmetrical parts are written for one side and passed to Mirrored, while parts that belong to
 * one side or lie across the middle are drawn outside it. The methods are independent and share
 * only fixed colours. When reordering lines, check what each shape hides, since many ends and
 * joins are meant to vanish under the next one.
 */
using SkiaSharp;
using static SkiaSharp.SKColor;

namespace Starlume.ArtMaker.Covers;

/// <summary>Motifs of the children's songs.</summary>
static class Nursery
{
    static readonly SKColor White = SKColors.White;
    /// <summary>
    /// Parse is SKColor.Parse, which the static using makes callable by its bare name.
    /// </summary>
    static readonly SKColor Gold = Parse("#FFE9A0");
    static readonly SKColor Amber = Parse("#F08A2E");
    static readonly SKColor Dark = Parse("#3A1840");

    public static void AlarmClock(Cover cover)
    {
        cover.Stroke("M216,112C216,66 296,66 296,112", Gold, 11, 8);
        // Feet, bell posts and bells go down before the clock body, whose radius of 150 hides
        // their inner ends: the foot starts about 139 from the centre.
        cover.Mirrored(() =>
        {
            cover.Stroke("M180,400L148,446M190,176L160,136", Gold, 18, 8);
            cover.Shape("M98,186C62,118 150,56 208,108Z", Gold, Amber, 16);
            cover.Stroke("M66,150Q62,96 108,68M36,136Q36,74 84,42", White.Alpha(0.7f), 7, 6);
        });
        cover.Disc(256, 284, 150, Parse("#FF8A8A"), Parse("#C8184E"), 26);
        cover.Disc(256, 284, 120, White, Parse("#FFE0D0"));
        cover.Around(256, 284, 12, () => cover.Stroke("M256,176V188", Parse("#C8507A"), 6));
        // One line draws both hands, from tip to centre to tip. The long one, 78, points straight
        // up and the short one, 60, lies 30 degrees past straight down, so the clock reads seven.
        cover.Stroke("M256,206V284L226,336", Dark, 12);
        cover.Disc(256, 284, 13, Gold, Amber);
        cover.Sparkle(444, 390, 26);
    }

    public static void Cow(Cover cover)
    {
        cover.Shape("M0,430Q130,380 270,420T512,404V512H0Z", Parse("#B0F08A"), Parse("#2F9A5E"), 8);
        cover.Mirrored(() =>
        {
            cover.Shape("M186,150C146,140 134,100 146,66C162,96 188,104 216,112Z", Gold, Amber, 10);
            cover.Shape("M164,176C124,144 72,158 52,190C80,230 132,234 164,212Z", White, Parse("#D8C8E8"), 10);
            cover.Shape("M150,186C124,170 98,176 82,191C100,210 128,212 150,204Z", Parse("#FFC0D0"), Parse("#FF8AAE"));
        });
        // The bell's top edge is at 406 and the muzzle painted later reaches down to 414, which
        // tucks the bell under the chin.
        cover.Disc(256, 436, 30, Gold, Amber, 12);
        cover.Stroke("M240,442H272M256,442V458", Parse("#7A3410"), 6);
        cover.Shape("M256,104C340,104 366,160 366,230V330H146V230C146,160 172,104 256,104Z", White, Parse("#E0D4F0"), 22);
        // The patch is on the right side only, so it stays out of Mirrored. It has to precede the
        // eyes, because the right one at (312, 224) lies on it.
        cover.Shape("M284,106C346,116 366,168 366,230V262C320,286 270,250 278,200C282,166 262,140 284,106Z", Parse("#A8683E"),
            Parse("#6B3A2E"));
        cover.Shape("M256,280C340,280 388,300 388,348S330,414 256,414S124,396 124,348S172,280 256,280Z", Parse("#FFD0DA"), Parse("#FF86AA"),
            8);
        cover.Mirrored(() =>
        {
            cover.Disc(200, 224, 17, Dark, Dark);
            cover.Disc(205, 218, 6, White, White);
            cover.Disc(206, 332, 13, Parse("#C8507A"), Parse("#A8305E"));
        });
        cover.Stroke("M216,372Q256,396 296,372", Parse("#A8305E"), 8);
        cover.Sparkle(440, 84, 28);
    }

    public static void Bridge(Cover cover)
    {
        cover.Disc(256, 214, 96, Parse("#FFF6D0"), Parse("#FFB86A"), 50);
        cover.Shape("M0,392H512V512H0Z", Parse("#6BB8F0"), cover.Bottom.Mix(SKColors.Black, 0.2f));
        cover.Mirrored(() =>
        {
            cover.Stroke("M112,196Q70,310 -10,330M76,268V344M40,310V344", Parse("#C8F0FF"), 7, 6);
            cover.Shape("M0,338H256V356Q200,356 180,400H100Q70,356 0,356Z", Parse("#7A6BE0"), Parse("#3A2A98"));
            // The walkway runs to 257, one past the centre line, so that the two halves overlap
            // instead of leaving a seam.
            cover.Shape("M170,196H257V216H170Z", Parse("#8A7BF0"), Parse("#5A48C0"));
            cover.Shape("M104,170H180V404H104Z", Parse("#FFF4EA"), Parse("#C98AB0"), 10);
            cover.Shape("M94,174L142,84L190,174Z", Parse("#7BE0FF"), Parse("#3A5BD8"), 12);
            cover.Shape("M140,88V50L108,62L140,74Z", Parse("#FF6A7A"), Parse("#D8143C"));
            // Each window is 24 wide with an arc radius of 12, an exact half circle. For y = 204
            // the arch springs at 216, peaks at 204 and the sill is at 240.
            foreach (var y in new[] { 204, 264, 324 })
                cover.Shape($"M130,{y + 36}V{y + 12}A12,12 0 0 1 154,{y + 12}V{y + 36}Z", Parse("#6A48C0"), Parse("#3A2A98"));
        });
        // Each glint starts 12 further right and is 24 shorter, which keeps it centred on 256: 196
        // + 120 / 2 and 208 + 96 / 2 give the same middle.
        for (var glint = 0; glint < 4; glint++)
            cover.Stroke($"M{196 + glint * 12},{414 + glint * 24}h{120 - glint * 24}", Gold.Alpha(0.85f - glint * 0.15f), 6, 6);
    }

    public static void Candle(Cover cover)
    {
        cover.Stars(125, 70, 420);
        // The crescent is the first circle minus a second one shifted 38 left and 24 up, so it
        // opens to the upper left. The usings release all three native paths once the shape is
        // drawn.
        using (var moon = Shapes.Circle(372, 140, 84))
        using (var bite = Shapes.Circle(334, 116, 76))
        using (var crescent = moon.Op(bite, SKPathOp.Difference))
            cover.Shape(crescent, Parse("#FFFDE8"), Parse("#FFD98A"), 36);
        cover.Canvas.Halo(196, 180, 130, Parse("#FFB04A").Alpha(0.5f));
        cover.Stroke("M300,420C370,430 372,350 326,362C304,368 300,396 296,416", Gold, 12, 8);
        cover.Shape("M154,240Q196,226 238,240V410H154Z", White, Parse("#F0B8D0"), 14);
        cover.Stroke("M164,244V290M184,242V268M228,244V306", White, 18);
        cover.Shape("M78,404H314C304,446 256,456 196,456S88,446 78,404Z", Gold, Amber, 16);
        cover.Stroke("M196,232V208", Dark, 6);
        cover.Shape("M198,104C208,140 232,160 230,186C228,222 164,222 162,186C160,156 190,142 198,104Z", Parse("#FFF6C8"), Parse("#FF9A3A"),
            34);
        cover.Shape("M196,160C216,186 212,206 196,206S176,186 196,160Z", White, White, 6);
    }

    public static void Weasel(Cover cover)
    {
        var (fur, shade) = (Parse("#FFC080"), Parse("#D0682E"));
        cover.Around(256, 170, 14, () => cover.Shape("M256,170L246,-120H266Z", White.Alpha(0.02f), White.Alpha(0.3f)));
        // The spring runs from 350 up to 250. The box starts at 348 and the head ends at 262, and
        // both are painted later, so neither end shows.
        cover.Stroke("M256,350L214,330L298,312L214,292L298,274L256,250", White, 11, 8);
        cover.Mirrored(() =>
        {
            cover.Disc(176, 100, 34, fur, shade, 10);
            cover.Disc(178, 102, 18, Parse("#FFD0DA"), Parse("#FF86AA"));
            cover.Shape("M160,350L84,300L72,320L160,374Z", Parse("#FFB0C8"), Parse("#E0457E"), 8);
        });
        cover.Shape("M256,80C326,80 358,126 358,172C358,226 296,262 256,262S154,226 154,172C154,126 186,80 256,80Z", fur, shade, 20);
        cover.Shape("M162,202C200,184 232,200 256,178C280,200 312,184 350,202C332,240 288,262 256,262S180,240 162,202Z", White,
            Parse("#FFE0D0"));
        cover.Mirrored(() =>
        {
            cover.Disc(214, 158, 14, Dark, Dark);
            cover.Disc(218, 153, 5, White, White);
            cover.Stroke("M256,206Q252,236 228,224", Dark, 5);
            cover.Stroke("M196,210L124,200M198,222L130,234", White, 4);
        });
        // The nose follows the mirrored halves to cover the place at (256, 206) where the two
        // mouth lines join.
        cover.Disc(256, 198, 13, Parse("#7A3050"), Dark);
        cover.Shape("M156,348H356V470Q356,484 342,484H170Q156,484 156,470Z", Parse("#FF8AB0"), Parse("#B8186A"), 18);
        using var star = Shapes.Star(256, 418, 48);
        cover.Shape(star, Gold, Amber, 10);
        // The crank is drawn outside Mirrored because the box has one on its right side only.
        cover.Stroke("M360,424H392V388H420", Gold, 10, 6);
        cover.Sparkle(428, 130, 30);
    }

    public static void Drum(Cover cover)
    {
        // Each stick passes the centre line by 34, so the two cross near (256, 185).
        cover.Mirrored(() =>
        {
            cover.Stroke("M96,84L290,206", Gold, 14, 10);
            cover.Disc(290, 206, 17, White, Gold, 8);
        });
        // The sides are 300 apart and the arc radius is 150, so the bottom is half an ellipse that
        // drops 46, to 446. Change width and radius together.
        cover.Shape("M106,270H406V400A150,46 0 0 1 106,400Z", Parse("#6A9BFF"), Parse("#2A2F9E"), 22);
        cover.Stroke("M112,290L148,426L198,316L256,440L314,316L364,426L400,290", White, 7);
        cover.Stroke("M108,400A148,46 0 0 0 404,400", Parse("#F0385E"), 20);
        // Two half arcs make the full oval of the skin. The front hoop follows, as it must lie
        // over the skin's lower edge and the upper ends of the cord.
        cover.Shape("M106,270A150,46 0 0 1 406,270A150,46 0 0 1 106,270Z", White, Parse("#FFE0C0"), 10);
        cover.Stroke("M108,272A148,46 0 0 0 404,272", Parse("#FF5A76"), 20);
        cover.Sparkle(256, 84, 30);
        cover.Sparkle(58, 330, 22);
    }
}
