using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Music.QVN;

/// <summary>
/// A trace span: one timed operation, or one step of it, with a record of what happened. It is open from its creation until
/// it or an ancestor is finished or killed. Main thread only.
/// </summary>
public sealed partial class Activity
{
    private readonly List<Activity> _children = [];
    private readonly HoneycombManager _exporter = QVNSDK.Instance.HoneycombManager;
    private bool _hasStackTrack;

    /// <summary>A root span that starts now.</summary>
    /// <param name="deltaTimestamp">Milliseconds by which the server's clock is ahead of the device's.</param>
    public Activity(string name, long deltaTimestamp = 0)
    {
        Trace = new TraceData(name) { Activity = this, deltaTimestamp = deltaTimestamp };
        Trace.SetStartTime(Trace.CurrentTime);
        _exporter.AddActivity(this);
    }

    /// <summary>A child span. Under a finished parent it starts finished and is never sent.</summary>
    public Activity(string name, DateTime startTime, Activity parent) : this(name)
    {
        Parent = parent;
        IsFinished = parent.IsFinished;
        Trace.SetParent(parent.Trace);
        Trace.SetStartTime(startTime);
        parent._children.Add(this);
        ConsistentAll(parent.Trace, Trace);
    }

    public string TraceId => Trace.trace_id;
    public bool IsFinished { get; private set; }
    internal TraceData Trace { get; }
    internal Activity? Parent { get; }

    public Activity CreateChild(string name) => new(name, Trace.CurrentTime, this);

    /// <param name="startTime">Unix milliseconds as decimal text.</param>
    public Activity CreateChild(string name, string startTime) =>
        new(name, Utils.FromUnixTime(long.Parse(startTime, CultureInfo.InvariantCulture)), this);

    public Activity CreateChildWithServiceName(string name, string serviceName) => CreateChild(name).SetServiceName(serviceName);

    /// <summary>Applies a clock correction in milliseconds to the subtree. Each call shifts the start times again.</summary>
    public void SetDeltaTime(long deltaTime)
    {
        foreach (var span in Subtree())
        {
            span.Trace.deltaTimestamp = deltaTime;
            span.Trace.SetStartTime(span.Trace.timestamp.AddMilliseconds(deltaTime));
        }
    }

    /// <summary>Finishes the children and then this span, all with the same error message; an empty one means success.</summary>
    /// <param name="manualEndTime">Unix milliseconds, or 0 for now.</param>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public void FinishSpan(string errorMessage = "", long manualEndTime = 0)
    {
        var isError = !string.IsNullOrEmpty(errorMessage);
        if (isError && Parent is not { _hasStackTrack: true })
        {
            Trace.errorStackTrace = GetStackTrack(2);
            _hasStackTrack = true;
        }

        foreach (var child in _children) child.FinishSpan(errorMessage);
        Finish(isError, errorMessage, manualEndTime);
    }

    /// <summary>Ends the subtree without sending it.</summary>
    public void KillEvent()
    {
        foreach (var span in Subtree()) span.IsFinished = true;
    }

    /// <summary>"file:class:method:line" of the code that many frames above this method.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    internal static string GetStackTrack(int skipFrame)
    {
        var frame = new StackFrame(skipFrame, needFileInfo: true);
        var file = frame.GetFileName()?.Split('/', '\\')[^1];
        var method = frame.GetMethod();
        return $"{file}:{method?.DeclaringType?.Name}:{method?.Name}:{frame.GetFileLineNumber()}";
    }

    private void Finish(bool isError, string errorMessage, long manualEndTime)
    {
        if (IsFinished) return;
        IsFinished = true;
        Trace.error = isError;
        if (isError && Trace.errorMessage.Length == 0) Trace.errorMessage = errorMessage;
        Trace.FinishTrace(manualEndTime);
        _exporter.Send(Trace);
        _exporter.RemoveActivity(this);
    }

    private IEnumerable<Activity> Subtree() => _children.SelectMany(child => child.Subtree()).Prepend(this);

    /// <summary>Nearest first.</summary>
    private IEnumerable<Activity> Ancestors()
    {
        for (var span = Parent; span != null; span = span.Parent) yield return span;
    }
}
