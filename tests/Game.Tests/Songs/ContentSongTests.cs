/*
 * Checks how a SongData record of the content service is cast to a ConfigSongDataItem. The cast
 * draws on shared state that each test fills beforehand: the song catalogue, the artist table and,
 * for covers, the cached genres. An id that is missing from the catalogue gives a new item, a
 * known id gives the catalogue's own item.
 */
using Music.QVN;
using Starlume.Engine;

namespace Starlume.Game.Tests.Songs;

public class ContentSongTests
{
    /// <summary>
    /// Holds traps on purpose: the parameters name and singer contradict the record's own name and
    /// artists, which must win, and a null entry must be skipped. The record's id is text such as
    /// c5, while the number 5 comes from the parameters.
    /// </summary>
    private static SongData Record(int id, string version) => new()
    {
        id = "c" + id,
        name = "Title",
        version = version,
        genres = ["Pop", "Rock"],
        artists = [new() { id = "a1", name = "Ann" }, new() { id = "a2", name = "Ben" }],
        song_params = [Param("id", id), Param("name", "In the table"), null!, Param("singer", "x"), Param("levelUnlock", 3),
        Param("reco_playlist_global_v1", "list")],
    };

    private static SongParam Param(string key, object value) => new() { key = key, value = value.ToString()! };

    [Fact]
    public void A_record_of_the_content_service_becomes_a_song_with_the_artists_and_the_cover_that_the_game_knows()
    {
        using var game = new Headless();
        ConfigManager.Instance.configSongData = SongTable.Load(SongTable.Row(1));
        ConfigManager.Instance.configArtistDiscovery = new();
        // The result 7,9 follows the order of this table, not that of the record, which names a1
        // (9) first. The entry for a3 has no artist in the record and drops out.
        ConfigManager.Instance.configArtistDiscovery.records.AddRange(
            [new() { id = "7", qvnId = "a2" }, new() { id = "8", qvnId = "a3" }, new() { id = "9", qvnId = "a1" }]);
        // The lower-case name checks that the record's genre Pop finds its images regardless of
        // case.
        ConfigSongDataItem.cacheGenre = [new() { genre = "pop", songCover = "pop.jpg", iconPath = "pop-icon.jpg" }];

        var song = (ConfigSongDataItem)Record(5, "Cover");
        Assert.Equal((5, "c5", "Title", "Original By Ann, Ben", 3),
            (song.id, song.qvnID, song.songName, song.singerName, song.levelUnlock));
        Assert.Equal(("7,9", "Pop", "pop.jpg", "pop-icon.jpg", "list"),
            (song.artistId, song.genre, song.coverUrl, song.squareCover, song.reco_playlist_global_v1));
        // Only the version differs from the song above in what the singer's name is made of:
        // Original goes without the prefix that Cover gets.
        Assert.Equal("Ann, Ben", ((ConfigSongDataItem)Record(6, "Original")).singerName);
    }

    [Fact]
    public void A_song_of_the_catalogue_stays_the_same_item_and_a_bad_record_is_refused()
    {
        using var game = new Headless();
        var catalogue = ConfigManager.Instance.configSongData = SongTable.Load(SongTable.Row(1));
        Assert.Same(catalogue.records[0], (ConfigSongDataItem)Record(1, "Cover"));
        // The existing item keeps its name Song 1 instead of taking Title from the record.
        Assert.Equal(("Song 1", "Pop"), (catalogue.records[0].songName, catalogue.records[0].genre));
        // The genre passed in wins over the record's and is written into the catalogue's own item,
        // so other users of that item see it too.
        Assert.Same(catalogue.records[0], ConfigSongDataItem.ConvertFromQvnDataForGenre(Record(1, "Cover"), "Jazz"));
        Assert.Equal("Jazz", catalogue.records[0].genre);

        var twice = Record(2, "Cover");
        // Parameter keys must be unique; the second id makes the cast throw.
        twice.song_params = [.. twice.song_params, Param("id", 3)];
        Assert.Throws<ArgumentException>(() => (ConfigSongDataItem)twice);
    }
}
