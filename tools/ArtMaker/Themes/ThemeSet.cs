/*
 * Keeps the catalogue of themes as data and paints it on request. Each table entry joins a scene
 * method, a shape, colours and four skies, and may add a figure, pieces or layers as delegates,
 * which paint nothing while the table is built. Draw picks entries by id and lets them paint
 * themselves in parallel, so a delegate must work through the painting it is handed and change
 * nothing shared. Only without ids does it go on to the stage preview and the six backdrops.
 */
using SkiaSharp;
using Starlume.ArtMaker.Covers;
using static Starlume.ArtMaker.Themes.Painting;

namespace Starlume.ArtMaker.Themes;

/// <summary>All themes that come as bundles. Where their pieces stand and how they move is in each bundle's template.</summary>
static class ThemeSet
{
    /// <summary>
    /// These outlines are path data drawn around 0,0, about 50 each way. They take the place in a
    /// table entry where other themes give a name such as "heart".
    /// </summary>
    const string Fish = "M50,0Q14,-44 -26,-6L-50,-24L-42,0L-50,24L-26,6Q14,44 50,0Z";
    const string Petal = "M0,46C-44,16 -40,-34 -12,-46L0,-32L12,-46C40,-34 44,16 0,46Z";
    const string Leaf = "M-40,44C-52,-20 -10,-46 44,-44C48,10 22,46 -30,38L16,-16Z";
    const string Gem = "M0,-50L28,-20L20,30L0,50L-20,30L-28,-20Z";
    /// <summary>
    /// Six tips lie 50 from the middle, 60 degrees apart: 43,25 is 50 times the cosine and sine of
    /// 30. The corners between them lie at about 16, as in 8,14.
    /// </summary>
    const string Flake = "M0,-50L8,-14L43,-25L16,0L43,25L8,14L0,50L-8,14L-43,25L-16,0L-43,-25L-8,-14Z";
    /// <summary>
    /// The inner triangle runs the opposite way round to the outer one, so it stays a hole under
    /// the nonzero fill rule. Reversing only one would fill it.
    /// </summary>
    const string Triangle = "M0,44L-48,-38H48ZM0,20L27,-26H-27Z";

    // Skies that several scenes share: top, middle, horizon, light, accent.
    const string Sunset = "#2A0F45 #8A2A62 #F0805A #FFD88A #FF7AA8";
    /// <summary>
    /// A sky is a constant string, so changing one of these reaches each theme that names it, and
    /// the backdrops in Phases as well.
    /// </summary>
    const string Midnight = "#081238 #17408A #3A9AC8 #CFF4FF #6BE8FF";
    const string Magenta = "#22083A #741A7A #E0408A #FFC8E8 #FFC94A";
    const string Violet = "#120C3E #3F2A96 #9A62D8 #FFE6C0 #FF7AC0";
    const string Teal = "#06202E #0F5A68 #38B0A0 #E0FFE0 #FFD06A";

    /// <summary>
    /// This and Flash must stay above All: static fields are set in the order of the text, and a
    /// table built first would hold null in their place.
    /// </summary>
    static readonly Piece Birds = new("birds", 120, 40, Props.Birds);
    static readonly Piece Flash = new("flash", 420, 420, p => p.Rays(0, 0, 12, 200, p.Light.Alpha(0.55f)));

