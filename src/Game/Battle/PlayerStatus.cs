namespace Starlume;

/// <summary>What a player of a battle is doing.</summary>
public static class PlayerStatus
{
    public static bool IsRunning(this ServerPlayerView player) => player.status == (int)PLAYER_VIEW_STATUS.RUNNING;

    /// <summary>The place in the last season; empty without one.</summary>
    public static string SeasonRank(this ServerPlayerView player) => player.battleRank > 0 ? $"#{player.battleRank}" : "";

    /// <summary>The player has lost or is gone.</summary>
    public static bool IsOut(this ServerPlayerView player) =>
        player.status is (int)PLAYER_VIEW_STATUS.DIE or (int)PLAYER_VIEW_STATUS.OUT_ROOM;
}
