/*
 * Answers each phase number given to OnPhase by playing a clip, switching particle nodes or
 * changing a particle limit. The phases build on each other: phase 3 only raises the limit of what
 * phase 1 showed, and phase 4 hides the snow of phase 2. Numbers outside 1 to 5 change nothing.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The common backdrop: its air fills with particles as stars and crowns are earned.</summary>
public sealed class NormalActionPhaseThemes : ActionPhaseBGMainGameController
{
    private const int FewBubbles = 10;
    private const int ManyBubbles = 100;

    /// <summary>Has a clip for each phase, named as in <see cref="ThemeNormal"/>.</summary>
    public ClipPlayer? bgAnimator;
    public Particles? particleBubble;
    public Particles? particleSnow;
    public Particles? particleStarFly;
    public Particles? particleWinter;

    protected override void OnPhase(int phase)
    {
        switch (phase)
        {
            case 1:
                bgAnimator.IfAlive()?.Play(ThemeNormal.TRIGGER_FIRST_STAR);
                // Set before the node is shown, so the bubbles start out with the small limit.
                if (particleBubble.Alive()) particleBubble.MaxCount = FewBubbles;
                ScenePieces.Show(particleBubble?.Node);
                if (ConfigManager.Instance.configs.usesnowingame) ScenePieces.Show(particleWinter?.Node);
                break;
            case 2:
                Play(particleSnow);
                break;
            case 3:
                if (particleBubble.Alive()) particleBubble.MaxCount = ManyBubbles;
                break;
            case 4:
                bgAnimator.IfAlive()?.Play(ThemeNormal.TRIGGER_FIRST_CROWN);
                if (particleSnow.Alive()) particleSnow.Node.Active = false;
                Play(particleStarFly);
                break;
            case 5:
                bgAnimator.IfAlive()?.Play(ThemeNormal.TRIGGER_SECOND_CROWN);
                Play(particleSnow);
                break;
        }
    }

    private static void Play(Particles? particles)
    {
        if (!particles.Alive()) return;
        // Phase 4 switches the snow's node off, so phase 5 needs it switched on again before
        // playing.
        particles.Node.Active = true;
        particles.Play();
    }
}
