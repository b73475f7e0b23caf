/*
 * Opens the battle scene around a room record made by hand and calls the room handlers of
 * OnlineHandleManager in place of the server. The constructor installs the record, chooses the
 * song and waits for the board; Start then begins play, Tell and Lose carry it on, and Finish ends
 * it. All of them work on the one Room, and Tell and Finish put its seats in order before they
 * hand it on.
 */
using Mutiplayer;
using Starlume.Engine;

namespace Starlume.Game.Tests.Battle;

/// <summary>The screen of a battle without a server: a test says what the server would.</summary>
internal sealed class BattleStage
{
    /// <summary>
    /// This is the player's sid, by which seats are found; the name on the screen is "Ada".
    /// </summary>
    public const string Me = "me";

    /// <param name="players">Name and score by their places; "Me" is the player.</param>
    public BattleStage(GameDriver game, ROOM_TYPE type = ROOM_TYPE.RANK, params (string Name, int Score)[] players)
    {
        Game = game;
        // Without players there are four seats at 0, with the player second, so that Mira in the
        // first seat owns the room.
        if (players.Length == 0) players = [("Mira", 0), (Me, 0), ("Jonas", 0), ("Bartholomew Lightfinger", 0)];
        Room =
            new RoomServerData
            {
                unique_id = "12345",
                room_type = (int)type,
                owner = players[0].Name,
                list_player_view = [.. players.Select(Player)],
            };
        var manager = SocketIOManager.Instance!;
        (manager.Room, manager.sid) = (Room, Me);
        Room.songData = RoomSongs.ToRecord(GameDriver.Song(101));
        var song = RoomSongs.ToSong(Room.songData);
        GlobalService.Instance.SetSongToPlay(song, song.ActionPhase, GAME_PLAY_MODE.ONLINE, "");
        SceneManager.Instance.OpenScene(Scenes.GamePlayOnline);
        game.Until(() => SceneTree.Find<GamePlayOnlineCtrl>() is { canvasGroup.Node.Active: false }, 60, "The battle's board");
    }

    public GameDriver Game { get; }
    public RoomServerData Room { get; }
    /// <summary>
    /// The room's own list, which Rank sorts in place, so after Tell or Finish an index means a
    /// place and no longer the seat given at the start.
    /// </summary>
    public List<ServerPlayerView> Players => Room.list_player_view!;
    public static OnlineHandleManager Manager => GameDriver.Find<OnlineHandleManager>();
    public static ResultOnlineControllerSyncOp3 Result => Manager.result;
    public static GamePlayCore Core => GamePlayCore.Instance;

    /// <summary>Everybody is ready, and the count-down has passed.</summary>
    public BattleStage Start()
    {
        foreach (var player in Players) player.status = (int)PLAYER_VIEW_STATUS.RUNNING;
        Manager.OnRoomReadyToPlay();
        Game.Until(() => Core.isPlaying, 10, "The start");
        return this;
    }

    /// <summary>The server tells new scores or states; the places follow from the scores.</summary>
    public BattleStage Tell(params (string Name, int Score, PLAYER_VIEW_STATUS Status)[] news)
    {
        foreach (var (name, score, status) in news)
        {
            // Looked up by sid, so the player is told as Me and not as "Ada". Seats that are not
            // named keep their score and state.
            var player = Room.GetPlayer(name)!;
            (player.score, player.status) = (score, (int)status);
        }

        Rank();
        Manager.OnRoomSyncBehavior(Room);
        return this;
    }

    /// <summary>The server ends the room.</summary>
    public void Finish()
    {
        Rank();
        Manager.OnRoomFinish(Room);
    }

    /// <summary>Misses every tile until the result opens.</summary>
    public BattleStage Lose()
    {
        // Nothing is tapped while the time runs, so this needs autoplay to be off; otherwise the
        // wait could run out before a loss.
        Game.Until(() => Result.isSetup, 30, "The result");
        return this;
    }

    /// <summary>
    /// The highest score comes first and ranks count from 1: 240, 310, 96 and 0 become ranks 2, 1,
    /// 3 and 4. The sort is not stable, so a test should not rely on the order of equal scores.
    /// </summary>
    private void Rank()
    {
        Players.Sort((a, b) => b.score.CompareTo(a.score));
        for (var i = 0; i < Players.Count; i++) Players[i].rank = i + 1;
    }

    private static ServerPlayerView Player((string Name, int Score) player, int index) => new()
    {
        sid = player.Name,
        user_id = $"UserId_{index}",
        user_name = player.Name == Me ? "Ada" : player.Name,
        score = player.Score,
        rank = index + 1,
        elo = 1000,
        country = index == 0 ? "se" : "de",
        is_vip = index == 0,
        battleRank = index * 12,
    };
}
