using Starlume.Engine;

namespace Starlume;

/// <summary>The testers' rows for the home.</summary>
internal sealed class HomeGMRows : IGMRows
{
    private static readonly MergeSceneType[] Tabs =
        [MergeSceneType.DISCOVERY, MergeSceneType.QUEST, MergeSceneType.ONLINE, MergeSceneType.COSMETIC_SHOP];

    public IEnumerable<GMRow> Rows =>
    [
        .. Tabs.Select(tab => new GMCall(
            GMGroup.Screens, $"Hint for {tab}", () => SceneTree.Find<MergeSceneUI_3>()?.GetOnboardingByBottomTab(tab)?.Invoke())),
        // The home below follows the same messages, so both start with the same tab.
        new GMScreen(Scenes.MergeSceneUI_2,
            () => SceneManager.Instance.OpenScreen(Scenes.MergeSceneUI_2, ConfigManager.Instance.CurrentSceneType)),
    ];
}
