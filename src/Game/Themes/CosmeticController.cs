using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Loads the theme of a game, places it behind the board and hands out its tiles. Only some themes have a look of their own;
/// all others, and players still in the tutorial, get the default one, and so does a game whose theme cannot be had.
/// </summary>
public sealed class CosmeticController : Component
{
    public const string THEME_DEFAULT = "STAGENEW";
    public const string ID_BG_DEFAULT = "themes/stagenew";

    private static readonly HashSet<string> kpopThemes =
    [
        "GIRL", "BOY", "KPOPSTAGE", THEME_DEFAULT, "FILM", "XMASBOY", "XMASGIRL", "OST", "FRESHWELL", "KVX", "TAMSEL", "LAVRESSE", "ROAMFOLK",
        "GREEN", "BRASSWING", "JXT", "QXZ", "CORVA", "VELVETINE",
    ];

    /// <summary>Bears the theme; it climbs with the view.</summary>
    public Node themesParent = null!;

    private ThemeLoader? themeLoader;
    private ThemeController? dataTheme;

    /// <summary>No theme can be shown; with a text for the player.</summary>
    public event Action<string>? OnError;
    public event Action? OnProgress;
    public event Action? OnFinish;

    /// <summary>0 to 1.</summary>
    public float themeProgress { get; private set; }
    public float themeSelectionProgress { get; private set; }

    /// <summary>Begins to load the theme of the session's game, or tries it again.</summary>
    public void StartLoadCosmetic()
    {
        themeLoader ??= Loader(AssetOf(GlobalService.Instance.actionPhaseThemes));
        if (!IsThemesReady) themeLoader.StartLoad();
    }

    /// <summary>Loads a theme for the shop: nothing is placed, and a failure has no fallback.</summary>
    public void StartLoadThemeFromShop(string themeId, Action<ThemeLoader>? onComplete, Action<ThemeLoader>? onError, Action<ThemeLoader>? onProgress) =>
        new ThemeLoader("Themes/" + themeId) { OnComplete = onComplete, OnError = onError, OnProgress = onProgress }.StartLoad();

    public bool IsThemesReady => themeLoader?.state == LoadingState.Loaded;

    public ThemeController? GetCurTheme() => dataTheme;
    public TileSet GetTileSet() => dataTheme!.GetTileSet();

    /// <summary>Places the loaded theme.</summary>
    public void ApplyThemes()
    {
        dataTheme.IfAlive()?.Node.Destroy();
        dataTheme = Place(themeLoader!.Object!) ?? Place(Template.Find(ID_BG_DEFAULT));
    }

    /// <summary>
    /// Puts another theme in the place of the present one, before a game begins. One without tiles keeps those of the one that
    /// goes; what is no theme changes nothing.
    /// </summary>
    public void ApplyThemesByThemeLoader(Template loaded)
    {
        if (Place(loaded) is not { } theme) return;
        theme.tileSet ??= GetTileSet().Node.Copy(theme.Node).Need<TileSet>();
        dataTheme!.Node.Destroy();
        dataTheme = theme;
    }

    private static string AssetOf(string themeId)
    {
        var id = themeId.Trim().ToUpperInvariant();
        return PlayerDataService.Instance.isTutorialDone && kpopThemes.Contains(id) ? "themes/" + id.ToLowerInvariant() : ID_BG_DEFAULT;
    }

    private ThemeLoader Loader(string asset) => new(asset) { OnComplete = OnLoaded, OnError = OnFailed, OnProgress = OnLoading };

    private void OnLoaded(ThemeLoader loader)
    {
        themeProgress = 1;
        OnProgress?.Invoke();
        OnFinish?.Invoke();
    }

    private void OnLoading(ThemeLoader loader)
    {
        themeProgress = loader.progress;
        OnProgress?.Invoke();
    }

    private void OnFailed(ThemeLoader loader)
    {
        if (loader.themeId == ID_BG_DEFAULT)
        {
            OnError?.Invoke(Localization.Get("647"));
            return;
        }

        AnalyticsHelper.LogNormalAnalytic("load_theme", "name", "default");
        GlobalService.Instance.actionPhaseThemes = THEME_DEFAULT;
        AnalyticsContext.SelectedTheme = THEME_DEFAULT;
        LoadDefault();
    }

    private void LoadDefault()
    {
        themeLoader = Loader(ID_BG_DEFAULT);
        themeLoader.StartLoad();
    }

    private ThemeController? Place(Template template)
    {
        var node = template.Build(themesParent);
        if (node.Get<ThemeController>() is { } theme) return theme;
        LogV2.LogWarning($"The theme '{node.Name}' has no theme component.");
        node.DestroyNow();
        return null;
    }
}
