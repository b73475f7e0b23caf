using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>
/// One room: its players, its song and how far its game is. Every change of state happens here and is told to the players,
/// so each outcome is decided once. All calls come under the hall's lock.
/// </summary>
internal sealed partial class BattleRoom(string id, string name, string password, RoomType type, BattleSongs songs, TimeProvider time)
{
    private readonly List<Seat> _seats = [];
    private BattlePlayer? _host;
    private JsonObject? _song;
    private bool _startsAlone;

    /// <summary>When the current stage ends by itself: the wait for others, the countdown, the loading or the game.</summary>
    private TimeSpan _deadline = TimeSpan.MaxValue;

    /// <summary>When a quick match starts at the latest; null while there is only one player.</summary>
    private TimeSpan? _lastStart;

    public string Id => id;

    public string Password => password;

    public RoomType Type => type;

    public RoomStatus Status { get; private set; } = RoomStatus.Open;

    /// <summary>With the seats that are kept for players who still look at the result.</summary>
    public int Taken => _seats.Count(seat => seat.IsHere);

    public bool IsFull => Taken >= BattleRules.MostPlayers;

    private TimeSpan Now => time.Elapsed();

    /// <summary>Those who are told what happens in the room.</summary>
    private IEnumerable<Seat> Present => _seats.Where(seat => seat is { IsHere: true, IsAtResult: false });

    private bool HasCompany => Present.Skip(1).Any();

    /// <summary>The host is there, not still at the result: a newcomer would wait for nobody.</summary>
    public bool HasHost => _host is { Seat.IsAtResult: false };

    public bool IsHost(BattlePlayer player) => player == _host;

    public Seat? Find(string sid) => _seats.Find(seat => seat.Player.Sid == sid);

    /// <summary>Takes a new player in, or one back who was looking at the result.</summary>
    public void Enter(BattlePlayer player)
    {
        var seat = player.Seat;
        if (seat is { IsAtResult: false }) return;
        if (seat == null) _seats.Add(seat = player.Seat = new Seat(this, player));
        seat.IsAtResult = false;
        seat.Since = Now;
        _host ??= player;
        RestartWait();
        Tell(BattleMessage.Room, except: type == RoomType.Custom ? player : null);
    }

    public void Leave(BattlePlayer player)
    {
        if (player.Seat is not { } seat) return;
        player.Seat = null;
        var wasPresent = !seat.IsAtResult;
        seat.Status = PlayerStatus.Left;
        if (Status is RoomStatus.Open or RoomStatus.Loading) _seats.Remove(seat);
        var wasHost = _host == player;
        if (wasHost) _host = (Present.FirstOrDefault() ?? _seats.Find(other => other.IsHere))?.Player;
        if (Taken == 0) Status = RoomStatus.Closed;
        else if (Status == RoomStatus.Open && (wasPresent || wasHost))
        {
            RestartWait();
            Tell(BattleMessage.Room);
        }
        else if (Status == RoomStatus.Loading)
        {
            Tell(BattleMessage.Readiness);
            BeginIfReady();
        }
        else if (Status == RoomStatus.Running)
        {
            TellScores();
            FinishIfDecided();
        }
    }

    public void Kick(Seat seat, KickReason reason)
    {
        seat.Player.Send(BattleMessage.Kicked, new() { ["reason"] = (int)reason });
        Leave(seat.Player);
    }

    public void SetSong(JsonObject? song)
    {
        _song = song;
        if (song == null) Send(BattlePlayer.Pack(BattleMessage.NoSong));
        else Send(BattlePlayer.Pack(BattleMessage.Song, song.DeepClone().AsObject()));
    }

    public void SetAutoStart(bool isOn)
    {
        _startsAlone = isOn;
        RestartWait();
        Tell(BattleMessage.AutoStart, except: _host);
    }

    public void Send(byte[] message)
    {
        foreach (var seat in Present) seat.Player.Send(message);
    }

