/*
 * Limits a value to its range and throws for NaN, which Math.Clamp would let through; infinities
 * become the nearest bound.
 */
using System.Runtime.CompilerServices;

namespace Starlume.Engine;

/// <summary>Rejects NaN before it reaches the mixer, where it would silence everything permanently.</summary>
internal static class Level
{
    public static double Checked(double value, double lowest, double highest, [CallerArgumentExpression(nameof(value))] string name = "") =>
        double.IsNaN(value) ? throw new ArgumentOutOfRangeException(name, "A sound cannot be set to a value that is no number.")
        : Math.Clamp(value, lowest, highest);

    /// <summary>
    /// Passes the name on, or the exception would name the cast expression instead of the caller's.
    /// </summary>
    public static float Checked(float value, float lowest, float highest, [CallerArgumentExpression(nameof(value))] string name = "") =>
        (float)Checked((double)value, lowest, highest, name);
}
