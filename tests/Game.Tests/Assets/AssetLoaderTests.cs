/*
 * Checks how Resources2 and its helpers load from the web, the disk cache and the built-in
 * resources. FakeWeb answers by path and notes each path asked for, while Finish steps the
 * headless host until a request is done and background work has ended. Files in the data folder
 * outlive a restart of the host, so tests restart it to tell a copy on disk from one in memory.
 * FakeWeb sets process-wide hooks and has to be created after the host, both at the start and
 * after a restart.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class AssetLoaderTests : IDisposable
{
    private const string Url = FakeWeb.Host + "a.png";
    private readonly Headless _host = new();
    private FakeWeb _web = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// The folder does not exist until something is cached, and GetFiles would throw then.
    /// </summary>
    private static string[] Cached() =>
        Directory.Exists(CacheFolder) ? Directory.GetFiles(CacheFolder, "*", SearchOption.AllDirectories) : [];

    private static string CacheFolder => Path.Combine(Files.DataFolder, "webcache");

    /// <summary>
    /// All requests made here carry the same globalId. It is set right after the call, before the
    /// host steps again.
    /// </summary>
    private static R2_AssetT<Texture> Shared(string url)
    {
        var request = Resources2.Load_WebCache<Texture>(url)!;
        request.globalId = "id";
        return request;
    }

    private void Restart()
    {
        _host.Restart();
        _web = new();
    }

    [Fact]
    public void AWebCacheRequestDownloadsOnceAndThenWorksOffline()
    {
        const string url = "https://files.example:8443/my%20cover.png?v=1";
        // The failure must not be remembered, as the same address is asked for again below.
        Assert.Contains("404", _host.Finish(Resources2.Load_WebCache<Texture>(url)).error);
        _web.Put("my%20cover.png", FakeWeb.Picture(3));
        var heard = new List<string>();
        Action<Texture> onComplete = texture => heard.Add($"width {texture.Width}");
        // One callback is registered in two ways, yet it may be heard only once.
        _host.Finish(Resources2.Load_WebCache(url, onComplete)!.Set_OnComplete(onComplete).Set_OnProgress(share => heard.Add($"{share}")));
        // Shares between 0 and 1 contain a point and are left out, since their number depends on
        // the pace of the download.
        Assert.Equal(["0", "1", "width 3"], heard.Where(text => !text.Contains('.')).Distinct());
        Assert.Single(heard, "width 3");

        // No new FakeWeb is connected here, unlike in Restart(), so the picture has to come from
        // the disk.
        _host.Restart();
        var target = new Texture(1, 1);
        // The picture is loaded into the given texture, which grows from 1 to 3 pixels wide and is
        // itself the result.
        Assert.Same(target, _host.Finish(Resources2.Load_WebCache<Texture>(url)!.Set_TargetTexture(target)).dataT);
        Assert.Equal(3, target.Width);
        // In the file name %20 is decoded to a blank, while the question mark stays escaped as
        // %3F, so the query is part of the name.
        Assert.EndsWith("my cover.png%3Fv=1", Assert.Single(Cached()));
    }

    [Fact]
    public void RubbishIsNotCachedAndADamagedCopyIsReplaced()
    {
        _web.Put("a.png", "<html>");
        Assert.True(_host.Finish(Resources2.Load_WebCache<Texture>(Url)).isError);
        Assert.Empty(Cached());
        _web.Put("a.png", FakeWeb.Picture(2));
        _host.Finish(Resources2.Load_WebCache<Texture>(Url));
        // The copy in memory would hide the damage, hence the restart. The new picture is 5 wide
        // instead of 2, which shows that it was downloaded again.
        File.WriteAllText(Cached().Single(), "torn");
        Restart();
        var picture = FakeWeb.Picture(5);
        _web.Put("a.png", picture);
        Assert.Equal(5, _host.Finish(Resources2.Load_WebCache<Texture>(Url)).dataT!.Width);
        Assert.Equal(picture, File.ReadAllBytes(Cached().Single()));
    }

    /// <summary>
    /// The first row's dots are resolved to the path "victim"; in the others they stand in the
    /// query and the path is "x". Both paths are served, so the text does arrive, but it may be
    /// written neither over the victim nor into the cache.
    /// </summary>
    [Theory]
    [InlineData("%2e%2e/%2e%2e/%2e%2e/victim")]
    [InlineData("x?/../../../../victim")]
    [InlineData("x?%5c..%5c..%5c..%5c..%5cvictim")]
    public void AnAddressCannotReachOutOfTheCache(string path)
    {
        var victim = Path.Combine(Files.DataFolder, "victim");
        File.WriteAllText(victim, "mine");
        _web.Put("victim", "theirs");
        _web.Put("x", "theirs");
        Assert.Equal("theirs", _host.Finish(Resources2.Load_WebCache<string>(FakeWeb.Host + path)).dataT);
        Assert.Equal("mine", File.ReadAllText(victim));
        Assert.Empty(Cached());
    }

    [Fact]
    public void AnUpdatableResourceIsBuiltInNowAndFromTheWebNextTime()
    {
        _web.Put("content/hints.txt", "newer");
        // The built-in text is returned without waiting for the web. Meanwhile the newer one is
        // fetched into the cache, from where the second request takes it without asking again.
        Assert.Equal(BuiltIn.Load<string>("hints"), _host.Finish(Resources2.Load_UpdatableResources<string>("hints.txt")).dataT);
        _host.Until(() => Cached().Any(file => file.EndsWith(".txt")));
        Assert.Equal("newer", _host.Finish(Resources2.Load_UpdatableResources<string>("hints.txt")).dataT);
        Assert.Single(_web.Asked);
    }

    /// <summary>
    /// Where sources are combined, only the last one's error is reported: for Web | Resources the
    /// 404 is passed over and the missing resource is named.
    /// </summary>
    [Theory]
    [InlineData(R2_AssetLocation.Resources, "Resource <none> does not exist")]
    [InlineData(R2_AssetLocation.Local, " File not found !")]
    [InlineData(R2_AssetLocation.Web, "404")]
    [InlineData(R2_AssetLocation.StreamingAssets, "StreamingAssets")]
    [InlineData(R2_AssetLocation.Updatable_Resources, "404")]
    [InlineData(R2_AssetLocation.Web | R2_AssetLocation.Resources, "Resource <none> does not exist")]
    [InlineData(R2_AssetLocation.Unknown, "has no source")]
    public void TheLastSourceReportsItsErrorOnce(R2_AssetLocation location, string message)
    {
        var errors = new List<string>();
        _host.Finish(Resources2.Load<string>("none.txt", location, null, errors.Add));
        Assert.Contains(message, Assert.Single(errors));
    }

    [Fact]
    public void AGlobalIdSharesResultsAndErrors()
    {
        R2_AssetT<Texture>[] failing = [Shared(Url), Shared(Url)];
        // The error reaches both requests from one download, but does not stay: the same address
        // works further down.
        Assert.Contains("404", _host.Finish(failing[1]).error);

        _web.Put("a.png", FakeWeb.Picture(2));
        _web.Put("b.png", FakeWeb.Picture(4));
        // The third request has the same id but another address, and must get its own picture, 4
        // pixels wide.
        R2_AssetT<Texture>[] requests = [Shared(Url), Shared(Url), Shared(FakeWeb.Host + "b.png")];
        var textures = requests.Select(request => _host.Finish(request).dataT!).ToArray();
        Assert.Same(textures[0], textures[1]);
        Assert.Equal(4, textures[2].Width);
        Assert.Same(textures[0], _host.Finish(Shared(Url)).dataT);
        // One download for the failing pair and one for the good pair; the later request added
        // none.
        Assert.Equal(2, _web.Asked.Count(path => path == "a.png"));

        // A destroyed texture may not be handed out again, so the next request has to produce a
        // live one.
        textures[0].Destroy();
        Assert.True(_host.Finish(Shared(Url)).dataT.Alive());
    }

    [Fact]
    public void FiveLoadAtOnceByPriorityAndASilentServerFreesItsSlots()
    {
        Resources2.Api.config.timeOut = 1;
        _web.Silent.Add("silent");
        var requests = Enumerable.Range(0, 8).Select(i => Resources2.Load_Web<string>(FakeWeb.Host + "silent")!.Set_Priority(i)).ToArray();
        _host.Step(10);
        // Priorities run from 0 to 7 and five slots exist, so 3 to 7 are under way and 0 to 2
        // wait. These can only time out in turn if the first five give their slots back.
        Assert.Equal([false, false, false, true, true, true, true, true], requests.Select(request => request.isProgress));
        Assert.All(requests, request => Assert.Equal("Request timed out", _host.Finish(request).error));

        Resources2.Api.config.timeOut = 600;
        _web.Put("text", "shared");
        // Two requests for one address are answered by a single download, even without a globalId.
        var twins = Enumerable.Range(0, 2).Select(_ => Resources2.Load_Web<string>(FakeWeb.Host + "text")).ToArray();
        Assert.All(twins, twin => Assert.Equal("shared", _host.Finish(twin).dataT));
        Assert.Single(_web.Asked, "text");
    }

    [Fact]
    public void ACallbackThatThrowsStopsNobodyElse()
    {
        _host.Expect("careless");
        var heard = 0;
        // Seven is more than the five slots: if a throwing callback kept its slot, the last two
        // loads would never be heard.
        for (var i = 0; i < 7; i++)
            Resources2.Load_Resources<string>("hints", _ => throw new InvalidOperationException("careless"))!.Set_OnComplete(_ => heard++);
        _host.Until(() => heard == 7);
    }

    [Fact]
    public void RoutinesKeepTheirPaceAndTheirSlots()
    {
        var file = Path.Combine(Files.DataFolder, "large");
        File.WriteAllBytes(file, new byte[5 * 1024 * 1024]);
        var start = Clock.Frame;
        var heard = new List<string>();
        _ = new R2_ReadAllBytesAsync(file + "x", null, error => heard.Add(error[..14]));
        _ = new R2_WaitNFrame(3, () => heard.Add($"waited {Clock.Frame - start}"));
        for (var i = 0; i < 6; i++)
            _ = new R2_ReadAllBytesAsync(file, bytes => heard.Add($"{bytes.Length >> 20} MiB at {Clock.Frame - start}"));
        _host.Step(10);
        // Each read of 5 MiB takes 4 frames and five run at once, so the sixth starts when they
        // end and is done at frame 8.
        Assert.Equal(["File not exist", "waited 3", .. Enumerable.Repeat("5 MiB at 4", 5), "5 MiB at 8"], heard);

        _web.Silent.Add("silent");
        var download = new R2_WWW<string>(FakeWeb.Host + "silent") { timeout = 3 };
        // The timeout of 3 is in seconds: still loading at 2.9, given up by 3.1.
        _host.Run(2.9);
        Assert.False(download.isDone);
        _host.Run(0.2);
        Assert.Equal("Timeout loading \n" + download.url, download.error);
    }

    [Fact]
    public void TheDownloaderKeepsOneCopyForEachVersion()
    {
        Assert.Equal("one", Download(1, "one"));
        // The server now has "two", but version 1 is already on the disk and is used.
        Assert.Equal("one", Download(1, "two"));
        var files = Directory.GetFiles(Files.DataFolder).Length;
        Assert.Equal("three", Download(2, "three"));
        // Version 2 has replaced the file of version 1, so the number of files is unchanged.
        Assert.Equal(files, Directory.GetFiles(Files.DataFolder).Length);

        _web.Silent.Add("silent");
        var errors = new List<string>();
        AssetDownloader.Instance.DownloadAssetWebRequest(FakeWeb.Host + "silent", null, errors.Add, null, timeout: 1);
        _host.Run(1.2);
        Assert.Equal(["Request timed out"], errors);

        // Restarts first, so that only the disk can carry a copy from one call to the next. An
        // error is stored as the text too, which ends the wait and shows up in the comparison.
        string? Download(int version, string served)
        {
            Restart();
            _web.Put("table", served);
            string? text = null;
            AssetDownloader.Instance.DownloadAndCacheAsset(FakeWeb.Host + "table", version, null, error => text = error,
                done => text = done.text, 600);
            _host.Until(() => text != null);
            return text;
        }
    }
}
