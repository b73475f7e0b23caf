namespace Starlume;

// The fields of these records are named as in the cloud's answers and in the cache file.

/// <summary>Base of the rows of player lists.</summary>
public class DataRanking;

/// <summary>Base of the rows of song lists.</summary>
public class SongDataRanking;

public sealed class SmallRankPlayerSongModel
{
    public string Key = "";
    public SmallPlayerSongModel Value = new();
}

/// <summary>A friend, or the player, with all song records.</summary>
public sealed class OnePlayerRankingData : DataRanking
{
    public string id = "";
    public string name = "";
    public int level;
    public int totalStar;
    public int totalCrown;
    public int multiplier;
    public int isVip;
    public string country = "";

    /// <summary>The older form of <see cref="new_rank"/>.</summary>
    public List<SmallRankPlayerSongModel>? rank;
    public Dictionary<string, SmallPlayerSongModel>? new_rank;

    private Dictionary<string, SmallPlayerSongModel> _rankDict = [];

    /// <summary>The song records by song key, whichever form they came in.</summary>
    public Dictionary<string, SmallPlayerSongModel> RankDict
    {
        get
        {
            if (new_rank != null) return new_rank;
            if (rank != null && _rankDict.Count != rank.Count)
                _rankDict = rank.DistinctBy(song => song.Key).ToDictionary(song => song.Key, song => song.Value);
            return _rankDict;
        }
    }
}

/// <summary>One player's record of a song.</summary>
public sealed class InfoPlayerInSong : SongDataRanking
{
    public string player_id = "";
    public string player_name = "";
    public int star;
    public int crown;
    public int score;
    public int scoreMult;
    public int multiplier;
    public int level;
    public int isVip;
    public string country = "";

    public InfoPlayerInSong() { }

    public InfoPlayerInSong(string id, string name, int crown, int star, int score, int scoreMult, int multiplier, int level, int isVip,
        string country)
    {
        player_id = id;
        player_name = name;
        this.crown = crown;
        this.star = star;
        this.score = score;
        this.scoreMult = scoreMult == 0 ? score : scoreMult;
        this.multiplier = multiplier;
        this.level = level;
        this.isVip = isVip;
        this.country = country;
    }

    /// <summary>The score that is compared: with the multiplier while that is in use.</summary>
    public int RankedScore => MultiplierSystem.Instance.IsUsingMultiplier ? scoreMult : score;
}

public sealed class CloudFriendDataResult
{
    public int result_code;
    public string? extra;
    public Dictionary<string, OnePlayerRankingData> data = [];
    public long server_time;
}

public sealed class GlobalRankingData
{
    public List<GlobalRankingPlayer>? data;
    public string? extra;

    /// <summary>The player's place, from 1; -1 without one.</summary>
    public int index_me;
    public int result_code;
    public long server_time;
}

public sealed class GlobalRankingPlayer : DataRanking
{
    public int level;
    public long total_ranking;
    public int total_crown;
    public long total_star;
    public string user_id = "";
    public string user_name = "";
    public string country = "";
    public int isVip;
}

/// <summary>A song's worldwide top list.</summary>
public sealed class SongRankingGlobal
{
    public int result_code;

    /// <summary>The player's place, from 1; -1 without one.</summary>
    public int index_me;
    public List<UserGlobalBySong>? data;
}

/// <summary>One row of the daily challenge's board.</summary>
public sealed class UserCollectChallengeModel
{
    public string fbId = "";
    public string userName = "guest";
    public int score;
    public string linlAvatar = "";
    public string country = "";
    public Engine.Sprite? avatar;
}
