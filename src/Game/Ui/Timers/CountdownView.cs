using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>A number that counts down in steps inside a ring that fills; "Ui/Countdown" is its template.</summary>
public sealed class CountdownView : Component
{
    private Tween? _tween;

    public UiText lbCountdown = null!;
    public UiImage spriteCountdown = null!;

    public float currentCountdown { get; private set; }

    /// <summary>Ends after the last whole step, which may lie beyond the duration.</summary>
    public void DoCountdown(float duration, float timePerStep, Action? OnComplete = null)
    {
        ArgumentOutOfRangeException.ThrowIfNegativeOrZero(timePerStep);
        StopCountdown();
        Node.Active = true;
        ShowNumber(duration);
        spriteCountdown.FillAmount = 0;
        var total = MathF.Ceiling(duration / timePerStep) * timePerStep;
        _tween = Tween.Between(this, 0, total, total, elapsed =>
        {
            spriteCountdown.FillAmount = duration > 0 ? Math.Min(1, elapsed / duration) : 1;
            var number = duration - MathF.Floor(elapsed / timePerStep + 1e-4f) * timePerStep;
            if (number != currentCountdown) ShowNumber(number);
        }).Ease(Ease.Linear).OnDone(() => Helpers.Callback(OnComplete));
    }

    /// <summary>Leaves number and ring as they are; the completion is not called.</summary>
    public void StopCountdown() => _tween?.Kill();

    private void ShowNumber(float number)
    {
        currentCountdown = number;
        lbCountdown.Text = number.ToString("0.###", CultureInfo.InvariantCulture);
    }
}
