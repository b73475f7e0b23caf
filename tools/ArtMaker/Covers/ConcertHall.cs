/*
 * Draws one motif per method on a Cover whose sky is already painted; CoverSet holds these methods
 * as the motifs to call. Shapes are layered from back to front, so the order of the calls decides
 * what hides what. Many paired details are given for the left side only and repeated by Mirrored
 * about x = 256. The numbers put into path strings are ints, because a float would be written with
 * a decimal comma in some cultures and break the path.
 */
using SkiaSharp;
using static SkiaSharp.SKColor;

namespace Starlume.ArtMaker.Covers;

/// <summary>Motifs of symphonies, sonatas and music for the stage.</summary>
static class ConcertHall
{
    static readonly SKColor White = SKColors.White;
    static readonly SKColor Gold = Parse("#FFE9A0");
    static readonly SKColor Amber = Parse("#F08A2E");
    static readonly SKColor Dark = Parse("#24103E");

    public static void Mask(Cover cover)
    {
        cover.Stars(120, 60, 512);
        // The upright feather comes last so that it lies over the two leaning ones. They turn
        // about their common foot at (256, 270), and Save and Restore keep one turn from adding to
        // the next.
        foreach (var (turn, colour) in new[] { (-34f, "#7BE0FF"), (34f, "#7BE0FF"), (0f, "#FF8AC8") })
        {
            cover.Canvas.Save();
            cover.Canvas.RotateDegrees(turn, 256, 270);
            cover.Shape("M256,270C200,200 204,110 256,52C308,110 312,200 256,270Z", Parse(colour).Mix(White, 0.5f), Parse(colour), 14);
            cover.Stroke("M256,250V90", White.Alpha(0.7f), 4);
            cover.Canvas.Restore();
        }

        cover.Mirrored(() => cover.Stroke("M84,300C40,350 110,390 66,456", Parse("#FF8AC8"), 9, 8));
        cover.Shape("M256,258C310,216 390,250 462,210C466,320 410,388 340,384C296,382 280,346 256,346S216,382 172,384C102,388 46,320 50,210"
            + "C122,250 202,216 256,258Z", Gold, Amber, 24);
        // The opening from x = 112 to 218 returns at 400 to 294. It must follow the gold shape,
        // which would cover it otherwise.
        cover.Mirrored(() =>
        {
            cover.Shape("M112,288C150,268 202,282 218,320C180,344 128,334 112,288Z", Dark, cover.Bottom);
            cover.Stroke("M80,252C130,266 190,242 230,276", White.Alpha(0.8f), 5);
        });
        // Sits on the notch where the upper edge of the mask dips to (256, 258).
        cover.Disc(256, 272, 17, Parse("#FFB0D8"), Parse("#D8246E"), 10);
    }

    /// <summary>
    /// Works from the wings forward: the legs start at y = 310, under the skirt drawn after them,
    /// and the bodice then covers the waist of the skirt and the foot of the neck.
    /// </summary>
    public static void Fairy(Cover cover)
    {
        var skin = Parse("#FFE8DC");
        cover.Stars(122, 70, 512);
        cover.Shape("M136,464A120,22 0 0 1 376,464A120,22 0 0 1 136,464Z", White.Alpha(0.7f), White.Alpha(0.2f), 16);
        cover.Mirrored(() =>
        {
            cover.Shape("M250,222C190,100 84,92 84,156C84,210 180,236 250,232Z", Parse("#D8F8FF").Alpha(0.85f),
                Parse("#8AD0FF").Alpha(0.4f), 14);
            cover.Stroke("M238,196C190,160 196,96 244,70", skin, 12);
        });
        cover.Stroke("M250,310L256,452M268,310L330,356L266,380", skin, 15);
        cover.Stroke("M256,436V458", Parse("#FF7AB8"), 15);
        cover.Shape("M256,256C320,256 376,276 400,304Q376,330 350,318Q328,344 300,328Q278,350 256,332Q234,350 212,328Q184,344 162,318"
            + "Q136,330 112,304C136,276 192,256 256,256Z", White, Parse("#FF8FC8"), 20);
        cover.Stroke("M256,160V196", skin, 14);
        cover.Shape("M228,190Q256,202 284,190L274,266Q256,276 238,266Z", Parse("#FFB0DA"), Parse("#E0459E"), 6);
        cover.Disc(256, 108, 15, Gold, Amber, 6);
        // The hair is a disc from y = 113 to 171; the face drawn over it starts at 127, so a gold
        // rim of 14 stays visible at the top.
        cover.Disc(256, 142, 29, Gold, Amber, 6);
        cover.Disc(256, 151, 24, skin, skin);
        cover.Sparkle(416, 390, 28);
        cover.Sparkle(96, 376, 22);
    }

