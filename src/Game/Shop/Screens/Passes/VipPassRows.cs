using Starlume.Engine;

namespace Starlume;

/// <summary>A song list's row that offers membership. It refreshes when a pass or a plan is delivered.</summary>
public abstract class VipPassRow : ItemInSongList
{
    public Node btnPuschase = null!;
    public Node? puschasedObj;
    public Node? eventDiscountObj;
    public UiText? lbPrice;
    public UiText? lbTimer;

    protected static PlayerDataService Player => PlayerDataService.Instance;
    protected virtual bool FollowsLogin => true;

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, message =>
        {
            if (VippassDiscount.IsVipDelivery(message)) OnVipDelivered();
        });
        this.Listen<int>(MessageBusType.TimeDiscountVippassCountDown, OnCountDown);
        DayPass.Follow(this, Refresh);
        if (FollowsLogin) this.Listen(MessageBusType.LogedintoServer, Refresh);
        Refresh();
    }

    /// <summary>Shows the pass as owned, or its price by the rule of <see cref="IAPManager.BuyVipPass"/>.</summary>
    public virtual void Refresh()
    {
        var isMember = Player.GetVipPass();
        puschasedObj.IfAlive()?.Active = isMember;
        btnPuschase.Active = !isMember;
        var isDiscounted = DiscountSongsService.IsSafeVippass();
        var isEvent = !isDiscounted && ConfigManager.Instance.configsFrb.discountVippassEvent;
        eventDiscountObj.IfAlive()?.Active = isEvent && !isMember;
        lbTimer.IfAlive()?.Node.Active = isDiscounted;
        var package = isDiscounted ? StorePackage.AB_VIP_7 : isEvent ? StorePackage.AB_VIP_10 : StorePackage.AB_VIP_15;
        lbPrice.IfAlive()?.Text = IAPManager.Instance.GetCurrentPriceItem(package);
    }

    [Bindable]
    public virtual void OnBuyClick() => IAPManager.Instance.BuyVipPass();

    protected virtual void OnVipDelivered() => Refresh();

    private void OnCountDown(int seconds)
    {
        if (seconds < 1) Refresh();
        else lbTimer.IfAlive()?.Text = VippassDiscount.TimerText(seconds);
    }
}

/// <summary>The row of the oldest song list.</summary>
public class VipPassItemController : VipPassRow;

/// <summary>The row of the older song list.</summary>
public sealed class VipPassItemController_UI : VipPassItemController
{
    protected override bool FollowsLogin => false;
}

/// <summary>The home's row. It leads to the paywall; where plans are not sold, its button shows the pass and leads to the shop.</summary>
public sealed class VipPassItemControllerUGUI : VipPassRow
{
    /// <summary>The tabs on which a row was seen in this run.</summary>
    public static readonly List<MergeSceneType> listShowImpEventIAP = [];

    public BtnIapUGUI iapForVip = null!;

    /// <summary>The row counts as seen when this point is in view.</summary>
    public Node rdr = null!;

    /// <summary>The line below the title: 0 the benefits, 1 the notice that goes with a price.</summary>
    public UiStates caption = null!;

    public string from = "";
    public bool isCustomItem;
    public MergeSceneType localImp = MergeSceneType.SONGLIST;

    public override void Refresh()
    {
        iapForVip.Enabled = !Player.GetVipPass() && !TabPackagesShop.OffersPlans;
        lbPrice.IfAlive()?.Key = TabPackagesShop.OffersPlans && !Player.GetVipPassNoLimmit() ? "596" : "597";
        caption.Set(iapForVip.Enabled ? 1 : 0);
        if (iapForVip.Enabled) iapForVip.RefeshUI();
    }

    public override void OnFrame()
    {
        if (listShowImpEventIAP.Contains(localImp) || !rdr.IsInView(1)) return;
        listShowImpEventIAP.Add(localImp);
        AnalyticsHelper.LogNormalAnalytic("menu_VIP_imp");
    }

    [Bindable]
    public void OnVipClick()
    {
        if (from.Length == 0) from = "songlist";
        VipSubcriptionCtrl.OpenVipSubPopup(from, "menu");
    }

    public override void OnBuyClick()
    {
        if (iapForVip.Enabled) SceneManager.Instance.OpenPopup(Scenes.ShopPopup, ShopItemType.VipPass);
        else OnVipClick();
    }

    protected override void OnVipDelivered()
    {
        Refresh();
        if (Player.IsVipSubcriptionPurchase) MessageBus.Annouce(new Message(MessageBusType.VipPassPurchased));
    }
}
