using Starlume.Engine;

namespace Starlume;

/// <summary>A flash in the middle of the perfect line, with a picture for each judgement.</summary>
public sealed class LineCenterEffectOp1 : PerfectEffect
{
    public PerfectControl perfectCtr = null!;

    public override void OnStart()
    {
        perfectCtr.onShowStatus += ShowStatus;
        UntilDestroyed(() => perfectCtr.onShowStatus -= ShowStatus);
    }

    public void ShowStatus(int status)
    {
        if (status is >= Bad and <= Perfect) Show(status);
    }
}

/// <summary>The same flash for every judgement.</summary>
public sealed class LineCenterEffectOp2 : Component
{
    public PerfectControl perfectCtr = null!;

    /// <summary>Has the clip "Show".</summary>
    public ClipPlayer animator = null!;

    public override void OnStart()
    {
        perfectCtr.onShowStatus += ShowStatus;
        UntilDestroyed(() => perfectCtr.onShowStatus -= ShowStatus);
    }

    public void ShowStatus(int status) => animator.Play("Show");
}

/// <summary>Marks the middle of the perfect line.</summary>
public sealed class LineCenterGamePlay : Component;
