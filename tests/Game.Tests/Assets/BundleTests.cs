/*
 * Checks how asset bundles are downloaded, verified, cached and dropped. Publish packs a bundle,
 * stores it in _served, enters its hash in _listed and writes the manifest anew; the override set
 * in Connect answers requests from _served. Load then goes the whole way through Resources2. A
 * restart keeps the cache files but needs Connect again.
 */
using System.Text;
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>Bundles of the test's making, sent by the real server.</summary>
public sealed class BundleTests : IDisposable
{
    private const string Plain = """<Node><SpriteRenderer /></Node>""";

    private readonly Headless _host = new();
    private readonly Dictionary<string, byte[]> _served = [];
    private readonly Dictionary<string, AssetBundleManifest.Entry> _listed = [];

    public BundleTests() => Connect();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// Bundle copies are named by their hash with the ending .c. The main manifest's copy is left
    /// out, whereas a group's manifest is counted.
    /// </summary>
    private static string[] CacheFiles() =>
        [.. Directory.GetFiles(Files.DataFolder).Select(file => Path.GetFileName(file)).Where(
            name => name.Contains(".c") && name != "Windows.c")];

    /// <summary>
    /// Scramble changes the array in place, so the caller's bytes are no longer the plain file
    /// afterwards.
    /// </summary>
    private static byte[] Packed(string name, byte[] file)
    {
        BundleTransfer.Scramble(file, name);
        return BundleTransfer.Compress(file);
    }

    private void Connect()
    {
        LocalServices.Connect();
        Resources2.Api.SetConfig(new() { manifestTimeOut = 0, timeOut = 600 });
        // A request for "art/card.z" looks up "art/card". A name that was not published gives
        // null.
        LocalServices.Override = path => _served.GetValueOrDefault(path.Replace("/bundles/unc/Windows/", "")[..^".z".Length]);
    }

    private void Restart()
    {
        _host.Restart();
        Connect();
    }

    /// <summary>
    /// Publishing a name again replaces its hash and so makes a new version. Earlier entries stay
    /// in the manifest until _listed is cleared.
    /// </summary>
    private void Publish(string name, string template, string[]? dependencies = null, string manifest = "Windows")
    {
        var files = new Dictionary<string, byte[]> { ["main.xml"] = Encoding.UTF8.GetBytes(template), ["dot@2x.png"] = FakeWeb.Picture(8) };
        var file = new BundleFile(name, files).Write();
        // The hash is that of the plain file and must be taken before Packed scrambles it.
        _listed[name] = new(BundleFile.HashOf(file).ToString(), dependencies);
        _served[name] = Packed(name, file);
        _served[manifest] = Packed(manifest, new AssetBundleManifest(_listed).ToBundle(manifest).Write());
    }

    private R2_AssetT<T> Load<T>(string id) where T : class => _host.Finish(Resources2.Load_AssetBundle<T>(id));

    [Fact]
    public void ABundleComesWithItsDependenciesAndIsDownloadedOnceForEachVersion()
    {
        Publish("art/shared", Plain);
        // The bundle also names itself as a dependency, which must not make it wait for itself.
        Publish("art/card", """<Node><SpriteRenderer Sprite="art/shared/dot" /></Node>""", ["art/shared", "art/card"]);
        // More requests than the loader has slots.
        var requests = Enumerable.Range(0, 7).Select(_ => Resources2.Load_AssetBundle<Template>("Art/Card")).ToArray();
        var sprite = _host.Finish(requests[^1]).dataT!.Build<SpriteRenderer>().Sprite;
        // The part after the bar picks one asset, whatever its case. It is the very sprite the
        // template uses, not a second copy.
        Assert.Same(sprite, Load<Sprite>("art/shared|Dot").dataT);
        Assert.Contains("Error loading asset <none>", Load<Sprite>("art/shared|none").error);
        Assert.Contains("there are 0 assets", Load<AudioClip>("art/shared").error);
        Assert.Equal("Bundle does not exist: art/none", Load<Sprite>("art/none").error);
        // The manifest and two bundles: seven requests share one download, and the three failed
        // loads ask for nothing.
        Assert.Equal(3, LocalServices.Requests.Count);

        Restart();
        Publish("art/card", Plain);
        Assert.True(Load<Template>("art/shared").IsCached);
        // Only the manifest is fetched, as the hash of art/shared has not changed.
        Assert.Single(LocalServices.Requests);
        // The old copy of art/card is deleted because the manifest no longer lists its hash; the
        // new version was not requested.
        Assert.Equal([_listed["art/shared"].Hash + ".c"], CacheFiles());
    }

