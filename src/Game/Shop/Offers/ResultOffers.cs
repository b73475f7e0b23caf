namespace Starlume;

/// <summary>The membership offers that may follow a result.</summary>
public static class ResultOffers
{
    /// <summary>Opens the introductory offer, the free day pass or the reminder of a pass, whichever is due first; returns whether it did.</summary>
    public static bool ShowFirstDue()
    {
        if (ABTestManager.Instance.IsInKidMode) return false;
        // Both questions keep the pass's records, so they are asked after every result.
        var isPassDue = VipPassController.CheckShowVipPass;
        var isReminderDue = VipPassController.isShowBenefitsPopup && !PlayerDataService.Instance.GetVipPassNoLimmit();
        if (PayAsYouGoHelper.CheckAndShowOfferPopup() || (isPassDue && VipPassController.OfferOneDay())) return true;
        if (!isReminderDue) return false;
        if (PlayerDataService.Instance.GetVipPass()) VipPassController.ShowBenefits();
        else VipSubcriptionCtrl.OpenVipSubPopup("vip_pass_expired", "result");
        return true;
    }
}
