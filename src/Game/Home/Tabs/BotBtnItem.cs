/*
 * Runs one tab button: its look, its tap, and the analytics and play state that go with the tap. A
 * tap asks for the tab with SetSceneType and lights the button at once; the content area's
 * OnChangeSceneType then settles through SetActive whether the button is current.
 * SetVisibilityBotBtn shows or hides the button as its page is offered or not. While current, the
 * button steers the shared selection bar from OnLateFrame, with _barGoal remembering where the bar
 * was last sent.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A button of the home's bottom bar. It talks to the content area only through the bus.</summary>
public sealed class BotBtnItem : Component
{
    public MergeSceneType mySceneType;
    public UiButton myButton = null!;
    public UiText myBtnText = null!;
    public UiImage myBtnImage = null!;

    /// <summary>The selection bar that all buttons share.</summary>
    public ScaleAnimBar? ActiveBar;

    /// <summary>Bounces when the button becomes current.</summary>
    public Node objIcon = null!;

    /// <summary>Shown only while the button is current.</summary>
    public Node? highlight;

    public Node redDotObj = null!;
    public Color Active = Color.White;
    public Color UnActive = Color.White;

    /// <summary>
    /// The x last sent to the bar, in the space of the bar's parent; null makes the next late frame
    /// send it again.
    /// </summary>
    private float? _barGoal;

    public bool IsCurrent { get; private set; }

    public override void OnCreate()
    {
        // This lasts until the button is destroyed, because OnSetVisibility deactivates the node
        // and the same message must bring it back.
        this.Listen<object[]>(MessageBusType.SetVisibilityBotBtn, OnSetVisibility, Until.Destroyed);
        // Taken before the first Dress overwrites both colours, so that they can return when no
        // party feature is set.
        var plain = (Active, UnActive);
        this.Listen(MessageBusType.OnPartyStatusChange, Dress, Until.Destroyed);
        Dress();
        SetActive(false);

        void Dress()
        {
            (Active, UnActive) = PartyListener.CurrentMainMenuFeature is { } feature
                ? (PartyListener.HextoColor(feature.colorButtonOnHexCode), PartyListener.HextoColor(feature.colorButtonOffHexCode))
                : plain;
            myBtnText.Color = IsCurrent ? Active : UnActive;
        }
    }

    public override void OnEnable()
    {
        this.Listen<MergeSceneType>(MessageBusType.OnChangeSceneType, tab => SetActive(tab == mySceneType));
        this.Listen<MergeSceneType>(MessageBusType.LockSongShard, OnLockSongShard);
    }

    /// <summary>The selection bar follows from here, because the button also moves when its neighbours come and go.</summary>
    public override void OnLateFrame()
    {
        if (!IsCurrent || !ActiveBar.Alive()) return;
        Vector2 goal = ActiveBar.Node.Parent!.ToLocal(Node.ScreenBounds().Center);
        // The last goal changes only when the bar is sent, so slow drift adds up: from 100, a move
        // to 100.6 is skipped, and 101.2 then differs by 1.2 and sends the bar.
        if (_barGoal is { } last && MathF.Abs(last - goal.X) < 1) return;
        _barGoal = goal.X;
        ActiveBar.PlayAnim(goal);
    }

    public void SetActive(bool current)
    {
        // This compares with the old state, so it must run before IsCurrent is set; a repeated
        // SetActive(true) gives no second bounce.
        if (current && !IsCurrent) objIcon.Bounce();
        // The bar comes back also when another button, whose tab was refused, has drawn it away.
        _barGoal = null;
        IsCurrent = current;
        myButton.Interactable = !current;
        myBtnText.Color = current ? Active : UnActive;
        highlight.IfAlive()?.Active = current;
    }

    [Bindable]
    public void OnClickBtn()
    {
        MessageBus.Annouce(new Message(MessageBusType.SetSceneType, mySceneType));
        MessageBus.Annouce(new Message(MessageBusType.ForceStopPreview, true));
        // Lights the button without waiting for the answer; while tabs are locked, the content
        // area announces the old tab instead, which turns it off again.
        SetActive(true);
        AudioEffectManager.Instance.PlayTabChange();
        var tests = ABTestManager.Instance;
        if (mySceneType == MergeSceneType.COSMETIC_SHOP && redDotObj.ActiveInHierarchy)
        {
            var tile = ConfigManager.Instance.CosmeticsShop.GetCosmeticById(tests.CosmeticShop.idRewardTile);
            SceneManager.Instance.OpenPopup(Scenes.RewardCosmeticShop, tile);
        }

        if (mySceneType == MergeSceneType.DISCOVERY && tests.ABTestNextEvolution.isUsingSongShard)
            MessageBus.Annouce(new Message(MessageBusType.SongShardNotiEnable, true));
        AnalyticBtnClick(mySceneType);
    }

    /// <summary>
    /// Besides logging, a tab can set the origin stored for song plays and the scene location, so a
    /// call changes global state; SONGLIST and QUEST only log.
    /// </summary>
    public static void AnalyticBtnClick(MergeSceneType tab)
    {
        switch (tab)
        {
            case MergeSceneType.SONGLIST:
                LogClick("home");
                break;
            case MergeSceneType.LEADERBOARD:
                AnalyticsHelper.LogRankingEnter();
                Enter("leaderboard", SceneLocationForAnalytics.leaderboard, "leaderboard");
                AnalyticsHelper.LogLeaderboardImpression();
                break;
            case MergeSceneType.ONLINE:
                Enter("battle_mode", SceneLocationForAnalytics.battle_mode, "onlinemode");
                break;
            case MergeSceneType.DISCOVERY:
                Enter("discovery", SceneLocationForAnalytics.discovery, "search");
                break;
            case MergeSceneType.HOME:
                // Without isSetToHome the previous origin stays in place, since Enter skips null.
                Enter(GlobalService.Instance.isSetToHome ? "home" : null, SceneLocationForAnalytics.home, placement: null);
                break;
            case MergeSceneType.QUEST:
                WordHuntEventTracking.LogBottomClickMissionTab();
                break;
            case MergeSceneType.COSMETIC_SHOP:
                Enter(origin: null, SceneLocationForAnalytics.shop, placement: null);
                CosmeticShopEventTracking.LogBottomClickShopTab();
                break;
            case MergeSceneType.PROFILE:
                Enter("profile", SceneLocationForAnalytics.profile, "profile");
                AnalyticsHelper.LogProfileImpression();
                break;
            case MergeSceneType.BATTLE_MODE:
                Enter("battle_mode", SceneLocationForAnalytics.battle_mode, "battle_mode");
                AnalyticsHelper.LogBattleImpression();
                break;
            default:
                LogV2.LogError("Not yet define this bot click " + tab);
                break;
        }
    }

    private static void Enter(string? origin, SceneLocationForAnalytics location, string? placement)
    {
        if (origin != null) GlobalService.Instance.CurrentSongPlayType = origin;
        SceneManager.Instance.SceneLocation = location;
        if (placement != null) LogClick(placement);
    }

    private static void LogClick(string placement) => AnalyticsHelper.LogNormalAnalytic("bottom_click", "placement", placement);

    private void OnSetVisibility(object[] data)
    {
        // Needs exactly a tab and a bool in that order; other data and other tabs are ignored.
        if (data is not [MergeSceneType tab, bool isShown] || tab != mySceneType) return;
        // A button that appears starts as not current, and the next OnChangeSceneType lights it if
        // its tab is shown.
        SetActive(false);
        Node.Active = isShown;
    }

    /// <summary>
    /// Goes on as if the button were tapped, so the tab's normal click events follow the shard
    /// click.
    /// </summary>
    private void OnLockSongShard(MergeSceneType tab)
    {
        if (tab != mySceneType) return;
        AnalyticsHelper.LogSongShardClick();
        OnClickBtn();
    }
}
