using Starlume;
using Starlume.Engine;

namespace Zelltone;

/// <summary>The game's own theme: taps flash a light, and during fever the whole stage glows.</summary>
public sealed class ThemeStageNew() : PerformerTheme(tapSeconds: 0.2f)
{
    private const float FeverSeconds = 0.5f;

    /// <summary>Good players are in fever for most of a song; the moods still show through.</summary>
    private const float FeverStrength = 0.35f;

    /// <summary>Covers the background, transparent until fever.</summary>
    public SpriteRenderer feverBg = null!;

    /// <summary>The perfect line changes its colour with the stage, so that it stays clear.</summary>
    public SpriteRenderer perfectLineSR = null!;
    public Sprite perfectLineNormal = null!;
    public Sprite perfectLineHot = null!;

    /// <summary>The thin line of the perfect area takes the colour of fever.</summary>
    public SpriteRenderer perfectLineInArea = null!;

    public Node? backgroundLightVFX;

    public override void OnEnable()
    {
        base.OnEnable();
        SwitchOff(backgroundLightVFX);
    }

    protected override bool OnTap() => Flash(backgroundLightVFX);

    protected override void AfterTap() => SwitchOff(backgroundLightVFX);

    protected override void OnFeverModeColor(Message message)
    {
        base.OnFeverModeColor(message);
        if (message.data is not Color color) return;
        var isFever = color != Color.White;
        perfectLineSR.Sprite = isFever ? perfectLineHot : perfectLineNormal;
        perfectLineInArea.Color = color;
        Tween.Kill(feverBg);
        feverBg.FadeTo(isFever ? FeverStrength : 0, FeverSeconds);
    }
}
