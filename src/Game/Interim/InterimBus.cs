// The message bus until it comes; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

/// <summary>
/// A member added without a number would take the one after the member above it.
/// </summary>
public enum MessageBusType
{
    LifeChanged = 13,
    UnlockAllFreeSong = 14,
    DiamondChanged = 15,
    DiamondChangedDelayForMenuShow = 16,
    CoinChanged = 17,
    UserLevelChanged = 18,
    ProductPurchased = 26,
    OnBuySong = 39,
    GachaKeyChange = 2011,
    FavoriteChanged = 2038,
    ActiveVipPassByDay = 2075,
    ClosePlaylist = 2120,
    RemoteConfigFetched = 2130,
}

public sealed record Message(MessageBusType messageType, object? data = null);

public static class MessageBus
{
    /// <summary>
    /// Only writes the type to the log: the data is left out, and no listener is called.
    /// </summary>
    public static void Annouce(Message message) => EngineLog.Info($"[message] {message.messageType}");
}
