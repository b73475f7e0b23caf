/*
 * Checks that the room screens stay usable when answers fail to come, the server is absent or
 * stops, a login is refused, or players come and go. Most tests run the game against a local
 * server with scripted players; one works on a plain record, and the maintenance test starts a
 * server of its own. Failures are brought about by switching off the connection's processing,
 * setting a fault, or stopping the server. Nearly all of them follow one path: cause the failure,
 * dismiss the expected message, and wait for the screen it leads to.
 */
using System.Net;
using Starlume.Engine;
using Starlume.Services;
using Starlume.Services.Tests;

namespace Starlume.Game.Tests.Battle;

/// <summary>The room screens while the server is silent, gone or being maintained, and while people come and go.</summary>
public sealed class RoomTroubleTests
{
    private static SocketIOManager Connection => SocketIOManager.Instance!;

    /// <summary>
    /// 0 stands for no room or no list, which lets the tests wait for a departure as well as an
    /// arrival.
    /// </summary>
    private static int Members => Connection.Room?.list_player_view?.Count ?? 0;

    [Fact]
    public void A_silent_server_leaves_the_controls_to_the_player()
    {
        using var game = LocalServices.StartGame();
        using var ben = BattlePartners.Invite("Ben");
        ben.CreateRoom().Now();
        OpenRooms(game);
        // Whatever the server sends is left lying.
        Connection.Enabled = false;
        game.Tap("Refresh");
        Dismiss(game, "438");
        // The overdue answer must not cost the player the rows already shown.
        Assert.True(GameDriver.CanReach("RoomListItem"));
        game.Tap("CreateRoom");
        game.Tap("Go");
        Dismiss(game, "438");

        Connection.Enabled = true;
        // What was left lying is taken in now, and joining has to work all the same.
        game.Tap(RoomTests.RowOf(ben));
        game.WaitFor(Scenes.Lobby);
        Connection.Enabled = false;
        game.Press(Keys.Back);
        // Even an unanswered request to leave ends in leaving, but by way of home and not the
        // list.
        Dismiss(game, "868");
        game.WaitFor(Scenes.MergeSceneUI_3);
    }

    [Theory]
    [InlineData(Scenes.RoomPlayer)]
    [InlineData(Scenes.Lobby)]
    public void A_server_that_is_not_there_leads_home(Scenes screen)
    {
        using var game = LocalServices.StartGame();
        // Limits the fault to the path of the socket, so other services answer as usual.
        LocalServices.FaultPath = "/socket.io";
        LocalServices.Fault = ServiceFault.Slow;
        game.OpenScene(screen);
        Assert.False(GameDriver.CanReach("OpenChat"));
        // The connection is still being made at this point, and Back has to work without waiting
        // for it.
        game.Press(Keys.Back);
        game.WaitFor(Scenes.MergeSceneUI_3);

        // Now the connection fails outright instead of hanging, so a message comes before the way
        // home.
        LocalServices.Fault = ServiceFault.Stopped;
        game.OpenScene(screen);
        Dismiss(game, "312");
        game.WaitFor(Scenes.MergeSceneUI_3);
    }

    /// <summary>The message that leads home is the last one, even if an answer is still awaited.</summary>
    [Theory]
    [InlineData(Scenes.RoomPlayer)]
    [InlineData(Scenes.Lobby)]
    public void Maintenance_leads_home(Scenes screen)
    {
        var data = Directory.CreateTempSubdirectory("starlume-rooms-");
        // A server of its own, because this test stops it and the shared one has to go on for
        // others. Its data lies in a temporary folder.
        var server = Task.Run(() => Server.Start(new ServerOptions(data.FullName, Files.ContentFolder) { PassphraseRounds = 10 })).Now();
        using (var game = LocalServices.StartGame(prepare: _ => ServiceLink.Connect(Task.FromResult<EndPoint>(server.EndPoint))))
        {
            if (screen == Scenes.Lobby)
            {
                game.OpenScene(screen);
                game.Host.UntilReal(() => Members == 1);
            }
            else
            {
                OpenRooms(game);
                var rooms = GameDriver.Find<MultiPlayerJoinRoomHandler>();
                rooms.OnJoinCustomRoom("7", "", fromPopUpJoin: true);
                // The second request goes out before the first is answered. Both name a room that
                // doesn't exist; afterwards one message is dismissed and the loading sign has to
                // be gone.
                rooms.OnJoinCustomRoom("7", "", fromPopUpJoin: true);
                Dismiss(game, "437");
                Assert.False(rooms.loading.Active);
            }

            Task.Run(async () => await server.DisposeAsync()).Wait();
            game.Host.UntilReal(() => Connection.client == null);
            // Runs past the time limit for answers, so a message about a late answer would have
            // had its chance. The one on top must still be that of the maintenance.
            game.Run(MultiPlayerJoinRoomHandler.AnswerSeconds + 1);
            Dismiss(game, "193");
            game.WaitFor(Scenes.MergeSceneUI_3);
        }

        // Possible only now, as the server that used the folder has stopped.
        data.Delete(recursive: true);
    }

