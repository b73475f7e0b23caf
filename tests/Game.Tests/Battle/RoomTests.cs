/*
 * Plays through rooms, quick matches and chat with the real game on one side and scripted players
 * on the other, both connected to a local server. The test's own thread drives the game by taps,
 * while Do waits for a scripted player's task, during which the test advances no frames. What the
 * server sends reaches the game later, so the tests poll with UntilReal or Until before they check
 * anything. A typical test starts the game, opens the list of rooms, enters a lobby and then
 * compares what the game shows with what the scripted player received.
 */
using System.Text.Json.Nodes;
using Starlume.Engine;
using Starlume.Services;
using Starlume.Services.Tests;

namespace Starlume.Game.Tests.Battle;

/// <summary>The real game and scripted players in the rooms of the real server.</summary>
public sealed class RoomTests
{
    /// <summary>
    /// Only for use once a room has been entered; before that there is no record to read.
    /// </summary>
    private static RoomServerData Room => SocketIOManager.Instance!.Room!;

    /// <summary>
    /// Gives 0 while there is no room or no list of players, so it can be polled before, during and
    /// after a stay in a room.
    /// </summary>
    private static int Members => SocketIOManager.Instance!.Room?.list_player_view?.Count ?? 0;

    [Fact]
    public void A_host_creates_a_room_with_a_password_and_runs_it()
    {
        // Membership leaves the password field usable at once; others would have to unlock it
        // first.
        using var game = Start(isMember: true);
        OpenRooms(game);
        game.Tap("CreateRoom");
        game.Type("Password", "moon");
        game.Tap("Go");
        game.WaitFor(Scenes.Lobby);
        using var guest = BattlePartners.Invite("Ben");
        Assert.Equal(BattleResult.WrongPassword, Do(() => guest.JoinRoom(Room.unique_id, "sun")));
        Assert.Equal(BattleResult.Ok, Do(() => guest.JoinRoom(Room.unique_id, "moon")));
        // The guest's join is complete on the server before the host's game hears of it, hence the
        // wait for the name on the card.
        game.Host.UntilReal(() => GameDriver.TextOf("Seat1/Name") == "Ben");

        // The song's name comes back from the server, to all.
        game.Tap("ChangeSong");
        game.Type("input", "canon");
        game.Tap("Select");
        Do(() => guest.Expect(BattleMessage.Song));
        game.Host.UntilReal(() => GameDriver.TextOf("RoomSong/title") == "Canon in D");

        // Muted players are heard by nobody here; the card remembers the report.
        Say(game, guest, "Hello", isShown: true);
        Menu(game, "Report");
        game.Press(Keys.Back);
        Say(game, guest, "Can you hear me?", isShown: false);
        Assert.True(GameDriver.Find("Seat1/Muted").Active);
        game.Tap("Seat1");
        Assert.False(GameDriver.CanReach("Seat1/Report"));
        // Mute works as a switch: the report has already muted the guest, so this tap lets the
        // guest be heard again.
        game.Tap("Seat1/Mute");
        Say(game, guest, "And now?", isShown: true);

        // Whoever comes brings the cards up to date, and with them the menu.
        using (var other = BattlePartners.Invite("Cem"))
        {
            Do(() => other.JoinRoom(Room.unique_id, "moon"));
            game.Host.UntilReal(() => Members == 3);
            game.Tap("Seat1");
            Assert.True(GameDriver.CanReach("Seat1/Report"));
            game.Press(Keys.Back);
        }

        // The end of the block has disconnected the third player, which brings the count back from
        // 3 to 2.
        game.Host.UntilReal(() => Members == 2);
        Menu(game, "Kick");
        Do(() => guest.Expect(BattleMessage.Kicked));
        game.Host.UntilReal(() => Members == 1);
        // A host alone can't start.
        Assert.False(GameDriver.Find("StartOnline").Need<UiButton>().Interactable);

        Do(() => guest.JoinRoom(Room.unique_id, "moon"));
        game.Host.UntilReal(() => Members == 2);
        // The button is usable only some time after the guest's arrival, so the count of members
        // isn't enough to wait for.
        game.Host.UntilReal(() => GameDriver.Find("StartOnline").Need<UiButton>().Interactable);
        game.Tap("StartOnline");
        // Too late to change the song. A quick server has already taken the room away.
        if (GameDriver.CanReach("ChangeSong")) game.Tap("ChangeSong");
        Do(() => guest.Expect(BattleMessage.GameStarts));
        game.Host.UntilReal(() => GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE);
        // Whether or not the late tap was possible, the game starts with the song chosen before.
        Assert.Equal("Canon in D", GlobalService.Instance.CurrentSongPlay!.songName);
    }

