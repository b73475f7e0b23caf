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
}

public sealed class MainMenuFeature
{
    public string? backgroundUrl;
    public string? headerImageURL;
}
