using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Offers the day's discount song. While the home may open offers, it opens this one once a day, unless the player has switched that
/// off here.
/// </summary>
public sealed class DailyDiscountSongPopUp : StateView
{
    private const string ToggleKey = "CACHE_TOGGLE_PUSH_NOTIFY_SONG_DISCOUNT";

    /// <summary>The beginning of the discount day on which it last opened.</summary>
    private const string ShownKey = "discount_song_shown";

    public SongCover cover = null!;
    public UiText lbNameSong = null!;
    public UiText lbAuthor = null!;
    public UiText lbPrice = null!;
    public UiText lbOldPrice = null!;
    public UiText lbPercent = null!;
    public UiToggle toggle = null!;
    [NotAuthored] public ConfigSongDataItem? song;

    /// <summary>The home may open it now.</summary>
    public static bool IsDue =>
        VipSubcriptionCtrl.CanShowVipPromote && IsWanted && Prefs.GetString(ShownKey) != Day
        && DiscountSongsService.Instance.OfferedSong != null;

    private static bool IsWanted => Prefs.GetInt(ToggleKey, 1) == 1;
    private static string Day => Prefs.GetString(DiscountSongsService.KEY_LOCAL_SAVE_TIME_DISCOUNT);

    public static void Open()
    {
        Prefs.SetString(ShownKey, Day);
        ViewFramework.OpenPopup(nameof(DailyDiscountSongPopUp), DiscountSongsService.Instance.OfferedSong);
    }

    public override void OnEnable()
    {
        // The shop, which opens for missing diamonds, may bring the song in another way.
        this.Listen(MessageBusType.OnBuySong, CloseIfOpenSong);
        DayPass.Follow(this, CloseIfOpenSong);
        this.Listen(MessageBusType.ProductPurchased, CloseIfOpenSong);
    }

    public override void OnSet(object? data)
    {
        toggle.Node.Parent!.Active = VipSubcriptionCtrl.CanShowVipPromote;
        toggle.SetWithoutNotify(IsWanted);
        song = data as ConfigSongDataItem;
        if (song == null)
        {
            Close();
            return;
        }

        cover.Fill(song);
        (lbNameSong.Text, lbAuthor.Text) = (song.songName, song.singerName);
        lbPrice.Text = $"x{DiscountSongsService.SafeSong(song.priceRuby)}";
        lbOldPrice.SetStruck($"{song.priceRuby}");
        lbPercent.Text = DiscountSongsService.PercentText;
    }

    public override void Close()
    {
        Prefs.SetInt(ToggleKey, toggle.IsOn ? 1 : 0);
        base.Close();
    }

    [Bindable]
    public void BuySongDiscount()
    {
        if (song == null) return;
        var price = new SongOffer(SongAccess.Diamonds, DiscountSongsService.SafeSong(song.priceRuby));
        if (!IsOpen || !SongPurchase.CheckBalance(price) || !SongPurchase.Pay(song, price)) return;
        CloseScene();
        SceneManager.Instance.OpenPopup(Scenes.SongPurchasedPopup, song);
    }

    [Bindable]
    public void OpenSongShop()
    {
        CloseScene();
        if (!SceneTree.Find<ShopTabController>().Alive()) ShopTabController.Open();
    }

    [Bindable]
    public void CloseScene() => Close();

    private void CloseIfOpenSong()
    {
        if (IsOpen && song != null && SongOffer.Of(song).IsOpen) Close();
    }
}
