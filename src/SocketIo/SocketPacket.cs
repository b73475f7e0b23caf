using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.SocketIo;

/// <summary>The first character of every message: the packets of Engine.IO 4, which keep the connection.</summary>
public static class EnginePacket
{
    public const char Open = '0';
    public const char Close = '1';
    public const char Ping = '2';
    public const char Pong = '3';
    public const char Message = '4';
}

/// <summary>The packets of socket.io 5, which travel in an <see cref="EnginePacket.Message"/>.</summary>
public enum SocketPacketType { Connect, Disconnect, Event, Ack, ConnectError }

/// <summary>One packet of the default namespace. Packets with binary attachments are not supported.</summary>
/// <param name="Id">Asks for an acknowledgement, or names the event that is acknowledged.</param>
public sealed record SocketPacket(SocketPacketType Type, JsonNode? Data = null, int? Id = null)
{
    private static readonly JsonDocumentOptions Strict = new() { AllowDuplicateProperties = false, MaxDepth = 32 };
    private static readonly JsonSerializerOptions Plain = new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    /// <summary>The name of an event; null for other packets.</summary>
    public string? EventName => Type == SocketPacketType.Event ? (string?)Data![0] : null;

    /// <summary>The first argument of an event.</summary>
    public JsonNode? Argument => Data is JsonArray { Count: > 1 } items ? items[1] : null;

    public static SocketPacket Event(string name, JsonNode? argument, int? id = null) =>
        new(SocketPacketType.Event, argument == null ? new JsonArray(name) : new JsonArray(name, argument), id);

    public static SocketPacket Ack(int id, JsonNode? answer) => new(SocketPacketType.Ack, new JsonArray(answer), id);

    /// <param name="message">What follows the <see cref="EnginePacket.Message"/>.</param>
    /// <returns>Null for what is malformed or not supported.</returns>
    public static SocketPacket? Parse(ReadOnlySpan<char> message)
    {
        if (message is [] or [< '0' or > '4', ..]) return null;
        var type = (SocketPacketType)(message[0] - '0');
        message = message[1..];
        if (message is ['/', ..]) return null;
        var digits = message.IndexOfAnyExceptInRange('0', '9');
        if (digits < 0) digits = message.Length;
        int? id = null;
        if (digits > 0)
        {
            if (!int.TryParse(message[..digits], out var number)) return null;
            id = number;
        }

        if (!TryParse(message[digits..], out var data)) return null;
        var isSound = type switch
        {
            SocketPacketType.Event => data is JsonArray { Count: > 0 } items && items[0]?.GetValueKind() == JsonValueKind.String,
            SocketPacketType.Ack => data is JsonArray && id != null,
            _ => true,
        };
        return isSound ? new(type, data, id) : null;
    }

    /// <summary>The whole message, as it is sent.</summary>
    public byte[] ToBytes() => Encoding.UTF8.GetBytes($"{EnginePacket.Message}{(int)Type}{Id}{Data?.ToJsonString(Plain)}");

    private static bool TryParse(ReadOnlySpan<char> text, out JsonNode? data)
    {
        data = null;
        if (text.IsEmpty) return true;
        try
        {
            data = JsonNode.Parse(text.ToString(), null, Strict);
            // Strings are decoded lazily, so half a surrogate pair would only throw where it is read.
            using var writer = new Utf8JsonWriter(Stream.Null);
            data?.WriteTo(writer);
            return true;
        }
        catch (Exception exception) when (exception is JsonException or InvalidOperationException)
        {
            return false;
        }
    }
}
