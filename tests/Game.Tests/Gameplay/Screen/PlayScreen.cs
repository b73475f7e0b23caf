using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests.Gameplay;

/// <summary>The game as it starts, with a song chosen as a song list does it; what follows a game are screens that only hold their name.</summary>
internal sealed class PlayScreen : IDisposable
{
    private static readonly string[] Others = ["ResultUI", "MergeSceneUI_3"];

    public PlayScreen(double framesPerSecond = 60)
    {
        Host = new Headless(framesPerSecond);
        var own = Scenery.Source;
        Scenery.Source = name => Others.Contains(name) ? Template.Parse(name, $"""<Node name="{name}"><SSRoot/><EmptyScreen/></Node>""").Sleeping() : own(name);
        var runner = new Node("Start").Add<Runner>();
        runner.StartRoutine(Start());
        Host.Until(() => SSSceneManager.Instance.Alive() && SSSceneManager.Instance.IsSceneActive("MergeSceneUI_3"), what: "The home");
        Host.Until(() => !SSSceneManager.Instance!.M_IsBusy);
    }

    public Headless Host { get; }
    public static GamePlayCore Core => GamePlayCore.Instance;
    public static GamePlaySceneController Screen => Scenery.Find<GamePlaySceneController>() ?? throw new InvalidOperationException("The play screen is not open.");
    public static bool IsOpen(Scenes screen) => SSSceneManager.Instance!.IsSceneActive(screen.GetName());
    public static ConfigSongDataItem Song(int id) => ConfigManager.Instance.configSongData!.GetSongDataItemById(id)!;

    public static void Choose(ConfigSongDataItem song)
    {
        GlobalService.Instance.SetSongToPlay(song, song.ActionPhase, GAME_PLAY_MODE.NORMAL, "");
        SceneManager.Instance.SetSmoothChangeToMainGame();
    }

    /// <summary>Chooses a song and waits for its start tile.</summary>
    public TileStart Open(ConfigSongDataItem song)
    {
        Choose(song);
        TileStart? start = null;
        Host.Until(() => (start = Scenery.Find<TileStart>()) != null, what: "The start tile");
        return start!;
    }

    public void Tap(TileStart start) => Host.Tap(Core.cam.WorldToScreen(start.Node.WorldPosition + new Vector2(0, Core.tileSizeY / 2)));

    public void Dispose() => Host.Dispose();

    private static IEnumerator Start()
    {
        MessageBus.Instance.Initialize();
        yield return ConfigurationStart.Run();
        var songs = new ConfigSongData();
        yield return songs.ManualParseDataSequence(BuiltIn.Need<string>("KPop_Songlist_Main_420_newBG"), static _ => { });
        ConfigManager.Instance.configSongData = songs;
        PlayerDataService.Instance.Init();
        PlayerDataService.Instance.isTutorialDone = true;
        GlobalService.Instance.Initial();
        new Node("ScenesManager").Add(new SSSceneManager { m_LoadingSceneName = "Loading", m_ClearOnLoad = true });
        SceneManager.Instance.Initialize();
        SceneManager.Instance.OpenScene(Scenes.MergeSceneUI_3);
    }

    private sealed class Runner : Component;
}
