using Starlume.Engine;

namespace Starlume;

/// <summary>A notice with one button. It does not close itself: the opener's action calls <see cref="SceneManager.CloseScene"/>.</summary>
public sealed class MessageInviteFriends : SSController
{
    public UiText lbtitle = null!;

    private MessageBoxDataModel? _message;

    public override void OnSet(object? data)
    {
        _message = data as MessageBoxDataModel;
        lbtitle.Text = _message?.message ?? "";
    }

    [Bindable]
    public void Close() => Helpers.Callback(_message?.OnYesButtonClicked);

    public override void OnKeyBack()
    {
        if (IsManagerFree && !SceneManager.Instance.GetIsLoadingShield()) (_message?.keyBack ?? Close)();
    }
}
