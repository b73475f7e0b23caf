/*
 * Checks where the banner appears, how much room the screens give it and what ends it. Two views
 * can fill that room: the network's banner and the game's own backfill. Most tests start a whole
 * game with banners switched on before it runs, change the screen or the player's rights, and ask
 * whether either view can be reached. The last test builds a bare layout to check its measures
 * against the display.
 */
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Ads;

public sealed class BannerTests
{
    private const float Height = 76;

    /// <summary>
    /// Looked up at each use, because a restart leaves an earlier reference pointing at the
    /// previous game's layout.
    /// </summary>
    private static BannerLayout Layout => GameDriver.Find<BannerLayout>();
    private static bool ShowsNetwork => GameDriver.CanReach("NetworkBanner");
    private static bool ShowsBackfill => GameDriver.CanReach("BackfillBanner");

    [Fact]
    public void No_screen_has_a_banner_until_a_tester_switches_them_on()
    {
        using var game = new GameDriver();
        game.Run(1);
        Assert.False(Layout.HasRoom || ShowsNetwork || ShowsBackfill);

        game.Press(GMTool.Key);
        game.Type("search", "banners");
        game.Tap("toggle");
        // The tester's switch takes effect at the next start, hence the restart before the wait.
        game.Restart();
        game.Until(() => Layout.HasRoom);
    }

    [Fact]
    public void The_banner_follows_the_screens_leaves_at_the_start_tile_and_ends_with_a_purchase()
    {
        using var game = new GameDriver(prepare: _ => AdPlaceSamples.SwitchBannersOn());
        game.Until(() => ShowsNetwork);
        // The screen's area gives up exactly the banner's height, so the banner covers none of it.
        Assert.Equal(Screen.Height - Height, Layout.rectTransform!.Rect!.Height);
        Assert.False(ShowsBackfill);

        // Naming a screen that has no banner must clear all three: the room, the view and the
        // banner in the SDK.
        Layout.RefreshBannerSL(nameof(Scenes.PromoteVIPVideoPopup));
        game.Host.Step(2);
        Assert.False(Layout.HasRoom || ShowsNetwork || HouseAdSdk.Instance.IsBannerShown);

        PlayerDataService.Instance.isTutorialDone = true;
        game.LoadSong();
        game.Until(() => ShowsNetwork);
        Assert.Equal(Screen.Height - Height, Layout.otherAreas[0].Rect!.Height);
        game.Until(game.TapStartTile);
        // During play neither a refresh message nor a forced show may bring the banner back, as it
        // would take height from the playing area.
        MessageBus.Annouce(new Message(MessageBusType.RefreshBannerSL));
        AdsHelperV2.ShowBanner("", "", force: true);
        game.Host.Step(3);
        Assert.False(Layout.HasRoom || HouseAdSdk.Instance.IsBannerShown);
        Assert.Equal(Screen.Height, Layout.otherAreas[0].Rect!.Height);

        AdPlaceSamples.ShowResult(game);
        game.Until(() => ShowsNetwork);
        // The result screen's own button stays within reach although the banner is back.
        Assert.True(GameDriver.CanReach("Home"));
        Assert.False(ShowsBackfill);

        PlayerDataService.Instance.SetRemoveAds(1);
        MessageBus.Annouce(new Message(MessageBusType.ProductPurchased, "removeAds"));
        game.Run(0.2);
        Assert.False(Layout.HasRoom || ShowsNetwork || ShowsBackfill);
        // The restart proves that the purchase is honoured from the stored profile, not just
        // through the message.
        game.Restart();
        game.Run(0.5);
        Assert.False(Layout.HasRoom || ShowsNetwork || ShowsBackfill);
    }

