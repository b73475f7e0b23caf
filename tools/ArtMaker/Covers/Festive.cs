/*
 * Paints festive pictures straight onto the Cover each method is handed, writing coordinates into
 * path strings for a 512 by 512 square whose y grows downwards. The methods do not call one
 * another, return nothing and keep no state, so they can run in whatever order a caller likes.
 * Inside a method the order does matter: later paint covers earlier paint, and a canvas turn or
 * shift lasts until its Restore.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Covers;

/// <summary>Motifs of songs that are sung at feasts and by cradles.</summary>
static class Festive
{
    static readonly SKColor White = SKColors.White;
    /// <summary>
    /// SKColor.Parse throws on text it cannot read, and in a field initialiser that would break the
    /// whole class rather than one motif.
    /// </summary>
    static readonly SKColor Gold = SKColor.Parse("#FFE9A0");
    static readonly SKColor Amber = SKColor.Parse("#F08A2E");

    public static void Trumpet(Cover cover)
    {
        cover.Canvas.Save();
        // A negative angle turns counter-clockwise, so the wide end at the right lifts. Restore
        // comes before the sparkles so that they keep their plain coordinates.
        cover.Canvas.RotateDegrees(-18, 256, 250);
        cover.Stroke("M196,250V206C196,176 330,176 330,206V292C330,322 196,322 196,292V250", Amber, 20, 14);
        cover.Shape("M40,240H330C372,240 402,214 430,158C446,150 456,160 456,178V322C456,340 446,350 430,342C402,286 372,262 330,262H40Z",
            Gold, Amber, 22);
        cover.Shape("M24,232C34,224 46,228 46,240V262C46,274 34,278 24,270Z", Gold, Amber, 6);
        // Valves start at x = 218, 254 and 290; being 24 wide, they leave gaps of 12.
        for (var valve = 0; valve < 3; valve++)
        {
            var x = 218 + valve * 36;
            cover.Shape($"M{x},156H{x + 24}V308H{x}Z", White, Amber, 6);
            cover.Disc(x + 12, 148, 15, White, Gold, 6);
        }

        cover.Canvas.Restore();
        cover.Sparkle(446, 92, 30);
        cover.Sparkle(92, 388, 24);
    }

    public static void Sleigh(Cover cover)
    {
        cover.Stars(25, 90, 420);
        cover.Shape("M0,430C120,386 220,420 330,404C420,390 470,410 512,396V512H0Z", White, SKColor.Parse("#A8C8F8"), 14);
        cover.Stroke("M96,420H400C450,420 466,380 440,352", Gold, 13, 10);
        cover.Stroke("M168,372V416M330,372V416", Gold, 11, 6);
        cover.Shape(
            "M92,196C132,190 142,236 160,262C190,300 262,292 300,262C330,238 352,214 410,222C428,226 424,250 408,256C414,330 372,376 300,376H180C110,376 84,300 92,196Z",
            SKColor.Parse("#FF8A8A"), SKColor.Parse("#C01848"), 22);
        cover.Stroke("M104,214C128,262 150,318 232,318S360,290 398,250", Gold, 9, 8);
        // These floats all hold whole numbers, so the path text below gets "127" and no decimal
        // separator. A fraction would be written in the current culture, where a decimal comma
        // would split one coordinate into two.
        foreach (var (x, y) in new[] { (140f, 276f), (204f, 326f), (280f, 326f), (346f, 292f) })
        {
            cover.Disc(x, y, 22, Gold, Amber, 10);
            cover.Stroke($"M{x - 13},{y + 2}H{x + 13}M{x},{y + 2}V{y + 14}", SKColor.Parse("#7A3410"), 5);
        }

        cover.Sparkle(400, 110, 26);
    }

    public static void Sombrero(Cover cover)
    {
        foreach (var (x, turn) in new[] { (118f, -32f), (394f, 32f) })
        {
            cover.Canvas.Save();
            // The path is drawn round its own origin, so the shift must come before the turn; the
            // other way round, the turn would swing the position too. At -32 degrees the left
            // handle's end lands near (182, 482), leaning inwards.
            cover.Canvas.Translate(x, 380);
            cover.Canvas.RotateDegrees(turn);
            cover.Shape("M-8,20H8L10,120H-10Z", Gold, Amber, 4);
            cover.Shape("M0,-56C36,-56 46,-22 40,4C34,30 16,40 0,40S-34,30 -40,4C-46,-22 -36,-56 0,-56Z", SKColor.Parse("#8FF0C0"),
                SKColor.Parse("#1E8F72"), 14);
            cover.Stroke("M-38,-14Q0,4 38,-14", White, 7);
            cover.Canvas.Restore();
        }

        cover.Shape(
            "M24,236C60,292 150,318 256,318S452,292 488,236C500,220 476,212 462,224C410,268 330,270 256,270S102,268 50,224C36,212 12,220 24,236Z", Gold, Amber, 24);
        cover.Shape("M166,258C176,150 212,96 256,96S336,150 346,258C300,276 212,276 166,258Z", Gold, Amber, 14);
        cover.Shape("M162,232C216,254 296,254 350,232L352,262C300,282 212,282 160,262Z", SKColor.Parse("#FF7AA8"), SKColor.Parse("#C2184F"),
            8);
        cover.Stroke("M70,252C130,298 382,298 442,252", SKColor.Parse("#C2184F"), 8);
        cover.Sparkle(256, 52, 26);
    }

    public static void LittleStar(Cover cover)
    {
        cover.Stars(18, 110, 512);
        cover.Shape("M256,74L306,186L428,198L336,280L363,400L256,338L149,400L176,280L84,198L206,186Z", SKColor.Parse("#FFF6C8"),
            SKColor.Parse("#FFB84A"), 44);
        var dark = SKColor.Parse("#7A3E10");
        cover.Stroke("M206,240Q220,254 234,240M278,240Q292,254 306,240", dark, 8);
        cover.Stroke("M240,278Q256,292 272,278", dark, 7);
        cover.Disc(192, 268, 13, SKColor.Parse("#FF9A9A").Alpha(0.8f), SKColor.Parse("#FF7A8A").Alpha(0.6f));
        cover.Disc(320, 268, 13, SKColor.Parse("#FF9A9A").Alpha(0.8f), SKColor.Parse("#FF7A8A").Alpha(0.6f));
        cover.Sparkle(424, 104, 30);
        cover.Sparkle(94, 352, 24);
    }

    public static void Chandelier(Cover cover)
    {
        var (gold, amber) = (SKColor.Parse("#FFE89A"), SKColor.Parse("#F0A03A"));
        cover.Stroke("M256,0V380", gold, 10, 8);
        // The callback holds the left-hand arms only and leaves the right side to Mirrored. What
        // sits on the centre line is painted afterwards, once, and covers the spot near (256, 320)
        // where the arms meet.
        cover.Mirrored(() =>
        {
            foreach (var (x, y) in new[] { (84, 230), (168, 200) })
            {
                cover.Stroke($"M256,320C230,400 {x},390 {x},{y + 40}", gold, 11, 10);
                // Parts hang off y: for (84, 230) the candle spans 194 to 264 and its flame 138 to
                // 186. The crystals below ignore y and start at 384.
                cover.Shape($"M{x - 11},{y - 36}h22v70h-22Z", SKColors.White, SKColor.Parse("#F0D0E8"), 8);
                cover.Shape($"M{x - 30},{y + 30}h60q-30,34 -60,0Z", gold, amber, 8);
                cover.Shape($"M{x},{y - 92}q26,44 0,48q-26,-4 0,-48Z", SKColor.Parse("#FFF6C8"), SKColor.Parse("#FF9A3A"), 28);
                cover.Shape($"M{x + 20},384l14,30l-14,22l-14,-22Z", SKColors.White, SKColor.Parse("#9AE0FF"), 12);
            }
        });
        cover.Disc(256, 150, 20, gold, amber, 10);
        cover.Disc(256, 322, 36, gold, amber, 16);
        cover.Shape("M256,384l22,46l-22,34l-22,-34Z", SKColors.White, SKColor.Parse("#9AE0FF"), 18);
    }

    public static void Fan(Cover cover)
    {
        var dark = SKColor.Parse("#3A0C3E");
        for (var leaf = -4; leaf <= 4; leaf++)
        {
            // In C# -3 % 2 is -1, not 0, so negative odd leaves also take the darker red: five
            // bright leaves, four dark.
            var red = SKColor.Parse(leaf % 2 == 0 ? "#FF4A66" : "#D8244E");
            cover.Around(256, 380, 1, () =>
            {
                // The leaf is 64 wide at 214 above the pivot, which spans about 17 degrees. That
                // equals the turn between leaves, so neighbours just meet there; a bigger step
                // opens gaps.
                cover.Shape("M256,380L224,166Q256,130 288,166Z", red, dark, 6);
                cover.Disc(256, 188, 11, SKColors.White, SKColor.Parse("#FFE89A"));
                cover.Stroke("M256,290V412", SKColor.Parse("#FFD06A"), 7);
            }, leaf * 17);
        }

        cover.Disc(256, 380, 16, SKColors.White, SKColor.Parse("#FFD06A"), 12);
        cover.Sparkle(92, 104, 28);
        cover.Sparkle(428, 130, 20);
    }

    public static void Wreath(Cover cover)
    {
        var (red, wine) = (SKColor.Parse("#FF5A6A"), SKColor.Parse("#C01840"));
        cover.Stars(135, 60, 500);
        cover.Around(256, 246, 14,
            () => cover.Shape("M200,112Q250,40 330,84Q290,150 200,112Z", SKColor.Parse("#6AE89A"), SKColor.Parse("#12805E"), 8));
        // The closing 12 goes to Around, not to Shape: it turns this ring by 12 degrees, roughly
        // half of the 360 / 14 = 25.7 between leaves, so the two rings interleave.
        cover.Around(256, 246, 14,
            () => cover.Shape("M216,124Q270,100 310,156Q250,170 216,124Z", SKColor.Parse("#3AC888"), SKColor.Parse("#0E6050")), 12);
        cover.Around(256, 246, 9, () => cover.Disc(256, 112, 13, SKColor.Parse("#FFF0B0"), SKColor.Parse("#FFB03A"), 14));
        cover.Mirrored(() =>
        {
            cover.Shape("M256,384L186,476L222,468L236,496Z", red, wine, 6);
            cover.Shape("M256,384C200,310 150,340 160,388C168,430 216,416 256,384Z", red, wine, 10);
        });
        // The knot comes last to hide the point (256, 384) where both halves of the bow meet.
        cover.Disc(256, 384, 22, red, wine, 6);
    }
}
