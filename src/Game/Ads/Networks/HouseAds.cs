namespace Starlume;

/// <summary>How a show of our own ad network goes wrong, for testers.</summary>
public enum HouseAdFault
{
    None,
    ShowFails,
    NeverOpens,
    NeverReportsClose,
    NoReward,
    RewardAfterClose,
    RewardTwice,
}

/// <summary>The settings of our own ad network. Testers change them on their panel, for one run.</summary>
public static class HouseAds
{
    public const string Name = "Starlume";

    /// <summary>The share of loads that succeed. At 0 the ads that are loaded already are gone too.</summary>
    public static float Fill { get; set; } = 1;
    public static float LoadSeconds { get; set; } = 0.2f;
    public static HouseAdFault Fault { get; set; }

    /// <summary>How long a rewarded video must be watched.</summary>
    public static float VideoSeconds { get; set; } = 5;

    /// <summary>US dollars reported for an impression; at 0 it carries no revenue.</summary>
    public static double Revenue { get; set; }
}

public enum AdKind { Interstitial, Rewarded, Banner }

public enum AdBannerPosition { Top = 1, Bottom = 2 }

/// <summary>Our network has one size of banner, which adapts to the window.</summary>
public enum AdBannerSize { Smart }

/// <summary>What the SDK tells about an ad.</summary>
public sealed record AdInfo(string Network, string AdUnit, string AuctionId, string InstanceName, string InstanceId)
{
    public const string InterstitialUnit = "interstitial";
    public const string RewardedUnit = "rewarded_video";
    public const string BannerUnit = "banner";
}

public sealed record AdError(int Code, string Description);

/// <summary>An ad was seen. The revenue is in US dollars.</summary>
public sealed record AdImpression(AdInfo Ad, double? Revenue);

/// <summary>What the SDK is told about the player.</summary>
public sealed record AdSegment(int? age, string? gender, bool isPaying, long? userCreationDate);
