using Starlume.Engine;

namespace Starlume;

/// <summary>A song's cover on its image. It comes a moment later when it has to be read first, and then fades in.</summary>
public sealed class SongCover : Component
{
    private const float FadeSeconds = 0.15f;
    private volatile string _wanted = "";

    /// <summary>The picture; what lies below it shows while it is missing.</summary>
    public UiImage image = null!;

    /// <summary>How sharp the picture has to be, in pixels a side.</summary>
    public int pixels = 160;

    /// <summary>The path of the cover that belongs here now; read on other threads, too.</summary>
    internal string Wanted => _wanted;

    public void Fill(ConfigSongDataItem song)
    {
        var path = SongCovers.PathOf(song);
        if (_wanted == path && image.Sprite.Alive()) return;
        _wanted = path;
        Tween.Kill(image);
        if (SongCovers.Instance.Find(path, pixels) is { } known)
        {
            (image.Sprite, image.Alpha) = (known, 1);
            return;
        }

        (image.Sprite, image.Alpha) = (null, 0);
        SongCovers.Instance.Ask(path, this);
    }

    internal void Show(Sprite cover)
    {
        image.Sprite = cover;
        image.FadeTo(1, FadeSeconds).RealTime();
    }
}
