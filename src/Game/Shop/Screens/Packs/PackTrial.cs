using Starlume.Engine;

namespace Starlume;

/// <summary>What ends the trial of a song pack on either play screen: buying the pack, or going back.</summary>
public abstract class PackTrial : Component
{
    private bool _hasLeft;

    /// <summary>The pack on trial; null for a song that is in none.</summary>
    [NotAuthored] public ConfigSongPackItem? dataPack;

    protected static ConfigSongPackItem? PackOfCurrentSong =>
        GlobalService.Instance.CurrentSongPlay is { } song
            ? ConfigManager.Instance.configSongPack?.GetPackContanSongId(song.GetCorrectSongId()) : null;

    protected virtual bool TakesInput => true;
    private bool IsForMembers => VipSubcriptionCtrl.CanUnlockPack || dataPack?.TypeP == TypesPack.VIP;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, Oncompleted);
        this.Listen(MessageBusType.OnBuySong, LeaveIfOwned);
    }

    /// <summary>Buys for diamonds or opens the paywall. A pack that costs money is bought by its price button.</summary>
    [Bindable]
    public virtual void BuyPack()
    {
        if (dataPack == null || _hasLeft || !TakesInput) return;
        if (IsForMembers)
        {
            VipSubcriptionCtrl.OpenVipSubPopup("album", "");
        }
        else if (dataPack.TypeP == TypesPack.DIAMOND && PackPurchase.BuyWithDiamonds(dataPack))
        {
            PackPurchase.Log(dataPack, "freetrial");
            ReturnSongList();
        }
    }

    /// <summary>A package was delivered.</summary>
    public void Oncompleted(Message message)
    {
        if (dataPack == null || _hasLeft) return;
        if (PackPurchase.IsDeliveryOf(dataPack, message)) OnDelivered(dataPack);
        else if (IsForMembers && PlayerDataService.Instance.GetVipPass()) ReturnSongList();
    }

    [Bindable]
    public void ReturnSongList()
    {
        if (_hasLeft || !TakesInput) return;
        _hasLeft = true;
        SmoothSwichScene.Instance.ShowFunc(OpenSongList);
    }

    protected abstract void OpenSongList();

    /// <summary>The shop, which opens for missing diamonds, sells the same pack.</summary>
    private void LeaveIfOwned()
    {
        if (_hasLeft || dataPack is not { TypeP: TypesPack.DIAMOND } pack || !PlayerDataService.Instance.IsBoughtPack(pack.id)) return;
        ViewFramework.CloseAll();
        ReturnSongList();
    }

    protected virtual void OnDelivered(ConfigSongPackItem pack)
    {
        PackPurchase.Log(pack, "freetrial");
        ReturnSongList();
    }

    protected static void LogShown(ConfigSongPackItem pack) =>
        AnalyticsHelper.LogNormalAnalytic("Freetrial_pack_show", "SongpackID", $"{pack.id}");
}
