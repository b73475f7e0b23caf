using Starlume.Engine;

namespace Starlume;

/// <summary>Shows and hides a subtree through the <see cref="UiGroup"/> of its node. It does nothing before its first enable.</summary>
[WakeOrder(-10)]
public sealed class CanvasGroupController : Component
{
    private UiGroup? _group;

    public bool isInit => _group.Alive();

    public override void OnEnable() => _group ??= Node.GetOrAdd<UiGroup>();

    public bool isON() => _group.Alive() && _group.Interactable;
    public bool isVisible() => _group.Alive() && _group.Alpha > 0;
    public float CanvasWidth() => isInit ? Node.MakeRect().Width : 0;

    public void ToggleOnOff(bool isON, bool affectGameObj = false)
    {
        if (!_group.Alive()) return;
        Switch(_group, isON);
        _group.Alpha = isON ? 1 : 0;
        if (affectGameObj) Node.Active = isON;
    }

    /// <summary>Switches the node too, so it also works for a panel that was never enabled.</summary>
    public void Switch(bool isOn)
    {
        Node.Active = isOn;
        ToggleOnOff(isOn);
    }

    /// <summary>Touches follow at once. An affected node is active for the whole fade.</summary>
    public void ToggleFadeOnOff(bool isON, float timer = 0.5f, bool affectGameObj = false)
    {
        if (_group.IfAlive() is not { } group) return;
        Switch(group, isON);
        if (affectGameObj && isON) Node.Active = true;
        var fade = Tween.To(group, () => group.Alpha, alpha => group.Alpha = alpha, isON ? 1 : 0, timer);
        if (affectGameObj) fade.OnDone(() => Node.Active = isON);
    }

    private static void Switch(UiGroup group, bool isOn)
    {
        Tween.Kill(group);
        group.Interactable = isOn;
        group.TakesTouches = isOn;
    }
}
