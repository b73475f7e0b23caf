/*
 * Carries out the room, chat and report requests that the hall's table of handlers points to. A
 * handler returns the answer to acknowledge, or null where the sender gets none. Those that move a
 * player give up the old seat through LeaveSeat before entering a room, so that a player sits in
 * one room at a time and an emptied room can be forgotten.
 */
using System.Security.Cryptography;
using System.Text.Json.Nodes;

namespace Starlume.Services;

// The requests of players who are logged in; all run under the lock.
internal sealed partial class BattleHall
{
    private JsonObject ListRooms()
    {
        // True sorts above false, so rooms that can be joined come first and the cut at 100 drops
        // full or playing ones before them.
        var rooms = _rooms.Values.Where(room => room.Type == RoomType.Custom && room.HasHost)
            .OrderByDescending(room => room is { Status: RoomStatus.Open, IsFull: false }).Take(LongestList);
        var answer = Answer(BattleResult.Ok);
        answer["room_list"] = new JsonArray([.. rooms.Select(room => room.Describe())]);
        return answer;
    }

    private JsonObject CreateRoom(BattlePlayer player, JsonNode? data)
    {
        var record = data as JsonObject;
        LeaveSeat(player);
        AddRoom(RoomType.Custom, BattleText.Clean(record.Text("room_name"), 40), BattleText.Clean(record.Text("password"), 40)).Enter(
            player);
        return Answer(player);
    }

    private JsonObject JoinRoom(BattlePlayer player, JsonNode? data)
    {
        var record = data as JsonObject;
        if (!_rooms.TryGetValue(record.Text("unique_id"), out var room) || room.Type != RoomType.Custom)
            return Answer(BattleResult.NoSuchRoom);
        // A player who already sits in this room enters again without the checks, even if it is
        // full or playing.
        if (player.Seat?.Room != room)
        {
            if (room.Status != RoomStatus.Open) return Answer(BattleResult.RoomPlaying);
            if (room.IsFull) return Answer(BattleResult.RoomFull);
            // Checked last, because a wrong password costs a guess.
            if (room.Password.Length > 0 && !MayEnter(player, room, record.Text("password"))) return Answer(BattleResult.WrongPassword);

            // Only now is the old seat given up; a refused join leaves the player where they were.
            LeaveSeat(player);
        }

        room.Enter(player);
        return Answer(player);
    }

    private JsonObject LeaveRoom(BattlePlayer player, JsonNode? data)
    {
        LeaveSeat(player);
        return Answer(BattleResult.Ok);
    }

    /// <summary>The host comes back from the result with it.</summary>
    private JsonObject FetchRoom(BattlePlayer player, JsonNode? data)
    {
        if (player.Seat is not { } seat) return Answer(BattleResult.NoSuchRoom);
        seat.Room.Enter(player);
        return Answer(player);
    }

    private JsonObject? JoinQuickMatch(BattlePlayer player, JsonNode? data)
    {
        LeaveSeat(player);
        // The fullest room is filled first: with rooms of one and three players, the newcomer
        // joins the three. MaxBy gives null when no room fits, and a new one is opened.
        var room = _rooms.Values.Where(room => room is { Type: RoomType.QuickMatch, Status: RoomStatus.Open, IsFull: false })
            .MaxBy(room => room.Taken) ?? AddRoom(RoomType.QuickMatch, "", "");
        room.Enter(player);
        return null;
    }

    private JsonObject? UpdateProfile(BattlePlayer player, JsonNode? data)
    {
        if (data is JsonObject record) player.Update(record);
        return null;
    }

    private JsonObject? Chat(BattlePlayer player, JsonNode? data)
    {
        var content = BattleText.Clean((data as JsonObject).Text("content"), 200);
        if (player.Seat is not { IsAtResult: false } seat || content.Length == 0) return null;
        // The ban is tested first, so a banned player uses up no turn. Chat and emoticons draw on
        // the same allowance.
        if (_bans.SecondsLeft(player) > 0 || !_talk.Take(player.Caller)) return null;
        seat.Room.Send(BattlePlayer.Pack(BattleMessage.Chat, new() { ["sid"] = player.Sid, ["content"] = content }));
        return null;
    }

    private JsonObject? ShowEmoticon(BattlePlayer player, JsonNode? data)
    {
        if (player.Seat is { IsAtResult: false } seat && _talk.Take(player.Caller))
            seat.Room.Send(BattlePlayer.Pack(BattleMessage.Emoticon, new() { ["sid"] = player.Sid, ["emo"] = Whole(data) }));
        return null;
    }

    /// <summary>Only somebody in the same room can be reported, by the id that the reporter was shown.</summary>
    private JsonObject? Report(BattlePlayer player, JsonNode? data)
    {
        var record = data as JsonObject;
        if (player.Seat?.Room.Find(record.Text("sid")) is not { Player: var reported } || reported == player) return null;
        // The "is var" part always matches and only names the text; the id must then equal the
        // reported player's user id or device id.
        if (record.Text("user_id") is var id && id != reported.UserId && id != reported.DeviceId) return null;
        if (_bans.Report(reported, player)) reported.Send(BattleMessage.Banned, new() { ["banTime"] = _bans.SecondsLeft(reported) });
        return null;
    }

    private JsonObject? SetAutoStart(BattlePlayer player, JsonNode? data)
    {
        if (!IsOpenHost(player.Seat)) return Answer(BattleResult.Unknown);
        // Anything but a JSON true switches it off.
        player.Seat!.Room.SetAutoStart(data is JsonValue value && value.TryGetValue(out bool isOn) && isOn);
        return Answer(player);
    }

    private static void KickOut(BattleRoom room, JsonNode? data)
    {
        // The host's own seat is left alone, as are unknown ids and data that is not text.
        if (data is JsonValue value && value.TryGetValue(out string? sid) && room.Find(sid) is { } seat && !room.IsHost(seat.Player))
            room.Kick(seat, KickReason.ByHost);
    }

    private bool MayEnter(BattlePlayer player, BattleRoom room, string password)
    {
        // Shares the allowance per address with login to the social network. A wrong password
        // keeps the guess spent and a right one returns it; once none are left, even the right
        // password is refused.
        if (!_server.Limits.Guesses.Take(player.Address)) return false;
        // CreateRoom stored the password cleaned to 40, so the typed one must be cleaned the same
        // way to match.
        if (BattleText.Clean(password, 40) != room.Password) return false;
        _server.Limits.Guesses.GiveBack(player.Address);
        return true;
    }

    /// <summary>Rooms are joined by a number that is typed in.</summary>
    private BattleRoom AddRoom(RoomType type, string name, string password)
    {
        string id;
        // The upper bound is exclusive: ids run from 10000 to 99999, so they have five digits. A
        // number in use is drawn again.
        do id = RandomNumberGenerator.GetInt32(10_000, 100_000).ToString();
        while (_rooms.ContainsKey(id));
        return _rooms[id] = new BattleRoom(id, name, password, type, _songs, _time);
    }
}
