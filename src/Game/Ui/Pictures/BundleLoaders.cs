using System.Numerics;
using Starlume.Engine;

namespace Starlume;

internal static class BundleAssets
{
    /// <param name="cacheInMemory">The asset loader keeps the asset and serves later requests from memory.</param>
    public static void Load<T>(string link, bool cacheInMemory, Action<T>? done, Action<string>? failed = null) where T : class
    {
        if (Resources2.Load_AssetBundle(link, done, failed) is { } request && cacheInMemory) request.globalId = request.assetId;
    }
}

/// <summary>Base of the components that load one fixed asset from a bundle.</summary>
public abstract class BundleLoader : Component
{
    public string link = "";
    public bool cacheInMemory;

    protected void Load<T>(Action<T> use) where T : class => BundleAssets.Load<T>(link, cacheInMemory, asset =>
    {
        if (!IsDestroyed) use(asset);
    });
}

/// <summary>Puts a bundle's sprite on an image when it starts.</summary>
public sealed class LoadABImage : BundleLoader
{
    public UiImage? img;

    public override void OnStart() => Load<Sprite>(loaded => (img ?? Get<UiImage>()).IfAlive()?.Sprite = loaded);
}

/// <summary>Puts a bundle's sprite on a sprite renderer when it starts.</summary>
public sealed class LoadABSprite : BundleLoader
{
    public SpriteRenderer? sprite;

    public override void OnStart() => Load<Sprite>(loaded => (sprite ?? Get<SpriteRenderer>()).IfAlive()?.Sprite = loaded);
}

/// <summary>Builds a bundle's template as its child when it starts.</summary>
public sealed class LoadABGameobject : BundleLoader
{
    public override void OnStart() => Load<Template>(template =>
    {
        var instance = ExtendedGameObject.Instantiate<Node>(template, Node)!;
        instance.Position = Vector2.Zero;
        instance.Angle = 0;
    });
}

/// <summary>Opens a bundle on request, which makes its scene available.</summary>
public sealed class LoadABScene : BundleLoader
{
    public void StaLoadrt() => BundleAssets.Load<AssetBundle>(link, cacheInMemory, null);
}
