/*
 * Opens either of the two older battle screens for the tests. Open fills the room by hand, so it
 * needs no server, and returns once the screen waits for the other players. OpenScreen only
 * chooses the generation and opens the scene, which also suits tests that bring their own server.
 */
using Starlume.Engine;
using Starlume.Game.Tests.Battle;
using Zelltone.Rovevazaz.Online;

namespace Starlume.Game.Tests.OlderEngine;

/// <summary>The older battle screens, with or without a server.</summary>
internal static class OlderBattle
{
    /// <summary>
    /// Any type other than OnlMainGameController gets the SyncOp3 generation.
    /// </summary>
    public static string GenerationOf<T>() => typeof(T) == typeof(OnlMainGameController) ? "GamePlayOnlineOldest" : "GamePlayOnlineSyncOp3";

    /// <summary>Opens the screen for a room with three others, until it waits for them.</summary>
    public static T Open<T>(GameDriver game) where T : OlderBattleScreen
    {
        var manager = SocketIOManager.Instance!;
        // Must equal the sid of one player in the list below, which is how the own entry can be
        // told from the others.
        manager.sid = BattleStage.Me;
        manager.Room = new RoomServerData
        {
            unique_id = "12345",
            room_type = (int)ROOM_TYPE.RANK,
            owner = "Mira",
            list_player_view = [.. new[] { "Mira", BattleStage.Me, "Jonas", "Bartholomew Lightfinger" }.Select(Player)],
        };
        var song = GameDriver.Song(109);
        GlobalService.Instance.SetSongToPlay(song, "POPULAR", GAME_PLAY_MODE.ONLINE, "");
        OpenScreen<T>();
        game.Until(() => SceneTree.Find<T>() is { waitForPlayer.Node.Active: true }, 30, "The waiting panel");
        game.Settle();
        return GameDriver.Find<T>();
    }

    public static void OpenScreen<T>()
    {
        // Set before the scene opens, because the scene name is the same for both generations.
        SceneManager.Instance.Generations[Scenes.GamePlayOnline] = GenerationOf<T>();
        SceneManager.Instance.OpenScene(Scenes.GamePlayOnline);
    }

    /// <summary>
    /// The index comes from Select and counts from zero, so Mira has rank 1 and the own player rank
    /// 2. The name doubles as sid, but the own player is shown as Ada.
    /// </summary>
    private static ServerPlayerView Player(string name, int index) => new()
    {
        sid = name,
        user_id = $"UserId_{index}",
        user_name = name == BattleStage.Me ? "Ada" : name,
        rank = index + 1,
        elo = 1000,
        country = "se",
        status = (int)PLAYER_VIEW_STATUS.RUNNING,
    };
}
