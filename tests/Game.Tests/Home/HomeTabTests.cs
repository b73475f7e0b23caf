/*
 * Checks that the home always ends with one page at rest, however the player moves between its
 * tabs. AssertAtRest is the shared measure: one page, its rows centred, and one button marked, all
 * agreeing on the tab. The tests reach a tab by tap, message, back key, navigation or direct
 * assignment, wait for the slide to end and then apply it. Two of them also stop in the middle of
 * a slide, where the rows are spread out or the tab is about to vanish.
 */
using Starlume.Engine;
using static Starlume.Game.Tests.Home.HomePages;
using static Starlume.MergeSceneType;

namespace Starlume.Game.Tests.Home;

public sealed class HomeTabTests : IDisposable
{
    private readonly GameDriver _game = new(prepare: ProvideSeven);

    public void Dispose() => _game.Dispose();

    private static void Send(MessageBusType type, object? data = null) => MessageBus.Annouce(new Message(type, data));

    /// <summary>
    /// Zero means centred, a positive value lies to the right and a negative one to the left.
    /// </summary>
    private static float OffCentre(Node row) => row.ScreenBounds().Center.X - Screen.Width / 2;

    /// <summary>One page is shown, with every row in place, and only its button is marked.</summary>
    private static void AssertAtRest(MergeSceneType tab)
    {
        // The open tab is kept both by the page area and by the configuration, and the two must
        // not drift apart.
        Assert.Equal((tab, tab), (Area.CurrentSceneType, ConfigManager.Instance.CurrentSceneType));
        var page = Assert.Single(Area.Node.AllInChildren<ObjectScenePrefab>());
        Assert.Equal((tab, false), (page.mySceneType, page.myAnimHorizontal.IsSliding));
        // Song cards sit deeper than the direct children of the page, so they are gathered
        // separately.
        var cards = page.Node.AllInChildren<SongCardUGUI>().Select(card => card.Node);
        Node[] rows = [.. page.Node.Children.Where(row => row.Active), .. cards];
        Assert.All(rows, row => Assert.Equal(0, OffCentre(row), 0.01));
        var button = Assert.Single(SceneTree.FindAll<BotBtnItem>(), item => item.IsCurrent);
        Assert.Equal(tab, button.mySceneType);
        Assert.Equal(OffCentre(button.Node), OffCentre(button.ActiveBar!.Node), 1.0);
    }

