using Starlume.Engine;

namespace Starlume;

/// <summary>The colours of every screen, as its templates write them too.</summary>
public static class Look
{
    /// <summary>The backdrop of every menu, from top to bottom.</summary>
    public static Color[] Night => [Color.Parse("#0D0B26"), Color.Parse("#241458"), Color.Parse("#5B2A9D")];

    public static Color Ink { get; } = Color.Parse("#F5F3FF");
    public static Color Mute { get; } = Color.Parse("#A79FCF");
    public static Color Card { get; } = Color.White.WithAlpha(0.08f);
    public static Color Sheet { get; } = Color.Parse("#150E38").WithAlpha(0.94f);
    public static Color Pink { get; } = Color.Parse("#FF5C9E");
    public static Color Violet { get; } = Color.Parse("#A43BFF");
    public static Color Cyan { get; } = Color.Parse("#28B7E8");
    public static Color Blue { get; } = Color.Parse("#2F6BFF");
    public static Color Gold { get; } = Color.Parse("#FFC94A");
    public static Color Orange { get; } = Color.Parse("#FF8A3D");
    public static Color Lilac { get; } = Color.Parse("#C08BFF");

    /// <summary>The one main action of a screen.</summary>
    public static Color[] Main => [Pink, Violet];

    /// <summary>The second kind of action, and diamonds.</summary>
    public static Color[] Second => [Cyan, Blue];

    public static Color[] Reward => [Gold, Orange];
}
