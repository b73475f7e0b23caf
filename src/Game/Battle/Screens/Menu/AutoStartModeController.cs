using Starlume.Engine;

namespace Starlume;

/// <summary>The lobby's switch for the automatic start. It waits for the server's answer before it shows the new state.</summary>
public sealed class AutoStartModeController : Component
{
    private const float TimeoutSeconds = 10;

    public Node checkboxObj = null!;

    /// <summary>The mark of the automatic mode.</summary>
    public Node enableAutoModeObj = null!;

    public Node loadingSwitchMode = null!;

    private bool _isAuto = true;

    /// <summary>The answer has not come yet.</summary>
    public bool IsProgressing { get; private set; }

    public override void OnDisable()
    {
        if (World.IsRunning && IsProgressing) InitMode(_isAuto);
    }

    /// <summary>Shows that a switch was asked for. Without an answer the last mode comes back.</summary>
    public void LoadingWhenSwitchMode()
    {
        IsProgressing = true;
        Show();
        Tween.Kill(this);
        Tween.Call(this, TimeoutSeconds, () => InitMode(_isAuto)).RealTime();
    }

    public void InitMode(bool isAuto)
    {
        Tween.Kill(this);
        IsProgressing = false;
        _isAuto = isAuto;
        Show();
    }

    private void Show()
    {
        checkboxObj.Active = !IsProgressing;
        loadingSwitchMode.Active = IsProgressing;
        enableAutoModeObj.Active = _isAuto;
    }
}
