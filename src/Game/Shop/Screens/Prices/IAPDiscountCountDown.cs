/*
 * Shows how much of the discount is left as a running clock. OnEnable turns the remaining time
 * from VipSubPopup5 into a fixed end, and OnFrame measures the rest against it. At zero the
 * counting stops and OnCountdownComplete is raised.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>Counts down the paywall's first-day discount.</summary>
public sealed class IAPDiscountCountDown : Component
{
    public UiText countdownText = null!;
    [NotAuthored] public Action? OnCountdownComplete;

    /// <summary>
    /// No clamped count equals -1, so the first ShowTime writes the label even at zero.
    /// </summary>
    private long _shownSeconds = -1;

    /// <summary>Real time at which it is over; a minimised window does not put it off.</summary>
    private double _end;

    public bool isCountingDown { get; private set; }
    public TimeSpan countdownTime { get; private set; }

    public override void OnEnable()
    {
        countdownTime = VipSubPopup5.GetRemainDiscountTime();
        _end = Clock.RealTime + countdownTime.TotalSeconds;
        ShowTime();
        StartCountdown();
    }

    public override void OnFrame()
    {
        if (!isCountingDown) return;
        countdownTime = TimeSpan.FromSeconds(_end - Clock.RealTime);
        ShowTime();
        if (countdownTime > TimeSpan.Zero) return;
        // Stopped before the callback, so a handler may call StartCountdown without it being
        // undone.
        StopCountdown();
        OnCountdownComplete?.Invoke();
    }

    public void StartCountdown() => isCountingDown = true;
    public void StopCountdown() => isCountingDown = false;

    private void ShowTime()
    {
        var seconds = Math.Max(0, (long)countdownTime.TotalSeconds);
        if (seconds == _shownSeconds) return;
        _shownSeconds = seconds;
        // 3725 seconds give 01:02:05.
        countdownText.SetKey("store.ends_in", $"{seconds / 3600:D2}:{seconds / 60 % 60:D2}:{seconds % 60:D2}");
    }
}
