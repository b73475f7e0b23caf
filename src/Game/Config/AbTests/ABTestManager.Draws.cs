/*
 * Draws the player's groups from weights in the game configuration and keeps the results in Prefs.
 * GetIndexRandom makes a draw and notes forced weights, DrawIfDue decides whether the draw counts
 * for this player, and Store writes the result to disk at once. The theme and shop splits go their
 * own way: they compare a percentage with a random number, and a configured value can set the
 * group without a draw.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

// The draws of the older splits. They are retired: the game makes none of them, and only reads what they stored.
public sealed partial class ABTestManager
{
    public const string ThemesKey = "AB_TEST_THEMES";
    public const string ShopKey = "SEP1_AB_SHOP";
    private const string SongLinkKey = "CACHE_AB_TEST_CONFIG_LINKSep1";
    /// <summary>
    /// A weight of exactly 100 is still drawn here, whereas GetIndexInList lets it win outright.
    /// </summary>
    private const int ForcingWeight = 101;

    public int currShopOption;

    private static GameConfigModel Splits => ConfigManager.Instance.configs;

    /// <summary>A weighted draw; the first weight above 100 wins without one.</summary>
    /// <param name="changed">A weight forced the result, and the weights differ from those stored under the key.</param>
    public int GetIndexRandom(List<int> weights, string key, out bool changed)
    {
        var text = string.Concat(weights.Select(weight => weight.ToString(CultureInfo.InvariantCulture)));
        // Storing the text makes a forced result count as changed only once: weights 0 and 101
        // give true at the first call and false afterwards, until the weights differ.
        changed = weights.Exists(weight => weight >= ForcingWeight) && Prefs.GetString(key) != text;
        if (changed) Prefs.SetString(key, text);
        return WeightedDraw.Index(weights, weight => weight >= ForcingWeight);
    }

    public void ABThemes()
    {
        // A configured theme wins over the stored group and is not stored itself.
        if (Splits.defaultThemes != -1)
        {
            currThemes = (ABSceneThemesAug2)Splits.defaultThemes;
            return;
        }

        Tests.DebugInfo("currThemes " + currThemes);
        if (Prefs.GetInt(ThemesKey, -1) is not -1 and var stored)
        {
            currThemes = (ABSceneThemesAug2)stored;
            // Only these two groups are final; a player stored in another one goes on to the draw.
            if (currThemes is ABSceneThemesAug2.Op2 or ABSceneThemesAug2.Op3) return;
        }

        var draw = Rand.Range(0, 100);
        var sum = 0;
        // Takes the first group whose running sum exceeds the draw: with 20, 30 and 50, a draw of
        // 20 passes over the sum 20 and stops at 50, index 1. When the sums never exceed it,
        // nothing is stored.
        var index = Splits.abTestPercent_Aug2Themes.FindIndex(percent => (sum += percent) > draw);
        if (index < 0) return;
        currThemes = (ABSceneThemesAug2)index;
        Store(ThemesKey, index);
        if (currThemes == ABSceneThemesAug2.Current) ABtestmultibtnHome();
    }

    public void ABtestmultibtnHome()
    {
        var index = GetIndexRandom(Splits.listPercenABTestBtnPlayHome, nameof(ABtestmultibtnHome), out _);
        Tests.DebugInfo("ABtestmultibtnHome index " + index);
        Store("CACHE_AB_TEST_BTNPLAYHOME", index);
    }

    public void CheckABtestOnBoardingSonglist()
    {
        if (DrawIfDue(Splits.listPercenABTestOnBoardingSonglist, nameof(CheckABtestOnBoardingSonglist)) is not { } index) return;
        Tests.DebugInfo("CheckABtestOnBoardingSonglist index " + index);
        if (index == 1) Store("TUTORIAL_BUY_PREMIUM_SONG", 0);
    }

    /// <summary>Draws a song list once for each address of the usual one. The address itself stays as it is.</summary>
    public void CheckABtestConfigSep1()
    {
        var config = Splits;
        // The address is remembered only after a draw that counts, so a returning player without
        // newly forced weights is looked at again at the next call.
        if (Prefs.GetString(SongLinkKey) == config.ConfigSongData_Link || config.listPercenABTestConfigSong2 is not { } weights) return;
        if (DrawIfDue(weights, nameof(CheckABtestConfigSep1)) is not { } index) return;
        // A missing list or an index beyond its end counts as malformed too. This only picks the
        // log text; the index is stored either way.
        var isWellFormed = config.listConfigSong2?.ElementAtOrDefault(index)?.Contains('#') == true;
        LogV2.LogError(LogV2Type.AB_TEST, isWellFormed ? "Skip song URL abtest" : "config songdata AB test error " + index);
        Prefs.SetString(SongLinkKey, config.ConfigSongData_Link);
        Store("CACHE_AB_TEST_CONFIG_SONGSep1", index);
        GameSettingInitial.Instance.SaveGameConfigData();
    }

    public void ABShop_Sep_1()
    {
        var percent = Splits.percentShop;
        // Outside 0 to 100 the percentage is a switch for everybody: -1 gives option 0, 101 gives
        // option 1, and the stored choice stays untouched.
        if (percent is < 0 or > 100)
        {
            currShopOption = percent < 0 ? 0 : 1;
            return;
        }

        // Returning players are stored as 0 without a draw. Since the key is written in both
        // cases, a later percentage within the range moves nobody.
        if (!Prefs.Has(ShopKey))
        {
            var isNew = GlobalService.Instance.IsNewUser;
            var hasShop = isNew && Rand.Range(0, 100) < percent;
            if (isNew) AnalyticsHelper.LogNormalAnalytic(hasShop ? "ab_shop_with_shop" : "ab_shop_current");
            Store(ShopKey, hasShop ? 1 : 0);
        }

        currShopOption = Prefs.GetInt(ShopKey);
    }

    /// <summary>Returning players are drawn again only when the weights force a new result.</summary>
    private int? DrawIfDue(List<int> weights, string key)
    {
        // Runs for returning players as well, because this call is what detects and records newly
        // forced weights.
        var index = GetIndexRandom(weights, key, out var changed);
        return changed || GlobalService.Instance.IsNewUser ? index : null;
    }

    private static void Store(string key, int value)
    {
        Prefs.SetInt(key, value);
        Prefs.Save();
    }
}
