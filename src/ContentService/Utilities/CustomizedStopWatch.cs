using Starlume.Engine;

namespace Music.QVN;

/// <summary>The state of a <see cref="CustomizedStopWatch"/>.</summary>
public enum EnumWatchState { Pause, Running, EndLifeCycle }

/// <summary>A stopwatch on the world's real time that can be paused. Downloads use it to leave app pauses out of their times.</summary>
public sealed class CustomizedStopWatch
{
    private double _seconds;
    private double? _runningSince;

    public EnumWatchState WatchState { get; set; }
    public TimeSpan ElapsedTime => TimeSpan.FromSeconds(Seconds);

    private double Seconds => _seconds + (Clock.RealTime - _runningSince ?? 0);

    public void Start()
    {
        _runningSince ??= Clock.RealTime;
        WatchState = EnumWatchState.Running;
    }

    public void Stop()
    {
        _seconds = Seconds;
        _runningSince = null;
        WatchState = EnumWatchState.Pause;
    }

    /// <summary>Stops and marks the stopwatch as finished. It does not prevent a later <see cref="Start"/>.</summary>
    public void EndLife()
    {
        Stop();
        WatchState = EnumWatchState.EndLifeCycle;
    }
}
