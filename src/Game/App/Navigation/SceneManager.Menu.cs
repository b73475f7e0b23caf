/*
 * Passes the screens' requests on to the main menu, which is handed in through RegisterMenu; until
 * then each call meets a null menu and does nothing. SetupMainMenu looks the scene up in
 * menuStateByScene and leaves the menu as it is when the scene has no entry.
 */
namespace Starlume;

/// <summary>The main menu with its bars, as the screens steer it.</summary>
public interface IMainMenu
{
    void SetState(MainMenuState state);
    void SetMenuBtn(MergeSceneType tab);
    void SwitchTab(MergeSceneType tab);
}

public sealed partial class SceneManager
{
    public IMainMenu? mainMenu { get; private set; }
    public bool isMenuReady { get; private set; }

    public void RegisterMenu(IMainMenu menu)
    {
        mainMenu = menu;
        isMenuReady = true;
    }

    public void SetupMainMenu(string sceneName)
    {
        if (menuStateByScene.TryGetValue(sceneName, out var state)) mainMenu?.SetState(state);
    }

    /// <summary>Changes what the menu shows on a screen that it already knows.</summary>
    public void ChangeStateMenuForScene(Scenes scene, MainMenuState state)
    {
        // Only the table changes here, so the new state shows at the next SetupMainMenu for this
        // scene.
        if (menuStateByScene.ContainsKey(scene.GetName())) menuStateByScene[scene.GetName()] = state;
    }

    public void SetMenuState(MainMenuState state) => mainMenu?.SetState(state);
    public void SetMenuBtn(MergeSceneType tab) => mainMenu?.SetMenuBtn(tab);
    public void SwitchTabMenu(bool isSonglist) => SwitchTabMenu(isSonglist ? MergeSceneType.SONGLIST : MergeSceneType.SOCIAL);
    public void SwitchTabMenu(MergeSceneType type) => mainMenu?.SwitchTab(type);
}
