using Starlume.Engine;

namespace Starlume;

public sealed partial class SceneManager
{
    private MenuSceneUGUI? registered;

    /// <summary>The menu frame, while it is loaded.</summary>
    public MenuSceneUGUI? mainMenu => registered.IfAlive();

    public bool isMenuReady { get; private set; }

    private static string MenuName => Scenes.MainMenu_OP3.GetName();

    /// <summary>Loads the menu frame, which then opens the screen.</summary>
    public void LoadMenu(Scenes scene, object? d = null, SSCallBackDelegate? onLoaded = null) =>
        Stacks?.LoadMenu2(MenuName, new MenuSceneUGUI.Data(scene, d), onLoaded);

    /// <summary>Loads the menu frame and opens nothing.</summary>
    public void LoadMenu() => Stacks?.LoadMenu(MenuName);

    /// <summary>The same at the end of the start.</summary>
    public void LoadMenuFirst(SSCallBackDelegate? onActive = null) => Stacks?.LoadMenu2(MenuName, "first", onActive);

    public void RegisterMenu(MenuSceneUGUI menu)
    {
        registered = menu;
        isMenuReady = true;
    }

    public void SetupMainMenu(string sceneName)
    {
        if (menuStateByScene.TryGetValue(sceneName, out var state)) SetMenuState(state);
    }

    /// <summary>Changes what the menu shows on a screen that it already knows.</summary>
    public void ChangeStateMenuForScene(Scenes scene, MainMenuState state)
    {
        if (menuStateByScene.ContainsKey(scene.GetName())) menuStateByScene[scene.GetName()] = state;
    }

    public void SetMenuState(MainMenuState state) => mainMenu?.SetMenuState(state);

    /// <summary>Marks a tab of the menu as the open one.</summary>
    public void SetMenuBtn(MergeSceneType tab) => mainMenu?.SetMenuBtn(tab);

    /// <summary>Presses a tab of the menu.</summary>
    public void SwitchTabMenu(MergeSceneType type) => mainMenu?.SwitchTab(type);

    public void SwitchTabMenu(bool isSonglist) => SwitchTabMenu(isSonglist ? MergeSceneType.SONGLIST : MergeSceneType.SOCIAL);
}
