using System.Collections;
using Starlume.Engine;

namespace Starlume;

// The launch of an offer wall. No provider is connected, so it ends in its time-out unless it is reset.
public sealed partial class AdHelper
{
    private const float OfferWallSeconds = 8;

    /// <summary>Changes with each launch and reset, which cancels the pending time-out.</summary>
    public int indexOfferWall { get; private set; }

    public void ShowOfferWall(string fromSrc)
    {
        if (!ConfigManager.Instance.configs.ENABLE_OFFERWALL) return;
        AnalyticsHelper.LogNormalAnalytic("OW_launch", "From", fromSrc);
        SceneManager.Instance.SetLoadingVisible();
        StartRoutine(TimeOutOfferWall(++indexOfferWall));
    }

    public void ResetOfferWall(bool isError)
    {
        indexOfferWall++;
        SceneManager.Instance.SetLoadingVisible(false);
        if (isError) MyOfferWall.ShowMessage(Localization.Get("1226"));
    }

    private IEnumerator TimeOutOfferWall(int launch)
    {
        yield return Wait.RealSeconds(OfferWallSeconds);
        if (indexOfferWall == launch) ResetOfferWall(isError: true);
    }
}
