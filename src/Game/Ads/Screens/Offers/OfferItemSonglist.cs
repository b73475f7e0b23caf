using Starlume.Engine;

namespace Starlume;

/// <summary>A row of the song list that offers diamonds for a video. Some members collect them without one.</summary>
public abstract class DiamondOfferRow : ItemInSongList
{
    protected const string Origin = "Songlist";

    public Node lblOfferWall = null!;
    public Node lblVideoRw = null!;
    public UiText txtDiamond = null!;

    /// <summary>How much of the row takes a click: 0 outside the A/B test, else its option plus 1.</summary>
    public UiStates? touchZoneVS;

    /// <summary>One state for each <see cref="Offer"/>.</summary>
    public UiStates collectVS = null!;

    protected enum Offer { Video, Collect, Collected }

    protected abstract Offer Current { get; }
    protected abstract int Diamonds { get; }

    public override void OnStart()
    {
        var zone = AbtestController.Instance.GetOptionAb(ABName.AB_TOUCH_ZONE_BTN_PLAY) + 1;
        if (touchZoneVS.Alive()) touchZoneVS.Set(Math.Clamp(zone, 0, touchZoneVS.States.Count - 1), animated: false);
    }

    public override void OnEnable()
    {
        Refresh();
        this.Listen(MessageBusType.VipSubscriptionPurchased, Refresh);
        DayPass.Follow(this, Refresh);
    }

    [Bindable]
    public void ShowOfferwallButtonClicked()
    {
        if (VipSubcriptionCtrl.IsEnableRewardVideoVIP) Watch();
        else Collect();
        Refresh();
    }

    protected abstract void Watch();
    protected abstract void Collect();

    private void Refresh()
    {
        lblOfferWall.Active = MyOfferWall.UsesOfferWall;
        lblVideoRw.Active = !MyOfferWall.UsesOfferWall;
        txtDiamond.SetKey("889", Diamonds);
        collectVS.Set((int)Current, animated: false);
    }
}

/// <summary>The offer that can be taken again, up to the daily allowance of videos.</summary>
public sealed class OfferItemSonglist : DiamondOfferRow
{
    protected override Offer Current => VipSubcriptionCtrl.IsEnableRewardVideoVIP ? Offer.Video
        : VipSubcriptionCtrl.CanCollectDiamondByRewardVideo ? Offer.Collect : Offer.Collected;

    protected override int Diamonds => Current == Offer.Video ? AdHelper.DiamondsFor(Origin) : VipSubcriptionCtrl.CollectableDiamonds;

    protected override void Watch() => MyOfferWall.Instance.ShowOfferwallButtonClicked(Origin);

    protected override void Collect()
    {
        if (VipSubcriptionCtrl.CanCollectDiamondByRewardVideo) VipSubcriptionCtrl.CollectDiamond(recordTime: true);
    }
}

/// <summary>The larger offer that is made once. Its row fades when it has been taken, and the list is built again without it.</summary>
public sealed class OfferItemSonglistOncetime : DiamondOfferRow
{
    private const float FadeSeconds = 1;

    public UiGroup fadeCanvas = null!;

    public bool isMaxLimited => true;

    // The template of this row shows its claim button in the last state.
    protected override Offer Current => VipSubcriptionCtrl.IsEnableRewardVideoVIP ? Offer.Video : Offer.Collected;

    protected override int Diamonds => MyOfferWall.OnceTimeDiamonds;

    public override void OnEnable()
    {
        base.OnEnable();
        this.Listen<TypeReward>(MessageBusType.VideoAdsRewarded, kind =>
        {
            if (kind != TypeReward.RubyOnceTime) return;
            LogV2.Log("Finish Total Limit ruby can claim");
            Fade();
        });
        // The list may bring the row back before it has heard of the claim.
        if (MyOfferWall.IsOnceTimeClaimed) Fade();
    }

    protected override void Watch() => MyOfferWall.Instance.ShowOfferwallButtonClickedOnceTime(Origin);

    protected override void Collect()
    {
        MessageBus.Annouce(new Message(MessageBusType.OnGotRewardadsByVip, TypeReward.RubyOnceTime));
        Fade();
    }

    private void Fade()
    {
        if (!fadeCanvas.Interactable) return;
        fadeCanvas.Interactable = false;
        fadeCanvas.TakesTouches = false;
        Tween.Between(fadeCanvas, 1, 0, FadeSeconds, alpha => fadeCanvas.Alpha = alpha)
            .OnDone(static () => MessageBus.Annouce(new Message(MessageBusType.OnRefreshSonglist)));
    }
}
