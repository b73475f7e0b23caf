/*
 * Packs named byte arrays into one block and unpacks them again. After the signature come the name
 * and, per entry, path, length and bytes; there is no entry count, so entries run up to the
 * closing hash. `Read` checks signature and hash before it parses anything, and `ReadEntries` must
 * mirror the order in which `Write` puts out the fields.
 */
using System.Buffers.Binary;

namespace Starlume.Engine;

/// <summary>The container of a bundle: a signature, its name, its files with their lengths, and the hash of all that.</summary>
public sealed record BundleFile(string Name, IReadOnlyDictionary<string, byte[]> Entries)
{
    private const int MaxEntries = 10_000;

    private static ReadOnlySpan<byte> Signature => "StarlumeBundle1\n"u8;

    /// <summary>The hash at the end of a container.</summary>
    public static Hash128 HashOf(byte[] file) => new(BinaryPrimitives.ReadUInt128BigEndian(file.AsSpan(^Hash128.Size)));

    /// <summary>Throws <see cref="InvalidDataException"/> when the bytes are not a whole, undamaged container.</summary>
    public static BundleFile Read(byte[] file)
    {
        // The length test also keeps `end` and the slice in `HashOf` within the array.
        if (file.Length < Signature.Length + Hash128.Size || !file.AsSpan().StartsWith(Signature))
            throw new InvalidDataException("it is not a bundle");
        var end = file.Length - Hash128.Size;
        if (Hash128.Of(file.AsSpan(0, end)) != HashOf(file)) throw new InvalidDataException("it is cut off or damaged");
        try
        {
            // The stream spans only name and entries, so its end marks the end of the last entry.
            using var reader = new BinaryReader(new MemoryStream(file, Signature.Length, end - Signature.Length));
            return new(reader.ReadString(), ReadEntries(reader));
        }
        catch (Exception exception) when (exception is IOException or FormatException)
        {
            throw new InvalidDataException("its list of files is damaged", exception);
        }
    }

    /// <summary>The same name and files always give the same bytes.</summary>
    public byte[] Write()
    {
        using var stream = new MemoryStream();
        using var writer = new BinaryWriter(stream);
        writer.Write(Signature);
        writer.Write(Name);
        // Ordinal order makes the bytes, and so the hash, independent of dictionary order and
        // culture.
        foreach (var (path, bytes) in Entries.OrderBy(entry => entry.Key, StringComparer.Ordinal))
        {
            writer.Write(path);
            writer.Write(bytes.Length);
            writer.Write(bytes);
        }

        Span<byte> hash = stackalloc byte[Hash128.Size];
        // `GetBuffer` may return spare capacity past the written bytes, which must not be hashed.
        BinaryPrimitives.WriteUInt128BigEndian(hash, Hash128.Of(stream.GetBuffer().AsSpan(0, (int)stream.Length)).Value);
        writer.Write(hash);
        return stream.ToArray();
    }

    private static Dictionary<string, byte[]> ReadEntries(BinaryReader reader)
    {
        var stream = reader.BaseStream;
        var entries = new Dictionary<string, byte[]>();
        while (stream.Position < stream.Length)
        {
            var path = reader.ReadString();
            var length = reader.ReadInt32();
            // Checked before `ReadBytes`, so a false length cannot trigger a huge allocation.
            // Length 0 is valid; entry 10,001 is refused.
            if (length < 0 || length > stream.Length - stream.Position || entries.Count >= MaxEntries) throw new FormatException();
            if (!entries.TryAdd(path, reader.ReadBytes(length))) throw new FormatException();
        }

        return entries;
    }
}
