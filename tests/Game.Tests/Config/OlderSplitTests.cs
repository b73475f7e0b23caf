/*
 * Checks the draws of ABTestManager, which turn percentages in the configuration and stored
 * preferences into an option. xUnit makes a new instance for each case, so each gets its own
 * Headless host, disposed afterwards, and no stored draw reaches the next case.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Config;

public sealed class OlderSplitTests : IDisposable
{
    private readonly Headless _host = new();

    private static ABTestManager Splits => ABTestManager.Instance;

    public void Dispose() => _host.Dispose();

    [Fact]
    public void A_forcing_weight_counts_as_a_change_once()
    {
        // Index 1 wins through its weight of 102, above 100. The weights are stored joined as
        // "5010210", so the second call finds them unchanged.
        Assert.Equal((1, true), (Splits.GetIndexRandom([50, 102, 10], "key", out var changed), changed));
        Assert.Equal((1, false), (Splits.GetIndexRandom([50, 102, 10], "key", out changed), changed));
        Assert.Equal("5010210", Prefs.GetString("key"));
    }

    [Theory]
    [InlineData(2, ABSceneThemesAug2.Op2)]
    [InlineData(1, ABSceneThemesAug2.Op4)]
    public void Only_some_stored_themes_are_kept(int stored, ABSceneThemesAug2 expected)
    {
        // The whole weight is on the last entry, so a new draw gives Op4: stored 2 survives,
        // stored 1 is drawn again.
        ConfigManager.Instance.configs = new() { abTestPercent_Aug2Themes = [0, 0, 0, 0, 100] };
        Splits.GMsetThemes(stored);
        Splits.ABThemes();
        Assert.Equal((expected, (int)expected), (Splits.currThemes, Prefs.GetInt("AB_TEST_THEMES")));
    }

    /// <summary>
    /// At 100 only new players get the shop; 101 gives it to older ones too, and -1 withholds it
    /// even from new ones.
    /// </summary>
    [Theory]
    [InlineData(100, true, 1)]
    [InlineData(100, false, 0)]
    [InlineData(101, false, 1)]
    [InlineData(-1, true, 0)]
    public void The_shop_is_drawn_for_new_players_unless_it_is_forced(int percent, bool isNew, int expected)
    {
        ConfigManager.Instance.configs = new() { percentShop = percent };
        // The preference is inverted: 0 marks a new player.
        Prefs.SetInt("IS_NEW_USER", isNew ? 0 : 1);
        Splits.ABShop_Sep_1();
        Assert.Equal(expected, Splits.currShopOption);
    }

    /// <summary>
    /// The order is descending by number; as text, "10" would come last.
    /// </summary>
    [Fact]
    public void Red_tile_entries_are_ordered_by_their_number() =>
        Assert.Equal(["10:b", "7:c", "2:a"], JsonMapper.General.Read<AbTestRedTileData>("""{"config":["2:a","10:b","7:c"]}""").Config);
}
