/*
 * Holds the state of the battle server and passes each request to its handler. A connection calls
 * Enter, then Handle for each message, and Leave at the end; until its Login succeeds, other
 * requests are refused or ignored. One lock guards players, rooms and seats, while checks of names
 * and ids run before it is taken. A timer ticks the rooms as long as somebody is connected. Close
 * announces the shutdown and waits for the Leave calls.
 */
using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>
/// All players and rooms, and what each request does. A request acts only for the connection on which it came, whatever ids
/// it names; host requests count only from the host.
/// </summary>
internal sealed partial class BattleHall
{
    private const int ProtocolVersion = 1;
    private const int LongestList = 100;
    private static readonly TimeSpan TickTime = TimeSpan.FromSeconds(0.25);
    /// <summary>
    /// The longest that Close waits for all players together.
    /// </summary>
    private static readonly TimeSpan LastWait = TimeSpan.FromSeconds(2);

    /// <summary>
    /// Handlers in the table, the tick and LeaveSeat rely on it being held; they do not take it
    /// themselves.
    /// </summary>
    private readonly Lock _lock = new();
    private readonly Dictionary<string, BattleRoom> _rooms = [];
    private readonly HashSet<BattlePlayer> _players = [];
    private readonly Dictionary<BattleRequest, Func<BattlePlayer, JsonNode?, JsonObject?>> _requests;

    /// <summary>
    /// Six messages in a burst, then one per second.
    /// </summary>
    private readonly Limiter<Caller> _talk;
    private readonly ChatBans _bans;
    private readonly BattleSongs _songs;
    private readonly TimeProvider _time;
    private readonly Server _server;
    private readonly ITimer _clock;
    private readonly Action<string>? _logError;
    private bool _isClosed;

