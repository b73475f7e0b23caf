using Starlume.Engine;

namespace Starlume;

/// <summary>Offers diamonds for one video. The ad layer pays them.</summary>
public sealed class GiftPopUp : StateView
{
    public UiNumber amount = null!;
    public UiText text = null!;
    public Node offer = null!;
    public Node done = null!;

    public override void OnSet(object? data) => amount.Value = ConfigManager.Instance.configsFrb?.videoAdsSpecialGiftRuby ?? 0;

    public override void OnEnable() => this.Listen<TypeReward>(MessageBusType.VideoAdsRewarded, OnRewarded);

    [Bindable]
    public void OnWatch()
    {
        if (offer.Active) AdHelper.Instance.ShowRewardedVideoAds(TypeReward.SpecialGiftRuby, "GiftPopUp", "diamond_giftpopup");
    }

    private void OnRewarded(TypeReward kind)
    {
        if (kind != TypeReward.SpecialGiftRuby) return;
        (offer.Active, done.Active) = (false, true);
        text.Key = "reward.yours";
        amount.Node.PopIn();
        AudioEffectManager.Instance.PlayRubyEffect();
        Promotions.CheckAndSentEvent("special_gift");
    }
}
