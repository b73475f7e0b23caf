namespace Starlume;

/// <summary>The ids that songs give their themes, and the assets behind them.</summary>
public static class ThemeIds
{
    public const string Default = "STAGENEW";

    /// <summary>The themes that exist. All but the default one are bundles.</summary>
    public static IReadOnlyList<string> kpopThemes { get; } =
    [
        "GIRL", "BOY", "KPOPSTAGE", Default, "FILM", "XMASBOY", "XMASGIRL", "OST", "FRESHWELL", "KVX", "TAMSEL", "LAVRESSE", "ROAMFOLK",
        "GREEN", "BRASSWING", "JXT", "QXZ", "CORVA", "VELVETINE",
    ];

    /// <summary>Ids of older song tables. They play in the default theme.</summary>
    public static IReadOnlyList<string> oldThemes { get; } =
    [
        "BLUESKY", "CHINA_01", "EFFECT_01", "EFFECT_02", "INDEPENDENCEDAY", .. Numbered("JAPAN", 8), "LETITGO", "QUORRA", "POPULAR",
        "POPULAR_FADED", "ROCKCONCERT", "SHAPEOFYOU", "SUMMER", "GLINTMOUSE_01", "GLINTMOUSE_02", .. Numbered("THEME", 8),
        "THINKINGOUTLOUD", "VALLEY", "WORLDCUP", "XMAS", "DEFAULT", "GLINTMOUSE_03",
    ];

    public static string Normalize(string id) => id.Trim().ToUpperInvariant();

    /// <summary>The theme that is shown for an id: its own, or the default one for unknown ids and during the tutorial.</summary>
    public static string ShownFor(string id) =>
        PlayerDataService.Instance.isTutorialDone && kpopThemes.Contains(Normalize(id)) ? Normalize(id) : Default;

    public static string AssetOf(string id) => "themes/" + id.ToLowerInvariant();
    public static string IconOf(string id) => "Sprites/theme_icon/" + id;
    public static string NameKeyOf(string id) => "theme.name." + id.ToLowerInvariant();

    private static IEnumerable<string> Numbered(string name, int count) => Enumerable.Range(1, count).Select(n => $"{name}_{n:00}");
}
