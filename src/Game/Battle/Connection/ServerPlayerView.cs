using System.Text.Json.Nodes;

namespace Mutiplayer;

/// <summary>A player in a battle room; also what the local player sends to log in.</summary>
public sealed class ServerPlayerView : IBaseResponse, IBaseMessage, IBaseRequest
{
    public string sid = ""; // the server's id of the player's connection
    public string user_id = ""; // of the social network, or generated
    public string user_name = "";
    public int score;
    public int status; // PLAYER_VIEW_STATUS
    public bool is_vip;
    public string room_id = "";
    public int win;
    public int lose;
    public int crown;
    public int level;
    public int elo;
    public string country = "";
    public int rank; // place in the room, 1 = first
    public int battleRank; // place in the season
    public string avatarType = "";
    public string avatarFrameType = "";
    public string avatarFrameSubType = "";
    public string device_id = "";
    public int maxReport; // reports after which the server bans a player
    public int version; // of the client's protocol
    public int banTime; // seconds left of the chat ban

    public int result_code { get; set; }
    public int type { get; set; }

    public void AppendJsonObject(JsonObject? json)
    {
        if (json == null) return;
        json.Take("sid", ref sid);
        json.Take("user_id", ref user_id);
        json.Take("user_name", ref user_name);
        json.Take("score", ref score);
        json.Take("status", ref status);
        json.Take("is_vip", ref is_vip);
        json.Take("room_id", ref room_id);
        json.Take("win", ref win);
        json.Take("lose", ref lose);
        json.Take("crown", ref crown);
        json.Take("level", ref level);
        json.Take("elo", ref elo);
        json.Take("country", ref country);
        json.Take("rank", ref rank);
        json.Take("battleRank", ref battleRank);
        json.Take("avatarType", ref avatarType);
        json.Take("avatarFrameType", ref avatarFrameType);
        json.Take("avatarFrameSubType", ref avatarFrameSubType);
        json.Take("device_id", ref device_id);
        json.Take("banTime", ref banTime);
        result_code = json.Whole("result_code") ?? result_code;
    }

    /// <summary>Only what is set: no zeros and no empty texts.</summary>
    public JsonObject ToJsonObject()
    {
        var json = new JsonObject();
        Put("type", type);
        Put("sid", sid);
        Put("user_id", user_id);
        Put("user_name", user_name);
        Put("score", score);
        Put("status", status);
        if (is_vip) json["is_vip"] = true;
        Put("room_id", room_id);
        Put("win", win);
        Put("lose", lose);
        Put("crown", crown);
        Put("level", level);
        Put("elo", elo);
        Put("battleRank", battleRank);
        Put("country", country);
        Put("avatarType", avatarType);
        Put("avatarFrameType", avatarFrameType);
        Put("avatarFrameSubType", avatarFrameSubType);
        Put("device_id", device_id);
        Put("banTime", banTime);
        Put("maxReport", maxReport);
        Put("version", version);
        return json;

        void Put<T>(string key, T value)
        {
            if (value is not (null or 0 or "")) json[key] = JsonValue.Create(value);
        }
    }
}
