using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The chat of a custom room: a panel with the last lines and a field to write in. A sent line is shown when the server sends it
/// back to all. The terms are accepted once, and while the server has banned the player the panel stays closed.
/// </summary>
public sealed class ChatCharController : Component
{
    private const string AcceptedKey = "Accept_Terms_Chat";
    private const int limmitHistoryChat = 100;
    private const float SlideSeconds = 0.25f;

    /// <summary>An attempt this soon after the last one is refused, and counts too.</summary>
    private const double PauseSeconds = 1;

    /// <summary>Holds the lines.</summary>
    public Node parent = null!;
    public ChatContentItem template = null!;
    public UiInput inputText = null!;
    public UiScroll scroll = null!;

    /// <summary>The panel.</summary>
    public Node blogForChatShow = null!;

    /// <summary>Lines have come while the panel was closed.</summary>
    public Node unread = null!;

    /// <summary>Sends the lines.</summary>
    public LobbySceneHandler handler = null!;

    private readonly List<ChatContentItem> cacheChatBox = [];

    /// <summary>When the player last tried to send; 0 since the panel was opened.</summary>
    private double timeChat;

    public bool onShowChatBox => blogForChatShow.Active;

    public override void OnEnable() => ClearChat();

    public override void OnDisable()
    {
        if (World.IsRunning) HideChatHistory();
    }

    /// <summary>The chat button.</summary>
    [Bindable]
    public void CheckShowChat()
    {
        if (Prefs.GetInt(AcceptedKey) != 0)
        {
            OnShowChat();
            return;
        }

        ViewFramework.OpenPopup(nameof(AcceptTermsChatPopUp), new AcceptTermsChatPopupData
        {
            title = Localization.Get("1076"),
            content = Localization.Get("1077"),
            OnConfirm = () =>
            {
                Prefs.SetInt(AcceptedKey, 1);
                Prefs.Save();
                OnShowChat();
            },
        });
    }

    /// <summary>Opens the panel, or closes it.</summary>
    [Bindable]
    public void OnShowChat()
    {
        if (onShowChatBox)
        {
            HideChatHistory();
            return;
        }

        if (ChatBan.SecondsLeft() is >= 1 and var seconds)
        {
            ViewFramework.OpenPopup(nameof(WarningChatFeaturePopup), seconds);
            return;
        }

        timeChat = 0;
        unread.Active = false;
        blogForChatShow.Active = true;
        Tween.Kill(blogForChatShow);
        var home = blogForChatShow.Rect!.AnchoredPosition;
        blogForChatShow.Rect.AnchoredPosition = new(home.X, -blogForChatShow.Rect.Height);
        Tween.Between(blogForChatShow, -blogForChatShow.Rect.Height, 0, SlideSeconds,
            y => blogForChatShow.Rect.AnchoredPosition = new(home.X, y))
            .Ease(Ease.OutQuad).RealTime();
        ResetScroll();
        // On its first opening the field is not ready before the next frame.
        Tween.Call(inputText, 0, inputText.Focus);
    }

    [Bindable]
    public void HideChatHistory()
    {
        Tween.Kill(blogForChatShow, complete: true);
        blogForChatShow.Active = false;
    }

    /// <summary>The send button.</summary>
    [Bindable]
    public void SubmitChat()
    {
        var before = timeChat;
        timeChat = Clock.RealTime;
        if (before > 0 && timeChat - before < PauseSeconds)
        {
            SceneManager.Instance.ShowMessage(Localization.Get("1081"), "1080");
            return;
        }

        var text = inputText.Text.Trim();
        if (text.Length == 0) return;
        handler.Chat(BadWordFilterService.CensorBadWords(text, BadWordFilterService.GetBadWords(text)));
        inputText.Text = "";
        // Return ends the editing, but a talk goes on.
        inputText.Focus();
    }

    /// <param name="meSid">Of the player who looks at the chat.</param>
    public void AddChatItemToBox(string meSid, ServerPlayerView player, string content)
    {
        if (cacheChatBox.Count >= limmitHistoryChat)
        {
            cacheChatBox[0].Node.Destroy();
            cacheChatBox.RemoveAt(0);
        }

        var line = template.Node.Copy(parent, static copy => copy.Active = true).Need<ChatContentItem>();
        cacheChatBox.Add(line);
        line.AddChat(meSid, player, content);
        unread.Active = !onShowChatBox;
        ResetScroll();
    }

    public void ClearChat()
    {
        foreach (var line in cacheChatBox) line.Node.Destroy();
        cacheChatBox.Clear();
        unread.Active = false;
    }

    /// <summary>Shows the newest line.</summary>
    public void ResetScroll()
    {
        if (onShowChatBox) Tween.Call(scroll, 0, () => scroll.Position = Vector2.Zero);
    }
}
