namespace Starlume;

/// <summary>The membership offers that may follow a result.</summary>
public static class ResultOffers
{
    /// <summary>
    /// Opens the introductory offer, the free day pass or a running pass's reminder, whichever is due first; returns whether it did.
    /// </summary>
    public static bool ShowFirstDue()
    {
        if (ABTestManager.Instance.IsInKidMode) return false;
        // Both questions keep the pass's records, so they are asked after every result.
        DayPass.CloseIfOverdue();
        DayPass.RecordEnd();
        var isPassDue = DayPass.CheckShowVipPass;
        var isReminderDue = DayPass.isShowBenefitsPopup && !PlayerDataService.Instance.GetVipPassNoLimmit();
        if (PayAsYouGoHelper.CheckAndShowOfferPopup() || (isPassDue && DayPass.OfferOneDay())) return true;
        // A pass that ran out closes silently: the free one is offered again next.
        if (!isReminderDue || !PlayerDataService.Instance.GetVipPass()) return false;
        DayPass.ShowBenefits();
        return true;
    }
}
