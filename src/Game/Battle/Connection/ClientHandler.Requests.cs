/*
 * Turns the player's actions into messages to the battle server and takes the answers that change
 * the connection's state. Most methods build a JSON envelope of "type" and "data" through Request
 * and pass it to the Manager, while login and the room list send a record that carries its own
 * type. Host actions go through SendAsHost, which drops them for other players. Answers with the
 * code Ok update the Manager's login or Room first, and then the caller's callback runs, so it
 * sees the new state. Login, sid and Room live on the Manager, which the answers look up again
 * because it may be gone by then.
 */
using System.Text.Json.Nodes;
using Starlume;

namespace Mutiplayer;

// The requests. Without a connection they are dropped, and their callbacks never run.
public partial class ClientHandler
{
    /// <summary>Sends the record itself, without an envelope.</summary>
    public void SendMessage2Server(IBaseRequest request) => Manager?.Emit(request);

    public void SendMessage2Server<T>(IBaseRequest request, Action<T> callback) where T : IBaseResponse, new() =>
        Manager?.Emit(request, callback);

    public void Login(ServerPlayerView player, Action<ResponseType, ServerPlayerView> callback)
    {
        // Set by hand, because this record bypasses Request; it changes even when there is no
        // connection to send on.
        currentRequestType = RequestType.Login;
        // Writes into the caller's record, which serves as the message itself.
        player.type = (int)RequestType.Login;
        SendMessage2Server<ServerPlayerView>(player, answer =>
        {
            var result = (ResponseType)answer.result_code;
            if (result == ResponseType.Ok && Manager is { } manager)
            {
                // Only Ok marks the connection as logged in and stores the sid; after another
                // result both stay as they were, and the callback still gets the answer.
                manager.isLogin = true;
                manager.sid = answer.sid;
            }

            callback(result, answer);
        });
    }

    public void GetAvailableRoomList(Action<ListServerRoom> callback)
    {
        currentRequestType = RequestType.RequestRoomList;
        SendMessage2Server(new DefaultRequest { type = (int)RequestType.RequestRoomList }, callback);
    }

    /// <summary>For the host.</summary>
    public void KickOut(string sid) => SendAsHost(RequestType.KickOut, sid);

    /// <summary>For the host.</summary>
    public void ChooseSong(DataSongInfor song) => SendAsHost(RequestType.ChooseSong, song.ToJsonObject());

    /// <summary>For the host: whether the room starts by itself.</summary>
    public void ChangeAutoMode(bool isAuto, Action<ResponseType> callback)
    {
        // For a player who is not the host nothing is sent and the callback does not run.
        if (IsHost()) Manager?.Emit(Request(RequestType.AutoPlay, isAuto), (result, answer) =>
        {
            // The answer goes into whichever room is current when it arrives, or nowhere if there
            // is none.
            if (result == ResponseType.Ok) Room?.AppendJsonObject(answer);
            callback(result);
        });
    }

    public void CreateRoom(string room_name, string password, Action<ResponseType> callback) =>
        EnterRoom(RequestType.CreateRoom, new() { ["room_name"] = room_name, ["password"] = password }, callback);

    public void JoinRoom(string unique_id, string password, Action<ResponseType> callback) =>
        EnterRoom(RequestType.JoinRoom, new() { ["unique_id"] = unique_id, ["password"] = password }, callback);

    public void LeaveRoom(Action<ResponseType> callback)
    {
        if (Room is not { } room)
        {
            // The callback does not run on this path, so a caller must not wait for it.
            LogV2.LogError("Room null");
            return;
        }

        Manager?.Emit<RoomServerData>(Request(RequestType.LeaveRoom, new JsonObject { ["unique_id"] = room.unique_id }), answer =>
        {
            var result = (ResponseType)answer.result_code;
            // The room is forgotten only once the server agrees; after a refusal the player still
            // has it.
            if (result == ResponseType.Ok && Manager is { } manager) manager.Room = null;
            callback(result);
        });
    }

    public void Chat(string content) => Send(RequestType.Chat, new JsonObject { ["content"] = content });

    /// <summary>
    /// A score of 250 goes out as {"type":11,"data":250}; a score of 0 is still sent as data, since
    /// only null is left out.
    /// </summary>
    public void SyncScore(int score) => Send(RequestType.SyncScore, score);

    /// <summary>For the host: takes the room into the game.</summary>
    public void Move2GamePlay() => SendAsHost(RequestType.Move2GamePlay);

    public void Ready2Play() => Send(RequestType.Ready2Play);

