namespace Starlume;

/// <summary>What a new level gives, whatever brought its experience.</summary>
public static class LevelUps
{
    /// <summary>Pays the last of the levels that were reached and returns its row; null when there is none.</summary>
    public static ConfigUserLevelItem? Pay(List<int> reached)
    {
        if (reached.Count == 0 || ConfigManager.Instance.configUserLevel?.GetConfigUserByLevel(reached[^1]) is not { } reward) return null;
        var player = PlayerDataService.Instance;
        player.AddCoin(reward.rewardCoin);
        if (reward.rewardRuby > 0) player.AddRuby(reward.rewardRuby, false);
        LogActionService.Instance.logRubyReceive(reward.rewardRuby, RubyReceiveType.From_LevelUp);
        if (reward.rewardSong.Length > 0) player.BuySong(reward.rewardSong);
        AnalyticsHelper.LogLevelUp(EventText.Of(reached[^1]));
        return reward;
    }
}
