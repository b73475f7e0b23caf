using System.Globalization;

namespace Starlume;

/// <summary>
/// Two levels side by side: <see cref="levelNew"/> grows by the experience of games, <see cref="Level"/> by experience that
/// is granted, and unlocks songs.
/// </summary>
public partial class PlayerDataModel
{
    /// <summary>Experience that a level takes, by the last level of each range.</summary>
    private static readonly (int LastLevel, int Experience)[] LevelRanges =
    [
        (5, 50), (10, 100), (15, 200), (20, 300), (25, 400), (30, 500), (35, 750), (40, 1000), (45, 1200), (50, 1500),
        (60, 2000), (70, 3000), (80, 4000), (90, 5000), (99, 6000),
    ];

    public int XP => xp;

    public int LevelNew => levelNew;

    public int NextLevelXP => GetRequiredXP(GetCurrentLevelRange());

    /// <summary>Experience that a level takes; 0 outside the table.</summary>
    public static int GetRequiredXP(int level) =>
        level < 1 ? 0 : Array.Find(LevelRanges, range => level <= range.LastLevel).Experience;

    /// <summary>The last level of the current range. Beyond the table the first range holds again.</summary>
    public int GetCurrentLevelRange()
    {
        var range = Array.Find(LevelRanges, range => levelNew <= range.LastLevel);
        return range.LastLevel > 0 ? range.LastLevel : LevelRanges[0].LastLevel;
    }

    public float GetXPProgress() => (float)xp / NextLevelXP;

    /// <summary>Adds the experience of one game.</summary>
    public void AddSongXP(string key, int star, int crown)
    {
        var gain = CalculateXP(key, Math.Clamp(star, 0, 3), Math.Max(0, crown));
        if (gain < 1)
            return;
        xp += gain;
        CheckForLevelUp();
        NeedSave();
    }

    /// <summary>What a game earns: its own worth, and on top what it is better than the song's best so far.</summary>
    public int CalculateXP(string key, int star, int crown)
    {
        var total = star + crown;
        if (total == 0)
            return 0;
        var best = GetPlayerSongData(key, out var song) ? Math.Clamp(song.star, 0, 3) + Math.Max(0, song.crown) : 0;
        var worth = WorthOf(total);
        return total > best ? 2 * worth - WorthOf(best) : worth;
    }

    public void CheckForLevelUp()
    {
        if (xp < NextLevelXP)
            return;
        while (xp >= NextLevelXP)
        {
            xp -= NextLevelXP;
            levelNew++;
        }
        MessageBus.Annouce(new Message(MessageBusType.UserLevelChanged));
    }

    /// <summary>Gives players from before there was experience what their songs are worth, once.</summary>
    public void MigrateToNewLevelSystem()
    {
        if (GetTotalStar() > 0 && xp == 0 && levelNew == 1)
        {
            foreach (var song in PlayerSongs)
                AddSongXP(song.id.ToString(CultureInfo.InvariantCulture), song.star, song.crown);
        }
        IsMigrated = true;
    }

    /// <summary>Adds granted experience and returns the level that was reached with it, if any: one at most.</summary>
    public List<int> AddExpLevel(int exp, bool needForce, bool addDouble)
    {
        if (exp <= 0)
            return [];
        var suggestion = ConfigManager.Instance.SongSuggestionOption;
        if (suggestion.isRemoveComplete)
        {
            LogV2.LogError("Skip add level");
            return [];
        }
        try
        {
            var levels = ConfigManager.Instance.configUserLevel ?? throw new InvalidOperationException("There is no level table");
            var reached = new List<int>();
            if (Level == levels.GetMaxLevelInConfig())
                return reached;
            var needed = LevelRow(levels, Level).expNextToLevelUp;
            if ((ExpNextLevel == 0 && Level == 1) || needed < ExpNextLevel)
                ExpNextLevel = needed;
            var missing = ExpNextLevel - (addDouble && !needForce ? 2 * exp : exp);
            if (missing >= 1)
                ExpNextLevel = missing;
            else
                reached.Add(RaiseLevel(levels, missing));
            if (!suggestion.isRemoveLevel)
                MessageBus.Annouce(new Message(MessageBusType.UserLevelChanged));
            return reached;
        }
        catch (Exception e)
        {
            LogV2.LogError("AddExpLevel :" + e);
            return [];
        }
    }

    private static ConfigUserLevelItem LevelRow(ConfigUserLevel levels, int level) =>
        levels.GetConfigUserByLevel(level) ?? throw new InvalidOperationException($"Level {level} is not in the table");

    /// <summary>Star value of a game, 0 to 6, as experience.</summary>
    internal static int WorthOf(int stars) => stars <= 3 ? 5 * stars : 10 * stars - 15;

    private int RaiseLevel(ConfigUserLevel levels, int missing)
    {
        // Looked up first: a level without a row must not be entered.
        var next = LevelRow(levels, Level + 1).expNextToLevelUp;
        Level++;
        ExpNextLevel = next;
        if (Level < levels.GetMaxLevelInConfig())
        {
            // Experience beyond the level shortens the next one, but only by so many percent.
            var share = ConfigManager.Instance.configsFrb.expOverMax;
            ExpNextLevel = (int)Math.Max((100 - share) * next / 100f, missing + next);
        }
        AnalyticsHelper.AddFirebaseUserProperties("lvl", Level.ToString(CultureInfo.InvariantCulture));
        if (Level == 6)
            AnalyticsHelper.LogNormalAnalytic("Lvup_6", "", "");
        return Level;
    }
}
