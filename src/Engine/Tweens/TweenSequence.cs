/*
 * Plays its items from its own clock: Tween.GoTo calls the ease function set in the constructor,
 * which turns progress into seconds and sends each started item to its local time. Setting another
 * ease replaces that driver. Joined items are skipped by RunAll, so only the sequence advances
 * them.
 */
namespace Starlume.Engine;

/// <summary>Tweens, pauses and callbacks in sequence or in parallel; itself a tween.</summary>
public sealed class TweenSequence : Tween
{
    private readonly List<(float Start, Tween Tween)> _items;
    private float _lastStart;

    public TweenSequence(object? target = null) : this(target, []) { }

    private TweenSequence(object? target, List<(float Start, Tween Tween)> items) : base(target, 0, null, static _ => { })
    {
        _items = items;
        Ease(t =>
        {
            var time = t * Seconds;
            // The small surplus keeps rounding from leaving an item just short of its start or
            // end.
            for (var i = 0; i < items.Count; i++)
                if (items[i].Start <= time + 1e-5f) items[i].Tween.GoTo(time - items[i].Start + 1e-5f);
            return t;
        });
    }

    /// <summary>Appends a tween.</summary>
    public TweenSequence Append(Tween tween) => Insert(Seconds, tween);

    /// <summary>Runs a tween in parallel with the one added last.</summary>
    public TweenSequence Join(Tween tween) => Insert(_lastStart, tween);

    public TweenSequence Insert(float start, Tween tween)
    {
        tween.JoinSequence();
        _items.Add((start, tween));
        _lastStart = start;
        // The tween's length is read only here, so set its delay and loops before adding it: start
        // 0.5, delay 0.1 and two passes of 0.3 end at 1.2.
        Seconds = Math.Max(Seconds, start + tween.TotalSeconds);
        return this;
    }

    public TweenSequence Interval(float seconds)
    {
        // A Join after the pause starts together with it, not at its end.
        _lastStart = Seconds;
        Seconds += seconds;
        return this;
    }

    public TweenSequence Then(Action call) => Append(Between(null, 0, 0, 0, static _ => { }).OnDone(call));

    internal override void Rewind()
    {
        base.Rewind();
        foreach (var (_, tween) in _items) tween.Rewind();
    }

    protected override void OnKill()
    {
        // RunAll skips joined items, so without this they would stay in its list unfinished.
        foreach (var (_, tween) in _items) tween.Kill();
    }

    protected override void NextPass()
    {
        // Items that a long frame skipped still reach their ends and callbacks before any is
        // rewound.
        foreach (var (start, tween) in _items) tween.GoTo(Seconds - start + 1e-5f);
        foreach (var (_, tween) in _items) tween.Rewind();
    }
}