    [Fact]
    public void The_backfill_stands_in_until_the_network_has_a_banner()
    {
        using var game = new GameDriver(prepare: _ => AdPlaceSamples.SwitchBannersOn(fill: 0));
        game.Run(6);
        Assert.True(ShowsBackfill && Layout.HasRoom);
        // The network refuses once more while the backfill is standing in; a click must still be
        // logged as one on the backfill.
        AdsV2.Api!.TriggerHook(AdsEventType.BANNERADS_NOT_READY);
        Assert.StartsWith("backfill_banner_click", EventLog.Listen().Of(Layout.OnBannerClick));
        ViewFramework.CloseAll();

        // Fill alone changes nothing at once: time for another request and a refresh of the layout
        // come before the wait for the network's banner.
        HouseAds.Fill = 1;
        game.Run(6);
        Layout.OnRefreshBannerSL();
        game.Until(() => ShowsNetwork);
        Assert.False(ShowsBackfill);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_banner_leaves_for_the_paywall_and_comes_back_after_it(bool asPopup)
    {
        using var game = new GameDriver(20, prepare: _ => AdPlaceSamples.SwitchBannersOn());
        game.Until(() => ShowsNetwork);
        // The first paywall of a profile may be another than the later ones.
        for (var visit = 0; visit < 2; visit++)
        {
            VipSubcriptionCtrl.OpenVipSubPopup("test", "test", asPopup: asPopup);
            game.Run(1);
            Assert.False(HouseAdSdk.Instance.IsBannerShown);
            ViewFramework.CloseAll();
            game.Until(() => ShowsNetwork, 3);
        }
    }

    [Fact]
    public void A_day_pass_ends_banners_and_ads_on_return()
    {
        using var game = new GameDriver(20, prepare: _ =>
        {
            AdPlaceSamples.SwitchBannersOn();
            Prefs.SetInt(AdsHelperV2.TestAppOpenKey, 1);
        });
        // Both kinds of ad are confirmed as available first, so that their absence below is the
        // work of the pass.
        game.Until(() => ShowsNetwork && AdsHelperV2.CanShowAppOpenAds(), 20);
        // No purchase message is sent, so activating the pass has to reach the banner by itself
        // within 0.2 seconds.
        PlayerDataService.Instance.GetPlayerData().ActiveVipPassByDay(24);
        game.Run(0.2);
        Assert.Equal((false, false), (ShowsNetwork, AdsHelperV2.CanShowAppOpenAds()));
    }

    /// <summary>
    /// The first two rows differ only in density: 440 dpi needs 198.8 canvas units, 480 dpi 120.8,
    /// while the lift of the world stays at 2. The third row has a shorter display and changes
    /// both.
    /// </summary>
    [Theory]
    [InlineData(2400, 440, 1920, 198.8f, 2)]
    [InlineData(2400, 480, 1920, 120.8f, 2)]
    [InlineData(1280, 320, 1920, 67.333f, 1.5f)]
    public void The_room_follows_the_display(int pixels, int dpi, int canvasHeight, float room, float lift)
    {
        using var host = new Headless();
        ScreenShape.Current = ScreenShape.Current with { Size = new(1080, pixels), Dpi = dpi };
        AdsHelperV2.enableBanner = true;
        var canvas = new Node("Canvas");
        canvas.MakeRect().Size = new(1080, canvasHeight);
        var area = new Node("Area", canvas);
        area.MakeRect().Stretch();
        var layout = area.Add<BannerLayout>();
        var world = new Node("World");
        var hidden = new Node("Hidden");
        layout.canvasRect = canvas;
        layout.targetCamera = new Node("Camera").Add<Camera>();
        layout.worldGameObjects = [world];
        layout.deactiveObjects = [hidden];
        // The mapper is updated after the object lists are filled and before the banner first
        // moves anything.
        layout.UpdateGameObjectMapper();

        layout.ShowBannerAtLoadingScreen();
        layout.Refresh();
        // The area is stretched over its canvas, so its upper offset equals the room taken, with a
        // negative sign. World objects move by the lift, and the objects listed for it are
        // deactivated.
        Assert.Equal(-room, area.Rect!.OffsetMax.Y, 0.01f);
        Assert.Equal((room, lift, false), (MathF.Round(BannerLayout.BannerHeight, 3), world.Position.Y, hidden.Active));

        // Switching banners off must undo the shift completely; a remainder would add up with each
        // change.
        layout.OnEnableBannerChanged(false);
        Assert.Equal(0, area.Rect.OffsetMax.Y, 0.01f);
        Assert.Equal(Vector2.Zero, world.Position);
    }
}
