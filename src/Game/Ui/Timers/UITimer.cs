using Starlume.Engine;

namespace Starlume;

/// <summary>Counts whole seconds down on a label, for instance until a close button appears.</summary>
public sealed class UITimer : Component
{
    public UiText? countText;

    /// <summary>Raised by <see cref="Run"/>. It hides the component callback of this name, which the timer does not use.</summary>
    [Authored] public new Signal OnStart { get; } = new();

    /// <summary>Raised once a run, in the frame after the one that shows 0.</summary>
    [Authored] public Signal OnComplete { get; } = new();

    /// <summary>Seconds left.</summary>
    public float timer { get; private set; }

    public float countdownTime { get; private set; }
    public bool isComplete { get; private set; }
    public bool shouldStart { get; private set; }

    public void Init(float time, bool run = true)
    {
        countdownTime = time;
        Rewind(running: false);
        if (run) Run();
    }

    [Bindable]
    public void Run()
    {
        Rewind(running: true);
        OnStart.Raise();
    }

    public void UpdateUI() => countText.IfAlive()?.Text = $"{(int)MathF.Ceiling(timer)}s";

    public override void OnFrame()
    {
        if (!shouldStart || isComplete) return;
        if (timer <= 0)
        {
            isComplete = true;
            OnComplete.Raise();
            return;
        }

        var shown = MathF.Ceiling(timer);
        timer = Math.Max(0, timer - Clock.Delta);
        if (MathF.Ceiling(timer) != shown) UpdateUI();
    }

    private void Rewind(bool running)
    {
        timer = countdownTime;
        isComplete = false;
        shouldStart = running;
        UpdateUI();
    }
}
