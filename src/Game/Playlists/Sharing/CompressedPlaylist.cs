using System.IO.Compression;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume;

/// <summary>The stored record of a shared playlist: its JSON, compressed with raw DEFLATE, in Base64.</summary>
public sealed class CompressedPlaylist
{
    public const int CURRENT_COMPRESS_VER = 1;

    /// <summary>Records come from strangers, and a megabyte of DEFLATE data can unpack to a gigabyte.</summary>
    private const int MaxUnpackedBytes = 256 * 1024;

    public CompressedPlaylist()
    {
    }

    public CompressedPlaylist(Playlist playlist)
    {
        using var buffer = new MemoryStream();
        using (var compressor = new DeflateStream(buffer, CompressionLevel.SmallestSize))
        using (var writer = new Utf8JsonWriter(compressor))
            Playlist.JsonConverter.WriteJson(writer, playlist);
        Version = CURRENT_COMPRESS_VER;
        Data = Convert.ToBase64String(buffer.ToArray());
    }

    public int Version { get; set; }
    public string Data { get; set; } = "";

    /// <summary>Throws if the text is not such a record.</summary>
    public static CompressedPlaylist FromJson(string json)
    {
        var record = JsonNode.Parse(json) ?? throw new JsonException("The record is null.");
        return new() { Version = (int?)record[nameof(Version)] ?? 0, Data = (string?)record[nameof(Data)] ?? "" };
    }

    /// <summary>Base64 needs no escaping.</summary>
    public string ToJson() => FormattableString.Invariant($$"""{"Version":{{Version}},"Data":"{{Data}}"}""");

    /// <summary>There is only one version, so every record is read as that. Throws if the data is damaged or too large.</summary>
    public Playlist? Decompress() => DecompressV1();

    private Playlist? DecompressV1()
    {
        using var inflater = new DeflateStream(new MemoryStream(Convert.FromBase64String(Data)), CompressionMode.Decompress);
        var json = new byte[MaxUnpackedBytes + 1];
        var length = inflater.ReadAtLeast(json, json.Length, throwOnEndOfStream: false);
        if (length > MaxUnpackedBytes) throw new InvalidDataException("The playlist is too large.");
        var reader = new Utf8JsonReader(json.AsSpan(0, length));
        return Playlist.JsonConverter.ReadJson(ref reader);
    }
}
