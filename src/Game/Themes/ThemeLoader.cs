/*
 * Fetches one template by id and reports through three callbacks. StartLoad picks the way: a test
 * template completes at once, a default id reads built-in pictures, and another id requests a
 * bundle. The ways end in Complete or Fail, which set the state before calling back, while Follow
 * passes progress on. Set the callbacks before StartLoad, because the end can come inside that
 * call.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>What a loaded template is for.</summary>
public enum ThemeType { Background, TileSet, MoodChange }

/// <summary>
/// One request for the template of a theme. The default theme ships with the game; its pictures are read on another thread,
/// so that placing it takes no time.
/// </summary>
public sealed class ThemeLoader(string themeId, ThemeType themeType = ThemeType.Background)
{
    private Action<ThemeLoader>? _onComplete;
    private Action<ThemeLoader>? _onError;
    private Action<ThemeLoader>? _onProgress;
    private bool _wasStarted;

    /// <summary>
    /// The initializer reads the constructor's parameter, but the methods read this property, so
    /// they work with the lowered id.
    /// </summary>
    public string themeId { get; } = themeId.ToLowerInvariant();
    public ThemeType ThemeType => themeType;
    public LoadingState state { get; private set; }

    /// <summary>0 to 1.</summary>
    public float progress { get; private set; }
    public string error { get; private set; } = "";
    public Template? Object { get; private set; }

    /// <summary>Real time at which the bundle was requested.</summary>
    public double timeBeginLoad { get; private set; }

    /// <summary>The bundle was in the cache at that time.</summary>
    public bool cacheIsAssetCached { get; private set; }
    public int retryLoadThemeCount { get; private set; }

    /// <summary>
    /// Replaces the earlier callback, and null removes it; the loader is returned so that calls can
    /// be chained.
    /// </summary>
    public ThemeLoader setComplete(Action<ThemeLoader>? callback)
    {
        _onComplete = callback;
        return this;
    }

    public ThemeLoader setError(Action<ThemeLoader>? callback)
    {
        _onError = callback;
        return this;
    }

    public ThemeLoader setProgress(Action<ThemeLoader>? callback)
    {
        _onProgress = callback;
        return this;
    }

    /// <summary>
    /// A bundle can be started again after an error, but not while loading or once loaded. Default
    /// ids are tested first, so a loaded one is read again and calls back again.
    /// </summary>
    public void StartLoad()
    {
        if (GameSettingInitial.TestTheme is { } test) Complete(test);
        else if (themeId is CosmeticController.ID_BG_DEFAULT or CosmeticController.ID_MOOD_DEFAULT) LoadBuiltIn();
        else if (state is LoadingState.Loading or LoadingState.Loaded) LogV2.LogWarning("Invalid theme loading state! ");
        else LoadBundle();
    }

    private void LoadBundle()
    {
        state = LoadingState.Loading;
        timeBeginLoad = Clock.RealTime;
        // The first start leaves the count at 0; a second one, after a failure, makes it 1.
        if (_wasStarted) retryLoadThemeCount++;
        _wasStarted = true;
        // Asked before the request, which could itself change the cache.
        cacheIsAssetCached = R2_AssetBundleLoader.IsBundleCached(themeId);
        Resources2.Load_AssetBundle<Template>(themeId, Complete, Fail)?.Set_OnProgress(Follow);
    }

    /// <summary>A theme's pictures lie in the folder of its name.</summary>
    private void LoadBuiltIn()
    {
        if (state == LoadingState.Loading) return;
        if (Template.TryFind(themeId) is not { } template)
        {
            Fail("Load theme default error : " + themeId);
            return;
        }

        state = LoadingState.Loading;
        var pictures = BuiltIn.PathsBelow(themeId)
            .Where(static path => !Path.HasExtension(path) && Path.GetExtension(BuiltIn.FileOf(path)) == ".png").ToArray();
        // Reports go through the main queue, so the callbacks do not run on the worker. Four
        // pictures give 0.25, 0.5, 0.75 and 1; with none, only the completion is posted.
        Background.Run(() =>
        {
            for (var i = 0; i < pictures.Length; i++)
            {
                BuiltIn.Load<Sprite>(pictures[i]);
                var share = (i + 1f) / pictures.Length;
                MainQueue.Post(() => Follow(share));
            }

            MainQueue.Post(() => Complete(template));
        });
    }

    private void Complete(Template template)
    {
        Object = template;
        state = LoadingState.Loaded;
        progress = 1;
        _onComplete?.Invoke(this);
    }

    private void Fail(string text)
    {
        error = text;
        state = LoadingState.Error;
        _onError?.Invoke(this);
    }

    private void Follow(float value)
    {
        progress = value;
        _onProgress?.Invoke(this);
    }
}
