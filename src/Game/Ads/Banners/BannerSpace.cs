namespace Starlume;

/// <summary>The state of the banner's space at the top of the screen, for the layers below the screens.</summary>
public static class BannerSpace
{
    /// <summary>A placement uses the space.</summary>
    public static bool IsInUse { get; set; }

    public static bool IsTopBannerShown => IsInUse && AbtestController.Instance.GetOptionAb(ABName.AB_TOPBANNER_ADS) >= 0;
}

/// <summary>When a banner is due, and where.</summary>
public sealed class ConditionBanner
{
    public int dayDiff;
    public string? locationShow;
    public string? urlBannerAds;
}

/// <summary>The display from which the banner's size follows: the view of the window, read at the first use.</summary>
public static class DisplayMetricsAndroid
{
    public static float Density => DensityDPI / 160f;
    public static float ScaledDensity => Density;
    public static int DensityDPI => (int)Shape.Dpi;
    public static int HeightPixels => (int)Shape.Size.Y;
    public static int WidthPixels => (int)Shape.Size.X;
    public static float XDPI => Shape.Dpi;
    public static float YDPI => Shape.Dpi;

    private static ScreenShape Shape => field ??= ScreenShape.Current;
}
