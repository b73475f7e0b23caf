/*
 * Gives testers direct ways to deliver a package by its id and to open the song shop and its
 * popups without a purchase.
 */
namespace Starlume;

/// <summary>The testers' rows of the store and the song shop.</summary>
internal sealed class StoreGMRows : IGMRows
{
    public IEnumerable<GMRow> Rows =>
    [
        new GMField(GMGroup.Player, "Deliver package", () => "", IAPManager.Instance.BuyProductID),
        new GMCall(GMGroup.Screens, "Song shop", () => ShopTabController.Open()),
        new GMCall(GMGroup.Screens, "Draw a discount song", () =>
        {
            // The draw comes first because Open passes on the song offered at that moment.
            DiscountSongsService.Instance.InitSongsPremium();
            DailyDiscountSongPopUp.Open();
        }),
        GMScreen.Popup(Scenes.SongPurchasedPopup, () => ConfigManager.Instance.configSongData?.GetLastSong()),
    ];
}
