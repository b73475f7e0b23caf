/*
 * Covers song packs from the trial to the purchase, with money or diamonds, and what owning a pack
 * does afterwards. Each test gets its own game and event log from the fields. StartTrial opens a
 * pack's trial up to the uncovered board, and the caller then has to tap the start tile before the
 * song runs. Where diamonds matter, the balance is first set to an exact sum, so that the
 * remainder shows how often a pack was charged.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Gameplay;
using static Starlume.Game.Tests.Shop.PassSamples;

namespace Starlume.Game.Tests.Shop;

public sealed class PackTests : IDisposable
{
    private readonly GameDriver _game = new(30);
    private readonly EventLog _log = EventLog.Listen();

    private static PlayerDataService Player => PlayerDataService.Instance;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Every_pack_for_sale_can_be_tried_with_a_locked_song_that_leads_back_to_it()
    {
        var table = ConfigManager.Instance.configSongPack!;
        Assert.All(table.records, pack =>
        {
            // A trial plays the pack's first song, and the way back goes from that song's id to a
            // pack. If the first song were also found under another pack, the ids would differ and
            // the check would fail.
            var song = pack.GetSongChildByIndex(0)!;
            Assert.Equal((pack.id, false), (table.GetPackContanSongId(song.GetCorrectSongId())!.id, SongOffer.Of(song).IsOpen));
        });
    }

    [Fact]
    public void A_trial_ends_at_its_time_and_the_pack_bought_there_is_the_players()
    {
        // Shortens the trial before it starts, so that the song is cut off after 4 seconds.
        Pack(1).trialTime = 4;
        StartTrial(_game, 1);
        // TapStartTile is tried again until it reports success.
        _game.Until(_game.TapStartTile);
        var core = GamePlayCore.Instance;
        List<float> times = [];
        core.OnTileHit_Completed += tile => times.Add(tile.noteData.timeAppear);
        new ScriptedPlayer(_game.Host, core).PlayUntil(() => core.isEnded);
        // Hits on both sides of the 4 seconds show that the trial ran up to its limit and was not
        // lost earlier.
        Assert.True(times[0] < 4 && times[^1] >= 4);

        _game.Until(() => Overlays.Any);
        // Host.Tap presses the spot at the moment the offer appears, when a player may still be
        // hitting tiles. One second later the same button does sell the pack.
        _game.Host.Tap(GameDriver.Find("BuyForMoney").ScreenBounds().Center);
        Assert.False(Player.IsBoughtPack(1), "A tap that was meant for a tile buys nothing.");
        _game.Run(1);
        Assert.Contains(GameDriver.Find("Trial").AllInChildren<UiText>(), text => text.Key == "store.no_charge");
        _game.Tap("BuyForMoney");
        _game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.True(Player.IsBoughtPack(1) && SongOffer.Of(GameDriver.Song(110)).IsOpen);
        Assert.Single(_log.Names, "album_purchased");
    }

    [Fact]
    public void A_lost_trial_offers_the_pack_for_diamonds_and_takes_them_once()
    {
        // Adds the difference to the present balance, so the player holds exactly 39 whatever the
        // game started with. Pack 5 costs 40.
        Player.AddRuby(39 - Player.GetRuby(), false);
        StartTrial(_game, 5);
        _game.Until(_game.TapStartTile);
        // Nobody taps after the start tile, so the trial is lost by a miss.
        _game.Until(() => Overlays.Any, 20, "The offer");
        _game.Run(1);
        _game.Tap("BuyForDiamonds");
        Assert.Equal((false, 39), (Player.IsBoughtPack(5), Player.GetRuby()));
        ViewFramework.CloseAll();

        Player.AddRuby(61, false);
        var trial = GameDriver.Find<TrialThemesCtrl>();
        // The pack is bought twice in a row, but 39 + 61 = 100 falls to 60 and not to 20, so the
        // second call takes nothing.
        trial.BuyPack();
        trial.BuyPack();
        _game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.Equal((true, 60, false), (Player.IsBoughtPack(5), Player.GetRuby(), Overlays.Any));
    }

    [Fact]
    public void A_pack_that_the_shop_sells_meanwhile_is_offered_no_more()
    {
        Player.AddRuby(-Player.GetRuby(), false);
        var card = Stack(_game, "Shop/PromoteAlbumItem")[0].Need<PromoteAlbumItem>();
        card.Init(Pack(4));
        // Seventy diamonds pay for pack 4 at 30 and leave exactly the 40 that pack 5 costs later
        // on, which is why the balance ends at 0.
        Player.AddRuby(70, false);
        Assert.True(PackPurchase.BuyWithDiamonds(Pack(4)));
        _game.Run(0.1);
        // The card was set up before the purchase and is not set up again, so it has to notice by
        // itself that the pack is now owned.
        Assert.True(card.owned.Active);
        card.Node.Root.IfAlive()?.Destroy();

        StartTrial(_game, 5);
        _game.Until(_game.TapStartTile);
        _game.Until(() => Overlays.Any, 20, "The offer");
        // The shop opens over the trial's offer. Buying the same pack there must close the offer
        // and lead back to the home, just as a purchase in the offer does.
        SceneManager.Instance.OpenPopup(Scenes.ShopPopup, ShopItemType.Diamond);
        _game.Settle();
        GameDriver.Find<ShopPopup>().showTabItems();
        _game.Settle();
        _game.Tap("BuyWithDiamonds");
        _game.WaitFor(Scenes.MergeSceneUI_3);
        _game.Settle();
        Assert.Equal((true, 0, false), (Player.IsBoughtPack(5), Player.GetRuby(), Overlays.Any));
    }

    [Fact]
    public void Escape_asks_before_it_ends_a_trial_and_leaves_its_offer_at_once()
    {
        StartTrial(_game, 1);
        _game.Until(_game.TapStartTile);
        // During play, Back opens a question and leaves the game scene in place; the answer "no"
        // continues the trial. On the offer, a single Back is enough to leave.
        _game.Press(Keys.Back);
        Assert.True(Overlays.Any && GameDriver.IsOpen(Scenes.GamePlay));
        _game.Tap("no");
        GameDriver.Find<TrialThemesCtrl>().OnLose();
        _game.Until(() => Overlays.Any, what: "The offer");
        _game.Run(1);
        _game.Press(Keys.Back);
        _game.WaitFor(Scenes.MergeSceneUI_3);
    }

    [Fact]
    public void Songs_that_join_a_pack_later_belong_to_its_owner()
    {
        Assert.True(Player.BuySongPackByET(Pack(1)));
        Player.ForceSave(true);
        // Taking song 110 out of the bought songs while the pack stays owned imitates a song that
        // joined the pack after the sale.
        Player.GetPlayerData().song_buy.Remove("110");
        Assert.False(SongOffer.Of(GameDriver.Song(110)).IsOpen);
        // Saves the list without song 110. Otherwise the restart could load the earlier save, and
        // the song would be open without having been given again.
        Player.ForceSave(true);
        _game.Restart();
        Assert.True(SongOffer.Of(GameDriver.Song(110)).IsOpen);
    }

    [Fact]
    public void A_trial_that_ends_with_the_program_leaves_no_record()
    {
        StartTrial(_game, 1);
        _game.Until(_game.TapStartTile);
        GamePlayCore.Instance.isAutoplay = true;
        _game.Until(() => Counter.score > 10);
        // The id is read before the restart, which ends the session that holds the current song.
        var song = GlobalService.Instance.CurrentSongPlay!.GetCorrectSongId();
        _game.Restart();
        // A missing record and a score of 0 count alike here.
        Assert.Equal(0, Player.GetPlayerData().GetPlayerSongData(song, out var record) ? record.score : 0);
    }

    [Fact]
    public void Cards_sell_once_and_follow_only_their_own_pack()
    {
        Player.AddRuby(100 - Player.GetRuby(), false);
        var nodes = Stack(_game, "Shop/SongPackPromoteView", "Shop/SongPackPromoteView", "Shop/PromoteAlbumItem");
        nodes[0].Need<SongPackPromoteView>().Init(null, Pack(1));
        nodes[1].Need<SongPackPromoteView>().Init(null, Pack(2));
        var item = nodes[2].Need<PromoteAlbumItem>();
        item.Init(Pack(4));
        _game.Tap(nodes[1].Need<PackCard>().price.btnIap.Node);
        // Both promotion cards hear of the purchase, but just the one for pack 2 may disappear.
        Assert.Equal([true, false], nodes.Take(2).Select(node => node.Active));
        // Waits out the double-click guard, so that the next press is not taken for a repetition
        // of the last one.
        _game.Run(DoubleClick.Seconds);
        item.OnBuyClicked();
        // A second press at once must not charge again: 100 - 30 leaves 70, not 40.
        item.OnBuyClicked();
        Assert.Equal((70, true, false), (Player.GetRuby(), item.owned.Active, Overlays.Any));

        Player.GetPlayerData().song_buy.Remove("113");
        nodes[0].Need<SongPackPromoteView>().Init(null, Pack(4));
        Assert.True(Player.IsSongPurchased("113"), "An owned pack's card gives the songs that are missing.");
    }

    [Fact]
    public void An_album_is_promoted_once_for_each_threshold_until_it_is_followed()
    {
        // With thresholds at 10, 30 and 60, 12 starts pass the first and bring an offer, while 25
        // pass no new one. At 61 two are passed together but make a single offer, and at 200 none
        // is left.
        var config = PromoteAlbumHelper.GetAlbumConfig("6")!;
        (config.songStart, config.level) = ([10, 30, 60], [1]);
        Assert.Equal([true, false, true, false], new[] { 12, 25, 61, 200 }.Select(IsOfferedAt).ToList());

        // Two new thresholds bring the album back: 300 is used up when the home opens, and 400
        // must stay silent because Discover has been tapped in between.
        config.songStart.AddRange([300, 400]);
        Prefs.SetInt("song_start_total", 300);
        PopupSessionController.firstOpenSongList = true;
        _game.LoadSong();
        _game.OpenScene(Scenes.MergeSceneUI_3);
        _game.Run(0.5);
        Assert.Equal(nameof(VIPAlbumPromotePopup), Overlays.Top?.Node.Name);
        _game.Tap("Discover");
        _game.PlaceOf("BuyWithVip");
        Assert.False(IsOfferedAt(400));

        bool IsOfferedAt(int songStarts)
        {
            Prefs.SetInt("song_start_total", songStarts);
            // The log is emptied first, so an event from an earlier round cannot count. The loop
            // then shows and closes popups until the queue is empty, which leaves nothing for the
            // next call.
            _log.Lines.Clear();
            PopupSessionController.CheckAndShowPromoteVIPAlbum("6");
            while (SceneManager.Instance.ShowPopUpWithFlow()) ViewFramework.CloseAll();
            _game.Run(0.3);
            return _log.Names.Contains("popup_promote_album_show");
        }
    }

    [Fact]
    public void The_badge_counts_unplayed_songs_of_owned_albums()
    {
        foreach (var id in new[] { 110, 106, 107 }) GameDriver.Song(id).types_S = SongTypes.PACK;
        // A score makes song 106 a played one before the album is bought, so the badge must not
        // count it.
        Player.GetPlayerData().UpdateSongDataScore(106, 1, 0, 0, false, "");
        var marks = Stack(_game, "Shop/Offers/AlbumMarks")[0].Need<SongPackPromoted>();
        _game.Run(0.6);
        // Before the purchase the marks show the "new" tag and no number; owning the album swaps
        // the two.
        Assert.Equal((true, false), (marks.newTagObj.Active, marks.notiObj.Active));
        IAPManager.Instance.BuySongPack(Pack(1).priceIAP);
        _game.Run(0.1);
        Assert.Equal((false, true, "1"), (marks.newTagObj.Active, marks.notiObj.Active, marks.lbCount.Text));
    }

    [Fact]
    public void A_song_that_only_its_album_sells_leads_there_and_is_counted_once_it_is_bought()
    {
        // Exactly the album's price, so the balance must end at 0.
        Player.AddRuby(30 - Player.GetRuby(), false);
        var card = Stack(_game, "Ui/ItemSong4")[0];
        card.Need<SongCardUGUI>().Model = GameDriver.Song(133);
        _game.Tap(card.Need<SongCardUGUI>().controls.Node);
        // Removes the test's own canvas, which would otherwise lie over the album page that has
        // just opened.
        card.Root.IfAlive()?.Destroy();
        _game.Settle();
        _game.Tap("BuyForDiamonds");
        Assert.Equal((0, true), (Player.GetRuby(), SongOffer.Of(GameDriver.Song(133)).IsOpen));
        _game.Press(Keys.Back);
        _game.Run(1);
        Assert.Equal("1", GameDriver.Find<SongPackPromoted>().lbCount.Text);
    }

    /// <summary>Presses the card's trial button and waits for the board.</summary>
    internal static void StartTrial(GameDriver game, int pack)
    {
        var card = Stack(game, "Shop/PromoteAlbumItem")[0];
        card.Need<PromoteAlbumItem>().Init(Pack(pack));
        game.Tap(card.Need<PackCard>().trial);
        // The rows' canvas has done its work after the tap and must not cover the board. IfAlive
        // covers the case that it is already gone.
        card.Root.IfAlive()?.Destroy();
        game.Until(() => SceneTree.Find<TrialThemesCtrl>().Alive() && PlayScreen.IsUncovered, what: "The trial");
    }
}
