/*
 * Turns each kind of ranking list into share rows and sends them to SocialPost. For boards,
 * ShareWindow.Around picks the player and two neighbours and returns null when the player is not
 * listed. The two global boards then build a substitute from other rows, while a single result
 * skips the window. Everything ends in Send, where a null request still goes on, so that
 * SocialPost can tell the player.
 */
namespace Starlume;

/// <summary>Shares the player's place on each kind of board, or says why that is not possible.</summary>
public static class BoardShare
{
    private static PlayerDataModel Profile => PlayerDataService.Instance.GetPlayerData();

    /// <summary>The name on the player's own row: that of the account, or a guest's.</summary>
    public static string OwnName => Profile.facebook_name.Length > 0 ? Profile.facebook_name : Profile.username;

    /// <param name="isMultiplied">The board shows the scores with their multipliers.</param>
    public static void SongFriends(ConfigSongDataItem song, List<InfoPlayerInSong>? records, bool isMultiplied)
    {
        // The rank is the position in the list, so the records must come in rank order.
        var board = (records ?? []).Select((record, index) => new RawDataUserShare
        {
            rank = index + 1,
            fbId = record.player_id,
            name = record.player_name,
            score = isMultiplied ? record.scoreMult : record.score,
        });
        // A player at index 4 of 10 goes out with the rows at 5 and 3, and indexMe 2.
        Send(ShareWindow.Around(TYPESCENESHARE.friendSongLeaderboard, [.. board], Profile.facebook_id), song);
    }

    /// <param name="ownScore">When given, a player outside the list is shown beside its last two rows.</param>
    public static void SongGlobal(ConfigSongDataItem song, SongRankingGlobal? answer, int? ownScore = null)
    {
        const TYPESCENESHARE scene = TYPESCENESHARE.globalSongLeaderboard;
        var board = (answer?.data ?? []).ConvertAll(record => new RawDataUserShare
        {
            rank = record.rank,
            fbId = record.facebook_id,
            name = record.facebook_name,
            score = record.score,
        });
        var request = ShareWindow.Around(scene, board, Profile.facebook_id);
        // A board with rows implies an answer, which makes reading index_me below valid.
        if (request == null && board.Count > 0 && ownScore is { } score)
        {
            var own =
                new RawDataUserShare
                {
                    rank = Math.Max(0, answer!.index_me),
                    fbId = Profile.facebook_id,
                    name = OwnName,
                    score = score,
                    me = true,
                };
            // With ranks 99 and 100 last and the player at 250, the rows are 250, 100, 99, and the
            // player is third in rank order. If the board has one row, ShareWindow.Of adds a
            // filler and lowers indexMe to 2.
            request = ShareWindow.Of(scene, [own, .. board.TakeLast(2).Reverse().Select(ShareWindow.Anonymous)], indexMe: 3);
        }

        Send(request, song);
    }

    public static void Friends(List<OnePlayerRankingData>? friends)
    {
        var board = (friends ?? []).Select((friend, index) => Row(index, friend.id, friend.name, friend.level, friend.totalCrown)).ToList();
        var request = ShareWindow.Around(TYPESCENESHARE.friendLeaderboard, board, Profile.facebook_id);
        // Counts the whole board, not the three rows that are sent.
        request?.totalFriends = board.Count;
        Send(request);
    }

    /// <summary>A player outside the list shares its first three.</summary>
    public static void Global(List<GlobalRankingPlayer>? players, int indexMe)
    {
        const TYPESCENESHARE scene = TYPESCENESHARE.globalLeaderboard;
        var board =
            (players ?? []).Select((player, index) => Row(index, player.user_id, player.user_name, player.level, player.total_crown))
                .ToList();
        var request = ShareWindow.Around(scene, board, Profile.facebook_id);
        if (request == null && board.Count > 0)
        {
            board[0].me = true;
            // indexMe points at the marked first row. With two players a filler lowers it to 0,
            // and ShareWindow.Of raises it to 1 again.
            request = ShareWindow.Of(scene, [.. board.Take(3).Select(ShareWindow.Anonymous)], indexMe: 1);
        }

        // Replaces the rank that Around took from the list position. This indexMe is the caller's
        // value for the whole ranking, unlike the request's indexMe, which counts within the rows
        // sent.
        request?.myRank = indexMe;
        Send(request);
    }

    /// <param name="stars">Stars and crowns reached, 0 to 6.</param>
    public static void Result(ConfigSongDataItem song, int score, int stars)
    {
        var scene = GlobalService.Instance.IsChallengeMode ? TYPESCENESHARE.challengeResult : TYPESCENESHARE.normalResultScore;
        var own =
            new RawDataUserShare
            {
                fbId = Profile.facebook_id,
                name = OwnName,
                level = Profile.Level,
                score = score,
                totalCrown = stars,
                me = true,
            };
        // One row without fillers; indexMe keeps its default of 1, which is this row.
        Send(new() { typeScene = scene.ToString(), rawDataUser = [own] }, song);
    }

    private static RawDataUserShare Row(int index, string? id, string? name, int level, int crowns) =>
        new() { rank = index + 1, fbId = id, name = name, level = level, totalCrown = crowns };

    private static void Send(ShareDataRepones? request, ConfigSongDataItem? song = null)
    {
        request?.songName = song?.songName;
        SocialPost.Instance.Share(request);
    }
}
