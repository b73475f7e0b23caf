using Starlume.Engine;

namespace Starlume;

/// <summary>Makes room for a banner at the top of a screen. A stub: there are no banners yet.</summary>
public sealed class BannerLayout : Component
{
    public static bool CheckTopBannerShown() => false;

    /// <summary>Gives the banner's space back to the screen.</summary>
    public void ResetLayout() { }
}
