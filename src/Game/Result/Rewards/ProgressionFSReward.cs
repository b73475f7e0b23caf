using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// An interstitial, framed by the bar of the songs that ads earn. The callback runs once, with or without an ad. A request made while
/// the popup is open is dropped.
/// </summary>
public sealed class ProgressionFSReward : StateView
{
    private const float PauseSeconds = 1.2f;

    private static ProgressionFSReward? _open;

    public RewardSongUI card = null!;

    private Request _request = null!;

    /// <summary>Ignored while the popup is open.</summary>
    /// <param name="isProgressionFlow">The bar is shown.</param>
    /// <param name="isRewardable">An earned song is offered at once; otherwise it waits for the result or the home.</param>
    public static void ShowProgressionFS(bool isProgressionFlow, Action completed, bool isRewardable, string screenName, string placement)
    {
        if (_open.Alive()) return;
        if (!AdHelper.Instance.IsFullAdDue || AdHelper.Instance.IsBusy)
        {
            completed();
            return;
        }

        AnalyticsHelper.LogScreenView(screenName);
        ViewFramework.OpenPopup(nameof(ProgressionFSReward), new Request(isProgressionFlow, completed, isRewardable, placement));
    }

    public override void OnSet(object? data)
    {
        _open = this;
        _request = (Request)data!;
        if (_request.HasBar) card.InitService();
    }

    public override void OnAfterShow() => StartRoutine(Run());

    public override void OnAfterHide()
    {
        _open = null;
        _request.Completed();
    }

    private IEnumerator Run()
    {
        yield return Wait.RealSeconds(PauseSeconds);
        if (!IsOpen) yield break;
        var watched = AdRewards.Watched;
        // The callback ends only a request without an ad, for which the membership video stands in.
        var awaitsCallback = AdsV2.Api.IfAlive() is not { nAdsCached: > 0 };
        yield return AdHelper.Instance.ShowFSAdsForReward(() => awaitsCallback = false, _request.Placement,
            isShowUIProgress: _request.HasBar);
        yield return Wait.While(() => awaitsCallback || AdHelper.Instance.IsBusy);
        if (AdRewards.Watched > watched && card.Node.Active) yield return Wait.RealSeconds(PauseSeconds);
        if (!IsOpen) yield break;
        Close();
        if (_request.IsRewardable) RewardSongs.OfferWaiting(_request.Placement);
    }

    private sealed record Request(bool HasBar, Action Completed, bool IsRewardable, string Placement);
}
