namespace Starlume;

/// <summary>How far the player is in the level that unlocks songs.</summary>
/// <param name="Done">Experience gained in this level.</param>
/// <param name="Needed">Experience that the whole level takes; 0 on the last one.</param>
public readonly record struct LevelProgress(int Level, int Done, int Needed)
{
    public float Share => Needed > 0 ? (float)Done / Needed : 1;

    public static LevelProgress Now
    {
        get
        {
            var profile = PlayerDataService.Instance.GetPlayerData();
            if (ConfigManager.Instance.configUserLevel is not { } levels || profile.Level >= levels.GetMaxLevelInConfig())
                return new LevelProgress(profile.Level, 0, 0);
            var needed = levels.GetConfigUserByLevel(profile.Level)?.expNextToLevelUp ?? 0;
            // A new player's first level has not been entered yet.
            var missing = profile.ExpNextLevel == 0 ? needed : Math.Min(profile.ExpNextLevel, needed);
            return new LevelProgress(profile.Level, needed - missing, needed);
        }
    }
}
