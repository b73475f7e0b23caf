using Starlume.Engine;

namespace Starlume;

/// <summary>Makes particle effects pulse with the song.</summary>
public sealed class VisualEffectGamePlay : Component
{
    /// <summary>Frames from one reading of the spectrum to the next.</summary>
    public int frame2Visual = 5;
    public int powerFFT = 700;

    /// <summary>When empty, all effects that are loaded.</summary>
    public AudioReact[] auReacts = [];

    private SpectrumFollower? _follower;

    public AudioSource? au => _follower?.au;

    public override void OnEnable()
    {
        auReacts = SpectrumFollower.EffectsOrAll(auReacts);
        _follower = new SpectrumFollower(this);
        GetAudioVisual();
    }

    public override void OnFrame() => _follower?.Drive(auReacts, frame2Visual, powerFFT);

    public void GetAudioVisual() => _follower?.GetAudioVisual();
}
