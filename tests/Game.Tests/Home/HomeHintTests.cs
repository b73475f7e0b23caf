/*
 * Checks when the home shows its hints, how a live event and the banner change its look, and how
 * the older menu moves its pages. SeesHint both reports and dismisses a highlight, so that the
 * next step starts without one. ComeHomeAgain leaves for a song and returns, for settings that the
 * home takes up on arrival. The last two tests drive the older controls directly, without the home
 * around them.
 */
using Starlume.Engine;
using static Starlume.MergeSceneType;
using static Starlume.PosCache;

namespace Starlume.Game.Tests.Home;

/// <summary>The home's hints and decoration, and the older menu's slides and bar.</summary>
public sealed class HomeHintTests : IDisposable
{
    private readonly GameDriver _game = new(prepare: HomePages.ProvideFive);

    public void Dispose() => _game.Dispose();

    /// <summary>
    /// Looked up at each use, because reopening the scene may put another instance in place of the
    /// one found before.
    /// </summary>
    private static MergeSceneUI_3 HomeScreen => GameDriver.Find<MergeSceneUI_3>();

    /// <summary>Returns whether a highlight came, and dismisses it.</summary>
    private bool SeesHint()
    {
        // The hint does not come at once, so the answer is only read after a short wait.
        _game.Run(0.6);
        var isShown = OnboardingManager.Instance.IsShowing;
        if (isShown) OnboardingManager.Instance.Panel_OnClick();
        return isShown;
    }

    private void ComeHomeAgain()
    {
        _game.LoadSong();
        _game.OpenScene(Scenes.MergeSceneUI_3);
    }

    [Fact]
    public void The_headset_tip_needs_a_headset_and_comes_once_a_day_and_three_times()
    {
        // The time is read before the clock is replaced, so every visit counts its days from the
        // same start.
        var now = Clock.UtcNow;
        (int Day, string Output)[] visits = [(0, "USB Audio"), (0, "Headphones"), (0, "Headphones"), (1, "Headphones"), (2, "Headphones"),
            (3, "Headphones")];
        var tips = Array.ConvertAll(visits, visit =>
        {
            Clock.WallClock = () => now.AddDays(visit.Day);
            AudioDevices.CurrentName = () => visit.Output;
            HomeScreen.CheckTutorialForBluetooth(0);
            return SeesHint();
        });
        // USB Audio brings no tip. The headphones bring it on day 0, but not twice that day, then
        // on days 1 and 2. That makes three, so day 3 brings none.
        Assert.Equal([false, true, false, true, true, false], tips);
    }

    [Fact]
    public void Tabs_are_not_introduced_unasked_and_a_click_beside_a_hint_does_what_it_aims_at()
    {
        AbtestController.Instance.listAllAbtestModel.Add(new AbTestModel { abName = nameof(ABName.AB_ONBOARDING) });
        Prefs.SetInt(SurveyController.DoneKey, 1);
        // Two songs with player data make this someone who has played before, who still gets no
        // introduction on coming home.
        foreach (var id in new[] { "101", "103" }) PlayerDataService.Instance.GetPlayerData().SongData[id] = new PlayerSongModel();
        ComeHomeAgain();
        Assert.False(SeesHint());

        // The place of the shop button is taken before the hint covers the screen, since the tap
        // below goes to a point and not to a named node.
        var place = _game.PlaceOf("ShopTab");
        HomeScreen.GetOnboardingByBottomTab(DISCOVERY)!();
        _game.Until(() => OnboardingManager.Instance.IsShowing);
        _game.Host.Tap(place);
        _game.Settle();
        // One tap has to do both: close the hint about discovery and open the shop it landed on.
        Assert.Equal((false, COSMETIC_SHOP), (OnboardingManager.Instance.IsShowing, HomePages.Area.CurrentSceneType));
    }

    [Fact]
    public void A_live_event_brings_its_backdrop_and_colours()
    {
        var plain = HomeScreen.background.Sprite;
        // The two colours are written in different forms, "#204060" and "0xFF0000", and both must
        // be understood.
        var menu =
            new MainMenuFeature { backgroundUrl = "covers/genre_dance", colorHexCode = "#204060", colorButtonOnHexCode = "0xFF0000" };
        PartyListener.Apply(new() { mainMenu = menu }, default);
        ComeHomeAgain();
        _game.WaitForPictures();
        Assert.NotEqual(plain?.Name, HomeScreen.background.Sprite?.Name);
        Assert.Equal(Color.Parse("#204060"), HomeScreen.bottomImg.Color);
        // The event's colour goes to the first button, whose tab is open; the second stays white.
        Assert.Equal([Color.Parse("#FF0000"), Color.White], SceneTree.FindAll<BotBtnItem>().Take(2).Select(item => item.myBtnText.Color));
    }

    [Fact]
    public void The_banner_keeps_its_built_in_picture_until_another_has_arrived()
    {
        var banner = Template.Find("Home/SongBanner").Build<HomeBannerLoader>(HomeScreen.vfxParent);
        // A blank address counts as no picture, so the built-in one stays visible.
        banner.LoadImageUrl(" ");
        Assert.Equal((true, false), (banner.bannerDefaultImg.Node.Active, banner.bannerImg.Node.Active));
        // Loading takes time, so the test waits for the swap. The built-in picture must be hidden
        // and the new one really loaded.
        banner.LoadImageUrl("file://" + BuiltIn.FileOf("covers/genre_dance", typeof(Texture)));
        _game.Until(() => banner.bannerImg.Node.Active);
        Assert.Equal((false, true), (banner.bannerDefaultImg.Node.Active, banner.bannerImg.Sprite.Alive()));
    }

    [Fact]
    public void The_older_menu_slides_its_pages_to_the_columns_of_the_tab()
    {
        var pages = Enumerable.Range(0, 4).Select(_ => new Node("Page").Add<AnimHorizontal>()).ToArray();
        foreach (var page in pages) page.SetTarget(page.Node);
        var tabs = new Node("Tabs").Add<AnimControllerUGUI>();
        tabs.SetAnimSong(pages[0]);
        tabs.SetAnimSocial(pages[1]);
        tabs.SetAnimOnline(pages[2]);
        tabs.SetAnimSearch(pages[3]);
        // At the start the song page is in the middle, the social and online pages wait on the
        // right and the search on the left.
        Assert.Equal([CENTER, RIGHT, RIGHT, LEFT], pages.Select(page => page.posCacheType));
        // The way back to the songs begins after 0.1 seconds, while the search page is still
        // coming in.
        tabs.OnChangeScene(SEARCH);
        _game.Run(0.1);
        tabs.OnChangeScene(SONGLIST);
        _game.Run(0.5);
        // The search page began on the left but is parked on the right after it has been left.
        // Only the page in the middle stays active.
        Assert.Equal([CENTER, RIGHT, RIGHT, RIGHT], pages.Select(page => page.posCacheType));
        Assert.Equal([true, false, false, false], pages.Select(page => page.Node.Active));
    }

    [Fact]
    public void The_notched_bar_marks_the_open_tab_by_its_background()
    {
        var bar = SceneManager.Instance.mainMenu!.MenuBarX!;
        bar.AlwaysActive = true;
        HomeTabSamples.ShowMenuFrame(_game).SetMenuBtn(SOCIAL);
        _game.Settle();
        // With AlwaysActive set, the separate marker is off and the open tab is told apart by its
        // stronger background.
        Assert.False(bar.ActiveBarGo.Enabled);
        Assert.True(bar.SocialBackground.Alpha > bar.SongListBackground.Alpha && bar.SocialBackground.Node.ActiveInHierarchy);
    }
}
