/*
 * Presents the song of the battle with its price, sells it for diamonds or coins, and shares the
 * places as a picture. FillSong runs when the panel begins to show; afterwards ResetStatusSong
 * redraws the offer, both at the end of a purchase made here and when a purchase or song message
 * arrives. The two ways of buying meet in Buy, which checks, pays, reports and redraws. Sharing
 * takes its players from the rows on the panel, so it shows what they show.
 */
using Starlume.Engine;

namespace Starlume;

// The song of the battle: to buy, to play alone, to keep, and the outcome to share.
public sealed partial class ResultOnlineControllerSyncOp3
{
    /// <summary>The rows of a shared picture.</summary>
    private const int SharedRows = 4;

    /// <summary>The offer of the song; hidden for one that is not sold.</summary>
    public Node songObj = null!;
    public UiText songLable = null!;
    public UiText lbTitle = null!;
    public UiText lbprice = null!;
    public Node buySongObj = null!;
    public Node playSongObj = null!;
    public Node ruby = null!;
    public Node coin = null!;
    public Node btnShare = null!;

    /// <summary>The heart, and the way into a playlist.</summary>
    public SongPlaylistButtons playlistButtons = null!;

    /// <summary>
    /// The current song only stands in while there is no outcome or the outcome has no song.
    /// </summary>
    private ConfigSongDataItem? Song => Outcome?.Song ?? GlobalService.Instance.CurrentSongPlay;

    public void InitSongInfo()
    {
        if (Song is not { } song) return;
        songLable.Text = $"{ConfigManager.Instance.configSongData?.GetIndexSong(song.id)}. {song.songName}";
        ResetStatusSong();
    }

    public void ResetStatusSong()
    {
        // A null song matches neither pattern, so the offer is hidden and the code below the
        // return can rely on a song.
        songObj.Active = Song is { priceRuby: > 0 } or { priceCoin: > 0 };
        if (!songObj.Active) return;
        var song = Song!;
        // Diamonds are taken where the song has both prices.
        var (offer, isOpen) = (song.priceRuby > 0 ? ForDiamonds(song) : ForCoins(song), SongOffer.Of(song).IsOpen);
        buySongObj.Active = !isOpen;
        playSongObj.Active = isOpen;
        lbTitle.SetKey(isOpen ? "492" : "491");
        lbprice.Text = $"{offer.Amount:N0}";
        coin.Active = offer.Access == SongAccess.Coins;
        ruby.Active = !coin.Active;
    }

    [Bindable]
    public void BuySong()
    {
        if (Song is not { } song) return;
        // Keep this test the same as in ResetStatusSong, or the player pays in another currency
        // than the one shown.
        if (song.priceRuby > 0) BuySongByRuby(song);
        else BuySongbyCoin(song);
    }

    public void BuySongByRuby(ConfigSongDataItem song)
    {
        // The price is asked for once, so the payment and the discount test use the same amount.
        // With a list price of 100 and an offer of 80 the purchase counts as discounted, even if
        // the service does not name the song.
        var offer = ForDiamonds(song);
        if (!Buy(song, offer, isDiscount: DiscountSongsService.Instance.IsDiscounted(song) || offer.Amount < song.priceRuby)) return;
        LogActionService.Instance.LogUserAddPremiumSong(song.songName);
        MyOfferWall.Instance.CheckShowOfferWall();
    }

    public void BuySongbyCoin(ConfigSongDataItem song) => Buy(song, ForCoins(song), isDiscount: true);

    public void PushEventBuySong(ConfigSongDataItem song) => OnlineAnalyticHelper.LogEventOnlineBuySong(
        IsQuickMatch ? OnlineAnalyticHelper.ONLINEMODE_QM_BUYSONG : OnlineAnalyticHelper.ONLINEMODE_CM_BUYSONG, $"{song.id}");

    [Bindable]
    public void ToggleFavorite() => playlistButtons.favorite.IsOn = !playlistButtons.favorite.IsOn;

    [Bindable]
    public void OnAddToPlaylistClick() => playlistButtons.OnAdd();

    /// <summary>Shares the places as a picture.</summary>
    [Bindable]
    public void ShareScreenShot()
    {
        List<RawDataUserShare> rows =
            [.. listItem.Where(static row => row.Node.Active && row.M_player != null).Select(
                row => AddOnlineUserShare(row.GetManualDataPlayer()!))];
        // Ranks follow the order of the visible rows, so a skipped row leaves no gap.
        for (var i = 0; i < rows.Count; i++) rows[i].rank = i + 1;
        // Without a player the request is null. The own index counts from 1 and becomes 0 when no
        // row is the player's, since FindIndex then gives -1.
        var request = rows.Count == 0 ? null : new ShareDataRepones
        {
            typeScene = nameof(TYPESCENESHARE.multiplayerResult),
            songName = Song?.songName,
            indexMe = rows.FindIndex(static row => row.me) + 1,
            rawDataUser = rows,
        };
        // Fills up to four places, so two players get empty rows 3 and 4. This has to follow the
        // request, because padded rows would hide that there was no player.
        for (var rank = rows.Count + 1; rank <= SharedRows; rank++) rows.Add(new RawDataUserShare(rank) { rank = rank });
        SocialPost.Instance.Share(request);
    }

    /// <summary>Only the player's own row says who it is.</summary>
    public RawDataUserShare AddOnlineUserShare(ServerPlayerView player) => player.sid != Outcome?.Sid
        ? new() { name = SocialPost.ParseNameUserToShare(player.user_name), score = player.score }
        : new()
        {
            me = true,
            name = FacebookManager.Instance.IsLogin() ? player.user_name : "ME",
            fbId = PlayerCard.IsGuest(player) ? null : player.user_id,
            score = player.score,
        };

    private static SongOffer ForDiamonds(ConfigSongDataItem song) =>
        new(SongAccess.Diamonds, DiscountSongsService.Instance.RequestPriceSong(song));
    private static SongOffer ForCoins(ConfigSongDataItem song) => new(SongAccess.Coins, song.priceCoin);

    private bool Buy(ConfigSongDataItem song, SongOffer offer, bool isDiscount)
    {
        // The order matters: an owned song or a low balance ends the chain before Pay is called.
        // False tells the caller to skip its own follow-up.
        if (PlayerDataService.Instance.IsSongPurchased(song) || !SongPurchase.CheckBalance(offer) || !SongPurchase.Pay(song, offer))
            return false;
        SongPurchase.Report(song, offer, isDiscount, "OnlineResult");
        ResetStatusSong();
        PushEventBuySong(song);
        return true;
    }

    private void FillSong()
    {
        if (Song is { } song) playlistButtons.Fill(song);
        InitSongInfo();
    }
}
