using System.IO.Compression;
using System.Net;

namespace Starlume.Services.Tests;

public sealed class FileServiceTests
{
    private static byte[] Shipped(string path) => File.ReadAllBytes(Path.Combine(TestServer.ContentFolder, path));

    [Fact]
    public async Task EveryExactAliasServesItsFile()
    {
        await using var test = await TestServer.Start();
        var device = test.NewDevice();
        var rows = File.ReadLines(Path.Combine(TestServer.ContentFolder, "Server", "aliases.tsv"))
            .Where(line => line.Length > 0 && !line.Contains('*') && line[0] != '#')
            .Select(line => line.Split('\t'))
            .Append(["songs/twinkle.mid", "Resources/local_song/1_twinkle.mid"]);
        foreach (var row in rows)
            Assert.Equal(Shipped(row[1]), await device.GetByteArrayAsync(string.Join('/', row[0].Split('/').Select(Uri.EscapeDataString))));
    }

    [Fact]
    public async Task ATableAlsoComesZipped()
    {
        await using var test = await TestServer.Start();
        var bytes =
            await test.NewDevice().GetByteArrayAsync("content/song_list/classic_n_android/KPop_Songlist_Main_420_newBG.zip?type=zip");
        using var archive = new ZipArchive(new MemoryStream(bytes));
        var table = new MemoryStream();
        archive.Entries.Single().Open().CopyTo(table);
        Assert.Equal(Shipped("Resources/KPop_Songlist_Main_420_newBG.txt"), table.ToArray());
    }

    [Theory]
    [InlineData("content/none.txt")]
    [InlineData("content/")]
    [InlineData("bundles/../../CREDITS.md")]
    [InlineData("bundles/%2e%2e/%2e%2e/CREDITS.md")]
    [InlineData("content/..%2fCREDITS.md")]
    [InlineData("content/..%5cCREDITS.md")]
    public async Task NothingElseIsServed(string address)
    {
        await using var test = await TestServer.Start();
        var device = test.NewDevice();
        var raw = new Uri(device.BaseAddress + address, new UriCreationOptions { DangerousDisablePathAndQueryCanonicalization = true });
        Assert.Equal(HttpStatusCode.NotFound, (await device.GetAsync(raw)).StatusCode);
    }
}
