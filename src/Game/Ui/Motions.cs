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
}
