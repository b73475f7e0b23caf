namespace Starlume;

/// <summary>Stub of the app-open ads.</summary>
public sealed partial class AdsHelperV2
{
    public static void ShowAppOpenAds(bool isFirst) { }

    private static void StartAppOpenAds(string country) => AdLog.Info("There are no app-open ads for " + country);
}
