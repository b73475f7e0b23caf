using Starlume.Engine;

namespace Starlume;

/// <summary>Creates the node of the ad layer.</summary>
public static class AdsStart
{
    /// <summary>Returns the core, which is created on first use. The analytics come first, so that they miss no event.</summary>
    public static AdsV2 EnsureCore()
    {
        if (AdsV2.Api.Alive()) return AdsV2.Api;
        var node = new Node(nameof(AdsV2));
        node.Add<AdsAnalyticsHelper>();
        node.Add<AdsV2_IronSrc>();
        return node.Add<AdsV2>();
    }
}
