using System.Globalization;

namespace Starlume.Services;

/// <summary>Counts finished games and ranks the songs by their plays of the last seven days.</summary>
internal static class SongChartService
{
    private const int Days = 7;
    private const int Places = 50;

    /// <summary>Plays of one device that count in a day; it also bounds the table.</summary>
    private const int MostPerDay = 100;

    public static void Map(Server server)
    {
        server.Store.AddSchema("song_chart", "CREATE TABLE song_plays (day INTEGER NOT NULL, sender TEXT NOT NULL, song INTEGER NOT NULL)");
        server.Routes.MapGet("/chart/week", context => context.Json(new { songs = Ranking(server) }));
        server.Routes.MapPost("/chart/play", async context =>
        {
            var form = context.Request.HasFormContentType ? await context.Request.ReadFormAsync() : FormCollection.Empty;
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
        server.Store.Execute($"DELETE FROM song_plays WHERE day <= {today - Days}");
        server.Store.Execute($"""
            INSERT INTO song_plays SELECT {today}, {sender}, {song}
            WHERE (SELECT COUNT(*) FROM song_plays WHERE day = {today} AND sender = {sender}) < {MostPerDay}
            """);
    }

    private static object Ranking(Server server) => server.Store.Query(
        $"SELECT song, COUNT(*) AS plays FROM song_plays WHERE day > {Today(server) - Days} GROUP BY song ORDER BY plays DESC, song LIMIT {Places}",
        row => new { id = row.GetInt32(0), plays = row.GetInt32(1) });
}
