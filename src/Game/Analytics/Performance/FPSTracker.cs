using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Measures the frame rate while one part of the game runs, and reports it as one event. Its node is active only meanwhile.
/// </summary>
public sealed class FPSTracker : MonoSingleton<FPSTracker>
{
    public const string GAMECONTEXT_ACTION_PHASE = "Action Phase";
    public const string GAMECONTEXT_MAIN_MENU = "Main Menu";
    public const string GAMECONTEXT_BATTLE_MODE = "Battle Mode";
    public const string GAMECONTEXT_RESULT = "Result";
    public const string GAMECONTEXT_DISCOVERY = "Discovery";
    public const string PREF_FPS_TRACKER_DATA = "PREF_FPS_TRACKER_DATA";

    /// <summary>The length of a window, in seconds.</summary>
    public const float DURATION = 3;

    /// <summary>A drop is a fall by this much, to below <see cref="FPS_MIN"/>.</summary>
    public const int THRESHOLD = 15;

    public const int FPS_MIN = 30;

    private readonly FPSCheckpoint _checkpoint = new();
    private FPSTrackerData _run = new();
    private int _runFrames;
    private bool _isMeasuring;
    private bool _isInit;
    private UiText? _readout;

    // The window and its averages carry over from one run to the next.
    private int _frames;
    private float _time;
    private float _average;
    private float _previousAverage;
    private float _instant;
    private bool _hasDropped;

    public event Action<float>? onAverageFPSUpdated;

    /// <summary>Gives the average and the instant rate.</summary>
    public event Action<float, float>? onInstantFPSDropped;

    /// <summary>Gives the run's average and its duration.</summary>
    public event Action<float, float>? onFullDurationFPSCalculated;

    /// <summary>Takes the tracker's events.</summary>
    public static Action<string, Dictionary<string, object>>? logEventFunction { get; set; }

    /// <summary>The rates are drawn over the game.</summary>
    public static bool IsShown => Instance._readout.Alive();

    public bool IsFPSDropped =>
        _instant < FPS_MIN && _average - _instant >= THRESHOLD && _average < FPS_MIN && _previousAverage - _average > THRESHOLD;

    /// <summary>Reports the run that the last start of the game did not finish.</summary>
    public static void Init()
    {
        if (Instance._isInit) return;
        Instance._isInit = true;
        if (GetData().Length == 0) return;
        var stored = new FPSTrackerData();
        stored.FromString(GetData());
        LogEvent(stored, stored.avgFPS);
        DeleteData();
    }

    public static void EnableTracker(string gameContext)
    {
        var tracker = Instance;
        var target = Screen.FrameRateLimit > 0 ? Screen.FrameRateLimit : MathF.Round(Screen.RefreshRate);
        tracker._run = new FPSTrackerData { gameContext = gameContext, lowestFPS = target };
        tracker._runFrames = 0;
        tracker._isMeasuring = true;
        tracker._checkpoint.Open();
        tracker.RemoveReadout();
        tracker.Node.Active = true;
    }

    /// <summary>Ends the run and reports it.</summary>
    public static void DisableTracker()
    {
        if (World.IsRunning) Instance.Node.Active = false;
    }

    /// <summary>Draws the rates over the game.</summary>
    public static void ShowTracker()
    {
        var tracker = Instance;
        tracker.Node.Active = true;
        if (tracker._readout.Alive()) return;
        var canvas = UiCanvas.Create("FPS readout", depth: 99).Node;
        canvas.Keep();
        tracker._readout = canvas.AddRect<UiText>("Rates").Stretched(top: 150);
        tracker._readout.Size = 50;
        tracker._readout.Color = Color.White;
        tracker._readout.Place = TextPlace.Top;
    }

    public static void HideTracker()
    {
        Instance.RemoveReadout();
        DisableTracker();
    }

    /// <summary>The stored run. Earlier versions kept it in a preference.</summary>
    public static string GetData() => FPSCheckpoint.Read() is { Length: > 0 } run ? run : Prefs.GetString(PREF_FPS_TRACKER_DATA);

    public static void DeleteData()
    {
        Prefs.Delete(PREF_FPS_TRACKER_DATA);
        FPSCheckpoint.Delete();
    }

    public void StoreData() => _checkpoint.Write(_run);

    public override void OnCreate() => Node.Active = false;

    public override void OnFrame()
    {
        var seconds = Clock.RealDelta;
        if (seconds <= 0) return;
        _frames++;
        _time += seconds;
        if (_isMeasuring)
        {
            _runFrames++;
            _run.duration += seconds;
        }

        if (_time > DURATION) CloseWindow();
        _instant = Rate(1, seconds);
        _run.lowestFPS = MathF.Min(_run.lowestFPS, _instant);
        _run.highestFPS = MathF.Max(_run.highestFPS, _instant);
        if (IsFPSDropped && !_hasDropped) CountDrop();
        if (_readout.Alive())
            _readout.Text =
                $"Avg FPS: {_average}\nInst FPS: {_instant}\nMin FPS: {_run.lowestFPS}\nMax FPS: {_run.highestFPS}\nDrop count: {_run.fpsDropCount}";
    }

    public override void OnDisable()
    {
        RemoveReadout();
        if (!_isMeasuring) return;
        _isMeasuring = false;
        _checkpoint.Close();
        var average = _runFrames > 0 ? Rate(_runFrames, _run.duration) : 0;
        LogEvent(_run, average);
        onFullDurationFPSCalculated?.Invoke(average, _run.duration);
    }

    public override void OnAppPause(bool paused)
    {
        if (paused && _isMeasuring) StoreData();
    }

    /// <summary>Rounded up, after discarding the error of the summed frame times.</summary>
    private static float Rate(int frames, float seconds) => MathF.Ceiling(MathF.Round(frames / seconds, 2));

    private static void LogEvent(FPSTrackerData run, float average)
    {
        if (run.gameContext.Length == 0 || logEventFunction == null) return;
        var data = new Dictionary<string, object>
        {
            ["avg_fps"] = average,
            ["highest_fps"] = run.highestFPS,
            ["lowest_fps"] = run.lowestFPS,
            ["fps_drop_count"] = run.fpsDropCount,
        };
        if (run.fpsDropCount > 0) data["fps_times_dropped"] = run.DropTimes;
        data["duration"] = run.duration;
        data["game_context"] = run.gameContext;
        logEventFunction("full_duration_fps_calculated", LaunchTimeTracker.WithDevice(data));
        DeleteData();
    }

    private void CloseWindow()
    {
        _previousAverage = _average;
        _average = Rate(_frames, _time);
        _run.avgFPS = _average;
        _frames = 0;
        _time = 0;
        _hasDropped = false;
        onAverageFPSUpdated?.Invoke(_average);
        _checkpoint.Write(_run);
    }

    private void CountDrop()
    {
        _hasDropped = true;
        _run.fpsDropCount++;
        _run.fpsTimesDropped.Add(MathF.Round(_run.duration, 1));
        onInstantFPSDropped?.Invoke(_average, _instant);
    }

    private void RemoveReadout()
    {
        if (_readout.Alive()) _readout.Node.Root.Destroy();
        _readout = null;
    }
}
