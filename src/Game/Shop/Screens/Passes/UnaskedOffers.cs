namespace Starlume;

/// <summary>The offers that open by themselves. They ship switched off; testers can have them for a run.</summary>
public static class UnaskedOffers
{
    private const string PromotedAlbum = "6";
    private const int SongsBeforeFreeDay = 6;

    public static bool IsOn
    {
        get => VipSubcriptionCtrl.CanShowVipPromote;
        set
        {
            var config = ConfigManager.Instance.configsFrb;
            config.vipsubConfig.data.Find(static flag => flag.keyId == VipSubcriptionConfig.IdVipTab.PROMOTE_POPUP)?.valueFlag = value;
            config.vipBarConfig.enableHome = config.vipBarConfig.enableResult = value;
            config.introductoryOfferConfig.enable = value;
            IAPManager.Instance.InitABTestServices();
            // On one result in the second session of a day.
            config.globalConfig.offerResultConfig = value ? new() { vipresult_session = 2, vipresult_timeeachsession = [0, 1] } : new();
            VipPassController.GetVipPassByDayConfig.songStartShowVipPass = value ? SongsBeforeFreeDay : int.MaxValue;
            PromoteAlbumHelper.GetAlbumConfig(PromotedAlbum)?.songStart = value ? [20, 80] : [];
        }
    }
}
