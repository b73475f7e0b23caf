/*
 * Shapes a tween's progress with pure functions, handed to Tween.Ease and called by Tween.GoTo.
 * Results are not clamped: InBack(0.5) is about -0.09, so a value can pass its start or goal.
 */
namespace Starlume.Engine;

/// <summary>An easing function from a tween's time to its progress, both from 0 to 1.</summary>
public static class Ease
{
    private const float Overshoot = 1.70158f;

    public static float Linear(float t) => t;
    public static float InQuad(float t) => t * t;
    public static float OutQuad(float t) => t * (2 - t);
    public static float InOutQuad(float t) => t < 0.5f ? 2 * t * t : 1 - 2 * (1 - t) * (1 - t);
    public static float OutQuart(float t) => 1 - MathF.Pow(1 - t, 4);
    public static float OutSine(float t) => MathF.Sin(t * MathF.PI / 2);
    public static float InOutSine(float t) => (1 - MathF.Cos(t * MathF.PI)) / 2;
    public static float InBack(float t) => t * t * ((Overshoot + 1) * t - Overshoot);
    public static float OutBack(float t) => 1 - InBack(1 - t);
    /// <summary>
    /// Both ends are returned as they are: at 1 the formula gives about 1.0005, which would miss
    /// the goal.
    /// </summary>
    public static float OutElastic(float t) =>
        t is 0 or 1 ? t : MathF.Pow(2, -10 * t) * MathF.Sin((t - 0.075f) * (2 * MathF.PI) / 0.3f) + 1;
}
