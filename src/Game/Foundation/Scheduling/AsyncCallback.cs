namespace gc;

/// <summary>One scheduled call of <see cref="Async"/>.</summary>
public sealed class AsyncCallback
{
    internal AsyncCallback(Action callback, Func<bool>? wait, string id, float time)
    {
        this.callback = callback;
        WaitFunc = wait;
        this.id = id;
        this.time = time;
    }

    /// <summary>Stopped; it leaves the queue when it is next due.</summary>
    public bool isDie { get; internal set; }

    /// <summary>Optional user data.</summary>
    public object? data { get; set; }

    public Action callback { get; }

    /// <summary>Must return true once before the first run.</summary>
    public Func<bool>? WaitFunc { get; internal set; }

    public string id { get; internal set; }
    public string? group { get; private set; }

    /// <summary>Runs left after the next one; alive while it is 0 or more.</summary>
    public int repeatCount { get; internal set; }

    public float repeatDelay { get; private set; }

    /// <summary>When it is next due, on <see cref="Async.realTime"/>.</summary>
    public float time { get; internal set; }

    /// <summary>Missed runs are made up for, one a frame.</summary>
    public bool speedUp { get; private set; }

    public AsyncCallback SetId(string newId)
    {
        Async.Api?.Rename(this, newId);
        return this;
    }

    public AsyncCallback SetGroup(string newGroup)
    {
        group = newGroup;
        return this;
    }

    /// <summary>Puts the call off by a delay, or with <paramref name="add"/> to a delay from now.</summary>
    public AsyncCallback Delay(float delay, bool add = false)
    {
        time = (add ? Async.realTime : time) + delay;
        return this;
    }

    /// <summary>Lets it run <paramref name="count"/> times more after the first.</summary>
    public AsyncCallback Repeat(int count, float? interval = null)
    {
        repeatCount = count;
        repeatDelay = interval ?? repeatDelay;
        return this;
    }

    public AsyncCallback Stop()
    {
        isDie = true;
        return this;
    }

    public void AllowSpeedUp(bool value) => speedUp = value;
}
