/*
 * Tests the client side of the battle connection against running servers: hosting a room, playing
 * in it, and losing the connection. LogIn adds a Listener, connects it and logs it in; from then
 * on the Listener writes each handled callback into Events as text. The tests act through the
 * client or a scripted partner, step the host in real time until the wanted event or answer is
 * there, and then compare the record. Answers to requests come through callbacks, events through
 * the overridden handlers.
 */
using System.Net;
using Starlume.Engine;
using Starlume.Services;
using Starlume.Services.Tests;

namespace Starlume.Game.Tests;

/// <summary>The game's client in battles with scripted players, on the real server.</summary>
public sealed class BattleConnectionTests
{
    [Fact]
    public void A_player_hosts_a_room_and_plays_a_game_in_it()
    {
        using var game = LocalServices.StartGame();
        var me = LogIn(game.Host, MutiplayerMode.CustomMatch);
        Answer(done => me.CreateRoom("Here", "secret", done), ResponseType.Ok);
        Assert.True(me.IsOwner());

        using var ben = BattlePartners.Invite("Ben");
        // The wrong password is tried first, so that the refusal is seen before the same player
        // gets in with the right one.
        Assert.Equal(BattleResult.WrongPassword, ben.JoinRoom(me.Room!.unique_id, "guess").Now());
        Assert.Equal(BattleResult.Ok, ben.JoinRoom(me.Room!.unique_id, "secret").Now());
        // Ben's Ok tells only that the server let him in; the host's record gets its second seat
        // by a message of its own.
        game.Host.UntilReal(() => me.Room is { list_player_view.Count: 2 }, "The guest");

        me.ChooseSong(new DataSongInfor { songId = 103 });
        me.Chat("Hello");
        Assert.Equal("Hello", (string)ben.Expect(BattleMessage.Chat).Now()["content"]!);
        me.Move2GamePlay();
        ben.Expect(BattleMessage.GameStarts).Now();
        // The guest reports ready before the host does, and the start is awaited after both have.
        ben.Send(BattleRequest.Ready);
        game.Host.UntilReal(() => me.Events.Contains("Move"), "The game");
        Assert.Equal(103, me.Room!.songData!.songId);
        me.Ready2Play();
        game.Host.UntilReal(() => me.Events.Contains("Ready"), "The start");

        me.SyncScore(40);
        // The 40 has to be on the server before Ben dies with 20, so that the final order is
        // certain: the host, then Ben.
        ben.Expect(BattleMessage.Scores).Now();
        ben.Die(20);
        game.Host.UntilReal(() => me.Events.Contains("Finish"), "The end");
        Assert.Equal([me.Sid, ben.Sid], me.Room!.list_player_view!.Select(player => player.sid));
        // Distinct keeps the first of each event in order of arrival. Room, Sync and Scores are
        // left out because how often and when they come is not what is checked.
        Assert.Equal(["Song", "Chat Hello", "Move", "Ready", "Finish"],
            me.Events.Distinct().Where(name => name is not ("Room" or "Sync" or "Scores")));

        Answer(me.FetchDataRoom, ResponseType.Ok);
        Answer(me.LeaveRoom, ResponseType.Ok);
        Assert.Null(me.Room);
        game.Host.Expect("Room null");
        // Without a room the request is dropped, so its callback must stay silent; an answer would
        // fail the test.
        me.LeaveRoom(_ => Assert.Fail("There is no room to leave"));

        // Passes a callback that stores the answer and steps the host until it is there. Null
        // stands for "not answered yet", so an answer given at once works as well as a late one.
        void Answer(Action<Action<ResponseType>> ask, ResponseType expected)
        {
            ResponseType? result = null;
            ask(answer => result = answer);
            game.Host.UntilReal(() => result != null, "The answer");
            Assert.Equal(expected, result);
        }
    }

