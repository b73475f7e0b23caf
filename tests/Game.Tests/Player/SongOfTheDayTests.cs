/*
 * Tests which song GlobalService offers as the song of the day and where the home list shows it.
 * Start fixes the wall clock and loads a small song table; Today then runs the waiting routine for
 * one step and reads the answer back by id. The services are singletons and Start builds a fresh
 * table each time, so a change to a song has to come after Start.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Songs;

namespace Starlume.Game.Tests.Player;

public class SongOfTheDayTests
{
    private static readonly DateTime Noon = new(2026, 3, 6, 12, 0, 0, DateTimeKind.Local);

    private static GlobalService Session => GlobalService.Instance;

    [Fact]
    public void Every_day_has_a_song_of_its_own_that_a_restart_keeps()
    {
        using var game = new Headless();
        Start(Noon);
        Assert.Equal(12, Today(game));
        // A score for song 13 marks it as played, which is why day two gives 14 and not 13.
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(13, 0, 1, 50, false, "");

        game.Restart();
        Start(Noon.AddHours(2), "1");
        Assert.Equal(12, Today(game));
        Assert.Equal(12, Session.CurrentSongPlay!.id);

        // The song of the second day is played already, so the next in order takes its place.
        game.Restart();
        Start(Noon.AddDays(1));
        Assert.Equal(14, Today(game));

        // After the last song the round begins anew, with songs that the player can play.
        game.Restart();
        Start(Noon.AddDays(31));
        // Start has just replaced the table, so the lock is set after it, and again for the next
        // day. With 14 locked the new round gives 12, then 13, although 13 has been played.
        GameDriver.Song(14).SetUnlockType(SongTypes.LEVEL, 5);
        Assert.Equal(12, Today(game));
        game.Restart();
        Start(Noon.AddDays(32));
        GameDriver.Song(14).SetUnlockType(SongTypes.LEVEL, 5);
        Assert.Equal(13, Today(game));

        // The pass withdraws the daily song, so no id matches and Today gives 0.
        PlayerDataService.Instance.SetVipPass(1);
        Session.RefreshSOTD();
        Assert.Equal(0, Today(game));
    }

    /// <summary>
    /// The index is the number of whole turns gone by, modulo the number of songs: 10 / 4 = 2 turns
    /// give index 2 of three songs but 0 of two. A turn of zero hours stays on the first song.
    /// </summary>
    [Theory]
    [InlineData(10, 4, 3, 2)]
    [InlineData(10, 4, 2, 0)]
    [InlineData(7, 4, 3, 1)]
    [InlineData(10, 0, 3, 0)]
    public void A_live_event_brings_its_songs_in_turn_to_everybody(int hoursAgo, int hoursEach, int songs, int index)
    {
        using var game = new Headless();
        Start(Noon);
        PlayerDataService.Instance.SetVipPass(1);
        SOTDFeature.Current = new()
        {
            songs = [.. Enumerable.Range(0, songs).Select(id => new ConfigSongDataItem { id = 100 + id })],
            start = TimeManager.Instance.GameTime.AddHours(-hoursAgo),
            countdown = hoursEach * 3600,
        };
        Assert.Equal(100 + index, Today(game));
    }

    [Fact]
    public void The_home_shows_it_in_third_place_and_changes_it_at_midnight()
    {
        // Noon plus 11.97 hours is 23:58:12, so midnight comes 108 seconds later, within the 150
        // given to the wait.
        var evening = Noon.AddHours(11.97).ToUniversalTime();
        using var game = LocalServices.StartGame(prepare: _ => Clock.WallClock = () => evening.AddSeconds(Clock.RealTime));
        var first = Third();
        game.Until(() => Third() != first, 150, "The next day's song");

        static ConfigSongDataItem Third()
        {
            var card = GameDriver.Find<UGUI_Home>().list.RowAt(2)!.Need<SongCardUGUI>();
            Assert.Contains("Song of the day", card.artist.ShownText);
            return card.Model;
        }
    }

    /// <summary>Songs 12, 13 and 14 in this order, after songs that are not candidates.</summary>
    private static void Start(DateTime now, string orderOf12 = "1")
    {
        Device.IsForcedOffline = false;
        WebCall.Transport = (_, _) => throw new HttpRequestException("nobody answers");
        Clock.WallClock = () => now.ToUniversalTime();
        ConfigManager.Instance.configsFrb = new();
        ConfigManager.Instance.configSongData = SongTable.Load(
            SongTable.Row(10), SongTable.Row(11, (33, "1"), (7, "2")), SongTable.Row(14, (33, "3")), SongTable.Row(13, (33, "2")),
            SongTable.Row(12, (33, orderOf12)));
    }

    /// <summary>Id of today's song; 0 for none.</summary>
    private static int Today(Headless game)
    {
        Session.StartRoutine(Session.WaitForSOTDBeforeFireEvent());
        game.Step();
        // The scan up to 110 covers both the table's songs 10 to 14 and the event's songs from
        // 100.
        return Enumerable.Range(1, 110).FirstOrDefault(id => Session.IsSongOfTheDay("", id));
    }
}
