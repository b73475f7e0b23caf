namespace Starlume;

/// <summary>The testers' rows for the home.</summary>
internal sealed class HomeGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        // The home below follows the same messages, so both start with the same tab.
        new GMScreen(Scenes.MergeSceneUI_2, () => SceneManager.Instance.OpenScreen(Scenes.MergeSceneUI_2, ConfigManager.Instance.CurrentSceneType)),
    ];
}
