using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// The whole game without window, sound or real time: a test creates one, steps frames, touches what it sees and reads state.
/// Each starts a fresh world with an empty data folder. Unexpected errors fail the test at its end.
/// </summary>
public sealed partial class Headless : IDisposable
{
    private readonly List<string> _errors = [];
    private readonly List<string> _expected = [];
    private readonly string _dataFolder = Path.Combine(Path.GetTempPath(), "starlume-" + Guid.NewGuid().ToString("N"));

    public Headless(double framesPerSecond = 60)
    {
        NativeHeap.ReturnLargeBlocks();
        FrameSeconds = 1 / framesPerSecond;
        ClearAwayAtTheEnd(_dataFolder);
        Start();
    }

    /// <summary>Every test run begins on the same Wednesday morning, so that no weekend, season or midnight decides a test.</summary>
    [field: KeptAcrossWorlds]
    private static TimeSpan CalendarShift { get; } = new DateTime(2026, 3, 11, 10, 0, 0, DateTimeKind.Utc) - DateTime.UtcNow;

    public double FrameSeconds { get; set; }

    /// <summary>Everything that was logged.</summary>
    public List<string> Log { get; } = [];

    /// <summary>What fails the test at its end.</summary>
    public IReadOnlyList<string> Errors => _errors;

    /// <summary>Expects an error whose text contains the given words.</summary>
    public void Expect(string words) => _expected.Add(words);

    public void Step(int frames = 1)
    {
        for (var i = 0; i < frames; i++) World.Frame(FrameSeconds);
    }

    public void Run(double seconds) => Step((int)Math.Round(seconds / FrameSeconds));

    /// <summary>
    /// Steps until the condition holds; a test that waits too long fails. Game time is simulated; while there is
    /// work on other threads they take longer, and on a busy machine the wait goes on.
    /// </summary>
    public void Until(Func<bool> condition, double seconds = 10, string what = "The condition")
    {
        const double patience = 60;
        var secondLooks = 10;
        var waitedFor = 0.0;
        var real = System.Diagnostics.Stopwatch.StartNew();
        for (var left = seconds; !condition(); left -= FrameSeconds)
        {
            // Real time, but not that in which the whole machine stood still.
            waitedFor += Math.Min(real.Elapsed.TotalSeconds, 0.1);
            real.Restart();
            // The frames after the work take up what it brings.
            if (Background.IsBusy && waitedFor < patience) left = Math.Max(left, 1);
            if (left <= 0 && secondLooks-- > 0)
            {
                // Work that has just ended may not have handed its result over yet, and hundreds of frames take a millisecond.
                Thread.Sleep(100);
                left = 1;
            }

            if (left <= 0)
            {
                string[] last;
                lock (Log) last = [.. Log.TakeLast(20)];
                throw new TimeoutException(
                    $"{what} did not come within {seconds} s.{Environment.NewLine}{string.Join(Environment.NewLine, last)}");
            }

            Step();
            if (!Background.IsBusy) continue;
            for (var waited = 0; waited < FrameSeconds * 1000 / 4 && Background.IsBusy; waited++) Thread.Sleep(1);
            // What the work brings still has to arrive in the world.
            if (waitedFor < patience) left = Math.Max(left, 1);
        }
    }

    public void Tap(Vector2 at, int id = Touch.MouseId)
    {
        Touches.Begin(id, at);
        Step();
        Touches.End(id, at);
        Step();
    }

    /// <summary>Saves a screenshot.</summary>
    public static void SavePicture(string path, int width = 588, int height = 1045)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(path))!);
        File.WriteAllBytes(path, Renderer.CapturePng(width, height));
    }

    /// <summary>Quits or kills the program, and restarts it with the files that it left.</summary>
    public void Restart(bool kill = false)
    {
        if (!kill) World.Shutdown();
        // The speed of the disk must not decide what the next start finds.
        Prefs.FinishWriting();
        Start();
    }

    public void Dispose()
    {
        World.Shutdown();
        EngineLog.Written -= Hear;
        SynchronizationContext.SetSynchronizationContext(_context = null);
        try
        {
            Directory.Delete(_dataFolder, recursive: true);
        }
        catch (IOException)
        {
            // Another thread is still writing; the folder is deleted when the process ends.
        }

        // Tests that need no host find a world that runs, too.
        Renew();
        if (_errors.Count > 0)
            throw new InvalidOperationException(
                "The world logged errors:" + Environment.NewLine + string.Join(Environment.NewLine, _errors.Distinct().Take(5)));
    }

    /// <summary>Nobody disposes of a test that fails while it is made, and work on other threads may still write after the test.</summary>
    private static void ClearAwayAtTheEnd(string folder) => AppDomain.CurrentDomain.ProcessExit += (_, _) =>
    {
        if (Directory.Exists(folder)) Directory.Delete(folder, recursive: true);
    };

    private static void Renew()
    {
        WebCall.AbortAll();
        Statics.Renew();
    }

    private void Start()
    {
        Renew();
        ProgramCulture.Install();
        MainQueue.Install();
        _context = SynchronizationContext.Current;
        Files.DataFolder = _dataFolder;
        Files.WaitsForDisk = false;
        Device.IsForcedOffline = true;
        Rand.Seed(1);
        Clock.WallClock = static () => DateTime.UtcNow + CalendarShift;
        EngineLog.Written += Hear;
    }

    private void Hear(LogKind kind, string text, Exception? exception)
    {
        lock (Log)
        {
            Log.Add($"{kind}: {text}");
            if (kind is LogKind.Error or LogKind.Exception && !_expected.Exists(text.Contains)) _errors.Add(text);
        }
    }
}
