/*
 * Animates a node's position, scale, angle, alpha or colour from its value at the call to a goal.
 * The basic methods capture the start value and pass Start a callback that writes the value for a
 * share t. Start puts the delay and the frame loop into an enumerator and hands it to a FastTween,
 * with the host, the node and a type name. The overloads that take a start value write it first
 * and then call the ones that read it back.
 */
using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Linear <see cref="FastTween"/>s. The start value is read at the call, before any delay.</summary>
public static class FastTweenExt
{
    public const string MOVE_TYPE = "Move";
    public const string SCALE_TYPE = "Scale";
    public const string ROTATE_TYPE = "Rotate";
    public const string ALPHA_TYPE = "Alpha";
    public const string COLOR_TYPE = "Color";

    private const float DefaultSeconds = 0.3f;

    public static FastTween Move(this Node target, Vector2 from, Vector2 to, float duration = DefaultSeconds, float delay = 0)
    {
        // Written before the next call reads it back as its start, so the node already sits at
        // this position during the delay.
        target.MakeRect().AnchoredPosition = from;
        return target.Move(to, duration, delay);
    }

    public static FastTween Move(this Node target, Vector2 to, float duration = DefaultSeconds, float delay = 0) =>
        REradiv.Host.Move(target, to, duration, delay);

    public static FastTween Move(this Component host, Node target, Vector2 to, float duration = DefaultSeconds, float delay = 0)
    {
        var rect = target.MakeRect();
        var from = rect.AnchoredPosition;
        return Start(host, target, MOVE_TYPE, duration, delay, t => rect.AnchoredPosition = Vector2.Lerp(from, to, t));
    }

    public static FastTween Scale(this Component host, Node target, Vector2 to, float duration = DefaultSeconds, float delay = 0)
    {
        var from = target.Scale;
        return Start(host, target, SCALE_TYPE, duration, delay, t => target.Scale = Vector2.Lerp(from, to, t));
    }

    /// <summary>Turns to an angle in degrees, the shorter way round.</summary>
    public static FastTween Rotate(this Component host, Node target, float to, float duration = DefaultSeconds, float delay = 0)
    {
        var from = Rotation(target.Angle);
        var goal = Rotation(to);
        // Quaternion.Lerp goes the shorter way: from 350 to 10 the halfway angle is 360, not 180.
        // The last step writes the goal itself, so a turn to 450 ends at 450 and not at its
        // equivalent 90.
        return Start(host, target, ROTATE_TYPE, duration, delay, t => target.Angle = t < 1 ? Degrees(Quaternion.Lerp(from, goal, t)) : to);

        static Quaternion Rotation(float degrees) => Quaternion.CreateFromAxisAngle(Vector3.UnitZ, float.DegreesToRadians(degrees));
        // Z and W hold the sine and cosine of half the angle, hence the doubling: for 90 degrees
        // both are 0.707, which gives 45 and then 90.
        static float Degrees(Quaternion rotation) => float.RadiansToDegrees(2 * MathF.Atan2(rotation.Z, rotation.W));
    }

    public static FastTween Alpha(this Component host, UiGraphic graphic, float to, float duration = DefaultSeconds, float delay = 0)
    {
        var from = graphic.Alpha;
        return Start(host, graphic.Node, ALPHA_TYPE, duration, delay, t => graphic.Alpha = float.Lerp(from, to, t));
    }

    /// <summary>All four numbers are required here, since three would mean the overload without a start value.</summary>
    public static FastTween Alpha(this Component host, UiGraphic graphic, float from, float to, float duration, float delay)
    {
        graphic.Alpha = from;
        return host.Alpha(graphic, to, duration, delay);
    }

    public static FastTween Color(
        this Component host, UiGraphic graphic, Color to, float duration = DefaultSeconds, float delay = 0, bool ignoreAlpha = true)
    {
        var from = graphic.Color;
        return Start(host, graphic.Node, COLOR_TYPE, duration, delay, t =>
        {
            var color = t < 1 ? Starlume.Engine.Color.Lerp(from, to, t) : to;
            // The current alpha is read at each step, so an alpha tween can run alongside this
            // one.
            graphic.Color = ignoreAlpha ? color.WithAlpha(graphic.Alpha) : color;
        });
    }

    public static FastTween Color(
        this Component host, UiGraphic graphic, Color from, Color to, float duration = DefaultSeconds, float delay = 0,
        bool ignoreAlpha = true)
    {
        graphic.Color = from;
        return host.Color(graphic, to, duration, delay, ignoreAlpha);
    }

    public static void KillTweens(this Node target) => FastTween.StopAll(target);

    private static FastTween Start(Component host, Node target, string type, float duration, float delay, Action<float> write)
    {
        return new FastTween(host, target, type, Work());

        IEnumerator Work()
        {
            if (delay > 0) yield return Wait.Seconds(delay);
            // The node is tested before each step, so the tween ends once it is destroyed.
            for (var elapsed = 0f; elapsed < duration && target.Alive();)
            {
                // The cap makes the last t exactly 1: with 0.3 seconds and frames of 0.125,
                // elapsed runs 0.125, 0.25, 0.3.
                elapsed = Math.Min(elapsed + Clock.Delta, duration);
                write(elapsed / duration);
                yield return null;
            }
        }
    }
}
