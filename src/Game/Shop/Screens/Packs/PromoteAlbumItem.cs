namespace Starlume;

/// <summary>The card of an album in a list. It stays when the album is bought, and says so.</summary>
public class PromoteAlbumItem : PackCard
{
    /// <summary>What the paywall of a VIP pack is opened from.</summary>
    public string placement = "album_result";

    private bool _isPurchased;

    public void Init(ConfigSongPackItem songPack) => Show(songPack);

    public override void OnBuyClicked()
    {
        if (Pack == null) return;
        _isPurchased = true;
        if (price.Kind == TypesPack.VIP) VipSubcriptionCtrl.OpenVipSubPopup($"{placement}_{Pack.id}", "");
        else base.OnBuyClicked();
    }

    protected override void OnBought(ConfigSongPackItem pack)
    {
        PackPurchase.Log(pack, "songlist");
        if (_isPurchased || pack.TypeP == TypesPack.CASH)
            AnalyticsHelper.LogNormalAnalyticMultipleKeyValue("album_purchased", ["from", "album_tab", "album", pack.albumName]);
        _isPurchased = false;
    }
}
