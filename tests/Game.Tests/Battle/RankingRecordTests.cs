/*
 * Checks the player's ranking record and the rules built on it: season history, reward claims,
 * frames and avatars, the crowns needed, and the texts of the reward tiers. The tests build or
 * change records in memory and read the results back directly or through the shared ranking
 * controller. That controller is a single instance, so each test first creates its own Headless
 * world or GameDriver, and sets the fields it depends on before asking.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

public sealed class RankingRecordTests
{
    private static APIRankingController Client => APIRankingController.Instance;

    [Fact]
    public void The_history_has_one_entry_a_season_and_ten_of_them()
    {
        using var world = new Headless();
        var record = new LocalRankBMData();
        record.UpdateHistory();
        Assert.Empty(record.history);
        // Twelve seasons go in and the ten latest, 3 to 12, remain. Each new season starts at rank
        // 0, and the second UpdateRank replaces the first: season 4 ends with rank 4, not 40, and
        // still has one entry.
        for (var season = 1; season <= 12; season++)
        {
            record.UpdateSeason(season);
            Assert.Equal(0, record.curRank);
            record.UpdateRank(season * 10);
            record.UpdateRank(season);
        }

        Assert.Equal(Enumerable.Range(3, 10).Select(season => (season, season)),
            record.history.Select(entry => (entry.season, entry.rank)));
        // A rank of -1 marks season 12 as claimed and leaves its rank at 12. Season 1 has dropped
        // out of the history, so claiming it adds an entry with rank 7 at the front, which makes
        // eleven.
        record.ClaimReward(12, -1);
        record.ClaimReward(1, 7);
        Assert.Equal((11, 1, 7, true), (record.history.Count, record.history[0].season, record.history[0].rank, record.history[0].claimed));
        Assert.Equal((12, true), (record.history[^1].rank, record.IsClaimed(12)));
        // A server with lower numbers
        record.UpdateSeason(5);
        // Season 5 is still in the history, so its entry is changed in place; Single would throw
        // if a second one had been added.
        record.UpdateRank(2);
        Assert.Equal(2, record.history.Single(entry => entry.season == 5).rank);
        record.AddAvatar("a");
        record.AddAvatar("a");
        record.AddAvatar("");
        Assert.Equal("a", Assert.Single(record.allAvatar));
    }

    /// <summary>
    /// Each entry of the history reads season:rank, with a plus if its reward is claimed. The
    /// current rank is set to 9 in all cases. In "3:8 4:9+" during season 4, the last rank is the 8
    /// of season 3, and season 3 is the one left to claim; -1 means that there is none.
    /// </summary>
    [Theory]
    [InlineData("", 9, 4, -1)]
    [InlineData("3:8", 9, 4, 3)]
    [InlineData("3:8 4:9", 8, 4, 4)]
    [InlineData("3:8 4:9+", 8, 4, 3)]
    [InlineData("2:7 3:8+", 8, 4, 2)]
    [InlineData("1:6+ 2:7+ 3:8+ 5:1+", 9, 4, -1)]
    public void The_last_rank_and_the_unclaimed_season_follow_from_the_history(string history, int lastRank, int season, int unclaimed)
    {
        using var world = new Headless();
        var record = Client.RankingData;
        (record.curSeason, record.curRank) = (season, 9);
        foreach (var entry in history.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var numbers = entry.TrimEnd('+').Split(':');
            record.history.Add(new() { season = int.Parse(numbers[0]), rank = int.Parse(numbers[1]), claimed = entry.EndsWith('+') });
        }

        Assert.Equal((lastRank, unclaimed), (Client.GetLastRank(), Client.CheckIfLastSeasonGetReward()));
    }

    [Fact]
    public void Frames_have_two_parts_and_avatars_a_folder()
    {
        using var world = new Headless();
        // The comma separates frame from sub-frame. One part alone leaves the sub-frame empty,
        // three parts are refused and leave "wave" in place, and an empty text clears both.
        Client.SetFrame("ring,medal");
        Assert.Equal(("ring", "medal"), (Client.Frame, Client.SubFrame));
        // Of another profile
        Client.RankingData.curAvatarFrameType = "";
        Assert.Equal(("", ""), (Client.Frame, Client.SubFrame));
        Client.RankingData.curAvatarFrameType = "wave";
        Assert.Equal(("wave", ""), (Client.Frame, Client.SubFrame));
        Client.SetFrame("a,b,c");
        Assert.Equal(("wave", ""), (Client.Frame, Client.SubFrame));
        Client.SetFrame("");
        Assert.Equal(("", ""), (Client.Frame, Client.SubFrame));
        // Epic wins over Rare when a name holds both, and a name without a known rarity gives an
        // empty folder.
        Assert.Equal(["Epic", "Common", ""], new[] { "RareEpic_1", "Common_2", "x" }.Select(APIRankingController.GetStorageAvatar));
        Assert.EndsWith("Battle_Mode/Avatars/Rare/Rare_1.png", APIRankingController.GetUrlAvatar("Rare_1"));
    }

    [Fact]
    public void The_ranking_is_for_versions_and_players_with_enough_crowns()
    {
        using var world = new Headless();
        PlayerDataService.Instance.Init();
        var profile = PlayerDataService.Instance.GetPlayerData();
        var config = new BattleRankingConfig { crown = 3 };
        // Without an enable section the ranking is off, whatever the crowns.
        Assert.False(config.IsEnable());
        config = new() { crown = 3, enable = new() { configs = [new() { version = 0, value = true }] } };
        // A crown of -1 must not be subtracted: with songs 2 and 3 the sum is 2 + 1 = 3, which
        // just reaches the limit, while counting the -1 would give 2 and keep the ranking off.
        profile.SongData["1"] = new() { id = 1, crown = -1 };
        profile.SongData["2"] = new() { id = 2, crown = 2 };
        Assert.False(config.IsEnable());
        config.localCrown = 0;
        profile.SongData["3"] = new() { id = 3, crown = 1 };
        Assert.True(config.IsEnable());
    }

    [Fact]
    public void Tiers_are_described_from_the_fourth_on()
    {
        using var game = new GameDriver();
        Client.promotions.Clear();
        Client.SeasonDuration = 15;
        Client.seasonRewards = [new() { rank = 1 }, new() { rank = 2 }, new() { rank = 3 }];
        Client.SetupPromotion();
        // Rewards for the top three alone make no tiers.
        Assert.Empty(Client.promotions);
        Client.seasonRewards.AddRange(
        [
            new() { rank = 10, rank_frame = "a", avatar = ["Rare_1", "Epic_1", "Rare_2"], diamond = 5 },
            new() { rank = 50, vip_pass_day = 2 },
            new() { rank = 99 },
        ]);
        Client.SetupPromotion();
        // A tier starts one rank after the end of the tier before it, so 10 is followed by 11 to
        // 50. The last reward's own rank of 99 is not shown; its title names the 50 above it.
        Assert.Equal(["1 0 Rank 1 to 10", "11 1 Rank 11 to 50", "51 2 Below rank 50"],
            Client.promotions.Select(text => $"{text.rank} {text.rewardIdx} {text.title}"));
        // A season of 15 days is told as 2 weeks, and avatars are counted by rarity: Rare_1 and
        // Rare_2 make one line with 2.
        Assert.Equal("- A frame for 2 weeks\n- 2 × Rare avatar\n- 1 × Epic avatar\n- 5 diamonds\n- The top 3 win even more\n",
            Client.promotions[0].content);
        Assert.Equal("", Client.promotions[2].content);
        // SetupPromotion isn't called again, so the title has to follow the language when it is
        // read.
        Localization.Language = "German";
        Assert.DoesNotContain("Rank 1 to 10", Client.promotions[0].title);
    }
}
