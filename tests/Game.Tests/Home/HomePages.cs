/*
 * Supplies simple pages for the tabs and the lookups that tests of the home frame share.
 * ProvideFive and ProvideSeven register templates under the resource paths of the real pages, so
 * they have to run before the home is built, which is why they are passed to GameDriver as its
 * prepare step. OfferAll is called later, on a running home, to bring the quest and shop tabs into
 * the bar.
 */
using Starlume.Engine;
using static Starlume.GameConsts.ResourcesPath;

namespace Starlume.Game.Tests.Home;

/// <summary>Stand-in pages for the home's tabs, so that tests of the frame do not depend on the real pages.</summary>
internal static class HomePages
{
    public static readonly (MergeSceneType Tab, string Button)[] Five =
    [
        (MergeSceneType.HOME, "HomeTab"), (MergeSceneType.LEADERBOARD, "RanksTab"), (MergeSceneType.BATTLE_MODE, "BattleTab"),
        (MergeSceneType.PROFILE, "ProfileTab"), (MergeSceneType.DISCOVERY, "DiscoverTab"),
    ];

    public static ContentSceneController Area => GameDriver.Find<ContentSceneController>();

    /// <summary>
    /// Only four pages are registered, because the home tab keeps its real one.
    /// </summary>
    public static void ProvideFive(GameDriver game)
    {
        Provide(LEADERBOARD_TAB_PREFAB, "ranks", "tab.ranks");
        Provide(BATTLE_MODE_TAB_PREFAB, "battle", "tab.battle");
        Provide(PROFILE_TAB_PREFAB, "profile", "tab.profile");
        Provide(DISCOVERY_TAB_PREFAB, "discover", "tab.discover");
    }

    public static void ProvideSeven(GameDriver game)
    {
        ProvideFive(game);
        Provide(QUEST_TAB_PREFAB, "quest", "tab.quests");
        Provide(SHOP_TAB_PREFAB, "shop", "tab.shop");
    }

    /// <summary>Switches missions and the cosmetics shop on.</summary>
    public static void OfferAll(GameDriver game)
    {
        AbtestController.Instance.listAllAbtestModel.Add(new AbTestModel { abName = nameof(ABName.AB_NEW_MISSION) });
        ABTestManager.Instance.CosmeticShop.enable = true;
        // The bar takes up the two switches above when this message arrives, so it must come after
        // them.
        MessageBus.Annouce(new Message(MessageBusType.SwitchGameMode));
        game.Settle();
    }

    public static AnimHorizontal SlideOf(MergeSceneType tab) => Area.PageOf(tab)!.animScrollview!;

    private static void Provide(string path, string icon, string key)
    {
        // Nine rows, each 80 high and 92 apart, leave gaps of 12; the last begins at 8 + 8 × 92 =
        // 744. HomeTabTests reads rows by index up to 8, so fewer would break it.
        var rows = Enumerable.Range(0, 9).Select(i =>
            $"<Include template='Ui/Row' left='20' right='20' top='{8 + i * 92}' height='80' Icon='{icon}' Key='{key}' />");
        Template.Provide(path, $"<Node template='Home/TabPage'>{string.Concat(rows)}</Node>");
    }
}
