using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The list of open rooms, with the buttons that create a room and join one by its number.</summary>
public sealed class RoomListController : Component
{
    private const string NoRoomsKey = "435";
    private const string NoAnswerKey = "438";
    private const double RefreshSeconds = 5;

    public UiList scrollRoomList = null!;

    /// <summary>Stands in for the list: what is being waited for, or that there is no room.</summary>
    public Node wattingObj = null!;
    public Node lbWaitObj = null!;
    public Node lbLog = null!;
    public UiText logText = null!;
    public Node btnRefeshObj = null!;
    public Node btnControllerObj = null!;

    /// <summary>The sort button; its states are the two directions.</summary>
    public UiStates arrow = null!;
    public MultiPlayerJoinRoomHandler mJoinHandle = null!;

    private ListServerRoom? roomAvailable;
    private bool isSortAscending;

    private List<RoomServerData> Rooms => roomAvailable?.room_list ?? [];

    /// <summary>The room takes another player.</summary>
    public static bool HelpCompareWithStatus(RoomServerData room) => IsWaiting(room) && room.member_count < room.max_player;

    /// <summary>The room's game has not begun.</summary>
    public static bool IsWaiting(RoomServerData room) => room.RoomStatus is ROOM_STATUS.OPEN or ROOM_STATUS.CLOSED;

    public override void OnEnable() => StartRoutine(KeepCurrent());

    public void WaittingForLogin()
    {
        Node.Active = true;
        wattingObj.Active = true;
        lbLog.Active = false;
        scrollRoomList.Node.Active = false;
        arrow.Node.Active = false;
        btnRefeshObj.Active = false;
        btnControllerObj.Active = mJoinHandle.IsLogined();
        lbWaitObj.Active = !btnControllerObj.Active;
    }

    [Bindable]
    public void RequestRoomList()
    {
        WaittingForLogin();
        mJoinHandle.OnRequestRoomList();
    }

    /// <summary>No list has come: the last one stays, and the player can ask again.</summary>
    public void ShowNoAnswer()
    {
        ResetRoomItem();
        if (roomAvailable == null) logText.SetKey(NoAnswerKey);
    }

    public void EventRoomList(ListServerRoom list)
    {
        roomAvailable = list;
        SortStatus(isAscending: true);
        ResetRoomItem();
    }

    /// <summary>A list that the player has not asked for leaves the order and the place in it.</summary>
    public void Refresh(ListServerRoom list)
    {
        var hadRooms = Rooms.Count > 0;
        roomAvailable = list;
        SortStatus(isSortAscending);
        if (hadRooms && Rooms.Count > 0) scrollRoomList.SetCount(Rooms.Count);
        else ResetRoomItem();
    }

    [Bindable]
    public void SortBtnTap()
    {
        SortStatus(!isSortAscending);
        ResetRoomItem();
    }

    [Bindable]
    public void CreatRoom()
    {
        SceneManager.Instance.OpenPopup(Scenes.JoinAndCreateRoomPopUp, new RequestJoinAndCreate(mJoinHandle.OnCreateRoom));
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.ONLINEMODE_CM_CREATEROOM_CLICK);
    }

    [Bindable]
    public void JoinRoom()
    {
        SceneManager.Instance.OpenPopup(Scenes.JoinAndCreateRoomPopUp, new RequestJoinAndCreate(
            JoinAndCreateController.TYPE.JOIN, (number, password) => CallBackJoinRoom($"{number}", password)));
        OnlineAnalyticHelper.LogEventOnlineNormal(OnlineAnalyticHelper.ONLINEMODE_CM_JOINROOM_CLICK);
    }

    public void CallBackJoinRoom(string unique_id, string password)
    {
        mJoinHandle.OnJoinCustomRoom(unique_id, password, fromPopUpJoin: true);
        AnalyticsHelper.LogNormalAnalytic("MP_Custom_Joinroom");
    }

    public void OnJoinRoom(string unique_id, string password) => mJoinHandle.OnJoinCustomRoom(unique_id, password, fromPopUpJoin: false);

    /// <summary>Rooms open and close while the player looks at them.</summary>
    private IEnumerator KeepCurrent()
    {
        while (true)
        {
            yield return Wait.RealSeconds(RefreshSeconds);
            if (roomAvailable != null && !wattingObj.Active && !Overlays.Any) mJoinHandle.waitingRoomHandler.RefreshRoomList();
        }
    }

    /// <summary>Rooms that can be joined come first, or last.</summary>
    private void SortStatus(bool isAscending)
    {
        isSortAscending = isAscending;
        arrow.Set(isAscending ? 0 : 1, animated: false);
        roomAvailable?.room_list = [.. Rooms.OrderBy(room => HelpCompareWithStatus(room) != isAscending)];
    }

    private void ResetRoomItem()
    {
        var hasRooms = Rooms.Count > 0;
        wattingObj.Active = false;
        lbWaitObj.Active = false;
        btnControllerObj.Active = true;
        btnRefeshObj.Active = true;
        lbLog.Active = !hasRooms;
        logText.SetKey(NoRoomsKey);
        scrollRoomList.Node.Active = hasRooms;
        arrow.Node.Active = hasRooms;
        scrollRoomList.Show(Rooms.Count, NewRow);
    }

    private Node? NewRow(UiList list, int index)
    {
        if (Rooms.ElementAtOrDefault(index) is not { } room) return null;
        var row = list.NewRow(nameof(RoomListItem)).Need<RoomListItem>();
        row.onJoinRoom = OnJoinRoom;
        row.OnJoinCustomRoom = mJoinHandle.OnJoinCustomRoom;
        row.ResetUI(room);
        return row.Node;
    }
}
