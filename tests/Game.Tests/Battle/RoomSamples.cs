/*
 * Supplies named samples of the battle screens: lobby, room list, popups and chat. Each entry of
 * All pairs a name with an action that brings a GameDriver to the wanted state, and In wraps it so
 * that the screen settles afterwards. Most states come from records put straight into the
 * connection or handed to a screen's own handler; the samples that need a connection ask for one
 * in Prepare. OpenRoom also serves the lobby tests, so a change to its record changes their
 * conditions too.
 */
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

/// <summary>The custom rooms and the lobby, with records in place of a server.</summary>
internal sealed class RoomSamples : ISamples
{
    /// <summary>
    /// Handed to each sample as MayCut. A new element whose text is allowed to be cut has to be
    /// named here.
    /// </summary>
    private static readonly string[] Names = ["Name", "RoomListItem", "title", "artist", "who", "Title"];

    public Sample[] All =>
    [
        In("lobby", game => OpenRoom(game, "me", 4)),
        In("lobby-alone", game => OpenRoom(game, "me", 1)),
        In("lobby-guest", game => OpenRoom(game, "p1", 3)),
        In("lobby-menu", game =>
        {
            OpenRoom(game, "me", 3);
            game.Tap("Seat1");
        }),
        In("lobby-chat", game =>
        {
            OpenRoom(game, "me", 3);
            // Accepting the terms beforehand makes OpenChat lead to the chat and not to the
            // question about its terms.
            Prefs.SetInt("Accept_Terms_Chat", 1);
            Talk("p1", "Hello! Which song shall we play?");
            Talk("me", "The one about the mountain king, because it is so fast at the end");
            // Markup typed by a player, to show how the chat displays it.
            Talk("p2", "<b>OK</b>");
            // Icon messages are icon names that each end in a semicolon; this one has two icons,
            // the next has four.
            Talk("me", "e1;e11;");
            Talk("p1", "e3;e1;e10;e12;");
            game.Tap("OpenChat");
        }),
        In("lobby-bubbles", game =>
        {
            OpenRoom(game, "me", 4);
            Talk("me", "Hi");
            Talk("p1", "Let’s play something slow first, my hands are still cold");
            Talk("p3", "Ready!");
            Talk("p2", "e3;e1;");
            // The chat stays closed here, and the short run lets the bubbles appear on the cards.
            game.Run(0.5);
        }),
        In("lobby-searching", game =>
        {
            game.OpenScene(Scenes.Lobby);
            // Waiting for a fixed clock value gives the same picture each time.
            game.Until(() => GameDriver.TextOf("Clock") == "00:02");
        }) with { Prepare = _ => LocalServices.Connect() },
        In("rooms", game => ShowList(game, 7)) with { Prepare = _ => LocalServices.Connect() },
        In("rooms-none", game => ShowList(game, 0)) with { Prepare = _ => LocalServices.Connect() },
        In("rooms-offline", game => game.OpenScene(Scenes.RoomPlayer)),
        In("create", game => game.Open(Scenes.JoinAndCreateRoomPopUp, new RequestJoinAndCreate((_, _) => { }))),
        In("create-member", game =>
        {
            // Has to be set before the popup opens, which then shows itself as it does to a
            // member.
            GMTool.isCheatVip = true;
            game.Open(Scenes.JoinAndCreateRoomPopUp, new RequestJoinAndCreate((_, _) => { }));
        }),
        In("join",
            game => game.Open(Scenes.JoinAndCreateRoomPopUp, new RequestJoinAndCreate(JoinAndCreateController.TYPE.JOIN, (_, _) => { }))),
        In("password",
            game => game.Open(Scenes.JoinAndCreateRoomPopUp,
                new RequestJoinAndCreate(JoinAndCreateController.TYPE.INPUT_PASS, (_, _) => { }))),
        In("message", game => game.Open(Scenes.MessageOnlinePopup, Localization.Get("432"))),
        In("player", game => game.Open(Scenes.ProfileOnlinePopup, Player(1))),
        In("songs", game => game.Open(Scenes.OnlineSelectSongPopup)),
        In("terms", game => ViewFramework.OpenPopup(nameof(AcceptTermsChatPopUp), new AcceptTermsChatPopupData
        {
            title = Localization.Get("1076"),
            content = Localization.Get("1077"),
        })),
        In("icon-chat", _ => GMRow.All().OfType<GMCall>().First(row => row.Label == "Chat of icons").Run()),
        In("ban", game => ViewFramework.OpenPopup(nameof(WarningChatFeaturePopup), 3725)),
    ];

