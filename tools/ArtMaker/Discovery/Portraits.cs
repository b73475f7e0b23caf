/*
 * Builds the artist portraits from a shared bust and interchangeable parts. A Sitter holds the
 * colours and the parts, and its Draw paints them onto a cover; Portraits.All lists the sitters,
 * which DiscoverySet draws and saves under their names. Each part is a static method that gets the
 * cover and the sitter's hair colour, and is placed to fit the one face that Draw paints. A change
 * to the face therefore affects the parts as well.
 */
using Starlume.ArtMaker.Covers;

namespace Starlume.ArtMaker.Discovery;

/// <summary>A bust, put together from a coat, a face, hair and what the sitter wears. The name is the artist's content id.</summary>
sealed record Sitter(string Name, string Top, string Bottom, string Coat, string Scarf, string Hair)
{
    const string Dark = "#2A1646";

    public string Skin { get; init; } = "#FFD8B8";

    /// <summary>Drawn behind the head.</summary>
    public Action<Cover, string>? Behind { get; init; }

    /// <summary>Drawn over the face, in order.</summary>
    public Action<Cover, string>[] Front { get; init; } = [];

    /// <summary>
    /// Works from back to front: hair behind, coat, shirt, scarf, ears, face, features and at last
    /// the front parts. With no Behind that step is skipped, and an empty Front leaves the head
    /// bare.
    /// </summary>
    public void Draw(Cover cover)
    {
        Behind?.Invoke(cover, Hair);
        cover.Fill("M70,512C76,420 150,388 256,380C362,388 436,420 442,512Z", Coat, Dark, 6);
        cover.Fill("M204,366H308L256,500Z", "#FFFFFF", "#D8D0F0");
        cover.Fill("M214,374H298L272,416L288,474L256,490L224,474L240,416Z", Scarf);
        // The ears come before the face, which covers their inner halves.
        cover.Mirrored(() => cover.Dot(160, 262, 20, Skin));
        cover.Fill("M256,128C324,128 354,180 354,250C354,330 308,382 256,382C204,382 158,330 158,250C158,180 188,128 256,128Z", Skin);
        cover.Mirrored(() =>
        {
            cover.Dot(216, 254, 10, Dark);
            cover.Line("M198,228C208,220 224,220 234,226", "#A05A3A40", 7);
            cover.Dot(196, 296, 17, "#40FF6A7A");
        });
        cover.Line("M258,262L248,294H262", "#60A0503A", 6);
        cover.Line("M232,326C246,338 266,338 280,326", "#B0504A", 7);
        foreach (var part in Front) part(cover, Hair);
    }
}

/// <summary>The composers as friendly likenesses, and a made-up musician for each collection.</summary>
static class Portraits
{
    /// <summary>
    /// The order within Front matters, as later parts cover earlier ones: hats follow hair, and a
    /// moustache follows the beard. Name becomes part of the file name, so changing it changes the
    /// picture's path.
    /// </summary>
    public static readonly Sitter[] All =
    [
        new("ludwig-van-beethoven", "#FF9A6B", "#9A1E5E", "#3A3060", "#F03A4A", "#C8C4DC") { Behind = Mane, Front = [Tousled] },
        new("wolfgang-amadeus-mozart", "#6BD8FF", "#3A3FC8", "#F0405A", "#FFF4D8", "#F8F4FF") { Front = [Swept, Rolls] },
        new("pyotr-ilyich-tchaikovsky", "#7A9AFF", "#2A1680", "#2E3468", "#2A1646", "#E8E8F4") { Front = [Swept, Beard, Moustache] },
        new("edvard-grieg", "#58E0C8", "#14508C", "#4A4A78", "#2A6AB0", "#FFF4DC") { Behind = Mane, Front = [Parted, Moustache] },
        new("baroque-masters", "#9BE88A", "#127A72", "#C02848", "#FFFFFF", "#E8702E") { Behind = Wig, Front = [Swept] },
        new("paris-nights", "#C0A0FF", "#4B24C9", "#4A4468", "#2A1646", "#8A8498") { Front = [Goatee, Moustache, Glasses, Bowler] },
        new("winter-carols", "#A8E0FF", "#2A4AB0", "#1E6A58", "#F03A4A", "#5A3828") { Behind = Bob, Front = [Parted, WoollenHat] },
        new("traditional", "#FFC861", "#C22F63", "#2A8A8A", "#FFC94A", "#3A2030")
        {
            Skin = "#E8B088",
            Behind = Wig,
            Front = [Parted, Wreath],
        },
        new("english-folk-song", "#D8F08A", "#2A8A5A", "#1E7A4A", "#FFC94A", "#D8903A") { Behind = Bob, Front = [Parted, FeatherCap] },
        new("american-folk-song", "#FFB86B", "#B8342E", "#3A6AC8", "#F03A4A", "#2A1A28") { Skin = "#B87850", Front = [Swept, WideHat] },
        new("french-folk-song", "#FFB0C8", "#5A4AD8", "#2A3A9A", "#F03A4A", "#3A2438") { Behind = Bob, Front = [Parted, Beret] },
    ];

    /// <summary>
    /// Five overlapping discs down one side, doubled by Mirrored. The coat and face are painted
    /// over them later, so only the outer mass remains in view.
    /// </summary>
    static void Mane(Cover cover, string hair) => cover.Mirrored(() =>
    {
        foreach (var (x, y, radius) in new[] { (226, 122, 58), (168, 152, 56), (134, 212, 48), (128, 272, 40), (148, 316, 30) })
            cover.Dot(x, y, radius, hair, glow: 3);
    });

