/*
 * Registers the functions that record and read challenge scores, and the table they share. An
 * update keeps one row for each day, challenge and account; the leader and total functions read
 * only the rows of the current day. The day number comes from the server's clock, so a new day
 * starts with empty boards without any reset.
 */
using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>The boards of the three daily challenges: each account's best score since midnight, UTC. Anybody may read them.</summary>
internal static class ChallengeService
{
    private const int Places = 10;

    /// <summary>Days with scores that are kept. They are counted, not compared with the clock, which may be wrong for a while.</summary>
    private const int DaysKept = 30;

    /// <summary>
    /// The names under which scores are accepted, and the order in which boards are put into an
    /// answer.
    /// </summary>
    private static readonly string[] Keys = ["beginner", "skilled", "master"];

    public static void Map(Server server)
    {
        var store = server.Store;
        store.AddSchema("challenges",
            "CREATE TABLE challenge_scores (day INTEGER NOT NULL, challenge TEXT NOT NULL, account TEXT NOT NULL, score INTEGER NOT NULL,"
            + " PRIMARY KEY (day, challenge, account))",
            "CREATE INDEX challenge_by_score ON challenge_scores (day, challenge, score DESC)");
        server.Functions.Add("ChallengeScoreUpdate", call =>
        {
            var account = call.AccountId ?? throw Refusal.SignedOut();
            var key = call.Text("challengeType");
            var score = call.Number("score");
            // The upper bound matters because the board reads scores back with GetInt32.
            if (!Keys.Contains(key) || score is < 1 or > int.MaxValue) throw new InvalidDataException();
            // Runs before the insert, so the first score of a new day can leave 31 days in the
            // table until the next update removes the oldest. Days without scores do not count.
            store.Execute(
                $"DELETE FROM challenge_scores WHERE day NOT IN (SELECT DISTINCT day FROM challenge_scores ORDER BY day DESC LIMIT {DaysKept})");
            // The primary key turns a second score of the same day into an update that only raises
            // it: after 500, a 300 leaves 500.
            store.Execute(
                $"INSERT INTO challenge_scores VALUES ({Today()}, {key}, {account}, {score}) ON CONFLICT DO UPDATE SET score = MAX(score, {score})");
            return new { result_code = 1 };
        });
        server.Functions.Add("GetChallengeLeader", call =>
        {
            // Time until the next midnight, UTC, as hours and minutes: at 21:30 it is "2-30", and
            // at midnight exactly "24-0".
            var left = TimeSpan.FromDays(1) - server.Options.Time.GetUtcNow().TimeOfDay;
            var answer = new Dictionary<string, object> { ["leftDay"] = $"{(int)left.TotalHours}-{left.Minutes}" };
            var asked = (call.Body["challengeTypes"] as JsonArray ?? []).Select(key => $"{key}");
            // Intersect drops unknown and repeated names. A known challenge without scores still
            // gets its key, with an empty list.
            foreach (var key in Keys.Intersect(asked))
            {
                // Among equal scores the row inserted first wins. Raising a score keeps its rowid,
                // so it is the account's first entry of the day that counts, not the time of its
                // best score.
                answer[key] = store.Query($"""
                    SELECT account, name, entry.score FROM challenge_scores AS entry JOIN accounts ON accounts.id = account
                    WHERE day = {Today()} AND challenge = {key} ORDER BY entry.score DESC, entry.rowid LIMIT {Places}
                    """, row => new
                {
                    facebook_id = row.GetString(0),
                    fbUsername = row.GetString(1),
                    fbAvatar = $"social/{row.GetString(0)}/picture?type=normal",
                    score = row.GetInt32(2),
                });
            }

            return answer;
        });
        // One row for each account and day makes this a count of players, not of attempts. An
        // unknown challenge gives 0.
        server.Functions.Add("GetTotalUser", call => new
        {
            total = store.Query($"SELECT COUNT(*) FROM challenge_scores WHERE day = {Today()} AND challenge = {call.Text("challengeType")}",
                row => row.GetInt32(0))[0],
        });

        // Whole days since the Unix epoch; the integer division drops the time of day, so second
        // 172,799 is day 1 and 172,800 is day 2.
        long Today() => server.Options.Time.GetUtcNow().ToUnixTimeSeconds() / TimeSpan.SecondsPerDay;
    }
}
