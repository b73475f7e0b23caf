using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>A player's place in a room. During a game it stays when the player leaves, so that the others see how it ended.</summary>
internal sealed class Seat(BattleRoom room, BattlePlayer player)
{
    public BattleRoom Room => room;

    public BattlePlayer Player => player;

    public PlayerStatus Status { get; set; }

    public int Score { get; set; }

    /// <summary>When the player reached that score.</summary>
    public TimeSpan Scored { get; set; }

    /// <summary>After a game, until the player comes back to the lobby.</summary>
    public bool IsAtResult { get; set; }

    /// <summary>When the player came into the lobby, and later when the last sign of playing came.</summary>
    public TimeSpan Since { get; set; }

    public bool IsHere => Status != PlayerStatus.Left;

    public JsonObject Describe(int rank)
    {
        var record = player.Describe();
        record["room_id"] = room.Id;
        AddState(record, rank);
        return record;
    }

    /// <summary>Only what changes during a game.</summary>
    public JsonObject DescribeState(int rank)
    {
        var record = new JsonObject { ["sid"] = player.Sid };
        AddState(record, rank);
        return record;
    }

    private void AddState(JsonObject record, int rank)
    {
        record["score"] = Score;
        record["status"] = (int)Status;
        record["rank"] = rank;
    }
}
