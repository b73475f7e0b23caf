using Starlume.Engine;

namespace Starlume;

/// <summary>Counts seconds down in the place of a close button, and then shows the button.</summary>
public sealed class CloseCountdown : Component
{
    /// <summary>0 the button, 1 the seconds.</summary>
    public UiStates states = null!;

    public UiText seconds = null!;

    private int _shown = -1;

    public void Show(float left)
    {
        var whole = (int)MathF.Ceiling(Math.Max(left, 0));
        if (whole == _shown) return;
        _shown = whole;
        seconds.Text = $"{whole}s";
        states.Set(whole > 0 ? 1 : 0);
    }
}
