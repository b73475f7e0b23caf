using Google.Protobuf;

namespace Zelltone.server.protobuf.SL.Dataclass;

/// <summary>
/// Reads messages with the protocol's own limits. Fields that a message does not know are dropped, so that it never passes on what it
/// did not understand.
/// </summary>
public static class ProtocolReader
{
    public const int MaxBytes = 64 * 1024 * 1024;
    public const int MaxDepth = 64;

    /// <exception cref="InvalidProtocolBufferException">The input is malformed, cut off, too long or nested too deeply.</exception>
    public static T Read<T>(byte[] input) where T : IMessage<T>, new()
    {
        // Twice: a parser that drops unknown fields takes the limits, but skips fields of a type that does not exist.
        var parser = new MessageParser<T>(static () => new T());
        using var limited = CodedInputStream.CreateWithLimits(new MemoryStream(input), MaxBytes, MaxDepth);
        parser.ParseFrom(limited);
        return parser.WithDiscardUnknownFields(true).ParseFrom(input);
    }
}
