/*
 * Opens one tab of the home screen from a path such as "DISCOVERY/ALBUM/12". InitData splits the
 * path into a tab and the segments after it, and Execute closes the popups, finds or opens the
 * home and hands both parts to its Navigate. OpenHome returns the home at once if it exists, or
 * else waits for OnMergeSceneOpened. Once the path is accepted, each outcome goes through End,
 * which allows onboarding again, calls back and starts the delayed reset of isNavigating. The flag
 * is static, and ANavigateCoroutine owns its timing.
 */
using System.Collections;
using Starlume.Engine;

namespace Starlume;

public sealed class ANavigateData : ActionData
{
    /// <summary>A tab, then places inside it, separated by "/".</summary>
    public string? path;
}

/// <summary>Opens a tab of the home screen, or a place inside it.</summary>
public sealed class ANavigate : BaseAction<ANavigateData>
{
    /// <summary>
    /// A tab missing from this list is refused even if MergeSceneType has a value for it.
    /// </summary>
    private static readonly MergeSceneType[] Tabs = [MergeSceneType.HOME, MergeSceneType.QUEST, MergeSceneType.ONLINE,
        MergeSceneType.DISCOVERY];

    private MergeSceneType _startScene;
    private string[] _paths = [];

    /// <summary>Set until shortly after the arrival, to keep the home's popups from covering the target.</summary>
    public static bool isNavigating { get; internal set; }

    /// <summary>
    /// "DISCOVERY/ALBUM/12" gives the tab DISCOVERY and the paths ["ALBUM", "12"]. A missing path
    /// is split as "", which still yields one segment, so segments[0] exists. The match is
    /// case-sensitive; without one, Array.Find returns the enum's default, which CheckParam relies
    /// on being NONE.
    /// </summary>
    public override void InitData(string json)
    {
        base.InitData(json);
        var segments = (actionSystemData.param?.path ?? "").Split('/');
        _startScene = Array.Find(Tabs, tab => tab.ToString() == segments[0]);
        _paths = segments[1..];
    }

    /// <summary>Whether the path begins with a known tab.</summary>
    public bool CheckParam() => _startScene != MergeSceneType.NONE;

    protected override void Execute(ANavigateData? param, Action onSuccess, Action onFail)
    {
        // This exit calls onFail directly, not End, because neither the flag nor onboarding has
        // been touched yet.
        if (!CheckParam())
        {
            // With a null param, InitData has already logged the error.
            if (param != null) EngineLog.Error("[AS] invalid path:" + ActionSystem.Quote(param.path));
            ActionSystemLogs.Log("invalid param ");
            onFail();
            return;
        }

        ANavigateCoroutine.Instance.Begin();
        OnboardingManager.Instance.SetCanShowOnboarding(false);
        ViewFramework.CloseAll();
        OpenHome(home =>
        {
            if (home != null)
            {
                home.Navigate(
                    new() { mergeScene = _startScene, paths = _paths, onSuccess = () => End(onSuccess), onFail = () => End(onFail) });
                return;
            }

            ActionSystemLogs.Log("null MUI3 ");
            End(onFail);
        });
    }

    /// <summary>
    /// The arms are tried in order, so the bare tab must come before the wildcard of the same tab.
    /// </summary>
    protected override string Description() => (_startScene, _paths) switch
    {
        (MergeSceneType.HOME, []) => "home",
        (MergeSceneType.HOME, _) => "home.song",
        (MergeSceneType.QUEST, _) => "mission",
        (MergeSceneType.ONLINE, []) => "battle",
        (MergeSceneType.ONLINE, _) => "battle.cm",
        (MergeSceneType.DISCOVERY, ["ALBUM" or "GENRE" or "ARTIST", ..]) => Section(_paths[0].ToLowerInvariant()),
        (MergeSceneType.DISCOVERY, ["PLAYLIST", ..]) => Section("playlists"),
        (MergeSceneType.DISCOVERY, _) => "discover",
        _ => "",
    };

    /// <summary>
    /// ["ALBUM"] gives "discover.album_all", and ["ALBUM", "12"] gives "discover.album_single".
    /// </summary>
    private string Section(string name) => $"discover.{name}_{(_paths.Length == 1 ? "all" : "single")}";

    private static void End(Action callback)
    {
        OnboardingManager.Instance.SetCanShowOnboarding(true);
        callback();
        ANavigateCoroutine.Instance.EndLater();
    }

    private static void OpenHome(Action<INavigationTarget?> opened)
    {
        var isCurrent = SceneManager.Instance.CurrentScene == Scenes.MergeSceneUI_3;
        if (isCurrent && SceneTree.Find<INavigationTarget>() is { } home)
        {
            opened(home);
            return;
        }

        // The message, not OpenScene's callback: from a game that one is called with the menu frame, before the home exists.
        MessageBus.Instance.Subscribe(MessageBusType.OnMergeSceneOpened, OnOpened);
        // The scene is current but its home cannot be found yet; opening it again is not needed,
        // as the message is still to come.
        if (isCurrent) ActionSystemLogs.Log("merge scene is loading wait for open event");
        else SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3, MergeSceneType.HOME);

        void OnOpened(Message message)
        {
            // Unsubscribing first makes one subscription answer one request; otherwise a later
            // opening of the home would repeat this navigation.
            MessageBus.Instance.Unsubscribe(MessageBusType.OnMergeSceneOpened, OnOpened);
            opened((message.data as Component).IfAlive() as INavigationTarget);
        }
    }
}

/// <summary>Sets <see cref="ANavigate.isNavigating"/>, and clears it two seconds after the latest navigation has ended.</summary>
public sealed class ANavigateCoroutine : MonoSingleton<ANavigateCoroutine>
{
    private const double ResetSeconds = 2;

    internal void Begin()
    {
        // A reset still pending from an earlier navigation would clear the flag in the middle of
        // this one: ended at 0 s and followed by a new one at 1.5 s, it would fire at 2 s.
        StopAllRoutines();
        ANavigate.isNavigating = true;
    }

    internal void EndLater() => StartRoutine(Reset());

    private static IEnumerator Reset()
    {
        yield return Wait.RealSeconds(ResetSeconds);
        ANavigate.isNavigating = false;
    }
}
