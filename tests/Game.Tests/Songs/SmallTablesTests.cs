/*
 * Checks the smaller configuration tables: special songs, daily quests, level rewards and genres.
 * Each test feeds a short tab-separated text or a few records to a table and compares what its
 * queries return. Where a query depends on the country, the player's profile or the configuration,
 * these are set in the singletons before the query runs.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Songs;

public class SmallTablesTests
{
    [Fact]
    public void Special_songs_are_offered_in_their_countries()
    {
        using var game = new Headless();
        // Fixes the country, so the result doesn't depend on the machine. It is in upper case,
        // while the rows use lower case, so the match must ignore case.
        Prefs.SetString("gm_tool_force_country", "TH");
        string Row(int index, int id, string country) =>
            $"{index}\t{id}\tSong {id}\tAnn\tVIP\t0\t{country}\t0\t1\t2\thttps://a.example/a.mid\thttps://a.example/a.mp3\t\t0\t0.25\t0;1;2\t1;1;1\t1500\t1000\t1\tDEFAULT\ttrue\t\tc{id}";
        var table = new ConfigSpecialSong();
        // The first cell gives the order, so song 2 (1) comes before song 1 (3). Song 3 is for
        // another country, and song 4, with an empty country, is offered nowhere despite its 0.
        table.LoadFromString(string.Join('\n', "heading", Row(3, 1, "vn;th"), Row(1, 2, "all"), Row(2, 3, "jp"), Row(0, 4, "")));
        PlayerDataService.Instance.GetPlayerData().favorite = ["1", "3"];

        Assert.Equal([2, 1], table.GetSongSpecialDataItems().Select(row => row.id));
        // Song 3 is a favourite too, but it isn't offered in this country and is left out.
        Assert.Equal("Song 1", Assert.Single(table.GetFavoriteSongs()).songName);
        Assert.Null(table.GetSongDataById(3));
        // A row hands out the same song item each time, so changes to it are seen by all who hold
        // it.
        Assert.Same(table.records[0].GetSongItem(), table.GetFavoriteSongs()[0]);
    }

    [Fact]
    public void Quests_of_a_day_come_by_level_and_may_leave_out_their_last_column()
    {
        var table = new ConfigDailyQuest();
        // The first quest has level 5 and the second level 3, so they come back in reverse. The
        // second row ends after ten cells, without the optional eleventh.
        table.LoadFromString(
            "heading\nMon\t1\tPlay\tSCORE\t10\tgreater_or_equal\tone\t1\t2\t5\textra\nMon\t2\tPlay\tCOMBO\t10\t\t\t1\t2\t3");
        Assert.Equal([2, 1], table.GetQuestsByDay("Mon").Select(quest => quest.id));
        var quest = table.GetQuestItemById(1)!;
        Assert.Equal((TYPEPARAM.GREATER_OR_EQUAL, TYPESHOWUI.ONE, DAILYQUEST_PARAM.SCORE),
            (quest.GetTypeParam(), quest.GetTypeShowUI(), quest.GetQuestType()));
        Assert.Empty(table.GetQuestsByDay("Sun"));
        // Nine cells are too few: here the level itself is missing, and the load throws.
        Assert.Throws<FormatException>(() => new ConfigDailyQuest().LoadFromString("heading\nMon\t2\tPlay\tCOMBO\t10\t\t\t1\t2"));
    }

    [Fact]
    public void Level_rewards_wait_until_they_are_claimed()
    {
        using var game = new Headless();
        ConfigManager.Instance.configsFrb = new() { cacheLevelItemRewardShow = 1 };
        var table = new ConfigLevelReward();
        table.LoadFromString("heading\n2\t5\t0\t0\t\n4\t0\t100\t0\t1\n6\t0\t0\t7\t0");
        var profile = PlayerDataService.Instance.GetPlayerData();
        profile.Level = 5;
        profile.ClaimedLevelReward(2);
        // At level 5 the rewards of levels 2 and 4 are reached, which makes 2; level 2 is already
        // claimed, so 1 is waiting.
        Assert.Equal((2, 1, 0), (table.GetTotalRByLevel(5), table.GetTotalRewardUnlocked(5), table.GetIndexBycacheLevelItemRewardShow(5)));
        Assert.Equal([2, 4, 6], table.GetDataLevel());
        Assert.Equal((100, 1), (table.GetLevelRewardByLevel(4)!.coin, table.GetLevelRewardByLevel(4)!.continue_item));
    }

    [Fact]
    public void Genres_come_in_the_order_of_the_configuration_and_lend_their_covers_to_songs()
    {
        using var game = new Headless();
        // Announces the message that the lookup of the unknown genre further down writes to the
        // log.
        game.Expect("genre name: jazz");
        GenreConfigInfo Genre(string name, string order) => new() { genre = name, order = order, songCover = name + ".jpg" };
        ConfigManager.Instance.configsFrb =
            new()
            {
                genreConfig = new() { genreInfos = [Genre("pop", "5|1"), Genre("favorite", "1"), Genre("edm", "?"), Genre("rock", "2")] },
            };
        // Sorted by the first number: rock 2, pop 5, then edm, whose order cannot be read. The
        // favorite entry is left out although its 1 would put it first.
        Assert.Equal(["rock", "pop", "edm"], GenreController.SortedGenre!.Select(info => info.genre));
        // The order text is split at the bar, and the argument picks the part: 0 gives 5, 1 gives
        // 1.
        Assert.Equal([5, 1], new[] { 0, 1 }.Select(GenreController.GetGenreConfigInfo("pop")!.GetOrder));
        // An unknown genre gets 1000, which puts it behind the configured ones.
        Assert.Equal(1000, GenreController.GetGenreOrder("jazz"));

        var song = new ConfigSongDataItem();
        ConfigSongDataItem.CheckValidSongCover(song, "ROCK");
        Assert.Equal("rock.jpg", song.coverUrl);

        ConfigManager.Instance.ConfigGenreSong = SongTable.Load(SongTable.Row(1, (32, "Pop")), SongTable.Row(2, (32, "Rock")),
            SongTable.Row(3, (32, "pop")));
        // The position in the list starts at 1 and counts within the genre: song 3 is the second
        // pop song, so it gets 2.
        Assert.Equal([(1, 1), (3, 2)], GenreController.GetAndCacheSongsByGenre("Pop")!.Select(found => (found.id, found.indexInList)));
        // One cached list serves all spellings, so a caller that changes it changes it for the
        // others.
        Assert.Same(GenreController.GetAndCacheSongsByGenre("pop"), GenreController.GetAndCacheSongsByGenre("POP"));
    }
}
