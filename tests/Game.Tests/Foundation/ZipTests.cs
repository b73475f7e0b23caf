/*
 * Tests packing and unpacking through zipit, with and without a password, and with broken or
 * hostile archives. Archive builds the input in memory, and the results are read from below the
 * world's data folder. UnZip on bytes throws on damage, while ExtractZipFileAndSave logs and
 * returns false.
 */
using System.IO.Compression;
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class ZipTests : IDisposable
{
    private readonly Headless _host = new();

    private static string Target => Path.Combine(Files.DataFolder, "target");

    public void Dispose() => _host.Dispose();

    /// <summary>Every entry holds its own name, many times.</summary>
    private static byte[] Archive(params string[] names)
    {
        var bytes = new MemoryStream();
        // The archive must be disposed before ToArray, because the directory at the end of a zip
        // is written only then.
        using (var archive = new ZipArchive(bytes, ZipArchiveMode.Create))
        {
            foreach (var name in names)
            {
                // Without compression the text lies in the file as it is, so a test can damage a
                // known spot. Each writer closes before the next entry opens, as ZipArchive allows
                // one open entry at a time when creating.
                using var writer = new StreamWriter(archive.CreateEntry(name, CompressionLevel.NoCompression).Open());
                writer.Write(string.Concat(Enumerable.Repeat(name, 100)));
            }
        }

        return bytes.ToArray();
    }

    [Fact]
    public void ATreeSurvivesPackingWithAPassword()
    {
        // UnZip on bytes returns the first entry only: 9 letters a hundred times make 900 bytes.
        Assert.Equal(100 * "a/b.txt".Length, zipit.UnZip(Archive("a/b.txt", "c.txt")).Length);
        Assert.True(zipit.ExtractZipFileAndSave(Archive("a/b.txt", "c.txt"), "", Target));
        var packed = Target + ".zip";
        zipit.CreateSample(packed, "open sesame", Target);
        _host.Expect("is refused");
        Assert.False(zipit.ExtractZipFileAndSave(File.ReadAllBytes(packed), "wrong", Target + "2"));
        Assert.True(zipit.ExtractZipFileAndSave(File.ReadAllBytes(packed), "open sesame", Target + "2"));
        Assert.StartsWith("a/b.txt", File.ReadAllText(Path.Combine(Target + "2", "a", "b.txt")));

        zipit.Zip(Path.Combine(Target, "c.txt"), packed);
        zipit.UnZip(packed, "single");
        Assert.StartsWith("c.txt", File.ReadAllText(Path.Combine(Files.DataFolder, "single", "c.txt")));
    }

    [Fact]
    public void BadArchivesAreRefusedAndWriteNothing()
    {
        _host.Expect("is refused");
        var flipped = Archive("table.txt");
        // Byte 200 lies inside the 900 bytes of content, behind the short entry header, so the
        // structure stays intact and only the checksum can tell.
        flipped[200] ^= 1;
        byte[][] damaged = ["<html>"u8.ToArray(), Archive("table.txt")[..300], flipped];
        Assert.All(damaged, archive => Assert.ThrowsAny<Exception>(() => zipit.UnZip(archive)));
        // The good entry comes first on purpose: it must not be written either, so names have to
        // be checked before anything is extracted. The search below covers the parent of Target,
        // where "../evil.txt" would land.
        byte[][] hostile = [Archive("good.txt", "../evil.txt"), Archive("good.txt", @"..\evil.txt")];
        Assert.All(damaged.Concat(hostile), archive => Assert.False(zipit.ExtractZipFileAndSave(archive, "", Target)));
        Assert.Empty(Directory.GetFiles(Files.DataFolder, "*.txt", SearchOption.AllDirectories));
    }
}
