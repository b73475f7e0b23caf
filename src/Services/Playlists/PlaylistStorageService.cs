/*
 * A PUT goes through Keep, which checks the bytes, asks Claim whether the caller may write, stores
 * the record and then trims what that device holds; its status is the whole answer. Records live
 * in the playlists table, while the right to replace them is kept apart in server.Owners, under
 * "playlist:" and the id. Trimming a record here does not withdraw that right.
 */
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

    /// <summary>
    /// Parsing takes either letter case and ToString writes lower case, so an id has one spelling
    /// in the table and in the owner's key. Null means that it is no GUID with hyphens.
    /// </summary>
    private static string? IdOf(HttpContext context) =>
        Guid.TryParseExact(context.Request.RouteValues["id"] as string, "D", out var id) ? id.ToString() : null;

    /// <summary>
    /// A record belongs to the device that first sent it, and to that device's account, since a profile moves between devices.
    /// </summary>
    private static bool Claim(Server server, Caller caller, string id)
    {
        var key = "playlist:" + id;
        if (server.Accounts.IdOf(caller) is not { } account) return server.Owners.Claim(caller, key);
        // Accounts stand among the owners as callers too. A device's hash has only hexadecimal
        // digits, so the "account:" in front keeps the two apart.
        var holder = new Caller("account:" + account);
        // The sender may have signed in only after sharing.
        var isOwner = server.Owners.Owns(holder, key) || server.Owners.Claim(caller, key)
            || server.Store.Query($"SELECT sender FROM playlists WHERE id = {id}", row => new Caller(row.GetString(0)))
                .Exists(sender => server.Accounts.IdOf(sender) == account);
        // From now on the account passes the first test above from any of its devices, whoever
        // sent the record.
        if (isOwner) server.Owners.Grant(holder, key);
        return isOwner;
    }

    private static int Keep(Server server, Caller caller, string? id, byte[] record)
    {
        if (record.Length > LargestRecord) return StatusCodes.Status413PayloadTooLarge;
        // In pure ASCII a character is a byte, so LENGTH in the query below counts bytes; a NUL
        // would end that count early.
        if (id == null || record.Length == 0 || !Ascii.IsValid(record) || record.Contains((byte)0)) return StatusCodes.Status400BadRequest;
        if (!Claim(server, caller, id)) return StatusCodes.Status403Forbidden;
        // Replacing removes the old row and inserts a new one, so a rewritten record counts as the
        // newest, and as one of the device that wrote it last.
        server.Store.Execute($"INSERT OR REPLACE INTO playlists VALUES ({id}, {caller.TokenHash}, {Encoding.ASCII.GetString(record)})");
        // Counts and sums run from the newest row to the oldest. With five records of 1,048,576
        // bytes the fourth reaches 4,194,304 and stays, the fifth reaches 5,242,880 and goes. The
        // record just written is within both limits by itself.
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