    [Fact]
    public void A_guest_joins_from_the_list_and_by_number()
    {
        using var game = Start();
        using var host = BattlePartners.Invite("Ann");
        // Both rooms exist before the list is opened, so its first content already has the two
        // rows. Only this one has a password.
        Do(() => host.CreateRoom("moon"));
        using var other = BattlePartners.Invite("Cem");
        Do(() => other.CreateRoom());
        OpenRooms(game);

        game.Tap(RowOf(host));
        game.Type("Password", "sun");
        game.Tap("Go");
        // A wrong password leaves the player at the list, where the same row can be tried again.
        Dismiss(game, "819");
        game.Tap(RowOf(host));
        game.Type("Password", "moon");
        game.Tap("Go");
        game.WaitFor(Scenes.Lobby);
        Assert.Equal(host.RoomId, GameDriver.TextOf("RoomNumber"));

        // A preview does not outlast its song's stay in the room.
        Choose(host, 101);
        game.Tap("RoomSong/Play");
        Assert.True(PlaySongPreviewManager.Instance.IsSongPlaying(101, ""));
        // Choose returns only when the game shows song 102, so the preview of 101 must have ended
        // by the next line.
        Choose(host, 102);
        Assert.False(PlaySongPreviewManager.Instance.IsSongPlaying(101, ""));

        // Only the host can choose the song, and leaving leads back to the list.
        game.Tap("ChangeSong");
        Dismiss(game, "506");
        game.Press(Keys.Back);
        game.WaitFor(Scenes.RoomPlayer);
        // The list's own buttons have to be reachable again before the next tap.
        game.Until(() => GameDriver.CanReach("JoinRoom"));

        game.Tap("JoinRoom");
        // It offers the number of the last room.
        game.Type("RoomNumber", "7");
        game.Tap("Go");
        Dismiss(game, "437");
        game.Tap("JoinRoom");
        // Emptied first, so that only the other host's number is in the field and not the one it
        // offers.
        GameDriver.Find("RoomNumber").Need<UiInput>().Text = "";
        game.Type("RoomNumber", other.RoomId);
        game.Tap("Go");
        game.WaitFor(Scenes.Lobby);
        // The game's sid is read at this moment, because it identifies the player in the current
        // connection. Being removed leads back to the list, not home.
        other.Send(BattleRequest.KickOut, SocketIOManager.Instance!.sid);
        Dismiss(game, "869");
        game.WaitFor(Scenes.RoomPlayer);

        // Waits until the song has come back through the server to the lobby, so that callers can
        // check its effects straight away.
        void Choose(ScriptedPlayer host, int id)
        {
            host.Send(BattleRequest.ChooseSong, new JsonObject { ["songId"] = id });
            game.Host.UntilReal(() => GameDriver.Find<SongItemChoose>().songModel?.id == id);
        }
    }

