/*
 * Turns a click on a tab button into a change of scene. OnClick has to pass the lock and the
 * timer; ChangeScene then compares the button's type with the tab of the merged menu in the scene
 * tree, and opens that menu or, for a first online battle, the lobby. A direct call of ChangeScene
 * skips both the lock and the timer. SetActive and ToggleBtn change how the button looks and
 * whether it can be used, not the scene.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The older merged menu, as services see it.</summary>
public interface IMergedMenu
{
    MergeSceneType currenTab { get; }

    /// <summary>Changes the tab of the open menu.</summary>
    void OpenObjecScene(MergeSceneType type, object? data = null);
}

/// <summary>Refuses a second click from the frame after the first until <see cref="deltaTime"/> has passed.</summary>
public sealed class TimerSwichBtnMenu : Component
{
    public float deltaTime = 0.25f;

    public float timelc { get; private set; }
    public bool timerState { get; private set; }

    public bool StartTimer()
    {
        // Zero means idle, or a click accepted with no frame counted yet, so a second click in the
        // same frame passes. With frames of 0.1 seconds and the default 0.25, clicks are refused
        // at 0.1 and 0.2 and accepted again when the third frame resets the count.
        if (timelc != 0 && timelc < deltaTime) return false;
        timerState = true;
        timelc = 0;
        return true;
    }

    public override void OnFrame()
    {
        if (!timerState) return;
        timelc += Clock.SmoothDelta;
        if (timelc < deltaTime) return;
        timelc = 0;
        timerState = false;
    }
}

/// <summary>A tab button of the menu frame. It opens the older merged menu on its tab.</summary>
public sealed class MenuBtnControll : Component
{
    public ScaleAnimBar? objActiveBar;
    public Node objIcon = null!;
    public MergeSceneType type;
    public TimerSwichBtnMenu myTimer = null!;
    public UiText myTxt = null!;
    public Color disableColor = Color.White;
    public Color enableColor = Color.White;

    /// <summary>Clicks are ignored.</summary>
    public bool lockSwap;

    public UiButton myBtnMenu => Node.Need<UiButton>();

    public override void OnCreate() => this.Listen(MessageBusType.LockSwapMainMenu, OnLockSwap, Until.Destroyed);

    public void OnLockSwap(Message message)
    {
        // A message without a bool leaves the lock as it was.
        if (message.data is bool isLocked) lockSwap = isLocked;
    }

    [Bindable]
    public void OnClick()
    {
        // The lock is tested first, so a locked click does not start the timer.
        if (lockSwap || !myTimer.StartTimer()) return;
        AudioEffectManager.Instance.PlayTabChange();
        ChangeScene();
    }

    public void ChangeScene()
    {
        var placement = type switch
        {
            MergeSceneType.SONGLIST => "home",
            MergeSceneType.SOCIAL => "social",
            MergeSceneType.ONLINE => "onlinemode",
            MergeSceneType.SEARCH => "search",
            _ => null,
        };
        var isRecorded = type is MergeSceneType.NONE or MergeSceneType.ONLINE;
        var menu = SceneTree.Find<IMergedMenu>();
        // With no merged menu the left side is null and differs from the type, so the scene still
        // opens; but the click is not logged, and SONGLIST, SOCIAL and SEARCH are not recorded as
        // the current type.
        if (placement != null && menu?.currenTab != type)
        {
            if (type == MergeSceneType.ONLINE && MustPlayFirstBattle) OnQuickMatch();
            else SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_1, type);
            if (menu != null) AnalyticsHelper.LogNormalAnalytic("bottom_click", "placement", placement);
            isRecorded |= menu != null;
        }

        if (isRecorded) ConfigManager.Instance.CurrentSceneType = type;
    }

    public static void OnQuickMatch()
    {
        OnlineAnalyticHelper.LogEventOnlineWithType(OnlineAnalyticHelper.ONLINEMODE_TYPEMODE_CLICK, isCustomMatch: false);
        OnlineAnalyticHelper.location = OnlineAnalyticHelper.LOCATION.login_qm;
        SceneManager.Instance.OpenScene(Scenes.Lobby, ROOM_TYPE.RANK);
    }

    /// <summary>Marks the button as that of the open tab.</summary>
    public void SetActive()
    {
        // A bar that has just appeared has not placed its buttons yet.
        Layout.Now(Node.Parent!);
        // The bar moves in its parent's space, so the button's centre on the screen is converted
        // to that space first.
        if (objActiveBar.Alive()) objActiveBar.PlayAnim(objActiveBar.Node.Parent!.ToLocal(Node.ScreenBounds().Center));
        objIcon.Bounce();
    }

    public void ToggleBtn(bool isOn)
    {
        myBtnMenu.Interactable = isOn;
        myTxt.Color = isOn ? enableColor : disableColor;
    }

    /// <summary>
    /// Holds until the player has an online game on record, unless the option is -1 or the
    /// onboarding's yes button was clicked.
    /// </summary>
    private static bool MustPlayFirstBattle => PlayerDataService.Instance.GetTotalOnline() <= 0
        && AbtestController.Instance.GetOptionAb(ABName.AB_FORCE_BATTLE) != -1 && !OnboardingOnlineController.isClickYesBtn;
}
