using Starlume.Engine;

namespace Starlume;

/// <summary>Reports presses and releases as they happen, where a button's click would come too late or say too little.</summary>
public sealed class PressArea : Component, IPressTarget, IClickTarget
{
    [Authored] public Signal Pressed { get; } = new();
    [Authored] public Signal Released { get; } = new();

    /// <summary>The keyboard pressed it while it had the focus.</summary>
    [Authored] public Signal KeyClicked { get; } = new();

    /// <summary>Real time of the last press, which lies between two frames.</summary>
    public double PressTime { get; private set; }

    public void OnPress(Press press)
    {
        PressTime = press.Time;
        Pressed.Raise();
    }

    public void OnRelease(Press press) => Released.Raise();

    public void OnClick(Press press)
    {
        if (press.Id == Press.NoTouch) KeyClicked.Raise();
    }
}
