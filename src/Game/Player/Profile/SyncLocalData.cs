using System.Text.Json.Serialization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Smaller state that the game keeps for the player inside the profile. The fields' names and order are those of the file.
/// </summary>
public class SyncLocalData
{
    /// <summary>Server time at its last arrival, in ticks of local time.</summary>
    public long current_game_time;

    /// <summary>Content ids of the songs that the player played first.</summary>
    public List<string> songFirstPlayed = [];
    public int total_day_login_vip;
    public VipPassByDayData? vipPassByDayData;
    public MuteUser muteUser = new();
    public VideoAdsSongUnlock? countVideoAdsSongUnlock = new();
    public ShopData? shopData;
    public bool wordHuntReward;
    public int wordHuntCycle;
    public int CurrentSongShard;
    public int CurrentDailyShard;
    public DateTime LastDate;
    public RewardSongData RewardSongData = new();
    public LocalRankBMData? battleModeRanking;
    public RewardClaims? rewardClaims;
    public DailyQuestDay? dailyQuests;

    /// <summary>Older readers look for the same record under this name too.</summary>
    [JsonInclude]
    public VideoAdsSongUnlock CountVideoAdsSongUnlock
    {
        get => countVideoAdsSongUnlock ??= new();
        set => countVideoAdsSongUnlock = value;
    }

    public RewardClaims GetRewardClaims() => rewardClaims ??= new();

    public long GetCurrentTime() => current_game_time;

    public void SetCurrentTime(long time) => current_game_time = time;
}

/// <summary>Rewarded videos that the player watched towards unlocking songs.</summary>
public class VideoAdsSongUnlock
{
    public List<CountVideoAdsSongUnlock> listWatched = [];

    public int GetVideoWatched(int songID, string qvnId = "") => Find(songID, qvnId)?.videoWatchedCount ?? 0;

    /// <summary>Counts one more video and returns the new count; the caller saves.</summary>
    public int SetVideoWatched(int songID, string qvnId = "")
    {
        var entry = Find(songID, qvnId);
        if (entry is null)
            listWatched.Add(entry = new CountVideoAdsSongUnlock { id = songID, qvnId = qvnId });
        return ++entry.videoWatchedCount;
    }

    private CountVideoAdsSongUnlock? Find(int songID, string qvnId) =>
        listWatched.Find(entry => entry.id == songID && (songID >= 1 || entry.qvnId == qvnId));
}

public class CountVideoAdsSongUnlock
{
    public int id;

    /// <summary>Tells songs without a catalogue id apart.</summary>
    public string qvnId = "";
    public int videoWatchedCount;
}

/// <summary>Battle players whose messages the player does not want to see, by user or device id.</summary>
public class MuteUser
{
    public List<string> listUserIdMuted = [];

    public bool CheckUserMute(string user_id, string device_id) => listUserIdMuted.Contains(user_id) || listUserIdMuted.Contains(device_id);

    public void AddUserMute(string muteId)
    {
        if (!listUserIdMuted.Contains(muteId))
            listUserIdMuted.Add(muteId);
        LogV2.Log("--add mute : " + muteId);
    }

    public void RemoveUserMute(string user_id, string device_id)
    {
        listUserIdMuted.Remove(user_id);
        listUserIdMuted.Remove(device_id);
    }
}

/// <summary>The VIP pass that runs for some hours or days.</summary>
public class VipPassByDayData
{
    public bool isActiveVip;

    /// <summary>Song starts of the player when the pass began and when it ran out; -1 for not yet.</summary>
    public int songStartHasVipPass = -1;
    public int songStartExpireVipPass = -1;
    public DateTime expiryDay;
}

/// <summary>Songs given as a reward today.</summary>
public class RewardSongData
{
    public int CurrentWatched;
    public int CurrentDailyClaim;
    public int DayOfYear = Clock.Today.DayOfYear;
    public int Year = Clock.Today.Year;
    public List<int>? SongRewarded;
    public List<string> SongRewardedNew = [];
}
