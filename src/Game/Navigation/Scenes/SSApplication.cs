using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Loads scenes by name and hands over their root as soon as it has woken.</summary>
public static class SSApplication
{
    public delegate void OnLoadedDelegate(Node root);

    private static readonly Dictionary<string, OnLoadedDelegate?> m_OnLoaded = [];

    /// <summary>The scenes on their way, each with the callbacks for a failure.</summary>
    private static readonly Dictionary<string, Action?> Loading = [];

    /// <summary>The large scene of this name is being loaded; raised in each frame of it.</summary>
    public static event Action<string>? ProgressiveLoad;

    /// <summary>How far the loading of a large scene behind the splash screen has come.</summary>
    public static float progressiveSceneLoadPercent { get; private set; }

    /// <summary>
    /// Loads a scene. A request for one that is on its way waits with the first request; one that stands already is refused.
    /// Returns false when the callback will never run; a background load that fails later calls <paramref name="onFailed"/>.
    /// </summary>
    public static bool LoadLevel(
        string sceneName, bool isAsync = false, bool isAdditive = false, OnLoadedDelegate? onLoaded = null, Action? onFailed = null)
    {
        if (m_OnLoaded.ContainsKey(sceneName))
        {
            if (Loading.ContainsKey(sceneName))
            {
                m_OnLoaded[sceneName] += onLoaded;
                Loading[sceneName] += onFailed;
                return true;
            }

            LogV2.LogWarning("Loaded this scene before. Please check again.");
            return false;
        }

        m_OnLoaded[sceneName] = onLoaded;
        Loading[sceneName] = onFailed;
        if (SSSceneManager.Instance.Alive() && SSSceneManager.IsProgressiveScene(sceneName))
        {
            SSSceneManager.Instance.UseCoroutine(LoadProgressively(sceneName));
            return true;
        }

        if (isAsync)
        {
            CoroutineHandler.GetStaticCoroutineRunner().StartRoutine(Follow(SceneTree.LoadAsync(sceneName, isAdditive)));
            return true;
        }

        try
        {
            SceneTree.Load(sceneName, isAdditive);
            return true;
        }
        catch (Exception exception) when (exception is FileNotFoundException or TemplateException)
        {
            Fail(sceneName, exception);
            return false;
        }
    }

    public static void OnLoaded(Node root)
    {
        Loading.Remove(root.Name);
        if (m_OnLoaded.GetValueOrDefault(root.Name) is { } callback) callback(root);
    }

    /// <summary>The scene is gone and can be loaded again.</summary>
    public static void OnUnloaded(Node root)
    {
        Loading.Remove(root.Name);
        m_OnLoaded.Remove(root.Name);
    }

    private static void Fail(string sceneName, Exception exception)
    {
        Loading.Remove(sceneName);
        m_OnLoaded.Remove(sceneName);
        LogV2.LogError($"The scene '{sceneName}' cannot be loaded: {exception.Message}");
    }

    private static IEnumerator Follow(SceneLoad load)
    {
        yield return load;
        if (load.Error == null) yield break;
        var onFailed = Loading.GetValueOrDefault(load.Name);
        Fail(load.Name, load.Error);
        onFailed?.Invoke();
    }

    private static IEnumerator LoadProgressively(string sceneName)
    {
        progressiveSceneLoadPercent = 0;
        var load = SceneTree.LoadAsync(sceneName, additive: true, allowActivation: false);
        while (!load.IsDone)
        {
            progressiveSceneLoadPercent = load.Progress;
            ProgressiveLoad?.Invoke(sceneName);
            if (load.Progress >= 0.9f) load.AllowActivation = true;
            yield return null;
        }

        progressiveSceneLoadPercent = 1;
        ProgressiveLoad?.Invoke(sceneName);
        yield return Follow(load);
    }
}
