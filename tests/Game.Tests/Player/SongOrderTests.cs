/*
 * Tests the song orders and play counts that PlayerDataService derives from what the player did.
 * The tests of the orders load a small SongTable, record plays or scores, have the service build
 * or arrange its lists and compare the ids. The checkpoint score is a plain calculation and needs
 * no game.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Songs;

namespace Starlume.Game.Tests.Player;

public class SongOrderTests
{
    [Fact]
    public void Played_songs_go_to_the_end_of_the_popular_list_and_count_for_their_kind_once()
    {
        using var game = new Headless();
        var table =
            SongTable.Load(
                [.. Enumerable.Range(1, 4).Select(
                    id => SongTable.Row(id, (26, "a" + id % 2), (29, "7"), (32, "Soft Pop Rock"), (38, $"{id}")))]);
        table.positions = [.. table.records];
        ConfigManager.Instance.configSongData = table;
        ConfigManager.Instance.configsFrb =
            new() { genreConfig = new() { genreInfos = [new() { genre = "rock", order = "2" }, new() { genre = "pop", order = "1" }] } };
        var player = PlayerDataService.Instance;
        var minutes = 0;
        // Each reading of the clock adds a minute, so plays get different times and their order is
        // certain.
        Clock.WallClock = () => new DateTime(2026, 3, 6).AddMinutes(minutes++);
        foreach (var id in new[] { 2, 1, 2 })
            GlobalService.Instance.SetSongToPlay(table.GetSongDataItemById(id)!, "", GAME_PLAY_MODE.NORMAL, "");
        // Three plays of two songs count as 2. Both songs match pop and rock, yet only pop counts,
        // whose order 1 precedes rock's 2. Of the two, only song 1 is by a1.
        Assert.Equal((2, 0, 2, 1, 2), (player.NumPlayedByGenre("pop"), player.NumPlayedByGenre("rock"), player.NumPlayedByAlbum(7),
            player.NumPlayedByArtist("a1"), player.NumPlayedByDifficulty(0)));

        player.BuildCacheCategoryPosition();
        // The unplayed 3 and 4 lead; 2 stands behind 1 because its latest play came after that of
        // 1.
        Assert.Equal([3, 4, 1, 2], player.PopularPos.Select(song => song.id));
        Assert.Equal([1, 3], player.TotalSongArtist["a1"].Select(song => song.id));
        // No rebuild follows: the play itself must move 3 from the front to the back.
        GlobalService.Instance.SetSongToPlay(table.GetSongDataItemById(3)!, "", GAME_PLAY_MODE.NORMAL, "");
        Assert.Equal((4, 3), (player.PopularPos[0].id, player.PopularPos[^1].id));
    }

    /// <summary>
    /// With 3 as the second argument, stars 0, 3 and 4 give 3, star 5 gives 6, and stars 6 and 7
    /// give 9.
    /// </summary>
    [Fact]
    public void A_checkpoint_is_worth_the_loops_before_it() =>
        Assert.Equal([3, 3, 3, 6, 9, 9], new[] { 0, 3, 4, 5, 6, 7 }.Select(star => PlayerDataService.GetTotalScoreAtStar(star, 3)));

    [Fact]
    public void The_first_song_of_the_player_stands_open_on_top_of_the_list()
    {
        using var game = new Headless();
        var table = ConfigManager.Instance.configSongData = SongTable.Load(SongTable.Row(1), SongTable.Row(2), SongTable.Row(3, (3, "9")));
        var player = PlayerDataService.Instance;
        player.GetPlayerData().ClearPlayerSongs();
        player.ArrangeSongBasedOnData();
        Assert.Equal([1, 2, 3], table.records.Select(song => song.id));
        player.GetPlayerData().UpdateSongDataScore(3, 0, 1, 10, false, "");
        player.ArrangeSongBasedOnData();
        // A second pass must leave the order of the first one unchanged.
        player.ArrangeSongBasedOnData();
        Assert.Equal([3, 1, 2], table.records.Select(song => song.id));
        Assert.Equal((1, SongTypes.LEVEL), (table.records[0].levelUnlock, table.records[0].Types_S));

        // The repeated 2 yields one row, so the order is 2, 3 and then the remaining 1.
        player.GetPlayerData().SyncLocalData.songFirstPlayed = ["2", "2", "3"];
        player.ResetCommonVar();
        player.ArrangeSongBasedOnData();
        Assert.Equal([2, 3, 1], table.records.Select(song => song.id));
    }
}
