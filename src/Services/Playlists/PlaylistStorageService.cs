using System.Text;

namespace Starlume.Services;

/// <summary>Keeps the records of shared playlists. Whoever knows an id may read its record; only its owner may replace it.</summary>
internal static class PlaylistStorageService
{
    private const string Route = "/storage/playlists/{id}.json";
    private const int LargestRecord = 1_048_576;

    /// <summary>Beyond these, a device's oldest records make room.</summary>
    private const int MostRecords = 200;
    private const int MostBytes = 4 * LargestRecord;

    public static void Map(Server server)
    {
        server.Store.AddSchema("playlists", "CREATE TABLE playlists (id TEXT PRIMARY KEY, sender TEXT NOT NULL, record TEXT NOT NULL)");
        server.Routes.MapPut(Route, async context =>
        {
            using var body = new MemoryStream();
            await context.Request.Body.CopyToAsync(body, context.RequestAborted);
            await context.Status(Keep(server, Caller.Of(context), IdOf(context), body.ToArray()));
        });
        server.Routes.MapGet(Route, context =>
            server.Store.Query($"SELECT record FROM playlists WHERE id = {IdOf(context)}", row => row.GetString(0)) is [var record]
                ? context.Text(record, "application/json")
                : context.Status(StatusCodes.Status404NotFound));
    }

    private static string? IdOf(HttpContext context) =>
        Guid.TryParseExact(context.Request.RouteValues["id"] as string, "D", out var id) ? id.ToString() : null;

    private static int Keep(Server server, Caller caller, string? id, byte[] record)
    {
        if (record.Length > LargestRecord) return StatusCodes.Status413PayloadTooLarge;
        if (id == null || record.Length == 0 || !Ascii.IsValid(record) || record.Contains((byte)0)) return StatusCodes.Status400BadRequest;
        if (!server.Owners.Claim(caller, "playlist:" + id)) return StatusCodes.Status403Forbidden;
        server.Store.Execute($"INSERT OR REPLACE INTO playlists VALUES ({id}, {caller.TokenHash}, {Encoding.ASCII.GetString(record)})");
        server.Store.Execute($"""
            DELETE FROM playlists WHERE id IN (
                SELECT id FROM (
                    SELECT id, COUNT(*) OVER newest AS records, SUM(LENGTH(record)) OVER newest AS bytes
                    FROM playlists WHERE sender = {caller.TokenHash} WINDOW newest AS (ORDER BY rowid DESC))
                WHERE records > {MostRecords} OR bytes > {MostBytes})
            """);
        return StatusCodes.Status200OK;
    }
}
