using SkiaSharp;

namespace Starlume.ArtMaker.Covers;

/// <summary>All covers: a song's short name, two colours of its sky, its light, and its motif.</summary>
static class CoverSet
{
    public static readonly (string Song, string Top, string Bottom, string Light, Action<Cover> Motif)[] All =
    [
        ("ode_to_joy", "#FF7AA8", "#6A2BE0", "#FFD98A", Scenery.Sunrise),
        ("korobeiniki", "#FF6B6B", "#5B1A78", "#FFB48A", Scenery.Domes),
        ("turkish_march", "#FFB14A", "#C22F63", "#FFE39A", Scenery.Palace),
        ("mountain_king", "#FF6F91", "#3A1466", "#FFB36B", Scenery.Mountain),
        ("blue_danube", "#4BD0FF", "#1B2FA8", "#D7F6FF", Scenery.River),
        ("swan_lake", "#5A9BE8", "#2E1F8A", "#A8D8FF", Scenery.Swan),
        ("night_music", "#4A6BFF", "#160F4E", "#B9C6FF", Scenery.Night),
        ("gymnopedie", "#5A7BD8", "#0D1440", "#E8F0FF", Scenery.Moonlight),
        ("canon_in_d", "#4BE1F5", "#2B49E0", "#E4FCFF", Things.Violin),
        ("greensleeves", "#7BF0A0", "#0E7E7A", "#F2FFC9", Things.Leaves),
        ("fur_elise", "#C9A0FF", "#4B24C9", "#FFE0FA", Things.Rose),
        ("william_tell", "#9BE36B", "#1C7A5E", "#FFFBC4", Things.Apple),
        ("the_entertainer", "#FFC861", "#8A3B2E", "#FFF1C4", Things.Hat),
        ("shchedryk", "#58E0C8", "#1A3E8C", "#FFF4C4", Things.Bells),
        ("can_can", "#FF5FA8", "#5A1490", "#FFB0D8", Scenery.Windmill),
        ("flight_of_the_bumblebee", "#FFD84A", "#E0662A", "#FFFBD0", Things.Bee),
        ("spring", "#8FE0F0", "#3FA888", "#E8FFE0", Things.Blossom),
        ("sakura", "#FF9AB8", "#5A3FD0", "#FFDCC8", Scenery.Volcano),
        ("drunken_sailor", "#FFA86B", "#14607E", "#FFE0B0", Scenery.Ship),
        ("toccata", "#B04AE0", "#1A0F3E", "#FF9AC4", Things.Organ),
    ];

    public static void Draw()
    {
        foreach (var (song, top, bottom, light, motif) in All)
        {
            using var cover = new Cover(SKColor.Parse(top), SKColor.Parse(bottom), SKColor.Parse(light));
            motif(cover);
            cover.Save(song);
        }
    }
}
