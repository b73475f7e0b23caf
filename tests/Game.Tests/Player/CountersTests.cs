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
        counters.Init();
        counters.logRubyReceive(50, RubyReceiveType.From_Daily_Reward);
        counters.logRubyReceive(0, RubyReceiveType.From_IAP);
        counters.logRubySpent(7, RubySpendType.To_Purchase_Song);
        PlayerDataService.Instance.AddCoin(30);
        PlayerDataService.Instance.AddCoin(-10);
        PlayerDataService.Instance.ForceSave(true);

        var json = JsonNode.Parse(FileUtilities.DecodeData(File.ReadAllText(Path.Combine(Files.DataFolder, "ActionService"))))!.AsObject();
        Assert.Equal([50, 50, 7, 30, 10], new[] { "ruby_receive", "ruby_from_daily", "spent_for_song", "coin_receive", "coin_spent" }.Select(key => (int)json[key]!));
        Assert.Equal(7, (int)json["RubySpent"]!);
        Assert.Contains(game.Log, line => line.Contains("ruby_receive_firsttime_2") && line.Contains("50"));

        game.Restart(kill: true);
        game.Log.Clear();
        LogActionService.Instance.Init();
        Assert.Single(game.Log, line => line.Contains("\"ruby_from_daily_new\":50"));
        game.Restart(kill: true);
        game.Log.Clear();
        LogActionService.Instance.Init();
        Assert.DoesNotContain(game.Log, line => line.Contains("ruby_from_daily_new"));
    }
}
