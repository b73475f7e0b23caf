using Starlume.Engine;

namespace Starlume;

/// <summary>A shared table of sprites, found by id or by the sprite's name.</summary>
public sealed class CachingSpriteAsset : StyleAsset<CachingSpriteAsset>
{
    private Dictionary<string, Sprite>? _map;

    public List<SpriteCaching> listSprite = [];

    public static Sprite? GetSprite(string guid) => Api?.Map().GetValueOrDefault(guid);

    /// <summary>Sprites are added to the table's template only; this warns and returns null.</summary>
    public static string? AddSprite(Sprite? sprite)
    {
        LogV2.LogWarning("Unsupported AddSprite() at runtime!");
        return null;
    }

    private Dictionary<string, Sprite> Map()
    {
        if (_map != null) return _map;
        _map = [];
        foreach (var entry in listSprite)
        {
            if (entry.guid.Length == 0 || entry.sprite.IfAlive() is not { } sprite || !_map.TryAdd(entry.guid, sprite)) continue;
            if (!_map.TryAdd(sprite.Name, sprite)) LogV2.LogWarning($"Duplicated sprite with name: {sprite.Name}\n{entry.guid}");
        }

        return _map;
    }
}

/// <summary>An entry of <see cref="CachingSpriteAsset"/>.</summary>
[AuthoredRecord]
public sealed class SpriteCaching
{
    public string guid = "";
    public Sprite? sprite;
}

/// <summary>Fills an image from <see cref="CachingSpriteAsset"/> when it starts.</summary>
public sealed class LoadCachingAssetImage : Component
{
    public string guid = "";
    public UiImage? img;

    public override void OnStart() => LoadSprite();

    public void LoadSprite()
    {
        if (CachingSpriteAsset.Api.Alive()) (img ??= Get<UiImage>()).IfAlive()?.Sprite = CachingSpriteAsset.GetSprite(guid);
    }

    public void RevertSprite() => LoadSprite();

    /// <summary>
    /// For authoring tools: moves the image's sprite into the table. The running game cannot add to it and keeps the sprite.
    /// </summary>
    public void GetName()
    {
        if ((img ??= Get<UiImage>()).IfAlive() is not { } image || CachingSpriteAsset.AddSprite(image.Sprite) is not { } added) return;
        guid = added;
        image.Sprite = null;
    }
}
