using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Offers to play the song again, faster. Whoever does nothing goes on when the count-down is over.</summary>
public sealed class UIEndLessModePopup : Component
{
    private const float StepSeconds = 1.5f;

    /// <summary>Whoever has caught the last coins still clicks where the way out comes up.</summary>
    private const float LateClicksSeconds = 0.6f;

    /// <summary>One for each step of the count-down; the first is shown last.</summary>
    public Node[] countDownItems = [];

    private Action? OnPlayEndLess;
    private Action? OnCancelEndLess;
    private Routine? countDown;
    private double _shownAt;

    public void Show(Action? onPlayEndLess, Action? onCancelEndLess)
    {
        (OnPlayEndLess, OnCancelEndLess) = (onPlayEndLess, onCancelEndLess);
        Node.Active = true;
        _shownAt = Clock.RealTime;
        StopCountDown();
        countDown = StartRoutine(CountDown());
    }

    [Bindable]
    public void OnPlay() => Answer(OnPlayEndLess);

    [Bindable]
    public void OnCancel() => Answer(OnCancelEndLess);

    [Bindable]
    public void OnNoClicked()
    {
        if (Clock.RealTime - _shownAt > LateClicksSeconds) OnCancel();
    }

    public void StopCountDown() => StopRoutine(countDown);

    private void Answer(Action? action)
    {
        StopCountDown();
        Node.Active = false;
        action?.Invoke();
    }

    private IEnumerator CountDown()
    {
        for (var step = countDownItems.Length - 1; step >= 0; step--)
        {
            for (var i = 0; i < countDownItems.Length; i++) countDownItems[i].Active = i == step;
            yield return Wait.Seconds(StepSeconds);
        }

        OnPlay();
    }
}
