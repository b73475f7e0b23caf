using Starlume.Engine;

namespace Starlume;

public sealed partial class TileConfig
{
    /// <summary>The colours of slides; none when the set is not there.</summary>
    public TileConfigItem? GetSliderConfig() => GetConfigItem(currentSlider);

    /// <summary>The colours of held tiles.</summary>
    public TileConfigItem? GetHolderConfig() => GetConfigItem(currentHolder);

    public TileConfigItem? GetConfigItem(string type) => tiles.Find(item => item.type == type);
}

public sealed partial class TileConfigItem
{
    private List<Color>? parsed;

    /// <summary>Along the path; what is not a colour is left out.</summary>
    public IReadOnlyList<Color> Colors => parsed ??= [.. colors.Select(Parse).OfType<Color>()];

    /// <summary>Of the part that was played.</summary>
    public Color HoldColor => Parse(holdColor) ?? Color.White;

    /// <summary>"#" with 3, 4, 6 or 8 digits, or the name of a colour.</summary>
    private static Color? Parse(string? text)
    {
        if (string.IsNullOrWhiteSpace(text)) return null;
        if (text[0] != '#')
        {
            var named = System.Drawing.Color.FromName(text);
            return named.IsKnownColor ? new Color(named.R / 255f, named.G / 255f, named.B / 255f) : null;
        }

        if (text.Length == 5) text = "#" + string.Concat(text[1..].Select(digit => new string(digit, 2)));
        return Color.TryParse(text, out var color) ? color : null;
    }
}
