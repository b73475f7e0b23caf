/*
 * Paints animal heads, a robot and a plain figure on small Covers and saves them as avatars. Draw
 * goes through the plain faces and then calls DrawSpecial, which reuses the same face methods with
 * glasses or a crown added by Dressed. Save wraps each one: it makes the Cover, runs the face on
 * it and writes it. In the faces, ears come before the head and features after it, since later
 * shapes cover earlier ones.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Covers;

/// <summary>The avatars that every player may choose from: animals who like music.</summary>
static class Faces
{
    static readonly SKColor White = SKColors.White;
    static readonly SKColor Dark = SKColor.Parse("#2A1646");

    /// <summary>
    /// Draws the whole set, the special ones included, so calling DrawSpecial after it would only
    /// repeat work.
    /// </summary>
    public static void Draw()
    {
        Save("avatar_1", "#FF9A6B", "#B8246E", Fox);
        Save("avatar_2", "#6BD8FF", "#3A3FC8", Cat);
        Save("avatar_3", "#8AF0B0", "#168A8A", Panda);
        Save("avatar_4", "#A98BFF", "#3A1A9A", Owl);
        Save("avatar_5", "#FFD86B", "#E0562E", Bear);
        Save("avatar_6", "#FFB0D0", "#A23BD8", Rabbit);
        Save("avatar_7", "#5B7BFF", "#1A1250", Robot);
        Save("avatar_default", "#8A7BC8", "#2E2160", Nobody);
        DrawSpecial();
    }

    /// <summary>The avatars that a video unlocks: the same animals, dressed for the stage.</summary>
    public static void DrawSpecial()
    {
        // The numbers for Shades are the height and half distance of the eyes, equal or close to
        // what the face passes to Eyes: 290 and 78 for the fox. Move both together, or the lenses
        // miss the eyes.
        Save("avatar_8", "#5A2BB8", "#150E38", Dressed(Fox, cover => Shades(cover, 290, 78, "#FF5C9E")));
        Save("avatar_9", "#FFC94A", "#C8286E", Dressed(Panda, cover => Crown(cover, 160)));
        Save("avatar_10", "#FF5C9E", "#4A148A", Dressed(Cat, cover => Shades(cover, 294, 82, "#3FE0FF")));
        Save("avatar_11", "#28B7E8", "#14186A", Dressed(Owl, cover => Crown(cover, 156)));
        Save("avatar_12", "#3DDC97", "#0E4A6A", Dressed(Bear, cover => Shades(cover, 268, 74, "#FFC94A")));
        Save("avatar_13", "#3FE0FF", "#7A2BD8", Dressed(Rabbit, cover => Shades(cover, 304, 74, "#FF5C9E")));
        Save("avatar_14", "#FF8A3D", "#6A1250", Dressed(Robot, cover => Crown(cover, 170)));
        Save("avatar_15", "#2F6BFF", "#0D0B26", Dressed(Fox, cover => Crown(cover, 186)));
    }

    /// <summary>
    /// Returns a new drawing action and draws nothing yet; Save runs it later. The accessory
    /// follows the face so that it lies on top.
    /// </summary>
    static Action<Cover> Dressed(Action<Cover> face, Action<Cover> accessory) => cover =>
    {
        face(cover);
        accessory(cover);
        cover.Sparkle(70, 150, 24);
        cover.Sparkle(440, 390, 28);
    };

    static void Shades(Cover cover, int y, int apart, string tint)
    {
        // For the fox, apart = 78 gives x = 178: the lens runs from 118 to 236 and its mirror
        // image from 276 to 394, which leaves 40 for the nose. The bridge is drawn first, so the
        // lenses cover its ends.
        var x = 256 - apart;
        cover.Stroke($"M{x},{y - 24}H{256 + apart}", Dark, 14);
        cover.Mirrored(() =>
        {
            var lens = $"M{x - 60},{y - 36}H{x + 58}C{x + 62},{y + 66} {x - 64},{y + 66} {x - 60},{y - 36}Z";
            cover.Shape(lens, SKColor.Parse(tint), Dark);
            cover.Stroke(lens, Dark, 12);
        });
    }

    static void Crown(Cover cover, int y)
    {
        // y is the lower edge of the crown; the middle tip rises 116 above it and the outer ones
        // 96. With y = 160 they stand at 44 and 64. The outline is already symmetrical about x =
        // 256 and needs no Mirrored.
        cover.Shape($"M184,{y}L164,{y - 96}L216,{y - 56}L256,{y - 116}L296,{y - 56}L348,{y - 96}L328,{y}Z", SKColor.Parse("#FFF0A0"),
            Palette.Gold, 16);
        cover.Disc(256, y - 32, 14, Palette.Pink, Palette.Purple);
    }

    static void Save(string name, string top, string bottom, Action<Cover> face)
    {
        // The light is derived from the top colour, so a caller chooses only two. The coordinates
        // stay those of a 512 square whatever the density.
        using var cover = new Cover(SKColor.Parse(top), SKColor.Parse(bottom), SKColor.Parse(top).Mix(White, 0.5f), density: 0.5f);
        face(cover);
        // Uses SaveAs and not Save, which would add the dark shade at the bottom and file the
        // picture under covers/.
        cover.SaveAs("avatar/" + name);
    }

    static void Eyes(Cover cover, float y, float apart, float size = 20)
    {
        cover.Mirrored(() =>
        {
            cover.Disc(256 - apart, y, size, Dark, Dark);
            // The glint is offset by fractions of the size: 20 gives 6 towards the nose, 7 up and
            // a radius of 6.8. As it is mirrored too, the glints face each other.
            cover.Disc(256 - apart + size * 0.3f, y - size * 0.35f, size * 0.34f, White, White);
        });
    }

    /// <summary>
    /// Call it last in a face, so that the band passes over the ears and the head. The cups are
    /// drawn after the band and hide its ends at y = 300.
    /// </summary>
    static void Headphones(Cover cover, SKColor colour)
    {
        cover.Stroke("M96,300C90,90 422,90 416,300", colour, 24, 8);
        cover.Mirrored(() => cover.Shape("M66,262C66,240 120,240 124,262V352C120,374 66,374 66,352Z", colour.Mix(White, 0.4f), colour, 12));
    }

    public static void Fox(Cover cover)
    {
        var fur = SKColor.Parse("#FF9A3D");
        cover.Mirrored(() =>
        {
            cover.Shape("M110,250L118,90L232,190Z", fur, SKColor.Parse("#E0602A"), 8);
            cover.Shape("M136,200L140,132L196,184Z", Dark, Dark);
        });
        cover.Shape("M256,150C370,150 430,236 424,300C404,380 320,430 256,446C192,430 108,380 88,300C82,236 142,150 256,150Z",
            SKColor.Parse("#FFB45A"), SKColor.Parse("#F0702E"), 14);
        // The lower edge repeats the curve of the head from (256, 446) to (88, 300), so the white
        // fits the outline exactly. Change both paths together.
        cover.Mirrored(() => cover.Shape("M88,300C140,280 210,310 256,446C192,430 108,380 88,300Z", White, SKColor.Parse("#FFE3D0")));
        Eyes(cover, 290, 78);
        cover.Shape("M228,404C238,392 274,392 284,404C284,426 264,440 256,444C248,440 228,426 228,404Z", Dark, Dark);
    }

    public static void Cat(Cover cover)
    {
        var fur = SKColor.Parse("#F4ECFF");
        cover.Mirrored(() =>
        {
            cover.Shape("M104,270L112,96L238,186Z", fur, SKColor.Parse("#C8B8F0"), 8);
            cover.Shape("M134,210L138,142L196,184Z", SKColor.Parse("#FFA0C4"), SKColor.Parse("#F0709A"));
        });
        // The S command mirrors the previous control point, (350, 436) about (256, 436), which
        // keeps the chin smooth and both halves alike.
        cover.Shape("M256,160C372,160 426,230 426,302C426,390 350,436 256,436S86,390 86,302C86,230 140,160 256,160Z", White,
            SKColor.Parse("#CDBDF2"), 14);
        cover.Stroke("M256,168V214M222,172V200M290,172V200", SKColor.Parse("#A896DC"), 13);
        Eyes(cover, 294, 82, 24);
        cover.Shape("M238,338H274L256,358Z", SKColor.Parse("#FF7AA8"), SKColor.Parse("#F04E86"), 3);
        cover.Stroke("M256,358C252,382 224,384 214,370M256,358C260,382 288,384 298,370", Dark, 7);
        cover.Mirrored(() => cover.Stroke("M60,322L150,334M64,372L152,358", Dark.Alpha(0.5f), 5));
        // Comes after the whiskers, so the cups cover part of them.
        Headphones(cover, Palette.Pink);
    }

    public static void Panda(Cover cover)
    {
        cover.Mirrored(() => cover.Disc(130, 168, 54, SKColor.Parse("#4A3468"), Dark, 6));
        cover.Shape("M256,130C380,130 432,214 432,294C432,392 350,440 256,440S80,392 80,294C80,214 132,130 256,130Z", White,
            SKColor.Parse("#D4DCF0"), 14);
        cover.Mirrored(
            () => cover.Shape("M150,334C122,318 130,250 176,236C214,228 226,262 214,298C202,330 172,346 150,334Z", SKColor.Parse("#4A3468"),
                Dark));
        // Draws its own eyes, because the dark disc of Eyes would hardly show on the dark patches.
        // The white disc of 18 leaves a rim around the pupil of 11, which sits 3 towards the nose.
        cover.Mirrored(() =>
        {
            cover.Disc(180, 286, 18, White, White);
            cover.Disc(183, 288, 11, Dark, Dark);
        });
        cover.Shape("M232,340C240,330 272,330 280,340C280,356 264,364 256,366C248,364 232,356 232,340Z", Dark, Dark);
        cover.Stroke("M256,366C252,392 222,392 214,378M256,366C260,392 290,392 298,378", Dark, 7);
    }

    public static void Owl(Cover cover)
    {
        cover.Shape(
            "M256,130C300,130 370,120 410,84C420,150 432,210 432,290C432,396 350,446 256,446S80,396 80,290C80,210 92,150 102,84C142,120 212,130 256,130Z",
            SKColor.Parse("#C88AFF"), SKColor.Parse("#5B2AB8"), 14);
        cover.Shape("M256,330C320,330 356,370 340,430C300,450 212,450 172,430C156,370 192,330 256,330Z", SKColor.Parse("#F0D8FF"),
            SKColor.Parse("#C09AF0"));
        // Four discs from large to small, each on top of the last. The iris and the pupil are
        // shifted 8 and 12 inwards. The large discs, centred at 178 and 334, leave a gap of just
        // 4, which the beak drawn afterwards partly covers.
        cover.Mirrored(() =>
        {
            cover.Disc(178, 246, 76, White, SKColor.Parse("#E6D4FF"), 8);
            cover.Disc(186, 250, 44, SKColor.Parse("#FFD24A"), SKColor.Parse("#FF9A2E"));
            cover.Disc(190, 250, 26, Dark, Dark);
            cover.Disc(199, 240, 9, White, White);
        });
        cover.Shape("M232,290H280L256,340Z", SKColor.Parse("#FFC04A"), SKColor.Parse("#F0762E"), 5);
    }

    public static void Bear(Cover cover)
    {
        cover.Mirrored(() =>
        {
            cover.Disc(132, 170, 56, SKColor.Parse("#C87A4A"), SKColor.Parse("#8A4426"), 6);
            cover.Disc(136, 174, 30, SKColor.Parse("#FFC8A0"), SKColor.Parse("#E89A70"));
        });
        cover.Shape("M256,134C378,134 430,216 430,296C430,392 350,440 256,440S82,392 82,296C82,216 134,134 256,134Z",
            SKColor.Parse("#D88A56"), SKColor.Parse("#94492A"), 14);
        // The muzzle has to come before the nose and the mouth, which both lie on it.
        cover.Shape("M256,300C320,300 350,336 346,372C340,414 300,430 256,430S172,414 166,372C162,336 192,300 256,300Z",
            SKColor.Parse("#FFE6CC"), SKColor.Parse("#F0BC92"));
        Eyes(cover, 270, 74);
        cover.Shape("M222,328C234,314 278,314 290,328C290,350 268,362 256,364C244,362 222,350 222,328Z", Dark, Dark);
        cover.Stroke("M256,364V384M222,386C236,402 276,402 290,386", Dark, 7);
        Headphones(cover, Palette.Cyan);
    }

    public static void Rabbit(Cover cover)
    {
        // The ears reach down to y = 230 and the head starts at 196, so the head drawn next hides
        // where they end.
        cover.Mirrored(() =>
        {
            cover.Shape("M176,230C120,150 120,40 164,34C214,30 238,130 232,214Z", White, SKColor.Parse("#E8CCF0"), 8);
            cover.Shape("M182,200C150,140 148,76 168,70C192,70 210,140 208,196Z", SKColor.Parse("#FF9AC4"), SKColor.Parse("#FFC0DA"));
        });
        cover.Shape("M256,196C362,196 416,256 416,324C416,402 346,448 256,448S96,402 96,324C96,256 150,196 256,196Z", White,
            SKColor.Parse("#E2C4F0"), 14);
        Eyes(cover, 310, 74, 22);
        cover.Mirrored(() => cover.Disc(146, 356, 26, SKColor.Parse("#FF9AC4").Alpha(0.7f), SKColor.Parse("#FF9AC4").Alpha(0.7f)));
        cover.Shape("M240,346H272L256,364Z", SKColor.Parse("#FF7AA8"), SKColor.Parse("#F04E86"), 3);
        cover.Stroke("M256,364V376M232,384C240,396 272,396 280,384", Dark, 7);
    }

    public static void Robot(Cover cover)
    {
        cover.Stroke("M256,150V96", SKColor.Parse("#B8C8FF"), 12);
        cover.Disc(256, 84, 22, SKColor.Parse("#FFF0A0"), Palette.Gold, 26);
        // The rounded paths are made here and released right after drawing; the block form of
        // using ends each one before the next part.
        using (var head = Shapes.Rounded(new SKRect(96, 146, 416, 426), 76))
            cover.Shape(head, SKColor.Parse("#F0F4FF"), SKColor.Parse("#8A9AE8"), 14);
        cover.Mirrored(() => cover.Shape("M64,246H100V330H64Z", Palette.Pink, Palette.Purple, 8));
        using (var screen = Shapes.Rounded(new SKRect(128, 186, 384, 380), 50))
            cover.Shape(screen, SKColor.Parse("#1E1450"), SKColor.Parse("#0A0624"));
        // The eyes and the mouth are glowing strokes and must follow the dark screen, which would
        // cover them.
        cover.Mirrored(() => cover.Stroke("M170,276C176,244 210,244 216,276", Palette.Cyan, 13, 16));
        cover.Stroke("M208,322C226,346 286,346 304,322", Palette.Cyan, 13, 16);
    }

    public static void Nobody(Cover cover)
    {
        // The shoulders run down to the lower edge at 512 and peak at y = 340. The head ends at
        // 312, so a gap of 28 separates the two.
        cover.Shape("M88,512C88,390 170,340 256,340S424,390 424,512Z", SKColor.Parse("#E8E0FF"), SKColor.Parse("#A79FCF"));
        cover.Disc(256, 220, 92, White, SKColor.Parse("#C8BEEA"), 8);
    }
}
