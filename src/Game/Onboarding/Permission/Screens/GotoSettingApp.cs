using Starlume.Engine;

namespace Starlume;

/// <summary>Leads to the system's settings after the permission was refused for good. Its data is an action for either way out.</summary>
public sealed class GotoSettingApp : SSController
{
    private Action? _onCompleted;

    public override void OnSet(object? data) => _onCompleted = data as Action;

    [Bindable]
    public void ExitTap() => _onCompleted?.Invoke();

    public override void OnKeyBack() => ExitTap();

    [Bindable]
    public void GoAppSetting()
    {
        SceneManager.Instance.CloseScene();
        _onCompleted?.Invoke();
        RuntimePermission.OpenAppSettings();
    }
}
