using Starlume.Engine;

namespace Starlume;

/// <summary>A theme with a picture of its performers for each mood background.</summary>
public abstract class ArtistTheme(float tapSeconds = 0) : PerformerTheme(tapSeconds)
{
    public Sprite[] modeChangeGirls = [];
    public SpriteRenderer? girlSprite;

    protected bool HasArtist => girlSprite.Alive() && modeChangeGirls.Length > 0;

    protected override void ShowMood(int index) => girlSprite.ShowEntry(modeChangeGirls, index);
}

/// <summary>An artist theme with a further piece of backdrop for each mood, and particle lights for moods and taps.</summary>
public abstract class LitArtistTheme() : ArtistTheme(tapSeconds: 0.6f)
{
    /// <summary>Each has particles.</summary>
    public Node[] arrEffectBackground = [];
    public Sprite[] modeChangeBgExtend = [];
    public SpriteRenderer? bgExtend;

    /// <summary>The background that is shown.</summary>
    public int idxEff { get; private set; }

    /// <summary>False for a moment after a tap, so that quick taps do not restart the lights all the time.</summary>
    public bool activeEffectBG { get; private set; } = true;

    protected static void Play(Node light)
    {
        light.Active = true;
        light.Get<Particles>().IfAlive()?.Play(withChildren: light.Children.Count > 0);
    }

    protected abstract void PlayLights();

    protected override void ShowMood(int index)
    {
        if (!HasArtist) return;
        base.ShowMood(index);
        idxEff = index;
        if (activeEffectBG) PlayLights();
        bgExtend.ShowEntry(modeChangeBgExtend, index);
    }

    protected override bool OnTap()
    {
        if (activeEffectBG) PlayLights();
        activeEffectBG = false;
        return true;
    }

    protected override void AfterTap() => activeEffectBG = true;
}

/// <summary>All lights play together.</summary>
public sealed class ThemeCORVA : LitArtistTheme
{
    protected override void PlayLights()
    {
        foreach (var light in arrEffectBackground) Play(light);
    }
}

/// <summary>Each background has a light of its own.</summary>
public sealed class ThemeVelvetine : LitArtistTheme
{
    protected override void PlayLights()
    {
        if (idxEff >= arrEffectBackground.Length) return;
        arrEffectBackground.ShowOnly(idxEff);
        Play(arrEffectBackground[idxEff]);
    }
}

/// <summary>The flash of a tapped lane follows the mood too.</summary>
public sealed class ThemeBrasswing : ArtistTheme
{
    public Sprite[] arrSprLine = [];

    protected override void ShowMood(int index)
    {
        base.ShowMood(index);
        if (index < arrSprLine.Length && GamePlayCore.IsInstanceValid()) GamePlayCore.Instance.ChangeSprLineEffect(arrSprLine[index]);
    }
}

/// <summary>Taps flash a light behind the performers.</summary>
public sealed class ThemeGirl() : ArtistTheme(tapSeconds: 0.7f)
{
    public Node? backgroundLightVFX;

    public override void OnEnable()
    {
        base.OnEnable();
        SwitchOff(backgroundLightVFX);
    }

    protected override bool OnTap() => Flash(backgroundLightVFX);

    protected override void AfterTap() => SwitchOff(backgroundLightVFX);
}

/// <summary>Two further pieces of backdrop follow the mood.</summary>
public sealed class ThemeQXZ : ArtistTheme
{
    public Sprite[] modeChangeBgExtend = [];
    public SpriteRenderer? bgExtend;
    public Sprite[] modeChangeBgExtend2 = [];
    public SpriteRenderer? bgExtend2;

    protected override void ShowMood(int index)
    {
        if (!HasArtist) return;
        base.ShowMood(index);
        bgExtend.ShowEntry(modeChangeBgExtend, index);
        bgExtend2.ShowEntry(modeChangeBgExtend2, index);
    }
}

/// <summary>Only the performers follow the mood.</summary>
public sealed class ThemeRoamfolk : ArtistTheme;

/// <summary>Only the background follows the mood.</summary>
public sealed class ThemeFreshwell : ThemeNormal;