    public BattleHall(Server server)
    {
        _time = server.Options.Time;
        _server = server;
        _talk = new(_time, atOnce: 6, perSecond: 1);
        _logError = server.Options.LogError;
        _bans = new ChatBans(_time);
        _songs = new BattleSongs(server.Options.ContentFolder);
        // Created stopped. Enter starts it with the first player and Leave stops it after the
        // last.
        _clock = _time.CreateTimer(_ => Tick(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        _requests = new()
        {
            [BattleRequest.RoomList] = (_, _) => ListRooms(),
            [BattleRequest.CreateRoom] = CreateRoom,
            [BattleRequest.JoinRoom] = JoinRoom,
            [BattleRequest.LeaveRoom] = LeaveRoom,
            [BattleRequest.FetchRoom] = FetchRoom,
            [BattleRequest.QuickMatch] = JoinQuickMatch,
            [BattleRequest.UpdateProfile] = UpdateProfile,
            [BattleRequest.Chat] = Chat,
            [BattleRequest.Emoticon] = ShowEmoticon,
            [BattleRequest.Report] = Report,
            [BattleRequest.Ready] = InRoom((seat, _) => seat.Room.SetReady(seat)),
            [BattleRequest.Score] = InRoom((seat, score) => seat.Room.SetScore(seat, Whole(score), isDead: false)),
            [BattleRequest.Death] = InRoom((seat, score) => seat.Room.SetScore(seat, Whole(score), isDead: true)),
            [BattleRequest.KickOut] = AsHost(KickOut),
            [BattleRequest.ChooseSong] = AsHost((room, song) => room.SetSong(_songs.Find((song as JsonObject).Number("songId")))),
            [BattleRequest.ResetSong] = AsHost((room, _) => room.SetSong(null)),
            [BattleRequest.StartGame] = AsHost((room, _) => room.StartGame()),
            [BattleRequest.AutoStart] = SetAutoStart,
        };
    }

    /// <summary>Returns what to acknowledge, or null.</summary>
    public JsonObject? Handle(BattlePlayer player, JsonObject request)
    {
        // A number that names no request finds no handler below and is ignored.
        var type = (BattleRequest)request.Number("type");
        var data = request["data"];
        // Login takes the lock itself, after its checks, and is the one request open to a player
        // who is not logged in.
        if (type == BattleRequest.Login) return Login(player, data as JsonObject);
        if (!_requests.TryGetValue(type, out var handle)) return null;
        // What reads the database stays outside the lock.
        if (type == BattleRequest.UpdateProfile && !MayUse(player, data as JsonObject)) return null;
        // The login state is read under the lock, because a newer login of the same caller may
        // clear it from another thread.
        lock (_lock) return player.IsLoggedIn ? handle(player, data) : Answer(BattleResult.LoginFailed);
    }

    public void Enter(BattlePlayer player)
    {
        lock (_lock)
        {
            if (_players.Count == 0) _clock.Change(TickTime, TickTime);
            _players.Add(player);
        }
    }

    public void Leave(BattlePlayer player)
    {
        lock (_lock)
        {
            // The seat goes first, so that the room is left and, if that closes it, forgotten
            // before the player disappears from the hall.
            LeaveSeat(player);
            _players.Remove(player);
            if (_players.Count == 0) _clock.Change(Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        }

        // Close waits for this. TrySetResult, unlike SetResult, does not throw if it was set
        // before.
        player.Gone.TrySetResult();
    }

    /// <summary>Tells everybody that the server goes down, and waits a moment until they have heard it and hang up.</summary>
    public void Close()
    {
        BattlePlayer[] players;
        // Held only to mark the hall as closed and copy the players. Waiting below with the lock
        // held would block Leave, which needs it before it can complete Gone.
        lock (_lock)
        {
            _isClosed = true;
            _clock.Dispose();
            players = [.. _players];
        }

        var message = BattlePlayer.Pack(BattleMessage.Maintenance);
        foreach (var player in players)
        {
            player.Send(message);
            player.Disconnect();
        }

        // Returns when all have left or after two seconds, whichever comes first.
        Task.WhenAll(players.Select(player => player.Gone.Task)).Wait(LastWait);
    }

    private static JsonObject Answer(BattleResult result) => new() { ["result_code"] = (int)result };

    private static JsonObject Answer(BattlePlayer player)
    {
        // The player must have a seat, so call this only after entering a room or checking for
        // one.
        var answer = player.Seat!.Room.Describe(player.Seat);
        answer["result_code"] = (int)BattleResult.Ok;
        return answer;
    }

    /// <summary>
    /// Cuts fractions and clamps: 12.9 gives 12, -5 gives 0, and 1e12 gives 2147483647. Missing
    /// data or anything that is no number gives 0.
    /// </summary>
    private static int Whole(JsonNode? number) =>
        number is JsonValue value && value.TryGetValue(out double score) ? (int)Math.Clamp(score, 0, int.MaxValue) : 0;

    /// <summary>
    /// Wraps an action so that it runs only for a player who sits in a room and is not at the
    /// result. Otherwise the request is dropped, and in both cases nothing is acknowledged.
    /// </summary>
    private static Func<BattlePlayer, JsonNode?, JsonObject?> InRoom(Action<Seat, JsonNode?> act) => (player, data) =>
    {
        if (player.Seat is { IsAtResult: false } seat) act(seat, data);
        return null;
    };

    /// <summary>
    /// Builds on InRoom and drops the request as well unless IsOpenHost holds.
    /// </summary>
    private static Func<BattlePlayer, JsonNode?, JsonObject?> AsHost(Action<BattleRoom, JsonNode?> act) => InRoom((seat, data) =>
    {
        if (IsOpenHost(seat)) act(seat.Room, data);
    });

    /// <summary>What a host may change ends with the start of the game. A quick match has no host.</summary>
    private static bool IsOpenHost(Seat? seat) =>
        seat is { IsAtResult: false, Room: { Type: RoomType.Custom, Status: RoomStatus.Open } room } && room.IsHost(seat.Player);

    private JsonObject Login(BattlePlayer player, JsonObject? record)
    {
        if (_isClosed) return Answer(BattleResult.Maintenance);
        // MayUse comes last because it does more than test: it can claim the id and rewrite the
        // name in the record. A login with the wrong version or no id must not get that far.
        if (record == null || record.Number("version") != ProtocolVersion || record.Text("user_id").Length == 0 || !MayUse(player, record))
            return Answer(BattleResult.LoginFailed);
        lock (_lock)
        {
            // The connection that the device had before is dead, even if nobody has noticed yet.
            foreach (var old in _players.Where(other => other != player && other.Caller == player.Caller).ToArray())
            {
                // Frees the seat at once, so that the device can join again without meeting its
                // own old player.
                LeaveSeat(old);
                // Requests still arriving on the old connection now get LoginFailed.
                old.IsLoggedIn = false;
                old.Disconnect();
            }

            // Reads the record after MayUse has put the allowed name into it.
            player.Update(record);
            player.IsLoggedIn = true;
            var answer = player.Describe();
            answer["banTime"] = _bans.SecondsLeft(player);
            answer["result_code"] = (int)BattleResult.Ok;
            return answer;
        }
    }

    /// <summary>
    /// The id of an account belongs to its devices. Guests draw a new one for each login. A name that looks like another player's
    /// is replaced.
    /// </summary>
    private bool MayUse(BattlePlayer player, JsonObject? record)
    {
        const string guest = "UserId_";
        // Changes the caller's record in place; an empty or missing name is left as it is.
        if (record.Text("user_name") is { Length: > 0 } name)
            record!["user_name"] = _server.Names.Allowed(player.Caller, player.DeviceId, name);
        var id = record.Text("user_id");
        // A profile update may leave the id out. Login has refused an empty one before it gets
        // here.
        if (id.Length == 0) return true;
        // Any id without the guest prefix must be claimed for this caller, and a failed claim
        // refuses the whole record.
        if (!id.StartsWith(guest, StringComparison.Ordinal)) return _server.Owners.Claim(player.Caller, id);
        // A guest id is refused only while a player of another caller is connected under it.
        lock (_lock) return _players.All(other => other == player || other.Caller == player.Caller || other.UserId != id);
    }

    private void LeaveSeat(BattlePlayer player)
    {
        if (player.Seat is not { Room: var room }) return;
        // Leaving may close the room, so Forget has to come after it.
        room.Leave(player);
        Forget(room);
    }

    private void Forget(BattleRoom room)
    {
        // A room stays listed until its status is Closed; whatever can close one must be followed
        // by this call.
        if (room.Status == RoomStatus.Closed) _rooms.Remove(room.Id);
    }

    private void Tick()
    {
        lock (_lock)
        {
            var now = _time.Elapsed();
            // Drops connections that stay without a login for longer than LoginWait.
            foreach (var player in _players)
                if (!player.IsLoggedIn && now - player.Connected > BattleRules.LoginWait) player.Disconnect();
            // Loops over a copy, because Forget takes closed rooms out of the dictionary
            // meanwhile.
            foreach (var room in _rooms.Values.ToArray())
            {
                try
                {
                    // If this throws, Forget is skipped; the room stays and is ticked again a
                    // quarter of a second later.
                    room.Tick();
                    Forget(room);
                }
                catch (Exception exception)
                {
                    // It must not stop the other rooms, and on a timer's thread it would end the program.
                    _logError?.Invoke($"A battle room failed: {exception}");
                }
            }
        }
    }
}