    [Fact]
    public void Full_and_running_rooms_say_so()
    {
        using var game = Start();
        using var host = BattlePartners.Invite("Ann");
        Do(() => host.CreateRoom());
        // The host and three guests fill the room. ToArray matters: a lazy sequence would invite
        // new players each time it is gone through.
        var guests = Enumerable.Range(0, 3).Select(index => BattlePartners.Invite($"Guest {index}")).ToArray();
        foreach (var guest in guests) Do(() => guest.JoinRoom(host.RoomId));
        OpenRooms(game);
        game.Tap(RowOf(host));
        Assert.Equal(Localization.Get("432"), GameDriver.TextOf("MessageOnlinePopup/Text"));
        game.Press(Keys.Back);
        host.StartGame();
        // Once a guest has been told of the start, the server knows the room as running, and a
        // refreshed list can say so.
        Do(() => guests[0].Expect(BattleMessage.GameStarts));
        game.Tap("Refresh");
        game.Until(() => GameDriver.CanReach("RoomListItem"));
        game.Tap(RowOf(host));
        Assert.Equal(Localization.Get("433"), GameDriver.TextOf("MessageOnlinePopup/Text"));
        // The guests are in an array that no using statement covers, so they are disconnected by
        // hand.
        foreach (var guest in guests) guest.Dispose();
    }

    [Fact]
    public void A_quick_match_finds_somebody_or_says_how_to_play_with_a_friend()
    {
        using var game = Start();
        game.OpenScene(Scenes.Lobby);
        // The clock shows that the search is under way before the second player asks for a match.
        game.Until(() => GameDriver.TextOf("Clock") == "00:02");
        using (var other = BattlePartners.Invite("Ben"))
        {
            other.QuickMatch();
            game.Host.UntilReal(() => Members == 2);
            Do(() => other.Expect(BattleMessage.GameStarts));
            game.Host.UntilReal(() => GlobalService.Instance.PlayMode == GAME_PLAY_MODE.ONLINE);
            // The room of a quick match is not remembered as a recent one, so its number is not
            // offered for joining later.
            Assert.Equal("", PlayerDataService.Instance.RecentRoomNum);
        }

        game.Restart();
        LocalServices.Connect();
        game.OpenScene(Scenes.Lobby);
        game.Host.UntilReal(() => Members == 1);
        // Moves the server's clock on by 31 seconds in place of a real wait; with nobody else
        // searching, the search then ends with a message.
        BattlePartners.SkipServerTime(31);
        game.Host.UntilReal(() => Overlays.Any);
        Dismiss(game, "battle.nobody_found");
        game.WaitFor(Scenes.MergeSceneUI_3);
    }

    /// <summary>Whatever the server does, one message tells of it, and its button leads to a screen that works.</summary>
    [Theory]
    [InlineData(Scenes.RoomPlayer)]
    [InlineData(Scenes.Lobby)]
    public void A_server_that_goes_away_leaves_nobody_behind(Scenes screen)
    {
        // In the lobby case the song popup is left open on purpose: the final check that no
        // overlay remains covers it as well as the message.
        using var game = Start();
        OpenRooms(game);
        if (screen == Scenes.Lobby)
        {
            CreateRoom(game);
            game.Tap("ChangeSong");
        }

        // The server ends a connection when its device makes another one.
        var token = Encryption.Decrypt(Prefs.GetString("device_token_home"), GameConsts.SecretKey);
        using var again = Do(() => ScriptedPlayer.LogIn(LocalServices.Server.EndPoint, token: token));
        // The loss has to be noticed by the game first; only then is its message due.
        game.Host.UntilReal(() => SocketIOManager.Instance!.client == null);
        Dismiss(game, "312");
        game.WaitFor(Scenes.MergeSceneUI_3);
        Assert.False(Overlays.Any);
    }

