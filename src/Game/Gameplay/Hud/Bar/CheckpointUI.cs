using Starlume.Engine;

namespace Starlume;

/// <summary>A flag on the bar where a game may begin: raised at the player's checkpoint, furled at those still to come.</summary>
public sealed class CheckpointUI : Component
{
    private const float ReachSeconds = 0.5f;

    public UiStates checkpointVS = null!;
    public Particles particle = null!;
    public Node flag = null!;

    /// <param name="type">"checkpoint" or "normal".</param>
    public void Setup(string type) => checkpointVS.Set(type, animated: false);

    /// <summary>The player has just come here.</summary>
    public void PlayReachEffect()
    {
        PlayFlagEffect();
        SetScaleInstant(0);
        flag.ScaleTo(1, ReachSeconds).Ease(Ease.OutBack);
    }

    public void SetScaleInstant(float scale)
    {
        Tween.Kill(flag);
        flag.Scale = new(scale);
    }

    public void SetScaleLerp(float endValue, float duration) => flag.ScaleTo(endValue, duration);

    public void PlayFlagEffect() => particle.Play();
}
