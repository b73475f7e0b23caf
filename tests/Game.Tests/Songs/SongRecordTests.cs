/*
 * Checks the values that a single ConfigSongDataItem derives from its fields: price, file names,
 * speeds, clip times and defaults. Most tests set fields directly and need no catalogue. Those
 * that can write to the game's log run inside a Headless game and announce the message they
 * provoke with Expect.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Songs;

public class SongRecordTests
{
    [Theory]
    [InlineData("RUBY", 45, 0, 0.3f, 32)]
    [InlineData("COIN", 45, 1000, 0.25f, 750)]
    [InlineData("LEVEL", 45, 1000, 0f, 0)]
    [InlineData("RUBY", 45, 0, 2f, 0)]
    public void The_price_is_in_the_currency_of_the_song(string type, int diamonds, int coins, float offer, int price)
    {
        // The type picks the price, and the offer is the part taken off: 45 * 0.7 = 31.5 becomes
        // 32, and 1000 * 0.75 = 750. LEVEL costs 0 even with prices filled in, and an offer of 2
        // would give -45 but stops at 0.
        var song = new ConfigSongDataItem { types_Str = type, priceRuby = diamonds, priceCoin = coins, offer = offer };
        Assert.Equal(price, song.GetPriceWithOffer());
    }

    [Theory]
    [InlineData("https://a.example/my+song.mp3", 3f, "3_12_my_song.mp3")]
    [InlineData("https://a.example/\"a%20b.mp3\"", 0f, "12_a20b.mp3")]
    [InlineData("https://a.example/..\\..\\x*y:z", 0f, "12_xyz")]
    [InlineData("https://a.example/one.wav?token=SECRET&x=a/b#c", 0f, "12_one.wav")]
    [InlineData("https://a.example/a|b", 0f, "12_")]
    public void File_names_from_addresses_are_safe(string url, float version, string name)
    {
        using var game = new Headless();
        game.Expect("SongnameError");
        // The name is the version, unless it is 0, then the id, then the cleaned last part of the
        // address. Query and fragment are cut off before that part is taken, so the slash in x=a/b
        // does no harm. A name with a bar ends up empty.
        Assert.Equal(name, new ConfigSongDataItem { id = 12, urlAudioFile = url, versionAudioFile = version }.GetAudioFileName());
    }

    [Fact]
    public void Songs_without_a_catalogue_id_do_not_share_their_files()
    {
        string[] names =
            [.. ((string[])["", "a", "../b"]).Select(
                id => new ConfigSongDataItem { qvnID = id, urlAudioFile = "https://a.example/audio.ogg" }.GetAudioFileName())];
        Assert.Equal("0_audio.ogg", names[0]);
        Assert.Equal(3, names.Distinct().Count());
        // The prefix may hold only hexadecimal digits and underscores, so an id such as ../b
        // cannot bring a path into the file name.
        Assert.All(names, static name => Assert.Matches("^[0-9a-f_]+_audio.ogg$", name));
    }

    [Fact]
    public void Later_loops_are_faster_and_hard_songs_have_their_own_steps()
    {
        var song = new ConfigSongDataItem { str_SongClip = "0;30;60" };
        Assert.Equal(1.5f, song.GetSpeedinGameTrack(7));
        // The same item is asked again, so the speed has to be worked out from the current
        // difficulty: 1.2 instead of 1.5.
        song.difficulty = 2;
        Assert.Equal(1.2f, song.GetSpeedinGameTrack(7), 0.001f);
    }

    [Fact]
    public void Clip_times_stretch_with_the_speed_of_their_tracks()
    {
        using var game = new Headless();
        game.Expect("'x' was not in a correct format");
        var song = new ConfigSongDataItem { str_SongClip = "0;30;60", str_SongSpeed = "1;x;1.5;2" };
        // The unreadable x is dropped, not replaced, so the speeds after it move up one place.
        Assert.Equal([1f, 1.5f, 2f], song.SongTrackSpeed);
        // Each stretch is divided by the speed of its track: 30 / 1 = 30, then 30 + 30 / 1.5 = 50.
        Assert.Equal([0f, 30f, 50f], song.SongTrackClipScaled);
        song.UpdateSongTrackClip(100f);
        // Rounded to three decimals because the recalculated times may be off by a float error.
        Assert.Equal([0f, 30f, 50f], song.SongTrackClipScaled.Select(time => MathF.Round(time, 3)));
        Assert.True(song.IsAutoSongTrackClip);
    }

    [Fact]
    public void A_short_row_gets_the_defaults()
    {
        using var game = new Headless();
        var song = new ConfigSongDataItem().ReadData(["7", "\"A\"", "B"])!;
        // Quotes around a cell are removed, and columns beyond the end of the row take these
        // defaults.
        Assert.Equal(("A", "1;1;1", "0;0;0", 1500f, 1000f, 6969),
            (song.songName, song.str_SongSpeed, song.str_SongClip, song.beginDistanceBySecond, song.addExtraDistance, song.popularPos));
        Assert.Equal("7", song.GetCorrectSongId());
    }
}
