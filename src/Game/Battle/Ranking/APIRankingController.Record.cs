using Starlume.Engine;

namespace Starlume;

// The player's own place, avatar and frame.
public sealed partial class APIRankingController
{
    /// <summary>Preference with the avatars that the player has seen, joined by "|".</summary>
    public const string AVATAR_NOTIFICATION_PLAYER_PREFS = "AVATAR_NOTIFICATION_PLAYER_PREFS";

    /// <summary>An entry more than the history usually has: a claim may add one.</summary>
    private const int SeasonsToCheck = 11;

    private static readonly string[] AvatarFolders = ["Common", "Epic", "Legendary", "Rare", "Facebook"];

    public string cacheFrame = "";
    public string cacheSubFrame = "";

    public LocalRankBMData RankingData => Profile.BattleModeRanking;
    public int Rank => RankingData.curRank;
    public int Point => RankingData.curPoints;
    public int UserSeason => RankingData.curSeason;
    public string Avatar => RankingData.curAvatarType;

    public string Frame
    {
        get
        {
            RefreshFrame();
            return cacheFrame;
        }
    }

    public string SubFrame
    {
        get
        {
            RefreshFrame();
            return cacheSubFrame;
        }
    }

    /// <summary>The folder of a battle avatar: the first of the known words that its id contains.</summary>
    public static string GetStorageAvatar(string avatarId) => Array.Find(AvatarFolders, avatarId.Contains) ?? "";

    public static string GetUrlAvatar(string avatarId) =>
        $"{Deployment.ContentHost}Battle_Mode/Avatars/{GetStorageAvatar(avatarId)}/{Uri.EscapeDataString(avatarId)}.png";

    public void SetAvatar(string avatarId)
    {
        RankingData.curAvatarType = avatarId;
        Prefs.SetString(AVATAR_NOTIFICATION_PLAYER_PREFS, string.Join('|', RankingData.allAvatar));
    }

    /// <summary>The frame's id, or the ids of the frame and of the medal joined by a comma; empty takes the frame off.</summary>
    public void SetFrame(string frame)
    {
        RankingData.curAvatarFrameType = frame;
        RefreshFrame();
    }

    /// <summary>The rank of the season before the running one, as far as it is known.</summary>
    public int GetLastRank()
    {
        var record = RankingData;
        if (record.history is not [.., var previous, var newest]) return record.curRank;
        return newest.season == record.curSeason ? previous.rank
            : newest.season < record.curSeason ? newest.rank
            : record.curRank;
    }

    /// <summary>The newest season whose reward was not taken; -1 without one.</summary>
    public int CheckIfLastSeasonGetReward() =>
        RankingData.history.TakeLast(SeasonsToCheck).LastOrDefault(static entry => !entry.claimed)?.season ?? -1;

    /// <summary>Another profile may have been taken over since.</summary>
    private void RefreshFrame()
    {
        var parts = RankingData.curAvatarFrameType.Split(',');
        if (parts.Length > 2) return;
        cacheFrame = parts[0];
        cacheSubFrame = parts.ElementAtOrDefault(1) ?? "";
    }
}
