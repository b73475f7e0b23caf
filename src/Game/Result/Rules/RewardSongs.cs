using Starlume.Engine;

namespace Starlume;

/// <summary>Songs as rewards: which ones are given, and those that wait to be claimed. One view shows them, whatever won them.</summary>
public static class RewardSongs
{
    public const string WaitingKey = "PREF_GOT_REWARD_SONG_TO_CLAIM";
    public const int CoinsPerMissingSong = 200;

    /// <summary>
    /// Songs that ads have earned and the player has not claimed. Setting it writes the profile; the preference is a copy.
    /// </summary>
    public static int Waiting
    {
        get => Claims.waitingSongs ?? Prefs.GetInt(WaitingKey);
        set
        {
            Claims.waitingSongs = Math.Max(0, value);
            Player.ForceSave(true);
            Prefs.SetInt(WaitingKey, Waiting);
            Prefs.Save();
        }
    }

    /// <summary>There is a song that the player can still win; coins are given instead.</summary>
    public static bool AreLeft => ConfigManager.Instance.configSongData?.records.Exists(CanBeWon) != false;

    internal static RewardClaims Claims => Player.GetPlayerData().SyncLocalData.GetRewardClaims();

    private static PlayerDataService Player => PlayerDataService.Instance;

    /// <summary>The counts that outlast a change of profile were another player's.</summary>
    public static void ForgetCounts()
    {
        foreach (var key in (string[])[WaitingKey, GameConsts.COUNT_COIN_SONG, GameConsts.COUNT_STAR_SONG]) Prefs.SetInt(key, 0);
    }

    /// <summary>Gives songs and shows them. Record the claim first: it is then saved and uploaded together with the songs.</summary>
    public static WonSongs Win(int count, REWARD_FOR reason, string from)
    {
        var won = Grant(count, reason);
        GlobalService.Instance.SyncLocalData();
        Show(won, reason, from);
        return won;
    }

    public static void Show(WonSongs won, REWARD_FOR reason, string from) =>
        SceneManager.Instance.OpenPopup(Scenes.RewardSongPopup2,
            new RewardSongPopupData { rewards = won, reward_for = reason, from = from });

    /// <summary>Opens the gift with the waiting songs; returns false if there are none.</summary>
    public static bool OfferWaiting(string from)
    {
        if (Waiting < 1) return false;
        SceneManager.Instance.OpenPopup(
            Scenes.RewardSongPopup2, new RewardSongPopupData { reward_for = REWARD_FOR.INTERSTITIAL_ADS_REWARD_SONG4, from = from });
        return true;
    }

    public static WonSongs ClaimWaiting(string from)
    {
        var won = Grant(Waiting, REWARD_FOR.INTERSTITIAL_ADS_REWARD_SONG4);
        var today = Player.GetPlayerData().SyncLocalData.RewardSongData;
        today.SongRewardedNew.AddRange(won.Songs.Select(song => song.GetCorrectSongId()));
        Waiting = 0;
        GlobalService.Instance.SyncLocalData();
        foreach (var song in won.Songs) AnalyticsHelper.LogRewardSongReceived(song.songName, today.CurrentDailyClaim, today.CurrentWatched);
        ReportUnlocked(won, "fs_progression", from);
        return won;
    }

    /// <param name="reward">Which progression has won the songs.</param>
    /// <param name="step">Its step, from 1, where the player sees its steps.</param>
    internal static void ReportUnlocked(WonSongs won, string reward, string from, int? step = null)
    {
        foreach (var song in won.Songs)
        {
            AnalyticsHelper.LogRewardUnlockEvent(
                ["reward", reward, "song_name", song.songName, "song_id", song.id, "placement", from, "time_reward", step]);
        }
    }

    /// <summary>
    /// Gives random locked songs: the special ones of the player's country first, those that a level would open anyway last.
    /// Members' songs and shard songs are never given.
    /// </summary>
    public static WonSongs Grant(int count, REWARD_FOR reason)
    {
        var locked = ConfigManager.Instance.configSongData?.records.FindAll(CanBeWon) ?? [];
        Rand.Shuffle(locked);
        var special = ConfigManager.Instance.ConfigSpecialSong?.GetSongSpecialDataItems() ?? [];
        var songs = locked.OrderBy(song => !special.Exists(row => row.id == song.id)).ThenBy(song => song.Types_S == SongTypes.LEVEL)
            .Take(count).ToList();
        foreach (var song in songs)
        {
            Player.BuySong(song.GetCorrectSongId());
            Player.GetPlayerData().SetUnlockMethod(song, MethodOf(reason), song.types_Str ?? "");
            MessageBus.Annouce(new Message(MessageBusType.OnBuySong, song.id));
        }

        var won = new WonSongs(songs, Math.Max(0, count - songs.Count) * CoinsPerMissingSong);
        Player.AddCoin(won.Coins);
        Player.Save();
        return won;
    }

    /// <summary>Any purchase opens the songs of levels and videos for good, so they are no prize after it.</summary>
    private static bool CanBeWon(ConfigSongDataItem song) => SongOffer.WithoutPasses(song).Access switch
    {
        SongAccess.Coins or SongAccess.Diamonds => true,
        SongAccess.Level or SongAccess.Video => Player.GetPlayerData().UnlockAllFreeSong != 1,
        _ => false,
    } && !SongShards.Songs.Exists(other => other.id == song.id);

    private static UNLOCK_METHOD MethodOf(REWARD_FOR reason) => reason switch
    {
        REWARD_FOR.WORD_HUNT => UNLOCK_METHOD.WORD_HUNT,
        REWARD_FOR.MISSION => UNLOCK_METHOD.MISSION,
        _ => UNLOCK_METHOD.INTERSTITIAL_ADS_REWARD_SONG4,
    };
}
