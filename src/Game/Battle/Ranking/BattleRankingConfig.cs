namespace Starlume;

/// <summary>Who takes part in the battle ranking.</summary>
public sealed class BattleRankingConfig
{
    public BoolConfigByVersion enable = new();

    /// <summary>The crowns that a player must own.</summary>
    public int crown;

    /// <summary>The crowns counted so far, at most about as many as are needed; 0 before the first count.</summary>
    public int localCrown;

    public bool IsEnable()
    {
        if (!PlayerDataService.IsInstanceValid() || !enable.GetValueGreaterEqualTo(GameConsts.VERSION)) return false;
        if (localCrown == 0) localCrown = CountCrowns();
        return localCrown >= crown;
    }

    private int CountCrowns()
    {
        var sum = 0;
        foreach (var song in PlayerDataService.Instance.GetPlayerData().PlayerSongs)
        {
            if (sum >= crown) break;
            sum += Math.Max(0, song.crown);
        }

        return sum;
    }
}
