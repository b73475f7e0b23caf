using Starlume.Engine;

namespace Starlume;

/// <summary>The home screen: the top bar and the page below it.</summary>
public sealed class MergeSceneUI_3 : SSController
{
    public Node pages = null!;

    public override void OnCreate()
    {
        base.OnCreate();
        this.Listen(MessageBusType.OnMergeSceneShowLoading, OnShowLoading, Until.Destroyed);
    }

    public override void OnSet(object? data)
    {
        if (pages.Children.Count == 0) Template.Find("Scene/UGUI/UGUI_Home").Build(pages);
        ConfigManager.Instance.CurrentSceneType = data is MergeSceneType tab ? tab : MergeSceneType.HOME;
        MessageBus.Annouce(new Message(MessageBusType.OnMergeSceneOpened, this));
    }

    public override void OnShow() => SmoothSwichScene.Instance.Show(false);

    [Bindable]
    public void OnSettings() => SceneManager.Instance.OpenPopup(Scenes.UserProfilerPopup);

    public override void OnKeyBack()
    {
        if (IsManagerFree) SceneManager.Instance.QuitGame();
    }

    /// <summary>A song was chosen; the tap is answered at once, while its screen is on the way.</summary>
    private void OnShowLoading(Message message) => SmoothSwichScene.Instance.Show();
}
