using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>The home screen: the tab pages between the two bars, its back key, and its answers to the bus.</summary>
public sealed partial class MergeSceneUI_3 : SSController, INavigationTarget
{
    private const float FadeSeconds = 0.1f;
    private const double PatienceSeconds = 3;

    private static readonly MergeSceneType[] TabOrder =
    [
        MergeSceneType.HOME, MergeSceneType.LEADERBOARD, MergeSceneType.BATTLE_MODE, MergeSceneType.PROFILE, MergeSceneType.QUEST,
        MergeSceneType.COSMETIC_SHOP, MergeSceneType.DISCOVERY,
    ];

    public LayoutController controlLayout = null!;
    public ContentSceneController controlContentScene = null!;
    public CanvasGroupController UICanvasGroup = null!;

    /// <summary>Holds the bottom buttons.</summary>
    public Node layoutBotItem = null!;

    /// <summary>Buttons and pages that are not yet in tab order.</summary>
    public List<BotBtnItem> _botBtnItems = [];
    public List<LayoutSceneType> _botSceneTypes = [];

    private double _openedAt;

    /// <summary>A page that fails to load must not hide the others for good.</summary>
    public override bool IsFilled => controlContentScene.isInit || Clock.RealTime > _openedAt + PatienceSeconds;

    /// <summary>The cover that hides the way into a game. All screens share it.</summary>
    private static SmoothSwichScene SmoothSceneChange => SmoothSwichScene.Instance;

    private MergeSceneType CurrentTab => controlContentScene.CurrentSceneType;
    private LayoutDiscovery? layoutDiscovery => controlContentScene.FindOnPage<LayoutDiscovery>(MergeSceneType.DISCOVERY);

    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private static ABTestManager Tests => ABTestManager.Instance;

    public override void OnEnable()
    {
        base.OnEnable();
        Screen.MayRest = true;
        UntilDisabled(static () => Screen.MayRest = false);
        this.Listen(MessageBusType.OnMergeSceneShowLoading, OnShowLoading);
        this.Listen(MessageBusType.OnHideMergeSceneUI, (Message message) => ShowInterface(false, message));
        this.Listen(MessageBusType.OnShowMergeSceneUI, (Message message) => ShowInterface(true, message));
        this.Listen(MessageBusType.SwitchGameMode, OnSwitchGameMode);
        this.Listen(MessageBusType.OnPartyStatusChange, DressForEvent);
        ListenForMarks();
        ListenForOnboarding();
        ListenForTournament();
        Decorate();
        if (!Tests.IsInKidMode)
        {
            if (Tests.ABTestNextEvolution.isUsingSongShard) CheckSongShards();
            StartRoutine(PlaySongOfTheDay());
        }

        LaunchTimeTracker.LogLaunchTime();
    }

    public override void OnSet(object? data)
    {
        base.OnSet(data);
        _openedAt = Clock.RealTime;
        // The last song stayed open for another try.
        StarlumeNativeAudio.Instance.CloseAudio();
        CheckOrderBotItem();
        CountLogin();
        // The game may stay open for days.
        DiscountSongsService.Instance.InitSongsForDiscount();
        controlContentScene.InitSceneType(data as MergeSceneType? ?? ConfigManager.Instance.CurrentSceneType);
        if (!Tests.IsInKidMode)
        {
            if (ConfigManager.Instance.configsFrb.TutorialFlow is { NeedRearrange: true })
                PlayerDataService.Instance.ArrangeSongBasedOnData();
            Tournament.Check(showsWait: false);
            CheckTournamentPopup();
            CheckRedDotMission();
            CheckRedDotShop();
        }

        MessageBus.Annouce(new Message(MessageBusType.OnMergeSceneOpened, this));
    }

    public override void OnStart()
    {
        base.OnStart();
        var bars = controlContentScene.BarState;
        controlLayout.animBot.Place(bars == MainMenuState.ShowAll);
        controlLayout.InitState(bars);
        var hasSavedViews = StackViewController.Instance.IfAlive()?.HasSavedState() == true;
        if (!hasSavedViews && !PopupSessionController.IsStackViewOpen && Tests.IsOnboardingEnabled) CheckOnboardingTutorial();
    }

    public override void OnShow() => SmoothSceneChange.HideOnArrival();

    public override void OnKeyBack()
    {
        if (!IsManagerFree) return;
        if (ViewFramework.CurrentScreen.Length > 0)
        {
            ViewFramework.KeyBack();
        }
        else if (CurrentTab == MergeSceneType.HOME)
        {
            SceneManager.Instance.QuitGame();
            AnalyticsHelper.LogNormalAnalytic("ExitGame_Popup_Show");
        }
        else if (CurrentTab == MergeSceneType.DISCOVERY && layoutDiscovery is { } discovery)
        {
            discovery.PressedBackKey();
        }
        else
        {
            AskForTab(MergeSceneType.HOME);
        }
    }

    public void Navigate(NavigateData? request)
    {
        if (request == null) return;
        if (controlContentScene.Alive()) controlContentScene.Navigate(request);
        else Helpers.Callback(request.onFail);
    }

    /// <summary>Puts the bottom buttons and the pages in tab order.</summary>
    public void CheckOrderBotItem()
    {
        foreach (var tab in TabOrder)
        {
            if (_botBtnItems.Find(item => item.mySceneType == tab) is { } button)
            {
                button.Node.SetParent(layoutBotItem);
                button.Node.SiblingIndex = layoutBotItem.Children.Count - 1;
                button.Node.Active = true;
                _botBtnItems.Remove(button);
            }

            if (_botSceneTypes.Find(slot => slot.mySceneType == tab) is not { } page) continue;
            controlContentScene.listScene.Remove(page);
            controlContentScene.listScene.Add(page);
            _botSceneTypes.Remove(page);
        }
    }

    [Bindable]
    public void OnProfileClick() => AskForTab(MergeSceneType.PROFILE);

    private static void AskForTab(MergeSceneType tab) => MessageBus.Annouce(new Message(MessageBusType.SetSceneType, tab));

    /// <summary>The stored time is the device's local time, counted as if it were UTC.</summary>
    private static void CountLogin()
    {
        var today = (long)(Clock.Today - DateTime.UnixEpoch).TotalSeconds;
        // A later login than today's was noted while the clock was ahead.
        if (Profile.last_login < today || Profile.last_login >= today + 24 * 60 * 60)
            QuestManager.CountQuest(QuestType.Login, 1, incremental: true);
        Profile.last_login = (long)(Clock.Now - DateTime.UnixEpoch).TotalSeconds;
    }

    /// <summary>A song was chosen; the tap is answered at once, while its screen is on the way.</summary>
    private static void OnShowLoading()
    {
        GlobalService.Instance.RandomLoadingIcon();
        SmoothSceneChange.Show();
    }

    private void ShowInterface(bool isShown, Message message)
    {
        if (bool.TryParse(message.data?.ToString(), out var atOnce) && atOnce) UICanvasGroup.ToggleOnOff(isShown);
        else UICanvasGroup.ToggleFadeOnOff(isShown, FadeSeconds);
    }

    private void OnSwitchGameMode()
    {
        // A home that opened in kid mode has never set its dots.
        CheckRedDotMission();
        CheckRedDotShop();
        if (CurrentTab == MergeSceneType.HOME) OnboardingManager.Instance.Append(WhileEnabled(CheckOnboardingTutorial), delay: 1);
        else if (CurrentTab is not (MergeSceneType.DISCOVERY or MergeSceneType.COSMETIC_SHOP)) AskForTab(MergeSceneType.HOME);
    }
}
