namespace Starlume;

/// <summary>
/// What a game brought. Settling it writes the record, pays the rewards and saves; that happens once a game, however often the
/// result is looked at.
/// </summary>
/// <param name="Star">Stars and crowns reached, 0 to 6.</param>
/// <param name="Best">The best score before this game.</param>
/// <param name="Streak">The longest run of good hits.</param>
/// <param name="Experience">Gained in the level that unlocks songs.</param>
/// <param name="Reward">The row of the level that was reached with it, if any.</param>
public sealed record GameResult(
    ConfigSongDataItem Song, int Score, int Star, int Best, int Perfects, int Streak, int Coins, int Diamonds, int Experience,
    LevelProgress Before, LevelProgress After, ConfigUserLevelItem? Reward)
{
    private const string Settled = "Settled";

    private static GameResult? _last;

    public bool IsNewBest => Score > Best;

    /// <summary>Settles the game that <see cref="Counter"/> holds. Null when no song was played in this run.</summary>
    public static GameResult? Settle()
    {
        if (Counter.GetQuantity(Settled) > 0) return _last;
        if (GlobalService.Instance.CurrentSongPlay is not { } song) return null;
        Counter.Count(Settled, 1);
        var player = PlayerDataService.Instance;
        var (before, experience) = (LevelProgress.Now, EnterRecord(player.GetPlayerData(), song));
        // A reward for watching videos doubles what this level gains.
        var isDouble = player.IsActveDailyRewardWithAdsForDoubleExp();
        var reached = player.GetPlayerData().AddExpLevel(experience, needForce: false, isDouble);
        if (isDouble) experience *= 2;
        var reward = LevelUps.Pay(reached);
        var coinPerTile = ConfigManager.Instance.configsFrb.coinPerTile;
        var coins = (int)(coinPerTile * Counter.tile_hit) + Counter.coin_collected + BonusTileManager.ClaimBoxes();
        _last = new GameResult(
            song, Counter.score, Counter.star, GlobalService.Instance.lastHighscore, Counter.pefect, Counter.perfect_streak,
            coins, Counter.diamond_collected, experience, before, LevelProgress.Now, reward);
        player.AddCoin(_last.Coins);
        if (_last.Diamonds > 0) player.AddRuby(_last.Diamonds, false);
        LogActionService.Instance.logRubyReceive(_last.Diamonds, RubyReceiveType.From_Other);
        DailyQuestService.Instance.ReportGame(song);
        ProgressionSongReward.MergeProgress();
        player.ForceSave(true);
        ScoreReports.SendGame(song, _last.Score, _last.IsNewBest);
        if (_last.IsNewBest) GlobalService.Instance.SyncLocalData();
        return _last;
    }

    /// <summary>Enters the game into the song's record and returns its experience, which counts what is better than before.</summary>
    private static int EnterRecord(PlayerDataModel profile, ConfigSongDataItem song)
    {
        var crown = Counter.star - StarTable.Stars;
        var experience = profile.CalculateXP(song.GetCorrectSongId(), Math.Clamp(Counter.star, 0, StarTable.Stars), Math.Max(0, crown));
        var isReward = profile.GetPlayerSongData(song.GetCorrectSongId(), out var record) && record.IsAdReward();
        profile.UpdateSongDataScore(song.id, crown, Counter.star, Counter.score, isReward, song.qvnID);
        if (song.Types_S == SongTypes.AUTO_GENERATED) LocalSong.UpdateSongData(song.id, crown, Counter.star, Counter.score, isReward);
        // What a checkpoint has brought along was paid when it was won.
        return Math.Max(0, experience - PlayerDataModel.WorthOf(Counter.startStar));
    }
}
