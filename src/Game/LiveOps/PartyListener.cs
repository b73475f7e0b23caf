using Starlume.Engine;

namespace Starlume;

/// <summary>What a running live event changes in the menus.</summary>
public static class PartyListener
{
    private static readonly HashSet<string> Cached = [];

    /// <summary>The pictures of the event, or null while none runs.</summary>
    public static MainMenuFeature? CurrentMainMenuFeature { get; private set; }

    /// <summary>The event brings its own look for the play screen.</summary>
    public static bool IsActionPhaseFeatureActive => false;

    /// <summary>The event's manager has fetched the file behind the address.</summary>
    public static bool IsDataCached(string? url) => !string.IsNullOrWhiteSpace(url) && Cached.Contains(url);

    /// <summary>An event begins or, with null, ends.</summary>
    public static void Show(MainMenuFeature? feature, params string[] cachedUrls)
    {
        CurrentMainMenuFeature = feature;
        Cached.Clear();
        Cached.UnionWith(cachedUrls);
    }

    /// <summary>Six hexadecimal digits, optionally after "#" or "0x". Anything else is white.</summary>
    public static Color HextoColor(string? hex)
    {
        var digits = (hex ?? "").Trim();
        digits = digits.StartsWith("0x", StringComparison.OrdinalIgnoreCase) ? digits[2..] : digits.TrimStart('#');
        return digits.Length == 6 && digits.All(char.IsAsciiHexDigit) ? Color.Parse("#" + digits) : Color.White;
    }
}

public sealed class MainMenuFeature
{
    public string? backgroundUrl;
    public string? headerImageURL;
    public string? sceneVfxBundle;
    public string? colorHexCode;
    public string? colorButtonOnHexCode;
    public string? colorButtonOffHexCode;
}