    /// <summary>
    /// Each entry lists four skies, and some lambdas use p.Mood.Index to pick from arrays of four,
    /// so a fifth sky would need a fifth value there. In FILM, index 2 pairs the rabbit with
    /// #FFF0F8, because both arrays keep the same order.
    /// </summary>
    static readonly ThemeArt[] All =
    [
        new("GIRL", Dreamlands.Candy, "heart", "#FFD8F0 #FF9AD8 #B88AFF",
            ["#3A1A6A #A04AB0 #FF9AC0 #FFF0D0 #FF6AB0", Sunset, "#1A2070 #4A6AD0 #9AD8F0 #FFFFFF #5AE0D0", Magenta])
        {
            Figure = p => p.Performer(0, 630, 1.12f, Faces.Cat, "#F4ECFF"),
            Pieces = [Flash],
        },
        new("BOY", Dreamlands.City, "star", "#9AF4FF #43E0FF #C86BFF",
            ["#0A0A32 #2A2488 #8A48C0 #FFE0A0 #43E0FF", Sunset, Midnight, Magenta])
        {
            Pieces = [new("airship", 190, 90, Props.Airship), new("firework", 180, 180, Props.Firework)],
        },
        new("KPOPSTAGE", Venues.MainStage, "microphone", "#FFFFFF #C08BFF #6B8AFF", [Violet, Sunset, Midnight, Magenta])
        {
            Pieces = [new("light-#", 300, 460, Venues.Spotlights)],
        },
        new("FILM", Venues.Cinema, "ticket", "#FFFFFF #FFE8C0 #E0A860",
            ["#1A0A24 #3F1640 #7A3A58 #FFF0C8 #58B8FF", "#220A1E #5A1E38 #A8503A #FFD88A #FF8A5A",
            "#0C0E30 #22285E #3A5A98 #D8F4FF #5AE0C0", Magenta])
        {
            Figure = p => p.Performer(0, 606, 1.1f, new Action<Cover>[] { Faces.Panda, Faces.Bear, Faces.Rabbit, Faces.Fox }[p.Mood.Index],
                new[] { "#4A3468", "#C8864A", "#FFF0F8", "#FF9A3D" }[p.Mood.Index]),
        },
        new("XMASBOY", Landscapes.Village, Flake, "#FFFFFF #B8ECFF #6BB0FF", [Midnight, Sunset, Teal, Violet])
        {
            Layers = (3, Landscapes.VillageLights),
        },
        new("XMASGIRL", Venues.GiftTree, "gift", "#FFFFFF #FFC8D8 #5CF0A8",
            ["#24081E #6A1838 #B0484A #FFE0A0 #FF7AA8", "#28101A #7A3828 #D0884A #FFE8B0 #FFC94A", Midnight, Magenta])
        {
            Layers = (3, Venues.TreeLights),
        },
        new("OST", Landscapes.Cherry, Petal, "#FFF0F8 #FFB8DC #C88AFF",
            ["#1E1248 #6A3A98 #F08AB0 #FFE8E0 #FF8FC0", Sunset, Midnight, Magenta])
        {
            Layers = (3, Landscapes.Lanterns),
        },
        new("FRESHWELL", Landscapes.Reef, Fish, "#D0FFF4 #5CF0D0 #43B0FF",
        [
            "#0A3A6A #1070A8 #1AA8B8 #D0FFF8 #FF7AB0", "#14405A #2A8A8A #8AB878 #FFF0B0 #FF9A5A",
            "#060E3A #12308A #2A5AC0 #A8D8FF #6BF0FF", "#1A0C4A #4A2498 #A040B0 #FFC8F0 #FFC94A",
        ])
        {
            Pieces = [new("jellyfish", 120, 170, p => p.Jellyfish(0, -16, 1, Palette.Lilac))],
        },
        new("KVX", Dreamlands.Grid, Triangle, "#FFFFFF #6BF0FF #FF6BE0",
            ["#10062E #481078 #D03898 #FFE06A #38E0FF", "#200828 #781850 #F0683A #FFF0A0 #FF7AD0", Midnight,
            "#14042A #5A0A6A #F0287A #FFB04A #8AFF9A"])
        {
            Layers = (4, Dreamlands.Lasers),
        },
        new("TAMSEL", Landscapes.Beach, "sun", "#FFFBD0 #8AF0E0 #38C8FF",
            ["#123A8A #2A88D0 #9AE0E8 #FFF4C0 #FF7AA8", Sunset, Midnight, Magenta])
        {
            Pieces = [Birds, new("ball", 60, 60, Props.Ball),
                new("cloud-#", 240, 150, p => p.Cloud(0, 14, 1 - p.Mood.Index * 0.15f, White, C("#D8E4FF")))],
        },
        new("LAVRESSE", Landscapes.Valley, Leaf, "#F8ECFF #D0A8FF #9A7AFF",
            ["#28287A #7A62C0 #FFB8A8 #FFF0C8 #FF6A8A", Sunset, Midnight, Magenta])
        {
            HasHoldLine = false,
            Pieces = [Birds, new("balloon", 150, 250, p => p.Balloon(0, 0, 1, Palette.Green, White))],
        },
        new("ROAMFOLK", Landscapes.Desert, "compass", "#FFF4D8 #FFC890 #5AE0D0",
            ["#30143E #A0404A #FFA050 #FFE090 #38C0B8", "#3A1A3A #B8603A #FFC868 #FFF4C0 #4A8AF0", Midnight, Magenta])
        {
            Figure = p => p.Performer(0, 642, 1, Faces.Fox, "#FF9A3D",
                () => p.At(-8, -62, 0.52f, () => p.Guitar(C("#FFD890"), C("#D8782E")), 68)),
        },
        new("GREEN", Landscapes.Forest, Leaf, "#E8FFD0 #8AF0A0 #38D0C0",
        [
            "#04201A #0F5A40 #48B078 #E8FFC0 #FF8A7A", "#1A2008 #566018 #C0B048 #FFF0A8 #FF8A3D",
            "#04162A #0C4A62 #2A9AA8 #C8F8FF #6BD8FF", "#140A30 #2A4A68 #48B088 #E0FFB0 #FF6BD0",
        ])
        {
            Pieces =
                [Birds, new("wave", 220, 50, p => p.Stroke("M-100,0A100,16 0 0 0 100,0M-64,-4A64,9 0 0 0 64,-4", White.Alpha(0.7f), 3))],
        },
        new("BRASSWING", Venues.JazzClub, "music", "#FFF8E0 #F0D8A0 #5AD0C8",
            ["#061A26 #0E4452 #1E7A78 #FFD27A #FF8A6A", "#200E14 #5A2A24 #A85A30 #FFD88A #FF7AA8",
            "#0A0E32 #1C2C78 #3A5AB8 #FFE0A0 #6BE8FF", Magenta])
        {
            HasHoldLine = false,
            Figure = p =>
                p.Motif(0, 470, 0.62f, new Action<Cover>[] { Festive.Trumpet, Things.Violin, Festive.Trumpet, Nursery.Drum }[p.Mood.Index],
                p.Mood.Index == 2 ? -20 : 0),
            Pieces = [new("lane-#", 246, 900, Props.LaneFlash) { Stands = true }],
        },
        new("JXT", Venues.RockArena, "bolt", "#FFFFFF #D8E0F0 #8AA0FF",
            ["#14081A #4A1430 #B03A30 #FFC060 #FF5A4A", "#1A0C10 #62281C #D0782A #FFE090 #FF9A3D", Midnight, Magenta])
        {
            HasHoldLine = false,
            Pieces =
            [
                new("flame", 110, 140, p => p.Flame(0, 50, 1)),
                new("bar", 26, 12, p => p.Box(-12, -5, 24, 10, C("#FFF0B0"), Palette.Orange, 3)),
                new("note", 48, 48, p => p.Stroke("M-2,12V-18Q2,-8 12,-6M-2,12a6,5 0 1 1 -1,-3Z", Palette.Gold, 5)),
                .. Enumerable.Range(0, 3).Select(pose => new Piece($"crowd-{pose}", 600, 130, p =>
                {
                    // Calls p.Any and drops the result, not at all for crowd-0 and twice for
                    // crowd-2, so that each crowd starts further along in the random numbers and
                    // looks different. Each lambda keeps its own pose, even when it runs later.
                    for (var skip = 0; skip < pose; skip++) p.Any(0, 1);
                    // The colour is fixed and not taken from p.Land, so it does not follow the sky
                    // as the scene does.
                    p.Crowd(20, 264, C("#14081A"));
                })),
            ],
        },
        new("QXZ", Dreamlands.Space, "rocket", "#E0F0FF #8AB8FF #B07AFF",
        [
            "#06061E #1A1660 #4A38B0 #B8F0FF #B06BFF", "#14061A #481640 #B04A48 #FFE0A0 #FF8A5A",
            "#030C1E #0A3058 #1A80A0 #D0FFF0 #4AE0C0", "#10041E #480C58 #B02880 #FFD8F0 #FF5CB0",
        ])
        {
            HasHoldLine = false,
            Figure = Dreamlands.Pilot,
            Pieces = [new("planet-#", 280, 190, p => p.Planet(72, p.Accent, ringed: true)),
            new("moon-#", 110, 110, p => p.Planet(36, p.Light, ringed: false))],
        },
        new("CORVA", Dreamlands.Cave, Gem, "#F0FFFF #9AE8FF #C08BFF",
            ["#0A0A2E #2A2A80 #5A90D8 #8AF0FF #C87AFF", "#1E0A22 #62284A #D8805A #FFD88A #FF7AA8", Teal, Magenta])
        {
            HasHoldLine = false,
            Figure = p => p.Performer(0, 626, 1, Faces.Owl, "#A868E8"),
            Pieces = [new("glow-#", 150, 200, p => p.Crystals(0, 84, 0.85f, p.Light))],
        },
        new("VELVETINE", Venues.Ballroom, "crown", "#FFF4D8 #F0C8FF #C06BFF",
            ["#1A0828 #521658 #9A3A88 #FFE0A8 #E058C0", "#220A1C #6A2038 #C0604A #FFE0A0 #FF8A5A", Midnight, Violet])
        {
            Figure = p => p.Motif(0, 480, 0.62f, ConcertHall.Mask, new[] { 0, -9, 9, -4 }[p.Mood.Index]),
            Pieces = [new("chandelier-#", 240, 130, Venues.Chandelier)],
        },
    ];

