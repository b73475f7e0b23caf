using Starlume.Engine;

namespace Starlume;

/// <summary>Each of the three stars brings a new layer at once, and particle effects pulse with the song.</summary>
public sealed class VisualTheme()
    : PhaseFadeTheme(new Rules(LastStar: 3, FadeSeconds: 0.1f, TrialSeconds: 0.1f, CompletesRunningFade: true))
{
    /// <inheritdoc cref="VisualEffectGamePlay.frame2Visual"/>
    public int frame2Visual = 5;
    public int powerFFT = 700;

    /// <inheritdoc cref="VisualEffectGamePlay.auReacts"/>
    public AudioReact[] auReacts = [];

    private SpectrumFollower? _follower;

    public AudioSource? au => _follower?.au;

    public override void OnEnable()
    {
        auReacts = SpectrumFollower.EffectsOrAll(auReacts);
        base.OnEnable();
        _follower = new SpectrumFollower(this);
        GetAudioVisual();
    }

    public override void OnFrame()
    {
        base.OnFrame();
        _follower?.Drive(auReacts, frame2Visual, powerFFT);
    }

    public void GetAudioVisual() => _follower?.GetAudioVisual();
}
