using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The day's discount song: one song for diamonds that the player lacks, at a lower price. The choice, and that of the next day,
/// are kept in the preferences. Every purchase asks here for a song's price.
/// </summary>
public sealed class DiscountSongsService : SingletonMono<DiscountSongsService>
{
    public const string KEY_LOCAL_SAVE_TIME_DISCOUNT = "KEY_LOCAL_SAVE_TIME_DISCOUNT";
    public const string KEY_LOCAL_SAVE_SONG_ID_DISCOUNT_FOR_TO_DAY = "id352719009277";
    public const string KEY_LOCAL_SAVE_SONG_ID_DISCOUNT_FOR_NEXT_DAY = "id99983784849";

    private const int None = -1;

    [NotAuthored] public VippassDiscount? vippass;

    /// <summary>The day's song as an earlier run chose it.</summary>
    private int _storedId = None;

    /// <summary>The day's song, if it was chosen in this run.</summary>
    public ConfigSongDataItem? SongDiscount { get; private set; }

    /// <summary>The candidates; null until a song is chosen in this run.</summary>
    public List<ConfigSongDataItem>? ListSongPremium { get; private set; }

    /// <summary>-1 while no song is discounted.</summary>
    public int IdSongDiscount => SongDiscount?.id ?? _storedId;

    /// <summary>The day's song, also after a restart, as long as the player has a reason to buy it.</summary>
    public ConfigSongDataItem? OfferedSong =>
        IdSongDiscount != None && !UseCurrencyWithConfig.IsRemoveCurrency
        && ConfigManager.Instance.configSongData?.GetSongDataItemById(IdSongDiscount) is { } song
        && SongOffer.Of(song).Access == SongAccess.Diamonds ? song : null;

    /// <summary>Like "-50%".</summary>
    public static string PercentText => $"-{Percent}%";

    private static int Percent => Math.Clamp(ConfigManager.Instance.configs.percentDiscount, 0, 100);
    private static PlayerDataService Player => PlayerDataService.Instance;

    /// <summary>The discounted price.</summary>
    public static int SafeSong(int price) => price - price * Percent / 100;

    /// <summary>The VIP pass is never discounted.</summary>
    public static bool IsSafeVippass() => false;

    public static int GetSongIDDisCountToDay() => Prefs.GetInt(KEY_LOCAL_SAVE_SONG_ID_DISCOUNT_FOR_TO_DAY, None);
    public static int GetCacheSongIDForDisCount() => Prefs.GetInt(KEY_LOCAL_SAVE_SONG_ID_DISCOUNT_FOR_NEXT_DAY, None);
    public static void SaveSongIDDisCountToDay(int id) => Prefs.SetInt(KEY_LOCAL_SAVE_SONG_ID_DISCOUNT_FOR_TO_DAY, id);

