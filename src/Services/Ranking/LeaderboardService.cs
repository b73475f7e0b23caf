/*
 * Answers the HTTP routes of the player boards. Handle wraps each answer in a body and turns a
 * Refusal into the error envelope. Users are registered through BoardUsers first, because Submit
 * accepts scores only for a known id that the caller owns. Submit and Read both pass the board's
 * name through Checked, and that name is used unchanged as the key in the server's Boards.
 */
using System.Globalization;
using System.Text.Json.Nodes;
using System.Text.RegularExpressions;

namespace Starlume.Services;

/// <summary>The player boards: stars, crowns, score and songs played, worldwide and by country. They need no account.</summary>
internal sealed partial class LeaderboardService(Server server)
{
    private const string Path = "/ranking/spin-off/";
    private const string Bundle = "com.ovn.popshimmer";
    /// <summary>
    /// With two keys for each entry, one request writes to at most 8 boards.
    /// </summary>
    private const int MostEntries = 4;
    private const int MostKeys = 2;
    /// <summary>
    /// Just these members of "metrics" are stored and shown to others as customInfo; a missing or
    /// negative one becomes 0.
    /// </summary>
    private static readonly string[] Counts = ["level", "star", "crown", "score", "uniqueSongPlayed"];

    private readonly BoardUsers _users = new(server);

    public static void Map(Server server)
    {
        var service = new LeaderboardService(server);
        server.Routes.MapPost(Path + "users", Handle(context => service._users.Create(Caller.Of(context), context.JsonBody())));
        server.Routes.MapPut(Path + "users", Handle(context => service._users.Update(Caller.Of(context), context.JsonBody())));
        server.Routes.MapPost(Path + "leaderboards", Handle(context => service.Submit(Caller.Of(context), context.JsonBody())));
        server.Routes.MapGet(Path + "leaderboards", Handle(context => service.Read(context.Request.Query)));
    }

    /// <summary>This service has its own envelopes for answers and for errors.</summary>
    private static RequestDelegate Handle(Func<HttpContext, object> answer) => async context =>
    {
        try
        {
            // The answer is worked out before anything is written, so a Refusal can still set the
            // status. Read ends in ToList for that reason: a lazy list would run its queries only
            // while being written. Other exceptions, such as InvalidDataException, pass through.
            await context.Json(new { body = answer(context) });
        }
        catch (Refusal refusal)
        {
            context.Response.StatusCode = refusal.Status;
            await context.Json(new { error = "refused", message = refusal.Message, statusCode = refusal.Status });
        }
    };

    private object Submit(Caller caller, JsonObject request) => server.Store.Transaction<object>(() =>
    {
        var id = request.Text("firebaseId");
        if (_users.Find(id) == null) throw new Refusal(StatusCodes.Status404NotFound, "unknown user");
        if (!server.Owners.Owns(caller, id)) throw Refusal.NotYours();
        if (request["data"] is not JsonArray { Count: <= MostEntries } entries) throw new InvalidDataException();
        foreach (var entry in entries)
        {
            if (entry is not JsonObject record || record["keys"] is not JsonArray { Count: <= MostKeys } keys
                || record["metrics"] is not JsonObject metrics)
                throw new InvalidDataException();
            // One object serves all keys of the entry, which works because Boards.Submit stores it
            // as text. The score itself is read with Amount and keeps its fraction, unlike these
            // whole numbers.
            var info = new JsonObject(Counts.Select(name => KeyValuePair.Create(name, (JsonNode?)metrics.Whole(name))));
            foreach (var key in keys) server.Boards.Submit(Checked(key?.ToString()), id, metrics.Amount("primaryScore"), info);
        }

        return true;
    });

    /// <summary>A page of a board, or with "firebaseId" only that player's row.</summary>
    private object Read(IQueryCollection query)
    {
        var board = Checked(query["key"]);
        // A player who is not on the board gives an empty list, not an error.
        var entries = query.TryGetValue("firebaseId", out var id)
            ? server.Boards.EntryOf(board, id.ToString()) is { } own ? [own] : []
            : server.Boards.Page(board, Number("offset", 0), Math.Min(BoardValues.PageSize, Number("limit", BoardValues.PageSize)));
        // Rank 5 on a board of 200 gives a rankPercentage of 0.025. The size cannot be 0 where it
        // divides, since a row exists only on a board that has entries.
        var size = server.Boards.SizeOf(board);
        // A repaired database may lack a player whose score it still has.
        return entries.Select(entry => (entry, user: _users.Find(entry.Player)!)).Where(row => row.user != null).Select(row => new
        {
            row.user.firebaseId,
            row.user.name,
            row.user.avatar,
            row.user.region,
            rank = row.entry.Rank,
            rankPercentage = (float)row.entry.Rank / size,
            customInfo = row.entry.Info,
        }).ToList();

        // Takes digits only, so "-1", "+5" and text fall back to the usual value. A limit of 500
        // is cut to 100 by the caller.
        int Number(string name, int usual) =>
            int.TryParse(query[name], NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : usual;
    }

    /// <summary>
    /// The pattern runs first, so the split surely has a second part. Submitting creates a board
    /// under any name that gets through, so this check also limits their number: global, 676 letter
    /// pairs or empty, times 4 orders, makes 2712.
    /// </summary>
    private static string Checked(string? key) => key != null && BoardKey().IsMatch(key) && key.Split(':')[1] == Bundle
        ? key
        : throw new Refusal(StatusCodes.Status400BadRequest, "unknown board");

    /// <summary>
    /// The third part may be empty, which is also what a region becomes when it is not two letters.
    /// </summary>
    [GeneratedRegex(@"^leaderboard:[^:]+:(global|[a-z]{2}|):highest:(star_crown|crown_star|score_star|unique_song_star)\z")]
    private static partial Regex BoardKey();
}
