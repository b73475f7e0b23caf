using System.Globalization;
using System.Numerics;

namespace Starlume.Engine;

/// <summary>Free space inside the edges of a rectangle.</summary>
public readonly record struct Padding(float Left, float Bottom, float Right, float Top)
{
    public Vector2 Sum => new(Left + Right, Bottom + Top);

    public static implicit operator Padding(float all) => new(all, all, all, all);

    /// <summary>"12" for all sides, or "left bottom right top".</summary>
    public static Padding Parse(string text)
    {
        var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(part => float.Parse(part, CultureInfo.InvariantCulture))
            .ToArray();
        return parts.Length switch
        {
            1 => parts[0],
            4 => new Padding(parts[0], parts[1], parts[2], parts[3]),
            _ => throw new FormatException("One or four numbers are needed."),
        };
    }
}
