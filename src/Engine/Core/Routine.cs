using System.Collections;

namespace Starlume.Engine;

/// <summary>Anything that a routine can wait for.</summary>
public interface IWait
{
    bool IsDone { get; }
}

/// <summary>What a routine can yield, beside null (the next frame), another routine, an iterator or any <see cref="IWait"/>.</summary>
public static class Wait
{
    /// <summary>Until the end of this frame, after layout.</summary>
    public static readonly object EndOfFrame = new();

    /// <summary>Seconds of game time.</summary>
    public static IWait Seconds(double seconds) => new ReusableWait().Seconds(seconds);

    /// <summary>Seconds of real time, also while game time is paused.</summary>
    public static IWait RealSeconds(double seconds) => new ReusableWait().RealSeconds(seconds);

    public static IWait Until(Func<bool> condition) => new ConditionWait(condition, true);
    public static IWait While(Func<bool> condition) => new ConditionWait(condition, false);

    private sealed class ConditionWait(Func<bool> condition, bool goal) : IWait
    {
        public bool IsDone => condition() == goal;
    }
}

/// <summary>A wait that one routine uses again and again, for loops that run during play and must not allocate.</summary>
public sealed class ReusableWait : IWait
{
    private double _due;
    private bool _isReal;

    public bool IsDone => (_isReal ? Clock.RealTime : Clock.Time) >= _due - 1e-6;

    public IWait Seconds(double seconds) => Until(Clock.Time + seconds, isReal: false);
    public IWait RealSeconds(double seconds) => Until(Clock.RealTime + seconds, isReal: true);

    private ReusableWait Until(double due, bool isReal)
    {
        _due = due;
        _isReal = isReal;
        return this;
    }
}

/// <summary>A running iterator: the handle to stop it or to wait for it.</summary>
public sealed class Routine : IWait
{
    private readonly Stack<IEnumerator> _steps = new();
    private bool _stepping;
    private int _steppedFrame = -1;
    private IWait? _wait;

    internal Routine(Component? host, IEnumerator steps)
    {
        Host = host;
        _steps.Push(steps);
        // An iterator's class is named after its method: "<Method>d__5".
        var name = steps.GetType().Name;
        var end = name.IndexOf('>');
        Method = end > 1 ? name[1..end] : name;
    }

    /// <summary>The routine whose step is running; null outside of routines.</summary>
    public static Routine? Current { get; private set; }

    public bool IsDone { get; private set; }

    /// <summary>The exception that ended the routine, if any.</summary>
    public Exception? Error { get; private set; }

    internal Component? Host { get; }
    internal string Method { get; }
    internal bool AtEndOfFrame { get; private set; }

    /// <summary>Ends the routine. A routine that stops itself still finishes its step.</summary>
    public void Stop()
    {
        IsDone = true;
        if (!_stepping) Unwind();
    }

    /// <summary>Resumes the routine if its wait is over.</summary>
    internal void Step()
    {
        if (IsDone || _stepping || (_steppedFrame == Clock.Frame && !AtEndOfFrame)) return;
        var outer = Current;
        try
        {
            if (_wait is { IsDone: false }) return;
            _steppedFrame = Clock.Frame;
            _wait = null;
            AtEndOfFrame = false;
            _stepping = true;
            Current = this;
            while (!Advance() && !IsDone) { }
        }
        catch (Exception exception)
        {
            IsDone = true;
            Error = exception;
            EngineLog.Exception(exception, Host);
        }
        finally
        {
            _stepping = false;
            Current = outer;
            if (IsDone) Unwind();
        }
    }

    /// <summary>Runs what "using" and "finally" promise in iterators that did not reach their ends.</summary>
    private void Unwind()
    {
        while (_steps.TryPop(out var steps))
        {
            try
            {
                (steps as IDisposable)?.Dispose();
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, Host);
            }
        }
    }

    /// <summary>One step of the innermost iterator; true when the routine must wait.</summary>
    private bool Advance()
    {
        var steps = _steps.Peek();
        if (!steps.MoveNext())
        {
            _steps.Pop();
            if (_steps.Count > 0) return false;
            IsDone = true;
            return true;
        }

        switch (steps.Current)
        {
            case null:
                return true;
            case Routine { IsDone: true }:
                return false;
            case IWait wait:
                _wait = wait;
                return true;
            case IEnumerator nested:
                _steps.Push(nested);
                return false;
            case var other when other == Wait.EndOfFrame:
                AtEndOfFrame = true;
                return true;
            case var other:
                throw new InvalidOperationException($"{Method} yields a {other.GetType().Name}, which cannot be waited for.");
        }
    }
}
