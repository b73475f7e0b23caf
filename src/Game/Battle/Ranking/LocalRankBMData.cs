using Starlume.Engine;

namespace Starlume;

/// <summary>The player's place in the battle ranking, season by season. It is stored in the profile; the caller saves.</summary>
public class LocalRankBMData
{
    private const int MaxHistory = 10;
    private const int NoRank = -1;

    /// <summary>The place in the season; 0 without one.</summary>
    public int curRank;
    public int curSeason;
    public int curPoints;
    public int total_battle;
    public int total_win;
    public string curAvatarType = "";

    /// <summary>The id of the rank frame, or the ids of the frame and of the medal, joined by a comma.</summary>
    public string curAvatarFrameType = "";
    public List<string> allAvatar = [];

    /// <summary>One entry for each season, the oldest first.</summary>
    public List<RankingMatchHistory> history = [];
    public BattleRankingTrace battleRankingTrace = new();

    public static int CompareSeason(RankingMatchHistory a, RankingMatchHistory b) => a.season.CompareTo(b.season);

    public bool IsClaimed(int season) => history.Exists(entry => entry.season == season && entry.claimed);

    /// <summary>Notes that the season's reward was taken. A rank of -1 leaves the noted one.</summary>
    public void ClaimReward(int season, int rank)
    {
        var entry = history.FindLast(entry => entry.season == season);
        if (entry == null)
        {
            entry = new() { season = season };
            history.Insert(0, entry);
            history.Sort(CompareSeason);
        }

        if (rank != NoRank) entry.rank = rank;
        entry.claimed = true;
    }

    public void AddBattlePoint(int points) => curPoints += points;

    public void AddAvatar(string avatarId)
    {
        if (!string.IsNullOrEmpty(avatarId) && !allAvatar.Contains(avatarId)) allAvatar.Add(avatarId);
    }

    public void UpdateRank(int newRank)
    {
        curRank = newRank;
        UpdateHistory();
    }

    public void UpdateSeason(int season)
    {
        if (curSeason < season) curRank = 0;
        curSeason = season;
        UpdateHistory();
    }

    /// <summary>Notes the current place under the current season.</summary>
    public void UpdateHistory()
    {
        if (curRank == 0) return;
        if (history.Find(entry => entry.season == curSeason) is { } current)
        {
            current.rank = curRank;
        }
        else
        {
            history.Add(new() { season = curSeason, rank = curRank });
            history.Sort(CompareSeason);
        }

        if (history.Count > MaxHistory) history.RemoveRange(0, history.Count - MaxHistory);
    }

    public void SetPlayed() => battleRankingTrace.isPlayed = true;

    /// <summary>A player who has just played a ranked battle needs no invitation to one.</summary>
    public void SetLastTimePlayed()
    {
        battleRankingTrace.lastTimePlayed = Clock.Now.Ticks;
        SceneManager.Instance.RemovePopupFlowShow(Scenes.BattleRankingPromotePopup);
    }
}

public class RankingMatchHistory
{
    public int season;
    public int rank;
    public bool claimed;
}

/// <summary>Whether and when (in ticks of local time) the player finished a ranked battle.</summary>
public class BattleRankingTrace
{
    public bool isPlayed;
    public long lastTimePlayed;
}
