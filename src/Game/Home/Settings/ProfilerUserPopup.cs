namespace Starlume;

/// <summary>The player's own view. Of its panels there are the settings.</summary>
public sealed class ProfilerUserPopup : StateView
{
    public SettingSceneMerge settings = null!;

    public override void OnEnable() => this.Listen(MessageBusType.UserProfileClose, Close);

    public override void OnSet(object? data) => settings.ResetContentScrollview();
}
