using Starlume.Engine;

namespace Starlume;

/// <summary>A line of the chat: the player's own at the right, another player's at the left with name and picture.</summary>
public sealed class ChatContentItem : Component
{
    /// <summary>The form of the player's own lines, and that of others' lines.</summary>
    public Node[] whoObj = [];

    /// <summary>The text in each form.</summary>
    public UiText[] contentChat = [];
    public ChatIcons[] icons = [];
    public PlayerCard avatar = null!;
    public UiText userChatName = null!;

    /// <param name="meSid">Of the player who looks at the chat.</param>
    public void AddChat(string meSid, ServerPlayerView player, string content)
    {
        var isMine = player.sid == meSid;
        whoObj[0].Active = isMine;
        whoObj[1].Active = !isMine;
        var form = isMine ? 0 : 1;
        contentChat[form].Text = content;
        contentChat[form].Node.Active = !icons[form].Show(content);
        if (isMine) return;
        userChatName.Text = player.user_name;
        avatar.ShowFace(meSid, player);
    }
}