    public static void Lightning(Cover cover)
    {
        // Drawn before the cloud, which hides the upper end of the bolt so that it seems to come
        // out of it.
        cover.Shape("M246,190H338L286,290H356L196,480L240,336H176Z", Parse("#FFFBE0"), Parse("#FFB03A"), 44);
        cover.Shape("M124,226C48,226 44,128 120,122C126,56 214,36 254,84C298,34 388,62 390,124C470,124 472,226 392,226Z",
            Parse("#B89AF0"), Parse("#3A2080"), 16);
        cover.Stroke("M146,126C152,88 196,74 224,96", White.Alpha(0.55f), 10, 5);
        // Three short and one long.
        foreach (var (x, y, length) in new[] { (84, 270, 30), (118, 290, 30), (152, 270, 30), (416, 270, 130) })
            cover.Stroke($"M{x},{y}l{-length / 3},{length}", White.Alpha(0.85f), 10, 8);
    }

    public static void Morning(Cover cover)
    {
        // Eighteen rays, 20 degrees apart. Each is drawn pointing up with its gradient from faint
        // at the far end to 0.3 at the sun, and the gradient turns with the canvas, so all of them
        // fade outwards.
        cover.Around(300, 270, 18, () => cover.Shape("M300,270L286,-60H314Z", White.Alpha(0.02f), White.Alpha(0.3f)));
        cover.Disc(300, 270, 112, Parse("#FFFBE0"), Parse("#FFC05A"), 60);
        // The hills follow the sun because they must hide its lower edge, which reaches y = 382.
        cover.Shape("M0,400L90,320L190,392L290,346L380,384L450,330L512,376V512H0Z", Parse("#5AC0B0"), cover.Bottom);
        cover.Stroke("M-10,400C100,372 220,380 330,420", Parse("#5A3048"), 16);
        // The legs start at y = 340, inside the body that is painted later and reaches down to
        // 352, so no gap shows between them.
        cover.Stroke("M196,340V382M222,340V386", Amber, 6);
        cover.Shape("M150,280L52,250L66,292L48,316L160,320Z", Parse("#5A9BFF"), Parse("#2A3FB0"), 6);
        cover.Shape("M284,186L326,166L296,198L330,206L286,218Z", Gold, Amber);
        cover.Shape("M130,286C170,270 186,240 192,204C200,146 292,146 292,212C306,290 270,352 206,352C168,352 140,326 130,286Z",
            Parse("#6BC0FF"), Parse("#2A4FD0"), 12);
        cover.Shape("M292,222C302,296 266,352 206,352C250,320 226,240 292,222Z", Parse("#FFC89A"), Parse("#FF7A5A"));
        cover.Shape("M226,256C232,310 180,332 130,306C166,296 186,246 226,256Z", Parse("#3A6FE8"), Parse("#22308E"));
        cover.Disc(258, 196, 8, Dark, Dark);
        using var note = Shapes.Icon("music", 400, 120, 84);
        cover.Shape(note, White, White, 12);
    }

