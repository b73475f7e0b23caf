using System.Text.Json.Nodes;

namespace Starlume.Services.Tests;

/// <summary>Several scripted players who end together.</summary>
public sealed class BattleTable(ScriptedPlayer[] players) : IDisposable
{
    public ScriptedPlayer[] Players => players;

    public ScriptedPlayer this[int index] => players[index];

    public static async Task<BattleTable> LogIn(TestServer test, params string[] names) =>
        new(await Task.WhenAll(names.Select(name => ScriptedPlayer.LogIn(test.Server.EndPoint, name))));

    /// <summary>All in one custom room; the first is the host.</summary>
    public static async Task<BattleTable> Open(TestServer test, params string[] names)
    {
        var table = await LogIn(test, names);
        await table[0].CreateRoom();
        foreach (var guest in table.Players[1..]) Assert.Equal(BattleResult.Ok, await guest.JoinRoom(table[0].RoomId));
        return table;
    }

    public void Dispose()
    {
        foreach (var player in players) player.Dispose();
    }
}

internal static class BattleMessages
{
    public static JsonObject? Player(this JsonObject room, string sid) =>
        room["list_player_view"]?.AsArray().Select(seat => seat!.AsObject()).FirstOrDefault(seat => (string)seat["sid"]! == sid);
}
