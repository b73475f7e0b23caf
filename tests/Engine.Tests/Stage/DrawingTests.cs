/*
 * Checks what the renderer puts on the screen, mostly by drawing a Picture and reading single
 * pixels. Square supplies plain coloured sprites of a known size, so that one pixel tells which
 * sprite is on top or what a material did to it. Every test starts with the Headless world and the
 * camera made in the fields. Other tests cover the conversion of points, drawing in strips,
 * example scenes saved for the eye, and memory use per frame.
 */
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine.Tests.Stage;

public sealed class DrawingTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly Camera _camera = new Node("Camera").Add<Camera>();

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Points_go_between_screen_view_and_world()
    {
        _camera.Node.Position = new Vector2(10, 20);
        _camera.OrthographicSize = 8.7467f;
        Assert.Equal(new Vector2(10, 20), _camera.ScreenToWorld(Screen.Size / 2));
        // OrthographicSize is half the visible height, so the lower edge lies that far below the
        // camera. The width of 9.84 is 2 x 8.7467 x 9/16.
        Assert.Equal(20 - 8.7467f, _camera.ViewportToWorld(Vector2.Zero).Y, 3);
        Assert.Equal(9.84f, _camera.WorldBounds.Size.X, 2);
        _camera.Node.Angle = 90;
        var there = _camera.WorldToScreen(new Vector2(10, 24));
        // With the camera turned by a quarter, a point 4 units above it appears to its side, at
        // half the height of the screen.
        Assert.Equal(Screen.Height / 2, there.Y, 1);
        var back = _camera.ScreenToWorld(there);
        Assert.True(Vector2.Distance(back, new Vector2(10, 24)) < 0.001f);
    }

    [Fact]
    public void Layers_then_orders_then_the_tree_say_what_covers_what()
    {
        var red = Square(SKColors.Red);
        var blue = Square(SKColors.Blue);
        // Both squares have the same layer and order, so the later one in the tree covers the
        // other. Each following step uses a stronger rule to overturn the result before it.
        Assert.Equal(SKColors.Blue, Seen());
        red.Node.MoveToFront();
        Assert.Equal(SKColors.Red, Seen());
        blue.SortingOrder = 1;
        Assert.Equal(SKColors.Blue, Seen());
        red.SortingLayer = SortingLayer.TopLayer;
        Assert.Equal(SKColors.Red, Seen());
        red.Node.Layer = 3;
        // Shows every layer but 3, which hides red in spite of its top sorting layer.
        _camera.LayerMask = ~(1 << 3);
        Assert.Equal(SKColors.Blue, Seen());
        // A sprite whose texture is destroyed is no longer drawn. Red is still masked out, so only
        // the black background is left.
        blue.Sprite!.Texture.Destroy();
        Assert.Equal(SKColors.Black, Seen());

        SKColor Seen()
        {
            using var picture = new Picture();
            return picture.At(0.5f, 0.5f);
        }
    }

    /// <summary>
    /// Green is 0x80 + 0x80 x alpha: 0xC0 at one half, and 0x100 cut to 0xFF at full. Blue goes
    /// from 0x40 to 0x60 or 0x80, and red passes 0xFF in both cases.
    /// </summary>
    [Theory]
    [InlineData(0.5f, 0xC0, 0x60)]
    [InlineData(1, 0xFF, 0x80)]
    public void An_additive_backdrop_adds_its_light_up_to_white_in_every_strip(float alpha, int green, int blue)
    {
        var below = Square(new SKColor(0xF0, 0x80, 0x40), size: 11);
        var light = Square(new SKColor(0x80, 0x80, 0x40), size: 11);
        below.IsBackdrop = below.CoversWindow = light.IsBackdrop = light.CoversWindow = true;
        light.Material = new Material(BlendKind.Additive);
        light.Alpha = alpha;
        // The odd size cannot be divided evenly, so strips of unequal height are covered too.
        using var bitmap = new SKBitmap(203, 101, SKColorType.Bgra8888, SKAlphaType.Opaque);
        using var pixels = bitmap.PeekPixels();
        using var renderer = new StripRenderer(pixels);
        renderer.Draw();
        // The second draw has to replace each pixel; any blue left over would count as a second
        // colour in the Single below.
        bitmap.Erase(SKColors.Blue);
        renderer.Draw();
        var color = Assert.Single(bitmap.Pixels.Distinct());
        Assert.Equal(0xFF, color.Red);
        Assert.InRange(color.Green, green - 2, green + 2);
        Assert.InRange(color.Blue, blue - 2, blue + 2);
    }

    /// <summary>
    /// The probe points lie in the margins beside the stage in a wide window and above it in a tall
    /// one. Even a red square of 100 units must be cut off there.
    /// </summary>
    [Theory]
    [InlineData(1600, 700, 0.02f, 0.5f)]
    [InlineData(400, 1600, 0.5f, 0.98f)]
    public void Only_the_backdrop_reaches_the_edges_of_the_window(int width, int height, float x, float y)
    {
        var backdrop = Square(SKColors.Green, size: 11);
        backdrop.IsBackdrop = backdrop.CoversWindow = true;
        Square(SKColors.Red, size: 100);
        using var picture = new Picture(width, height);
        Assert.Equal(SKColors.Green, picture.At(x, y));
        Assert.Equal(SKColors.Red, picture.At(0.5f, 0.5f));
    }

    [Fact]
    public void A_stretched_sprite_keeps_its_borders()
    {
        using var bitmap = new SKBitmap(30, 30);
        bitmap.Erase(SKColors.Red);
        bitmap.Erase(SKColors.Blue, new SKRectI(10, 10, 20, 20));
        var sprite = new Sprite(Texture.From(SKImage.FromBitmap(bitmap)), border: new Border(10, 10, 10, 10));
        var shown = new Node("Shown") { Scale = new Vector2(10) }.Add<SpriteRenderer>();
        shown.Sprite = sprite;
        // Scaled by 10 this is 5 x 3 units, and a border of 10 pixels becomes 1 unit wide. Blue
        // therefore runs from -1.5 to 1.5; plain stretching would end it at 0.83, and the points
        // at 1.3 would be red.
        shown.Size = new Vector2(0.5f, 0.3f);

        shown.Kind = ImageKind.Sliced;
        using var sliced = new Picture();
        Assert.Equal(SKColors.Red, sliced.At(_camera, new Vector2(-1.7f, 0)));
        Assert.Equal(SKColors.Blue, sliced.At(_camera, new Vector2(-1.3f, 0)));
        Assert.Equal(SKColors.Blue, sliced.At(_camera, new Vector2(1.3f, 0)));
    }

    [Fact]
    public void Materials_colour_and_cut_by_named_numbers()
    {
        var square = Square(SKColors.White, size: 4);
        square.Material = new Material("Custom/SpriteGradient");
        square.Material.SetColor("_TopColor", new Color(1, 0, 0));
        square.Material.SetColor("_BottomColor", new Color(0, 0, 1));
        using (var gradient = new Picture())
        {
            // The probe lies just inside the edge at 2, where a little of the other colour is
            // already mixed in, hence a threshold and not an exact colour.
            Assert.True(gradient.At(_camera, new Vector2(0, 1.9f)).Red > 230);
            Assert.True(gradient.At(_camera, new Vector2(0, -1.9f)).Blue > 230);
        }

        square.Material = new Material("Custom/SpriteFill");
        square.Material.SetFloat("_Fill", 0.5f);
        using var half = new Picture();
        // Half filled means that the right half shows and the left half is cut away to the
        // background.
        Assert.Equal(SKColors.White, half.At(_camera, new Vector2(1, 0)));
        Assert.Equal(SKColors.Black, half.At(_camera, new Vector2(-1, 0)));
        Assert.Throws<FileNotFoundException>(static () => new Material("Custom/Unknown"));
    }

    [Fact]
    public void The_example_scenes_can_be_looked_at()
    {
        var folder = Path.Combine(AppContext.BaseDirectory, "pictures");
        Gallery.Build(_camera);
        _world.Run(1);
        // The saved pictures are for people to judge; the test itself asserts only the corner
        // pixel of the photograph, which must show the gallery's background.
        Headless.SavePicture(Path.Combine(folder, "gallery.png"));
        using var photograph = SKBitmap.Decode(_camera.Photograph(120, 200).EncodePng());
        Assert.Equal(SKColor.Parse("#1B1440"), photograph.GetPixel(2, 2));

        _world.Restart();
        _ = new PlayBoard();
        _world.Run(1);
        Headless.SavePicture(Path.Combine(folder, "board.png"));
        Headless.SavePicture(Path.Combine(folder, "board-wide.png"), 1280, 720);
    }

    [Fact]
    public void A_steady_frame_of_play_allocates_nothing()
    {
        var board = new PlayBoard(12);
        using var surface = SKSurface.Create(new SKImageInfo(294, 522));
        // Warms up first, so that one-time allocations and growing buffers are over before
        // counting starts.
        Play(200);
        // Other threads may make the collector run, which shifts the count a little; a fault would show every time.
        Assert.Contains(0, Enumerable.Range(0, 10).Select(_ =>
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            Play(10);
            return GC.GetAllocatedBytesForCurrentThread() - before;
        }));

        void Play(int frames)
        {
            for (var i = 0; i < frames; i++)
            {
                // Tiles fall by 0.1 a frame and return to the top below -12, so the scene keeps
                // changing without gaining or losing nodes.
                foreach (var tile in board.Tiles) tile.Node.Y = tile.Node.Y < -12 ? 12 : tile.Node.Y - 0.1f;
                _world.Step();
                Renderer.Draw(surface.Canvas, 294, 522);
            }
        }
    }

    /// <summary>
    /// At 100 pixels per unit the 10 pixel bitmap is 0.1 units wide, so a scale of size x 10 makes
    /// it size units wide: 2 gives a scale of 20.
    /// </summary>
    private static SpriteRenderer Square(SKColor color, float size = 2)
    {
        using var bitmap = new SKBitmap(10, 10);
        bitmap.Erase(color);
        var shown = new Node(color.ToString()) { Scale = new Vector2(size * 10) }.Add<SpriteRenderer>();
        shown.Sprite = new Sprite(Texture.From(SKImage.FromBitmap(bitmap)));
        return shown;
    }
}
