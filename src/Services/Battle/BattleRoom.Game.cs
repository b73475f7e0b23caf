/*
 * Takes the room from Open through Loading and Running to Finished, then back to Open for a custom
 * room or to Closed for a quick match. SetReady and SetScore take in what players report, after
 * which BeginIfReady and FinishIfDecided test whether the next stage is due. Leave calls those two
 * as well, and Tick enforces _deadline, so a stage can also end without a report.
 */
using System.Text.Json.Nodes;

namespace Starlume.Services;

// A game: loading, playing, and its one end.
internal sealed partial class BattleRoom
{
    /// <summary>Takes the room into the game. Without the host's choice it plays any song.</summary>
    public void StartGame()
    {
        if (Status != RoomStatus.Open || !HasCompany) return;
        _song ??= songs.Random();
        // Done while still Open, where Leave drops these seats at once; under Loading it would
        // also run BeginIfReady.
        foreach (var seat in _seats.FindAll(seat => seat.IsAtResult)) Leave(seat.Player);
        if (_song == null)
        {
            Fail();
            return;
        }

        Status = RoomStatus.Loading;
        _deadline = Now + BattleRules.LoadWait;
        foreach (var seat in _seats)
        {
            seat.Status = PlayerStatus.Waiting;
            seat.Score = 0;
            seat.Scored = default;
        }

        Tell(BattleMessage.GameStarts);
    }

    public void SetReady(Seat seat)
    {
        if (Status != RoomStatus.Loading || seat.Status != PlayerStatus.Waiting) return;
        seat.Status = PlayerStatus.Running;
        // This can only shorten the wait: with loading begun at 0 s, a first ready at 10 s moves
        // the end from 60 to 45 s, and another at 20 s leaves it there.
        if (Now + BattleRules.ReadyWait < _deadline) _deadline = Now + BattleRules.ReadyWait;
        Tell(BattleMessage.Readiness);
        BeginIfReady();
    }

    public void SetScore(Seat seat, int score, bool isDead)
    {
        if (Status != RoomStatus.Running || seat.Status != PlayerStatus.Running) return;
        // An equal score keeps its earlier time, which breaks ties in Ranked.
        if (score > seat.Score) (seat.Score, seat.Scored) = (score, Now);
        seat.Since = Now;
        if (isDead) seat.Status = PlayerStatus.Dead;
        TellScores();
        FinishIfDecided();
    }

    private void BeginIfReady()
    {
        if (Status != RoomStatus.Loading || Present.Any(seat => seat.Status == PlayerStatus.Waiting)) return;
        if (!HasCompany)
        {
            Fail();
            return;
        }

        Status = RoomStatus.Running;
        _deadline = Now + BattleRules.LongestGame;
        // Since still dates from the lobby; Tick would take that for silence and kick.
        foreach (var seat in _seats) seat.Since = Now;
        Send(BattlePlayer.Pack(BattleMessage.AllReady));
    }

    /// <summary>The game goes on while somebody can still change who wins: until nobody plays, or the last one leads.</summary>
    private void FinishIfDecided()
    {
        if (Status != RoomStatus.Running) return;
        var playing = _seats.FindAll(seat => seat.Status == PlayerStatus.Running);
        if (playing.Count > 1) return;
        // A tie is no lead: at 500 against a dead player's 500 the last one plays on, and 501 ends
        // the game.
        if (playing is [var last] && (last.Score == 0 || _seats.Exists(seat => seat != last && seat.IsHere && seat.Score >= last.Score)))
            return;
        Finish();
    }

    private void Finish()
    {
        Status = RoomStatus.Finished;
        // Told before IsAtResult is set, since Tell passes over those seats.
        Tell(BattleMessage.Finished);
        if (type == RoomType.QuickMatch)
        {
            Close();
            return;
        }

        Status = RoomStatus.Open;
        _seats.RemoveAll(seat => !seat.IsHere);
        foreach (var seat in _seats)
        {
            seat.Status = PlayerStatus.Waiting;
            seat.Score = 0;
            seat.IsAtResult = true;
            seat.Since = Now;
        }

        RestartWait();
    }

    /// <summary>There is nobody left to play with, or nothing to play.</summary>
    private void Fail()
    {
        Send(BattlePlayer.Pack(BattleMessage.CannotPlay));
        Close();
    }

    private void Close()
    {
        Status = RoomStatus.Closed;
        // Someone who left during the game may have a seat elsewhere by now, and that one must
        // stay.
        foreach (var seat in _seats) if (seat.Player.Seat == seat) seat.Player.Seat = null;
        _seats.Clear();
    }

    private void TellScores()
    {
        var players = new JsonArray([.. Ranked().Select((seat, place) => seat.DescribeState(place + 1))]);
        Send(BattlePlayer.Pack(BattleMessage.Scores, new() { ["status"] = (int)Status, ["list_player_view"] = players }));
    }
}
