// The message bus until it comes; see Interim.cs.
using Starlume.Engine;

namespace Starlume.Interim;

public enum MessageBusType
{
    RemoteConfigFetched = 2130,
}

public sealed record Message(MessageBusType messageType);

public static class MessageBus
{
    public static void Annouce(Message message) => EngineLog.Info($"[message] {message.messageType}");
}
