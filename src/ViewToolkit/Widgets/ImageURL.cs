using System.Runtime.CompilerServices;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Shows pictures from the <see cref="AssetsLoader"/>. The latest request for an image wins.</summary>
public static class ImageURL
{
    private static readonly ConditionalWeakTable<UiImage, string> MapObjectUrl = [];

    /// <summary>The image keeps its picture until the new one has loaded, and also if that fails.</summary>
    public static void SetSourceUrl(this UiImage? image, string url)
    {
        if (!image.Alive()) return;
        MapObjectUrl.AddOrUpdate(image, url);
        AssetsLoader.Load<Sprite>(url, sprite =>
        {
            if (sprite.Alive() && image.Alive() && MapObjectUrl.TryGetValue(image, out var latest) && latest == url) image.Sprite = sprite;
        });
    }
}
