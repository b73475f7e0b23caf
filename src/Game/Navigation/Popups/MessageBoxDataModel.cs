namespace Starlume;

/// <summary>A question with two answers, for <see cref="MessageBoxPopupNew"/>.</summary>
public sealed class MessageBoxDataModel
{
    public string? title;
    public string? message;
    public string? messageYes;
    public Action? OnYesButtonClicked;
    public string? messageNo;
    public Action? OnNoButtonClicked;

    /// <summary>Runs when the box has been closed by no or by the back key.</summary>
    public Action? OnNoButtonComplete;

    /// <summary>Runs when the box has been closed by yes.</summary>
    public Action? OnYesButtonComplete;

    /// <summary>Takes the back key in place of closing.</summary>
    public Action? keyBack;

    public bool needBackBtn;
    public bool useKeyBackEvent;

    /// <summary>Seconds after which the box closes by itself; 0 or less for never.</summary>
    public float timeAutoClose = -1;

    public MessageBoxDataModel() { }

    public MessageBoxDataModel(string message, string messageYes, Action? onYes, string messageNo, Action? onNo, string title)
    {
        (this.message, this.messageYes, OnYesButtonClicked, this.messageNo, OnNoButtonClicked, this.title) =
            (message, messageYes, onYes, messageNo, onNo, title);
    }

    public MessageBoxDataModel(string message, Action? onYes) => (this.message, OnYesButtonClicked) = (message, onYes);

    public MessageBoxDataModel(string message, Action? onYes, bool needBackBtn) : this(message, onYes) => this.needBackBtn = needBackBtn;
}
