using Starlume.Engine;

namespace Starlume
{
    /// <summary>Something that lights up for a hit or a reward. The caller says when; the kinds of it say how.</summary>
    public class EffectContent : Component
    {
        /// <summary>What is switched on and off; its own node unless another is named.</summary>
        public Node? mine;

        protected Node Mine => mine ??= Node;

        public Node GetTransform() => Node;

        /// <param name="data">A number to be shown with it, such as a streak.</param>
        public virtual void OnShowEffect(int data) { }

        public virtual void OnHideEffect() => Mine.Active = false;

        /// <summary>Switches it on, or begins its movement anew.</summary>
        protected void ShowAnew()
        {
            Mine.Active = false;
            Mine.Active = true;
        }
    }

    /// <summary>A plain picture or text.</summary>
    public class EffectNormal : EffectContent
    {
        public override void OnShowEffect(int data) => ShowAnew();
    }

    /// <summary>A text with the streak beside it.</summary>
    public class EffectPerfect : EffectContent
    {
        public PerfectContinuity perShow = null!;

        public override void OnShowEffect(int data)
        {
            perShow.ShowPerfect(data);
            ShowAnew();
        }
    }

    public sealed class EffectGreat : EffectPerfect;

    public sealed class EffectFever : EffectPerfect;
}

namespace Zelltone.EffectContents
{
    /// <summary>Shown by switching its node on.</summary>
    public sealed class ActiveEffect : Starlume.EffectNormal;

    /// <summary>Thrown sparks.</summary>
    public sealed class ParticleEffect : Starlume.EffectContent
    {
        public Particles _particleSystem = null!;

        public override void OnShowEffect(int data) => _particleSystem.Play();
        public override void OnHideEffect() => _particleSystem.Clear();
    }
}
