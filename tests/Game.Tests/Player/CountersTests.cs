/*
 * Checks the counters of gems, coins and actions: what they add up, what they write to disk, and
 * when they report it. The first test follows the amounts through the saved file and two restarts,
 * and the second starts from an unreadable file. Init must run before movements count, and the
 * profile is initialised ahead of it.
 */
using System.Text.Json.Nodes;
using Starlume.Engine;

namespace Starlume.Game.Tests.Player;

public class CountersTests
{
    [Fact]
    public void Movements_of_the_purse_are_counted_kept_and_reported_once_at_the_next_start()
    {
        using var game = new Headless();
        var counters = LogActionService.Instance;
        counters.logRubySpent(100, RubySpendType.To_Purchase_Song); // dropped: not started yet
        PlayerDataService.Instance.Init();
        counters.Init();
        counters.logRubyReceive(50, RubyReceiveType.From_Daily_Reward);
        counters.logRubyReceive(0, RubyReceiveType.From_IAP);
        counters.logRubySpent(7, RubySpendType.To_Purchase_Song);
        PlayerDataService.Instance.AddCoin(30);
        PlayerDataService.Instance.AddCoin(-10);
        PlayerDataService.Instance.ForceSave(true);

        var json = JsonNode.Parse(FileUtilities.DecodeData(File.ReadAllText(Path.Combine(Files.DataFolder, "ActionService"))))!.AsObject();
        // The 7 shows that the 100 spent before Init was not added, and coin_spent keeps the -10
        // as a positive 10 apart from the 30 received.
        Assert.Equal([50, 50, 7, 30, 10],
            new[] { "ruby_receive", "ruby_from_daily", "spent_for_song", "coin_receive", "coin_spent" }.Select(key => (int)json[key]!));
        Assert.Equal(7, (int)json["RubySpent"]!);
        Assert.Contains(game.Log, line => line.Contains("ruby_receive_firsttime_2") && line.Contains("50"));

        game.Restart(kill: true);
        game.Log.Clear();
        LogActionService.Instance.Init();
        // The first restart reports the saved amount and the second must stay silent, so a report
        // has to be marked as sent on disk.
        Assert.Single(game.Log, line => line.Contains("\"ruby_from_daily_new\":50"));
        game.Restart(kill: true);
        game.Log.Clear();
        LogActionService.Instance.Init();
        Assert.DoesNotContain(game.Log, line => line.Contains("ruby_from_daily_new"));
    }

    [Fact]
    public void A_damaged_file_gives_empty_counters_and_a_reset_spares_the_profile()
    {
        using var game = new Headless();
        FileUtilities.SaveFile([1, 2, 3], "ActionService");
        var counters = LogActionService.Instance.GetLogAction();
        counters.LogUserShowFullScreenAds();
        // A full-screen ad alone does not count as news to report, whereas a video reward does.
        Assert.False(counters.HasUpdateData());
        counters.LogVideoReward();
        Assert.True(counters.HasUpdateData());

        var purchases = PlayerDataService.Instance.GetPlayerData().iap_spend;
        purchases.Add("pack");
        counters.SetIapPend();
        counters.AddSongPlay("101");
        // The counters have just been given the purchases, so the reset must empty their own state
        // without clearing the profile's list.
        LogActionService.Instance.ResetLogModel();
        Assert.Equal(JsonMapper.Members.Write(new LogActionModel()), JsonMapper.Members.Write(counters));
        Assert.Equal(["pack"], purchases);
    }
}
