/*
 * Checks two accounts of what can be seen of a node: the share that the engine computes, and the
 * pixels of a PNG capture read back through SkiaSharp. Each test gets its own headless world with
 * one canvas, builds a small scene from plain coordinates and asserts what follows from them.
 * Places count from the lower left corner, so Captured has to turn them into picture rows.
 */
using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine.Tests;

/// <summary>What shows of a node: by the engine's own account, and in a captured picture.</summary>
public sealed class VisibilityTests : IDisposable
{
    private readonly Headless _world = new();
    private readonly Node _canvas = UiCanvas.Create("Canvas").Node;

    public void Dispose() => _world.Dispose();

    private static SKColor Captured(int x, int y)
    {
        using var picture = SKBitmap.Decode(Renderer.CapturePng());
        // Rows of the picture count from the top, so y 250 is read from row 795.
        return picture.GetPixel(x, 1045 - y);
    }

    /// <summary>A picture of 20 x 20 pixels whose upper rows have a colour.</summary>
    private static Texture Painted(SKColor color, int rows = 20)
    {
        using var surface = SKSurface.Create(new SKImageInfo(20, 20));
        surface.Canvas.ClipRect(new SKRect(0, 0, 20, rows));
        // Clear respects the clip: with rows 10, the lower ten rows stay transparent.
        surface.Canvas.Clear(color);
        return Texture.From(surface.Snapshot());
    }

    [Fact]
    public void The_screen_masks_and_fading_decide_how_much_is_in_view()
    {
        var group = _canvas.AddRect<UiGroup>("Group");
        var mask = group.Node.AddRect<UiMask>("Mask").At(Vector2.Zero, new(-50, 0), new(200));
        var card = mask.Node.AddRect<UiImage>("Card").At(Vector2.Zero, new(0, 150), new(100)).Node;
        // The card covers x -50 to 50 and y 150 to 250. The screen cuts off its left half and the
        // mask, which ends at y 200, its upper half: 0.5 * 0.5 = 0.25.
        Assert.Equal((0.25f, true, false), (card.VisibleShare(), card.IsInView(), card.IsInView(0.5f)));
        card.Position += new Vector2(60, -100);
        Assert.True(card.IsInView(1));
        group.Alpha = 0;
        Assert.False(card.IsInView());
        group.Alpha = 1;
        card.Y += 300;
        Assert.False(card.IsInView());
    }

    [Fact]
    public void A_mask_with_a_picture_cuts_its_children_and_nothing_else()
    {
        _canvas.AddRect<UiImage>("Behind").Color = new Color(0, 0, 1);
        var mask = _canvas.AddRect<UiMask>("Mask").At(Vector2.Zero, new(100), new(200));
        mask.Sprite = new Sprite(Painted(SKColors.Green, rows: 10));
        mask.Node.AddRect<UiImage>("Red").Stretched(-50, -50, -50, -50).Color = new Color(1, 0, 0);
        _canvas.AddRect<UiImage>("After").At(Vector2.Zero, new(400), new(50));
        // The sprite colours only the mask's upper half, y 200 to 300. The red child reaches from
        // 50 to 350 but shows just there; the blue behind remains at (200, 150) and (80, 250).
        Assert.Equal([SKColors.Red, SKColors.Blue, SKColors.Blue, SKColors.White],
            [Captured(200, 250), Captured(200, 150), Captured(80, 250), Captured(420, 420)]);
    }

    [Fact]
    public void A_video_plays_its_frames_once_and_stays_empty_without_a_clip()
    {
        var video = _canvas.AddRect<UiVideo>("Video");
        var events = new List<string>();
        video.Started.Add(() => events.Add("started"));
        video.Ended.Add(() => events.Add("ended"));
        video.Play();
        _world.Run(2);
        Assert.Equal(SKColors.Black, Captured(300, 500));
        video.Clip = new TwoFrames();
        video.Play();
        Assert.Equal((SKColors.Red, SKColors.Black), (Captured(300, 500), Captured(300, 50)));
        _world.Run(2);
        Assert.Equal(SKColors.Blue, Captured(300, 500));
        // Play was called twice but there is one pair of events, so the call without a clip raised
        // none.
        Assert.Equal(["started", "ended"], events);
    }

    private sealed class TwoFrames : IVideoClip
    {
        private readonly Texture[] _frames = [Painted(SKColors.Red), Painted(SKColors.Blue)];

        public float Seconds => 1;

        public Texture FrameAt(float seconds) => _frames[seconds < 0.5f ? 0 : 1];
    }
}
