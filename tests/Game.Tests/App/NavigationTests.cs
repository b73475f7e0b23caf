/*
 * Drives the real SSSceneManager, SceneManager and SmoothSwichScene with dummy screens that only
 * record their callbacks. The constructor redirects SceneTree.Source to the dummies and then sets
 * up the managers. Most tests make a request through After, which clears the static Calls list,
 * lets time run and returns what was recorded, so the expected arrays are exact callback orders.
 * The others step the world by hand to look into the middle of a change.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>Coloured dummy screens on the real stacks.</summary>
public sealed class NavigationTests : IDisposable
{
    /// <summary>
    /// Static because the template builds the dummy screens, which hold no reference to the test.
    /// After empties it before each action.
    /// </summary>
    private static readonly List<string> Calls = [];
    private readonly Headless _world = new();
    private readonly SSSceneManager _stacks;

    public NavigationTests()
    {
        // The former source is kept in a local: a lambda that read SceneTree.Source itself would
        // call itself without end. Names that are not dummies still go to it.
        var own = SceneTree.Source;
        SceneTree.Source = name => name.StartsWith("Test", StringComparison.Ordinal)
            || name is "ResultUI" or "MergeSceneUI_3" or "GamePlay" ? Dummy(name) : own(name);
        _stacks = new Node("Manager").Add<SSSceneManager>();
        MessageBus.Instance.Initialize();
        SceneManager.Instance.Initialize();
    }

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Built inactive, so that OnEnableFS is recorded when the stacks switch the screen on and not
    /// while it is being built. The Canvas carries the SSMotion that the growth test observes.
    /// </summary>
    private static Node Dummy(string name) => Template.Parse(name, $"""
        <Node name="{name}"><SSRoot/><DummyScreen/><Node name="Canvas"><UiCanvas/><SSMotion/></Node></Node>
        """).BuildInactive();

    public sealed class DummyScreen : SSController
    {
        public override void OnCreate()
        {
            base.OnCreate();
            // The name decides about caching: TestX is destroyed when it is left and created again
            // next time, while the others are kept.
            IsCache = !Name.EndsWith('X');
            Calls.Add($"{Name} create");
        }

        public override void OnEnableFS() => Calls.Add($"{Name} enable");
        /// <summary>
        /// Without data the text would end in a blank, hence the TrimEnd. The data is turned into
        /// text here, which is where Broken throws.
        /// </summary>
        public override void OnSet(object? data) => Calls.Add($"{Name} set {data}".TrimEnd());
        public override void OnShow() => Calls.Add($"{Name} show");
        public override void OnHide() => Calls.Add($"{Name} hide");
        public override void OnFocus(bool isFocus) => Calls.Add($"{Name} focus {isFocus}");
        public override void OnDestroy() => Calls.Add($"{Name} destroy");

        public override void OnKeyBack()
        {
            Calls.Add($"{Name} back");
            base.OnKeyBack();
        }
    }

    /// <summary>
    /// The seconds must cover the whole change, since the stacks may no longer be busy at the end.
    /// Requests that run one after the other therefore pass 2. The result is a copy, because the
    /// next call clears the list.
    /// </summary>
    private string[] After(Action action, double seconds = 1)
    {
        Calls.Clear();
        action();
        _world.Run(seconds);
        Assert.False(_stacks.m_IsBusy);
        return [.. Calls];
    }

    /// <summary>
    /// A screen is enabled last, a popup before it gets the focus. TestA only loses the focus under
    /// the popup and is not hidden, so it needs no second enable. Reopening the cached TestP skips
    /// create but hands over the new data.
    /// </summary>
    [Fact]
    public void A_screen_opens_is_covered_and_comes_back_in_the_order_of_its_callbacks()
    {
        Assert.Equal(
            ["TestA create", "TestA set 5", "TestA focus True", "TestA show", "TestA enable"],
            After(() => _stacks.Screen("TestA", 5)));
        Assert.Equal(
            ["TestP create", "TestP set", "TestP enable", "TestP focus True", "TestP show", "TestA focus False"],
            After(() => _stacks.PopUp("TestP")));
        Assert.Equal(["TestP focus False", "TestP hide", "TestA focus True"], After(() => _stacks.Close()));
        Assert.Equal(
            ["TestP enable", "TestP set again", "TestP focus True", "TestP show", "TestA focus False"],
            After(() => _stacks.PopUp("TestP", "again")));
    }

    /// <summary>
    /// TestB is added on top of TestA's stack. Asking for TestA after TestX brings TestB back,
    /// since the root returns with its stack as it was, and only Close uncovers TestA. TestX is not
    /// cached, so it is destroyed on leaving and created again at the end.
    /// </summary>
    [Fact]
    public void Roots_keep_their_stacks_and_those_that_are_not_kept_are_loaded_anew()
    {
        After(() => _stacks.Screen("TestA"));
        After(() => _stacks.AddScreen("TestB"));
        Assert.Equal(
            ["TestX create", "TestX set", "TestX focus True", "TestX show", "TestB focus False", "TestB hide", "TestX enable"],
            After(() => _stacks.Screen("TestX")));
        Assert.Equal(
            ["TestX focus False", "TestX hide", "TestB enable", "TestB focus True", "TestB show", "TestX destroy"],
            After(() => _stacks.Screen("TestA")));
        Assert.Contains("TestA focus True", After(() => _stacks.Close()));
        Assert.Contains("TestX create", After(() => _stacks.Screen("TestX")));
    }

    /// <summary>
    /// Five frames after the request the game is still the current scene although the menu is
    /// ready; the result screen follows within the next 2 seconds and still gets its 7. The second
    /// round shows that the passage does not depend on the menu being loaded for the first time.
    /// </summary>
    [Fact]
    public void What_opens_from_a_game_passes_through_the_menu_frame_each_time()
    {
        var home = SceneManager.Instance;
        ConfigManager.Instance.configsFrb = new GameConfigFirebase { TIME_WAIT_LOAD_MENU = 0.5f };
        for (var i = 0; i < 2; i++)
        {
            After(() => home.OpenScene(Scenes.GamePlay));
            home.OpenScene(Scenes.ResultUI, 7);
            _world.Step(5);
            Assert.Equal((Scenes.GamePlay, true), (home.CurrentScene, home.isMenuReady));
            Assert.Contains("ResultUI set 7", After(static () => { }, 2));
            Assert.Equal((Scenes.ResultUI, MainMenuState.ShowTopBar), (home.CurrentScene, home.mainMenu!.currentState));
        }
    }

    /// <summary>
    /// With Clock.Scale at 0 the cover and the reload must get on without game time. After 1.9
    /// seconds the old home is destroyed, the empty scene is current and the cover is opaque. The
    /// new home is created only within the following second.
    /// </summary>
    [Fact]
    public void The_home_is_loaded_anew_behind_a_cover()
    {
        var cover = SmoothSwichScene.Instance;
        var home = SceneManager.Instance;
        After(() => home.OpenScene(Scenes.MergeSceneUI_3));
        Assert.False(cover.objBG!.Node.Active);
        Clock.Scale = 0;
        Assert.Contains("MergeSceneUI_3 destroy", After(cover.ResetSongList, 1.9));
        Assert.Equal((Scenes.Empty, 1f), (home.CurrentScene, cover.objBG.Alpha));
        Assert.Contains("MergeSceneUI_3 create", After(static () => { }));
        Assert.Equal(Scenes.MergeSceneUI_3, home.CurrentScene);
    }

    /// <summary>
    /// A cover raised through ShowFunc stays opaque after the screen has changed, until its caller
    /// takes it down with Show(false). If the callback asks for a scene without a screen, no change
    /// will follow, so the cover has to go by itself or it would hide the game for good.
    /// </summary>
    [Fact]
    public void A_cover_that_a_caller_raised_outlasts_the_change_unless_the_screen_does_not_exist()
    {
        var cover = SmoothSwichScene.Instance;
        After(() => cover.ShowFunc(() => SceneManager.Instance.OpenScene(Scenes.ResultUI)));
        Assert.Equal((true, 1f), (cover.objBG!.Node.Active, cover.objBG.Alpha));
        After(() => cover.Show(false));
        After(() => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3));
        Assert.False(cover.objBG.Node.Active);

        _world.Expect("There is no screen");
        After(() => cover.ShowFunc(() => SceneManager.Instance.OpenScene(Scenes.END)));
        Assert.False(cover.objBG.Node.Active);
    }

    /// <summary>
    /// CurrentScene is already Empty when MoveToGamePlay returns, while the cover is still half
    /// transparent at 0.15 seconds. The cover is still opaque once the game is shown.
    /// </summary>
    [Fact]
    public void The_passage_into_a_game_opens_the_empty_screen_while_the_cover_fades_in()
    {
        var cover = SmoothSwichScene.Instance;
        cover.MoveToGamePlay();
        Assert.Equal(Scenes.Empty, SceneManager.Instance.CurrentScene);
        _world.Run(0.15);
        Assert.InRange(cover.objBG!.Alpha, 0.1f, 0.99f);
        Assert.Contains("GamePlay show", After(static () => { }, 2.5));
        Assert.Equal(1, cover.objBG.Alpha);
    }

    /// <summary>
    /// The second request records nothing while TestP is open, but it is remembered with its data.
    /// Close first ends the old showing and then opens the popup again with 2, which is why this
    /// step gets 2 seconds.
    /// </summary>
    [Fact]
    public void A_popup_that_is_open_opens_again_after_it_was_closed()
    {
        After(() => _stacks.Screen("TestA"));
        After(() => _stacks.PopUp("TestP", 1));
        Assert.Empty(After(() => _stacks.PopUp("TestP", 2)));
        Assert.Equal(
            ["TestP focus False", "TestP hide", "TestA focus True", "TestP enable", "TestP set 2", "TestP focus True", "TestP show",
                "TestA focus False"],
            After(() => _stacks.Close(), 2));
    }

    [Fact]
    public void A_popup_grows_out_of_nothing_and_is_whole_in_the_end()
    {
        After(() => _stacks.Screen("TestA"));
        _stacks.PopUp("TestP");
        // Stops at the first frame in which the popup is active, when its alpha is still 0. The
        // later checks fall at 0.1 and 0.4 seconds from here.
        _world.Until(() => _stacks.IsSceneActive("TestP"));
        var content = SceneTree.FindNode("TestP")!.Find("Canvas")!;
        var group = content.Need<UiGroup>();
        Assert.Equal(0, group.Alpha);
        _world.Run(0.1);
        Assert.InRange(group.Alpha, 0.1f, 0.9f);
        _world.Run(0.3);
        Assert.Equal((1f, 1f), (group.Alpha, content.Scale.X));
    }

    /// <summary>
    /// StackPopUpShowFlow sets the order, not the time of registration: the rating box is
    /// registered after the special gift message and still opens first. A removed popup does not
    /// come up.
    /// </summary>
    [Fact]
    public void Queued_popups_come_by_their_order_and_outlive_a_restart()
    {
        var queue = SceneManager.Instance;
        Assert.False(queue.ShowPopUpWithFlow());
        queue.RegisterPopupFlowShow(Scenes.PopularSongPopup, StackPopUpShowFlow.PopularSongPopup);
        queue.RegisterPopupFlowShow(Scenes.MessagePopup, StackPopUpShowFlow.SpecialGift, new MessagePopupData { title = "later" });
        queue.RegisterPopupFlowShow(Scenes.MessageBoxPopupNew, StackPopUpShowFlow.Rating);
        queue.RegisterPopupFlowShow(Scenes.MessagePopup, StackPopUpShowFlow.Rating, new MessageBoxDataModel { message = "now" });
        queue.RemovePopupFlowShow(Scenes.PopularSongPopup);
        Assert.True(queue.ShowPopUpWithFlow());
        Assert.Equal("MessageBoxPopupNew", ViewFramework.CurrentPopup);
        queue.RegisterPopupFlowShow(Scenes.PopularSongPopup, StackPopUpShowFlow.PopularSongPopup);
        queue.RegisterPopupFlowShow(Scenes.IAPsale, StackPopUpShowFlow.IAPsale);

        // The queue has to survive this in storage. The managers are set up again as in the
        // constructor before the next popup is asked for.
        _world.Restart();
        new Node("Manager").Add<SSSceneManager>();
        SceneManager.Instance.Initialize();
        Assert.True(SceneManager.Instance.ShowPopUpWithFlow());
        Assert.Equal("MessagePopup", ViewFramework.CurrentPopup);
        Assert.False(SceneManager.Instance.ShowPopUpWithFlow());
    }

    /// <summary>
    /// The second request comes while the first is still opening. It must neither be lost nor
    /// overtake, so both popups end up on the stack with TestQ above TestP.
    /// </summary>
    [Fact]
    public void Two_requests_in_one_frame_are_carried_out_one_after_the_other()
    {
        After(() => _stacks.Screen("TestA"));
        After(() =>
        {
            _stacks.PopUp("TestP");
            _stacks.PopUp("TestQ");
        }, 2);
        Assert.Equal(2, _stacks.M_StackPopUp);
        Assert.Equal(["TestP", "TestQ"], Overlays.All.Select(overlay => overlay.Name));
    }

    /// <summary>
    /// The first Escape falls into the opening and is dropped, not saved up: a full second later
    /// there is still no "back". The second one finds the stacks idle and closes the popup through
    /// the base OnKeyBack.
    /// </summary>
    [Fact]
    public void The_back_key_goes_to_the_top_once_nothing_is_opening_or_closing()
    {
        After(() => _stacks.Screen("TestA"));
        _stacks.PopUp("TestP");
        _world.Until(() => _stacks.IsSceneActive("TestP"));
        Assert.DoesNotContain("TestP back", After(() => _world.PressKey("Escape")));
        Assert.Equal(["TestP back", "TestP focus False", "TestP hide", "TestA focus True"], After(() => _world.PressKey("Escape")));
    }

    [Fact]
    public void Close_takes_the_top_popup()
    {
        After(() => _stacks.Screen("TestA"));
        After(() => _stacks.PopUp("TestP"));
        After(() => _stacks.PopUp("TestQ"));
        After(() => _stacks.Close());
        Assert.Equal((true, false), (_stacks.IsSceneActive("TestP"), _stacks.IsSceneActive("TestQ")));
    }

    [Fact]
    public void The_stacks_recover_from_a_failed_background_load_and_from_a_destroyed_scene()
    {
        _world.Expect("Nowhere");
        After(() => _stacks.Screen("TestA"));
        After(() => _stacks.PopUp("TestP"));
        // TestP is cached, so closing it leaves its node alive. Destroying that node from outside
        // must make the next PopUp create a new one and not reach for the dead one.
        var popup = SceneTree.FindNode("TestP")!;
        After(() => _stacks.Close());
        After(popup.Destroy);
        Assert.Contains("TestP create", After(() => _stacks.PopUp("TestP")));
        After(() => _stacks.Close());

        // In the background the failure arrives frames after the request, hence the wait for the
        // log line. Afterwards no busy flag, stack entry or invisible shield may remain, any of
        // which would block the player.
        _stacks.m_IsLoadAsync = true;
        _stacks.PopUp("Nowhere");
        _world.Until(() => _world.Log.Exists(line => line.Contains("'Nowhere' cannot be loaded")));
        _world.Run(1);
        Assert.Equal((false, 0), (_stacks.m_IsBusy, _stacks.M_StackPopUp));
        Assert.Null(Pointer.HitTest(Screen.Size / 2));
    }

    /// <summary>
    /// Two frames in, the fade is still running when the screen change interrupts it. The callback
    /// must neither be lost with the fade nor run a second time.
    /// </summary>
    [Fact]
    public void The_covers_callback_runs_once_even_when_a_screen_change_cuts_its_fade_short()
    {
        var calls = 0;
        SmoothSwichScene.Instance.ShowFunc(() => calls++);
        _world.Step(2);
        After(() => SceneManager.Instance.OpenScene(Scenes.ResultUI));
        Assert.Equal(1, calls);
    }

    /// <summary>
    /// Three failures in turn: a scene that cannot be opened leaves the current one in place, an
    /// unknown popup leaves no stack entry, and a popup whose OnSet throws still counts as open and
    /// can be closed.
    /// </summary>
    [Fact]
    public void A_screen_that_does_not_exist_or_fails_leaves_the_way_free()
    {
        _world.Expect("PopularSongPopup");
        _world.Expect("Nowhere");
        _world.Expect("broken");
        After(() => SceneManager.Instance.OpenScene(Scenes.ResultUI));
        Assert.Empty(After(() => SceneManager.Instance.OpenScene(Scenes.PopularSongPopup)));
        Assert.Equal(Scenes.ResultUI, SceneManager.Instance.CurrentScene);
        After(() => _stacks.Screen("TestA"));
        After(() => _stacks.PopUp("Nowhere"));
        After(() => _stacks.PopUp("TestP", new Broken()));
        Assert.Equal(1, _stacks.M_StackPopUp);
        Assert.Contains("TestP hide", After(() => _stacks.Close()));
    }

    private sealed class Broken
    {
        public override string ToString() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void The_loading_overlay_counts_and_goes_by_itself()
    {
        // A manager of its own, because the one from the constructor is given no loading scene
        // name.
        var stacks = Template.Parse("M", "<Node><SSSceneManager m_LoadingSceneName='Loading'/></Node>").Build().Need<SSSceneManager>();
        var called = 0;
        stacks.ShowLoading(timeOut: 0.5f, callBack: () => called++);
        // Two shows and one hide leave one request open, so the overlay stays, and the first
        // request's timeout does not call back. Only the second hide brings the count to zero.
        stacks.ShowLoading();
        stacks.HideLoading();
        _world.Run(1);
        Assert.Equal((0, true), (called, SceneTree.FindNode("LoadingTop") != null));
        stacks.HideLoading();
        stacks.ShowLoading(timeOut: 0.5f, callBack: () => called++);
        _world.Run(1);
        Assert.Equal((1, null), (called, SceneTree.FindNode("LoadingTop")));
        Assert.False(stacks.GetIsLoadingShield());

        // Three shows of 0.5 seconds each do not end together: the overlay is still there after
        // 1.2 seconds and gone after 2. They add a single callback, which takes the count from 1
        // to 2.
        for (var i = 0; i < 3; i++) stacks.ShowLoading(timeOut: 0.5f, callBack: () => called++);
        _world.Run(1.2);
        Assert.NotNull(SceneTree.FindNode("LoadingTop"));
        _world.Run(0.8);
        Assert.Equal((2, null), (called, SceneTree.FindNode("LoadingTop")));
    }

    /// <summary>
    /// Fires 4000 random requests at the stacks, the views and the scene manager and then checks
    /// that the game can still be used. The fixed seed repeats the same sequence on each run, so a
    /// failure can be reproduced.
    /// </summary>
    [Fact]
    public void Nothing_that_is_asked_for_in_any_order_blocks_the_way()
    {
        _world.Expect("Nowhere");
        var random = new Random(7);
        string[] names = ["TestA", "TestB", "TestX", "TestP", "TestQ", "Nowhere"];
        Action<string>[] requests =
        [
            name => _stacks.Screen(name), name => _stacks.AddScreen(name), name => _stacks.PopUp(name), name => _stacks.PopUpNoShield(name),
            name => _stacks.ClosePopupWithName(name), _ => _stacks.Close(), _ => _stacks.Close(immediate: true),
            _ => _stacks.BackToScreen(),
            _ => _stacks.CloseAllPopupok(), _ => _world.PressKey("Escape"), _ => SceneManager.Instance.CloseScene(),
            _ => ViewFramework.OpenPopup("MessagePopup"), _ => ViewFramework.KeyBack(),
            _ => SceneManager.Instance.OpenScene(Scenes.ResultUI),
            _ => SceneManager.Instance.OpenScene(Scenes.GamePlay),
            _ => SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, playAnm: true),
        ];
        for (var i = 0; i < 4000; i++)
        {
            requests[random.Next(requests.Length)](names[random.Next(names.Length)]);
            // Between 0 and 19 frames: with 0 the next request comes in the same frame, with a few
            // it hits a change that is still under way.
            _world.Step(random.Next(20));
        }

        // Popups that were asked for while they were open wait for their turn, and open when it comes.
        for (var i = 0; i < 2000 && (_stacks.m_IsBusy || _stacks.M_StackPopUp > 0 || ViewFramework.HasPopup); i++)
        {
            ViewFramework.CloseAll();
            _stacks.Close(immediate: true);
            _world.Step(3);
        }

        Assert.Equal((false, 0, false), (_stacks.m_IsBusy, _stacks.M_StackPopUp, Overlays.Any));
        // TestB goes first so that TestA has to be reached by a real change, whatever screen the
        // random part left behind.
        After(() => _stacks.Screen("TestB"), 2);
        After(() => _stacks.Screen("TestA"), 2);
        Assert.True(_stacks.IsSceneActive("TestA"));
        // Nothing invisible lies over the screen.
        Assert.Null(Pointer.HitTest(Screen.Size / 2));
    }
}
