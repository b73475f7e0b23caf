/*
 * Plain settings for rewards, result-screen order and rating prompts, with no logic. Without
 * configuration the song progress is on at 50 coins per song, while the ad-based and time-based
 * rewards stay off until enabled.
 */
namespace Starlume;

/// <summary>Coins and songs for finishing songs one after the other.</summary>
public sealed class SongProgressModel
{
    public bool enable = true;
    public string type = "coin";
    public int coin_per_song = 50;
    public List<int> target = [50, 100, 150, 200, 250];
    public List<int> song_amount = [1, 2, 3, 4, 5];
}

public sealed class AdMegaReward
{
    public bool enable;
    public string? ad_type;
    public int ad_count;
}

public sealed class MegaReward
{
    public string? reward_type;
    public float free_song_hour;
    public int revive;
    public int song;
}

public sealed class FSProgressionModel
{
    /// <summary>
    /// Both lists start empty rather than null, so check the count before indexing.
    /// </summary>
    public List<int> fs = [];
    public List<int> songAmount = [];
}

public sealed class TimeBasedRewardModel
{
    public bool enable;
    public int time;
    public int song_amount;
    public bool is_loop;
}

public sealed class ResultScreenOrder
{
    public bool newresult;
    public int afterSong;
}

public sealed class RatingModel
{
    public int fist_show = 2;
    public int re_open_after = 2;
}
