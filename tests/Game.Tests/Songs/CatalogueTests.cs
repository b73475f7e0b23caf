/*
 * Checks the shipped song list after a full start of the game: covers, genres, artists, free
 * children's songs, and whether songs can be played to a perfect result. The tests read the
 * records from ConfigManager, so the driver in the field, created anew for each test, has to exist
 * first.
 */
using Starlume.Game.Tests.Gameplay;

namespace Starlume.Game.Tests.Songs;

/// <summary>The songs that ship, as the started game sees them.</summary>
public sealed class CatalogueTests : IDisposable
{
    private readonly GameDriver _game = new();

    private static List<ConfigSongDataItem> Songs => ConfigManager.Instance.configSongData!.records;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_song_has_its_cover_and_every_genre_and_artist_fills_a_row()
    {
        // The cover is named after the chart file: a chart ode_to_joy.mid needs covers/ode_to_joy.
        Assert.All(Songs, song => Assert.Equal("covers/" + Path.GetFileNameWithoutExtension(song.urlNoteData), SongCover.AddressOf(song)));
        var genres = Songs.CountBy(song => song.genre.ToLowerInvariant()).ToDictionary();
        // Comparing both ways finds a configured genre without songs as well as a song whose genre
        // is not configured. Song genres are lowered first, so the configured names must be in
        // lower case.
        Assert.Equal(GenreController.SortedGenre!.Select(info => info.genre).Order(), genres.Keys.Order());
        Assert.DoesNotContain(genres, genre => genre.Value < 4);
        // Artists are counted by exact name, so a second spelling counts as another artist and may
        // fall below three.
        Assert.DoesNotContain(Songs.CountBy(song => song.singerName), artist => artist.Value < 3);
    }

    [Fact]
    public void Children_have_six_songs_that_cost_nothing()
    {
        var songs = Songs.FindAll(song => song.categoryFilter == "Children");
        Assert.True(songs.Count >= 6);
        Assert.All(songs, song => Assert.Equal(SongTypes.LEVEL, song.Types_S));
    }

    /// <summary>One short song by default; STARLUME_SONGS names others, such as "124,130" or "all".</summary>
    [Fact]
    public void The_scripted_player_wins_three_stars_and_three_crowns()
    {
        var wanted = Environment.GetEnvironmentVariable("STARLUME_SONGS") ?? "129";
        var ids = wanted == "all" ? Songs.ConvertAll(song => song.id) : [.. wanted.Split(',').Select(int.Parse)];
        // Crowns are offered only after the first few songs.
        PlayerDataService.Instance.isTutorialDone = true;
        AnalyticsHelper.SetAccummulatedCount("song_unlock", 10);
        foreach (var id in ids)
        {
            new ScriptedPlayer(_game.Host, _game.PlaySong(id)).PlayUntil(() => GameDriver.IsOpen(Scenes.ResultUI), seconds: 600);
            var record = PlayerDataService.Instance.GetPlayerData().SongData[GameDriver.Song(id).GetCorrectSongId()];
            // The id stands on both sides only to name the song in a failure. The 6 is three stars
            // plus three crowns.
            Assert.Equal((id, 6), (id, Counter.star));
            // Counter is static and holds the round just played, so it is compared before the next
            // song starts.
            Assert.Equal(Counter.score, record.score);
        }
    }
}