    [Fact]
    public void The_chat_asks_for_its_terms_once_and_refuses_haste_and_the_banned()
    {
        using var game = Start();
        OpenRooms(game);
        CreateRoom(game);
        using var guest = BattlePartners.Invite("Ben");
        Do(() => guest.JoinRoom(Room.unique_id));
        game.Tap("OpenChat");
        // Accepting without having agreed does nothing, so the button is still there on the next
        // line. Agree has to come first.
        game.Tap("Accept");
        Assert.True(GameDriver.CanReach("Accept"));
        game.Tap("Agree");
        game.Tap("Accept");
        Send(game, "one");
        Do(() => guest.Expect(BattleMessage.Chat));
        // Sent right after the first message, this one is refused with a notice. The wait of 1.1
        // seconds below is long enough for the next to pass.
        game.Tap("SendChat");
        Assert.Equal(Localization.Get("1080"), GameDriver.TextOf("MessagePopup/Title"));
        game.Press(Keys.Back);
        game.Run(1.1);
        Send(game, "two");
        // Two messages, "one" and "two", show that the refused attempt never reached the guest.
        game.Host.UntilReal(() => guest.Count(BattleMessage.Chat) == 2);

        game.Press(Keys.Back);
        GMRow.All().OfType<GMCall>().First(row => row.Label == "Chat of icons").Run();
        game.Settle();
        // The choice holds four icons: e3, e1, e2 and e5 fill it and e4 finds no place. Taking e2
        // out again leaves e3, e1 and e5 in the order of their choice.
        foreach (var icon in (string[])["e3", "e1", "e2", "e5", "e4"]) game.Tap("Icons/" + icon);
        game.Tap("Picked/e2");
        game.Tap("IconChat/Send");
        game.Host.UntilReal(() => guest.Count(BattleMessage.Chat) == 3);
        Assert.Equal("e3;e1;e5;", (string)guest.Last(BattleMessage.Chat)["content"]!);

        game.Press(Keys.Back);
        // The ban lasts 30 seconds from the login time set on the next line. After 10.5 seconds
        // 19.5 are left, shown rounded up as 20; another 20 seconds bring the total to 30.5, and
        // the chat opens again.
        PlayerDataService.Instance.CurrentBattleUser!.banTime = 30;
        PlayerDataService.Instance.timeSinceLoginBM = (float)Clock.RealTime;
        game.Run(10.5);
        game.Tap("OpenChat");
        Assert.Equal("00:00:20", GameDriver.TextOf("Time"));
        game.Press(Keys.Back);
        game.Run(20);
        game.Tap("OpenChat");
        Assert.True(GameDriver.CanReach("ChatText"));
    }

    [Fact]
    public void Others_than_members_set_a_few_passwords_a_day_for_a_video_each()
    {
        using var game = new GameDriver();
        // Runs once more than the daily number allows. Each earlier pass finds the field locked,
        // unlocks it and uses it once; the last finds no video on offer.
        for (var i = 0; i <= BattleOffer.PasswordsPerDay; i++)
        {
            game.Open(Scenes.JoinAndCreateRoomPopUp, new RequestJoinAndCreate((_, _) => { }));
            var popup = GameDriver.Find<JoinAndCreateController>();
            Assert.False(popup.inputPassword.IsUsable);
            Assert.Equal(i < BattleOffer.PasswordsPerDay, popup.rwAdsImg.Active);
            if (i < BattleOffer.PasswordsPerDay)
            {
                // Stands for a video watched to its end: the popup listens for this message and
                // unlocks the field.
                MessageBus.Annouce(new Message(MessageBusType.RoomPasswordDay));
                game.Settle();
                game.Type("Password", "moon");
                Assert.Equal("moon", popup.inputPassword.Text);
                game.Press(Keys.Back);
                continue;
            }

            // With the day's passwords used up, the gate leads to one of the two subscription
            // popups.
            game.Tap("PasswordGate");
            Assert.Contains(ViewFramework.CurrentScreen, (string[])["KidModeSubscriptionPopup", "VipSubPopup5"]);
        }
    }

    [Theory]
    [InlineData(JoinAndCreateController.TYPE.JOIN)]
    [InlineData(JoinAndCreateController.TYPE.INPUT_PASS)]
    public void Who_joins_a_room_is_offered_private_ones_too(JoinAndCreateController.TYPE type)
    {
        using var game = new GameDriver();
        game.Open(Scenes.JoinAndCreateRoomPopUp, new RequestJoinAndCreate(type, (_, _) => { }));
        Assert.True(GameDriver.CanReach("Members"));
        Assert.False(GameDriver.CanReach("FreePasswords"));
        GMTool.isCheatVip = true;
        // Membership alone changes nothing in an open popup; the message of a purchase makes it
        // look again, without being reopened.
        MessageBus.Annouce(new Message(MessageBusType.ProductPurchased));
        game.Settle();
        Assert.False(GameDriver.CanReach("Members"));
    }

