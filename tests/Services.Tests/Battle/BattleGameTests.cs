/*
 * Plays battles from the lobby to the result with scripted players who talk to a real server over
 * connections of their own. Expect waits for a message, Until for a condition, and Ask for the
 * answer to a request. Since the server works at the same time, the tests wait for such a sign
 * before they move the clock or count messages. Timeouts are reached by moving the test clock,
 * never by waiting for them.
 */
namespace Starlume.Services.Tests;

/// <summary>Whole battles of scripted players: whoever dies, leaves or is lost, the others come to one end.</summary>
public sealed class BattleGameTests
{
    /// <summary>
    /// The order is that of a battle, and the tests compare stages with &gt;, so a new one must go
    /// in at its place.
    /// </summary>
    public enum Stage { Lobby, Loading, Ready, Playing, Finished }

    [Theory]
    [InlineData(Stage.Lobby)]
    [InlineData(Stage.Loading)]
    [InlineData(Stage.Ready)]
    [InlineData(Stage.Playing)]
    [InlineData(Stage.Finished)]
    public async Task Others_play_to_the_end_when_a_connection_breaks(Stage stage)
    {
        await using var test = await TestServer.Start();
        using var table = await BattleTable.Open(test, "Winner", "Dying", "Leaving", "Breaking");
        var (winner, dying, leaving, breaking) = (table[0], table[1], table[2], table[3]);
        // Those whose connection lasts. What the test expects of them is the same at whichever
        // stage the fourth is lost.
        ScriptedPlayer[] staying = [winner, dying, leaving];

        await At(Stage.Lobby);
        winner.StartGame();
        foreach (var player in staying) await player.Expect(BattleMessage.GameStarts);
        await At(Stage.Loading);
        // Up to the loading stage the connection is already gone here.
        if (stage > Stage.Loading) breaking.Send(BattleRequest.Ready);
        // One player is ready before the loss at the Ready stage and the other two only after it,
        // so the loss falls into the middle of the wait.
        dying.Send(BattleRequest.Ready);
        await dying.Expect(BattleMessage.Readiness);
        await At(Stage.Ready);
        winner.Send(BattleRequest.Ready);
        leaving.Send(BattleRequest.Ready);
        foreach (var player in staying) await player.Expect(BattleMessage.AllReady);
        await At(Stage.Playing);

        // The calls for the breaking player are made even when its connection was cut at an
        // earlier stage, so a scripted player has to put up with them.
        breaking.Score(5);
        leaving.Score(900);
        await winner.Expect(BattleMessage.Scores);
        await leaving.LeaveRoom();
        dying.Die(30);
        winner.Score(20);
        breaking.Die(10);
        // Waits until the winner has been told of the death, as the count below would prove
        // nothing before that.
        await winner.Until(() => winner.Last(BattleMessage.Scores).Player(dying.Sid)?.Number("status") == 2, "The death");
        // The winner is the last one alive but has 20 points against the 30 of the dead player, so
        // the game must go on.
        Assert.Equal(0, winner.Count(BattleMessage.Finished));

        // With 31 against 30 nobody can overtake the winner any more, and the game ends without a
        // death.
        winner.Score(31);
        foreach (var player in new[] { winner, dying })
        {
            var result = await player.Expect(BattleMessage.Finished);
            var places = result["list_player_view"]!.AsArray().Select(seat => (string)seat!["sid"]!).ToList();
            // Whoever leaves before the end falls behind, whatever the score.
            Assert.Equal([winner.Sid, dying.Sid], places[..2]);
        }

        // The result stands by now. The loss and the late points below must not bring a second
        // one.
        await At(Stage.Finished);
        winner.Score(50);
        dying.Die(60);
        // The answer comes after the late score was sent, so a second result has had its chance to
        // arrive before the count.
        await winner.Ask(BattleRequest.RoomList);
        Assert.All(new[] { winner, dying }, player => Assert.Equal(1, player.Count(BattleMessage.Finished)));
        Assert.All(staying, player => Assert.Equal(0, player.Count(BattleMessage.Kicked)));

        // Cuts the connection only at the stage under test and waits until the winner no longer
        // sees that player. After the end there is no such wait, because the condition holds at
        // once.
        async Task At(Stage now)
        {
            if (now != stage) return;
            breaking.Break();
            await winner.Until(() => now == Stage.Finished || !winner.Sees(breaking), "The loss");
        }
    }

