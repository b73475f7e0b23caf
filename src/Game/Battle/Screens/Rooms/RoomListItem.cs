using Starlume.Engine;

namespace Starlume;

/// <summary>One room of the list; a tap joins it.</summary>
public sealed class RoomListItem : Component
{
    private const string FullKey = "432";
    private const string PlayingKey = "433";

    public UiText roomID = null!;
    public UiText roomName = null!;

    /// <summary>Players and seats.</summary>
    public UiText status = null!;

    /// <summary>Marks a room that cannot be joined.</summary>
    public Node redStatus = null!;
    public Node IconLock = null!;

    private RoomServerData? room;
    private bool canJoin;

    /// <summary>Receives the room's number and no password.</summary>
    public Action<string, string>? onJoinRoom { get; set; }

    /// <summary>Receives the room's number, the password that was typed, and that it was typed.</summary>
    public Action<string, string, bool>? OnJoinCustomRoom { get; set; }

    public void ResetUI(RoomServerData data)
    {
        room = data;
        canJoin = RoomListController.HelpCompareWithStatus(data);
        roomID.Text = data.unique_id;
        roomName.Text = data.room_name;
        status.Text = $"{data.member_count}/{data.max_player}";
        status.Color = canJoin ? Look.Green : Look.Mute;
        redStatus.Active = !canJoin;
        IconLock.Active = data.password == RoomServerData.HavePass;
    }

    [Bindable]
    public void JoinRoom()
    {
        if (room is not { } asked) return;
        if (!canJoin)
            SceneManager.Instance.OpenPopup(Scenes.MessageOnlinePopup,
                Localization.Get(RoomListController.IsWaiting(asked) ? FullKey : PlayingKey));
        else if (asked.password == RoomServerData.HavePass)
            SceneManager.Instance.OpenPopup(Scenes.JoinAndCreateRoomPopUp, new RequestJoinAndCreate(
                JoinAndCreateController.TYPE.INPUT_PASS, (_, password) => CallBackJoinRoom(asked.unique_id, password)));
        else
            onJoinRoom?.Invoke(asked.unique_id, "");
    }

    public void CallBackJoinRoom(string unique_id, string password) => OnJoinCustomRoom?.Invoke(unique_id, password, true);
}
