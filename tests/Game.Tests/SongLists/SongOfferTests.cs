/*
 * Checks what a song costs a player and that paying for it works once. xUnit creates a new
 * instance of the class per test case, so the driver in the field gives each case a fresh game,
 * and Dispose ends it. The tests get a SongOffer for a song, hand both to SongPurchase or use its
 * dialog, and then compare the balances held by PlayerDataService.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.SongLists;

public sealed class SongOfferTests : IDisposable
{
    private readonly GameDriver _game = new();

    public void Dispose() => _game.Dispose();

    private static ConfigSongDataItem Song(int id) => ConfigManager.Instance.configSongData!.GetSongDataItemById(id)!;

    /// <summary>
    /// Single throws when no card or more than one shows the song, so the list has to be scrolled
    /// to the song before this is called.
    /// </summary>
    private static SongCardUGUI CardOf(int id) => SceneTree.FindAll<SongCardUGUI>().Single(card => card.Model.id == id);

    [Theory]
    [InlineData(101, SongAccess.Play, 0)]
    [InlineData(115, SongAccess.Level, 2)]
    [InlineData(107, SongAccess.Coins, 300)]
    [InlineData(110, SongAccess.Diamonds, 60)]
    [InlineData(117, SongAccess.Video, 0)]
    [InlineData(133, SongAccess.Album, 4)]
    public void Each_song_tells_what_a_new_player_needs_for_it(int id, SongAccess access, int amount)
    {
        // The amount is read according to the access: level 2, 300 coins, 60 diamonds, album 4,
        // and 0 where nothing is counted.
        Assert.Equal(new SongOffer(access, amount), SongOffer.Of(Song(id)));
        // Members play everything.
        PlayerDataService.Instance.SetVipPass(1);
        Assert.True(SongOffer.Of(Song(id)).IsOpen);
    }

    [Fact]
    public void A_song_is_bought_once_and_only_with_enough_coins()
    {
        var offer = SongOffer.Of(Song(107));
        // One coin short of the price of 300. With the next 400 the player has 699, and the final
        // 399 proves that neither refused purchase took anything.
        PlayerDataService.Instance.AddCoin(299);
        Assert.False(SongPurchase.Buy(Song(107), offer));
        PlayerDataService.Instance.AddCoin(400);
        GameDriver.Find<UGUI_Home>().list.ScrollTo(17);
        Assert.True(SongPurchase.Buy(Song(107), offer));
        Assert.False(SongPurchase.Buy(Song(107), offer));
        GameDriver.Find<UGUI_Home>().list.ScrollTo(18);
        _game.Run(0.1);
        Assert.Equal((399, "Play"), (PlayerDataService.Instance.GetCoin(), CardOf(107).controls.Current));
    }

    [Theory]
    [InlineData("Buy", 100)]
    [InlineData("Cancel", 400)]
    public void The_buy_dialog_takes_the_price_once_and_only_on_buy(string button, int left)
    {
        PlayerDataService.Instance.AddCoin(400);
        SongPurchase.Ask(Song(107), SongOffer.Of(Song(107)));
        _game.Settle();
        // The place is looked up once, before the first tap. The second tap follows without
        // settling, like a double tap, and must not charge again: 400 - 300 = 100.
        var place = _game.PlaceOf(button);
        _game.Host.Tap(place);
        _game.Host.Tap(place);
        _game.Settle();
        Assert.Equal((left, false), (PlayerDataService.Instance.GetCoin(), ViewFramework.HasPopup));
    }

    [Fact]
    public void Diamond_songs_are_paid_in_diamonds_and_the_spending_is_counted()
    {
        var player = PlayerDataService.Instance;
        var offer = SongOffer.Of(Song(110));
        player.AddCoin(1000);
        // Brings the diamonds to exactly 59 whatever the player started with, one short of the
        // price. Two more make 61, so 1 is left after paying 60.
        player.AddRuby(59 - player.GetRuby(), false);
        Assert.False(SongPurchase.Buy(Song(110), offer));
        player.AddRuby(2, false);
        Assert.True(SongPurchase.Buy(Song(110), offer));
        Assert.Equal((1000, 1, 60), (player.GetCoin(), player.GetRuby(), LogActionService.Instance.GetLogAction().RubySpent));
    }

    [Fact]
    public void A_video_unlocks_its_song_wherever_the_player_is_by_then()
    {
        AdHelper.Instance.UnlockSongsWithVideo(Song(117), "HomeScene");
        // The scene is left while the video is still under way, so the unlock may not depend on
        // the home scene.
        SceneManager.Instance.OpenScene(Scenes.ResultUI);
        _game.Run(3);
        Assert.True(SongOffer.Of(Song(117)).IsOpen);
    }
}
