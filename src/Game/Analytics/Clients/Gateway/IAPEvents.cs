/*
 * Builds the records for subscription offers, their outcome and button clicks. Each method lists
 * its fields under a fixed event name; LogEvent adds the common ones and leaves delivery to
 * EventGateway.Dispatch. Screen, time and choices are plain text and are passed on unchecked.
 */
using Field = (string Key, object? Value);

namespace Starlume;

/// <summary>The gateway's records about subscription offers. A custom key must not repeat one of the record.</summary>
public static class IAPEvents
{
    /// <summary>
    /// The show and close events carry a running count; the click and cancel events below do not.
    /// </summary>
    public static void LogSubCataShow(string screen, string time, int accumulatedCount, params Field[] custom) =>
        LogEvent("sub_cata_show", [("ep_screen", screen), ("ep_time", time), ("ep_accumulated_count", accumulatedCount)], custom);

    public static void LogSubOfferShow(string screen, string time, int accumulatedCount, params Field[] custom) =>
        LogEvent("sub_offer_show", [("ep_screen", screen), ("ep_time", time), ("ep_accumulated_count", accumulatedCount)], custom);

    public static void LogSubOfferClose(string screen, string time, int accumulatedCount, params Field[] custom) =>
        LogEvent("sub_offer_close", [("ep_screen", screen), ("ep_time", time), ("ep_accumulated_count", accumulatedCount)], custom);

    public static void LogSubOfferClick(string screen, string time, params Field[] custom) =>
        LogEvent("sub_offer_click", [("ep_screen", screen), ("ep_time", time)], custom);

    public static void LogSubOfferCancel(string screen, string time, params Field[] custom) =>
        LogEvent("sub_offer_cancel", [("ep_screen", screen), ("ep_time", time)], custom);

    public static void LogButtonClick(string buttonName, string artistChoice, string genreChoice, params Field[] custom) =>
        LogEvent("button_click",
            [("ep_button_name", buttonName), ("ep_artist_choice", artistChoice), ("ep_genre_choice", genreChoice)],
            custom);

    /// <summary>
    /// Three receipt values, four product values, the song name and six common values make
    /// fourteen. The key is song_name without "ep_", so it does not clash with the ep_song_name of
    /// the song groups.
    /// </summary>
    public static void LogSubSuccess(GatewayReceipt receipt, GatewayProduct product, string songName, params Field[] custom) =>
        LogEvent("user_subscription", [.. receipt.Fields(), .. product.Fields(), ("song_name", songName)], custom);

    /// <summary>
    /// Takes no receipt, so the record has neither a transaction id nor token digests.
    /// </summary>
    public static void LogSubFailed(GatewayProduct product, string reason, params Field[] custom) =>
        LogEvent("user_subscription_failed", [.. product.Fields(), ("reason", reason)], custom);

    /// <summary>
    /// A new Guid marks each call, so logging the same offer twice gives two distinct records.
    /// </summary>
    public static void LogEvent(string name, Field[] parameters, params Field[] custom) =>
        EventGateway.Dispatch(name, [.. parameters, .. EventGateway.CommonFields(name, Guid.NewGuid()), .. custom]);
}
