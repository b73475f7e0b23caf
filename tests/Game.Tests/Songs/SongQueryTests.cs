/*
 * Checks the queries that pick songs out of the catalogue and those that tell which songs a player
 * owns. Both tests build small tables with SongTable, where a cell is given by its position
 * counted from 0 and the type is LEVEL unless position 27 says otherwise. The ownership test also
 * needs the song packs and the player's purchases in place before it asks.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Songs;

public class SongQueryTests
{
    [Fact]
    public void Lists_filter_the_catalogue()
    {
        using var game = new Headless();
        var songs = SongTable.Load(
            SongTable.Row(1, (3, "1"), (32, "Pop"), (43, "2")),
            SongTable.Row(2, (3, "4"), (4, "45"), (27, "RUBY"), (45, "Kpop")),
            SongTable.Row(3, (3, "9"), (24, "-1"), (27, "PACK"), (32, "pop")));

        // Case is ignored, yet song 3 with its genre pop is missing: it is a PACK song with -1 at
        // position 24.
        Assert.Equal([1], songs.GetSongsByGenre("POP").Select(song => song.id));
        Assert.Equal([1], songs.GetSongListFilter2("hard").Select(song => song.id));
        Assert.Equal([2], songs.GetSongListFilter2("Kpop").Select(song => song.id));
        Assert.Equal([1], songs.GetSongListFilter2("unlocked").Select(song => song.id));
        Assert.Equal([1], songs.GetSongListFilter(SongListTabType.NORMAL, ConfigSongData.EveryCategory).Select(song => song.id));
        Assert.Equal([2], songs.GetSongListFilter(SongListTabType.PREMIUM, 0).Select(song => song.id));
        Assert.Equal([2], songs.GetSongLock(0).Select(song => song.id));
        // A search ignores case and the leading blank, and it finds song 3, which the genre list
        // leaves out.
        Assert.Equal([3], songs.FilterSong(" song 3").Select(song => song.id));
        // Songs without a price are not counted as 0, so the 45 diamonds of song 2 are the
        // minimum.
        Assert.Equal(45, songs.GetMinimumPriceSong());
    }

    [Fact]
    public void A_player_owns_songs_by_level_purchase_and_pack()
    {
        using var game = new Headless();
        var config = ConfigManager.Instance;
        config.configSongData = SongTable.Load(
            SongTable.Row(1, (3, "1")),
            SongTable.Row(2, (3, "5")),
            SongTable.Row(3, (27, "COIN")),
            SongTable.Row(4, (27, "COIN")),
            SongTable.Row(5, (27, "PACK")));
        config.configSongPack = new ConfigSongPack();
        config.configSongPack.records.Add(new ConfigSongPackItem { id = 9, str_songID = "5" });
        var player = PlayerDataService.Instance;
        player.BuySong("3");
        player.BuySongPackByET(config.configSongPack.records[0]);
        // Gives song 3 a score, so it has been played and no longer counts as new.
        player.GetPlayerData().UpdateSongDataScore(3, 0, 1, 100, false, "");

        // Song 1 is owned by its level 1, song 3 was bought and song 5 came with the pack. Song 2
        // needs level 5, and nobody bought song 4.
        Assert.Equal([1, 3, 5], config.configSongData.GetAllSongCollected().Select(song => song.id));
        Assert.Equal([5], config.configSongData.GetAllSongNewCollected().Select(song => song.id));
    }
}
