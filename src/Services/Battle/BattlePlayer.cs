using System.Net;
using System.Security.Cryptography;
using System.Text;
using System.Text.Json.Nodes;
using Starlume.SocketIo;

namespace Starlume.Services;

/// <summary>One connection to the battle server and, after its login, the player behind it.</summary>
internal sealed class BattlePlayer(Caller caller, IPAddress address, TextSocket socket, TimeSpan connected)
{
    private static readonly (string Key, int Longest)[] Texts =
        [("user_id", 128), ("user_name", 40), ("country", 8), ("avatarType", 64), ("avatarFrameType", 64), ("avatarFrameSubType", 64)];

    // The ratings of the others decide how much a player's own changes, so an impossible one would spoil theirs.
    private static readonly (string Key, int Least, int Most)[] Numbers =
    [
        ("win", 0, int.MaxValue), ("lose", 0, int.MaxValue), ("crown", 0, int.MaxValue), ("level", 0, int.MaxValue),
        ("elo", 100, 10_000), ("battleRank", 0, int.MaxValue),
    ];

    private readonly Dictionary<string, JsonValue> _profile = [];

    public Caller Caller { get; } = caller;

    public IPAddress Address { get; } = address;

    public TimeSpan Connected { get; } = connected;

    /// <summary>Given by the server and shown to the others; nobody can act for it but this connection.</summary>
    public string Sid { get; } = RandomNumberGenerator.GetHexString(20, lowercase: true);

    /// <summary>Stands for the device in lists of muted and reported players. The real one is nobody's business.</summary>
    public string DeviceId { get; } =
        Convert.ToHexStringLower(SHA256.HashData(Encoding.ASCII.GetBytes("battle " + caller.TokenHash)))[..20];

    public string UserId => (string?)_profile.GetValueOrDefault("user_id") ?? "";

    /// <summary>Set when the connection has ended.</summary>
    public TaskCompletionSource Gone { get; } = new(TaskCreationOptions.RunContinuationsAsynchronously);

    public bool IsLoggedIn { get; set; }

    public Seat? Seat { get; set; }

    /// <summary>Takes over what other players may see of a record that the client sent.</summary>
    public void Update(JsonObject record)
    {
        foreach (var (key, longest) in Texts)
            if (record.ContainsKey(key)) _profile[key] = JsonValue.Create(BattleText.Clean(record.Text(key), longest));
        foreach (var (key, least, most) in Numbers)
            if (record.ContainsKey(key)) _profile[key] = JsonValue.Create((int)Math.Clamp(record.Number(key), least, most));
        if (record["is_vip"] is JsonValue value && value.TryGetValue(out bool isVip)) _profile["is_vip"] = JsonValue.Create(isVip);
    }

    public JsonObject Describe()
    {
        var record = new JsonObject { ["sid"] = Sid, ["device_id"] = DeviceId };
        foreach (var (key, value) in _profile) record[key] = value.DeepClone();
        return record;
    }

    public void Send(BattleMessage type, JsonObject? fields = null) => Send(Pack(type, fields));

    public void Send(byte[] message) => socket.Send(message);

    public void Disconnect() => socket.Close();

    /// <summary>For several receivers: the message is written once.</summary>
    public static byte[] Pack(BattleMessage type, JsonObject? fields = null)
    {
        fields ??= [];
        fields.Insert(0, "type", (int)type);
        return SocketPacket.Event("message", fields).ToBytes();
    }
}
