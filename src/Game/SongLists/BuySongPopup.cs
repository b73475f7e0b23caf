/*
 * Receives a song and its offer as one tuple, shows them, and keeps them in _deal until OnBuy
 * hands both to SongPurchase.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Shows a song with its price and asks whether to buy it.</summary>
public sealed class BuySongPopup : StateView
{
    public SongCover cover = null!;
    public MoveTextBox title = null!;
    public UiText artist = null!;
    public UiImage currency = null!;
    public UiNumber price = null!;

    private (ConfigSongDataItem Song, SongOffer Offer) _deal;

    public override void OnSet(object? data)
    {
        // The data must be exactly this tuple; null or another type throws here.
        _deal = ((ConfigSongDataItem, SongOffer))data!;
        cover.Fill(_deal.Song);
        title.text = _deal.Song.songName;
        artist.Text = _deal.Song.singerName;
        currency.Sprite = BuiltIn.Need<Sprite>(_deal.Offer.Access == SongAccess.Coins ? "emblems/coin" : "emblems/diamond");
        price.Value = _deal.Offer.Amount;
    }

    [Bindable]
    public void OnBuy()
    {
        // A press after closing has begun does nothing, so one opening starts at most one
        // purchase.
        if (!IsOpen) return;
        Close();
        SongPurchase.Buy(_deal.Song, _deal.Offer);
    }
}
