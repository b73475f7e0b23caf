using Starlume.Engine;

namespace Starlume;

/// <summary>What an impression earned, in millionths of the currency.</summary>
public readonly record struct AdValue(long Micros, string CurrencyCode);

/// <summary>
/// A loaded app-open ad or image interstitial of our own network. It passes the mediation by, follows the settings of
/// <see cref="HouseAds"/>, and can be shown once.
/// </summary>
public sealed class HouseOpenAd(string unitId)
{
    private bool _isUsed;

    public event Action<AdValue>? Paid;
    public event Action? Clicked;
    public event Action? Opened;
    public event Action? Closed;
    public event Action? ShowFailed;

    public string UnitId => unitId;

    public bool CanShowAd => !_isUsed && HouseAds.Fill > 0;

    public static void Initialize(Action onCompleted) => HouseAdSdk.Instance.After(0, onCompleted);

    /// <summary>Calls back with null when there is no ad.</summary>
    public static void Load(string unitId, Action<HouseOpenAd?> onLoaded) => HouseAdSdk.Instance.After(HouseAds.LoadSeconds,
        () => onLoaded(HouseAds.Fill >= 1 || Rand.Value < HouseAds.Fill ? new HouseOpenAd(unitId) : null));

    public void Show()
    {
        var opens = CanShowAd && HouseAds.Fault is not (HouseAdFault.ShowFails or HouseAdFault.NeverOpens);
        _isUsed = true;
        if (!opens || !AdCard.Show(AdKind.Interstitial, () => Clicked?.Invoke(), _ => Closed?.Invoke()))
        {
            ShowFailed?.Invoke();
            return;
        }

        Opened?.Invoke();
        if (HouseAds.Revenue > 0) Paid?.Invoke(new((long)Math.Round(HouseAds.Revenue * 1e6), "USD"));
    }

    public void Destroy() => _isUsed = true;
}
