using System.Text.Json.Serialization;

namespace Starlume;

/// <summary>The friends' records, by friend and by song. The song lists include the player.</summary>
public sealed class AllSongRanking
{
    /// <summary>Clock ticks of the last build.</summary>
    public long lastUpdate;
    public Dictionary<string, OnePlayerRankingData> dicFriend = [];

    [JsonInclude] public Dictionary<string, InfoInASong> DicSong { get; set; } = [];

    /// <summary>Best first. This is the stored list, not a copy. A child has no friends here.</summary>
    public List<InfoPlayerInSong> GetListPlayerBySongId(string songId)
    {
        if (ABTestManager.Instance.IsInKidMode) return [];
        var rows = DicSong.GetValueOrDefault(songId)?.listPlayer ?? [];
        rows.Sort(new CompareInfoPlayerInSong());
        return rows;
    }

    public List<InfoPlayerInSong> GetListPlayerBySongIdWithCurMult(string songId) =>
        GetListPlayerBySongId(songId).FindAll(row => row.multiplier == MultiplierSystem.Instance.CurrentMultiplier);

    public List<OnePlayerRankingData> GetAllFriendByList() => [.. dicFriend.Values];

    /// <summary>The friends and the player, best first.</summary>
    public List<OnePlayerRankingData> GetDescFriendList()
    {
        var players = GetAllFriendByList();
        // Name, level and membership may have changed since the last record.
        if (LevelRankingService.Instance is var service && service.IsInit()) players.Add(service.LoadPlayerMe());
        // A stable sort, so that the place of a tied player is the same on every screen.
        return [.. players.Order(new OnePlayerRankingComparerRank())];
    }

    /// <summary>From 1; -1 when the player is not listed.</summary>
    public int GetMeRankInFriendLeaderBoard() =>
        GetDescFriendList().FindIndex(player => player.id == LevelRankingService.Instance.playerMe?.id) is >= 0 and var index
            ? index + 1 : -1;

    /// <summary>Puts a player's record into the song's list, which is not sorted anew.</summary>
    public InfoInASong Enter(OnePlayerRankingData player, string songId, SmallPlayerSongModel record)
    {
        if (!DicSong.TryGetValue(songId, out var song)) DicSong[songId] = song = new(songId, []);
        song.AddOrUpdatePlayer(new(player.id, player.name, record.crown, record.star, record.score, record.scoreMult,
            player.multiplier, player.level, player.isVip, player.country));
        return song;
    }
}

/// <summary>The friends' list of one song.</summary>
public sealed class InfoInASong
{
    public string songId = "";

    /// <summary>The player's index in the list; -1 without a row.</summary>
    public int rankMe;

    /// <summary>The index before the last game.</summary>
    public int rankMeOld;
    public List<InfoPlayerInSong> listPlayer = [];

    public InfoInASong() { }

    public InfoInASong(string songId, List<InfoPlayerInSong> listPlayer)
    {
        this.songId = songId;
        this.listPlayer = listPlayer;
    }

    public void AddOrUpdatePlayer(InfoPlayerInSong? row)
    {
        if (row == null) return;
        if (listPlayer.Find(other => other.player_id == row.player_id) is not { } known)
        {
            listPlayer.Add(row);
            return;
        }

        known.player_name = row.player_name;
        known.star = row.star;
        known.crown = row.crown;
        known.score = row.score;
        known.scoreMult = row.scoreMult;
        known.multiplier = MultiplierSystem.Instance.CurrentMultiplier;
    }

    public void UpdateRankMe(string? playerId) => rankMe = listPlayer.FindIndex(row => row.player_id == playerId);
}