    [Fact]
    public void Rows_slide_one_after_another_and_the_page_hides_with_the_last()
    {
        _game.Tap("ProfileTab");
        _game.Run(0.5);
        var (profile, ranks) = (SlideOf(PROFILE), SlideOf(LEADERBOARD));
        Area.CurrentSceneType = LEADERBOARD;
        _game.Run(0.1);
        // Rows leave in turn: after 0.1 seconds the first is ahead of the third, while the ninth
        // has not moved yet.
        Assert.True(OffCentre(profile.Node.Children[0]) > OffCentre(profile.Node.Children[2]));
        Assert.True(OffCentre(profile.Node.Children[2]) > 0);
        Assert.Equal(0, OffCentre(profile.Node.Children[8]));
        // The first jump passed over this page; it still comes from the side that its button is on.
        Assert.Equal(-Screen.Width, OffCentre(ranks.Node.Children[8]));
        _game.Run(0.3);
        // After 0.4 seconds the old page is still active because its last row is on the way. At
        // 0.55 the change is complete.
        Assert.True(profile.Node.Active && !ranks.activeInScene);
        _game.Run(0.15);
        AssertAtRest(LEADERBOARD);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void Tabs_the_back_key_and_popups_in_any_order_leave_one_page_at_rest(int seed)
    {
        // A fixed seed repeats the same moves, so a failure can be run again.
        var random = new Random(seed);
        // The button positions are taken once at rest. Taps go to these points even while a popup
        // covers them or a slide is running, as a player's would.
        var buttons = Five.Select(tab => _game.PlaceOf(tab.Button)).ToArray();
        var tabs = Enum.GetValues<MergeSceneType>().Except([QUEST]).ToArray();
        // The tap on a tab is listed twice to double its share, two draws in ten.
        Action[] moves =
        [
            () => _game.Host.Tap(buttons[random.Next(buttons.Length)]),
            () => _game.Host.Tap(buttons[random.Next(buttons.Length)]),
            () => Send(MessageBusType.SetSceneType, tabs[random.Next(tabs.Length)]),
            () => _game.Host.PressKey(Keys.Back),
            () => SceneManager.Instance.OpenPopup(Scenes.MessagePopup, new MessagePopupData { type = MessagePopupType.Ok }),
            () => Send(MessageBusType.ShowBattleRankingTut, random.Next(4) == 0),
            () => Send(MessageBusType.SetMainMenuState, random.Next(2) == 0 ? MainMenuState.ShowTopBar : MainMenuState.ShowAll),
            () => Area.Navigate(new() { mergeScene = tabs[random.Next(tabs.Length)], paths = [] }),
            () => Send(MessageBusType.JumpToDiscovery),
            () => _game.Host.Wheel(Screen.Size / 2, random.Next(-9, 9)),
        ];
        for (var round = 0; round < 8; round++)
        {
            for (var move = 0; move < 20; move++)
            {
                moves[random.Next(moves.Length)]();
                // The first factor is 0 half of the time, so many moves follow each other without
                // a step between them; otherwise up to 11 steps pass.
                _game.Host.Step(random.Next(2) * random.Next(12));
            }

            Send(MessageBusType.SetMainMenuState, MainMenuState.ShowAll);
            _game.Run(0.8);
            // The back key is pressed only while something is open, because on a bare page it
            // would change the tab or ask to quit. The limit of 20 keeps a popup that will not
            // close from hanging the test.
            for (var i = 0; i < 20 && Overlays.Any; i++) _game.Press(Keys.Back);
            _game.Settle();
            AssertAtRest(Area.CurrentSceneType);
            Assert.True(GameDriver.CanReach("Settings") && GameDriver.CanReach("HomeTab"));
        }
    }

    [Fact]
    public void The_back_key_leads_home_and_there_asks_to_quit()
    {
        var log = EventLog.Listen();
        _game.Tap("BattleTab");
        Assert.Equal("battle_mode", log.Last("bottom_click")["placement"]);
        // Away from the home tab the first press only leads back there. The question about
        // quitting comes with the second.
        _game.Press(Keys.Back);
        _game.Run(0.5);
        AssertAtRest(HOME);
        Assert.False(Overlays.Any);
        _game.Press(Keys.Back);
        Assert.Equal("MessageBoxPopupNew", ViewFramework.CurrentPopup);
    }

    [Theory]
    [InlineData(PROFILE, PROFILE)]
    [InlineData(SOCIAL, HOME)]
    public void The_home_reopens_the_last_tab_if_it_has_that_page(MergeSceneType stored, MergeSceneType shown)
    {
        _game.LoadSong();
        // The tab is stored while a song is loaded, so the home meets it on being built. SOCIAL
        // has no page here and falls back to HOME.
        ConfigManager.Instance.CurrentSceneType = stored;
        _game.OpenScene(Scenes.MergeSceneUI_3);
        _game.Run(0.5);
        AssertAtRest(shown);
    }

    /// <summary>
    /// ONLINE leads to the battle page and SEARCH to discovery. An unknown or incomplete path
    /// reports failure but still opens the tab, as PROFILE with "SOMEWHERE" shows. An empty path
    /// leaves no parts and succeeds.
    /// </summary>
    [Theory]
    [InlineData(ONLINE, "", true, BATTLE_MODE)]
    [InlineData(PROFILE, "SOMEWHERE", false, PROFILE)]
    [InlineData(HOME, "SONG_LIST/hard", true, HOME)]
    [InlineData(SEARCH, "ALBUM", false, DISCOVERY)]
    public void A_navigation_ends_in_exactly_one_answer(MergeSceneType target, string path, bool succeeds, MergeSceneType shown)
    {
        _game.Tap("DiscoverTab");
        // Collecting the answers in a list exposes a navigation that reports twice or not at all,
        // which a single flag would hide.
        var answers = new List<bool>();
        Area.Navigate(new()
        {
            mergeScene = target,
            paths = path.Split('/', StringSplitOptions.RemoveEmptyEntries),
            onSuccess = () => answers.Add(true),
            onFail = () => answers.Add(false),
        });
        _game.Run(1);
        Assert.Equal([succeeds], answers);
        AssertAtRest(shown);
    }

    [Fact]
    public void Kid_mode_takes_away_battles_quests_and_the_shop_even_in_a_slide()
    {
        OfferAll(_game);
        // The slide to the shop has only begun when kid mode removes that tab, so the home must
        // drop it and settle on HOME.
        Area.CurrentSceneType = COSMETIC_SHOP;
        _game.Run(0.1);
        SetKidMode(true);
        Assert.Equal([HOME, LEADERBOARD, PROFILE, DISCOVERY], SceneTree.FindAll<BotBtnItem>().Select(item => item.mySceneType));
        AssertAtRest(HOME);
        SetKidMode(false);
        // The removed buttons return, but the home stays where it is and does not go back to the
        // shop.
        Assert.Equal(7, SceneTree.FindAll<BotBtnItem>().Count);
        AssertAtRest(HOME);
    }

    [Fact]
    public void The_offer_hides_on_the_ranking_and_yields_to_the_members_badge()
    {
        ConfigManager.Instance.configsFrb!.enableIAP = true;
        var bar = GameDriver.Find<TopBarController>();
        bar.RefreshIcon();
        Assert.Equal((true, false), (bar.objUnlockAll.Active, bar.objVipPass.Active));
        _game.Tap("RanksTab");
        // The membership begins while the ranking is open, which hides both icons. The badge
        // appears only on leaving, and then in place of the offer.
        PlayerDataService.Instance.GetPlayerData().ActiveVipPassByDay(1);
        bar.RefreshIcon();
        Assert.Equal((false, false), (bar.objUnlockAll.Active, bar.objVipPass.Active));
        _game.Tap("HomeTab");
        Assert.Equal((false, true), (bar.objUnlockAll.Active, bar.objVipPass.Active));
    }

    [Fact]
    public void The_first_visit_to_the_quests_clears_their_dot()
    {
        OfferAll(_game);
        var home = GameDriver.Find<MergeSceneUI_3>();
        home.CheckRedDotMission();
        Assert.True(home.missionRedDot.Active);
        ABTestManager.Instance.ABTestWordHunt.enabled = false;
        _game.Tap("QuestTab");
        Assert.False(home.missionRedDot.Active);
    }

    [Fact]
    public void The_magnifier_leads_to_discovery_whose_button_then_opens_the_search()
    {
        var searches = 0;
        MessageBus.Instance.Subscribe(MessageBusType.OnDiscoverySearch, _ => searches++);
        // The search button exists only on the discovery page. The magnifier leads there without
        // starting a search itself.
        Assert.False(GameDriver.CanReach("TabSearch"));
        _game.Tap("FindSongs");
        _game.Run(0.5);
        AssertAtRest(DISCOVERY);
        _game.Tap("TabSearch");
        _game.Tap("HomeTab");
        _game.Tap("DiscoverTab");
        // Returning to discovery through its tab must not search again, so the count stays at one.
        Assert.Equal(1, searches);
    }

    [Fact]
    public void The_ranking_is_marked_until_it_has_been_seen()
    {
        // The dot is looked up before the tap, so the same object is checked on both sides of the
        // visit.
        var dot = GameDriver.Find("RanksTab").Need<BotBtnItem>().redDotObj;
        Assert.True(dot.Active);
        _game.Tap("RanksTab");
        Assert.False(dot.Active);
    }

    private void SetKidMode(bool isOn)
    {
        // The test group, the subscription and the preference are all in place before the message
        // goes out, because the home rebuilds its tabs on receiving it. Only the preference
        // differs between on and off.
        AbtestController.Instance.listAllAbtestModel.Add(new AbTestModel { abName = nameof(ABName.AB_KID_MODE) });
        PlayerDataService.Instance.SetVipSubcription((int)StorePackage.VIP_subscription_kidmode);
        Prefs.SetInt("PREF_KID_MODE", isOn ? 1 : 0);
        Send(MessageBusType.SwitchGameMode);
        _game.Run(1);
    }
}
