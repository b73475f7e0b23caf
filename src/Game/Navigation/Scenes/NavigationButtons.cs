using Starlume.Engine;

namespace Starlume;

/// <summary>A tab of the menu that leads to a screen. While it is chosen, its effect plays now and then.</summary>
public sealed class SceneNavigationButton : Component
{
    public Scenes navigateTo = Scenes.Empty;
    public UiStates? effectClickMenu;
    public UiToggle? toggleMenu;
    public float timeShowEffect = 10;
    private float timeStart;

    [Bindable]
    public void OnClick()
    {
        if (SceneManager.Instance.CurrentScene is Scenes.ResultUI or Scenes.GamePlay or Scenes.GamePlayOnline) return;
        AudioEffectManager.Instance.PlayTabChange();
        NavigateToSpecifiedScene();
        timeStart = Clock.Time;
    }

    public void NavigateToSpecifiedScene() => SceneManager.Instance.OpenScene(navigateTo, playAnm: true);

    public override void OnFrame()
    {
        if (toggleMenu is not { IsOn: true } || Clock.Time - timeStart <= timeShowEffect) return;
        effectClickMenu?.Set("click");
        timeStart = Clock.Time;
    }
}

/// <summary>A button that opens a popup.</summary>
public sealed class PopupButton : Component
{
    public Scenes popupScene;

    [Bindable]
    public void OpenSpecifiedPopup()
    {
        if (SceneManager.Instance.CurrentScene != Scenes.RoomPlayer) SceneManager.Instance.OpenPopup(popupScene);
    }
}
