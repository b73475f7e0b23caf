/*
 * Tests the limits of what one player can do to a room, to others and to the server: the host's
 * rights, passwords, identity, malformed messages, reports and replaced connections. The players
 * are scripted and talk to a server of the test's own. To show that something did not happen, a
 * test sends the request, then asks a question and waits for its answer, and only then counts the
 * messages that came. The last test sends requests at random and checks that the server still
 * works afterwards.
 */
using System.Text.Json.Nodes;

namespace Starlume.Services.Tests;

/// <summary>What a player may do to others, and what harms nobody.</summary>
public sealed class BattleRightsTests
{
    [Fact]
    public async Task Only_the_host_does_what_hosts_do()
    {
        await using var test = await TestServer.Start();
        using var table = await BattleTable.Open(test, "Host", "Guest", "Other");
        var (host, guest, other) = (table[0], table[1], table[2]);
        // Send does not wait for an answer, so these four may still be on their way. The question
        // after them is answered, with a refusal, and by then their effects would have shown.
        guest.Send(BattleRequest.KickOut, other.Sid);
        guest.Send(BattleRequest.ChooseSong, new JsonObject { ["songId"] = 101 });
        guest.Send(BattleRequest.ResetSong);
        guest.Send(BattleRequest.StartGame);
        Assert.NotEqual((int)BattleResult.Ok, (int)(await guest.Ask(BattleRequest.AutoStart, true))["result_code"]!);
        Assert.All(table.Players,
            player => Assert.Equal(0,
                player.Count(BattleMessage.Song) + player.Count(BattleMessage.Kicked) + player.Count(BattleMessage.GameStarts)));

        // The host may choose a song but not where its file comes from: the others must not be
        // sent the address that he added.
        host.Send(BattleRequest.ChooseSong, new JsonObject { ["songId"] = 102, ["mp3File"] = "http://elsewhere.example/x.ogg" });
        Assert.DoesNotContain("elsewhere", (string)(await other.Expect(BattleMessage.Song))["mp3File"]!);
        // The others are told of a song that does not exist, not only the host who chose it.
        host.Send(BattleRequest.ChooseSong, new JsonObject { ["songId"] = 999_999 });
        await other.Expect(BattleMessage.NoSong);
        host.Send(BattleRequest.KickOut, other.Sid);
        Assert.Equal((int)KickReason.ByHost, (int)(await other.Expect(BattleMessage.Kicked))["reason"]!);

        await host.LeaveRoom();
        // Ownership passes on to the guest who is left, so the room does not end with its host.
        await guest.Until(() => (string)guest.Last(BattleMessage.Room)["owner"]! == guest.Sid, "The room");
    }

    [Fact]
    public async Task Passwords_are_asked_for_and_never_shown()
    {
        await using var test = await TestServer.Start();
        using var players = await BattleTable.LogIn(test, "Host", "Guest", "Guesser");
        var (host, guest, guesser) = (players[0], players[1], players[2]);
        await host.CreateRoom("moonlight");
        var list = await guest.Ask(BattleRequest.RoomList);
        // The list shows only a marker that there is a password, and further down even a member of
        // the room does not get to see it.
        Assert.Equal("HAVE_PASS", (string)list["room_list"]![0]!["password"]!);
        Assert.Equal(BattleResult.WrongPassword, await guest.JoinRoom(host.RoomId, "sunlight"));
        Assert.Equal(BattleResult.Ok, await guest.JoinRoom(host.RoomId, "moonlight"));
        Assert.DoesNotContain("moonlight", (await guest.Ask(BattleRequest.FetchRoom)).ToJsonString());
        // After 20 wrong guesses the right password gets the same answer as a wrong one, so the
        // guesser cannot tell that he has found it.
        for (var i = 0; i < 20; i++) await guesser.JoinRoom(host.RoomId, $"{i}");
        Assert.Equal(BattleResult.WrongPassword, await guesser.JoinRoom(host.RoomId, "moonlight"));
        // A new login does not help either: the count is not tied to the connection that guessed.
        using var again = await ScriptedPlayer.LogIn(test.Server.EndPoint, "Guesser on another device");
        Assert.Equal(BattleResult.WrongPassword, await again.JoinRoom(host.RoomId, "moonlight"));
        // Six seconds later there is room for another try, and the right password opens the room.
        test.Clock.Now += TimeSpan.FromSeconds(6);
        Assert.Equal(BattleResult.Ok, await again.JoinRoom(host.RoomId, "moonlight"));
        // A room that does not exist has an answer of its own, even for somebody who has guessed
        // too often.
        Assert.Equal(BattleResult.NoSuchRoom, await guesser.JoinRoom("1"));
    }

