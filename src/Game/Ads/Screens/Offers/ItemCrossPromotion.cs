using Starlume.Engine;

namespace Starlume;

/// <summary>A promotion as a wide picture. It logs its impression each time it comes into view, and opens its link on a click.</summary>
public class ItemCrossPromotion : ItemInSongList
{
    public UiImage img = null!;

    /// <summary>Optional, since a banner may carry its own title.</summary>
    public UiText? lblTitle;

    public string link { get; private set; } = "";
    public string customEvent { get; private set; } = "";
    public string customEventImp { get; private set; } = "";
    public string locallizeTitle { get; private set; } = "";
    public bool inited { get; private set; }
    public bool viewInScene { get; private set; }

    /// <summary>False when the entry has too few fields.</summary>
    public virtual bool Init(string entry) =>
        new PromotionEntry(entry) is { FieldCount: >= 5 } promotion && Show(promotion, promotion.Banner, promotion.PopupImpression);

    [Bindable]
    public virtual void OnClickPlay()
    {
        if (link.Length == 0) return;
        Device.OpenUrl(link);
        if (customEvent.Length > 0) AnalyticsHelper.LogNormalAnalytic(customEvent);
        CrossPromotionsManager.RecordClick(link);
    }

    public override void OnEnable() => this.Listen(MessageBusType.LanguageChanged, ShowTitle);

    public override void OnDisable() => viewInScene = false;

    public override void OnFrame()
    {
        var wasInView = viewInScene;
        viewInScene = inited && Node.IsInView();
        if (viewInScene && !wasInView && customEventImp.Length > 0) AnalyticsHelper.LogNormalAnalytic(customEventImp);
    }

    protected bool Show(PromotionEntry promotion, string picture, string impression)
    {
        PictureView.On(img).Show(picture);
        link = promotion.Link;
        customEvent = promotion.ClickEvent;
        customEventImp = impression;
        locallizeTitle = promotion.Title;
        ShowTitle();
        inited = true;
        return true;
    }

    private void ShowTitle() =>
        lblTitle.IfAlive()?.Text = Localization.GetOr(locallizeTitle, locallizeTitle);
}

/// <summary>The same item, by the name that templates of the newer screens use.</summary>
public sealed class ItemCrossPromotion_UI : ItemCrossPromotion;

/// <summary>A promotion as a row with icon and title. After a click it moves on to another.</summary>
public class ItemCrossPromotionSongList : ItemCrossPromotion
{
    public override bool Init(string entry) =>
        new PromotionEntry(entry) is { FieldCount: >= 6 } promotion && Show(promotion, promotion.Icon, promotion.ListImpression);

    /// <summary>Shows one of the entries that were not clicked; false when there is none.</summary>
    public bool RanCross() => Pick(GlobalService.Instance.crossPM.GetNewDataCross());

    public bool RanAllCross() => Pick(CrossPromotionsManager.GetAllData());

    public void ReLoadCross() => RanCross();

    public override void OnClickPlay()
    {
        base.OnClickPlay();
        ReLoadCross();
    }

    private bool Pick(List<string> entries)
    {
        if (entries.Count > 0) Init(Rand.Pick(entries));
        return entries.Count > 0;
    }
}

/// <summary>The row of the home's list, which chooses its entry whenever it appears.</summary>
public sealed class ItemCrossPromotionSongList_UI : ItemCrossPromotionSongList
{
    public override void OnEnable()
    {
        base.OnEnable();
        RanCross();
    }

    public override void OnClickPlay()
    {
        if (link.Length > 0 && customEvent.Length > 0) base.OnClickPlay();
    }
}
