using Starlume.Engine;

namespace Starlume;

/// <summary>A light that sweeps across its rectangle again and again: a sprite at the rectangle's height, clipped at both sides.</summary>
public sealed class ScrollImage : Component
{
    private float _pause;

    public Sprite? sprite;
    public Color color = Color.White;

    /// <summary>The change of <see cref="offsetPercent"/> per second.</summary>
    public float speed;

    public float min = -1;
    public float max = 1;

    /// <summary>The strip's left edge, in widths of the rectangle.</summary>
    public float offsetPercent;

    /// <summary>Seconds between two sweeps.</summary>
    public float delayTime;

    /// <summary>The image that moves; created when unset.</summary>
    public UiImage? strip;

    public override void OnCreate()
    {
        Node.GetOrAdd<UiMask>();
        strip ??= Node.AddRect<UiImage>("Strip");
        strip.TakesTouches = false;
        Place(strip);
    }

    public override void OnEnable() => _pause = 0;

    public override void OnFrame()
    {
        var seconds = Math.Max(0, Clock.Delta - _pause);
        _pause = Math.Max(0, _pause - Clock.Delta);
        offsetPercent += speed * seconds;
        if (offsetPercent > max || offsetPercent < min)
        {
            // The time beyond the end counts towards the pause, and then towards the next sweep.
            var beyond = speed == 0 ? 0 : Math.Clamp((offsetPercent - Math.Clamp(offsetPercent, min, max)) / speed, 0, seconds);
            _pause = Math.Max(0, delayTime - beyond);
            offsetPercent = (offsetPercent > max ? min : max) + speed * Math.Max(0, beyond - delayTime);
        }

        Place(strip!);
    }

    private void Place(UiImage image)
    {
        image.Node.Active = sprite.Alive();
        if (!sprite.Alive()) return;
        var box = Node.MakeRect();
        image.Sprite = sprite;
        image.Color = color;
        image.Rect.SetEdges(0, offsetPercent * box.Width, null, box.Height / sprite.Size.Y * sprite.Size.X);
    }
}
