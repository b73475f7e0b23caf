/*
 * Shows the diamond amount with either a watch or a collect button, depending on the VIP switch.
 * Watching only starts the ad, and the VideoAdsRewarded message later leads to OnRewarded;
 * collecting adds and saves the diamonds itself, then calls OnRewarded directly. Both ways end
 * there, where the gift is marked taken and offer gives way to done.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Offers diamonds for one video. The ad layer pays them; a member who is spared videos just collects them.</summary>
public sealed class GiftPopUp : StateView
{
    public UiNumber amount = null!;
    public UiText text = null!;
    public Node offer = null!;
    public Node watch = null!;
    public Node collect = null!;
    public Node done = null!;

    private static int Diamonds => ConfigManager.Instance.configsFrb.videoAdsSpecialGiftRuby;

    public override void OnSet(object? data)
    {
        amount.Value = Diamonds;
        watch.Active = VipSubcriptionCtrl.IsEnableRewardVideoVIP;
        collect.Active = !watch.Active;
        text.Node.Active = watch.Active;
    }

    public override void OnEnable() => this.Listen<TypeReward>(MessageBusType.VideoAdsRewarded, OnRewarded);

    [Bindable]
    public void OnWatch()
    {
        if (offer.Active) AdHelper.Instance.ShowRewardedVideoAds(TypeReward.SpecialGiftRuby, "GiftPopUp", "diamond_giftpopup");
    }

    [Bindable]
    public void OnCollect()
    {
        // The offer node doubles as the "not yet taken" flag, so a second click adds nothing.
        if (!offer.Active) return;
        PlayerDataService.Instance.AddRuby(Diamonds, isDelay: false);
        PlayerDataService.Instance.ForceSave(true);
        OnRewarded(TypeReward.SpecialGiftRuby);
    }

    private void OnRewarded(TypeReward kind)
    {
        // The message is also heard for videos with other rewards, which must not use up this
        // gift.
        if (kind != TypeReward.SpecialGiftRuby) return;
        SpecialGift.MarkTaken();
        (offer.Active, done.Active) = (false, true);
        text.Key = "reward.yours";
        amount.Node.PopIn();
        AudioEffectManager.Instance.PlayRubyEffect();
        Promotions.CheckAndSentEvent("special_gift");
    }
}
