using Starlume.Engine;

namespace Starlume;

/// <summary>The card that shows how many ads are left until the next song. A tap claims an earned song.</summary>
public sealed class RewardSongUI : Component
{
    public RewardBar bar = null!;
    public Node dot = null!;

    private int _shown;
    private int _target;

    /// <summary>Shows the card, unless today's songs are all earned and claimed.</summary>
    public void InitService()
    {
        Node.Active = AdRewards.Next != null || RewardSongs.Waiting > 0;
        _shown = AdRewards.Watched;
        _target = RewardSongs.Waiting > 0 ? Math.Max(1, _shown) : AdRewards.Next?.Target ?? 0;
        bar.Show(RewardSongs.Waiting > 0 ? _target : _shown, _target);
    }

    public override void OnFrame()
    {
        dot.Active = RewardSongs.Waiting > 0;
        // The bar moves once the ad no longer hides it.
        if (_shown == AdRewards.Watched || AdHelper.Instance.IsBusy) return;
        _shown = AdRewards.Watched;
        bar.Show(_shown, _target, animated: true);
        AudioEffectManager.Instance.PlayFSProgressionSound();
    }

    [Bindable]
    public void OnClick() => RewardSongs.OfferWaiting("result_online");
}
