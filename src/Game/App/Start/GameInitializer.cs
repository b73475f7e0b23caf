using System.Globalization;

namespace Starlume;

/// <summary>Steps of the start that others repeat while the game runs.</summary>
public static class GameInitializer
{
    /// <summary>Tells on chosen days after the install that the player is still there, in the first session of the day.</summary>
    public static void CheckAndLogRetention()
    {
        var player = PlayerDataService.Instance;
        if (player.session_in_day_0h != 1 || ConfigManager.Instance.configsFrb is { } config && !config.retentionLogDay.Contains(player.install_day_0h))
            return;
        var level = player.GetPlayerData().Level.ToString(CultureInfo.InvariantCulture);
        AnalyticsHelper.LogNormalAnalytic($"retention_r{player.install_day_0h}", "level", level);
    }
}