    public static void Quill(Cover cover)
    {
        // Five staff lines with the same curve, 24 apart: the left ends lie at y = 250, 274, 298,
        // 322 and 346.
        for (var line = 0; line < 5; line++)
            cover.Stroke($"M-10,{250 + line * 24}C150,{150 + line * 24} 330,{380 + line * 24} 522,{260 + line * 24}", White.Alpha(0.45f), 4,
                4);
        foreach (var (x, y) in new[] { (56, 250), (118, 266), (384, 354), (452, 326) })
        {
            cover.Disc(x, y, 17, Gold, Amber, 10);
            // The stem starts 14 to the right of the centre, just inside the head's radius of 17,
            // so the two join.
            cover.Stroke($"M{x + 14},{y}v-70", Gold, 6, 6);
        }

        cover.Shape("M232,330C216,200 310,76 440,48C440,110 420,150 392,184L356,190L376,206C356,234 336,252 312,268L282,266L296,282"
            + "C276,298 254,312 232,330Z", White, Parse("#9AD8FF"), 22);
        // The shaft ends at (212, 392), inside the neck of the inkwell, which starts at y = 378.
        // The inkwell is drawn next and covers that end, so the quill looks dipped.
        cover.Stroke("M212,392C250,270 320,160 410,78", Parse("#6A8AE0"), 6);
        cover.Shape("M180,378H244V398C290,404 300,430 300,470Q300,482 286,482H138Q124,482 124,470C124,430 134,404 180,398Z",
            Parse("#7A5AF0"), Dark, 16);
        cover.Stroke("M176,378H248", Gold, 14, 6);
        cover.Stroke("M148,456Q150,426 176,420", White.Alpha(0.6f), 8, 4);
        cover.Sparkle(120, 100, 28);
    }

    /// <summary>
    /// Puts the moon behind, then the floor, then the lid, its prop and the body. The body comes
    /// after the prop so that it hides the prop's foot at y = 284.
    /// </summary>
    public static void Piano(Cover cover)
    {
        cover.Stars(130, 70, 400);
        cover.Disc(256, 220, 168, White, Parse("#B8C4FF"), 60);
        cover.Shape("M0,440H512V512H0Z", cover.Top.Mix(cover.Bottom, 0.5f), cover.Bottom);
        var lacquer = Parse("#4A3A9E");
        cover.Shape("M164,282L386,124C410,124 420,138 412,152L192,282Z", lacquer, Dark);
        cover.Stroke("M350,184L372,284", Dark, 7);
        cover.Shape("M134,280H412Q432,280 432,300V346H84V318H134Z", lacquer, Dark, 8);
        // The legs begin at y = 344, above the body's lower edge at 346, and end at 446, below the
        // floor's edge at 440: both overlaps keep the piano from floating.
        cover.Shape("M116,344H144L136,446H124ZM380,344H408L400,446H388ZM222,344H234V420H250V432H206V420H222Z", Dark, Dark);
        cover.Stroke("M88,314H130", White, 9, 6);
        cover.Stroke("M152,298H414", Gold.Alpha(0.8f), 4, 4);
        // Each reflection starts 28 further right and is 56 shorter, so all stay centred on x =
        // 256: 160 to 352, 188 to 324, 216 to 296. The alpha falls from 0.6 to 0.45 and 0.3.
        for (var glint = 0; glint < 3; glint++)
            cover.Stroke($"M{160 + glint * 28},{462 + glint * 17}h{192 - glint * 56}", White.Alpha(0.6f - glint * 0.15f), 5, 5);
    }