    [Fact]
    public void The_room_of_a_host_who_leaves_goes_to_its_guest()
    {
        using var game = LocalServices.StartGame();
        using var ben = BattlePartners.Invite("Ben");
        ben.CreateRoom().Now();
        OpenRooms(game);
        game.Tap(RoomTests.RowOf(ben));
        game.WaitFor(Scenes.Lobby);
        // A guest has no start button; after the host has left, the same player gets it.
        Assert.False(GameDriver.CanReach("StartOnline"));
        ben.LeaveRoom().Now();
        game.Host.UntilReal(() => Members == 1);
        // The former host returns as a guest. The room keeps its number, and the host's sign stays
        // with the player on the first seat.
        ben.JoinRoom(Connection.Room!.unique_id).Now();
        game.Host.UntilReal(() => Members == 2);
        Assert.True(GameDriver.Find("Seat0/Host").Active);
        game.Run(1.1);
        game.Tap("StartOnline");
        ben.Expect(BattleMessage.GameStarts).Now();
    }

    [Fact]
    public void A_members_card_shows_the_true_host_and_holds_long_messages()
    {
        using var game = new GameDriver();
        Connection.sid = "me";
        // The owner is deliberately missing from the list of players, so the only card belongs to
        // somebody who is not the host.
        var room = Connection.Room =
            new RoomServerData { room_type = (int)ROOM_TYPE.NORMAL, owner = "ben", list_player_view = [new() { sid = "me" }] };
        game.OpenScene(Scenes.Lobby, ROOM_TYPE.NORMAL);
        var lobby = GameDriver.Find<LobbySceneHandler>();
        var card = lobby.listItemView[0];
        // Ben is still at the result of the last game.
        Assert.False(card.hostObj.Active);
        room.owner = "me";
        // Handing over the same record again makes the card follow the new owner.
        lobby.OnRoomInfoStatus(room);
        Assert.True(card.hostObj.Active);
        // A text of 120 wide characters without a space has to wrap: the bubble grows to at least
        // 100 in height but not beyond its card.
        lobby.OnRoomChat("me", new string('長', 120));
        Assert.InRange(card.itemChat.bg.Rect!.Height, 100, card.Node.Rect!.Height);
    }

