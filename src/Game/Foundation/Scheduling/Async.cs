/*
 * Keeps a queue of AsyncCallback entries and serves the due ones once a frame. Call and Wait reach
 * the single host through Api, and Schedule stores the entry in the queue and, if it has an id, in
 * the id map. The routine Passes reads the clock and gives due entries to Serve, which checks the
 * condition, runs the action and sets the next time. A finished or stopped entry is removed when
 * it next falls due, while Kill and KillGroup remove at once.
 */
using System.Collections;
using Starlume;
using Starlume.Engine;

namespace gc;

/// <summary>
/// Delayed, conditional and repeated calls by real time, with ids and groups, on the kept object "~gcore", which also hosts
/// the step routines of plain classes.
/// </summary>
public sealed class Async : Component
{
    private const int ChecksPerWarning = 100;
    private static Async? _api;
    private readonly object _locker = new();
    private readonly List<AsyncCallback> _queue = [];
    /// <summary>
    /// Holds only entries with a non-empty id, and for one id the entry that took it last.
    /// </summary>
    private readonly Dictionary<string, AsyncCallback> _idMap = [];
    private int delayCounter;

    public static bool isPlaying => World.IsRunning;

    /// <summary>The clock of the schedule: real time since the start, read once a frame.</summary>
    public static float realTime { get; private set; }

    /// <summary>The call that is being made.</summary>
    public static AsyncCallback? current { get; private set; }

    public static Async? Api
    {
        get
        {
            // While the world is not running there is no host, so Call and Wait return null and
            // their callers must expect that.
            if (!isPlaying) return null;
            if (_api.Alive()) return _api;
            // Looks for an existing node by name before making one, so that a host already in the
            // scene is reused.
            var host = SceneTree.FindNode("~gcore");
            if (!host.Alive())
            {
                host = new Node("~gcore");
                host.Keep();
            }

            return _api = host.Get<Async>() ?? host.Add<Async>();
        }
    }

    /// <summary>Runs an action after a delay in seconds. A new call takes the place of a waiting one with the same id.</summary>
    public static AsyncCallback? Call(Action action, float delay = 0, string id = "", bool refreshRealtime = false)
    {
        // Makes the delay count from this moment instead of the last pass. If the pass read 10.0
        // and 0.4 seconds of work followed, a delay of 1 ends at 11.4, not 11.0.
        if (refreshRealtime) realTime = (float)Clock.RealTime;
        return Api?.Schedule(action, null, delay, id);
    }

    /// <summary>Runs an action, after the delay, in the first frame in which the condition holds.</summary>
    public static AsyncCallback? Wait(Func<bool> wait, Action action, float delay = 0, string id = "") =>
        Api?.Schedule(action, wait, delay, id);

    public static void Kill(string id)
    {
        if (string.IsNullOrEmpty(id)) LogV2.LogWarning("Kill Error - id should not be null or empty");
        else if (Api is { } api && api.Find(id) is { } callback) api.Remove(callback);
    }

    public static void KillGroup(string group)
    {
        if (Api is not { } api) return;
        // Runs backwards because Remove shifts the entries behind the removed one.
        for (var i = api._queue.Count - 1; i >= 0; i--)
            if (api._queue[i].group == group) api.Remove(api._queue[i]);
    }

    public AsyncCallback? GetById(string id)
    {
        if (!string.IsNullOrEmpty(id)) return Find(id);
        LogV2.LogWarning("GetById Error - id should not be null or empty");
        return null;
    }

    public override void OnCreate()
    {
        if (_api.Alive() && _api != this) Destroy();
        else _api = this;
    }

    public override void OnEnable()
    {
        // Ends an earlier Passes loop first; two loops would serve the queue twice a frame.
        StopAllRoutines();
        StartRoutine(Passes());
    }

    internal void Rename(AsyncCallback callback, string id)
    {
        if (callback.id == id) return;
        lock (_locker)
        {
            if (callback.id.Length > 0) _idMap.Remove(callback.id);
            callback.id = id;
            if (id.Length > 0) _idMap[id] = callback;
        }
    }

    private AsyncCallback Schedule(Action action, Func<bool>? wait, float delay, string id)
    {
        var callback = new AsyncCallback(action, wait, id, realTime + delay);
        lock (_locker)
        {
            if (id.Length > 0)
            {
                // The replaced entry leaves the queue here, so its remaining runs are dropped even
                // if it is the one being served.
                if (_idMap.TryGetValue(id, out var other)) _queue.Remove(other);
                _idMap[id] = callback;
            }

            _queue.Add(callback);
        }

        return callback;
    }

    private IEnumerator Passes()
    {
        while (true)
        {
            realTime = (float)Clock.RealTime;
            // Newest entries go first. Going backwards, the removal of the served entry shifts
            // only entries that have had their turn.
            for (var i = _queue.Count - 1; i >= 0; i--)
            {
                // A call may have removed several others.
                if (i >= _queue.Count) continue;
                current = _queue[i];
                if (current.time <= realTime) Serve(current);
            }

            current = null;
            yield return null;
        }
    }

    private void Serve(AsyncCallback callback)
    {
        // The count falls below 0 with the last run. Repeat(2) allows three runs, with the count
        // going 2, 1, 0, -1, and the entry is removed when it is due again.
        if (callback.isDie || callback.repeatCount < 0)
        {
            callback.isDie = true;
            Remove(callback);
            return;
        }

        try
        {
            // A false condition leaves the time in the past, so it is asked again in the next
            // pass. Without a condition the comparison is null == false, which does not hold, and
            // the action runs.
            if (callback.WaitFunc?.Invoke() == false)
            {
                CountWaiting(callback.WaitFunc);
                return;
            }

            callback.WaitFunc = null;
            // Count and time change before the action runs, so the action may set them anew with
            // Repeat or Delay, and a throwing action has still used up its run.
            callback.repeatCount--;
            // Due at 10.0, served at 10.5 and repeated every 0.2, an entry is next due at 10.7, or
            // with speedUp at 10.2, which lets it catch up in the following frames.
            callback.time = (callback.speedUp ? callback.time : realTime) + callback.repeatDelay;
            callback.callback();
        }
        catch (Exception exception)
        {
            EngineLog.Exception(exception, this);
        }
    }

    private void CountWaiting(Func<bool> wait)
    {
        // One counter serves all waiting entries. A hundred failed checks pass silently, and the
        // next one warns, naming the condition that happened to be checked, and starts over.
        if (delayCounter++ < ChecksPerWarning) return;
        delayCounter = 0;
        LogV2.LogWarning($"Waiting : {wait.Target}:{wait.Method.Name}");
    }

    private AsyncCallback? Find(string id)
    {
        lock (_locker) return _idMap.GetValueOrDefault(id);
    }

    private void Remove(AsyncCallback callback)
    {
        lock (_locker)
        {
            _queue.Remove(callback);
            // The id may meanwhile belong to another entry, through Rename for example, and that
            // entry must stay findable.
            if (callback.id.Length > 0 && _idMap.GetValueOrDefault(callback.id) == callback) _idMap.Remove(callback.id);
        }
    }
}
