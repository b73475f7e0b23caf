using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Something of a tile that looks different once the tile is hit: a picture, something that moves, particles or a whole node.
/// </summary>
[AuthoredRecord]
public sealed class ObjectEffectTile
{
    // The first of them that is there
    public SpriteRenderer? spriteRenderer;
    public ClipPlayer? animator;
    public Particles? particle;
    public Node? gameObject;

    /// <summary>The clip that a hit starts; the player's first one is for the time before it.</summary>
    public string animationStateName = "";

    /// <summary>Shown, or moving, before the hit, and after it.</summary>
    public bool defaultState = true;
    public bool hitState;

    /// <summary>Moves with the view instead of the tile.</summary>
    public bool isChildOfCamera;
    public bool shouldSetPositionWhenHit;

    /// <summary>Opacity of the picture after the hit, if it changes.</summary>
    public bool changeAlpha;
    public float alpha;

    private Node? Target => spriteRenderer?.Node ?? animator?.Node ?? particle?.Node ?? gameObject;

    public void Setup(Node camera)
    {
        if (Target is not { } target)
        {
            LogV2.LogError("Phai set cai gi do, spriteRenderer/animator/particle thi moi setup dc");
            return;
        }

        if (spriteRenderer.Alive()) Show(spriteRenderer, defaultState, 1);
        else if (animator.Alive()) Rest(animator);
        else if (particle.Alive()) particle.Stop();
        else target.Active = defaultState;
        if (isChildOfCamera) target.SetParent(camera, keepWorldPlace: true);
    }

    public void Hit(Vector2 position)
    {
        if (Target is not { } target)
        {
            LogV2.LogError("Phai set cai gi do, spriteRenderer/animator/particle thi moi co hit effect dc");
            return;
        }

        if (shouldSetPositionWhenHit) target.WorldPosition = position;
        if (spriteRenderer.Alive()) Show(spriteRenderer, hitState, alpha);
        else if (animator.Alive()) Play(animator);
        else if (particle.Alive()) particle.Play();
        else target.Active = hitState;
    }

    private void Show(SpriteRenderer picture, bool isShown, float opacity)
    {
        picture.Enabled = isShown;
        if (changeAlpha) picture.Alpha = opacity;
    }

    private void Rest(ClipPlayer clips)
    {
        // It begins with its first clip whenever it is switched on.
        clips.Enabled = false;
        clips.Enabled = defaultState;
    }

    private void Play(ClipPlayer clips)
    {
        clips.Enabled = hitState;
        if (animationStateName.Length > 0) clips.Play(animationStateName);
        else LogV2.LogError("Phai set animation state name thi moi play dc");
    }
}
