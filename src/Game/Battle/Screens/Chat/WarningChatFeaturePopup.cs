using Starlume.Engine;

namespace Starlume;

/// <summary>Tells a player who is banned from the chat for how long. It is opened with the seconds.</summary>
public sealed class WarningChatFeaturePopup : StateView
{
    public UiText lblMidTime = null!;

    public override void OnSet(object? data) => RefreshUI(data as int? ?? 0);

    /// <summary>Hours, which may have three digits, minutes and seconds.</summary>
    public void RefreshUI(int seconds) => lblMidTime.Text = $"{seconds / 3600:00}:{seconds / 60 % 60:00}:{seconds % 60:00}";

    [Bindable]
    public void OnOkayButtonClicked() => Close();
}