    /// <summary>Looks whether a wait is over.</summary>
    public void Tick()
    {
        var now = Now;
        switch (Status)
        {
            case RoomStatus.Open:
                foreach (var seat in _seats.FindAll(seat => seat.IsAtResult && now - seat.Since > BattleRules.ResultWait))
                    Leave(seat.Player);
                if (Status != RoomStatus.Open || now < _deadline) break;
                if (HasCompany) StartGame();
                else foreach (var seat in _seats.ToArray()) Kick(seat, KickReason.RoomClosed);
                break;
            case RoomStatus.Loading when now >= _deadline:
                foreach (var seat in _seats.FindAll(seat => seat.Status == PlayerStatus.Waiting)) Kick(seat, KickReason.NotReady);
                break;
            case RoomStatus.Running:
                foreach (var seat in _seats.FindAll(
                    seat => seat.Status == PlayerStatus.Running && now - seat.Since > BattleRules.ScoreWait))
                    if (Status == RoomStatus.Running) Kick(seat, KickReason.NoScores);
                if (Status == RoomStatus.Running && now >= _deadline) Finish();
                break;
        }
    }

    /// <summary>The countdown begins anew whenever somebody comes or goes.</summary>
    private void RestartWait()
    {
        if (Status != RoomStatus.Open) return;
        if (type == RoomType.QuickMatch)
        {
            _lastStart = HasCompany ? _lastStart ?? Now + BattleRules.LongestMatchWait : null;
            var end = IsFull ? Now : Now + (HasCompany ? BattleRules.MatchWait : BattleRules.LoneWait);
            _deadline = end < _lastStart ? end : _lastStart ?? end;
        }
        else _deadline = _startsAlone && HasCompany && HasHost ? Now + BattleRules.AutoStartWait : TimeSpan.MaxValue;
    }

    private void Tell(BattleMessage message, BattlePlayer? except = null)
    {
        foreach (var seat in Present.ToArray())
            if (seat.Player != except) seat.Player.Send(message, Describe(seat));
    }

    /// <summary>As the player of that seat sees it, or as it stands in a list.</summary>
    public JsonObject Describe(Seat? viewer = null)
    {
        var room = new JsonObject
        {
            ["unique_id"] = id,
            ["room_name"] = name,
            ["max_player"] = BattleRules.MostPlayers,
            ["member_count"] = Status == RoomStatus.Open && viewer != null ? Present.Count() : Taken,
            ["status"] = (int)Status,
            ["room_type"] = (int)type,
            ["owner"] = _host?.Sid ?? "",
            ["password"] = password.Length > 0 ? "HAVE_PASS" : "",
            ["auto_mode"] = _startsAlone,
        };
        if (viewer == null) return room;
        room["time_to_start"] = SecondsToStart(viewer);
        room["list_player_view"] = new JsonArray([.. Ranked().Select((seat, place) => seat.Describe(place + 1))]);
        if (_song != null) room["songData"] = _song.DeepClone();
        return room;
    }

    /// <summary>The game counts from the moment at which its player came into the lobby.</summary>
    private int SecondsToStart(Seat viewer)
    {
        const int never = 24 * 3600;
        if (_deadline == TimeSpan.MaxValue) return never;
        return Status == RoomStatus.Open ? (int)Math.Ceiling((_deadline - viewer.Since).TotalSeconds) : 0;
    }

    /// <summary>
    /// In the lobby the host comes first and then whoever came first. In a game the score decides, and of equals who had it
    /// first; those who leave before the end fall behind all who stay.
    /// </summary>
    private IEnumerable<Seat> Ranked() => Status == RoomStatus.Open
        ? Present.OrderByDescending(seat => seat.Player == _host)
        : _seats.OrderByDescending(seat => seat.IsHere).ThenByDescending(seat => seat.Score).ThenBy(seat => seat.Scored);
}
