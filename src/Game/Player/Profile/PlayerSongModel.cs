using System.Globalization;

namespace Starlume;

/// <summary>How a song was unlocked.</summary>
public enum UNLOCK_METHOD
{
    NORMAL = 0,
    WORD_HUNT = 1,
    MISSION = 2,
    INTERSTITIAL_ADS_REWARD_SONG4 = 3,
    ACTION_REWARD_SONG = 4,
    INTERSTITIAL_ADS_REWARD_SONG3 = 5,
    REWARD_AD = 6,
}

/// <summary>The player's progress in one song. The fields' names and order are those of the profile file.</summary>
public class PlayerSongModel
{
    public int id = -1;

    /// <summary>Best of 0 to 3 stars, then 4 to 6 for the crowns on top of three stars.</summary>
    public int star;

    /// <summary>Best star value less 3, so that it may be negative.</summary>
    public int crown;

    /// <summary>Best score without the multiplier; -1 for a song that was unlocked but never played.</summary>
    public int score;
    public int scoreMult;
    public int numAdsCheckPoint;
    public int unlockMethod;
    public string songUnlockType = "";
    public string qvnId = "";
    public bool isFavourite;
    public bool isWatchRewarded;

    public PlayerSongModel()
    {
    }

    public PlayerSongModel(int id, int crown, int star, int score, int scoreMult, bool isWatchRewarded, string qvnId)
    {
        this.id = id;
        this.crown = crown;
        this.star = star;
        this.score = score;
        this.scoreMult = scoreMult;
        this.isWatchRewarded = isWatchRewarded;
        this.qvnId = qvnId;
    }

    /// <summary>The song key for a catalogue id and a content id.</summary>
    public static string KeyOf(int id, string qvnId) => id >= 1 ? id.ToString(CultureInfo.InvariantCulture) : qvnId;

    public string GetCorrectId() => KeyOf(id, qvnId);

    /// <summary>The best score as all screens and boards show it.</summary>
    public int GetBestScore() => MultiplierSystem.Instance.IsUsingMultiplier ? Math.Max(score, scoreMult) : score;

    public SmallPlayerSongModel MakeSmall() => new(crown, star, score, scoreMult);

    public bool IsAdReward() => isWatchRewarded || unlockMethod == (int)UNLOCK_METHOD.REWARD_AD;
}

/// <summary>The part of a song's progress that leaderboards show.</summary>
public class SmallPlayerSongModel
{
    public int star;
    public int crown;
    public int score;
    public int scoreMult;

    public SmallPlayerSongModel()
    {
    }

    public SmallPlayerSongModel(int crown, int star, int score, int scoreMult)
    {
        this.crown = crown;
        this.star = star;
        this.score = score;
        this.scoreMult = scoreMult;
    }
}

/// <summary>A song's progress with its key: how older profiles and the leaderboards list them.</summary>
public class RankPlayerSongModel
{
    public string Key = "";
    public PlayerSongModel Value = new();
}

/// <summary>The point of a song from which a game can go on.</summary>
public class CheckpointDataModel
{
    public string songId = "";
    public int score;
    public int star;

    public CheckpointDataModel()
    {
    }

    public CheckpointDataModel(string songId, int score, int star)
    {
        this.songId = songId;
        this.score = score;
        this.star = star;
    }
}
