using Starlume.Engine;

namespace Starlume;

/// <summary>The song shop: a page with the songs on one tab and the packages on the other. Its data is the tab's index.</summary>
public sealed class ShopTabController : StateView
{
    public Node tabSongsObj = null!;
    public Node tabItemsObj = null!;
    public TabBar tabs = null!;

    /// <summary>Leads to the day's offer while there is one.</summary>
    public Node dailyOffer = null!;

    public int currTab { get; private set; } = -1;

    public static void Open(int tab = 0) => ViewFramework.OpenScreen("SongShop", tab);

    public override void OnEnable()
    {
        this.Listen(MessageBusType.OnBuySong, ShowDailyOffer);
        this.Listen(MessageBusType.ProductPurchased, ShowDailyOffer);
        Listen<int>(tabs.Changed, SwitchTab);
        ShowDailyOffer();
    }

    public override void OnSet(object? data)
    {
        SwitchTab(data as int? ?? 0);
        tabs.Index = currTab == 0 ? 0 : 1;
    }

    public void SwitchTab(int tab)
    {
        if (tab == currTab) return;
        currTab = tab;
        (tabSongsObj.Active, tabItemsObj.Active) = (tab == 0, tab != 0);
    }

    public void TabSong() => tabs.Index = 0;
    public void TabItems() => tabs.Index = 1;

    [Bindable]
    public void OpenDailyOffer() => DailyDiscountSongPopUp.Open();

    private void ShowDailyOffer() => dailyOffer.Active = DiscountSongsService.Instance.OfferedSong != null;
}

/// <summary>Shows one of two groups, as the test of the shop page decides.</summary>
public sealed class HandleShopShowHideController : Component
{
    public Node groupCurrent = null!;
    public Node groupShop = null!;

    public override void OnStart()
    {
        groupShop.Active = ABTestManager.Instance.OptionABShop() != 0;
        groupCurrent.Active = !groupShop.Active;
    }
}
