using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>
/// The real game in a headless world, started as the program starts it and operated by the names of nodes.
/// It is the only test code that knows how the game starts. It throws plain exceptions, so benchmarks and the gallery use it too.
/// </summary>
public sealed partial class GameDriver : IDisposable
{
    /// <summary>Longer than the transition of any popup or screen.</summary>
    private const double TransitionSeconds = 0.4;

    /// <summary>Longer than a start in which every service stays silent.</summary>
    private const double StartSeconds = 120;

    /// <summary>
    /// What the game reports when a song or its theme loads too slowly, or the player moves on meanwhile. The machine's speed decides
    /// whether that happens in a test.
    /// </summary>
    private static readonly string[] LateSongs =
        ["defaultLoadFail => model is NULL", "trying to load complete another song", "Load Limit"];

    private readonly Action<GameDriver>? _prepare;

    /// <summary>Starts the game for a new player, passes the first run by, and returns when the home screen takes input.</summary>
    /// <remarks>To meet the first run, set <see cref="FirstRun.Variant"/> in <paramref name="prepare"/>.</remarks>
    /// <param name="language">Name of a column of the text tables, such as "German".</param>
    /// <param name="prepare">Runs in each fresh world before the game starts: for files, preferences and transports.</param>
    /// <param name="until">Returns earlier, as soon as this holds: for tests of the start itself.</param>
    public GameDriver(double framesPerSecond = 60, string? language = null, Action<GameDriver>? prepare = null, Func<bool>? until = null)
    {
        Host = new Headless(framesPerSecond);
        foreach (var report in LateSongs) Host.Expect(report);
        _prepare = prepare;
        // A new player's game takes the system's language.
        Device.Language = language ?? "English";
        Start(until);
        // The day's offer and a member's diamonds would take the next tap of any test that comes home.
        VipSubPopup5.SaveOpenSubscriptionPopupTime();
        Prefs.SetString(VipDailyDiamonds.ClaimKey, $"{DateTime.MaxValue.Ticks}");
        if (until == null && language != null && Localization.Language != language)
            throw new ArgumentException($"There is no language '{language}'.");
    }

    public Headless Host { get; }

    /// <summary>No screen or popup is being opened or closed.</summary>
    public static bool IsIdle => SSSceneManager.Instance is { M_IsBusy: false };

    public static bool IsAtHome => GameStart.IsOver && IsOpen(Scenes.MergeSceneUI_3);

    public static bool IsOpen(Scenes screen) => IsIdle && SSSceneManager.Instance!.IsSceneActive(screen.GetName())
        && (screen != Scenes.MergeSceneUI_3 || SceneTree.Find<ContentSceneController>() is { isInit: true });

    /// <summary>Quits or kills the game and starts it again with the files that it left.</summary>
    public void Restart(bool kill = false, Func<bool>? until = null)
    {
        Host.Restart(kill);
        Start(until);
    }

    /// <summary>Lets everything open unasked that this driver keeps away from other tests.</summary>
    public static void AllowPopups()
    {
        Prefs.Delete(VipSubPopup5.OpenSubscriptionPopupTimeKey);
        Prefs.Delete(OnboardingManager.PREF_ONBOARDING_DISCOVERY);
    }

    /// <summary>What the window does while it is minimised for so long.</summary>
    public void Minimise(double seconds)
    {
        World.SetPaused(true);
        Clock.Skip(seconds);
        World.SetPaused(false);
        Host.Step();
    }

    /// <summary>Opens a popup, of whichever kind, and waits for the end of its transition.</summary>
    public void Open(Scenes popup, object? data = null)
    {
        SceneManager.Instance.OpenPopup(popup, data);
        Settle();
    }

    /// <summary>Changes to another screen and waits until it is shown.</summary>
    public void OpenScene(Scenes screen, object? data = null)
    {
        SceneManager.Instance.OpenScene(screen, data);
        WaitFor(screen);
    }

    public void WaitFor(Scenes screen, double seconds = 10)
    {
        Until(() => IsOpen(screen), seconds, screen.GetName());
        Settle();
    }

    /// <summary>Lets the transitions end that the last action began.</summary>
    public void Settle()
    {
        Run(TransitionSeconds);
        if (IsIdle) return;
        Until(() => IsIdle, what: "The end of the transition");
        Run(TransitionSeconds);
    }

    public void Run(double seconds) => Host.Run(seconds);

    public void Until(Func<bool> condition, double seconds = 10, string what = "The condition") => Host.Until(condition, seconds, what);

    /// <summary>Announces a logged error that contains these words; any other one fails the test.</summary>
    public void Expect(string words) => Host.Expect(words);

    /// <summary>Saves what the player sees as a PNG file, once the pictures that are being loaded have arrived.</summary>
    public void Picture(string path)
    {
        WaitForPictures();
        Headless.SavePicture(path);
    }

    public void WaitForPictures()
    {
        Until(() => !Background.IsBusy, what: "The end of the background work");
        Run(TransitionSeconds);
    }

    /// <summary>Chooses a shipped song as the song list does, and waits until its board is uncovered.</summary>
    public GamePlaySceneController LoadSong(int id = 101)
    {
        ChooseSong(Song(id));
        Until(() => SceneTree.Find<GamePlaySceneController>() is { canvasGroup.Node.Active: false }, 60, "The board");
        return Find<GamePlaySceneController>();
    }

    /// <summary>Loads a song and taps its start tile.</summary>
    public GamePlayCore PlaySong(int id = 101)
    {
        ChooseSong(Song(id));
        Until(TapStartTile, what: "The start tile");
        return GamePlayCore.Instance;
    }

    /// <summary>Taps where the start tile is, if there is one; returns whether the game is running.</summary>
    public bool TapStartTile()
    {
        if (SceneTree.Find<TileStart>() is { } start)
        {
            var core = GamePlayCore.Instance;
            Host.Tap(core.cam.WorldToScreen(start.Node.WorldPosition + new Vector2(0, core.tileSizeY / 2)));
        }

        return GamePlayCore.IsInstanceValid() && GamePlayCore.Instance.isPlaying;
    }

    public static ConfigSongDataItem Song(int id) =>
        ConfigManager.Instance.configSongData!.GetSongDataItemById(id) ?? throw new ArgumentException($"There is no song {id}.");

    public static void ChooseSong(ConfigSongDataItem song)
    {
        GlobalService.Instance.SetSongToPlay(song, song.ActionPhase, GAME_PLAY_MODE.NORMAL, "");
        SceneManager.Instance.SetSmoothChangeToMainGame();
    }

    public void Dispose() => Host.Dispose();

    private void Start(Func<bool>? until)
    {
        // The running game prints only errors of enabled tags; a test must hear of all.
        LogV2.ErrorFiltered += EngineLog.Error;
        FirstRun.Variant = FirstRunVariant.None;
        HouseAds.VideoSeconds = 1.2f;
        // What a test sees must not depend on the week in which it runs.
        PartyManager.Schedule = PartySchedule.Off;
        _prepare?.Invoke(this);
        GameStart.Run();
        Until(until ?? (() => IsAtHome), StartSeconds, "The end of the start");
        // Also for a returning player, who never passes the first run.
        if (FirstRun.Variant == FirstRunVariant.None) FirstRun.MarkAllTaught();
        // The page's hint would take the next tap.
        Prefs.SetInt(OnboardingManager.PREF_ONBOARDING_DISCOVERY, 1);
    }
}
