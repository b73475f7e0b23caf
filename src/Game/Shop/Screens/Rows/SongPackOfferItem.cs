/*
 * Draws a song pack's row in the shop and sells the pack for money or for diamonds. Init stores
 * the pack and chooses the button by its TypeP; the pictures come from ShowCover or from setView,
 * which takes a look such as FindView returns. A diamond purchase is settled by the result of
 * BuyWithDiamonds, a cash purchase by the ProductPurchased message. Both end in buyPackOk, which
 * hides the row.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The root of a template that holds looks of albums.</summary>
public sealed class SongPackImageViewAsset : Component
{
    public OfferImageItem[] imgBg = [];

    /// <summary>
    /// The first look with the album's id wins; null means that the album has none.
    /// </summary>
    public OfferImageItem? FindView(int albumId) => Array.Find(imgBg, look => look.albumId == albumId);
}

/// <summary>A song pack that can be bought in the shop, for money or for diamonds.</summary>
public sealed class SongPackOfferItem : OfferItem
{
    private const string Impression = "shop_songpack_sale_imp";

    public SendEventImp sendEventImp = null!;
    public UiImage imgBG = null!;
    public UiImage imgIcon = null!;
    public UiImage imgButton = null!;
    public UiText txtSongs = null!;
    public UiText txtDimond = null!;
    public UiButton btnDimond = null!;
    public UiText txtPrice = null!;
    public UiText txtOldPrice = null!;

    private ConfigSongPackItem? _dataPack;

    /// <summary>
    /// Listens until destroyed, not just while enabled, so that a row on a hidden tab also goes
    /// when its pack is bought elsewhere.
    /// </summary>
    public override void OnStart() => this.Listen(MessageBusType.ProductPurchased, OnProductPurchased, Until.Destroyed);

    /// <summary>A row of the offers tab, which counts its sightings.</summary>
    public void Init(ConfigSongPackItem pack, Node viewPort, Node tab)
    {
        sendEventImp.Watch(viewPort, tab);
        (sendEventImp.evt, sendEventImp.param, sendEventImp.val) = (Impression, "pack", pack.albumName);
        (sendEventImp.evtSale, sendEventImp.valSale) = (Impression, pack.albumName);
        Init(pack);
    }

    public void Init(ConfigSongPackItem pack)
    {
        _dataPack = pack;
        title.Text = pack.albumName;
        txtSongs.SetKey("shop.song_count", pack.SongIDs.Count);
        var isCash = pack.TypeP == TypesPack.CASH;
        btnIap.Node.Active = isCash;
        btnDimond.Node.Active = pack.TypeP == TypesPack.DIAMOND;
        txtDimond.Text = "x" + pack.priceDiamond;
        // Other packs stop here, so the hidden price button and the row's package stay as they
        // were.
        if (!isCash) return;
        btnIap.SellPack(pack.priceIAP);
        package = btnIap.typePackage;
    }

    /// <summary>The look of a pack that has none of its own.</summary>
    public void ShowCover(ConfigSongPackItem pack)
    {
        imgIcon.Node.Active = true;
        PictureView.On(imgBG).Show(PlaylistCover.AddressOf(pack.coverimage));
        PictureView.On(imgIcon).Show(PlaylistCover.AddressOf(pack.coverimage));
    }

    public void setView(OfferImageItem look)
    {
        setImg(look.sptBg, look.sptIcon);
        // A look without button art keeps the current button sprite, whereas a look without an
        // icon hides the icon in setImg.
        if (look.sptButton.Alive()) imgButton.Sprite = look.sptButton;
        txtPrice.Color = look.colPrice;
        txtOldPrice.Color = look.colOldPrice;
    }

    public void setImg(Sprite? background, Sprite? icon)
    {
        // Cancelling comes first because ShowCover may have requested a cover for these same
        // images, which would compete with the sprites set below.
        PictureView.On(imgBG).Cancel();
        PictureView.On(imgIcon).Cancel();
        imgBG.Sprite = background;
        imgIcon.Sprite = icon;
        imgIcon.Node.Active = icon.Alive();
    }

    [Bindable]
    public void buyPackWithDiamond()
    {
        if (_dataPack != null && PackPurchase.BuyWithDiamonds(_dataPack)) buyPackOk(_dataPack);
    }

    private void OnProductPurchased(Message message)
    {
        // Done for whichever product was delivered, before the check that it is this row's pack.
        SceneManager.Instance.SetLoadingVisible(false);
        if (_dataPack != null && PackPurchase.IsDeliveryOf(_dataPack, message)) buyPackOk(_dataPack);
    }

    private void buyPackOk(ConfigSongPackItem pack)
    {
        // The same pack may have a row on a hidden tab.
        if (Node.ActiveInHierarchy) PackPurchase.Log(pack, "shop_offer");
        // Hidden last: the check above reads the row's visibility, and a row hidden earlier would
        // not log its purchase.
        Node.Active = false;
    }
}
