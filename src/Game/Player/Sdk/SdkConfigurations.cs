namespace Zelltone.ZelSDK;

// The settings of SDK services that a catalogue may add. The shipped catalogue has none of them, and no keys ship.

/// <summary>The keys and ids of the attribution service.</summary>
public sealed class AppsFlyerConfiguration
{
    public string IOSDevKey = "";
    public string AndroidDevKey = "";
    public string IOSAppID = "";
    public string AndroidAppID = "";
}

/// <summary>The keys of the mediation service.</summary>
public sealed class IronSourceConfiguration
{
    public string IOSKey = "";
    public string AndroidKey = "";
}

/// <summary>The key and the ad units of the ad service.</summary>
public sealed class MaxConfiguration
{
    public string SDKKey = "";
    public string IOSBannerID = "";
    public string IOSInterstitialID = "";
    public string IOSRewardID = "";
    public string AndroidBannerID = "";
    public string AndroidInterstitialID = "";
    public string AndroidRewardID = "";
}
