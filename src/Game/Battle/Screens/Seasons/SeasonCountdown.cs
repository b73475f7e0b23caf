/*
 * Run sets the time left in milliseconds, and OnFrame takes off one minute for each minute of real
 * time until none is left, then raises Ended. Stop halts it without raising anything, and only
 * another Run starts it again.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Counts the running season down, minute by minute, and writes the time left to its labels.</summary>
public sealed class SeasonCountdown : Component
{
    public const int DAY = 86_400_000; // milliseconds
    public const int HOUR = 3_600_000;
    public const int MINUTE = 60_000;

    private const float SecondsPerMinute = 60;

    public List<UiText> labels = [];

    private int _timeLeft;

    /// <summary>Real time; a minimised window does not put off the season's end.</summary>
    private double _nextMinute;
    private bool _isRunning;

    /// <summary>The season is over.</summary>
    [Authored] public Signal Ended { get; } = new();

    public static string TextOf(int milliseconds)
    {
        var isLong = milliseconds >= DAY;
        // The two largest useful units, rounded down: 90,000,000 ms gives 1 day and 1 hour,
        // 5,400,000 ms gives 1 hour and 30 minutes.
        var (large, small) = isLong ? (milliseconds / DAY, milliseconds % DAY / HOUR) : (milliseconds / HOUR, milliseconds % HOUR / MINUTE);
        var hours = Localization.GetOr("1433", "h");
        var (largeUnit, smallUnit) = isLong ? (Localization.GetOr("1432", "d"), hours) : (hours, Localization.GetOr("1434", "m"));
        return $"{large:D2}{largeUnit} {small:D2}{smallUnit} {Localization.GetOr("1426", "remain")}";
    }

    public override void OnEnable()
    {
        Localization.Changed += Translate;
        UntilDisabled(() => Localization.Changed -= Translate);
    }

    public override void OnFrame()
    {
        if (!_isRunning) return;
        if (Clock.RealTime <= _nextMinute) return;
        // Counted from the last due time, not from now, so no drift builds up; after a pause of
        // five minutes, five frames each take off one.
        _nextMinute += SecondsPerMinute;
        _timeLeft -= MINUTE;
        SetCountDownText();
        if (_timeLeft > 0) return;
        // Cleared before the signal, because a listener may call Run at once, and clearing it
        // afterwards would stop the new countdown.
        _isRunning = false;
        Ended.Raise();
    }

    public void Run(int timeLeft)
    {
        (_timeLeft, _nextMinute, _isRunning) = (timeLeft, Clock.RealTime + SecondsPerMinute, true);
        SetCountDownText();
    }

    public void Stop() => _isRunning = false;

    public void SetCountDownText()
    {
        // The last step can go below zero: 90,000 ms becomes 30,000, then -30,000.
        var text = TextOf(Math.Max(0, _timeLeft));
        foreach (var label in labels) label.Text = text;
    }

    private void Translate()
    {
        if (_isRunning) SetCountDownText();
    }
}
