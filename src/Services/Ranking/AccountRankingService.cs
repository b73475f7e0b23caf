/*
 * Keeps two copies of what a profile shows to other players: an entry on the worldwide board and a
 * JSON record in public_records. Publish writes both from a profile, Friends reads the records and
 * Players reads the board. Song boards are filled apart from that, by SongTop and SongScore, which
 * both go through Enter and take the score from the request. Map has to come before Publish,
 * because it adds the table that Publish writes to.
 */
using System.Globalization;
using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>
/// The cloud functions that rank signed-in players: worldwide, among friends and on each song. Names always come from the
/// accounts, never from a request. Anybody may read the worldwide lists.
/// </summary>
internal sealed class AccountRankingService(Server server)
{
    private const string Worldwide = "players";
    private const int Accepted = 1;
    private const int NotRanked = -1;
    private const int MostFriends = 5000;
    /// <summary>
    /// Counts shared song keys before their values are checked, so an entry that Publish then skips
    /// still uses up one of the 500.
    /// </summary>
    private const int MostSongs = 500;
    private const int LongestSongKey = 40;

    /// <summary>Of all friends' records in one answer. The longest ones are left out.</summary>
    private const int LongestAnswer = 1_000_000;

    private const int HighestMultiplier = 100;
    private const int HighestLevel = 100_000;

    /// <summary>From here on, ids are those of a player's own songs, which mean another song on every machine.</summary>
    private const int FirstOwnSong = 100_000;

    private long Now => server.Options.Time.GetUtcNow().ToUnixTimeMilliseconds();

    public static void Map(Server server)
    {
        server.Store.AddSchema("account_ranking", "CREATE TABLE public_records (account TEXT PRIMARY KEY, record TEXT NOT NULL)");
        var service = new AccountRankingService(server);
        server.Functions.Add("QueryLevelRankFriendsInParse", service.Friends);
        server.Functions.Add("GetGlobalRanking", service.Players);
        server.Functions.Add("GetEachSongTop100", call => service.SongTop(call, isMultiplied: false));
        server.Functions.Add("GetSongLeadMult", call => service.SongTop(call, isMultiplied: true));
        server.Functions.Add("SongScoreUpdate", service.SongScore);
    }

    /// <summary>Copies what other players may see out of a profile that is being stored.</summary>
    public static void Publish(Server server, string id, JsonObject profile)
    {
        // An account without a name gets neither a board entry nor a record; what was published
        // for it earlier stays as it is.
        if (server.Accounts.NameOf(id) is not { } name) return;
        var songs = new JsonObject();
        var (stars, crowns) = (0, 0);
        foreach (var (key, value) in (profile["new_song_data"] as JsonObject ?? []).Where(song => IsSharedSong(song.Key)).Take(MostSongs))
        {
            if (value is not JsonObject song || song.Number("score") < 0) continue;
            songs[key] = new JsonObject
            {
                ["star"] = song.Whole("star", 6),
                ["crown"] = song.Whole("crown", 3),
                ["score"] = song.Whole("score"),
                ["scoreMult"] = song.Whole("scoreMult"),
            };
            // The total takes at most 3 stars from a song, although the song's own record keeps up
            // to 6: a song with 5 stars is stored with 5 and adds 3.
            stars += song.Whole("star", 3);
            crowns += song.Whole("crown", 3);
        }

        var level = profile.Whole("level", HighestLevel);
        var record = new JsonObject
        {
            ["id"] = id,
            ["name"] = name,
            ["level"] = level,
            ["totalStar"] = stars,
            ["totalCrown"] = crowns,
            ["multiplier"] = Math.Max(1, profile.Whole("multiplier", HighestMultiplier)),
            ["isVip"] = profile.Whole("isVip", 1),
            ["country"] = profile.Country("country"),
        };
        // 12 crowns at level 30 give 120000 + 3000 = 123000, so 100 levels weigh as much as one
        // crown. The limits keep the sum within an int: at most 500 * 3 * 10000 + 100000 * 100 =
        // 25 million. The score may fall because it mirrors the profile as it is now, not a best
        // result.
        server.Boards.Submit(Worldwide, id, crowns * 10000 + level * 100, record, mayFall: true);
        // Added only after Submit, which has already turned the record into text. The board entry
        // therefore stays short, and only the friends' record carries the songs.
        record["new_rank"] = songs;
        server.Store.Execute($"INSERT OR REPLACE INTO public_records VALUES ({id}, {record.ToJsonString()})");
    }

    private object Friends(CloudCall call)
    {
        if (call.AccountId == null) throw Refusal.SignedOut();
        if (call.Body["friends_id"] is not JsonArray { Count: <= MostFriends } ids) throw new InvalidDataException();
        // Adds up the lengths from the shortest record to the longest and keeps rows while the sum
        // fits. Records of 300, 400 and 500 kB give sums of 300, 700 and 1200 kB, so the last is
        // dropped. Ordering by rowid as well gives records of equal length separate sums. Ids
        // without a record yield no row, and repeated ids yield one, so ToDictionary meets no
        // duplicate key.
        var data = server.Store.Query($"""
            SELECT account, record FROM public_records JOIN (
                SELECT rowid AS id, SUM(octet_length(record)) OVER (ORDER BY octet_length(record), rowid) AS length
                FROM public_records WHERE account IN (SELECT value FROM json_each({ids.ToJsonString()}))) ON public_records.rowid = id
            WHERE length <= {LongestAnswer}
            """, row => KeyValuePair.Create(row.GetString(0), new StoredJson(row.GetString(1))));
        return new { result_code = Accepted, extra = "", data = data.ToDictionary(), server_time = Now };
    }

