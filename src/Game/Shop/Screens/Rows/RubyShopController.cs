using Starlume.Engine;

namespace Starlume;

/// <summary>The shop's diamonds: the packages, and a few for a video or, for members, once a day.</summary>
public sealed class RubyShopController : Component
{
    private const string Placement = "diamond_shop";

    public UiText txtFreeRubyGet = null!;
    public List<RubyShopItem> items = [];

    /// <summary>0 for a video, 1 when a member can collect, 2 when the member has.</summary>
    public UiStates freeRubyVS = null!;
    public UiButton freeBtn = null!;

    /// <summary>In the last state: how long until the next ones.</summary>
    public UiText nextFree = null!;

    /// <summary>The diamonds of each package. An empty remote list is replaced before any row can hide for lack of it.</summary>
    public static List<int> DiamondAmounts
    {
        get
        {
            var config = ConfigManager.Instance.configsFrb;
            return config.iap_values is { Count: > 0 } amounts ? amounts : config.iap_values = [50, 120, 300];
        }
    }

    public override void OnEnable()
    {
        this.Listen(MessageBusType.ProductPurchased, OnProductPurchased);
        DayPass.Follow(this, ShowFreeState);
        ShowFreeState();
    }

    public override void OnStart() => MessageBus.Annouce(new Message(MessageBusType.CompletedIAPLocalization));

    [Bindable]
    public void ShowVideoAds()
    {
        if (VipSubcriptionCtrl.IsEnableRewardVideoVIP)
        {
            AdHelper.Instance.ShowRewardedVideoAds(TypeReward.Ruby, "BuyDiamondPopUp", Placement);
        }
        else if (VipSubcriptionCtrl.CanCollectDiamondByRewardVideo)
        {
            VipSubcriptionCtrl.CollectDiamond(recordTime: true);
            ShowFreeState();
        }
    }

    private void OnProductPurchased(Message message)
    {
        if (message.data is StorePackage package && package.ToString().Contains("Diamond")) SceneManager.Instance.SetLoadingVisible(false);
        ShowFreeState();
    }

    private void ShowFreeState()
    {
        txtFreeRubyGet.Text =
            "x" + (VipSubcriptionCtrl.IsEnableRewardVideoVIP ? AdHelper.DiamondsFor(Placement) : VipSubcriptionCtrl.CollectableDiamonds);
        var state = VipSubcriptionCtrl.IsEnableRewardVideoVIP ? 0 : VipSubcriptionCtrl.CanCollectDiamondByRewardVideo ? 1 : 2;
        freeRubyVS.Set(state, animated: false);
        if (state == 2) nextFree.SetKey("shop.again_in", VipSubcriptionCtrl.HoursToDiamonds);
        freeBtn.Interactable = state != 2;
    }
}
