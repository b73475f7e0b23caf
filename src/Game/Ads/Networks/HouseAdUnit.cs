using Starlume.Engine;

namespace Starlume;

/// <summary>One kind of ad of our own network: it holds at most one loaded ad and shows it as an <see cref="AdCard"/>.</summary>
public sealed class HouseAdUnit(AdKind kind)
{
    private const float ReloadSeconds = 2;
    private const float LateRewardSeconds = 0.5f;
    private static readonly AdError NoFill = new(509, "No ads to show");
    private static readonly AdError CannotShow = new(520, "The ad could not be shown");

    private bool _isLoaded;
    private bool _isLoading;
    private bool _hasLoadFailed;
    private int _showCalls;

    public event Action<AdInfo>? Loaded;
    public event Action<AdError>? LoadFailed;
    public event Action<AdInfo>? Opened;
    public event Action<AdInfo>? ShowSucceeded;
    public event Action<AdError, AdInfo>? ShowFailed;
    public event Action<AdInfo>? Clicked;
    public event Action<string?, AdInfo>? RewardEarned;
    public event Action<AdInfo>? Closed;

    public AdInfo Info { get; private set; } = NewInfo(kind);
    public bool IsReady => _isLoaded && HouseAds.Fill > 0;

    private static HouseAdSdk Sdk => HouseAdSdk.Instance;

    public void Load()
    {
        if (_isLoading) return;
        _isLoading = true;
        Sdk.After(HouseAds.LoadSeconds, FinishLoad);
    }

    /// <summary>The outcome is an event of a later frame. Calls made until then share one ad; each raises its own failure.</summary>
    public void Show(string? placement = null)
    {
        if (_showCalls++ == 0) Sdk.After(0, () => Open(placement));
    }

    /// <summary>The player clicked the ad.</summary>
    public void Click() => Clicked?.Invoke(Info);

    private static AdInfo NewInfo(AdKind kind)
    {
        var unit = kind switch
        {
            AdKind.Interstitial => AdInfo.InterstitialUnit,
            AdKind.Rewarded => AdInfo.RewardedUnit,
            _ => AdInfo.BannerUnit,
        };
        return new(HouseAds.Name, unit, Guid.NewGuid().ToString("N"), "song_card", "1");
    }

    private void FinishLoad()
    {
        _isLoading = false;
        _isLoaded = HouseAds.Fill >= 1 || Rand.Value < HouseAds.Fill;
        var isRepeat = _hasLoadFailed;
        _hasLoadFailed = !_isLoaded;
        if (_isLoaded)
        {
            Info = NewInfo(kind);
            Loaded?.Invoke(Info);
            return;
        }

        // Videos are reloaded until one comes, and only a change of their availability is reported.
        if (kind == AdKind.Rewarded) Sdk.After(ReloadSeconds, Load);
        if (kind != AdKind.Rewarded || !isRepeat) LoadFailed?.Invoke(NoFill);
    }

    private void Open(string? placement)
    {
        var (calls, wasReady, fault, ad) = (_showCalls, IsReady, HouseAds.Fault, Info);
        _showCalls = 0;
        _isLoaded = false;
        if (kind == AdKind.Rewarded) Load();
        if (fault == HouseAdFault.NeverOpens) return;
        if (!wasReady || fault == HouseAdFault.ShowFails || !AdCard.Show(kind, Click, isWatched => Finish(isWatched, fault, placement, ad)))
        {
            for (var call = 0; call < calls; call++) ShowFailed?.Invoke(CannotShow, ad);
            return;
        }

        Opened?.Invoke(ad);
        ShowSucceeded?.Invoke(ad);
        Sdk.CountImpression(ad);
    }

    /// <summary>The reward comes with the close, so that no game goes on behind the card.</summary>
    private void Finish(bool isWatched, HouseAdFault fault, string? placement, AdInfo ad)
    {
        var isEarned = isWatched && kind == AdKind.Rewarded && fault != HouseAdFault.NoReward;
        if (isEarned && fault != HouseAdFault.RewardAfterClose) Reward();
        if (fault != HouseAdFault.NeverReportsClose) Closed?.Invoke(ad);
        if (isEarned && fault is HouseAdFault.RewardAfterClose or HouseAdFault.RewardTwice) Sdk.After(LateRewardSeconds, Reward);

        void Reward() => RewardEarned?.Invoke(placement, ad);
    }
}