    private object Players(CloudCall call)
    {
        var me = Reader(call);
        // A limit above 100 is cut to 100. A missing one reads as 0 and gives an empty page, while
        // index_me is still filled in.
        var page = server.Boards.Page(Worldwide, call.Body.Whole("skip_index"), call.Body.Whole("limit", BoardValues.PageSize));
        var data = page.Select(entry => new
        {
            user_id = entry.Player,
            user_name = entry.Info.Text("name"),
            level = entry.Info.Number("level"),
            total_crown = entry.Info.Number("totalCrown"),
            total_star = entry.Info.Number("totalStar"),
            total_ranking = (long)entry.Score,
            country = entry.Info.Text("country"),
            isVip = entry.Info.Number("isVip"),
        });
        return new { result_code = Accepted, extra = "", index_me = RankOf(Worldwide, me), data, server_time = Now };
    }

    /// <summary>Asking for a song's list also enters the asking player's best score.</summary>
    private object SongTop(CloudCall call, bool isMultiplied)
    {
        var me = Reader(call);
        var boards = SongBoards(call, isMultiplied);
        // Entered before the page is read, so the answer already shows the new score and rank. A
        // guest only reads.
        if (me != null) Enter(call, boards, call.Body, call.Body.Whole("is_vip", 1));
        // SongBoards puts the board for everybody first and the one for the multiplier last. On
        // the plain list both ends are the same board, so the flag changes nothing there.
        var board = (call.Body.Flag("byCurMult") ? boards.LastOrDefault() : boards.FirstOrDefault()) ?? "";
        var data = server.Boards.Page(board, 0, BoardValues.PageSize).Select(entry => new
        {
            facebook_id = entry.Player,
            facebook_name = entry.Info.Text("name"),
            level = entry.Info.Number("level"),
            score = (int)entry.Score,
            rank = entry.Rank,
            isVip = entry.Info.Number("isVip"),
            multiplier = entry.Info.Number("multiplier"),
            country = entry.Info.Text("country"),
        });
        return new { result_code = Accepted, index_me = RankOf(board, me), data };
    }

    private object SongScore(CloudCall call)
    {
        var row = call.Record("profile");
        call.RequireAccount(row.Text("facebook_id"));
        // Score, level and country come from the profile in the request, but the song and the
        // multiplier come from the body around it.
        Enter(call, SongBoards(call, call.Body.Flag("usingMult")), row, row.Whole("isVip", 1));
        return new { result_code = Accepted };
    }

    /// <summary>
    /// Needs a signed-in caller: SongTop makes sure through Reader, SongScore through
    /// RequireAccount. A score below 1 or a missing one enters nothing, so a list can be requested
    /// without a score. Submit keeps the best score, and a lower one leaves the stored level,
    /// country and multiplier alone too.
    /// </summary>
    private void Enter(CloudCall call, string[] boards, JsonObject row, int isVip)
    {
        if (row.Whole("score") < 1) return;
        var info = new JsonObject
        {
            ["name"] = server.Accounts.NameOf(call.AccountId!),
            ["level"] = row.Whole("level", HighestLevel),
            ["isVip"] = isVip,
            ["multiplier"] = MultiplierOf(call),
            ["country"] = row.Country("country"),
        };
        foreach (var board in boards) server.Boards.Submit(board, call.AccountId!, row.Whole("score"), info);
    }

    /// <summary>The song's board for everybody, then the one for the caller's multiplier. None for a player's own song.</summary>
    private static string[] SongBoards(CloudCall call, bool isMultiplied)
    {
        // A positive song_id wins over qvn_id. Song 12 with multiplier 3 gives "song:all:12" and
        // "song:3:12", or just "song:plain:12" when not multiplied. The order matters to SongTop.
        var song = call.Number("song_id") is > 0 and var id ? id.ToString(CultureInfo.InvariantCulture) : call.Text("qvn_id");
        return !IsSharedSong(song) ? [] : isMultiplied ? [$"song:all:{song}", $"song:{MultiplierOf(call)}:{song}"] : [$"song:plain:{song}"];
    }

    private static int MultiplierOf(CloudCall call) => Math.Max(1, call.Body.Whole("multiplier", HighestMultiplier));

    /// <summary>
    /// Keys that are not numbers count as shared: "99999" and "abc" pass, "100000" does not.
    /// </summary>
    private static bool IsSharedSong(string key) => key.Length is > 0 and <= LongestSongKey
        && !(long.TryParse(key, CultureInfo.InvariantCulture, out var id) && id >= FirstOwnSong);

    /// <summary>The account for which a list is read; null for a guest, whose profile may still hold an old id.</summary>
    private static string? Reader(CloudCall call)
    {
        if (call.AccountId == null || call.Text("user_id").Length == 0) return null;
        call.RequireAccount(call.Text("user_id"));
        return call.AccountId;
    }

    /// <summary>
    /// A guest's null account matches no entry, so the answer is -1, as for a player who is not on
    /// the board.
    /// </summary>
    private int RankOf(string board, string? account) => server.Boards.EntryOf(board, account)?.Rank ?? NotRanked;
}
