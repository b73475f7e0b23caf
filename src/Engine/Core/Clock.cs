namespace Starlume.Engine;

/// <summary>All the game's clocks. They move only with <see cref="World.Frame"/>, so that a test can drive them.</summary>
public static class Clock
{
    /// <summary>The longest frame that game time follows; a longer hitch is clamped.</summary>
    private const double LongestFrame = 1.0 / 3;

    /// <summary>A picture that takes longer was held up by something else than drawing.</summary>
    private const double LongestDisplayDelay = 0.06;

    /// <summary>Seconds in which <see cref="DisplayDelay"/> follows a lasting change, slowly enough not to be seen.</summary>
    private const double DisplaySettle = 0.5;

    private static readonly FrameSmoother Smoother = new();
    private static double _gameTime;
    private static double _lastDisplayDelay;

    /// <summary>Frames since the start.</summary>
    public static int Frame { get; private set; }

    /// <summary>Seconds of game time since the last frame.</summary>
    public static float Delta { get; private set; }

    /// <summary>Seconds of real time since the last frame, without those in which the window was minimised.</summary>
    public static float RealDelta { get; private set; }

    /// <summary>
    /// <see cref="Delta"/> without jitter: it sums up to the same time, and while a song plays it leans towards the sound device.
    /// It leads from picture to picture as they are seen, so it includes the changes of <see cref="DisplayDelay"/>.
    /// </summary>
    public static float SmoothDelta { get; private set; }

    /// <summary>Seconds from the start of a frame until its picture is shown, averaged over the last frames; 0 without a window.</summary>
    public static double DisplayDelay { get; private set; }

    /// <summary>Seconds of game time since the start; stops at scale 0.</summary>
    public static float Time => (float)_gameTime;

    /// <summary>Seconds of real time since the start.</summary>
    public static double RealTime { get; private set; }

    /// <summary>How fast game time runs against real time.</summary>
    public static float Scale { get; set; } = 1;

    /// <summary>Where the wall time comes from; a test sets its own.</summary>
    public static Func<DateTime> WallClock { get; set; } = static () => DateTime.UtcNow;

    public static DateTime UtcNow => WallClock();
    public static DateTime Now => WallClock().ToLocalTime();
    public static DateTime Today => Now.Date;

    /// <summary>The window reports how long after the start of the frame its picture was shown.</summary>
    public static void PictureShown(double seconds) => _lastDisplayDelay = Math.Clamp(seconds, 0, LongestDisplayDelay);

    /// <summary>
    /// Time has passed without frames, as in a minimised window. Only <see cref="RealTime"/> follows it, so nobody counts it as
    /// played.
    /// </summary>
    public static void Skip(double seconds) => RealTime += seconds;

    internal static void Advance(double seconds)
    {
        Frame++;
        RealTime += seconds;
        RealDelta = (float)seconds;
        var followed = Math.Min(seconds, LongestFrame);
        Delta = (float)(followed * Scale);
        var step = Smoother.Next(followed, AudioOutput.Song.IfAlive()?.Voice);
        var lead = Math.Max(-step, (_lastDisplayDelay - DisplayDelay) * followed / DisplaySettle);
        DisplayDelay += lead;
        SmoothDelta = (float)((step + lead) * Scale);
        _gameTime += followed * Scale;
    }
}
