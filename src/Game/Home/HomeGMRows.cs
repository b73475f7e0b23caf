namespace Starlume;

/// <summary>The testers' rows for the home.</summary>
internal sealed class HomeGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMScreen(Scenes.MergeSceneUI_2, () => SceneManager.Instance.OpenScreen(Scenes.MergeSceneUI_2)),
    ];
}