    [Fact]
    public async Task Nobody_takes_the_name_of_an_account_that_is_not_theirs()
    {
        await using var test = await TestServer.Start();
        var (_, id, _) = await test.SignUp("Ann");
        using var thief = await ScriptedPlayer.Connect(test.Server.EndPoint);
        // The device names Ann's account in its record but is not signed in to it, so the login
        // fails. The connection then counts as not logged in and cannot open a room either.
        Assert.Equal((int)BattleResult.LoginFailed, (int)(await thief.Ask(BattleRequest.Login, thief.Record(id)))["result_code"]!);
        Assert.Equal((int)BattleResult.LoginFailed, (int)(await thief.Ask(BattleRequest.CreateRoom))["result_code"]!);

        using var guest = await ScriptedPlayer.LogIn(test.Server.EndPoint, "Ben");
        // The same is tried after a proper login, through the profile. The request itself may
        // pass, but Ann's id must not turn up in what the room shows.
        guest.Send(BattleRequest.UpdateProfile, new JsonObject { ["elo"] = 1, ["user_id"] = id });
        await guest.CreateRoom();
        Assert.DoesNotContain(id, (await guest.Ask(BattleRequest.FetchRoom)).ToJsonString());
    }

    /// <summary>
    /// In the first three the message can be read and only its values have the wrong type or size,
    /// so it is passed over and the connection lives on. The others break the form of the message
    /// itself, by a key that occurs twice, a missing end, half a surrogate pair, a binary event,
    /// too great a length or no content at all, and these end the connection.
    /// </summary>
    [Theory]
    [InlineData("42[\"request\",{\"type\":10,\"data\":{\"content\":[[[]]]}}]", false)]
    [InlineData("42[\"request\",{\"type\":\"x\",\"data\":null}]", false)]
    [InlineData("42[\"request\",{\"type\":11,\"data\":1e999}]", false)]
    [InlineData("42[\"request\",{\"type\":1,\"type\":2}]", true)]
    [InlineData("42[\"request\",", true)]
    [InlineData("42[\"request\",\"\\ud800\"]", true)]
    [InlineData("451-[\"request\",{\"_placeholder\":true,\"num\":0}]", true)]
    [InlineData("LONG", true)]
    [InlineData("", true)]
    public async Task Malformed_messages_end_at_most_their_own_connection(string text, bool isClosed)
    {
        await using var test = await TestServer.Start();
        using var table = await BattleTable.Open(test, "Ann", "Ben", "Mal");
        var mal = table[2];
        // "LONG" stands for a well-formed message with 100,000 characters in one field, so that
        // its length alone is at fault.
        await mal.SendRaw(text == "LONG" ? "42[\"request\",{\"x\":\"" + new string('x', 100_000) + "\"}]" : text);
        if (isClosed) await mal.Until(() => mal.IsClosed, "The end of the connection");
        else Assert.Equal(1, (int)(await mal.Ask(BattleRequest.RoomList))["result_code"]!);
        // The other two are still in their room and can talk. The line separator in the text
        // reaches the reader as a plain space.
        table[0].Send(BattleRequest.Chat, new JsonObject { ["content"] = "still\u2028here" });
        Assert.Equal("still here", (string)(await table[1].Expect(BattleMessage.Chat))["content"]!);
    }

    [Fact]
    public async Task A_connection_without_a_login_ends()
    {
        await using var test = await TestServer.Start();
        using var table = await BattleTable.LogIn(test, "Ann");
        using var silent = await ScriptedPlayer.Connect(test.Server.EndPoint);
        // After 31 seconds only the silent connection is closed. Ann has sent nothing since her
        // login either, but she can still open a room.
        test.Clock.Now += TimeSpan.FromSeconds(31);
        await silent.Until(() => silent.IsClosed, "The end of the connection");
        Assert.Equal(BattleResult.Ok, await table[0].CreateRoom());
    }

