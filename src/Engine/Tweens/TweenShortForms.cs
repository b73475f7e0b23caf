/*
 * Wraps Tween.To with getters and setters for properties of nodes and visuals. The getter runs
 * when the tween begins, after any delay, so the start is the value of that moment. A returned
 * tween is already in the running list; chain its options at once or add it to a sequence.
 */
using System.Numerics;

namespace Starlume.Engine;

/// <summary>Common tweens for screens. Their target is the node or visual itself.</summary>
public static class TweenShortForms
{
    public static Tween MoveTo(this Node node, Vector2 goal, float seconds) =>
        Tween.To(node, () => node.Position, value => node.Position = value, goal, seconds, Vector2.Lerp);

    public static Tween MoveXTo(this Node node, float goal, float seconds) =>
        Tween.To(node, () => node.X, value => node.X = value, goal, seconds);

    public static Tween MoveYTo(this Node node, float goal, float seconds) =>
        Tween.To(node, () => node.Y, value => node.Y = value, goal, seconds);

    public static Tween MoveWorldTo(this Node node, Vector2 goal, float seconds) =>
        Tween.To(node, () => node.WorldPosition, value => node.WorldPosition = value, goal, seconds, Vector2.Lerp);

    public static Tween ScaleTo(this Node node, Vector2 goal, float seconds) =>
        Tween.To(node, () => node.Scale, value => node.Scale = value, goal, seconds, Vector2.Lerp);

    public static Tween ScaleTo(this Node node, float goal, float seconds) => node.ScaleTo(new Vector2(goal), seconds);

    /// <summary>
    /// Angles are mixed as plain numbers, without wrapping: from 350 to 10 the node turns back by
    /// 340 degrees, not on by 20.
    /// </summary>
    public static Tween TurnTo(this Node node, float degrees, float seconds) =>
        Tween.To(node, () => node.Angle, value => node.Angle = value, degrees, seconds);

    /// <summary>Moves a rectangle by its anchored position.</summary>
    public static Tween SlideTo(this Node node, Vector2 goal, float seconds) =>
        Tween.To(node, () => node.Rect!.AnchoredPosition, value => node.Rect!.AnchoredPosition = value, goal, seconds, Vector2.Lerp);

    /// <summary>
    /// Needs a node with a Rect. Without one the getter throws when the tween begins; RunAll logs
    /// that and ends the tween.
    /// </summary>
    public static Tween SizeTo(this Node node, Vector2 goal, float seconds) =>
        Tween.To(node, () => node.Rect!.SizeDelta, value => node.Rect!.SizeDelta = value, goal, seconds, Vector2.Lerp);

    /// <summary>
    /// The target is the visual, so Tween.Kill with its node does not find this tween.
    /// </summary>
    public static Tween FadeTo(this Visual visual, float alpha, float seconds) =>
        Tween.To(visual, () => visual.Alpha, value => visual.Alpha = value, alpha, seconds);

    public static Tween ColorTo(this Visual visual, Color goal, float seconds) =>
        Tween.To(visual, () => visual.Color, value => visual.Color = value, goal, seconds, Color.Lerp);
}