    [Theory]
    [InlineData(Stage.Lobby)]
    [InlineData(Stage.Loading)]
    [InlineData(Stage.Playing)]
    public async Task Everybody_hears_that_the_server_goes_away(Stage stage)
    {
        await using var test = await TestServer.Start();
        using var table = await BattleTable.Open(test, "Ann", "Ben");
        if (stage > Stage.Lobby) table[0].StartGame();
        if (stage > Stage.Loading) await ScriptedPlayer.Play(table.Players);
        // The server is stopped while the players are still connected. They must get the message
        // first and the end of the connection after it.
        await test.Server.DisposeAsync();
        foreach (var player in table.Players)
        {
            await player.Expect(BattleMessage.Maintenance);
            await player.Until(() => player.IsClosed, "The end of the connection");
        }
    }

    [Fact]
    public async Task A_quick_match_starts_when_enough_have_come_and_a_lone_player_is_told()
    {
        await using var test = await TestServer.Start();
        using var players = await BattleTable.LogIn(test, "Ann", "Ben", "Cid", "Dot", "Eve", "Fay", "Gil");
        // Four of the seven are enough for a game, which starts without any move of the clock.
        foreach (var player in players.Players[..4]) player.QuickMatch();
        foreach (var player in players.Players[..4])
        {
            var game = await player.Expect(BattleMessage.GameStarts);
            Assert.Equal(4, game["list_player_view"]!.AsArray().Count);
            Assert.NotEqual("", (string)game["songData"]!["midFile"]!);
        }

        var (eve, fay, gil) = (players[4], players[5], players[6]);
        eve.QuickMatch();
        await eve.Expect(BattleMessage.Room);
        // Eve waits for 29 + 11 = 40 seconds and Fay joins her in between. The jumps, an hour
        // forward and two hours back, must neither close Eve's room early nor hold up the start.
        test.Clock.Jump(TimeSpan.FromHours(1));
        test.Clock.Now += TimeSpan.FromSeconds(29);
        fay.QuickMatch();
        await fay.Expect(BattleMessage.Room);
        test.Clock.Jump(TimeSpan.FromHours(-2));
        test.Clock.Now += TimeSpan.FromSeconds(11);
        await ScriptedPlayer.Play(eve, fay);

        gil.QuickMatch();
        await gil.Expect(BattleMessage.Room);
        // Gil stays alone, so after 31 seconds his room is closed instead of started.
        test.Clock.Now += TimeSpan.FromSeconds(31);
        Assert.Equal((int)KickReason.RoomClosed, (int)(await gil.Expect(BattleMessage.Kicked))["reason"]!);
    }

    [Fact]
    public async Task Somebody_who_comes_and_goes_cannot_hold_up_a_quick_match()
    {
        await using var test = await TestServer.Start();
        using var players = await BattleTable.LogIn(test, "Ann", "Ben", "Restless");
        var (ann, ben, restless) = (players[0], players[1], players[2]);
        ann.QuickMatch();
        ben.QuickMatch();
        await ben.Expect(BattleMessage.Room);
        // Four rounds of 8 seconds make 32. If each arrival or departure began the wait anew, Ann
        // and Ben would not be playing after them.
        for (var i = 0; i < 4; i++)
        {
            restless.QuickMatch();
            await restless.Expect(BattleMessage.Room);
            test.Clock.Now += TimeSpan.FromSeconds(8);
            await restless.LeaveRoom();
        }

        await ScriptedPlayer.Play(ann, ben);

        // Of equal scores the one that was reached first wins, whoever played on for longer.
        ann.Score(50);
        // The score must have reached the server before the clock moves, or it would be counted at
        // a later time.
        await ben.Expect(BattleMessage.Scores);
        test.Clock.Now += TimeSpan.FromSeconds(1);
        ben.Die(50);
        await ben.Expect(BattleMessage.Scores);
        test.Clock.Now += TimeSpan.FromSeconds(1);
        // Ann ends last but had her 50 points two seconds earlier. An order by the time of death
        // or of the last message would put Ben first.
        ann.Die(50);
        Assert.Equal(ann.Sid, (string)(await ben.Expect(BattleMessage.Finished))["list_player_view"]![0]!["sid"]!);
    }

