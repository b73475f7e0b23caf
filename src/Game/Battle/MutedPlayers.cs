namespace Starlume;

/// <summary>The players whose messages the player does not want to see. The list is part of the profile.</summary>
public static class MutedPlayers
{
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();
    private static MuteUser Ids => Profile.sync_local_data.muteUser;

    public static bool Contains(ServerPlayerView player) => Ids.CheckUserMute(player.user_id, player.device_id);

    /// <summary>By device, since a player without an account has another id at each login.</summary>
    public static void Add(ServerPlayerView player)
    {
        var id = player.device_id.Length > 0 ? player.device_id : player.user_id;
        if (id.Length == 0) return;
        Ids.AddUserMute(id);
        PlayerDataService.Instance.ForceSave(true);
    }

    public static void Remove(ServerPlayerView player)
    {
        Ids.RemoveUserMute(player.user_id, player.device_id);
        PlayerDataService.Instance.ForceSave(true);
    }
}