    public override void OnCreate()
    {
        Node.Keep();
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased, Until.Destroyed);
        this.Listen(MessageBusType.LogedintoServer, OnLoggedinStatusChanged, Until.Destroyed);
    }

    /// <summary>A song that a later table sells for something else than diamonds has no discount.</summary>
    public bool IsDiscounted(ConfigSongDataItem song) => song.id == IdSongDiscount && song.id != None && song.IsSoldForDiamonds;

    public int RequestPriceSong(ConfigSongDataItem song) => IsDiscounted(song) ? SafeSong(song.priceRuby) : song.GetPriceWithOffer();

    /// <summary>
    /// A day lasts until the first start, or return to the home, that is 24 hours after its beginning. The first day has no discount.
    /// </summary>
    public void InitSongsForDiscount()
    {
        var dayStart = Prefs.GetString(KEY_LOCAL_SAVE_TIME_DISCOUNT);
        if (dayStart.Length == 0)
        {
            BeginDay();
            return;
        }

        if (Player.GetVipPass()) return;
        // A day that begins later than now comes from a clock that was ahead.
        if (TimeHelper.GetDifferenceDayBetweenTimestampsWithNow(dayStart) != 0)
        {
            BeginDay();
            InitSongsPremium();
            return;
        }

        _storedId = GetSongIDDisCountToDay();
        LogV2.Log($"Discount song: {_storedId}, next: {GetCacheSongIDForDisCount()}");
    }

    public void InitSongsPremium()
    {
        ResetListSongForDiscount();
        ResetDisCountSongs();
    }

    /// <summary>Songs for coins are left out: the discount is taken off the price in diamonds, which would make them free.</summary>
    public void ResetListSongForDiscount()
    {
        var premium = ConfigManager.Instance.configSongData?.GetSongListFilter(SongListTabType.PREMIUM, ConfigSongData.EveryCategory) ?? [];
        if (premium.Count == 0) GiveUp("The song table has no premium song to discount");
        else ListSongPremium = premium.FindAll(
            static song => song.priceRuby > 0 && SongOffer.WithoutPasses(song).Access == SongAccess.Diamonds);
    }

    public void ResetDisCountSongs()
    {
        SongDiscount = null;
        if (ListSongPremium is not { Count: > 0 } candidates)
        {
            GiveUp("No song is left to discount");
            return;
        }

        SongDiscount = candidates.Find(song => song.id == GetCacheSongIDForDisCount()) ?? Rand.Pick(candidates);
        SaveSongIDDisCountToDay(SongDiscount.id);
        LogV2.Log("Discount song: " + SongDiscount.songName);
        SaveAndRandomCacheSongID();
    }

    /// <summary>Draws the next day's song.</summary>
    public ConfigSongDataItem? SaveAndRandomCacheSongID()
    {
        if (ListSongPremium is not { Count: > 0 } candidates)
        {
            OffService();
            return null;
        }

        var next = Rand.Pick(candidates);
        Prefs.SetInt(KEY_LOCAL_SAVE_SONG_ID_DISCOUNT_FOR_NEXT_DAY, next.id);
        return next;
    }

    /// <summary>Call after every purchase of a song. In a run without candidates, any purchase ends the discount.</summary>
    public void CheckSongBuyWithSongDiscount(int idSong)
    {
        if (SongDiscount?.id == idSong) DropSong();
        ListSongPremium?.RemoveAll(song => song.id == idSong);
        if (ListSongPremium is not { Count: > 0 }) OffService();
        else if (idSong == GetCacheSongIDForDisCount()) SaveAndRandomCacheSongID();
    }

    public void OnProductPurchased(Message message)
    {
        if (VippassDiscount.IsVipDelivery(message)) OffService();
    }

    /// <summary>
    /// The profile that came with the sign-in may own other songs. A signed-in player signs in at every start, so the song that an
    /// earlier run chose stays unless it is owned.
    /// </summary>
    public void OnLoggedinStatusChanged(Message message)
    {
        var isOwned = Player.IsSongPurchased(GetSongIDDisCountToDay().ToString(CultureInfo.InvariantCulture));
        if (ListSongPremium is { Count: > 0 }) ResetListSongForDiscount();
        else if (isOwned) OffService();
        if (ListSongPremium == null) return;
        if (Player.IsSongPurchased(SongDiscount)) DropSong();
        if (isOwned) LogV2.Log("Next discount song: " + SaveAndRandomCacheSongID()?.songName);
    }

    public void OffService()
    {
        DropSong();
        ListSongPremium = null;
    }

    public bool needShowPopUpVippass() => vippass.Alive() && vippass.ActivePopUp;

    public void setShowPopUpVippass()
    {
        if (vippass.Alive()) vippass.ActivePopUp = true;
    }

    public void OffShowPopUpVippass()
    {
        if (vippass.Alive()) (vippass.ActivePopUp, vippass.CanShow) = (false, false);
    }

    private static void BeginDay() => Prefs.SetString(KEY_LOCAL_SAVE_TIME_DISCOUNT, Clock.Now.Ticks.ToString(CultureInfo.InvariantCulture));

    private void GiveUp(string reason)
    {
        LogV2.LogWarning(reason);
        OffService();
    }

    private void DropSong()
    {
        (_storedId, SongDiscount) = (None, null);
        SaveSongIDDisCountToDay(None);
        // The profile is saved at once with what was bought.
        Prefs.SaveSoon();
    }
}
