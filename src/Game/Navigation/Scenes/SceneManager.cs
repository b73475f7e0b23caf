using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Changes screens and opens popups by their ids; everything in the game does so through it. It knows the current and the previous
/// screen, shows the loading overlay and answers the back key.
/// </summary>
public sealed partial class SceneManager : MonoSingleton<SceneManager>
{
    private static Dictionary<string, MainMenuState> menuStateByScene = [];
    private SceneLocationForAnalytics sceneLocation;
    private bool isInitialized;

    /// <summary>An animated change of screens begins.</summary>
    public event Action<Scenes>? onSceneChange;

    public SceneLocationForAnalytics PreviousSceneLocation { get; private set; }

    public SceneLocationForAnalytics SceneLocation
    {
        get => sceneLocation;
        set => (PreviousSceneLocation, sceneLocation) = (sceneLocation, value);
    }

    public Scenes CurrentScene { get; private set; }
    public Scenes BeforeScene { get; private set; }

    /// <summary>The change to a game has begun, and its screen is not there yet.</summary>
    public bool IsGameComing { get; private set; }

    /// <summary>While set, the back key does nothing.</summary>
    public bool blockBackBtn { get; set; }

    /// <summary>Popups that went through here and are not closed yet; see also <see cref="HasPopup"/>.</summary>
    public int popUpActive { get; private set; }

    // What screens leave for one another during a run.
    public bool needAds { get; set; }
    public bool sessionForShowLockSonglist { get; set; }
    public bool checkedShowGift { get; set; }
    public bool activeOnboardingControll { get; set; }
    public bool levelupShowed { get; set; }
    public bool staterpackShowed { get; set; }
    public bool fromPopular { get; set; }
    public bool firstloadSonglist { get; set; } = true;
    public bool firstSessionSonglist { get; set; } = true;

    private static SSSceneManager? Stacks => SSSceneManager.Instance.IfAlive();

    /// <summary>Once during the start, when the stacks exist. A start that is tried again changes nothing.</summary>
    public void Initialize()
    {
        menuStateByScene = new Dictionary<string, MainMenuState>(30)
        {
            [Scenes.ResultUI.GetName()] = MainMenuState.ShowTopBar,
            [Scenes.RoomPlayer.GetName()] = MainMenuState.HideAll,
            [Scenes.GamePlayOnline.GetName()] = MainMenuState.HideAll,
            [Scenes.LevelRanking.GetName()] = MainMenuState.HideAll,
            [Scenes.Lobby.GetName()] = MainMenuState.HideAll,
        };
        if (isInitialized || !Stacks.Alive()) return;
        isInitialized = true;
        Stacks.onSceneFocus += SetupMainMenu;
        LoadPopupFlow();
    }

    public bool IsPopUpShow() => popUpActive > 0;

    /// <summary>Counts only the popup stack, not views; <see cref="Overlays.Any"/> knows all.</summary>
    public bool HasPopup() => Stacks?.M_StackPopUp > 0;

    public bool GetIsLoadingShield() => Stacks?.loandingShield == true;

    /// <summary>Shows or hides the loading overlay; 0 seconds stand for the configured time-out.</summary>
    public void SetLoadingVisible(bool isActive = true, float timeOut = 0, NoParamCallback? completion = null, bool isLockScene = false)
    {
        if (!isActive)
        {
            Stacks?.HideLoading();
            blockBackBtn = false;
            return;
        }

        if (timeOut == 0) timeOut = ConfigManager.Instance.configs.timeOutLoading;
        blockBackBtn = true;
        Stacks?.ShowLoading(0.5f, timeOut, completion, 0.5f, isLockScene);
    }

    public void KeyBackCall()
    {
        if (blockBackBtn || Stacks?.m_IsBusy == true || GetIsLoadingShield()) return;
        if (HasPopup()) CloseScene();
        else if (CurrentScene == Scenes.ModeMenu) OpenScene(Scenes.MergeSceneUI_1, MergeSceneType.SOCIAL);
    }

    /// <summary>Asks whether to quit.</summary>
    public void QuitGame() => OpenPopup(Scenes.MessageBoxPopupNew, new MessageBoxDataModel
    {
        title = Localization.Get("364"),
        message = Localization.Get("367"),
        messageYes = Localization.Get("365"),
        OnYesButtonClicked = World.Quit,
        messageNo = Localization.Get("366"),
    });
}
