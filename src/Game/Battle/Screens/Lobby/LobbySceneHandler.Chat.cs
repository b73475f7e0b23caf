namespace Starlume;

// What the members say, and what the server tells of the room's song.
public sealed partial class LobbySceneHandler
{
    public override void OnRoomChat(string sid, string content)
    {
        if (content.Length == 0 || Array.Find(listItemView, card => card.M_idPlayer == sid) is not { itemPlayer: { } player } card) return;
        if (CheckUserMute(player)) return;
        card.ShowChat(content);
        chatCharacter.AddChatItemToBox(Sid, player, content);
    }

    public override void OnReported() => chatCharacter.HideChatHistory();

    public override void OnRoomResetSong()
    {
        Room?.songData = null;
        songItem.CheckCurrentSong();
    }
}
