using Starlume.Engine;

namespace Starlume;

/// <summary>The card that promotes a pack after a game. A tap anywhere on it buys; it goes away once the pack is bought.</summary>
public sealed class SongPackPromoteView : PackCard
{
    public UiImage imgButton = null!;

    /// <summary>Called when the card has hidden itself, for a list that must close the gap.</summary>
    public Action? OnHidden { get; set; }

    public static bool SongPackBought(string id) => PlayerDataService.Instance.GetPlayerData().songpack_buy.ContainsKey(id);

    /// <param name="art">Pictures in place of the pack's own.</param>
    public void Init(OfferImageItem? art, ConfigSongPackItem pack)
    {
        Show(pack);
        if (pack.TypeP != TypesPack.FREE) CheckUnlockSong(CheckLock());
        if (art != null) setView(art);
    }

    /// <summary>Sets the buttons, and returns whether the pack has yet to be bought.</summary>
    public bool CheckLock()
    {
        ShowPrice();
        return Pack is { TypeP: not TypesPack.FREE } && !SongPackBought($"{Pack.id}");
    }

    /// <summary>An owned pack gives the songs that it has gained since it was bought.</summary>
    public void CheckUnlockSong(bool locked)
    {
        if (!locked && Pack != null)
            PlayerDataService.Instance.UnLockSongs(new ItemSongData(ItemType.UNLOCK_SONG) { SongList = Pack.SongIDs });
    }

    public void setView(OfferImageItem art)
    {
        setImg(art.sptBg, art.sptIcon);
        if (art.sptButton.Alive()) imgButton.Sprite = art.sptButton;
        price.btnIap.lblcost.IfAlive()?.Color = art.colPrice;
        price.btnIap.lblcostSale.IfAlive()?.Color = art.colPrice;
        price.btnIap.lblcostOld.IfAlive()?.Color = art.colOldPrice;
    }

    public void setImg(Sprite? backgroundSprite, Sprite? iconSprite)
    {
        background.Cancel();
        background.GetImage()!.Sprite = backgroundSprite;
        icon.Cancel();
        icon.GetImage()!.Sprite = iconSprite;
        icon.Node.Active = iconSprite.Alive();
    }

    [Bindable]
    public void OnBG_Click()
    {
        if (Pack == null) return;
        if (price.Kind == TypesPack.VIP) VipSubcriptionCtrl.OpenVipSubPopup("result", "result");
        if (VipSubcriptionCtrl.CanUnlockPack) return;
        BuyWithDiamonds(announces: true);
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("promote_album_click", ["for", "purchase", "album", Pack.albumName]);
    }

    public override void OnBuyClicked()
    {
        if (price.Kind == TypesPack.VIP) OnBG_Click();
        else buyPackWithDiamond();
    }

    public void buyPackWithDiamond() => BuyWithDiamonds(announces: false);

    public void buyPackOk()
    {
        if (Pack != null) PackPurchase.Log(Pack, "shop_offer");
        onPurchasedThisProduct();
    }

    public void onPurchasedThisProduct()
    {
        Node.Active = false;
        OnHidden?.Invoke();
    }

    protected override void OnBought(ConfigSongPackItem pack) => buyPackOk();
}
