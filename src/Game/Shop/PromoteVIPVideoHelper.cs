namespace Starlume;

/// <summary>Stub of the membership video that stands in for a missing ad. The callback is told whether it was watched.</summary>
public static class PromoteVIPVideoHelper
{
    /// <summary>Returns whether the video is shown.</summary>
    public static bool CheckAndShowPromoteVIPVideo(string kind, string placement, Action<bool> callback) => false;

    public static void ShowPromotionVideo(string kind, string placement, Action<bool> callback) => callback(false);
}
