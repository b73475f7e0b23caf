using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Lets an earned star or crown turn up beside the score and fly to its place on the bar.</summary>
public sealed class StarCrown3DController : Component
{
    private const float TIME_ANIM = 1;
    private const float TIME_DELAY_JUMP1 = 0.6f;
    private const float Small = 0.3f;

    public Node star = null!;
    public Node crown = null!;

    /// <summary>Flies up around it.</summary>
    public Particles? effect;

    /// <summary>Where each star and crown lands; the first one's is at index 0. Without it they fade where they are.</summary>
    public Node[] listTargetSprite = [];

    private Vector2 home;
    private int shown;

    /// <summary>A star or crown has landed, or was taken back by a loss.</summary>
    public static event Action? OnRunEffectComplete;

    /// <summary>The player sees the flight; not when the stars before a checkpoint come all at once.</summary>
    public static bool IsAnimStarCrown3D =>
        AbtestController.Instance.GetOptionAb(ABName.AB_ANIM_STAR_CROWN_3D) >= 0
        && !(GamePlayCore.IsInstanceValid() && GamePlayCore.Instance.IsSkipping);

    public override void OnCreate()
    {
        home = star.Position;
        star.Active = crown.Active = false;
        StarCrownManager.onStarChange += OnStarChange;
        UntilDestroyed(() => StarCrownManager.onStarChange -= OnStarChange);
        GamePlayCore.Instance.OnLoseGame += OnLoseGame;
    }

    private void OnStarChange(int count, bool manual)
    {
        if (!IsAnimStarCrown3D || count == shown) return;
        shown = count;
        if (count > 0) Run(count > 3 ? crown : star, count);
    }

    private void Run(Node target, int count)
    {
        Stop();
        target.Active = true;
        target.Position = home;
        var sequence = new TweenSequence(this)
            .Append(Turn(target, Small, 1))
            .Interval(TIME_DELAY_JUMP1)
            .Append(Turn(target, 1, Small));
        if (count <= listTargetSprite.Length)
            sequence.Join(target.MoveWorldTo(listTargetSprite[count - 1].WorldPosition, TIME_ANIM / 2).Ease(Ease.InQuad));
        sequence.OnDone(Finish);
        effect?.Play();
    }

    /// <summary>Turns once about its upright axis while it grows or shrinks.</summary>
    private Tween Turn(Node target, float from, float to) => Tween.Between(this, 0, 1, TIME_ANIM / 2, share =>
    {
        var size = from + (to - from) * share;
        target.Scale = new Vector2(size * MathF.Cos(share * MathF.Tau), size);
    });

    private void OnLoseGame()
    {
        if (IsAnimStarCrown3D && (star.Active || crown.Active)) Finish();
    }

    private void Finish()
    {
        Stop();
        OnRunEffectComplete?.Invoke();
    }

    private void Stop()
    {
        Tween.Kill(this);
        star.Active = crown.Active = false;
    }
}
