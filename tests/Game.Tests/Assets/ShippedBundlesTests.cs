/*
 * Checks the asset bundles that the local services deliver: that they open, that a theme is still
 * there from the cache when the server is down, and that a song falls back to the default theme
 * when its own cannot be had. LoadAll fetches bundles by the names in the manifest and fails on
 * any bundle error; the last test leaves it out, so that the theme is not in the cache beforehand.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests;

public sealed class ShippedBundlesTests
{
    private const int Greensleeves = 104;

    /// <summary>Through the manifest, since a request for a theme would give up on a busy machine.</summary>
    private static List<AssetBundle> LoadAll(GameDriver game, string prefix = "")
    {
        Resources2.Api.config.timeOut = 600;
        var manifest = R2_AssetBundleManifest.Get(Deployment.BundleHost, "", autoNew: true)!;
        game.Until(() => manifest.isDone);
        // ToList starts all loads at once and keeps their handles. A lazy query would call
        // LoadBundle again at each pass.
        var bundles = manifest.dataT!.GetAllAssetBundles().Where(name => name.StartsWith(prefix)).Select(name => manifest.LoadBundle(name)!)
            .ToList();
        game.Until(() => bundles.TrueForAll(bundle => bundle.isDone), 60);
        Assert.All(bundles, bundle => Assert.Equal("", bundle.error));
        return [.. bundles.Select(bundle => bundle.dataT!)];
    }

    [Fact]
    public void EveryBundleOpensAndItsTemplatesCanBeBuilt()
    {
        using var game = LocalServices.StartGame();
        var templates = LoadAll(game).SelectMany(bundle => bundle.LoadAllAssets(typeof(Template))).ToList();
        Assert.NotEmpty(templates);
        foreach (var (_, template) in templates) ((Template)template).Check();
    }

    [Fact]
    public void ASongPlaysWithItsThemeFromTheCacheWhileTheServerIsDown()
    {
        var fault = ServiceFault.None;
        // The lambda reads the variable when it runs, so the value assigned below takes effect at
        // the restart.
        using var game = LocalServices.StartGame(prepare: _ => LocalServices.Fault = fault);
        LoadAll(game, "themes/green");
        fault = ServiceFault.Stopped;
        game.Restart();
        LoadAll(game, "themes/green");
        game.LoadSong(Greensleeves);
        Assert.Equal("green", SceneTree.Find<ThemeController>()!.Name);
    }

    [Theory]
    [InlineData(ServiceFault.Stopped)]
    [InlineData(ServiceFault.Slow)]
    [InlineData(ServiceFault.Garbled)]
    [InlineData(ServiceFault.CutOff)]
    public void WithoutItsThemeASongPlaysWithTheDefaultOne(ServiceFault fault)
    {
        using var game = LocalServices.StartGame();
        game.Expect("themes/green");
        // The path is set before the fault, so that requests outside the bundles are not hit.
        LocalServices.FaultPath = "/bundles/";
        LocalServices.Fault = fault;
        game.LoadSong(Greensleeves);
        Assert.Equal("stagenew", SceneTree.Find<ThemeController>()!.Name);
    }
}