    /// <summary>
    /// Settling after the action lets animations and layout finish before the sample counts as
    /// shown.
    /// </summary>
    private static Sample In(string name, Action<GameDriver> show) => new("Battle/" + name, game =>
    {
        show(game);
        game.Settle();
    })
    { MayCut = Names };

    private static void ShowList(GameDriver game, int rooms)
    {
        game.OpenScene(Scenes.RoomPlayer);
        // The screen has to be ready before the list is handed over. The records go to the handler
        // of the server's list directly, so zero rooms give the empty list.
        game.Until(() => GameDriver.CanReach("Refresh"));
        GameDriver.Find<RoomListController>().EventRoomList(
            new ListServerRoom { room_list = [.. Enumerable.Range(0, rooms).Select(Listed)] });
    }

    /// <summary>
    /// Calls the lobby's chat handler as if the server had sent the message; sid decides whose card
    /// or side it belongs to.
    /// </summary>
    private static void Talk(string sid, string text) => GameDriver.Find<LobbySceneHandler>().OnRoomChat(sid, text);

    /// <summary>
    /// The room's owner is fixed as "me", so passing "me" as own shows the host's view and "p1" a
    /// guest's. Members may be 1 to 4: only four switch on the automatic start with its 60 seconds,
    /// and one alone has no song yet. The connection gets its sid and room before the scene opens,
    /// because the lobby is built from them.
    /// </summary>
    internal static void OpenRoom(GameDriver game, string own, int members)
    {
        var connection = SocketIOManager.Instance!;
        connection.sid = own;
        connection.Room = new RoomServerData
        {
            unique_id = "4711",
            room_name = "Star Stage",
            max_player = 4,
            member_count = members,
            owner = "me",
            auto_mode = members == 4,
            time_to_start = 60,
            status = (int)ROOM_STATUS.OPEN,
            room_type = (int)ROOM_TYPE.NORMAL,
            list_player_view = [.. Enumerable.Range(0, members).Select(Player)],
            songData = members > 1 ? RoomSongs.ToRecord(GameDriver.Song(109)) : null,
        };
        game.OpenScene(Scenes.Lobby, ROOM_TYPE.NORMAL);
    }

    /// <summary>
    /// Valid for index 0 to 3, as there are four names. The values cover awkward cases: a
    /// default-like name, another script, and markup in a name. The last player has no country,
    /// which also keeps the index inside the list of three; index 1 is the VIP, with 12 wins, elo
    /// 1240 and battle rank 143.
    /// </summary>
    private static ServerPlayerView Player(int index) => new()
    {
        sid = index == 0 ? "me" : $"p{index}",
        user_id = "UserId_" + index,
        user_name = ((string[])["Ada", "UserId_1740982216", "Мария Ивановна", "<b>Max</b>"])[index],
        win = 12 * index,
        lose = 5,
        elo = 1200 + 40 * index,
        crown = 17,
        level = 8,
        battleRank = 3 + 140 * index,
        is_vip = index == 1,
        country = index == 3 ? "" : ((string[])["de", "us", "jp"])[index],
    };

    /// <summary>
    /// Seven rooms cover the kinds of row: index 3 is full with 1 + 3 = 4 members, index 5 is
    /// running, 1 and 4 have a password, and 2 has a long name.
    /// </summary>
    private static RoomServerData Listed(int index) => new()
    {
        unique_id = $"{4711 + index}",
        room_name = index == 2 ? "The Quickest Fingers in Town and Friends" : "Star Stage",
        max_player = 4,
        member_count = 1 + index % 4,
        status = (int)(index == 5 ? ROOM_STATUS.RUNNING : ROOM_STATUS.OPEN),
        password = index % 3 == 1 ? RoomServerData.HavePass : "",
    };
}
