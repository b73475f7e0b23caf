/*
 * Checks how pictures become sprites and textures, both from files in a content folder and from
 * bytes in memory. The first test writes its files into _content and points Files.ContentFolder
 * there before loading anything. Both tests also feed in broken data and announce the expected
 * error to the world with Expect beforehand. The temporary folder is removed after each test.
 */
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine.Tests.Stage;

public sealed class SpriteTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly string _content = Directory.CreateTempSubdirectory().FullName;

    public void Dispose()
    {
        _world.Dispose();
        Directory.Delete(_content, recursive: true);
    }

    [Fact]
    public void A_shipped_picture_brings_its_density_border_and_pivot()
    {
        _world.Expect("ui/broken");
        var folder = Directory.CreateDirectory(Path.Combine(_content, "Resources", "ui")).FullName;
        File.WriteAllBytes(Path.Combine(folder, "card@2x.png"), new Texture(80, 40).EncodePng());
        File.WriteAllText(Path.Combine(folder, "sprites.json"), """{ "card": { "border": [4, 3, 2, 1], "pivot": [0.5, 0] } }""");
        File.WriteAllText(Path.Combine(folder, "broken.png"), "no picture");
        Files.ContentFolder = _content;

        var sprite = BuiltIn.Need<Sprite>("ui/card");
        Assert.Equal(new Vector2(40, 20), sprite.Size);
        Assert.Equal(new Vector2(0.4f, 0.2f), sprite.WorldSize);
        Assert.Equal(new Border(4, 3, 2, 1), sprite.Border);
        Assert.Equal(new Vector2(0.5f, 0), sprite.Pivot);

        // A file that is no picture gives null and a logged error naming it, not an exception.
        Assert.Null(BuiltIn.Load<Sprite>("ui/broken"));
        Assert.Contains(_world.Log, line => line.StartsWith("Error") && line.Contains("ui/broken"));
    }

    [Fact]
    public void A_texture_takes_any_picture_and_keeps_its_own_when_the_file_is_broken()
    {
        _world.Expect("no picture");
        using var bitmap = new SKBitmap(3, 5);
        bitmap.Erase(SKColors.Red);
        var texture = new Texture(2, 2);
        Assert.True(texture.Load(bitmap.Encode(SKEncodedImageFormat.Png, 100).ToArray()));
        Assert.Equal((3, 5), (texture.Width, texture.Height));
        // Broken or empty data is refused with false and leaves the red 3 x 5 picture in place, as
        // the pixel read below proves.
        Assert.False(texture.Load([1, 2, 3]));
        Assert.False(texture.Load([]));
        Assert.Equal(SKColors.Red, SKBitmap.Decode(texture.EncodePng()).GetPixel(1, 1));

        var sprite = Sprite.Square(texture);
        // The square is as wide as the shorter side: 3 x 3 out of 3 x 5.
        Assert.Equal(new Vector2(3, 3), sprite.Size);
        texture.Destroy();
        // A sprite does not outlive its texture.
        Assert.False(sprite.Alive());
    }
}
