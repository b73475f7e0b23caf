using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Owns every open screen and popup. Each root screen has a stack of its own, popups lie above all of them, and one request
/// is carried out at a time. Whatever a screen's own code does wrong, the manager stays free for the next request.
/// The files beside this one: requests, opening, closing, stacks, layers, the loading overlay.
/// </summary>
[WakeOrder(-10)]
public partial class SSSceneManager : Component
{
    private static readonly HashSet<string> m_ProgressiveScenes =
        [Scenes.MergeSceneUI_1.GetName(), Scenes.MergeSceneUI_3.GetName(), Scenes.OnBoarding.GetName()];

    public string m_LoadingSceneName = "";
    public string m_FirstSceneName = "";
    public string m_HomeSceneName = "";
    public bool m_IsLoadAsync;

    /// <summary>Takes the previous root screen away before the new one opens, not after.</summary>
    public bool m_ClearOnLoad;

    public bool m_IsAllAdditive;

    /// <summary>Scenes that take the place of the others and never stay loaded.</summary>
    public List<string> m_NotAdditiveSceneList = [];

    /// <summary>Scenes that are neither destroyed nor hidden.</summary>
    public List<string> m_DontDestroySceneList = [];

    /// <summary>What darkens the scenes below a popup of any kind.</summary>
    public Color m_DefaultShieldColor = Color.Black.WithAlpha(0.25f);

    private readonly Dictionary<string, Node> m_DictAllScene = [];
    private readonly Dictionary<string, List<string>> m_DictScreen = [];
    private readonly List<string> m_StackPopUp = [];
    private List<string> m_CurrentStackScreen = [];
    private string m_GlobalBgm = "";
    private int _awaitedScreens;
    private Node m_Scenes = null!;
    private Node m_Shields = null!;

    /// <summary>A root screen starts to open.</summary>
    public event Action<string>? onScreenStartChange;

    /// <summary>A screen or popup came to the front.</summary>
    public event Action<string>? onSceneFocus;

    public static SSSceneManager? Instance { get; private set; }

    /// <summary>A request is being carried out.</summary>
    public bool m_IsBusy { get; private set; }

    public bool M_IsBusy => m_IsBusy;

    /// <summary>The last screen that was asked for is open and filled.</summary>
    public bool HasArrived => !m_IsBusy && _awaitedScreens == 0
        && (m_CurrentStackScreen.LastOrDefault() is not { } top || ControllerOf(top) is not { IsFilled: false });

    public int M_StackPopUp => m_StackPopUp.Count;
    public Node SceneRoot => m_Scenes;

    /// <summary>The menu's root, once it is loaded.</summary>
    public Node? Menu { get; private set; }

    public static bool IsProgressiveScene(string sceneName) => m_ProgressiveScenes.Contains(sceneName);

    public override void OnCreate()
    {
        Instance = this;
        m_Scenes = new Node("Scenes", Node);
        m_Shields = new Node("Shields", Node);
        Node.Root.Keep();
        CreateLoadingsThenLoadFirstScene();
    }

    public bool IsSceneActive(string sceneName) => m_DictAllScene.TryGetValue(sceneName, out var root) && root.Alive() && root.Active;

    public bool IsSceneInAnyStack(string sceneName) => m_CurrentStackScreen.Contains(sceneName) || m_StackPopUp.Contains(sceneName);

    public Routine UseCoroutine(IEnumerator routine) => StartRoutine(routine);

    public void SetGlobalBgm(string bgmName) => m_GlobalBgm = bgmName;
    public void ClearGlobalBgm() => m_GlobalBgm = "";

    public void ShowMenu()
    {
        if (Menu.Alive()) Menu.Active = true;
    }

    public void HideMenu()
    {
        if (Menu.Alive()) Menu.Active = false;
    }

    public override void OnFrame()
    {
        if (!Keys.WentDown(Keys.Back)) return;
        // What lies below the loading overlay or the cover takes no touches, and so no back key either. What a screen opens while a
        // game is on its way would lie over that game.
        if (loandingShield || SmoothSwichScene.Instance.IsUp || SceneManager.Instance.IsGameComing) return;
        if (!Overlays.KeyBack()) KeyBack(Top);
    }

    private void KeyBack(string? sceneName)
    {
        // What answers would come over the next screen, or close what is only opening.
        if (m_IsBusy) return;
        if (sceneName != null && ControllerOf(sceneName) is { } controller) Notify(controller, static c => c.OnKeyBack());
        else Close();
    }

    protected virtual void Quit() => LogV2.Log("Quit: Please override this");
    protected virtual void PlayBGM(string bgmName) { }
    protected virtual void StopBGM() { }
    protected virtual void OnSceneLoad(Node scene) { }
    protected virtual void OnSceneUnload(Node scene) { }
    protected virtual void OnAnimationFinish(string sceneName) { }

    protected virtual void OnFirstSceneLoad()
    {
        if (m_FirstSceneName.Length > 0) Screen(m_FirstSceneName);
    }

    /// <summary>The topmost popup, or else the screen on top of its stack.</summary>
    private string? Top => m_StackPopUp.LastOrDefault() ?? m_CurrentStackScreen.LastOrDefault();

    private SSController? ControllerOf(string sceneName) =>
        m_DictAllScene.GetValueOrDefault(sceneName).IfAlive()?.GetInChildren<SSController>(includeInactive: true);

    /// <summary>Tells a screen something. Its mistakes are its own.</summary>
    private static void Notify(SSController? controller, Action<SSController> what)
    {
        if (!controller.Alive()) return;
        try
        {
            what(controller);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, controller);
        }
    }

    private void TellFocus(string sceneName)
    {
        try
        {
            onSceneFocus?.Invoke(sceneName);
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
        }
    }
}
