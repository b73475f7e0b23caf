using Mutiplayer;

namespace Starlume;

/// <summary>What a player of a battle is doing.</summary>
public static class PlayerStatus
{
    public static bool IsRunning(this ServerPlayerView player) => player.status == (int)PLAYER_VIEW_STATUS.RUNNING;

    /// <summary>The player has lost or is gone.</summary>
    public static bool IsOut(this ServerPlayerView player) => player.status is (int)PLAYER_VIEW_STATUS.DIE or (int)PLAYER_VIEW_STATUS.OUT_ROOM;
}
