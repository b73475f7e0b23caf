using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Makes the record with which the player logs in to the battle server.</summary>
public static class BattleUser
{
    private const int ProtocolVersion = 1;

    /// <summary>
    /// Also a player whose sign-in the server has ended: the profile keeps the account's id, but the server would refuse it.
    /// </summary>
    public static bool IsGuest => !SocialSdk.IsLoggedIn || PlayerDataService.Instance.GetPlayerData().FacebookId.Length == 0;

    public static ServerPlayerView Create()
    {
        var player = PlayerDataService.Instance;
        var profile = player.GetPlayerData();
        var ranking = APIRankingController.Instance;
        var isGuest = IsGuest;
        return new ServerPlayerView
        {
            user_id = isGuest ? GuestId() : profile.FacebookId,
            // A guest has the name that the player boards show.
            user_name = isGuest ? profile.username : profile.FacebookName,
            is_vip = player.GetVipPass(),
            win = player.GetOnlineWin(),
            lose = player.GetOnlineLose(),
            elo = player.GetEloSystem(),
            crown = profile.GetTotalCrown(),
            level = profile.Level,
            country = GeoLocationManager.Instance.GetCountryCode(),
            battleRank = ranking.GetLastRank(),
            avatarType = ranking.Avatar,
            avatarFrameType = ranking.Frame,
            avatarFrameSubType = ranking.SubFrame,
            device_id = Device.Id,
            version = ProtocolVersion,
            maxReport = ConfigManager.Instance.configsFrb.defaultConfig.maxReportBR,
        };
    }

    private static string GuestId() => PlayerCard.GuestMark + Rand.Range(0, int.MaxValue).ToString(CultureInfo.InvariantCulture);
}
