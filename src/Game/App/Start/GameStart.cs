using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Starts the game in a world that stands: settings, tables and the player's data, each after what it needs, then the home.
/// The splash covers the screen until the home has opened.
/// </summary>
public sealed class GameStart : Component
{
    private const string SongTable = "KPop_Songlist_Main_420_newBG";
    private const string LevelTable = "Starlume_level_2018_Mar1";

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
        StartFailure.Watch(start.StartRoutine(start.Steps()));
    }

    private IEnumerator Steps()
    {
        MessageBus.Instance.Initialize();
        AdHelper.Instance.InitMessegeVip();
        PlayerDataService.PlayedPastMidnight += GameInitializer.CheckAndLogRetention;
        MessageBus.Instance.Subscribe(MessageBusType.UnlockSongWithVideo, SongPurchase.OnUnlockSongWithVideo);
        GeoLocationManager.Instance.Initialize();
        AnalyticsStart.OpenChannels();
        yield return ConfigurationStart.Run();
        ContentSdkStart.Run();

        var config = ConfigManager.Instance;
        config.ConfigTutorialSongData = new ConfigSongData();
        yield return LoadSongs(config);
        config.configUserLevel = new ConfigUserLevel();
        config.configUserLevel.LoadFromAssetPath(LevelTable);
        config.configSongPack = new ConfigSongPack();

        var player = PlayerDataService.Instance;
        player.Init();
        ProfileNotices.Instance.Watch();
        LogActionService.Instance.Init();
        player.BuildCacheCategoryPosition();
        PlaylistManager.Instance.Load(player.GetPlayerData().playlists ??= []);
        // The first steps of a new player have no screens yet; unfinished, they would end every game after its first loop.
        player.isTutorialDone = true;
        GlobalService.Instance.Initial();
        AnalyticsStart.Run();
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

    private static IEnumerator LoadSongs(ConfigManager config)
    {
        var songs = new ConfigSongData();
        var isRead = false;
        yield return songs.ManualParseDataSequence(BuiltIn.Need<string>(SongTable), success => isRead = success);
        if (!isRead) LogV2.LogError($"The song table '{SongTable}' holds no song.");
        config.configSongData = songs;
    }
}
