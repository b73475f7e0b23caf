/*
 * Maps the HTTP routes under "/social" onto the server's accounts and store. Registering, login
 * and refresh go through MapSession, so they answer with the same session fields; the first two
 * also pass Limited, which charges the caller's address before the work and settles the charge
 * afterwards. Handlers that act for a player get the account from Me, which refuses a caller who
 * is not signed in. SendPicture picks an avatar file, and KeepPost stores a post and then prunes
 * the older ones.
 */
using System.Globalization;
using System.Net;

namespace Starlume.Services;

/// <summary>The social network: sign-in by name and passphrase, and a graph in which all players of the server are friends.</summary>
internal static class SocialService
{
    /// <summary>
    /// Both the default and the upper bound of a friends request.
    /// </summary>
    private const int MostFriends = 5000;
    private const int Avatars = 7;
    /// <summary>
    /// Bytes of the whole request body, text fields included, not of the image alone.
    /// </summary>
    private const int LargestPost = 1_500_000;
    private const int PostsKept = 5;

    public static void Map(Server server)
    {
        var (accounts, store, routes) = (server.Accounts, server.Store, server.Routes);
        store.AddSchema("social", "CREATE TABLE posts (account TEXT NOT NULL, kind TEXT NOT NULL, fields TEXT NOT NULL, image BLOB)");
        // Interpolating a form value turns a missing field into empty text, so Create and SignIn
        // get no null.
        MapSession("register", (context, form) => Limited(context, server.Limits.NewAccounts, isCounted: true,
            () => accounts.Create(Caller.Of(context), $"{form["name"]}", $"{form["passphrase"]}")));
        MapSession("login", (context, form) => Limited(context, server.Limits.Guesses, isCounted: false,
            () => accounts.SignIn(Caller.Of(context), $"{form["name"]}", $"{form["passphrase"]}")));
        // Refresh gives its session at once; Task.FromResult only fits it to what MapSession
        // awaits.
        MapSession("refresh", (context, form) => Task.FromResult(accounts.Refresh(Caller.Of(context), $"{form["token"]}")));
        routes.MapPost("/social/logout", async context =>
        {
            accounts.SignOut(Caller.Of(context), $"{(await context.Form())["token"]}");
            await context.Json(new { success = true });
        });

        routes.MapGet("/social/{id}", context =>
        {
            var me = Me(server, context);
            // For "me" the id is the caller's own. Me runs in either case, so looking up somebody
            // else needs a sign-in too.
            var id = IdIn(context) == "me" ? me : IdIn(context);
            return context.Json(new { id, name = accounts.NameOf(id) ?? throw Unknown() });
        });
        routes.MapGet("/social/{id}/picture", context => SendPicture(server, context));
        routes.MapGet("/social/me/friends", context =>
        {
            // A missing or unreadable limit means 5000. A readable one is clamped below: -3
            // becomes 0 and gives an empty list, 9000 becomes 5000.
            var limit = int.TryParse(context.Request.Query["limit"], CultureInfo.InvariantCulture, out var asked) ? asked : MostFriends;
            // Sorted by last visit, so a small limit drops those who have been away longest.
            var data = store.Query(
                $"SELECT id, name FROM accounts WHERE id <> {Me(server, context)} ORDER BY seen DESC LIMIT {Math.Clamp(limit, 0, MostFriends)}",
                row => new { id = row.GetString(0), name = row.GetString(1) });
            return context.Json(new { data });
        });
        // Everybody whom the server knows plays already.
        routes.MapGet("/social/me/invitable_friends", context => context.Json(new { data = Array.Empty<object>() }));

        routes.MapPost("/social/me/scores", async context =>
        {
            if (!int.TryParse((await context.Form())["score"], CultureInfo.InvariantCulture, out var score))
                throw new InvalidDataException();
            // The score replaces the stored one, whichever is higher.
            store.Execute($"UPDATE accounts SET score = {score} WHERE id = {Me(server, context)}");
            await context.Json(new { success = true });
        });
        routes.MapGet("/social/{app}/scores", context =>
        {
            // Called only for its refusal of callers who are signed out. The app in the path is
            // not read, so each value gives the same list.
            Me(server, context);
            var data = store.Query($"SELECT id, name, score FROM accounts WHERE score IS NOT NULL ORDER BY score DESC LIMIT 50",
                row => new { user = new { id = row.GetInt64(0), name = row.GetString(1) }, score = row.GetInt32(2) });
            return context.Json(new { data });
        });
        foreach (var kind in (string[])["feed", "photos", "apprequests"])
            routes.MapPost("/social/me/" + kind, context => KeepPost(server, context, kind));

        void MapSession(string path, Func<HttpContext, IFormCollection, Task<AccountSession>> open)
        {
            routes.MapPost("/social/" + path, async context =>
            {
                var session = await open(context, await context.Form());
                await context.Json(
                    new { user_id = session.AccountId, access_token = session.Token, expires = session.Expires.ToUnixTimeSeconds() });
            });
        }

        // Counted before the slow check, so that parallel tries count too. What was refused counts, or what succeeded.
        async Task<AccountSession> Limited(HttpContext context, Limiter<IPAddress> limiter, bool isCounted, Func<AccountSession> open)
        {
            var address = Limits.AddressOf(context);
            // Stays before the try: a refused caller has taken nothing, and the finally block
            // would otherwise give back a turn that was never used.
            if (!limiter.Take(address)) throw Refusal.TooMany();
            var isOpen = false;
            try
            {
                var session = await server.LongJobs.Run(context, open);
                isOpen = true;
                return session;
            }
            finally
            {
                // Registering (isCounted true) keeps the charge on success and returns it on
                // failure; login (false) returns it on success and keeps it on failure. An
                // exception from the job leaves isOpen false and so counts as failure.
                if (isOpen != isCounted) limiter.GiveBack(address);
            }
        }
    }

