/*
 * Brings the pass and pack screens into named states and holds the helpers that the shop tests
 * share. Each sample pairs a name with an action that takes a running game to its state; some also
 * say how to leave it or that it stays open. Pack looks up a pack by its id, and Stack builds
 * templates as rows above the home. Samples that need ownership or an offer set it up first and
 * then open the screen.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Shop;

internal sealed class PassSamples : ISamples
{
    public Sample[] All =>
    [
        new("Passes/gift", game => game.Open(Scenes.VipPassByDayActivePopup, 24)),
        new("Passes/running", game =>
        {
            PlayerDataService.Instance.GetPlayerData().ActiveVipPassByDay(24);
            game.Run(0.1);
        }),
        new("Passes/discount", game =>
        {
            VippassDiscountPopUp.Open();
            game.Settle();
            // Sent after the popup has settled, so that it is there to receive the message. The
            // value is in seconds: 80000 make 22 hours, 13 minutes and 20 seconds.
            MessageBus.Annouce(new Message(MessageBusType.TimeDiscountVippassCountDown, 80000));
            game.Run(0.1);
        }),
        new("Passes/bar", game =>
        {
            ViewFramework.OpenOverlay(nameof(VipBarPopup));
            game.Run(0.4);
        }) { Leave = game => { game.Press(Keys.Back); game.Run(0.7); } },
        new("Passes/video", game =>
        {
            PromoteVIPVideoHelper.ShowPromotionVideo(PromoteVIPVideoHelper.INTERSTITIAL, "", null);
            game.Run(0.4);
        }) { Leave = _ => ViewFramework.CloseAll() },
        new("Passes/first-week", game =>
        {
            UnaskedOffers.IsOn = true;
            PayAsYouGoHelper.instance!.CheckOffer();
            // Fails the sample at once if no offer is open to be shown, instead of leaving a
            // picture of the bare home.
            Assert.True(PayAsYouGoHelper.ShowOfferFromNotification());
            game.Settle();
        }),
        new("Passes/rows", game => Stack(game, "Home/Rows/VipPassItemControllerUGUI", "Shop/Offers/VipPassItemController",
            "Home/Rows/SongPack")),
        new("Packs/album", game => game.Open(Scenes.VIPAlbumPromotePopup, VIPAlbumPromotePopup.PromoteData.For("6"))),
        new("Packs/cards", game =>
        {
            // Pack 4 is bought before the cards are set up, so the third card shows an owned pack
            // beside the two for sale.
            PlayerDataService.Instance.BuySongPackByET(Pack(4));
            var cards = Stack(game, "Shop/PromoteAlbumItem", "Shop/PromoteAlbumItem", "Shop/PromoteAlbumItem", "Shop/SongPackPromoteView");
            // Index pairs each id with its position, so cards 0, 1 and 2 get packs 2, 6 and 4. The
            // fourth row is of another type and is set up separately.
            foreach (var (index, id) in new[] { 2, 6, 4 }.Index()) cards[index].Need<PromoteAlbumItem>().Init(Pack(id));
            cards[3].Need<SongPackPromoteView>().Init(null, Pack(5));
            game.Host.Step();
        }),
        new("Packs/page", game =>
        {
            VIPAlbumPromotePopup.PromoteData.For("1").OnDiscover!();
            game.PlaceOf("TryPack");
            game.Settle();
        }),
        new("Packs/trial", game =>
        {
            PackTests.StartTrial(game, 1);
            // Loses the trial directly, which brings up the offer without playing the song.
            SceneTree.Find<TrialThemesCtrl>()!.OnLose();
            game.Until(() => Overlays.Any);
            game.Run(0.8);
        }) { StaysOpen = true },
        new("Packs/older-trial", game =>
        {
            var offer = Template.Find("Shop/BuyPackInMainGame").Build(null).Need<BuyPackInMainGame>();
            // The panel reads its pack in ShowUIPack, so the assignment comes first. It needs no
            // trial to be running.
            offer.dataPack = Pack(5);
            offer.ShowUIPack();
            game.Run(0.8);
        }) { StaysOpen = true },
    ];

    /// <summary>
    /// Returns the record that the game itself works with: a test shortens a trial by writing to
    /// it.
    /// </summary>
    internal static ConfigSongPackItem Pack(int id) => ConfigManager.Instance.configSongPack!.GetPackById(id)!;

    /// <summary>Lays rows out one below the other, over the home.</summary>
    internal static List<Node> Stack(GameDriver game, params string[] templates)
    {
        // The backdrop is built before the rows so that it lies behind them. Callers that go on to
        // other screens destroy this canvas through the root of a row.
        var canvas = UiCanvas.Create("Rows", depth: 30).Node;
        Template.Find("Ui/Backdrop").Build(canvas);
        var rows = templates.Select(name => Template.Find(name).Build(canvas)).ToList();
        // Hangs the rows from the top centre, 220 apart: row 0 at -60, row 1 at -280, row 3 at
        // -720. The list keeps the order of the template names.
        foreach (var (index, row) in rows.Index()) row.Rect!.Hang(new(0.5f, 1), new(0, -60 - 220 * index), row.Rect.Size);
        game.Host.Step();
        return rows;
    }
}