    /// <summary>The sliced backdrop's five phases, and its fever.</summary>
    static readonly string[] Phases = [Violet, Sunset, Midnight, Teal, Magenta, "#3A0C30 #A82A48 #FF9A3D #FFF0A0 #FFC94A"];

    /// <param name="ids">All when empty.</param>
    public static void Draw(string[] ids)
    {
        // Returns when the chosen themes are done. Ids are compared exactly: "OST" draws one
        // theme, while "ost" matches none and draws nothing, without a message.
        Parallel.ForEach(All.Where(theme => ids.Length == 0 || ids.Contains(theme.Id)), theme => theme.Draw());
        // The pictures below belong to no entry in the table, so a run for named themes leaves
        // them alone.
        if (ids.Length > 0) return;
        // This name is not in the table, so giving it as an id selects nothing. Scene and sky are
        // those of phase 0.
        ThemeArt.Preview("STAGENEW", Mood.Parse(Violet, 0), Landscapes.Starlight);

        // 864 rows of pixels make 16 slices of 54.
        for (var phase = 0; phase < Phases.Length; phase++)
        {
            // The place in Phases decides the file: 0 to 4 become phase-0 to phase-4, and anything
            // after that becomes fever, so fever has to stay the sixth and last.
            var name = "../Bundles/gameplay/slice_anim/" + (phase < 5 ? $"phase-{phase}" : "fever");
            // The area is 1600 by 900, and 0.96 of it gives 1536 by 864 pixels, the height that
            // the slices need. Changing the area or the scale breaks that division.
            ThemeArt.Paint(name, new SKRect(-800, 0, 800, 900), 0.96f, Mood.Parse(Phases[phase], 0), Landscapes.Starlight);
        }
    }
}