    /// <summary>
    /// The coat, the hair and the epaulettes come first so that the face can cover their inner
    /// edges; the beard, the mouth and the hat then go over the face.
    /// </summary>
    public static void Nutcracker(Cover cover)
    {
        cover.Stars(131, 50, 512);
        cover.Shape("M110,512V424Q110,384 160,384H352Q402,384 402,424V512Z", Parse("#FF7A7A"), Parse("#C01848"), 18);
        cover.Mirrored(() =>
        {
            cover.Shape("M180,200C130,230 124,330 150,362H190Z", White, Parse("#D0D0F0"), 10);
            cover.Shape("M96,420Q96,376 140,376H180V420Z", Gold, Amber, 8);
            cover.Disc(196, 462, 11, Gold, Amber, 6);
        });
        cover.Shape("M174,196H338V350Q338,388 300,388H212Q174,388 174,350Z", Parse("#FFE8D0"), Parse("#FFB890"));
        cover.Shape("M218,350H294V420L256,474L218,420Z", White, Parse("#D0D0F0"), 6);
        cover.Shape("M216,314H296V356H216Z", Parse("#A8143C"), Parse("#A8143C"));
        // One thick white stroke makes the row of teeth, and the three thin red strokes after it
        // cut it into four.
        cover.Stroke("M226,338H286", White, 17);
        cover.Stroke("M240,328V348M256,328V348M272,328V348", Parse("#A8143C"), 3);
        // The pupil sits 2 to the right of the eye's centre. Mirroring turns that into 2 to the
        // left on the other side, so both eyes look slightly inwards.
        cover.Mirrored(() =>
        {
            cover.Disc(218, 246, 18, White, White);
            cover.Disc(220, 247, 10, Dark, Dark);
            cover.Disc(196, 288, 16, Parse("#FF9A9A"), Parse("#FF7A8A"));
            cover.Shape("M256,294C230,284 222,316 188,306C200,332 244,326 256,310Z", Dark, Dark);
        });
        cover.Shape("M256,250L271,290H241Z", Parse("#FFB890"), Parse("#F0805E"));
        cover.Shape("M158,64Q256,36 354,64L340,208H172Z", Parse("#5A48B0"), Dark, 16);
        // The band spans y = 196 to 212 and so hides the hat's lower edge at 208.
        cover.Stroke("M170,204H342", Gold, 16, 8);
        using var star = Shapes.Star(256, 126, 44);
        cover.Shape(star, Gold, Amber, 12);
        cover.Sparkle(430, 150, 28);
    }

    public static void Fjord(Cover cover)
    {
        cover.Stars(132, 60, 300);
        // Each band of light is 50 high at the left edge and 70 at the right: for y = 130 it runs
        // from 130 to 180 on the left and from 20 to 90 on the right. The lower rim is the
        // brightest, as the alpha grows from 0.15 to 0.8 downwards.
        foreach (var (y, colour) in new[] { (130, "#7BFFC0"), (190, "#FF9AE0") })
            cover.Shape($"M-10,{y}C120,{y - 130} 300,{y + 60} 522,{y - 110}v70C300,{y + 110} 120,{y - 70} -10,{y + 50}Z",
                Parse(colour).Alpha(0.15f), Parse(colour).Alpha(0.8f), 30);
        cover.Shape("M0,380H512V512H0Z", Parse("#4AB8C8"), cover.Bottom);
        // The foot of the mountains at y = 384 overlaps the water's edge at 380, so no strip of
        // sky is left between them.
        cover.Shape("M-20,384L90,220L170,320L210,290L290,384ZM300,384L440,210L540,330V384Z", Parse("#5A6BC8"), Parse("#22287A"));
        cover.Shape("M90,220L128,268L102,260L86,282L74,260L56,270ZM440,210L482,260L452,252L438,276L424,252L398,262Z", White,
            Parse("#D0E4FF"), 8);
        cover.Shape("M90,512C150,430 360,420 440,512Z", White, Parse("#A8C8F8"), 12);
        cover.Shape("M196,376L262,318L328,376V462H196Z", Parse("#FF7A7A"), Parse("#B8123E"), 10);
        cover.Stroke("M182,382L262,312L342,382", White, 17, 8);
        cover.Shape("M238,386H286V432H238Z", Gold, Parse("#FFB04A"), 24);
        // The bars cross at (262, 409), the middle of the window; move them together with it.
        cover.Stroke("M262,386V432M238,409H286", Parse("#B8123E"), 4);
    }
}
