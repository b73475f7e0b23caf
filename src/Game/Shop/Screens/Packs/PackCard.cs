using Starlume.Engine;
using Zelltone.Playlist.UI;

namespace Starlume;

/// <summary>
/// A song pack with its price and its trial. The cards of the different screens differ in what they log and in what a purchase ends.
/// </summary>
public class PackCard : ItemInSongList
{
    public MoveTextBox title = null!;
    public UiText description = null!;
    public UiText count = null!;
    public LoadWebImage icon = null!;
    public LoadWebImage background = null!;
    public PackPrice price = null!;
    public Node trial = null!;
    public BtnStyleLoader trialStyle = null!;
    public Node owned = null!;
    public Node? vipIcon;

    public ConfigSongPackItem? Pack { get; private set; }

    /// <summary>The pack's credit line.</summary>
    public static string Describe(ConfigSongPackItem pack)
    {
        if (!Localization.Has("639")) return pack.description;
        var pattern = Localization.Get("639");
        return pattern.Contains("[author]") ? pattern.Replace("[author]", pack.description) : $"{pattern} {pack.description}";
    }

    /// <summary>Leads to the pack's page on the home, or names the pack on a screen that has none.</summary>
    public static void OpenPage(int id)
    {
        if (SceneTree.Find<INavigationTarget>() is { } home)
            home.Navigate(new() { mergeScene = MergeSceneType.DISCOVERY, paths = ["ALBUM", $"{id}"] });
        else if (ConfigManager.Instance.configSongPack?.GetPackById(id) is { } pack)
            ToastMessage.Instance.ShowText($"{pack.albumName}\n{Localization.Get("pack.trial_over")}", 0.5f);
    }

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        // The shop, which opens for missing diamonds, sells the same packs.
        this.Listen(MessageBusType.OnBuySong, ShowPrice);
        DayPass.Follow(this, ShowPrice);
        this.Listen(MessageBusType.LanguageChanged, () =>
        {
            if (Pack != null) description.Text = Describe(Pack);
        });
        ShowPrice();
    }

    public void OnProductPurchased(Message message)
    {
        var wasForSale = price.Kind == TypesPack.CASH;
        if (Pack == null) return;
        if (wasForSale && PackPurchase.IsDeliveryOf(Pack, message)) OnBought(Pack);
        // A delivery's first message may name another of its goods.
        else if (wasForSale) return;
        ShowPrice();
    }

    /// <summary>Plays the beginning of the pack's first song.</summary>
    [Bindable]
    public void OnTrialClick()
    {
        if (Pack?.GetSongChildByIndex(0) is not { } song) return;
        AnalyticsHelper.LogNormalAnalytic("Freetrial_pack_start", "SongpackID", $"{Pack.id}");
        new SongStart(song) { Mode = GAME_PLAY_MODE.TRIALTHEMES }.Go();
    }

    /// <summary>The button for diamonds or for VIP was pressed.</summary>
    [Bindable]
    public virtual void OnBuyClicked() => BuyWithDiamonds(announces: true);

    protected virtual void OnBought(ConfigSongPackItem pack) { }

    protected void Show(ConfigSongPackItem pack)
    {
        Pack = pack;
        title.text = pack.albumName;
        description.Text = Describe(pack);
        count.SetKey("pack.songs", pack.SongIDs.Count);
        icon.UpdateImageURL(PlaylistCover.AddressOf(pack.coverimage));
        background.UpdateImageURL(PlaylistCover.AddressOf(pack.backgroundUrl));
        vipIcon.IfAlive()?.Active = pack.TypeP == TypesPack.VIP;
        trialStyle.id = pack.TypeP == TypesPack.VIP || pack.backgroundUrl.Length == 0 ? "vimage" : "trial";
        ShowPrice();
    }

    protected void ShowPrice()
    {
        if (Pack == null) return;
        price.Show(Pack, PackPrice.KindOf(Pack));
        trial.Active = price.Kind != TypesPack.FREE;
        owned.Active = !trial.Active;
    }

    protected void BuyWithDiamonds(bool announces)
    {
        if (Pack == null || price.Kind != TypesPack.DIAMOND || !PackPurchase.BuyWithDiamonds(Pack)) return;
        if (announces) MessageBus.Annouce(new Message(MessageBusType.OnPurchasedAlbum, "songpack"));
        ShowPrice();
        OnBought(Pack);
    }
}
