using System.Globalization;

namespace Starlume.Engine;

/// <summary>A range from which a random number is drawn, written "0.5 1"; a single number is a constant.</summary>
public readonly record struct Between(float Low, float High)
{
    public static implicit operator Between(float value) => new(value, value);

    public float Draw() => Low == High ? Low : Rand.Range(Low, High);

    public static Between Parse(string text) => text.Split(' ', StringSplitOptions.RemoveEmptyEntries) switch
    {
        [var only] => Number(only),
        [var low, var high] => new Between(Number(low), Number(high)),
        _ => throw new FormatException($"'{text}' is neither one number nor two."),
    };

    private static float Number(string text) => float.Parse(text, CultureInfo.InvariantCulture);
}
