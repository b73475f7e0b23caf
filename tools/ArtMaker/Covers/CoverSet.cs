/*
 * Pairs names with colours and motifs in one table and turns each row into a saved picture. Draw
 * walks the table: it parses the colours, creates a Cover that paints the sky, lets the motif draw
 * on it, and saves it under the row's name. Rows whose motif is only an icon go through Sign,
 * wrapped in a lambda that fixes the icon's name.
 */
using SkiaSharp;

namespace Starlume.ArtMaker.Covers;

/// <summary>All covers of songs (by their short names), playlists and genres: two colours of the sky, its light, and the motif.</summary>
static class CoverSet
{
    /// <summary>
    /// To add a cover, add a row: Draw needs nothing else. The name becomes the file's name below
    /// covers/, so it has to be unique, or two rows would be saved under the same one. The colours
    /// stay strings until Draw parses them, so a malformed one throws there, when its row is
    /// reached, and not when the table is built. The first two colours run from the upper left to
    /// the lower right of the sky, and the third is the halo behind the motif.
    /// </summary>
    public static readonly (string Name, string Top, string Bottom, string Light, Action<Cover> Motif)[] All =
    [
        ("ode_to_joy", "#FF7AA8", "#6A2BE0", "#FFD98A", Scenery.Sunrise),
        ("korobeiniki", "#FF6B6B", "#5B1A78", "#FFB48A", Scenery.Domes),
        ("turkish_march", "#FFB14A", "#C22F63", "#FFE39A", Scenery.Palace),
        ("mountain_king", "#FF6F91", "#3A1466", "#FFB36B", Scenery.Mountain),
        ("swan_lake", "#5A9BE8", "#2E1F8A", "#A8D8FF", Scenery.Swan),
        ("gymnopedie", "#5A7BD8", "#0D1440", "#E8F0FF", Scenery.Moonlight),
        ("canon_in_d", "#4BE1F5", "#2B49E0", "#E4FCFF", Things.Violin),
        ("greensleeves", "#7BF0A0", "#0E7E7A", "#F2FFC9", Things.Leaves),
        ("fur_elise", "#C9A0FF", "#4B24C9", "#FFE0FA", Things.Rose),
        ("shchedryk", "#58E0C8", "#1A3E8C", "#FFF4C4", Things.Bells),
        ("can_can", "#FF5FA8", "#5A1490", "#FFB0D8", Scenery.Windmill),
        ("spring", "#8FE0F0", "#3FA888", "#E8FFE0", Things.Blossom),
        ("sakura", "#FF9AB8", "#5A3FD0", "#FFDCC8", Scenery.Volcano),
        ("drunken_sailor", "#FFA86B", "#14607E", "#FFE0B0", Scenery.Ship),
        ("when_the_saints", "#FFB86B", "#7A1E5E", "#FFE8B0", Festive.Trumpet),
        ("jingle_bells", "#6AB8FF", "#2A2F9E", "#E8F6FF", Festive.Sleigh),
        ("la_cucaracha", "#FF7A5A", "#8A1E6A", "#FFD890", Festive.Sombrero),
        ("twinkle", "#5A6BFF", "#23106A", "#C8D0FF", Festive.LittleStar),
        ("frere_jacques", "#FFD06A", "#D0487A", "#FFF4D0", Nursery.AlarmClock),
        ("old_macdonald", "#7AD8FF", "#2A7AC8", "#F0FFE8", Nursery.Cow),
        ("london_bridge", "#FF9A8A", "#4A34C0", "#FFE0B0", Nursery.Bridge),
        ("au_clair_de_la_lune", "#8A6BF0", "#1E1060", "#B8A0F0", Nursery.Candle),
        ("pop_goes_the_weasel", "#5AE0C0", "#1A5EA8", "#D0FFE8", Nursery.Weasel),
        ("yankee_doodle", "#FF8A7A", "#8A1E5E", "#FFD8B0", Nursery.Drum),
        ("nachtmusik", "#7A5AF0", "#2A0F5E", "#E0A8FF", ConcertHall.Mask),
        ("sugar_plum_fairy", "#D070E8", "#40148A", "#E8A0E8", ConcertHall.Fairy),
        ("fifth_symphony", "#F0506A", "#240C48", "#FF9A7A", ConcertHall.Lightning),
        ("morning_mood", "#FFC08A", "#1E8A96", "#FFF0C0", ConcertHall.Morning),
        ("symphony_40", "#3AB8D8", "#241A80", "#A0E0FF", ConcertHall.Quill),
        ("moonlight_sonata", "#6A60D8", "#120C3E", "#B0B8FF", ConcertHall.Piano),
        ("nutcracker_march", "#4AD09A", "#0E4A5E", "#D8FFD0", ConcertHall.Nutcracker),
        ("solveigs_song", "#2A6AB0", "#140F4A", "#58C0C0", ConcertHall.Fjord),
        ("minuet_in_g", "#8AB8FF", "#4A2AA8", "#FFE0F0", Festive.Chandelier),
        ("toreador", "#FFC04A", "#A81E4A", "#FFF0B8", Festive.Fan),
        ("deck_the_halls", "#F0607A", "#4A1060", "#FFC8A8", Festive.Wreath),

        ("playlist_water", "#4BD0FF", "#1B2FA8", "#D7F6FF", Scenery.River),
        ("playlist_night", "#4A6BFF", "#160F4E", "#B9C6FF", Scenery.Night),
        ("playlist_tales", "#9BE36B", "#1C7A5E", "#FFFBC4", Things.Apple),
        ("playlist_party", "#FFC861", "#8A3B2E", "#FFF1C4", Things.Hat),
        ("playlist_fast", "#FFD84A", "#E0662A", "#FFFBD0", Things.Bee),
        ("playlist_drama", "#B04AE0", "#1A0F3E", "#FF9AC4", Things.Organ),
        ("playlist_favourites", "#FF7AA8", "#7A1FC8", "#FFD0E0", cover => Sign(cover, "heart")),
        ("playlist_premium", "#FFC85A", "#9A2E8A", "#FFF0C0", cover => Sign(cover, "crown")),
        ("playlist_own", "#6BD0FF", "#3A2FC8", "#DFF6FF", cover => Sign(cover, "playlist")),

        ("genre_pop", "#FF7AC0", "#8A2BE0", "#FFD8F0", cover => Sign(cover, "microphone")),
        ("genre_dance", "#4BE0F0", "#3A3FE0", "#E0FBFF", cover => Sign(cover, "equalizer")),
        ("genre_hiphop", "#FFB04A", "#C8284A", "#FFE8C0", cover => Sign(cover, "headphones")),
        ("genre_rock", "#FF6A5A", "#5A1478", "#FFD0A8", cover => Sign(cover, "bolt")),
        ("genre_classical", "#C0A0FF", "#3F24B0", "#F4E8FF", cover => Sign(cover, "piano")),
        ("genre_rnb", "#6A7BFF", "#1E1468", "#C8D4FF", cover => Sign(cover, "record")),
        ("genre_indie", "#7AE8B0", "#167A8A", "#E8FFE8", cover => Sign(cover, "sparkle")),
        ("genre_country", "#FFD06A", "#B8562E", "#FFF4D0", cover => Sign(cover, "sun")),
    ];

