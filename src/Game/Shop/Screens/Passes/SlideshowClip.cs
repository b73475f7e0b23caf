using Starlume.Engine;

namespace Starlume;

/// <summary>A video made of shipped pictures. Its file in "videos" has one line a slide: the picture and the key of its caption.</summary>
public sealed class SlideshowClip : IVideoClip
{
    public const float SlideSeconds = 2.5f;

    private readonly List<(string Picture, string Caption)> _slides;

    private SlideshowClip(List<(string, string)> slides) => _slides = slides;

    public float Seconds => _slides.Count * SlideSeconds;

    /// <summary>Null if there is no such video, or it has no slides.</summary>
    public static SlideshowClip? Load(string name)
    {
        List<(string, string)> slides = [];
        foreach (var line in (BuiltIn.Load<string>("videos/" + name) ?? "").Split('\n'))
            if (line.Trim().Split(' ') is [var picture, var caption]) slides.Add((picture, caption));
        return slides.Count > 0 ? new SlideshowClip(slides) : null;
    }

    public Texture? FrameAt(float seconds) => BuiltIn.Load<Texture>(SlideAt(seconds).Picture);
    public string CaptionAt(float seconds) => SlideAt(seconds).Caption;

    private (string Picture, string Caption) SlideAt(float seconds) => _slides[Math.Min((int)(seconds / SlideSeconds), _slides.Count - 1)];
}