    /// <summary>The room comes as a message, once the server has found one.</summary>
    public void JoinQuickMatch()
    {
        // Cleared before the request, so that the room of an earlier match does not remain while
        // the server searches.
        if (Manager is { } manager) manager.Room = null;
        Send(RequestType.JoinQuickMatch);
    }

    public void PlayerDie(int score) => Send(RequestType.PlayerMiss, score);

    /// <summary>Replaces the room's record with the server's.</summary>
    public void FetchDataRoom(Action<ResponseType> callback)
    {
        Manager?.Emit(Request(RequestType.FetchRoom), (result, answer) =>
        {
            if (result == ResponseType.Ok && Manager is { } manager)
            {
                // Starts from an empty record, so no value of the old one survives. Whoever kept a
                // reference to the old room still holds that object, without the new data.
                manager.Room = new();
                manager.Room.AppendJsonObject(answer);
            }

            callback(result);
        });
    }

    /// <summary>
    /// Tells the player's rating, wins and losses; with <paramref name="needUpdateAll"/> also who the player is, if signed in.
    /// </summary>
    public void SendRecord(bool needUpdateAll)
    {
        // Reads the stored totals at the time of the call, so a battle's outcome has to be entered
        // before it can show here.
        var player = PlayerDataService.Instance;
        UpdateProfile(player.GetEloSystem(), player.GetOnlineWin(), player.GetOnlineLose(), needUpdateAll);
    }

    public void UpdateProfile(int elo, int win, int lose, bool needUpdateAll)
    {
        var data = new JsonObject { ["elo"] = elo, ["win"] = win, ["lose"] = lose };
        var profile = PlayerDataService.Instance.GetPlayerData();
        // A guest sends just the three numbers, even when everything is asked for.
        if (needUpdateAll && !BattleUser.IsGuest)
        {
            data["user_id"] = profile.FacebookId;
            data["user_name"] = profile.FacebookName;
            data["is_vip"] = PlayerDataService.Instance.GetVipPass();
            data["crown"] = profile.GetTotalCrown();
            data["level"] = profile.Level;
            data["country"] = GeoLocationManager.Instance.GetCountryCode();
            var ranking = APIRankingController.Instance;
            data["battleRank"] = ranking.GetLastRank();
            data["avatarType"] = ranking.Avatar;
            data["avatarFrameType"] = ranking.Frame;
            data["avatarFrameSubType"] = ranking.SubFrame;
            data["platform"] = "android";
        }

        Send(RequestType.UpdateProfile, data);
    }

    /// <summary>For the host.</summary>
    public void ResetRoomSong() => SendAsHost(RequestType.ResetSong);

    public void ReportUser(string userId, string roomId, string sid)
    {
        // With any of the three ids empty the report is dropped silently.
        if (userId.Length > 0 && roomId.Length > 0 && sid.Length > 0)
            Send(RequestType.ReportUser, new JsonObject { ["user_id"] = userId, ["room_id"] = roomId, ["sid"] = sid });
    }

    public void ShowEmo(int emo) => Send(RequestType.Emoticon, emo);

    private JsonObject Request(RequestType type, JsonNode? data = null)
    {
        // Callers build the request inside "Manager?.Emit(...)", whose arguments are not evaluated
        // without a Manager, so the current type then keeps its earlier value.
        currentRequestType = type;
        var request = new JsonObject { ["type"] = (int)type };
        // A JSON node can have only one parent, so the data must not already belong to another
        // object, or this throws.
        if (data != null) request["data"] = data;
        return request;
    }

    private void Send(RequestType type, JsonNode? data = null)
    {
        Manager?.Emit(Request(type, data));
    }

    private void SendAsHost(RequestType type, JsonNode? data = null)
    {
        // The check comes first, so a refused action leaves the current request type alone.
        if (IsHost()) Send(type, data);
    }

    /// <summary>The server checks it too.</summary>
    private bool IsHost()
    {
        if (IsOwner()) return true;
        LogV2.LogWarning("this feature for HOST only");
        return false;
    }

    private void EnterRoom(RequestType type, JsonObject data, Action<ResponseType> callback)
    {
        Manager?.Emit<RoomServerData>(Request(type, data), room =>
        {
            var result = (ResponseType)room.result_code;
            // The answer is itself the room's record and becomes the current room; after a
            // failure, such as Wrong_Password, the earlier value of Room stays.
            if (result == ResponseType.Ok && Manager is { } manager) manager.Room = room;
            callback(result);
        });
    }
}
