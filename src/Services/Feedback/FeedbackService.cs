/*
 * Takes the posted form, checks it in Keep and answers with a bare status: 400 for a missing or
 * overlong field, 429 for a sender over the limit, 200 once the row is stored. Senders are told
 * apart by the caller's token hash.
 */
namespace Starlume.Services;

/// <summary>Keeps what players write in the feedback form, in the table "feedback".</summary>
internal static class FeedbackService
{
    private const int LongestText = 4000;
    private const int LongestGameId = 100;
    private const int MostPerDay = 50;

    public static void Map(Server server)
    {
        server.Store.AddSchema("feedback",
            "CREATE TABLE feedback (time INTEGER NOT NULL, sender TEXT NOT NULL, game_id TEXT NOT NULL, text TEXT NOT NULL)");
        server.Routes.MapPost("/spin-off-post-user-feedback", async context =>
        {
            var form = await context.Form();
            await context.Status(Keep(server, Caller.Of(context).TokenHash, form["game_id"].ToString(), form["feedback"].ToString()));
        });
    }

    private static int Keep(Server server, string sender, string game, string text)
    {
        if (game.Length is 0 or > LongestGameId || text.Length is 0 or > LongestText) return StatusCodes.Status400BadRequest;
        var now = server.Options.Time.GetUtcNow().ToUnixTimeSeconds();
        // The limit applies to a window that moves with the clock, not to a calendar day. An entry
        // exactly 24 hours old no longer counts.
        var dayAgo = now - TimeSpan.SecondsPerDay;
        var sent =
            server.Store.Query($"SELECT COUNT(*) FROM feedback WHERE sender = {sender} AND time > {dayAgo}", row => row.GetInt32(0))[0];
        // With 49 entries in the window the 50th is still stored, and the next is refused. Refused
        // texts are not inserted, so retrying does not lengthen the wait.
        if (sent >= MostPerDay) return StatusCodes.Status429TooManyRequests;
        server.Store.Execute($"INSERT INTO feedback VALUES ({now}, {sender}, {game}, {text})");
        return StatusCodes.Status200OK;
    }
}
