using Starlume.Engine;

namespace Starlume;

/// <summary>Plays its particles once whenever it is enabled, and then deactivates its node.</summary>
public sealed class ParticlePlayBox : Component
{
    public Particles? particle;

    public override void OnEnable()
    {
        if ((particle ??= Get<Particles>()) is not { } particles) return;
        particles.Play();
        Tween.Call(this, particles.Duration, () => Node.Active = false);
    }

    public override void OnDisable() => Tween.Kill(this);
}

/// <summary>Lets particles and their children emit while it is enabled.</summary>
public sealed class AutoPlay : Component
{
    public Particles particle = null!;

    public override void OnCreate() => particle.Node.Active = true;
    public override void OnEnable() => particle.Play();
    public override void OnDisable() => particle.IfAlive()?.Stop();
}

/// <summary>Plays the clip "run" and a sound when a song was bought in the shop.</summary>
public sealed class EffectMoveInSonglist : Component
{
    public ClipPlayer? anim;
    public AudioSource? au;

    public override void OnEnable() => this.Listen(MessageBusType.PlayEffectShopBuySong, PlayEffect);

    public void PlayEffect(Message message)
    {
        if (!anim.Alive()) return;
        au?.Stop();
        au?.Play();
        anim.Play("run");
    }
}

/// <summary>Holds back the first clip of an animation for a moment whenever it is enabled.</summary>
[WakeOrder(10)]
public sealed class DelayShowObject : Component
{
    public float time_delay = 0.1f;
    public ClipPlayer? focusAnm;

    public override void OnEnable()
    {
        if ((focusAnm ??= Get<ClipPlayer>()) is not { } player) return;
        player.Stop();
        Tween.Call(this, time_delay, DelayShowTime);
    }

    public override void OnDisable() => Tween.Kill(this);

    public void DelayShowTime()
    {
        if (focusAnm.Alive() && focusAnm.Clips.Count > 0)
            focusAnm.Play(focusAnm.First.Length > 0 ? focusAnm.First : focusAnm.Clips[0].Name);
    }
}
