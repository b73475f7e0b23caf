using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The offer of a pack at the end of its trial (template "Shop/Offers/TrialPanel"). Its kinds differ in what they tell of the pack.
/// </summary>
public class TrialContent : Component
{
    /// <summary>The player may still be tapping tiles when the panel appears, and one click buys.</summary>
    private const float DeafSeconds = 0.7f;

    public UiGroup group = null!;
    public ClipPlayer anm = null!;
    public UiText lbName = null!;
    public UiText lbDes = null!;
    public UiText count = null!;
    public LoadWebImage trialImage = null!;
    public PackPrice price = null!;

    /// <summary>Off where the panel's owner logs the showing.</summary>
    public bool logsShowing = true;

    public ConfigSongPackItem dataPack { get; private set; } = new();

    /// <summary>The panel shows the description and the trial's picture, not only the cover.</summary>
    protected virtual bool IsIllustrated => true;

    protected virtual string DiamondPrefix => "x";
    protected virtual TypesPack PriceKind => PackPrice.KindOf(dataPack);

    public void ShowTrialStep(ConfigSongPackItem pack)
    {
        Node.Active = true;
        dataPack = pack;
        InitUI();
        anm.Play("show");
        group.Interactable = false;
        Tween.Call(this, DeafSeconds, () => group.Interactable = true).RealTime();
    }

    public virtual void InitUI()
    {
        lbName.Text = dataPack.albumName;
        count.SetKey("pack.songs", dataPack.SongIDs.Count);
        lbDes.Node.Active = IsIllustrated;
        lbDes.Text = PackCard.Describe(dataPack);
        if (IsIllustrated && logsShowing) AnalyticsHelper.LogNormalAnalytic("popular_trial_show", "from", dataPack.albumName);
        UpdatePriceWithABVipSub();
        if (IsIllustrated) GetTrialImage();
        else DownloadIMG(dataPack.coverimage);
    }

    public void UpdatePriceWithABVipSub() => price.Show(dataPack, PriceKind, DiamondPrefix);
    public string GetIAPPrice() => dataPack.priceIAP.Length > 0 ? IAPManager.Instance.GetCurrentPriceItem(dataPack.priceIAP) : "";
    public void GetTrialImage() => DownloadIMG(dataPack.trialimage);
    public void DownloadIMG(string url) => trialImage.UpdateImageURL(PlaylistCover.AddressOf(url));
}

/// <summary>The panel of the play screen.</summary>
public sealed class TrialThemesContent : TrialContent;

/// <summary>The plain panel: cover, name and price.</summary>
public sealed class NormalContent : TrialContent
{
    protected override bool IsIllustrated => false;
    protected override string DiamondPrefix => "";
}

/// <summary>The panel of a popular pack, which is sold for money if it has a package at all.</summary>
public sealed class PopularContent : TrialContent
{
    protected override TypesPack PriceKind =>
        base.PriceKind == TypesPack.DIAMOND && dataPack.priceIAP.Length > 0 ? TypesPack.CASH : base.PriceKind;
}
