/*
 * Drives the game through the places that lead to a paywall, such as a locked song, the home, a
 * lost round or a received playlist, and checks what becomes of whatever was waiting behind it. A
 * test puts its starting state into game-wide objects (Prefs, PlayerDataService, configuration),
 * taps nodes by name through the GameDriver, and then reads the same objects back. Game time
 * passes through calls such as Run, Until and WaitFor, so a step that needs an animation or a
 * delay has to be preceded by one. The page-turning helper comes from PaywallSamples through the
 * static using.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using Starlume.Game.Tests.Playlists;
using Zelltone.Playlist.UI;
using static Starlume.Game.Tests.Shop.PaywallSamples;

namespace Starlume.Game.Tests.Shop;

/// <summary>The paywall from the places that open it, with the shipped configuration: what waited goes on, bought or not.</summary>
public sealed class PaywallOpenerTests : IDisposable
{
    /// <summary>
    /// xUnit builds a new instance of the class for each case, so every case starts with its own
    /// driver and ends by disposing it.
    /// </summary>
    private readonly GameDriver _game = new(framesPerSecond: 20, prepare: _ => LocalServices.Connect());

    private static PlayerDataService Player => PlayerDataService.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_members_song_leads_to_the_membership_offer_and_the_purchase_opens_it_and_brings_the_diamonds()
    {
        // With no claim on record the daily diamonds are due, which is what puts the Claim button
        // there after the purchase.
        Prefs.Delete(VipDailyDiamonds.ClaimKey);
        var card = GameDriver.Find<SongCardUGUI>();
        card.Model = GameDriver.Song(122);
        card.OnSongPlay();
        Assert.Equal(("VipSubPopup5", "menu"), (ViewFramework.CurrentScreen, VipSubPopup5.fromSceneName));
        _game.Tap("Buy");
        _game.Tap("Explore");
        _game.Tap("Claim");
        Assert.Equal((true, 150), (SongOffer.Of(GameDriver.Song(122)).IsOpen, Player.GetRuby()));
    }

    [Fact]
    public void The_crown_of_a_member_without_a_plan_shows_the_benefits_and_asks_for_no_membership()
    {
        Player.SetVipPass(1);
        _game.Tap("VipBadge");
        Assert.Equal((true, false), (GameDriver.CanReach("Tour/Next"), GameDriver.CanReach("Buy")));
    }

    /// <summary>
    /// Runs the wait twice. First the message after a purchase covers the home, then a shop popup
    /// that was open while the home scene loaded. The membership bought in the first half entitles
    /// the player to the second gift.
    /// </summary>
    [Fact]
    public void A_members_diamonds_wait_until_nothing_lies_over_the_home()
    {
        Prefs.Delete(VipDailyDiamonds.ClaimKey);
        _game.Open(Scenes.ShopPopup);
        _game.Tap("Week/Buy");
        _game.WaitFor(Scenes.MessageInviteFriends);
        // Two presses clear what the purchase left over the home; the Claim button is expected
        // only after that.
        _game.Press(Keys.Back);
        _game.Press(Keys.Back);
        _game.Tap("Claim");
        Assert.Equal(150, Player.GetRuby());

        // Deleting the claim again makes a second gift due without moving the clock, so the total
        // goes from 150 to 300.
        Prefs.Delete(VipDailyDiamonds.ClaimKey);
        _game.LoadSong();
        _game.Open(Scenes.ShopPopup);
        _game.OpenScene(Scenes.MergeSceneUI_3);
        // Two seconds on the home are time enough for the gift to appear if it ignored the popup;
        // the shop must still be on top.
        _game.Run(2);
        Assert.Equal(nameof(Scenes.ShopPopup), Overlays.Top?.Node.Name);
        _game.Press(Keys.Back);
        _game.Tap("Claim");
        Assert.Equal(300, Player.GetRuby());
    }

    [Fact]
    public void A_banner_follows_when_the_offer_for_a_members_album_was_declined()
    {
        // Offers that nobody asked for have to be switched on here, or the banner at the end could
        // not follow.
        UnaskedOffers.IsOn = true;
        ConfigManager.Instance.configsFrb!.vipBarConfig.homeInterval = 0;
        VIPAlbumPromotePopup.PromoteData.For("6").OnDiscover!();
        _game.Until(() => GameDriver.CanReach("BuyWithVip"));
        _game.Tap("BuyWithVip");
        Assert.Equal("album_tabalbum_6", VipSubcriptionPopUp.currentPlacement);
        _game.Tap("Close");
        Assert.True(SceneTree.Find<VipBarPopup>().Alive());
    }

    [Fact]
    public void A_lost_game_waits_for_the_offer_and_goes_on_after_a_purchase()
    {
        Player.isTutorialDone = true;
        GlobalService.Instance.songStartEachSession = 4;
        var core = _game.PlaySong();
        // Nobody plays the lanes, so the round is lost by itself; the wait for the continue popup
        // is capped at 30.
        _game.Until(() => ContinuePopUpAB_Apr1.isActivePopup, 30);
        _game.Tap("Vip");
        // Six seconds under the offer show that the continue popup does not run out meanwhile:
        // after Back it is still active and no other popup is left.
        _game.Run(6);
        _game.Press(Keys.Back);
        Assert.Equal((true, false), (ContinuePopUpAB_Apr1.isActivePopup, ViewFramework.HasPopup));
        _game.Tap("Vip");
        _game.Tap("KidModeInfo");
        _game.Tap("Buy");
        // Going on means all three at once: the round is no longer ended, the continue popup is
        // gone and nothing lies over the game.
        _game.Until(() => !core.isEnded && !ContinuePopUpAB_Apr1.isActivePopup && !Overlays.Any);
        Assert.True(Player.GetVipPass());
    }

    [Fact]
    public void No_key_starts_the_song_under_the_offer_and_a_purchase_starts_it_at_the_checkpoint()
    {
        // The same value with which SwitchTourOff disables the tour; it has to be set before the
        // song loads.
        AbtestController.Instance.GetModelAb(ABName.AB_REWARD_ADS_CHECKPOINT)!.focusOp = -1;
        var core = ExtrasSamples.LoadWithBoosters(_game).coreGamePlay;
        GameDriver.Find<TileStart>().CheckShowVIPPopup();
        _game.Run(0.5);
        // Every lane key is pressed while the offer is open. One Back then closes the offer, and
        // the song must still not be playing.
        foreach (var key in LaneKeys.Chosen) _game.Host.PressKey(key);
        _game.Press(Keys.Back);
        Assert.Equal((false, false), (core.isPlaying, Overlays.Any));

        // With the offer closed, a lane key brings it up again instead of starting the song.
        // Declining leaves things as they were, so the second K can repeat the step for the
        // purchase.
        _game.Host.PressKey("K");
        _game.Tap("VipSubPopup5/Close");
        Assert.False(core.isPlaying);
        _game.Host.PressKey("K");
        _game.Tap("VipSubPopup5/Buy");
        Assert.Equal((1, false), (core.currentLoop, Overlays.Any));
    }

    /// <summary>
    /// The steps are button names separated by spaces and tapped in order. In the list of plans the
    /// first tap on Year selects it and the second buys it.
    /// </summary>
    [Theory]
    [InlineData("Close", false)]
    [InlineData("AllPlans Year Year Explore", true)]
    [InlineData("KidModeInfo Buy", true)]
    public void A_received_playlist_is_saved_by_the_purchase_and_dropped_without_one(string steps, bool isSaved)
    {
        PlaylistSamples.SkipHints();
        SavePlaylistViewController.Create(new Playlist { Name = "From Ada", SongIds = ["song-101"], OriginalId = "ada" }, null);
        _game.Until(() => GameDriver.CanReach("SavePlaylistViewController/ItemSong4"));
        _game.Tap(GameDriver.Find<SavePlaylistViewController>().buttonSave);
        foreach (var step in steps.Split()) _game.Tap(step);
        _game.Run(0.5);
        Assert.Equal(isSaved ? 1 : 0, PlaylistManager.Instance.Playlists.Count(static playlist => playlist.Name == "From Ada"));
        // After a purchase the saved playlist's own view is on top of the stack; without one it is
        // not. In both cases the saving view must be gone.
        Assert.Equal(isSaved, StackViewController.Instance?.Peek() is PlaylistViewController);
        Assert.False(StackViewController.Instance?.Peek() is SavePlaylistViewController || ViewFramework.HasPopup);
    }

    [Theory]
    [InlineData("playlist", "discover_tab")]
    [InlineData("download", "download")]
    [InlineData("check_point", "play")]
    public void From_the_settings_a_member_is_led_to_each_feature_on_the_bare_home(string page, string highlight)
    {
        Player.SetVipSubcription((int)StorePackage.VIP_subscription_1year);
        // The tour's features need something to work on: a scored song makes the checkpoint page
        // usable, and a song marked as not downloaded gives the download page a target.
        Player.GetPlayerData().UpdateSongDataScore(101, 0, 3, 500, false, "101");
        var missing = GameDriver.Song(122);
        missing.urlAudioFile = "http://songs.example/missing.ogg";
        PreDownloadSongManager.Instance.UpdateSongState(missing, PreDownloadState.EMPTY);
        _game.Tap("Settings");
        var settings = GameDriver.Find<SettingSceneMerge>();
        Assert.Equal("Your VIP benefits", settings.vipLabel.Text);
        settings.OnVipClicked();
        _game.Run(0.5);
        TurnTourTo(_game, page);
        // Listening starts just before the tap, so the event found belongs to the feature's hint.
        // Its name can differ from the page's: playlist leads to discover_tab.
        var log = EventLog.Listen();
        _game.Tap(page + "/TryNow");
        _game.Until(() => log.Events.Any(logged => logged.Name == "tutorial_popup_shown"));
        Assert.Equal(highlight, log.Last("tutorial_popup_shown")["feature"]);
        Assert.False(ViewFramework.HasPopup);
    }
}
