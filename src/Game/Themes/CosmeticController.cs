using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Loads the theme of a game, places it behind the board and hands out its tiles. Only some themes have a look of their own;
/// all others, and players still in the tutorial, get the default one, and so does a game whose theme cannot be had.
/// </summary>
public sealed class CosmeticController : Component
{
    public const string THEME_DEFAULT = ThemeIds.Default;
    public const string ID_BG_DEFAULT = "themes/stagenew";
    public const string ID_TILESET_DEFAULT = "tilesets/default";
    public const string ID_MOOD_DEFAULT = "moodchanges/default";
    public const string linkSliceAnim = "gameplay/slice_anim";

    private const string SelectionTemplate = "Gameplay/Themes/TileSets";

    /// <summary>Seconds after a swap by which the old theme has left the screen.</summary>
    private const float CleanUpDelay = 0.3f;

    /// <summary>Parent of the theme and the mood effects; it climbs with the view.</summary>
    public Node themesParent = null!;
    public Node? tranSliceAnim;
    public ThemeShop? themeShop;

    /// <summary>The tile sets on offer. They are built only for players who may choose one.</summary>
    public ThemeSelectionLoader? themeSelectionLoader;

    private ThemeLoader? _loader;
    private ThemeController? _theme;
    private Node? _moodEffects;

    /// <summary>No theme can be shown; with a text for the player.</summary>
    public event Action<string>? OnError;
    public event Action? OnProgress;
    public event Action? OnFinish;
    public event Action<SliceAnim>? OnLoadedSliceAnim;

    /// <summary>0 to 1.</summary>
    public float themeProgress { get; private set; }
    public float themeSelectionProgress { get; private set; }

    /// <summary>Id of the theme that is shown, or is being loaded for the game's start.</summary>
    public string CurrentThemeId { get; private set; } = THEME_DEFAULT;

    /// <summary>The tiles that were equipped in the cosmetic shop; they replace those of any theme.</summary>
    public TileSet? dataTileSet { get; private set; }

    public static bool IsOldTheme(string name) =>
        ThemeIds.Normalize(name) is var id
        && (ThemeIds.oldThemes.Contains(id) || id.StartsWith("KPOP", StringComparison.Ordinal) || ThemeIds.kpopThemes.Contains(id));

    /// <summary>A game's pictures are freed with its screen. The bundle of the theme stays open, since a replay is likely.</summary>
    public override void OnDestroy() => Async.Call(Garbage.CollectPictures, CleanUpDelay);

    /// <summary>Begins to load the theme of the session's game, or tries it again.</summary>
    public void StartLoadCosmetic()
    {
        PrepareSelection();
        LoadTheme();
    }

    /// <summary>Starts the load if nobody has.</summary>
    public bool IsThemesReady()
    {
        // The player may have come online or become a member during the load.
        PrepareSelection();
        if (_loader is { state: not LoadingState.Idle }) return _loader.state == LoadingState.Loaded;
        LoadTheme();
        return false;
    }

    /// <summary>A look is always one bundle; background, tiles and moods are never loaded apart.</summary>
    public bool IsLoadCosmetic() => false;

    public void ResetProgress()
    {
        themeProgress = 0;
        themeSelectionProgress = 0;
    }

    public ThemeController? GetCurTheme() => _theme;
    public TileSet GetTileSet() => dataTileSet ?? _theme!.GetTileSet();

    /// <summary>Places the equipped tiles. The equipped theme comes by <see cref="ThemeOwnership.StartTheme"/>.</summary>
    public void LoadCosmeticShop() => dataTileSet ??= CosmeticOwnership.GameTiles?.Build<TileSet>(Node);

    /// <summary>Places the loaded theme, or the default one if the template is not a usable theme.</summary>
    public void ApplyThemes()
    {
        _theme.IfAlive()?.Node.Destroy();
        _theme = Place(_loader!.Object!, needsTiles: true);
        if (!_theme.Alive())
        {
            SelectDefault();
            _theme = Place(Template.Find(ID_BG_DEFAULT), needsTiles: true);
        }

        LoadCosmeticShop();
        CloseThemeBundles(except: CurrentThemeId);
    }

    /// <summary>Loads a theme for the shop: nothing is placed, and a failure has no fallback.</summary>
    public void StartLoadThemeFromShop(
        string themeId, Action<ThemeLoader>? onComplete, Action<ThemeLoader>? onError, Action<ThemeLoader>? onProgress) =>
        new ThemeLoader(ThemeIds.AssetOf(themeId))
            .setComplete(WhileAlive(onComplete)).setError(WhileAlive(onError)).setProgress(WhileAlive(onProgress)).StartLoad();

    /// <summary>
    /// Swaps the theme before a game begins. One without tiles keeps those of the one that goes. Returns false, and changes
    /// nothing, if the template is not a theme.
    /// </summary>
    public bool ApplyThemesByThemeLoader(ThemeLoader loader, string themeId)
    {
        if (Place(loader.Object!, needsTiles: false) is not { } theme) return false;
        theme.tileSet ??= GetTileSet().Node.Copy(theme.Node).Need<TileSet>();
        _theme.IfAlive()?.Node.Destroy();
        _theme = theme;
        CurrentThemeId = themeId;
        CloseThemeBundles(except: themeId);
        Tween.Call(this, CleanUpDelay, static () =>
        {
            if (!GamePlayCore.IsInstanceValid() || !GamePlayCore.Instance.isPlaying) Garbage.CollectPictures();
        });
        return true;
    }

