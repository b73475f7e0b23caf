using Starlume.Engine;

namespace Starlume;

/// <summary>The game's own theme: during fever the whole stage glows, whatever mood lies below.</summary>
public sealed class ThemeStageNew : ThemeNormal
{
    private const float FeverSeconds = 0.5f;

    /// <summary>Covers the background, transparent until fever.</summary>
    public SpriteRenderer feverBg = null!;

    protected override void OnFeverModeColor(Message message)
    {
        base.OnFeverModeColor(message);
        if (message.data is not Color color) return;
        Tween.Kill(feverBg);
        feverBg.FadeTo(color == Color.White ? 0 : 1, FeverSeconds);
    }
}