    [Fact]
    public async Task Whoever_does_not_load_or_stops_scoring_is_taken_out()
    {
        await using var test = await TestServer.Start();
        using var table = await BattleTable.Open(test, "Ann", "Ben", "Slow");
        var (ann, ben, slow) = (table[0], table[1], table[2]);
        ann.StartGame();
        await ben.Expect(BattleMessage.GameStarts);
        ann.Send(BattleRequest.Ready);
        ben.Send(BattleRequest.Ready);
        // Both must count as ready before the clock moves, or they would be taken out along with
        // the third.
        await ann.Until(() => ann.Count(BattleMessage.Readiness) == 2, "Both");
        test.Clock.Now += TimeSpan.FromSeconds(36);
        Assert.Equal((int)KickReason.NotReady, (int)(await slow.Expect(BattleMessage.Kicked))["reason"]!);
        await ann.Expect(BattleMessage.AllReady);

        test.Clock.Now += TimeSpan.FromSeconds(20);
        // Ann scores after 20 seconds, Ben not at all. After 20 more he has been silent for 40 and
        // she for only 20, so he alone is taken out, and that ends the game.
        ann.Score(10);
        await ben.Expect(BattleMessage.Scores);
        test.Clock.Now += TimeSpan.FromSeconds(20);
        Assert.Equal((int)KickReason.NoScores, (int)(await ben.Expect(BattleMessage.Kicked))["reason"]!);
        await ann.Expect(BattleMessage.Finished);
    }

    [Fact]
    public async Task The_last_one_who_is_ready_learns_that_nobody_else_is()
    {
        await using var test = await TestServer.Start();
        using var table = await BattleTable.Open(test, "Ann", "Ben");
        table[0].StartGame();
        await table[1].Expect(BattleMessage.GameStarts);
        table[1].Send(BattleRequest.Ready);
        await table[1].Expect(BattleMessage.Readiness);
        // The host was the only one still awaited. Without him there is nobody to play against, so
        // the other gets CannotPlay and not AllReady.
        table[0].Break();
        await table[1].Expect(BattleMessage.CannotPlay);
    }

    [Fact]
    public async Task After_a_game_the_same_players_meet_again_in_their_room()
    {
        await using var test = await TestServer.Start();
        using var table = await BattleTable.Open(test, "Host", "Guest");
        var (host, guest) = (table[0], table[1]);
        host.StartGame();
        await ScriptedPlayer.Play(host, guest);
        host.Die(10);
        guest.Die(20);
        await host.Expect(BattleMessage.Finished);

        // The guest is back before the host has asked for anything, yet the list below still has
        // the host in front.
        Assert.Equal(BattleResult.Ok, await guest.JoinRoom(host.RoomId));
        host.StartGame();
        var room = await host.Ask(BattleRequest.FetchRoom);
        Assert.Equal([host.Sid, guest.Sid], room["list_player_view"]!.AsArray().Select(seat => (string)seat!["sid"]!));
        host.StartGame();
        await ScriptedPlayer.Play(host, guest);
    }

    [Fact]
    public async Task A_room_with_automatic_start_begins_by_itself_once_there_is_company()
    {
        await using var test = await TestServer.Start();
        using var players = await BattleTable.LogIn(test, "Host", "Guest");
        var (host, guest) = (players[0], players[1]);
        await host.CreateRoom();
        Assert.True((bool)(await host.Ask(BattleRequest.AutoStart, true))["auto_mode"]!);
        test.Clock.Now += TimeSpan.FromSeconds(100);
        await guest.JoinRoom(host.RoomId);
        // Counted from the moment at which the host came into the lobby.
        Assert.Equal(120, (int)(await host.Expect(BattleMessage.Room))["time_to_start"]!);
        // 100 + 20 = 120 seconds since the host began. If the time ran from the guest's arrival,
        // nothing would start yet.
        test.Clock.Now += TimeSpan.FromSeconds(20);
        await ScriptedPlayer.Play(host, guest);
    }
}
