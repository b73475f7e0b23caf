namespace Starlume;

/// <summary>The buttons of a <see cref="MessagePopup"/>; the numbers are those of its states.</summary>
public enum MessagePopupType { YesNo, Confirm, Ok, Import, Later }

/// <summary>What a <see cref="MessagePopup"/> says, and what happens after it.</summary>
public class MessagePopupData
{
    public MessagePopupType type;
    public string title = "";
    public string content = "";
    public Action? OnYes;
    public Action? OnNo;
    public Action? OnConfirm;

    /// <summary>Runs however the popup closes.</summary>
    public Action? OnClose;

    /// <summary>Carried along for callers; the OK button only closes.</summary>
    public Action? OnOK;

    public Action? OnHideComplete;
    public Action? OnShowComplete;

    /// <summary>The confirm button closes without <see cref="OnClose"/>.</summary>
    public bool clearCloseCallback;

    public bool showClose = true;
}
