/*
 * Keeps one table row per counted play and answers both routes with the current ranking. A posted
 * play passes through Count, which clears out old days and applies the daily limit, before Ranking
 * reads the table, so the reply already includes it. Days are whole UTC days since 1970, taken
 * from the server's time provider.
 */
using System.Globalization;

namespace Starlume.Services;

/// <summary>Counts finished games and ranks the songs by their plays of the last seven days.</summary>
internal static class SongChartService
{
    private const int Days = 7;
    private const int Places = 50;

    /// <summary>Plays of one device that count in a day.</summary>
    private const int MostPerDay = 100;

    /// <summary>Days with plays that are kept. They are counted, not compared with the clock, which may be wrong for a while.</summary>
    private const int DaysKept = 30;

    public static void Map(Server server)
    {
        server.Store.AddSchema("song_chart", "CREATE TABLE song_plays (day INTEGER NOT NULL, sender TEXT NOT NULL, song INTEGER NOT NULL)",
            "CREATE INDEX song_plays_by_day ON song_plays (day, sender)");
        server.Routes.MapGet("/chart/week", context => context.Json(new { songs = Ranking(server) }));
        server.Routes.MapPost("/chart/play", async context =>
        {
            var form = await context.Form();
            // A missing, unreadable or non-positive song number ends here, before anything is
            // stored.
            if (!int.TryParse(form["song"], CultureInfo.InvariantCulture, out var song) || song < 1)
            {
                await context.Status(StatusCodes.Status400BadRequest);
                return;
            }

            Count(server, Caller.Of(context).TokenHash, song);
            await context.Json(new { songs = Ranking(server) });
        });
    }

    private static long Today(Server server) => server.Options.Time.GetUtcNow().ToUnixTimeSeconds() / TimeSpan.SecondsPerDay;

    private static void Count(Server server, string sender, int song)
    {
        var today = Today(server);
        // Old days are cleared only at the first play of a day, before it is inserted, so up to 31
        // days can be present afterwards.
        if (server.Store.Query($"SELECT 1 FROM song_plays WHERE day = {today} LIMIT 1", _ => true).Count == 0)
        {
            server.Store.Execute(
                $"DELETE FROM song_plays WHERE day NOT IN (SELECT DISTINCT day FROM song_plays ORDER BY day DESC LIMIT {DaysKept})");
        }

        // Limit check and insert are one statement. With 99 plays today the next is stored; with
        // 100 nothing is, and the caller still gets the ranking.
        server.Store.Execute($"""
            INSERT INTO song_plays SELECT {today}, {sender}, {song}
            WHERE (SELECT COUNT(*) FROM song_plays WHERE day = {today} AND sender = {sender}) < {MostPerDay}
            """);
    }

    /// <summary>
    /// If today is day 100, days 94 to 100 count. The upper bound leaves out plays dated ahead by a
    /// wrong clock. Equal counts are ordered by song number, which keeps the list stable.
    /// </summary>
    private static object Ranking(Server server) => server.Store.Query(
        $"""
        SELECT song, COUNT(*) AS plays FROM song_plays WHERE day > {Today(server) - Days} AND day <= {Today(server)}
        GROUP BY song ORDER BY plays DESC, song LIMIT {Places}
        """,
        row => new { id = row.GetInt32(0), plays = row.GetInt32(1) });
}
