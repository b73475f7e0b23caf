using System.Text.Json.Nodes;

namespace Mutiplayer;

/// <summary>A battle room. Messages may carry only what has changed and are merged into the record.</summary>
public sealed class RoomServerData : IBaseResponse, IBaseMessage
{
    /// <summary>The <see cref="password"/> that a room list shows for a room that has one.</summary>
    public const string HavePass = "HAVE_PASS";

    public string unique_id = "";
    public string room_name = "";
    public int max_player;
    public int member_count;
    public int status; // ROOM_STATUS
    public int room_type; // ROOM_TYPE
    public string owner = ""; // the host's sid
    public string password = "";
    public int time_to_start; // seconds of the lobby's countdown
    public bool auto_mode; // the room starts by itself
    public List<ServerPlayerView>? list_player_view; // by rank
    public DataSongInfor? songData;

    public int result_code { get; set; }

    public ROOM_TYPE RoomType => (ROOM_TYPE)room_type;

    public ROOM_STATUS RoomStatus => (ROOM_STATUS)status;

    public void AppendJsonObject(JsonObject? json)
    {
        if (json == null) return;
        result_code = json.Whole("result_code") ?? result_code;
        json.Take("unique_id", ref unique_id);
        json.Take("room_name", ref room_name);
        json.Take("max_player", ref max_player);
        json.Take("member_count", ref member_count);
        json.Take("status", ref status);
        json.Take("room_type", ref room_type);
        json.Take("owner", ref owner);
        json.Take("password", ref password);
        json.Take("time_to_start", ref time_to_start);
        json.Take("auto_mode", ref auto_mode);
        if (json["list_player_view"] is JsonArray players) MergePlayers(players);
        if (json["songData"] is JsonObject song) (songData ??= new()).AppendJsonObject(song);
    }

    public ServerPlayerView? GetPlayer(string sid) => list_player_view?.Find(player => player.sid == sid);

    /// <summary>
    /// The players are those of the array. One that stays keeps what its element lacks; an element without "sid" is nobody's.
    /// </summary>
    private void MergePlayers(JsonArray players)
    {
        var merged = new List<ServerPlayerView>();
        foreach (var element in players.OfType<JsonObject>())
        {
            if (element.Text("sid") is not { Length: > 0 } sid) continue;
            var player = merged.Find(other => other.sid == sid);
            if (player == null) merged.Add(player = GetPlayer(sid) ?? new());
            player.AppendJsonObject(element);
        }

        // A stable sort: players of the same rank keep the server's order.
        list_player_view = [.. merged.OrderBy(player => player.rank)];
    }
}

/// <summary>The answer to a request for the open rooms.</summary>
public sealed class ListServerRoom : IBaseResponse
{
    public List<RoomServerData>? room_list;

    public int result_code { get; set; }

    public void AppendJsonObject(JsonObject? json)
    {
        if (json == null) return;
        result_code = json.Whole("result_code") ?? result_code;
        if (json["room_list"] is not JsonArray rooms) return;
        room_list = [];
        foreach (var element in rooms.OfType<JsonObject>())
        {
            var room = new RoomServerData();
            room.AppendJsonObject(element);
            room_list.Add(room);
        }
    }
}
