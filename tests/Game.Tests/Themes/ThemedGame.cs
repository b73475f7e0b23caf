using Starlume.Engine;

namespace Starlume.Game.Tests.Themes;

/// <summary>The themes of the bundles in a real game.</summary>
internal static class ThemedGame
{
    public static readonly string[] Ids =
    [
        "GIRL", "BOY", "KPOPSTAGE", "FILM", "XMASBOY", "XMASGIRL", "OST", "FRESHWELL", "KVX", "TAMSEL", "LAVRESSE", "ROAMFOLK", "GREEN",
        "BRASSWING", "JXT", "QXZ", "CORVA", "VELVETINE",
    ];

    /// <summary>Loads a bundle first by way of the manifest, since a request for a theme would give up on a busy machine.</summary>
    public static Template Load(GameDriver game, string name)
    {
        Resources2.Api.config.timeOut = 600;
        var manifest = R2_AssetBundleManifest.Get(Deployment.BundleHost, "", autoNew: true)!;
        game.Until(() => manifest.isDone);
        var bundle = manifest.LoadBundle(name)!;
        game.Until(() => bundle.isDone, 60);
        return bundle.dataT!.LoadAllAssets(typeof(Template)).Select(asset => (Template)asset.Item2).Single();
    }

    /// <summary>Begins a game that plays itself.</summary>
    public static GamePlayCore Play(GameDriver game, string id)
    {
        if (id != CosmeticController.THEME_DEFAULT) Load(game, "themes/" + id.ToLowerInvariant());
        GameDriver.Song(101).ActionPhase = id;
        var core = game.PlaySong();
        core.isAutoplay = true;
        return core;
    }
}