    public static void Draw()
    {
        foreach (var (name, top, bottom, light, motif) in All)
        {
            // Disposed at the end of each turn, also when a motif throws, so the loop holds one
            // picture at a time. An exception ends the loop, and the rows after it are not drawn.
            using var cover = new Cover(SKColor.Parse(top), SKColor.Parse(bottom), SKColor.Parse(light));
            motif(cover);
            // Must follow the motif, since it lays the lower shade over everything drawn so far.
            cover.Save(name);
        }
    }

    // Playlists and genres that need no picture of their own: the game's icon in a ring of light.
    static void Sign(Cover cover, string icon)
    {
        // Three rings that grow and fade: radii 160, 206 and 252 with alpha 0.2, 0.15 and 0.1. The
        // widest reaches from x = 4 to 508, so a fourth would not fit the square.
        for (var ring = 0; ring < 3; ring++)
            using (var circle = Brush.Fill(SKColors.White.Alpha(0.2f - ring * 0.05f)).Stroke(5))
                cover.Canvas.DrawCircle(256, 250, 160 + ring * 46, circle);
        // Fills the innermost ring with the sky's lower colour, thinner at the top than at the
        // bottom, so that the white icon stands out while some of the sky shows through.
        cover.Disc(256, 250, 160, cover.Bottom.Alpha(0.55f), cover.Bottom.Alpha(0.9f));
        // The path belongs to this method and has to live until Shape has drawn it.
        using var sign = Shapes.Icon(icon, 256, 250, 210);
        cover.Shape(sign, SKColors.White, cover.Top.Mix(SKColors.White, 0.7f), 16);
        // Both sparkles lie outside the disc: this one is about 195 from its centre, which leaves
        // it clear of the radius of 160 even with its own 28.
        cover.Sparkle(110, 120, 28);
        cover.Sparkle(414, 380, 20);
    }
}