    /// <summary>Adds the mood effects for a song that has moods.</summary>
    public void OnParsedMidiCompleted(Chart chart)
    {
        if (chart.Moods.Count == 0) return;
        if (GameSettingInitial.TestMoodChange is { } test) PlaceMoodEffects(test);
        else Resources2.Load_AssetBundle(ID_MOOD_DEFAULT, WhileAlive<Template>(PlaceMoodEffects));
    }

    public void LoadSliceAnim() =>
        Resources2.Load_AssetBundle(linkSliceAnim, WhileAlive<Template>(template =>
        {
            if (!tranSliceAnim.Alive()) return;
            var background = template.Build<SliceAnim>(tranSliceAnim);
            background.Node.Position = Vector2.Zero;
            OnLoadedSliceAnim?.Invoke(background);
        }))?.globalId = linkSliceAnim;

    private Action<T> WhileAlive<T>(Action<T>? callback) => value =>
    {
        if (this.Alive()) callback?.Invoke(value);
    };

    private void PrepareSelection()
    {
        if (!(ConfigABThemeSelection.RunSelectionThemeTiles || ConfigABThemeSelection.RunSelectionTheme
            || ConfigABThemeSelection.RunSelectionThemeV2)) return;
        themeSelectionLoader ??= Template.Find(SelectionTemplate).Build<ThemeSelectionLoader>(Node);
        themeSelectionProgress = 1;
    }

    private void LoadTheme()
    {
        if (_loader == null)
        {
            CurrentThemeId = ThemeOwnership.StartTheme;
            ThemeShop.themeSelected = CurrentThemeId;
            _loader = NewLoader(ThemeIds.AssetOf(CurrentThemeId));
        }

        _loader.StartLoad();
    }

    private ThemeLoader NewLoader(string asset) => new ThemeLoader(asset)
        .setComplete(WhileAlive<ThemeLoader>(OnLoaded)).setError(WhileAlive<ThemeLoader>(OnFailed)).setProgress(
            WhileAlive<ThemeLoader>(OnLoading));

    private void OnLoaded(ThemeLoader loader)
    {
        OnLoading(loader);
        OnFinish?.Invoke();
    }

    private void OnLoading(ThemeLoader loader)
    {
        themeProgress = loader.progress;
        OnProgress?.Invoke();
    }

    /// <summary>A cached bundle that fails is worth a retry, since the damaged file has been deleted.</summary>
    private void OnFailed(ThemeLoader loader)
    {
        if (loader.themeId == ID_BG_DEFAULT || (loader.cacheIsAssetCached && loader.error != R2_AssetBundleLoader.LoadLimit))
        {
            OnError?.Invoke(Localization.Get("647"));
            return;
        }

        AnalyticsHelper.LogNormalAnalytic("load_theme", "name", "default");
        SelectDefault();
        _loader = NewLoader(ID_BG_DEFAULT);
        _loader.StartLoad();
    }

    private void SelectDefault()
    {
        CurrentThemeId = THEME_DEFAULT;
        GlobalService.Instance.actionPhaseThemes = THEME_DEFAULT;
        ThemeShop.themeSelected = THEME_DEFAULT;
        themeShop.IfAlive()?.RefreshSongDataItem();
    }

    private ThemeController? Place(Template template, bool needsTiles)
    {
        try
        {
            var node = template.Build(themesParent);
            if (node.Get<ThemeController>() is { } theme && (!needsTiles || theme.tileSet.Alive())) return theme;
            LogV2.LogWarning($"The theme '{node.Name}' has no theme component or no tiles.");
            node.DestroyNow();
        }
        catch (TemplateException exception)
        {
            LogV2.LogWarning($"The theme '{template.Name}' is broken: {exception.Message}");
        }

        return null;
    }

    /// <summary>The chart is read again on a retry.</summary>
    private void PlaceMoodEffects(Template template)
    {
        _moodEffects.IfAlive()?.Destroy();
        _moodEffects = template.Build(themesParent, static node => node.Position = Vector2.Zero);
    }

    /// <summary>An open bundle holds all its pictures decoded. Those still in use, such as borrowed tiles, outlive it.</summary>
    public static void CloseThemeBundles(string except)
    {
        if (R2_AssetBundleManifest.Get("", "", autoNew: false) is not { dataT: { } index } manifest) return;
        foreach (var id in ThemeIds.kpopThemes)
        {
            var name = ThemeIds.AssetOf(id);
            if (id == except || index.GetAllDependencies(ThemeIds.AssetOf(except)).Contains(name)) continue;
            manifest.GetBundle(name)?.dataT.IfAlive()?.Unload(unloadAllLoadedObjects: false);
        }
    }
}
