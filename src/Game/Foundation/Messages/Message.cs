namespace Starlume;

/// <summary>A happening that any screen or service may follow: its type, and what goes with that type.</summary>
public sealed class Message(MessageBusType messageType = MessageBusType.NONE, object? data = null)
{
    public MessageBusType messageType = messageType;
    public object? data = data;
}
