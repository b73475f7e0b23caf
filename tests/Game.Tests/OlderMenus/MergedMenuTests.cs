/*
 * Drives the merged menu through its buttons, the back key and direct calls, and checks which tab,
 * overlay or page is left at the end. Open brings up the scene with a page as its data, and Press
 * taps a button and waits for the slide. Tabs are read from currenTab, while overlays are children
 * of the menu's root and show in StateSwichAnimControl.curent. Most steps need the slide before
 * them to be over, except where a request during a slide is itself the case.
 */
using Starlume.Engine;
using static Starlume.MergeSceneType;

namespace Starlume.Game.Tests.OlderMenus;

/// <summary>The menu that older screens lead to.</summary>
public sealed class MergedMenuTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    private static MergeSceneUGUI Menu => GameDriver.Find<MergeSceneUGUI>();

    /// <summary>
    /// The data names the page to open; with null the menu goes back to the tab it was left on.
    /// </summary>
    private void Open(object? data)
    {
        _game.OpenScene(Scenes.MergeSceneUI_1, data);
        _game.Run(1);
    }

    private void Press(string name)
    {
        _game.Tap(name);
        // The wait lets the slide end, so that the next tap finds a button that can be reached.
        _game.Run(1.3);
    }

    [Fact]
    public void The_bars_buttons_and_the_back_key_change_the_tab()
    {
        var log = EventLog.Listen();
        Open(SONGLIST);
        Press("SocialButton");
        Assert.Equal((SOCIAL, "social"), (Menu.currenTab, log.Last("bottom_click")["placement"]));
        Assert.True(GameDriver.CanReach("OpenSettings") && !GameDriver.CanReach("SongTabs/SONGS"));
        Press("OnlineButton");
        Press("SongsButton");
        Press("OpenSearch");
        Assert.True(GameDriver.CanReach("SongsButton") && Menu.currenTab == SEARCH);
        // From the search, the back key returns to the songs and keeps the search as the tab
        // before.
        _game.Press(Keys.Back);
        _game.Run(0.6);
        Assert.Equal((SONGLIST, SEARCH), (Menu.currenTab, Menu.beforeTab));
        // On the song list the back key asks whether to quit. The next press closes that question,
        // which would otherwise cover the home button.
        _game.Press(Keys.Back);
        Assert.Equal("MessageBoxPopupNew", ViewFramework.CurrentPopup);
        _game.Press(Keys.Back);
        Press("CurrentHome");
        Assert.True(GameDriver.IsAtHome);
    }

    [Theory]
    [InlineData(SETTING, "Menu music")]
    [InlineData(LEADERBOARD, "Sign in")]
    [InlineData(CHALLENGE, "Beginner")]
    public void Opened_for_an_overlay_it_has_a_page_below_it(MergeSceneType overlay, string text)
    {
        Open(overlay);
        Assert.Contains(Menu.root.AllInChildren<UiText>(), label => label.Text == text);
        Assert.False(GameDriver.CanReach("SocialButton"));
        Press("Overlays/Back");
        // Whichever overlay was opened, the friends' page lies below it and the root has no
        // children left.
        Assert.Equal((SOCIAL, 0), (Menu.currenTab, Menu.root.Children.Count));
        Assert.True(GameDriver.CanReach("OpenSettings") && GameDriver.CanReach("SocialButton"));
    }

    [Fact]
    public void From_the_challenges_the_battles_lead_back_to_new_challenges()
    {
        Open(SOCIAL);
        Press("OpenChallenges");
        var first = GameDriver.Find<ChallengeListView>();
        Menu.OpenOnlineMenu();
        _game.Run(1.3);
        // The battles take the place of the challenge list: the old view is gone and one child
        // remains.
        Assert.True(!first.Alive() && Menu.root.Children.Count == 1);
        _game.Press(Keys.Back);
        _game.Run(1.3);
        // Going back builds another list, since the first one no longer exists.
        Assert.NotNull(GameDriver.Find<ChallengeListView>());
        _game.Press(Keys.Back);
        _game.Run(1.3);
        Assert.True(GameDriver.CanReach("OpenChallenges"));
    }

    [Fact]
    public void Settings_open_only_over_the_friends_and_a_refused_request_changes_nothing()
    {
        Open(SONGLIST);
        Menu.OpenSettingTab();
        _game.Run(1);
        // A refused request must leave neither waitAnim set nor objTmp alive.
        Assert.True(GameDriver.CanReach("CurrentHome") && !Menu.waitAnim && !Menu.objTmp.Alive());
        Menu.OpenLeaderBoard();
        Menu.OpenChallenge();
        // Three requests come without a frame between them, and the first wins: one overlay, the
        // leaderboard, over a tab that is still the song list.
        Menu.OpenObjecScene(SOCIAL);
        _game.Run(1.3);
        Assert.Equal((SONGLIST, LEADERBOARD, 1), (Menu.currenTab, StateSwichAnimControl.curent, Menu.root.Children.Count));
        // The second request comes during the first one's slide.
        Menu.LeaderBoardBack();
        Menu.LeaderBoardBack();
        _game.Run(1.3);
        Assert.True(GameDriver.CanReach("OpenSearch"));
    }

    [Fact]
    public void A_game_from_the_menu_returns_to_its_tab()
    {
        Open(SONGLIST);
        Press("SocialButton");
        _game.Tap("LastPlayed/Play");
        _game.Until(() => SceneTree.Find<GamePlaySceneController>() is { canvasGroup.Node.Active: false }, 60);
        Open(null);
        Assert.Equal(SOCIAL, Menu.currenTab);
        // The message changes the tab of a menu that is already open, without loading the scene
        // again.
        MessageBus.Annouce(new Message(MessageBusType.JumpToDiscovery));
        _game.Run(1);
        Assert.Equal(SONGLIST, Menu.currenTab);
    }

    [Fact]
    public void Battles_opened_at_once_leave_the_page_below_in_place()
    {
        Open(SONGLIST);
        var page = Menu.GetAnimSwich(SONGLIST)!.Node;
        // The place is noted before the battles open, as a page left shifted would still exist but
        // stand elsewhere.
        var place = page.Y;
        Menu.OpenOnlineMenuForce();
        _game.Run(0.5);
        Assert.Equal(ONLINE, StateSwichAnimControl.curent);
        _game.Press(Keys.Back);
        _game.Run(1.3);
        Assert.Equal((place, true), (page.Y, GameDriver.CanReach("OpenSearch")));
    }
}