    private static string Me(Server server, HttpContext context) => server.Accounts.IdOf(Caller.Of(context)) ?? throw Refusal.SignedOut();

    private static string IdIn(HttpContext context) => (string)context.Request.RouteValues["id"]!;

    private static Refusal Unknown() => new(StatusCodes.Status404NotFound, "unknown");

    /// <summary>The avatar of the player's stored profile; until one is chosen, one that follows from the id.</summary>
    private static async Task SendPicture(Server server, HttpContext context)
    {
        var id = IdIn(context);
        // The pattern matches exactly one row, so an unknown id ends here with 404 and long.Parse
        // below sees only ids of existing accounts.
        if (server.Store.Query($"SELECT COALESCE(avatar, '') FROM accounts WHERE id = {id}", row => row.GetString(0)) is not [var chosen])
            throw Unknown();
        // "avatar_3" gives 3; empty or other text gives 0. Only this number goes into the file
        // name, not the stored text.
        var number = int.TryParse(chosen.Replace("avatar_", ""), CultureInfo.InvariantCulture, out var own) ? own : 0;
        // Candidates in order of preference: the chosen avatar, then one from 1 to 7 by the id. Id
        // 1000 leaves 6 when divided by 7, so its fallback is avatar_7.jpg. The first file that
        // exists is sent, and 404 follows if neither does.
        var file = new[] { number, 1 + long.Parse(id, CultureInfo.InvariantCulture) % Avatars }
            .Select(avatar => Path.Combine(server.Options.ContentFolder, "Resources", "avatar", $"avatar_{avatar}.jpg"))
            .FirstOrDefault(File.Exists) ?? throw Unknown();
        await context.Bytes(await File.ReadAllBytesAsync(file, context.RequestAborted), "image/jpeg");
    }

    private static async Task KeepPost(Server server, HttpContext context, string kind)
    {
        var me = Me(server, context);
        // A request that does not state its length fails this pattern as well, since null is not
        // <= 1500000. The check comes before the form is read, so that a large body is not taken
        // in first.
        if (context.Request.ContentLength is not <= LargestPost) throw new Refusal(StatusCodes.Status413PayloadTooLarge, "too_large");
        var form = await context.Form();
        using var image = new MemoryStream();
        // Without an image the stream stays empty, and the post is stored with a blob of zero
        // bytes.
        if (form.Files["image"] is { } file) await file.CopyToAsync(image, context.RequestAborted);
        // A field that was sent several times becomes one text, its values joined by commas.
        var fields = System.Text.Json.JsonSerializer.Serialize(form.ToDictionary(field => field.Key, field => $"{field.Value}"));
        var id = server.Store.Query($"INSERT INTO posts VALUES ({me}, {kind}, {fields}, {image.ToArray()}) RETURNING rowid",
            row => row.GetString(0));
        // Rowids grow with each post, so the offset skips the account's newest five and the rest
        // go; LIMIT -1 means no limit. The five are shared by all kinds: a sixth post removes the
        // oldest, be it a photo or a request.
        server.Store.Execute(
            $"DELETE FROM posts WHERE rowid IN (SELECT rowid FROM posts WHERE account = {me} ORDER BY rowid DESC LIMIT -1 OFFSET {PostsKept})");
        await context.Json(new { id = id[0] });
    }
}