    /// <summary>
    /// Sets the static flag in both cases, so a value left by an earlier test can't carry over.
    /// </summary>
    private static GameDriver Start(bool isMember = false) => LocalServices.StartGame(prepare: _ => GMTool.isCheatVip = isMember);

    /// <summary>Blocks until a scripted player has done something, on another thread than that of the test.</summary>
    private static T Do<T>(Func<Task<T>> act) => Task.Run(act).Result;

    [Fact]
    public void The_list_of_rooms_keeps_up_by_itself()
    {
        using var game = LocalServices.StartGame();
        OpenRooms(game);
        using var ben = BattlePartners.Invite("Ben");
        // The room is created while the list is already open, and nothing taps Refresh, so the row
        // can appear only if the list asks again by itself.
        ben.CreateRoom().Now();
        game.Until(() => GameDriver.CanReach("RoomListItem"), 12, "The new room");
    }

    private static void OpenRooms(GameDriver game)
    {
        game.OpenScene(Scenes.RoomPlayer);
        // Both buttons have to be reachable, because callers tap either of them next.
        game.Until(() => GameDriver.CanReach("CreateRoom") && GameDriver.CanReach("Refresh"));
    }

    private static void CreateRoom(GameDriver game)
    {
        game.Tap("CreateRoom");
        // Leaves the password empty, which makes a room that anybody can join.
        game.Tap("Go");
        game.WaitFor(Scenes.Lobby);
    }

    /// <summary>
    /// Finds the row by the room's number, since names need not differ. Single throws if the room
    /// is missing or listed twice, so the list has to be loaded before.
    /// </summary>
    internal static Node RowOf(ScriptedPlayer host) =>
        GameDriver.Find<RoomListController>().scrollRoomList.Node.AllInChildren<RoomListItem>().Single(
            row => row.roomID.Text == host.RoomId).Node;

    /// <summary>
    /// Waits for a message, compares its text with the localized one under the key, and closes it
    /// with Back. Waiting for any overlay is enough because the text is checked afterwards.
    /// </summary>
    private static void Dismiss(GameDriver game, string key)
    {
        game.Until(() => Overlays.Any);
        game.Settle();
        Assert.Equal(Localization.Get(key), GameDriver.TextOf("MessageInviteFriends/Text"));
        game.Press(Keys.Back);
    }

    /// <summary>
    /// Opens the menu of the card beside the host's and picks an action; that seat has to be taken.
    /// </summary>
    private static void Menu(GameDriver game, string action)
    {
        game.Tap("Seat1");
        game.Tap("Seat1/" + action);
    }

    private static void Send(GameDriver game, string text)
    {
        game.Type("ChatText", text);
        game.Tap("SendChat");
    }

    /// <summary>
    /// Checks that a line appears in the game's chat, or that it does not. For the second case a
    /// plain wait would prove little, so the method makes certain that the message had its chance
    /// to arrive: the guest's own request is answered after its chat was handled, and then the
    /// game's request is answered too.
    /// </summary>
    private static void Say(GameDriver game, ScriptedPlayer guest, string text, bool isShown)
    {
        guest.Send(BattleRequest.Chat, new JsonObject { ["content"] = text });
        Do(() => guest.Ask(BattleRequest.FetchRoom));
        // What the server sent before its answer has come too.
        var isUpToDate = false;
        GameDriver.Find<LobbySceneHandler>().FetchDataRoom(_ => isUpToDate = true);
        game.Until(() => isUpToDate);
        game.Run(0.1);
        // The chat may be closed, so hidden lines count as well.
        Assert.Equal(isShown,
            GameDriver.Find<ChatCharController>().parent.AllInChildren<ChatContentItem>(includeInactive: true).Any(
                line => line.contentChat[1].Text == text));
    }
}
