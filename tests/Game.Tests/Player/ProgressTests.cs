/*
 * Checks what a player earns and owns: song records, the two kinds of level, coins and rubies,
 * purchases, level rewards and linked accounts. Most tests start a Headless game and act on its
 * profile, and those that need prices or level steps call LoadTables first. XP and LevelNew grow
 * with the stars and crowns of games, while Level and ExpNextLevel grow through AddExpLevel, so
 * the two must not be mixed up. The shared services keep their state within a test, so later steps
 * build on earlier ones.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Songs;

namespace Starlume.Game.Tests.Player;

public class ProgressTests
{
    private static PlayerDataService Player => PlayerDataService.Instance;

    private static PlayerDataModel Profile => Player.GetPlayerData();

    [Fact]
    public void A_finished_game_and_two_purchases_are_there_after_a_restart()
    {
        using var game = new Headless();
        game.Expect("Could not found this genre name");
        LoadTables();
        var session = GlobalService.Instance;
        var played = ConfigManager.Instance.configSongData!.GetSongDataItemById(1)!;
        (session.BoxEventInGame, session.bgIdxMoodChange) = (2, 3); // of a game that was left
        // Starting a song trims and capitalises the theme and sets the two values left from the
        // earlier game back to 0.
        session.SetSongToPlay(played, " stagenew ", GAME_PLAY_MODE.NORMAL, "home");
        session.GetSongStartTotal(addOne: true);
        session.AddSongPlayedInDay();
        Profile.UpdateSongDataScore(1, 0, 0, 0, false, "");
        Assert.Equal(("STAGENEW", 0, 0), (session.actionPhaseThemes, session.BoxEventInGame, session.bgIdxMoodChange));

        // The arguments after the song are crown, star and score. A crown of -1 leaves the record
        // at 0 crowns.
        Assert.True(Profile.UpdateSongDataScore(1, -1, 2, 320, false, ""));
        // Level 1 takes 50, so 60 reaches level 2 with 10 over. Level 2 takes 200, which leaves
        // 190 to go. The list returned names the levels reached.
        Assert.Equal([2], Profile.AddExpLevel(60, needForce: false, addDouble: false));
        Player.AddCoin(500);
        Player.AddRuby(45, isDelay: false);
        Assert.True(Player.BuySong(ConfigManager.Instance.configSongData.GetSongDataItemById(2)!));
        Assert.True(Player.BuySong(ConfigManager.Instance.configSongData.GetSongDataItemById(3)!));
        // 500 - 300 leaves 200 coins, one short of the 201 that song 4 costs.
        Assert.False(Player.BuySong(ConfigManager.Instance.configSongData.GetSongDataItemById(4)!));
        game.Run(2.1);

        game.Restart(kill: true);
        // The tables are not part of the save, so the new run needs them again before songs can be
        // looked up.
        LoadTables();

        Assert.True(Profile.GetPlayerSongData("1", out var record));
        Assert.Equal((2, 0, 320), (record.star, record.crown, record.score));
        Assert.Equal((20, 1, 2, 190), (Profile.XP, Profile.LevelNew, Profile.Level, Profile.ExpNextLevel));
        Assert.Equal((200, 0), (Player.GetCoin(), Player.GetRuby()));
        Assert.Equal([false, true, true, false], Enumerable.Range(1, 4).Select(id => Player.IsSongPurchased(id.ToString())));
        Assert.Equal((1, 1), (GlobalService.Instance.GetSongStartTotal(false), GlobalService.Instance.GetSongsPlayedInDay()));
        Assert.Equal(1, GlobalService.Instance.CurrentSongPlay!.id);
    }

    [Fact]
    public void Songs_of_the_content_service_have_records_and_purchases_of_their_own()
    {
        // Neither item is given a number, so qvnID alone keeps their purchases and stars apart.
        using var game = new Headless();
        var first = new ConfigSongDataItem { qvnID = "a", types_Str = "RUBY", priceRuby = 5 };
        var second = new ConfigSongDataItem { qvnID = "b", types_Str = "RUBY", priceRuby = 5 };
        Player.AddRuby(10, false);

        Assert.True(Player.BuySong(first));
        Assert.False(Player.IsSongPurchased(second));
        Player.UnlockSong(first);
        Profile.UpdateSongDataScore(0, 0, 3, 900, false, "a");
        Assert.Equal((3, 0), (Player.GetTotalStarWithSongId(first), Player.GetTotalStarWithSongId(second)));
    }

    /// <summary>
    /// Repeating a best of 2 stars earns 10. The same game as a first one earns 20: 10 for itself
    /// and 10 for the improvement on nothing. A worse game still earns its own worth, as the fourth
    /// row shows, but nothing is taken off.
    /// </summary>
    [Theory]
    // Stars and crowns of the record, then of the game, then what it earns
    [InlineData(0, 0, 2, 0, 20)]
    [InlineData(2, 0, 2, 0, 10)]
    [InlineData(2, 0, 3, 1, 40)]
    [InlineData(6, 3, 5, 2, 35)]
    [InlineData(2, 0, 0, 0, 0)]
    public void A_game_earns_its_worth_and_what_it_is_better_than_the_best(int bestStar, int bestCrown, int star, int crown, int gain)
    {
        using var game = new Headless();
        Profile.SetSongData("5", new PlayerSongModel(5, bestCrown, bestStar, 0, 0, false, ""));
        Profile.AddSongXP("5", star, crown);
        // XP holds the rest after a level-up, so levels passed are added back at 50 each.
        Assert.Equal(gain, Profile.XP + (Profile.LevelNew - 1) * 50);
    }

    /// <summary>
    /// From level 1, two levels take 100 of the 105. Level 99 takes 6000, and the 49 left do not
    /// reach 101. Levels 100 and 101 together take 100 again, which leaves exactly 0.
    /// </summary>
    [Theory]
    [InlineData(1, 105, 3, 5)]
    [InlineData(99, 6049, 100, 49)]
    [InlineData(100, 100, 102, 0)]
    public void Experience_becomes_levels(int level, int xp, int newLevel, int rest)
    {
        using var game = new Headless();
        (Profile.levelNew, Profile.xp) = (level, xp);
        Profile.CheckForLevelUp();
        Assert.Equal((newLevel, rest), (Profile.LevelNew, Profile.XP));
    }

    /// <summary>
    /// 100 against 30 missing leaves 70 over, and level 2 takes 200. A share of 50 allows up to
    /// 100, so all 70 count: 200 - 70 = 130. A share of 20 allows 40, and the other 30 are lost:
    /// 200 - 40 = 160.
    /// </summary>
    [Theory]
    [InlineData(50, 130)]
    [InlineData(20, 160)]
    public void Experience_beyond_a_level_shortens_the_next_by_a_limited_share(int share, int missing)
    {
        using var game = new Headless();
        LoadTables();
        ConfigManager.Instance.configsFrb = new GameConfigFirebase { expOverMax = share };
        Profile.exp_next_level = 30;
        var announced = 0;
        MessageBus.Instance.Initialize();
        MessageBus.Instance.Subscribe(MessageBusType.UserLevelChanged, _ => announced++);
        Profile.AddExpLevel(100, false, false);
        // The count is taken after two frames, so that a second announcement in them would be
        // noticed.
        game.Step(2);
        Assert.Equal((2, missing, 1), (Profile.Level, Profile.ExpNextLevel, announced));
        Profile.Level = 3;
        Assert.Empty(Profile.AddExpLevel(100, false, false));
    }

    [Fact]
    public void Best_values_only_grow_and_a_checkpoint_is_replaced_only_by_a_better_one()
    {
        using var game = new Headless();
        Profile.UpdateSongDataScore(5, 1, 4, 900, false, "");
        Profile.is_need_save = false;
        Assert.False(Profile.UpdateSongDataScore(5, 0, 3, 800, false, ""));
        Assert.True(Profile.GetPlayerSongData("5", out var record));
        Assert.Equal((4, 1, 900, 900), (record.star, record.crown, record.score, record.scoreMult));

        // With a multiplier only the multiplied best can be beaten.
        ABTestManager.Instance.ABTestNextEvolution.isUsingMultiplier = true;
        Profile.multiplier = 3;
        Profile.UpdateSongDataScore(5, 0, 0, 3000, false, "");
        Assert.False(Profile.UpdateSongDataScore(5, 0, 0, 2700, false, ""));
        // The record is the live object fetched above, so it shows the new best: 3000, and 3000 /
        // 3 = 1000 without the multiplier.
        Assert.Equal((1000, 3000), (record.score, record.scoreMult));

        Profile.SaveSongCheckpoint("5", 300, 4, force: false);
        // The third argument decides, not the score: 3 is below 4, so 900 does not replace 300
        // unless forced.
        Profile.SaveSongCheckpoint("5", 900, 3, force: false);
        Assert.Equal(300, Profile.GetSongCheckpoint("5")!.score);
        Profile.SaveSongCheckpoint("5", 900, 3, force: true);
        Assert.Equal(900, Profile.GetSongCheckpoint("5")!.score);
    }

    [Fact]
    public void Records_are_dropped_only_when_a_catalogue_says_that_the_song_left()
    {
        using var game = new Headless();
        ConfigManager.Instance.configs = new GameConfigModel { ENABLE_REMOVE_OLDSONGS = true };
        Profile.UpdateSongDataScore(1, 1, 4, 900, false, "");
        Profile.UpdateSongDataScore(77, 3, 6, 900, false, "");

        // Crowns count 10000 each: 1 + 3 = 4. Without a song table nobody can say that song 77
        // left, so it still counts. Once the table is loaded its 3 crowns go, while the 100 does
        // not depend on the records.
        Assert.Equal(4 * 10000 + 100, Profile.GetTotalRanking());
        LoadTables();
        Assert.Equal(1 * 10000 + 100, Profile.GetTotalRanking());
    }

    [Fact]
    public void The_reward_of_a_level_waits_for_the_level_and_is_claimed()
    {
        using var game = new Headless();
        Profile.Level = 5;
        // 0 is a level not reached, 1 a reward that waits and 2 one that was claimed. Claiming
        // level 5 leaves level 2 waiting.
        Assert.Equal([1, 1, 0], new[] { 2, 5, 6 }.Select(Player.GetStateLevelReward));
        Player.AddLevelRewardForUser(new ConfigLevelRewardModel { level = 5, diamond = 3, coin = 40, song = 7 });
        Assert.Equal((3, 40, true), (Player.GetRuby(), Player.GetCoin(), Player.IsSongPurchased("7")));
        Assert.Equal([1, 2, 0], new[] { 2, 5, 6 }.Select(Player.GetStateLevelReward));
    }

    [Fact]
    public void One_account_of_each_type_is_linked_until_it_is_unlinked()
    {
        var profile = new PlayerDataModel();
        var first = new AccountInfo { type = "apple", account_id = "a" };
        Assert.Equal([false, true, false],
            new[] { null, first, new AccountInfo { type = "apple", account_id = "b" } }.Select(profile.AddLinkAccount));
        Assert.Same(first, profile.LinkedAccounts["apple"]);
        // The calls change the profile in turn: a wrong id removes nothing, "a" removes the
        // account, and a second "a" finds none.
        Assert.Equal([false, false, true, false], new[] { "", "b", "a", "a" }.Select(id => profile.RemoveLinkAccount("apple", id)));
    }

    /// <summary>
    /// Gives songs 1 to 4 and levels 1 to 3. Column 4 is the ruby price, 5 the coin price and 27
    /// names which one applies.
    /// </summary>
    private static void LoadTables()
    {
        var config = ConfigManager.Instance;
        config.configsFrb = new GameConfigFirebase();
        config.configSongData = SongTable.Load(
            SongTable.Row(1, (3, "1")),
            SongTable.Row(2, (5, "300"), (27, "COIN")),
            SongTable.Row(3, (4, "45"), (27, "RUBY")),
            SongTable.Row(4, (5, "201"), (27, "COIN")));
        config.configUserLevel = new ConfigUserLevel();
        // The first line is skipped as a heading. The third column is what the level takes, and
        // the second is the running sum: 50, 250, 450.
        config.configUserLevel.AppendConfigFromData("heading\n1\t50\t50\t0\t0\t\n2\t250\t200\t0\t0\t\n3\t450\t200\t0\t0\t");
    }
}
