using Starlume.Engine;

namespace Starlume;

/// <summary>A button's target that opens the screen or popup named in its template.</summary>
public sealed class GotoScene : Component
{
    public Scenes sceneName;

    [Bindable]
    public void GoScene() => SceneManager.Instance.OpenScene(sceneName);

    [Bindable]
    public void GoPopUp() => SceneManager.Instance.OpenPopup(sceneName);
}

/// <summary>The older search page's way back to the home.</summary>
public sealed class SearchController : Component
{
    [Bindable]
    public void OnBackMenu() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
}

/// <summary>The older popup around a song's ranking.</summary>
public sealed class LevelRankingPopUp : SSController
{
    public SongLevelRanking controller = null!;

    public override void OnSet(object? data)
    {
        controller.Node.Active = true;
        controller.OnSet(data);
    }

    [Bindable]
    public override void OnKeyBack() => OnClose();
}
