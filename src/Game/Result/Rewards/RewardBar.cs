/*
 * Sets the count and the fill together, with the count capped at the goal, so Show(10, 8) reads "8
 * / 8"; a goal of zero gives a full bar.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>A bar with a count on it, such as "3 / 8".</summary>
public sealed class RewardBar : Component
{
    public const float MoveSeconds = 0.6f;

    public UiImage fill = null!;
    public UiText count = null!;

    public void Show(int done, int needed, bool animated = false)
    {
        done = Math.Min(done, needed);
        var share = needed > 0 ? (float)done / needed : 1;
        count.Text = $"{done:N0} / {needed:N0}";
        // A move still running would overwrite the new fill.
        Tween.Kill(fill);
        if (animated) Tween.Between(fill, fill.FillAmount, share, MoveSeconds, value => fill.FillAmount = value).RealTime();
        else fill.FillAmount = share;
    }
}