    /// <summary>
    /// A template is judged with all it refers to: a class of its own, an include, a state's
    /// target, and a reference passed on through a parameter. The last two rows are a template that
    /// includes itself and one that is not complete XML.
    /// </summary>
    [Theory]
    [InlineData("""<Node><Resources2 /></Node>""", "may not use the class 'Resources2'")]
    [InlineData("""<Node><Include template="Scenes/GamePlay" /></Node>""", "may not use the class")]
    [InlineData("""<Node><UiStates><States><State To="Scenes/GamePlay" /></States></UiStates></Node>""", "may not use the class")]
    [InlineData("""<Node Row="Scenes/GamePlay"><Param name="Row" sets="UiImage.Icon" /></Node>""", "GamePlay.xml")]
    [InlineData("""<Node><Include template="evil/main" /></Node>""", "includes itself")]
    [InlineData("""<Node""", "main.xml")]
    public void AHostileTemplateIsRefusedAndNotKept(string template, string reason)
    {
        _host.Expect("Bundle error:: evil");
        Publish("evil", template);
        var error = Load<Template>("evil").error;
        Assert.Contains("The bundle 'evil' is refused", error);
        Assert.Contains(reason, error);
        Assert.Empty(CacheFiles());
        // A refused bundle must leave nothing behind, neither a cache file nor a template that
        // others could find.
        Assert.Null(Template.TryFind("evil/main"));
    }

    [Theory]
    [InlineData("cut off", "Can not decompress")]
    [InlineData("page", "Can not decompress")]
    [InlineData("huge", "Can not decompress")]
    [InlineData("flipped", "cut off or damaged")]
    [InlineData("other version", "not the version")]
    public void ADamagedDownloadIsRefusedAndTheNextRequestTriesAgain(string damage, string reason)
    {
        _host.Expect("Bundle error:: card");
        // Published twice to get two intact downloads. The manifest lists only the second, so the
        // first serves as "other version".
        Publish("card", "<Node />");
        var other = _served["card"];
        Publish("card", Plain);
        var good = _served["card"];
        // The bit is changed in the unpacked bytes, which are then packed again. Unpacking thus
        // succeeds and only the later check can notice it.
        var flipped = BundleTransfer.Decompress(good);
        flipped[^30] ^= 1;
        _served["card"] = damage switch
        {
            "cut off" => good[..(good.Length / 2)],
            "page" => "<html><body>Please sign in</body></html>"u8.ToArray(),
            "huge" => [.. good[..5], .. BitConverter.GetBytes(1L << 40), .. good[13..]],
            "flipped" => BundleTransfer.Compress(flipped),
            _ => other,
        };
        var error = Load<Template>("card").error;
        Assert.Contains(reason, error);
        Assert.Contains("card.z", error);
        Assert.Empty(CacheFiles());
        // The refusal is not remembered: without a restart, the next request downloads the bundle
        // again.
        _served["card"] = good;
        Assert.True(Load<Template>("card").isComplete);
    }

    [Fact]
    public void ADamagedCacheFileAndAnUnloadedBundleAreLoadedAgain()
    {
        Publish("card", Plain);
        var texture = Load<Texture>("card").dataT;
        // Takes away the copy in memory along with its texture. With the file spoilt as well, only
        // a new download can give a live texture.
        Load<AssetBundle>("card").dataT!.Unload(unloadAllLoadedObjects: true);
        Assert.False(texture.Alive());
        File.WriteAllText(Path.Combine(Files.DataFolder, CacheFiles().Single()), "torn");
        Assert.True(Load<Texture>("card").dataT.Alive());
    }

    [Fact]
    public void AGroupHasItsOwnManifestAndLeavesTheOthersCacheAlone()
    {
        Publish("card", Plain);
        Load<Template>("card");
        // The event manifest thus lists only the banner, while the main manifest, already stored
        // in _served, still lists the card.
        _listed.Clear();
        Publish("banner", "<Node />", manifest: "event");
        Assert.True(Load<Template>("event:banner").isComplete);
        // The card's copy, the banner's and the event manifest. The card survives although the
        // event manifest does not know it.
        Assert.Equal(3, CacheFiles().Length);
        Assert.Contains("Load Manifest error", Load<Template>("../none:banner").error);
    }

    [Fact]
    public void OnlyAThemeGivesUpAfterEightSeconds()
    {
        _host.Expect("Load Limit");
        Publish("themes/slow", Plain);
        Publish("art/slow", Plain);
        // Matches both bundles but not the manifest, which has to arrive normally.
        LocalServices.FaultPath = "slow";
        LocalServices.Fault = ServiceFault.Slow;
        var theme = Resources2.Load_AssetBundle<Template>("themes/slow")!;
        var art = Resources2.Load_AssetBundle<Template>("art/slow")!;
        _host.Until(() => theme.isDone);
        // The art bundle waits just as long without giving up, and completes once the server is
        // quick again.
        Assert.Equal("Load Limit", theme.error);
        LocalServices.Fault = ServiceFault.None;
        Assert.True(_host.Finish(art).isComplete);
    }

    [Fact]
    public void AVersionedBundleIsDownloadedOnce()
    {
        var file = new BundleFile("card", new Dictionary<string, byte[]> { ["note.txt"] = "hi"u8.ToArray() }).Write();
        // Served as plain file bytes, neither scrambled nor compressed. No manifest is involved:
        // the hash in the request says which version is wanted.
        _served["card"] = file;
        for (var run = 0; run < 2; run++)
        {
            Restart();
            var request = Resources2.Load_Web<AssetBundle>(Deployment.BundleHost + "unc/Windows/card.z")!.Set_Hash128(
                BundleFile.HashOf(file));
            Assert.Equal("hi", _host.Finish(request).dataT!.LoadAsset<string>("note"));
            // One request in run 0 and none in run 1, which finds the copy on the disk after the
            // restart.
            Assert.Equal(1 - run, LocalServices.Requests.Count);
        }
    }
}