    [Fact]
    public void A_lost_connection_ends_login_and_room_and_a_new_one_begins_afresh()
    {
        using var host = new Headless();
        LocalServices.Connect();
        var me = LogIn(host, MutiplayerMode.QuickMatch);
        me.JoinQuickMatch();
        host.UntilReal(() => me.Room != null, "The room");
        // Nobody else joins, so the jump in the server's time ends the wait, and the room is
        // closed with the player in it.
        BattlePartners.SkipServerTime(31);
        host.UntilReal(() => me.Events.Contains("Kicked RoomClosed"), "The end of the wait for others");
        Assert.Null(me.Room);
        // Joining again without a new login shows that the kick ended the room alone. It also
        // gives the coming loss a room to clear.
        me.JoinQuickMatch();
        host.UntilReal(() => me.Room != null, "The room");

        // The same device logs in elsewhere, so the server drops this connection.
        using var other = Task.Run(() => ScriptedPlayer.LogIn(LocalServices.Server.EndPoint, token: ServiceLinkToken())).Result;
        host.UntilReal(() => me.Events.Contains("Disconnected"), "The loss");
        // The loss has to reset all four together: connection, login, sid and room.
        Assert.Equal((false, false, "", null), (me.IsConnected(), me.isLogin, me.Sid, me.Room));
        // A score sent after the loss must pass without an exception.
        me.SyncScore(1);
        Assert.True(LogIn(host, MutiplayerMode.CustomMatch).isLogin);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_friends_or_a_testers_server_that_goes_away_says_so(bool isTester)
    {
        using var host = new Headless();
        var data = Directory.CreateTempSubdirectory("starlume-friend-");
        // A second server with a data folder of its own, so that it can be stopped while the
        // shared local server goes on.
        var server = Task.Run(() => Server.Start(new ServerOptions(data.FullName, Files.ContentFolder))).Result;
        Device.IsForcedOffline = false;
        var home = Task.FromResult<EndPoint>(LocalServices.Server.EndPoint);
        // A friend's server is given here as the second address. A tester passes null and reaches
        // it through the preference and the mapping below, which have to be set before LogIn
        // connects.
        ServiceLink.Connect(home, isTester ? null : new DnsEndPoint("127.0.0.1", server.EndPoint.Port));
        if (isTester)
        {
            Prefs.SetInt("gm_battle_mode", 1);
            Network.Map(Deployment.SharedHost + ":6968", Task.FromResult<EndPoint>(server.EndPoint),
                ("X-Device-Token", new string('b', 64)));
        }

        var me = LogIn(host, MutiplayerMode.CustomMatch);
        // The server has to be fully stopped before its data folder is deleted, as it may still
        // use files there.
        Task.Run(() => server.DisposeAsync().AsTask()).Wait();
        data.Delete(recursive: true);
        host.UntilReal(() => me.Events.Contains("Disconnected"), "The end");
        // The whole list is compared: the notice comes before the loss, and without a room there
        // are no other events.
        Assert.Equal(["Maintenance", "Disconnected"], me.Events);
        Assert.False(me.IsConnected());
    }

    /// <summary>
    /// The stored token is encrypted; decrypted, it lets a scripted player log in as this same
    /// device.
    /// </summary>
    private static string ServiceLinkToken() => Encryption.Decrypt(Prefs.GetString("device_token_home"), GameConsts.SecretKey);

    /// <summary>
    /// Login is sent only after the connection stands, since Connect does not wait for it. The
    /// Listener comes back logged in, or the test fails here.
    /// </summary>
    private static Listener LogIn(Headless host, MutiplayerMode mode)
    {
        var me = new Node("Battle").Add<Listener>();
        me.Connect(mode);
        host.UntilReal(me.IsConnected, "The connection");
        ResponseType? result = null;
        me.Login(new ServerPlayerView { user_id = "UserId_1", user_name = "Me", version = 1 }, (answer, _) => result = answer);
        host.UntilReal(() => result != null, "The login");
        Assert.Equal(ResponseType.Ok, result);
        return me;
    }

    private sealed class Listener : ClientHandler
    {
        public List<string> Events { get; } = [];

        public override void OnDisconnected() => Events.Add("Disconnected");
        public override void OnPlayerWasKicked(ReasonKickOut reason) => Events.Add($"Kicked {reason}");
        public override void OnServerMaintain() => Events.Add("Maintenance");
        public override void OnRoomInfoStatus(RoomServerData room) => Events.Add("Room");
        public override void OnRoomUpdateSongInfo(DataSongInfor song) => Events.Add("Song");
        public override void OnRoomChat(string sid, string content) => Events.Add("Chat " + content);
        public override void OnRoomMove2GamePlay(RoomServerData room) => Events.Add("Move");
        public override void OnRoomSyncStatus(RoomServerData room) => Events.Add("Sync");
        public override void OnRoomReadyToPlay() => Events.Add("Ready");
        public override void OnRoomSyncBehavior(RoomServerData room) => Events.Add("Scores");
        public override void OnRoomFinish(RoomServerData room) => Events.Add("Finish");
    }
}
