/*
 * Runs the game headlessly and checks a feature row, a promotion card, a download button and a
 * checkpoint tour around the home's songs. The row and promotion tests set a feature's state,
 * announce OnRefreshSonglist and let frames run before they look at the result. The two tour tests
 * wait until OnboardingManager is showing and then act through it. Each test owns its GameDriver,
 * whose disposal ends the host.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Discovery;

/// <summary>What other features put into the home's song list.</summary>
public sealed class SongListExtrasTests
{
    [Fact]
    public void A_feature_row_is_placed_once_its_template_exists_and_goes_when_it_is_no_longer_due()
    {
        // The template is provided in prepare, which runs before the game starts, so the row can
        // already be there at the first look.
        using var game =
            new GameDriver(prepare: _ => Template.Provide("Home/Rows/VipPassItemControllerUGUI", "<Node top='0' height='90' />"));
        var list = GameDriver.Find<UGUI_Home>().list;
        list.ScrollTo(20);
        Assert.Equal("VipPassItemControllerUGUI", list.RowAt(20)?.Name);

        PlayerDataService.Instance.SetVipPass(1);
        MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
        game.Settle();
        Assert.Equal("ItemSong4", list.RowAt(20)?.Name);
    }

    /// <summary>
    /// An unknown layout falls back to the default's height of 156, while "crosspromo/tall" is
    /// known only because prepare provides it, with its own height of 200.
    /// </summary>
    [Theory]
    [InlineData(AlbumPromoFeature.DefaultLayout, 156)]
    [InlineData("crosspromo/tall", 200)]
    [InlineData("crosspromo/unknown", 156)]
    public void A_promotion_has_the_layout_that_its_event_names(string layout, float height)
    {
        using var game =
            new GameDriver(prepare: _ => Template.Provide("crosspromo/tall", "<Node template='crosspromo/middleright' height='200' />"));
        AlbumPromoFeature.Current =
            new() { layoutType = layout, featureName = "ui.play", description = "ui.play", buttonContent = "ui.play" };
        MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
        game.Settle();
        Assert.Equal(height, GameDriver.Find<CrossPromoCard>().Node.Rect!.Height);
    }

    [Theory]
    [InlineData("covers/spring", false)]
    [InlineData("covers/missing", true)]
    public void A_promotion_is_named_by_its_logo_or_in_words(string logoUrl, bool isNamedInWords)
    {
        using var game = new GameDriver();
        AlbumPromoFeature.Current =
            new() { logoUrl = logoUrl, featureName = "ui.play", description = "ui.play", buttonContent = "ui.play" };
        MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist));
        // Loading may not have begun right after the message, so a second of frames runs first;
        // otherwise the wait for idle background work could end too early.
        game.Run(1);
        game.Until(() => !Background.IsBusy);
        var card = GameDriver.Find<CrossPromoCard>();
        // Comparing both values as a pair proves that exactly one of them shows: the words when
        // the logo is missing, the picture when it loads.
        Assert.Equal((isNamedInWords, !isNamedInWords), (card.textLogo.Node.Active, card.logo.Picture.Alive()));
    }

    [Fact]
    public void Downloading_ahead_is_for_members_whose_tour_points_at_the_button()
    {
        using var game = new GameDriver(20);
        var log = EventLog.Listen();
        var card = GameDriver.Find<SongCardUGUI>();
        // The state is set by hand and the card refreshed, so that the card shows its state for a
        // song that is not downloaded.
        PreDownloadSongManager.Instance.UpdateSongState(card.Model, PreDownloadState.EMPTY);
        card.Refresh();
        game.Tap("Download");
        // Without a membership the tap leads to the VIP popup, which records where it was opened
        // from; Escape closes it before the member's half begins.
        Assert.Equal("song_download", AnalyticsHelper.CurrentVipPopupPlacement);
        game.Press("Escape");

        Shop.PaywallSamples.AsMember(game, StorePackage.VIP_subscription_1week);
        GameDriver.Find<VipSubcriptionPopUp>().OnClickDownloadTryNow();
        game.Until(() => OnboardingManager.Instance.IsShowing);
        OnboardingManager.Instance.Highlight_OnClick();
        game.Settle();
        Assert.Equal("download", log.Last("tutorial_button_click")["feature"]);
        // The device is offline, so the download answers with its message.
        Assert.Equal(Localization.Get("140"), GameDriver.Find<MessagePopup>().content.Text);
    }

    [Fact]
    public void The_checkpoint_tour_points_at_a_song_with_a_checkpoint_and_its_play_button_works()
    {
        using var game = new GameDriver();
        var song = ConfigManager.Instance.configSongData!.records.FindLast(static song => SongOffer.Of(song).IsOpen)!;
        PlayerDataService.Instance.GetPlayerData().UpdateSongDataScore(song.id, 0, 3, 900, false, song.qvnID);
        GlobalService.Instance.isSkipCheckPointOnboarding = true;
        GlobalService.Instance.CurrentSongPlayType = "home";
        MessageBus.Annouce(new Message(MessageBusType.SkipCheckPointOnboarding));
        game.Until(() => OnboardingManager.Instance.IsShowing);
        game.Settle();
        Assert.False(GameDriver.CanReach("DiscoverTab"));
        // Tap takes the first "Play" that the pointer can reach and throws if all are covered, so
        // this also proves that the tour leaves a button open. The id compared at the end shows
        // that it belongs to the prepared song.
        game.Tap("Play");
        game.WaitFor(Scenes.GamePlay);
        Assert.Equal((false, true), (OnboardingManager.Instance.IsShowing, GlobalService.Instance.isSkipCheckPointOnboarding));
        Assert.Equal(song.id, GlobalService.Instance.CurrentSongPlay!.id);
    }
}
