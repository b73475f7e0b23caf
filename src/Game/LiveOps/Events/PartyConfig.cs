using System.Globalization;

namespace Starlume;

/// <summary>A live event in the configuration. Every feature is optional; a picture is a URL or the path of a shipped one.</summary>
public sealed class PartyConfig
{
    public string id = "";

    /// <summary>Local dates, such as "2025-01-06". The end is not included.</summary>
    public string start = "";
    public string end = "";

    /// <summary>The event returns after so many days from its start; 0 for never.</summary>
    public int repeatDays;

    public MainMenuFeature? mainMenu;
    public LoadingFeature? loading;
    public APFeature? actionPhase;
    public SongRotation? songOfTheDay;
    public AlbumPromoFeature? albumPromo;

    /// <summary>When the run began that covers this time; null outside the event, or when its dates cannot be read.</summary>
    public DateTime? StartOfRunAt(DateTime now)
    {
        var culture = CultureInfo.InvariantCulture;
        if (!DateTime.TryParse(start, culture, out var first) || !DateTime.TryParse(end, culture, out var last) || now < first) return null;
        var run = repeatDays > 0 ? first.AddDays((now - first).Days / repeatDays * repeatDays) : first;
        return now - run < last - first ? run : null;
    }
}

/// <summary>The pictures and colours of the menus.</summary>
public sealed class MainMenuFeature
{
    public string? backgroundUrl;
    public string? headerImageURL;
    public string? sceneVfxBundle;
    public string? colorHexCode;
    public string? colorButtonOnHexCode;
    public string? colorButtonOffHexCode;
}

/// <summary>The pictures and the music of the game's start.</summary>
public sealed class LoadingFeature
{
    public string? loadingUrl;
    public string? indicatorUrl;
    public string? bgmUrl;
}

/// <summary>The look of the play screen: a theme id and a tile set's name. Moods always come with the theme.</summary>
public sealed class APFeature
{
    public string? themeBundleName;
    public string? tileBundleName;
    public string? moodBundleName;
}

/// <summary>What a <see cref="SOTDFeature"/> is made from.</summary>
public sealed class SongRotation
{
    public List<int> songIds = [];
    public int countdown = 24 * 60 * 60;
    public int position = 2;
}
