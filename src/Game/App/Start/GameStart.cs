using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Starts the game in a world that stands: settings, tables and the player's data, each after what it needs, then the home.
/// The splash covers the screen until the home has opened.
/// </summary>
public sealed class GameStart : Component
{
    public UiGroup splash = null!;

    /// <summary>The first screen can be read.</summary>
    public static bool IsOver { get; private set; }

    public static void Run()
    {
        var start = Template.Find("Ui/Splash").Build<GameStart>();
        start.Node.Keep();
        var log = new Node(nameof(LogV2Helper));
        log.Keep();
        log.Add<LogV2Helper>();
        Resources2.Api.Node.Add<Resource2Config>();
        StartFailure.Watch(start.StartRoutine(start.Steps()));
    }

    private IEnumerator Steps()
    {
        GameSettingInitial.Instance.LoadLocalGameVersions();
        ConfigurationStart.StartRequests();
        yield return Node.Add<GameInitializer>().Init();
        Prefs.SetString(GameConsts.LAST_GAME_VERSION, GameConsts.BUILD_NUMBER);
        // The first steps of a new player have no screens yet; unfinished, they would end every game after its first loop.
        PlayerDataService.Instance.isTutorialDone = true;
        yield return GlobalService.Instance.WaitForSOTDBeforeFireEvent();
        AnalyticsHelper.LogLoadingResult(LoadingType.initial_loading, "init_loading", "init_loading", (float)Clock.RealTime, "success");

        // A game destroys the screens before it, so they must be put away before it opens.
        new Node("ScenesManager").Add(new SSSceneManager
        {
            m_LoadingSceneName = Scenes.Loading.GetName(),
            m_ClearOnLoad = true,
            m_DefaultShieldColor = Look.Shade,
        });
        SceneManager.Instance.Initialize();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);
        yield return Wait.Until(() => SSSceneManager.Instance!.IsSceneActive(Scenes.MergeSceneUI_3.GetName()));
        yield return null;
        // Now, under the splash, rather than while the player scrolls for the first time.
        Garbage.Collect();
        Tween.To(splash, () => splash.Alpha, alpha => splash.Alpha = alpha, 0, 0.2f).OnDone(() =>
        {
            IsOver = true;
            Node.Destroy();
        });
    }
}
