using Starlume.Engine;

namespace Starlume;

/// <summary>Movements that screens share.</summary>
public static class Motions
{
    private const float PopSeconds = 0.3f;

    /// <summary>A reward appears: it grows a little beyond its size and settles.</summary>
    public static Tween PopIn(this Node node)
    {
        Tween.Kill(node);
        node.Scale = new(0.4f);
        return node.ScaleTo(1, PopSeconds).Ease(Ease.OutBack).RealTime();
    }

    /// <summary>Something has changed: it swells and returns to its size.</summary>
    public static void Bounce(this Node node)
    {
        node.Scale = new(1.15f);
        node.ScaleTo(1, 0.25f);
    }

    /// <summary>A balance has changed: its label counts for a second, with a sound and a bounce of its chip.</summary>
    public static void CountBalance(this UiNumber label, int from, int to, float delay, Node chip)
    {
        if (from == to) return;
        AudioEffectManager.Instance.PlayRubyEffect();
        chip.Bounce();
        Tween.Kill(label);
        Tween.Between(label, 0, 1, 1, share => label.Value = (long)Math.Round(double.Lerp(from, to, share))).Delay(delay);
    }
}
