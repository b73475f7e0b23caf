using System.Diagnostics.CodeAnalysis;
using Starlume.Engine;

namespace Starlume;

/// <summary>Progress and checkpoints by song key. Kid mode has its own maps, chosen anew at each call.</summary>
public partial class PlayerDataModel
{
    public Dictionary<string, PlayerSongModel> SongData => IsInKidMode ? song_data_kid ??= [] : AdultSongData;

    /// <summary>The adult's records, also in kid mode.</summary>
    public Dictionary<string, PlayerSongModel> AdultSongData
    {
        get
        {
            if (new_song_data is null)
            {
                new_song_data = [];
                foreach (var song in song_data ?? [])
                    new_song_data[song.Key] = song.Value;
            }
            song_data = null;
            return new_song_data;
        }
    }

    public int PlayerSongCount => SongData.Count;

    public List<PlayerSongModel> PlayerSongs => [.. SongData.Values];

    private static bool IsInKidMode => ABTestManager.Instance.IsInKidMode;

    private Dictionary<string, CheckpointDataModel> Checkpoints => IsInKidMode ? songCheckpointsMapKid : songCheckpointsMap;

    public void SetSongData(string key, PlayerSongModel song) => SongData[key] = song;

    public bool GetPlayerSongData(int id, string qvnId, [NotNullWhen(true)] out PlayerSongModel? song) =>
        GetPlayerSongData(PlayerSongModel.KeyOf(id, qvnId), out song);

    public bool GetPlayerSongData(string key, [NotNullWhen(true)] out PlayerSongModel? song) => SongData.TryGetValue(key, out song);

    public void ClearPlayerSongs() => new_song_data?.Clear();

    /// <summary>True once a game of the song was begun; unlocking alone does not count.</summary>
    public bool SongPlayed(string key) => GetPlayerSongData(key, out var song) && song.score >= 0;

    /// <summary>
    /// Enters a game into the song's record: best score, experience, stars and crowns. Best values only grow.
    /// Returns whether anything changed.
    /// </summary>
    public bool UpdateSongDataScore(int id, int crown, int star, int score, bool isWatchRewarded, string qvnId)
    {
        var key = PlayerSongModel.KeyOf(id, qvnId);
        var plainScore = score / MultiplierSystem.Instance.TotalMultiplier;
        var changed = false;
        if (!GetPlayerSongData(key, out var song))
        {
            song = new PlayerSongModel(id, crown, star, plainScore, score, isWatchRewarded, qvnId);
            SetSongData(key, song);
            changed = true;
        }
        var gained = RaiseScore(song, score, plainScore);
        changed |= gained > 0;
        // Before stars and crowns are raised: experience compares the game with the best so far.
        AddSongXP(key, star, crown);
        if (song.star < star)
        {
            CountNewStars(song, star, crown);
            song.star = star;
            changed = true;
        }
        if (song.crown < crown)
        {
            song.crown = crown;
            changed = true;
        }
        var rewardChanged = song.isWatchRewarded != isWatchRewarded;
        song.isWatchRewarded = isWatchRewarded;
        if (!changed && !rewardChanged)
            return false;
        NeedSave();
        if (changed)
            ScoreReports.SendRecord(id, key, gained);
        return true;
    }

    /// <summary>Keeps how many videos were watched at the song's checkpoint.</summary>
    public void UpdateNumAdsCheckPoint(string key, int count)
    {
        if (!GetPlayerSongData(key, out var song))
            return;
        song.numAdsCheckPoint = count;
        NeedSave();
    }

    public void SetUnlockMethod(ConfigSongDataItem? song, UNLOCK_METHOD method, string songUnlockType)
    {
        if (song is null)
            return;
        var key = song.GetCorrectSongId();
        if (!GetPlayerSongData(key, out var record))
        {
            record = new PlayerSongModel(song.id, 0, 0, -1, 0, false, song.qvnID);
            SetSongData(key, record);
        }
        record.unlockMethod = (int)method;
        record.songUnlockType = songUnlockType;
        NeedSave();
    }

    /// <summary>Keeps the better checkpoint of a song, or, when forced, this one.</summary>
    public void SaveSongCheckpoint(string songId, int score, int star, bool force)
    {
        if (GetSongCheckpoint(songId) is not { } saved)
        {
            Checkpoints[songId] = new CheckpointDataModel(songId, score, star);
        }
        else
        {
            var better = star > saved.star || (star == saved.star && score > saved.score);
            if (!better && !force)
                return;
            saved.score = score;
            saved.star = star;
        }
        NeedSaveOnly();
    }

    public CheckpointDataModel? GetSongCheckpoint(string songId) => Checkpoints.GetValueOrDefault(songId);

    public bool HasSongCheckpoint(string songId) => Checkpoints.ContainsKey(songId);

    /// <summary>Returns by how much the best score has grown.</summary>
    private static int RaiseScore(PlayerSongModel song, int score, int plainScore)
    {
        var best = MultiplierSystem.Instance.IsUsingMultiplier ? song.scoreMult : song.score;
        if (best >= score)
            return 0;
        // The first start of a song that was won only raises its record from -1 to 0.
        if (score > 0) QuestManager.CountQuest(QuestType.AchieveNewHighscore, 1, true);
        song.scoreMult = Math.Max(song.score, score);
        song.score = Math.Max(song.score, plainScore);
        return score - best;
    }

    /// <summary>Counts stars, not crowns, that the song did not have before.</summary>
    private static void CountNewStars(PlayerSongModel song, int star, int crown)
    {
        if (ConfigManager.Instance.configsFrb.song_reward_progression is not { enable: true, type: "star" })
            return;
        var gained = star - Math.Max(0, crown) - Math.Min(3, song.star);
        Prefs.SetInt(GameConsts.COUNT_STAR_SONG, Prefs.GetInt(GameConsts.COUNT_STAR_SONG) + gained);
        Prefs.Save();
    }
}
