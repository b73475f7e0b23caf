/*
 * Decides whether membership offers may show, from the player's tests, membership, install day and
 * counted events. ABOptimizeSubPopup is the gate for the two properties after it. Those two also
 * write to Prefs when they allow an offer on a one-time or daily ground, so a second read can
 * answer differently: read them once, when the offer is really due.
 */
using System.Text.Json;
using kesso.JsonExpression;
using Starlume.Engine;

namespace Starlume;

public sealed partial class ABTestManager
{
    private const string OfferDayKey = "session_sub_daydiff";

    public bool AbSubSegmentEnabled => IsIn(ABName.AB_SUB_SEGMENT);

    /// <summary>The player meets the configuration's condition of the free membership offer.</summary>
    public bool AbSubSegment_IsUserValid
    {
        get
        {
            var condition = ConfigManager.Instance.configsFrb.freeVipOfferCondition;
            // No condition means no offer, and so does one that raises a JsonException; other
            // exceptions reach the caller.
            if (string.IsNullOrWhiteSpace(condition))
                return false;
            try
            {
                return JsonExpressionEvaluator.IsMatch(condition);
            }
            catch (JsonException exception)
            {
                LogV2.LogError("The configuration's freeVipOfferCondition cannot be read: " + exception.Message, verbose: true);
                return false;
            }
        }
    }

    public bool IsShowNewVipBenefit
    {
        get
        {
            _ = IsPlaylistEnabled;
            return IsIn(ABName.AB_ONBOARDING_VIP);
        }
    }

    public bool ABOptimizeSubPopup => IsIn(ABName.AB_OPTIMIZE_VIP_SUB) && !PlayerDataService.Instance.GetVipPass();

    /// <summary>The offer may show after this result: once early at the fifth start, once at the eighth, then now and again.</summary>
    public bool ABOptimizeSubPopup_CanShowInResult
    {
        get
        {
            if (!ABOptimizeSubPopup)
                return false;
            var day = PlayerDataService.Instance.install_day_0h;
            var starts = AnalyticsHelper.GetAccumulatedCount("me_start", 1);
            // TakeOnce has to stand last, so that its key is used up only when day and count fit.
            // On day 1 at the fifth start the first read gives true; the next one falls through to
            // the rule below.
            if ((day <= 1 && starts == 5 && TakeOnce("sub_offer_show_aha"))
                || (day <= 6 && starts == 8 && TakeOnce("sub_offer_show_habit")))
                return true;
            return VipSubcriptionCtrl.DelayNextResult || AnalyticsHelper.GetAccumulatedCount("song_result", 1) == 3;
        }
    }

    /// <summary>Once a day for players of the test, always for the others.</summary>
    public bool SessionSubOptmize
    {
        get
        {
            // Players outside the test, and members, leave the stored day alone.
            if (!ABOptimizeSubPopup)
                return true;
            var day = PlayerDataService.Instance.install_day_0h;
            // The fallback of -1 keeps day 0 from looking like a day on which the offer was
            // already made.
            if (Prefs.GetInt(OfferDayKey, -1) == day)
                return false;
            Prefs.SetInt(OfferDayKey, day);
            Prefs.Save();
            return true;
        }
    }

    /// <summary>
    /// True for the first call with a key, false from then on, even after a restart, as the mark is
    /// saved at once.
    /// </summary>
    private static bool TakeOnce(string key)
    {
        if (Prefs.GetInt(key) == 1)
            return false;
        Prefs.SetInt(key, 1);
        Prefs.Save();
        return true;
    }
}
