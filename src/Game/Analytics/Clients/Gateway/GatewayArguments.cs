/*
 * Turns typed arguments into the key and value pairs of a gateway record. The event families join
 * the arrays that Fields returns, and EventGateway.Dispatch makes a dictionary of them, so groups
 * used together must not share a key. The keys are what receivers see, so renaming one changes the
 * data and not just the code.
 */
using System.Security.Cryptography;
using System.Text;
using Field = (string Key, object? Value);

namespace Starlume;

// Groups of arguments that several gateway events share, each with its keys in the record.

public sealed record GatewayAd(string connection, string location, int accumulatedCount)
{
    public Field[] Fields() => [("ep_connection", connection), ("ep_location", location), ("ep_accumulated_count", accumulatedCount)];
}

/// <summary>
/// Contains the ad's own three fields, so an event must not add ad.Fields() a second time. Its song
/// keys are also in GatewaySong, which rules out joining the two.
/// </summary>
public sealed record GatewayAdShow(GatewayAd ad, string songQVNId, string songName, string songUnlockType)
{
    public Field[] Fields() =>
        [.. ad.Fields(), ("ep_song_qvn_id", songQVNId), ("ep_song_name", songName), ("ep_song_unlock_type", songUnlockType)];
}

public sealed record GatewaySong(
    string songQVNId, string songName, string songMode, int songOrder, string songUnlockType, string songPlayType, string connection)
{
    public Field[] Fields() =>
    [
        ("ep_song_qvn_id", songQVNId), ("ep_song_name", songName), ("ep_song_mode", songMode), ("ep_song_order", songOrder),
        ("ep_song_unlock_type", songUnlockType), ("ep_song_play_type", songPlayType), ("ep_connection", connection),
    ];
}

/// <summary>
/// Both keys are also in GatewayAd, so a record can take one of the two groups but not both.
/// </summary>
public sealed record GatewayPlace(string location, int accumulatedCount)
{
    public Field[] Fields() => [("ep_location", location), ("ep_accumulated_count", accumulatedCount)];
}

public sealed record GatewayResult(
    int songProgress, int songScore, int songPlayTime, int songLastNote, int songPlayTimeMIDI, int currencyEarned)
{
    public Field[] Fields() =>
    [
        ("ep_song_progress", songProgress), ("ep_song_score", songScore), ("ep_song_playtime", songPlayTime),
        ("ep_song_last_note", songLastNote), ("ep_song_playtime_midi", songPlayTimeMIDI), ("ep_currency_earned", currencyEarned),
    ];
}

/// <summary>
/// Only the screen key has the prefix "ep_"; the other three go without it.
/// </summary>
public sealed record GatewayProduct(string productId, string price, string currency, string screen)
{
    public Field[] Fields() => [("product_id", productId), ("price", price), ("currency", currency), ("ep_screen", screen)];
}

/// <summary>The tokens enter a record as digests, which identify a purchase but cannot redeem it.</summary>
public sealed class GatewayReceipt(string transactionId, string token1, string token2)
{
    /// <summary>
    /// The transaction id is passed on as it is; only the tokens are hashed.
    /// </summary>
    public Field[] Fields() => [("transaction_id", transactionId), ("token_1", Digest(token1)), ("token_2", Digest(token2))];

    /// <summary>
    /// SHA-256 over the UTF-8 bytes gives 64 lowercase hex digits. Equal tokens give equal digests,
    /// so records of one purchase can still be matched.
    /// </summary>
    private static string Digest(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));
}
