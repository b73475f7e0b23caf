namespace Starlume;

/// <summary>An earlier form of the home, as a view: the pages and the two bars, without the home's checks.</summary>
public sealed class MergeSceneUI_2 : StateView
{
    public LayoutController controlLayout = null!;
    public ContentSceneController controlContentScene = null!;

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen(MessageBusType.CloseMergeScene, () => Close());
    }

    public override void OnSet(object? data) => controlContentScene.InitSceneType(data as MergeSceneType? ?? MergeSceneType.NONE);

    public override void OnStart()
    {
        controlLayout.InitState(MainMenuState.ShowAll);
        PopupSessionController.RemoveSplash();
    }
}
