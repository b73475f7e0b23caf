/*
 * Plays through an interstitial's life without an SDK. Each request or show first asks the base
 * class, then draws its outcome at once and reports it after a delay through the same handlers
 * that a real adapter would call. A successful show opens the fake ad, may report a click and
 * schedules the close, which hides it again.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>An adapter for testers that fakes interstitial loads and shows by chance. Times are seconds.</summary>
public sealed class AdsV2_Mockup : AdsNetworkBase
{
    private const int Draws = 100_000;
    private const float ShowDelay = 0.1f;

    public string adsNetworkId = "mockup";

    /// <summary>Active while the fake ad is open.</summary>
    public Node? mockupUI;
    public float cacheSuccessProbability = 0.5f;
    public float minResponseTime = 0.01f;
    public float maxResponseTime = 5;
    public float showSuccessProbability = 0.5f;
    public float clickProbability = 0.5f;
    public float minCloseTime = 0.01f;
    public float maxCloseTime = 5;

    public override string id => adsNetworkId;
    public override bool Inter_HasCached => Inter_isRequestSucceed;

    /// <summary>
    /// There is nothing to wait for, so initialisation completes within this call.
    /// </summary>
    public override void DoInit() => OnSDKInitCompleted();

    public override bool Inter_Request()
    {
        if (!base.Inter_Request()) return false;
        // The draw becomes a fraction: at 0.5, a draw of 50,000 gives 0.5 and succeeds, while
        // 50,001 fails.
        var succeeds = cacheSuccessProbability >= Rand.Range(0, Draws) / (float)Draws;
        Async.Call(succeeds ? Inter_OnRequestSuccess : () => Inter_OnRequestFail(null), Rand.Range(minResponseTime, maxResponseTime));
        return true;
    }

    public override bool Inter_Show()
    {
        if (!base.Inter_Show()) return false;
        Async.Call(Rand.Value <= showSuccessProbability ? Inter_OnShowSucess : () => Inter_OnShowFail(null), ShowDelay);
        return true;
    }

    public override void Inter_OnShowSucess()
    {
        if (mockupUI.Alive()) mockupUI.Active = true;
        base.Inter_OnShowSucess();
        // The click is reported in the same call as the show, and so before the close scheduled
        // below.
        if (Rand.Value <= clickProbability) Inter_OnAdsClick();
        Async.Call(Inter_OnAdsClosed, Rand.Range(minCloseTime, maxCloseTime));
    }

    public override void Inter_OnAdsClosed()
    {
        if (mockupUI.Alive()) mockupUI.Active = false;
        base.Inter_OnAdsClosed();
    }
}
