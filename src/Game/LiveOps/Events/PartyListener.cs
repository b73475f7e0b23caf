using Starlume.Engine;

namespace Starlume;

/// <summary>The features of the running live event, where the screens find them.</summary>
public static class PartyListener
{
    // The splash and the menu music read these at the next start, before the configuration is known.
    public const string LoadingKey = "Party_LoadingUrl";
    public const string IndicatorKey = "Party_IndicatorUrl";
    public const string MusicKey = "Party_LoadingBGMUrl";
    private const string CachedKey = "Party_CachedUrls";

    /// <summary>The pictures of the event, or null while none runs.</summary>
    public static MainMenuFeature? CurrentMainMenuFeature { get; private set; }

    public static APFeature? CurrentAPFeature { get; private set; }

    /// <summary>The event brings its own look for the play screen.</summary>
    public static bool IsActionPhaseFeatureActive => CurrentAPFeature != null;

    private static string[] Cached => Prefs.GetString(CachedKey).Split('\n', StringSplitOptions.RemoveEmptyEntries);

    /// <summary>The picture is shipped, or has been downloaded for the event.</summary>
    public static bool IsDataCached(string? url) =>
        !string.IsNullOrWhiteSpace(url) && (Resources2.IsAbsoluteURL(url) ? Cached.Contains(url) : BuiltIn.Has(url));

    /// <summary>A run of an event begins at <paramref name="start"/> or, with null, ends.</summary>
    public static void Apply(PartyConfig? party, DateTime start)
    {
        CurrentMainMenuFeature = party?.mainMenu;
        CurrentAPFeature = party?.actionPhase;
        AlbumPromoFeature.Current = party?.albumPromo;
        AlbumPromoFeature.Current?.PartyId = party!.id;
        SOTDFeature.Current = party?.songOfTheDay is { } rotation ? SOTDFeature.Of(rotation, start) : null;
        var loading = party?.loading;
        Store(LoadingKey, loading?.loadingUrl);
        Store(IndicatorKey, loading?.indicatorUrl);
        Store(MusicKey, loading?.bgmUrl);
        Download([party?.mainMenu?.backgroundUrl, party?.mainMenu?.headerImageURL, loading?.loadingUrl, loading?.indicatorUrl]);
    }

    /// <summary>Six hexadecimal digits, optionally after "#" or "0x". Anything else is white.</summary>
    public static Color HextoColor(string? hex)
    {
        var digits = (hex ?? "").Trim();
        digits = digits.StartsWith("0x", StringComparison.OrdinalIgnoreCase) ? digits[2..] : digits.TrimStart('#');
        return digits.Length == 6 && digits.All(char.IsAsciiHexDigit) ? Color.Parse("#" + digits) : Color.White;
    }

    private static void Download(string?[] pictures)
    {
        var urls = pictures.OfType<string>().Where(url => Resources2.IsAbsoluteURL(url)).Distinct().ToList();
        Store(CachedKey, string.Join('\n', Cached.Intersect(urls)));
        foreach (var url in urls.Except(Cached))
        {
            PictureRequest.Start(url, picture =>
            {
                if (picture.Alive()) Store(CachedKey, string.Join('\n', Cached.Union([url])));
            });
        }
    }

    private static void Store(string key, string? value)
    {
        if (Prefs.GetString(key) == (value ?? "")) return;
        if (string.IsNullOrWhiteSpace(value)) Prefs.Delete(key);
        else Prefs.SetString(key, value);
        Prefs.SaveSoon();
    }
}
