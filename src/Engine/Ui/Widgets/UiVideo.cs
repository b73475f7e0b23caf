using System.Numerics;
using SkiaSharp;

namespace Starlume.Engine;

/// <summary>A source of video frames. The engine ships no decoder.</summary>
public interface IVideoClip
{
    float Seconds { get; }

    /// <summary>The frame to show at a time; the clip owns it.</summary>
    Texture? FrameAt(float seconds);
}

/// <summary>Plays a clip in its rectangle, in real time and keeping its shape. Without a clip it draws nothing and never starts.</summary>
public sealed class UiVideo : UiGraphic
{
    private Texture? _frame;

    public IVideoClip? Clip { get; set; }

    [Authored] public Signal Started { get; } = new();
    [Authored] public Signal Ended { get; } = new();

    public bool IsPlaying { get; private set; }

    /// <summary>Seconds from the clip's start.</summary>
    public float Time { get; private set; }

    /// <summary>Plays the clip from its start. The last frame stays when it ends.</summary>
    public void Play()
    {
        if (Clip == null) return;
        IsPlaying = true;
        Time = 0;
        _frame = Clip.FrameAt(0);
        Started.Raise();
    }

    public override void OnFrame()
    {
        if (!IsPlaying || Clip == null) return;
        Time = Math.Min(Time + Clock.RealDelta, Clip.Seconds);
        _frame = Clip.FrameAt(Time);
        if (Time < Clip.Seconds) return;
        IsPlaying = false;
        Ended.Raise();
    }

    protected override void Paint(Painter painter, Vector2 size)
    {
        if (!_frame.Alive()) return;
        var area = new SKRect(0, 0, size.X, size.Y).AspectFit(new SKSize(_frame.Width, _frame.Height));
        painter.Canvas.DrawImage(_frame.Image, area, new SKSamplingOptions(SKFilterMode.Linear), painter.Fill(Color));
    }
}