    static void Wig(Cover cover, string hair) => cover.Mirrored(() =>
    {
        cover.Dot(226, 164, 70, hair);
        // Six curls of radius 42 at steps of 44, so they overlap. The division moves them outwards
        // on the way down, from x 166 at y 190 to x 142 at y 410.
        for (var y = 190; y < 420; y += 44) cover.Dot(170 - (y - 150) / 9, y, 42, hair);
    });

    static void Bob(Cover cover, string hair) => cover.Fill("M256,110C400,110 398,280 384,352H128C114,280 112,110 256,110Z", hair);

    static void Tousled(Cover cover, string hair) =>
        cover.Fill(
            "M150,240C130,90 382,90 362,240C346,214 336,194 330,170C310,190 290,186 280,166C256,192 226,188 214,168C180,180 166,206 150,240Z", hair);

    /// <summary>
    /// The hair is a little wider than the face, 154 to 358 against 158 to 354, so that no skin
    /// shows beside it.
    /// </summary>
    static void Swept(Cover cover, string hair) =>
        cover.Fill("M154,250C126,62 386,62 358,250C342,224 338,190 320,172C284,160 228,160 192,172C174,190 170,224 154,250Z", hair);

    /// <summary>
    /// Both halves of the fringe meet at 240,160, left of the middle, which makes the parting.
    /// </summary>
    static void Parted(Cover cover, string hair) =>
        cover.Fill("M152,256C128,66 384,66 360,256C340,206 290,204 240,160C216,196 170,206 152,256Z", hair);

    static void Rolls(Cover cover, string hair) => cover.Mirrored(() =>
    {
        // The radius is half the height of 44, which gives each roll fully round ends.
        cover.Box(new(112, 204, 176, 248), 22, hair, "#C8C0E8");
        cover.Box(new(108, 248, 174, 292), 22, hair, "#C8C0E8");
    });

    /// <summary>
    /// The inner edge dips to about y 347 at the middle, below the mouth, so the lips stay free.
    /// </summary>
    static void Beard(Cover cover, string hair) =>
        cover.Fill(
            "M158,256C150,360 206,416 256,416C306,416 362,360 354,256C338,306 316,318 292,322C284,356 228,356 220,322C196,318 174,306 158,256Z", hair);

    static void Goatee(Cover cover, string hair) =>
        cover.Fill("M220,350C244,356 268,356 292,350C292,390 272,410 256,424C240,410 220,390 220,350Z", hair);

    /// <summary>
    /// The half reaches x 257, one past the axis, so that it overlaps its mirror image and leaves
    /// no seam.
    /// </summary>
    static void Moustache(Cover cover, string hair) =>
        cover.Mirrored(() => cover.Fill("M257,302C234,294 212,308 198,330C222,334 246,328 257,318Z", hair));

    static void WoollenHat(Cover cover, string hair)
    {
        // The bobble is painted first and the crown covers its lower part. The hat's own colours
        // are fixed; the hair argument is there to fit the delegate, as in the other hats.
        cover.Dot(256, 66, 30, "#FFFFFF", glow: 6);
        cover.Fill("M152,184C150,48 362,48 360,184Z", "#FF5A6E", "#C01E40");
        cover.Box(new(140, 160, 372, 206), 22, "#FFFFFF", "#D8E4FF");
    }

    static void Glasses(Cover cover, string hair)
    {
        cover.Mirrored(() => cover.Ring(216, 256, 27, "#5A3A28", 6));
        // The bridge joins the rings exactly: 216 + 27 = 243 on the left, and 296 - 27 = 269 on
        // the right.
        cover.Line("M243,252C250,244 262,244 269,252", "#5A3A28", 6);
    }

    static void Bowler(Cover cover, string hair)
    {
        cover.Fill("M162,184C150,34 362,34 350,184Z", "#4A4070", "#221A40");
        cover.Line("M132,178C200,198 312,198 380,178", "#221A40", 22);
    }

    static void Wreath(Cover cover, string hair)
    {
        foreach (var (x, y) in new[] { (156, 186), (196, 142), (256, 124), (316, 142), (356, 186) })
        {
            // Five petals turn about the flower's centre. The flowers at y 142 are white and the
            // others pink, so the colours alternate along the wreath.
            cover.Around(x, y, 5, () => cover.Dot(x, y - 18, 15, y == 142 ? "#FFFFFF" : "#FF5C7A"));
            cover.Dot(x, y, 11, "#FFC94A");
        }
    }

    static void FeatherCap(Cover cover, string hair)
    {
        // The feather goes first so that the cap hides its quill.
        cover.Fill("M300,150C316,90 366,54 424,56C410,112 364,146 300,150Z", "#FF7A7A", "#D02848");
        cover.Fill("M116,200C170,150 210,80 268,76C320,100 358,150 376,200C290,176 200,176 116,200Z", "#2AA868", "#14603E");
    }

    static void WideHat(Cover cover, string hair)
    {
        cover.Fill("M172,176C170,60 210,60 256,84C302,60 342,60 340,176Z", "#FFF0D0", "#E0B880");
        cover.Box(new(172, 146, 340, 172), 0, "#7A3E28");
        // The brim is last because it overlaps the band and the foot of the crown.
        cover.Fill("M84,140C140,180 372,180 428,140C424,236 88,236 84,140Z", "#FFF0D0", "#D8A868");
    }

    static void Beret(Cover cover, string hair)
    {
        // The stalk ends just inside the beret, which is painted over its foot.
        cover.Line("M246,92L240,66", "#C01E40", 12);
        cover.Fill("M122,186C90,90 330,48 380,142C386,170 350,174 330,166C260,150 170,206 122,186Z", "#FF5A6E", "#C01E40");
    }
}
