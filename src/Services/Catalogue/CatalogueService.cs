/*
 * Serves the catalogue's HTTP routes from one instance that Map creates for a server. Open wraps
 * each handler: it turns a refusal into an error document, sets the time headers and sends the
 * answer. SignedIn puts a check of the access token in front of that. A client gets its tokens
 * from init with an access key, or from refresh with a refresh token, and then sends the access
 * token in "x-access-token" with searches, song requests and license requests.
 */
using System.Globalization;
using System.IO.Compression;
using System.Text.Json;

namespace Starlume.Services;

/// <summary>The content service below "/v4": sign-in, songs, artists and rights. Also the recommendations.</summary>
internal sealed class CatalogueService
{
    private readonly Lazy<Catalogue> _catalogue;
    private readonly AccessTokens _tokens;
    private readonly TimeProvider _time;

    private CatalogueService(ServerOptions options)
    {
        // A load that throws is not remembered in this mode, so the next request tries again.
        // Threads that arrive together may each build a catalogue, but they all go on with the one
        // that is published first.
        _catalogue = new(() => new Catalogue(options.ContentFolder), LazyThreadSafetyMode.PublicationOnly);
        _tokens = new AccessTokens(options.Time);
        _time = options.Time;
    }

    private Catalogue Catalogue => _catalogue.Value;
    /// <summary>
    /// Reads the clock at each use, so the received and sent headers of one answer can differ.
    /// </summary>
    private string Now => _time.GetUtcNow().ToUnixTimeMilliseconds().ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// The search handlers read service.Catalogue inside their lambdas, so mapping the routes does
    /// not load the catalogue; the first request that needs it does.
    /// </summary>
    public static void Map(Server server)
    {
        var service = new CatalogueService(server.Options);
        var routes = server.Routes;
        routes.MapPost("/v4/init", service.Open(service.SignIn));
        routes.MapPost("/v4/refresh", service.Open(service.Refresh));
        routes.MapGet("/v4/search", service.SignedIn(request => SongSearch.Run(service.Catalogue, new PagedQuery(request.Query))));
        routes.MapGet("/v4/artists", service.SignedIn(request => ArtistSearch.Run(service.Catalogue, new PagedQuery(request.Query))));
        routes.MapGet("/v4/song/{id}", service.SignedIn(service.Song));
        routes.MapPost("/v4/license", service.Open(service.License));
        routes.MapGet("/recommend", service.Open(request => Task.FromResult(service.Recommend(request))));
    }

    /// <summary>
    /// A body that is the JSON literal null deserializes to null without an error. Throwing
    /// JsonException for it makes Open answer 400, as for malformed JSON.
    /// </summary>
    private static async Task<T> Body<T>(HttpRequest request) =>
        await JsonSerializer.DeserializeAsync<T>(request.Body, cancellationToken: request.HttpContext.RequestAborted)
            ?? throw new JsonException();

    /// <summary>
    /// The pattern fails when access_key is absent or null, so Contains only sees a real key, and
    /// both cases end as 401.
    /// </summary>
    private async Task<object> SignIn(HttpRequest request) =>
        await Body<Credentials>(request) is { access_key: { } key } && Catalogue.Settings.AccessKeys.Contains(key)
            ? Session(request)
            : throw CatalogueException.Unauthorized("Unknown access key");

    /// <summary>
    /// The token is checked with the same kind and the same Caller value that Session passes when
    /// it issues one. Success answers with a new pair, not only a new access token.
    /// </summary>
    private async Task<object> Refresh(HttpRequest request) =>
        _tokens.IsValid((await Body<Credentials>(request)).refresh_token, TokenKind.Refresh, Caller.Of(request.HttpContext))
            ? Session(request)
            : throw CatalogueException.Unauthorized("The refresh token is invalid or has expired");

    private object Session(HttpRequest request) => new
    {
        game = "Starlume",
        // The files are served by FileService, under the host name by which the caller knows this server.
        media = $"{request.Scheme}://{request.Host}/",
        refresh_token = _tokens.Issue(TokenKind.Refresh, Caller.Of(request.HttpContext)),
        token = _tokens.Issue(TokenKind.Access, Caller.Of(request.HttpContext)),
        game_id = "starlume",
        product_code = "sl",
    };

    /// <summary>
    /// The route template supplies "id", hence the "!". An id that Find does not know becomes a
    /// 404.
    /// </summary>
    private object Song(HttpRequest request) =>
        CatalogueJson.SingleSong(Catalogue,
            Catalogue.Find((string)request.RouteValues["id"]!) ?? throw CatalogueException.NotFound("song"));

