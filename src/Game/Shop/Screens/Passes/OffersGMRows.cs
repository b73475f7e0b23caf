/*
 * Gives the test menu rows that open offers directly, a switch for offers that open unasked, and a
 * way to end a day pass soon. Each row holds a delegate, so what it opens is worked out when it
 * runs. The album row then takes the first active album, or "1" if none is active.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The testers' ways to the offers that are seldom due, or that nothing else opens.</summary>
internal sealed class OffersGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        GMScreen.Popup(Scenes.VipPassByDayActivePopup, () => 24),
        GMScreen.Popup(Scenes.VIPAlbumPromotePopup,
            () => VIPAlbumPromotePopup.PromoteData.For(PromoteAlbumHelper.ActiveAlbums.FirstOrDefault("1"))),
        new GMScreen(Scenes.VipBarPopup, () => ViewFramework.OpenOverlay(nameof(VipBarPopup))),
        new GMCall(GMGroup.Screens, nameof(PromoteVIPVideoPopup),
            () => PromoteVIPVideoHelper.ShowPromotionVideo(PromoteVIPVideoHelper.INTERSTITIAL, "gm", null)),
        new GMCall(GMGroup.Screens, nameof(IntroductoryOfferPopup), () => PayAsYouGoHelper.ShowOfferFromNotification()),
        new GMCall(GMGroup.Screens, nameof(VippassDiscountPopUp), OpenDiscount),
        new GMSwitch(GMGroup.Player, "Offers open by themselves", static () => UnaskedOffers.IsOn,
            static isOn => UnaskedOffers.IsOn = isOn),
        new GMCall(GMGroup.Player, "Day pass ends in 10 seconds", ShortenPass),
    ];

    private static void OpenDiscount()
    {
        var service = DiscountSongsService.Instance;
        // Reuses the component if the node has one; it is set up before the popup opens.
        service.vippass = service.Node.GetOrAdd<VippassDiscount>();
        service.vippass.InitVippassDiscount();
        VippassDiscountPopUp.Open();
    }

    private static void ShortenPass()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        profile.ActiveVipPassByDay(0);
        // Set after the activation, so that this expiry stands: at 12:00:00 it becomes 12:00:10.
        profile.VipPassByDayData.expiryDay = Clock.Now.AddSeconds(10);
    }
}
