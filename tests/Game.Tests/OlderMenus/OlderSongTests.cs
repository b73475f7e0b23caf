/*
 * Checks what happens to a song chosen in the older menus: the hand that points to a premium one,
 * the report of its origin, the purchase and the start of the game. The last two tests use the
 * older home, opened through OlderMenuSamples, and the frame around it. Diamonds, preferences and
 * the last song are set before a scene opens, because the screens are expected to show them from
 * the start. One game serves a whole test, so its state carries over from one scene to the next.
 */
using Starlume.Engine;
using Zelltone.Rovevazaz;
using static Starlume.MergeSceneType;

namespace Starlume.Game.Tests.OlderMenus;

public sealed class OlderSongTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    private static PlayerDataService Player => PlayerDataService.Instance;

    /// <summary>
    /// The first song in the configuration that is sold for diamonds; without one, the test that
    /// buys it cannot run.
    /// </summary>
    private static ConfigSongDataItem Premium =>
        ConfigManager.Instance.configSongData!.records.Find(song => SongOffer.Of(song).Access == SongAccess.Diamonds)!;

    [Fact]
    public void A_hand_leads_a_player_with_enough_diamonds_to_a_premium_song()
    {
        Player.AddRuby(100_000, false);
        // At 1 the hint is still due; it goes back to 0 once the song has been chosen.
        Prefs.SetInt("TUTORIAL_BUY_PREMIUM_SONG", 1);
        _game.OpenScene(Scenes.MergeSceneUI_1, SONGLIST);
        _game.Run(1);
        var pointer = GameDriver.Find<ForceTutorialUI>();
        Assert.Equal("315", pointer.lblMessage.Key);
        _game.Run(4);
        Assert.Equal("316", pointer.lblMessage.Key);
        // The hand knows a position and not a song, so the card whose controls lie nearest to that
        // point is taken as the one meant.
        var card = SceneTree.FindAll<SongItemView>().MinBy(
            item => (item.controls.Node.ScreenBounds().Center - pointer.pontForceClick.WorldPosition).Length())!;
        Assert.Equal(SongAccess.Diamonds, SongOffer.Of(card.Model).Access);
        card.OnSongPlay();
        _game.Settle();
        // Choosing the card asks about the purchase, and the hand's own scene closes with it.
        Assert.Equal((0, "BuySongPopup"), (Prefs.GetInt("TUTORIAL_BUY_PREMIUM_SONG"), ViewFramework.CurrentPopup));
        Assert.False(SSSceneManager.Instance!.IsSceneActive(nameof(ForceTutorialUI)));
    }

    [Fact]
    public void A_song_from_the_charts_is_reported_as_such()
    {
        GameConsts.SONGLIST_CHACHE_TAB = SongListTabType.CHART;
        Player.PlaySong(GameDriver.Song(101));
        // The chart tab is remembered, but the song was not started from the song list, so it does
        // not count as one from the charts.
        Assert.False(GlobalService.Instance.isInChartList);
        _game.WaitFor(Scenes.GamePlay);
        _game.OpenScene(Scenes.MergeSceneUI_1, SONGLIST);
        Player.PlaySong(GameDriver.Song(101));
        Assert.True(GlobalService.Instance.isInChartList);
    }

    [Fact]
    public void The_older_home_buys_at_once_and_starts_one_song_a_visit()
    {
        Player.AddRuby(100_000, false);
        Prefs.SetInt(SliderHomeButton.TestKey, 1);
        Player.GetPlayerData().LastSongPlayNewID = (103, "");
        // Another song than the last one played, so that the card shows which of the two it
        // follows: 103 and not 104.
        GlobalService.Instance.CurrentSongPlay = GameDriver.Song(104);
        OlderMenuSamples.OpenHome(_game);
        var home = GameDriver.Find<HomeSceneController>();
        Assert.Equal(103, home.itemLastPlay.Model.id);
        // A text that differs from its key has been translated.
        Assert.True(home.TipsObj.Active && home.lbTips.Text != home.lbTips.Key);
        var rows = home.uiTable.Children.Where(row => row.Active).ToArray();
        var songs = ConfigManager.Instance.configSongData!;
        // One row for each hot and each new song, and one more.
        Assert.Equal(songs.GetAllHotSong().Count + songs.GetAllNewSong().Count + 1, rows.Length);

        var (song, row) = (Premium, rows[0].Need<SongItemView>());
        // The row is given a premium song by hand, so the test does not depend on what the list
        // happens to hold.
        row.Model = song;
        row.OnSongPlay();
        Assert.True(Player.IsSongPurchased(song) && !Overlays.Any);

        var carousel = GameDriver.Find<SliderHomeButton>();
        var first = carousel.currentIndexObj;
        _game.Run(8.8);
        // The carousel has two buttons, so 1 - first is the other one. Exactly one at nearly full
        // alpha means that the fade is over.
        Assert.Equal((1 - first, 1), (carousel.currentIndexObj, carousel.objActive.Count(button => button.Alpha > 0.99f)));

        row.OnSongPlay();
        // The song is paid for, so the row starts it now, and the second request in the same visit
        // must not replace it.
        home.PlaySong(GameDriver.Song(102));
        Assert.Equal(song, GlobalService.Instance.CurrentSongPlay);
        _game.WaitFor(Scenes.GamePlay);
    }

    [Fact]
    public void The_older_frame_leads_to_the_menus_to_a_game_and_to_the_present_home()
    {
        OlderMenuSamples.OpenHome(_game);
        OlderMenuSamples.Call(_game, "Older home: hint at the battles");
        // The hint covers the frame's buttons. Tapping it must take it away, or the tap on the
        // social button further down would fail.
        Assert.False(GameDriver.CanReach("OlderSocialButton"));
        _game.Tap("BattleHint");
        var frame = GameDriver.Find<MainMenuController>();
        frame.SetMenuState(MainMenuState.HideAll);
        Assert.False(GameDriver.CanReach("OlderSocialButton"));
        frame.SetMenuState(MainMenuState.ShowAll);
        _game.Tap("OlderSocialButton");
        _game.WaitFor(Scenes.MergeSceneUI_1);
        // Leaving by a button closes the home, so it is opened anew for each way out.
        OlderMenuSamples.OpenHome(_game);
        _game.Tap("OlderHomeButton");
        _game.WaitFor(Scenes.MergeSceneUI_3);
        OlderMenuSamples.OpenHome(_game);
        // The back key leads to the same scene as the home button.
        _game.Press(Keys.Back);
        _game.WaitFor(Scenes.MergeSceneUI_3);
        OlderMenuSamples.OpenHome(_game);
        GameDriver.Find<MainMenuController>().ChangeToMainGame();
        _game.WaitFor(Scenes.GamePlay);
    }
}