    /// <summary>
    /// Awaits its body, which the synchronous handlers of SignedIn cannot do. It is therefore
    /// mapped through Open and has to call RequireToken itself, before it reads anything.
    /// </summary>
    private async Task<object> License(HttpRequest request)
    {
        RequireToken(request);
        // Unknown ids are dropped silently and repeated ones count once: for a, x, a with only a
        // in the catalogue, the total is 1. A missing list gives a total of 0.
        var offered = ((await Body<SongIds>(request)).song_ids ?? []).Where(id => Catalogue.Find(id) != null).Distinct().ToList();
        return new { total = offered.Count, data = offered };
    }

    private object Recommend(HttpRequest request)
    {
        // Find gives null for an unknown id, and OfType drops those nulls, so Similar receives
        // known songs only, each once.
        var played = request.Query["ids"].ToString().Split(',').Distinct().Select(Catalogue.Find).OfType<CatalogueSong>().ToList();
        return new { success = true, data = new { song_ids = Catalogue.Similar(played).Select(song => song.Id) } };
    }

    /// <summary>
    /// Refuses by throwing, so it must run inside a handler that Open awaits; elsewhere nothing
    /// would turn the exception into a 401.
    /// </summary>
    private void RequireToken(HttpRequest request)
    {
        if (!_tokens.IsValid(request.Headers["x-access-token"], TokenKind.Access, Caller.Of(request.HttpContext)))
            throw CatalogueException.Unauthorized("The token is invalid or has expired");
    }

    private RequestDelegate SignedIn(Func<HttpRequest, object> handle) => Open(request =>
    {
        RequireToken(request);
        return Task.FromResult(handle(request));
    });

    /// <summary>
    /// Answers with the handler's result or with an error document, and with the times from which the client sets its clock.
    /// </summary>
    private RequestDelegate Open(Func<HttpRequest, Task<object>> handle) => async context =>
    {
        var headers = context.Response.Headers;
        // Set before the handler runs, so that the difference to the sent time covers the work on
        // the request.
        headers["x-honeycomb-timestamp-server-received"] = Now;
        object answer;
        try
        {
            // A refusal has to be thrown by the time the handler's task ends. Sequences that are
            // still lazy in the answer are only evaluated in Send, outside this try.
            answer = await handle(context.Request);
        }
        catch (Exception exception) when (exception is CatalogueException or JsonException)
        {
            // A JsonException gets a fixed message, so the parser's own text does not reach the
            // client. Other exception types are not caught here.
            var refusal = exception as CatalogueException ?? CatalogueException.BadRequest("The body is not the expected JSON");
            context.Response.StatusCode = refusal.Status;
            // The code is the status with a zero appended: 404 gives 4040.
            answer = new { error = new { code = refusal.Status * 10, message = refusal.Message, detail = "" } };
        }

        // The client's time is echoed only if it parses as a whole number; otherwise the answer
        // lacks this header.
        if (long.TryParse(context.Request.Headers["x-honeycomb-timestamp-client-sent"], CultureInfo.InvariantCulture, out var sent))
            headers["x-honeycomb-timestamp-client-sent"] = sent.ToString(CultureInfo.InvariantCulture);
        headers["x-honeycomb-sampling-status"] = "true";
        headers["x-honeycomb-sampling-value"] = "1";
        // Taken as late as possible, yet before Send, because headers can no longer change once
        // the body has started.
        headers["x-honeycomb-timestamp-server-sent"] = Now;
        await Send(context, answer);
    };

    private static Task Send(HttpContext context, object answer)
    {
        if (!context.Request.Headers.AcceptEncoding.ToString().Contains("gzip")) return context.Json(answer);
        var packed = new MemoryStream();
        // The gzip stream must be closed before the bytes are taken, since closing writes the end
        // of the compressed data. ToArray still works on the memory stream that is closed along
        // with it.
        using (var gzip = new GZipStream(packed, CompressionLevel.Fastest)) JsonSerializer.Serialize(gzip, answer);
        context.Response.Headers.ContentEncoding = "gzip";
        return context.Bytes(packed.ToArray(), "application/json; charset=utf-8");
    }

    /// <summary>
    /// Serves both init and refresh, each of which reads one of the two values. The names are the
    /// JSON keys, matched with regard to case, so renaming one breaks sign-in.
    /// </summary>
    private sealed record Credentials(string? access_key, string? refresh_token);

    private sealed record SongIds(string?[]? song_ids);
}

/// <summary>A refused request. The client gets the status and an error document with the message.</summary>
internal sealed class CatalogueException(int status, string message) : Exception(message)
{
    public int Status => status;

    /// <summary>
    /// Expressions and PagedQuery also throw this for bad conditions, fields and page tokens, which
    /// is how a faulty search ends as a 400 in Open.
    /// </summary>
    public static CatalogueException BadRequest(string message) => new(StatusCodes.Status400BadRequest, message);
    public static CatalogueException Unauthorized(string message) => new(StatusCodes.Status401Unauthorized, message);
    public static CatalogueException NotFound(string what) => new(StatusCodes.Status404NotFound, $"There is no such {what}");
}