    [Fact]
    public void A_room_is_created_talked_in_and_started_by_keyboard()
    {
        using var game = LocalServices.StartGame();
        // With the terms accepted, Return on the chat button leads straight to the text field.
        Prefs.SetInt("Accept_Terms_Chat", 1);
        OpenRooms(game);
        // The field for a room's number has the keyboard at once.
        game.Tap("JoinRoom");
        Assert.True(GameDriver.Find("RoomNumber").Need<UiInput>().IsFocused);
        Press(Keys.Back);
        while (UiFocus.Current?.Name != "CreateRoom") Press("Tab");
        // The first Return opens the popup and the second confirms it, so the confirming button
        // must have the focus from the start.
        Press("Return", "Return");
        game.WaitFor(Scenes.Lobby);
        using var ben = BattlePartners.Invite("Ben");
        ben.JoinRoom(Connection.Room!.unique_id).Now();
        game.Host.UntilReal(() => Members == 2);
        game.Run(1.1);

        while (UiFocus.Current?.Name != "OpenChat") Press("Tab");
        Press("Return");
        for (var line = 1; line <= 2; line++)
        {
            // Looked up anew for each line. The focus has to be back in the field after sending,
            // or the second line could not be typed without the mouse.
            var field = GameDriver.Find("ChatText").Need<UiInput>();
            Assert.True(field.IsFocused);
            field.Text = $"Line {line}";
            Press("Return");
            // Long enough for the next line not to be refused as too hasty.
            game.Run(1.1);
            game.Host.UntilReal(() => ben.Count(BattleMessage.Chat) == line);
        }

        Press(Keys.Back);
        while (UiFocus.Current?.Name != "StartOnline") Press("Tab");
        Press("Return");
        ben.Expect(BattleMessage.GameStarts).Now();

        void Press(params string[] keys)
        {
            foreach (var key in keys)
            {
                // Settling after each key lets a popup open or the focus move before the next key
                // is pressed.
                game.Press(key);
                game.Settle();
            }
        }
    }

    [Fact]
    public void A_quick_match_after_the_rooms_needs_a_new_login_and_another_one_does_not()
    {
        using var game = LocalServices.StartGame();
        OpenRooms(game);
        var sid = Connection.sid;
        game.OpenScene(Scenes.Lobby);
        game.Host.UntilReal(() => Members == 1);
        // A different sid shows that the quick match made a new connection after the rooms.
        Assert.NotEqual(sid, Connection.sid);
        sid = Connection.sid;
        // Counted only in the game's own record, which makes it a marker: a new login would
        // replace the record.
        PlayerDataService.Instance.AddWinLoseOnlineResult(true);
        // As by a link: nobody is matched with a player who has gone.
        game.OpenScene(Scenes.Empty);
        // Leaving by a change of scene, without Back, has to take the player out of the room as
        // well.
        game.Host.UntilReal(() => Members == 0);
        game.OpenScene(Scenes.Lobby);
        game.Host.UntilReal(() => Members == 1);
        // The same sid and the win still in place show that the second quick match kept its login.
        Assert.Equal((sid, 1), (Connection.sid, PlayerDataService.Instance.CurrentBattleUser!.win));
    }

    [Fact]
    public void A_refused_login_says_so_and_leads_home()
    {
        using var game = LocalServices.StartGame();
        // Ties the account to another player first, so that the game can't log in with it later.
        using var owner = ScriptedPlayer.LogIn(LocalServices.Server.EndPoint, "Ben", "account-of-ben").Now();
        // Whose sign-in has ended plays on as a guest.
        PlayerDataService.Instance.GetPlayerData().facebook_id = "account-of-ben";
        OpenRooms(game);
        game.Press(Keys.Back);
        game.WaitFor(Scenes.MergeSceneUI_3);
        // Cleared for the sign-in and set again after it: now the player is signed in while the
        // profile names the other's account, and the login is refused.
        PlayerDataService.Instance.GetPlayerData().facebook_id = "";
        TestAccounts.SignIn(game);
        PlayerDataService.Instance.GetPlayerData().facebook_id = "account-of-ben";
        game.OpenScene(Scenes.Lobby);
        Dismiss(game, "884");
        game.WaitFor(Scenes.MergeSceneUI_3);
        // Nothing may be left over from the refusal, neither a connection nor a message.
        Assert.False(Connection.IsConnected() || Overlays.Any);
    }

    private static void OpenRooms(GameDriver game)
    {
        game.OpenScene(Scenes.RoomPlayer);
        game.Until(() => GameDriver.CanReach("CreateRoom") && GameDriver.CanReach("Refresh"));
    }

    private static void Dismiss(GameDriver game, string key)
    {
        // Allows up to 15 for the message, since some of them come only when an answer is overdue.
        game.Until(() => Overlays.Any, 15);
        game.Settle();
        Assert.Equal(Localization.Get(key), GameDriver.TextOf("MessageInviteFriends/Text"));
        game.Press(Keys.Back);
        // Lets the message close completely, so that the next wait for an overlay can't find the
        // old one.
        game.Settle();
    }
}
