/*
 * Checks the oldest menu: how its pages slide, what the back key does, and how the friends' page
 * deals with sign-in, the fan page, the profile menu and the leaderboard. Every test opens it
 * through OlderMenuSamples.OpenOldest, which also selects this menu for the scene, and settings
 * that a page depends on are made before that. Press waits for a slide to end, while the first
 * test stops in the middle of one on purpose. GetAnimSwich gives the part of a page that slides
 * and GetTabByType the page's own content.
 */
using Starlume.Engine;
using static Starlume.MergeSceneType;

namespace Starlume.Game.Tests.OlderMenus;

public sealed class OldestMenuTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    private static MergeSceneUI Menu => GameDriver.Find<MergeSceneUI>();

    private void Press(string name)
    {
        _game.Tap(name);
        _game.Run(1.6);
    }

    [Fact]
    public void The_rows_of_a_page_follow_one_another_and_the_page_hides_with_the_last()
    {
        OlderMenuSamples.OpenOldest(_game, SONGLIST);
        var (songs, social) = (Menu.GetAnimSwich(SONGLIST)!, Menu.GetAnimSwich(SOCIAL)!);
        // Sorted from the top down, so that the first card belongs to the row that leaves first.
        var cards = songs.Node.AllInChildren<SongItemView>().OrderByDescending(card => card.Node.WorldPosition.Y).Select(card => card.Node)
            .ToArray();
        var place = cards[0].X;
        Menu.OpenObjecScene(SOCIAL);
        // Stops early in the slide: the first row is further to the left than the second, and both
        // have left their place.
        _game.Run(0.15);
        Assert.True(cards[0].X < cards[1].X && cards[1].X < place);
        Assert.True(StateSwichAnimControl.Instance!.ngangRunning && !social.activeInScene);
        // Asked for during the slide, the leaderboard is refused: a second later the friends' page
        // is there and objTmp is not alive.
        Menu.OpenLeaderBoard();
        _game.Run(1);
        Assert.Equal((false, true, false), (songs.Node.Active, social.activeInScene, Menu.objTmp.Alive()));
        Press("SongsButton");
        // Every card is back at its old place, though the rows left one after another.
        Assert.All(songs.Node.AllInChildren<SongItemView>(), card => Assert.Equal(place, card.Node.X, 0.01));
    }

    [Fact]
    public void The_back_key_returns_to_the_first_song_tab_before_it_asks_to_quit()
    {
        OlderMenuSamples.OpenOldest(_game, SONGLIST);
        Press("SongTabs/PREMIUM");
        // A sum of 0 over both prices would be a free song, which has no place among the premium
        // ones.
        Assert.DoesNotContain(SceneTree.FindAll<SongItemView>(), card => card.Model.priceRuby + card.Model.priceCoin == 0);
        _game.Press(Keys.Back);
        Assert.Equal(SongListTabType.SONGS, SongListViewFillter.Instance!._type);
        // The first press changes just the filter; the question about quitting needs a second one.
        Assert.False(Overlays.Any);
        _game.Press(Keys.Back);
        Assert.Equal("MessageBoxPopupNew", ViewFramework.CurrentPopup);
    }

    [Fact]
    public void The_invitation_to_the_fan_page_goes_after_the_visit()
    {
        // The address must be known before the page is built, as it decides which of the two
        // sign-in blocks shows.
        ConfigManager.Instance.configsFrb.FAN_PAGE_URL = "https://fans.test/";
        OlderMenuSamples.OpenOldest(_game, SOCIAL);
        var block = GameDriver.Find<OnoffProfilerForOP3>();
        Assert.Equal((true, false), (block.loginObjWithFanpage.Active, block.loginObj.Active));
        block.LikeFanPage();
        // The visit is also stored as a preference of 1.
        Assert.Equal((false, true, 1),
            (block.loginObjWithFanpage.Active, block.loginObj.Active, Prefs.GetInt(OnoffProfilerForOP3.LIKE_FANPAGE_SL3)));
    }

    [Fact]
    public void The_panel_makes_room_for_the_open_profile_menu()
    {
        ABTestManager.Instance.currThemes = ABSceneThemesAug2.Op4;
        OlderMenuSamples.OpenOldest(_game, SOCIAL);
        var panel = GameDriver.Find<ClipPanel>();
        var folded = panel.Node.ScreenBounds();
        Press("OpenProfile");
        var open = panel.Node.ScreenBounds();
        // The lower edge stays and the upper one comes down by 155 units, turned into screen
        // measure by ClipPanel.Unit.
        Assert.Equal((folded.Min.Y, 155 * ClipPanel.Unit), (open.Min.Y, folded.Max.Y - open.Max.Y), new Near());
        Press("SongsButton");
        Press("SocialButton");
        // The menu is folded again after a visit to another tab, although nobody closed it.
        Assert.Equal((folded.Min.Y, folded.Max.Y), (panel.Node.ScreenBounds().Min.Y, panel.Node.ScreenBounds().Max.Y), new Near());
    }

    [Theory]
    [InlineData(MessageBusType.FacebookLoginFailed)]
    [InlineData(MessageBusType.LoginParseFailed)]
    public void After_a_failed_sign_in_the_player_can_try_again(MessageBusType failure)
    {
        OlderMenuSamples.OpenOldest(_game, SOCIAL);
        var (card, board) = (GameDriver.Find<LogInControllFacebook>(), Menu.GetTabByType(SOCIAL)!.Node.GetInChildren<LeaderBoardHome>()!);
        card.LoginFacebook();
        // The card and the board each start a sign-in, so the one failure has to reset both.
        board.LoginFacebook();
        Assert.Equal((false, true), (card.btnObj.Active, board.isLogingFB));
        MessageBus.Annouce(new Message(failure));
        // The message is given two steps of the host to take effect.
        _game.Host.Step(2);
        Assert.Equal((true, true, false), (card.btnObj.Active, board.login.Active, board.isLogingFB));
    }

    [Fact]
    public void A_player_who_is_shown_the_battles_gets_there_from_the_friends()
    {
        // Set before the menu opens. The visit to the friends then leads on to the battles without
        // another tap, and the flag is cleared on the way.
        SceneManager.Instance.activeOnboardingControll = true;
        OlderMenuSamples.OpenOldest(_game, SONGLIST);
        Press("SocialButton");
        _game.Run(4);
        Assert.Equal((ONLINE, false), (StateSwichAnimControl.curent, SceneManager.Instance.activeOnboardingControll));
    }

    [Fact]
    public void The_friends_board_leads_to_the_leaderboard()
    {
        Ranking.RankingSamples.Befriend(_game, 100, 900);
        OlderMenuSamples.OpenOldest(_game, SOCIAL);
        var board = Menu.GetTabByType(SOCIAL)!.Node.GetInChildren<LeaderBoardHome>()!;
        // Rows that are hidden, themselves or through a parent, are not counted.
        Assert.Equal(3, board.listItem.Count(row => row.Node.ActiveInHierarchy));
        board.OnClickItem();
        _game.Run(1.5);
        Assert.Equal(LEADERBOARD, StateSwichAnimControl.curent);
        _game.Press(Keys.Back);
        _game.Run(1.5);
        Assert.True(GameDriver.CanReach("SongsButton"));
    }

    /// <summary>
    /// Compares two screen measures at once, each with a tolerance of 0.1. The hash is constant
    /// because nearly equal pairs must not differ in it.
    /// </summary>
    private sealed class Near : IEqualityComparer<(float, float)>
    {
        public bool Equals((float, float) a, (float, float) b) => Math.Abs(a.Item1 - b.Item1) < 0.1 && Math.Abs(a.Item2 - b.Item2) < 0.1;
        public int GetHashCode((float, float) pair) => 0;
    }
}