    [Fact]
    public async Task Three_reports_of_different_players_end_the_chat_for_an_hour()
    {
        await using var test = await TestServer.Start();
        // Five players from four addresses: those at index 1 and 2 share 127.0.0.2.
        var addresses = new[] { 1, 2, 2, 3, 4 }.Select(number => $"127.0.0.{number}");
        using var table =
            new BattleTable(await Task.WhenAll(addresses.Select(from => ScriptedPlayer.LogIn(test.Server.EndPoint, from: from))));
        var rude = table[0];
        await rude.CreateRoom();
        foreach (var player in table.Players[1..4]) await player.JoinRoom(rude.RoomId);
        // Reports name a device as the room shows it, so the id is read from the first seat, which
        // is the host's.
        var device = (string)(await rude.Ask(BattleRequest.FetchRoom))["list_player_view"]![0]!["device_id"]!;
        var report = new JsonObject { ["user_id"] = device, ["room_id"] = rude.RoomId, ["sid"] = rude.Sid };
        // The second and the third are one person with two devices.
        foreach (var player in table.Players[1..4])
        {
            // A JsonNode can have only one parent, so each message gets a copy of its own.
            player.Send(BattleRequest.Report, report.DeepClone());
            // Waiting for an answer makes sure that the report has been dealt with before the bans
            // are counted.
            await player.Ask(BattleRequest.RoomList);
        }

        Assert.Equal(0, rude.Count(BattleMessage.Banned));
        await table[2].LeaveRoom();
        await table[4].JoinRoom(rude.RoomId);
        table[4].Send(BattleRequest.Report, report);
        Assert.Equal(3600, (int)(await rude.Expect(BattleMessage.Banned))["banTime"]!);
        rude.Send(BattleRequest.Chat, new JsonObject { ["content"] = "hello" });
        // The answer comes after the chat message was sent, so the count below would include it if
        // it had been passed on.
        await rude.Ask(BattleRequest.RoomList);
        Assert.Equal(0, table[1].Count(BattleMessage.Chat));

        // 61 minutes are 3660 seconds, just more than the ban, and the next message gets through.
        test.Clock.Now += TimeSpan.FromMinutes(61);
        rude.Send(BattleRequest.Chat, new JsonObject { ["content"] = "sorry" });
        await table[1].Expect(BattleMessage.Chat);
    }

    [Fact]
    public async Task A_device_that_connects_again_replaces_its_dead_connection()
    {
        await using var test = await TestServer.Start();
        // The shared token makes both logins one device. The name alone would not, as players may
        // have the same one.
        var token = new string('a', 64);
        using var old = await ScriptedPlayer.LogIn(test.Server.EndPoint, "Ann", token: token);
        using var guest = await ScriptedPlayer.LogIn(test.Server.EndPoint, "Ben");
        await old.CreateRoom();
        await guest.JoinRoom(old.RoomId);
        using var again = await ScriptedPlayer.LogIn(test.Server.EndPoint, "Ann", token: token);
        await old.Until(() => old.IsClosed, "The end of the old connection");
        // The old player must also leave the room, or the device would take up two seats once it
        // joins again.
        await guest.Until(() => !guest.Sees(old), "The departure");
        Assert.Equal(BattleResult.Ok, await again.JoinRoom(guest.RoomId));
    }

    /// <summary>Players who send anything at any time, while minutes pass.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public async Task No_order_of_requests_confuses_the_server(int seed)
    {
        // Collects what the server reports as errors. A failure that it catches and logs would not
        // show in any reply.
        var errors = new List<string>();
        await using var test = await TestServer.Start(options => options with { LogError = errors.Add });
        using var table = await BattleTable.LogIn(test, "Ann", "Ben", "Cid", "Dot", "Eve", "Fay");
        // A fixed seed makes the same choices in each run, so a failure can be tried again with
        // its seed.
        var random = new Random(seed);
        for (var i = 0; i < 3000; i++)
        {
            var player = Any(table.Players);
            // The entries are functions, so that only the chosen one is run and draws random
            // numbers. They range from no data at all through wrong types to a fitting object and
            // one whose fields have the wrong types.
            var data = Any<Func<JsonNode?>>([
                () => null, () => i, () => -1, () => true, () => "x", () => Any(table.Players).Sid, () => new JsonArray(),
                () => new JsonObject { ["unique_id"] = Any(table.Players).RoomId, ["songId"] = 101, ["content"] = "x" },
                () => new JsonObject { ["unique_id"] = 5, ["songId"] = "y", ["content"] = new JsonArray(), ["user_id"] = null },
            ])();
            player.Send(Any(Enum.GetValues<BattleRequest>()[1..]), data);
            // 30 steps of 0 to 39 seconds add up to some ten minutes, enough for waits and time
            // limits to run out among the requests.
            if (i % 100 == 0) test.Clock.Now += TimeSpan.FromSeconds(random.Next(40));
            // Unlike Send this waits for an answer, so the requests cannot run ahead of the server
            // without end.
            if (i % 250 == 0) await Any(table.Players).CreateRoom();
        }

        // Whatever came before, each player must be able to open a new room and be alone in it,
        // with no seat left over from an earlier one.
        foreach (var player in table.Players)
        {
            Assert.Equal(BattleResult.Ok, await player.CreateRoom());
            Assert.Single((await player.Ask(BattleRequest.FetchRoom))["list_player_view"]!.AsArray());
        }

        // Checked last, so that errors from the closing requests count too.
        Assert.Empty(errors);

        T Any<T>(T[] from) => from[random.Next(from.Length)];
    }
}
