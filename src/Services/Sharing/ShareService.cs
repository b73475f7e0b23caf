using System.Text.Json;

namespace Starlume.Services;

/// <summary>
/// Draws a result or three rows of a board as a picture. Pictures have random names and stay in memory only until newer ones come.
/// </summary>
internal static class ShareService
{
    private const int PicturesKept = 64;
    private const int MostRows = 4;
    private const int LongestRequest = 8192;

    public static void Map(Server server)
    {
        var card = new Lazy<ShareCard>(() => new ShareCard(server.Options.ContentFolder));
        var pictures = new OrderedDictionary<string, byte[]>();
        server.Routes.MapPost("/share/shareResult", async context =>
        {
            var form = await context.Form();
            var request = Read($"{form["data"]}");
            var name = Guid.NewGuid().ToString("N");
            // One at a time, since the card's fonts and pictures are shared.
            var drawn = await server.LongJobs.Run(context, () => card.Value.Draw(request, $"{context.Request.Headers["X-Avatar"]}"));
            lock (pictures)
            {
                pictures.Add(name, drawn);
                if (pictures.Count > PicturesKept) pictures.RemoveAt(0);
            }

            var image = $"http://{context.Request.Host}/share/{name}.jpg";
            await context.Json(new { image, link = image, title = "Starlume", description = request.SongName ?? "" });
        });
        server.Routes.MapGet("/share/{name}.jpg", context =>
        {
            byte[]? picture;
            lock (pictures) picture = pictures.GetValueOrDefault((string)context.Request.RouteValues["name"]!);
            return picture == null ? context.Status(StatusCodes.Status404NotFound) : context.Bytes(picture, "image/jpeg");
        });
    }

    private static ShareRequest Read(string json)
    {
        if (json.Length > LongestRequest) throw new InvalidDataException();
        var request = JsonSerializer.Deserialize<ShareRequest>(json, JsonSerializerOptions.Web);
        return request is { RawDataUser.Length: > 0 and <= MostRows } && request.RawDataUser.All(row => row != null)
            ? request
            : throw new InvalidDataException();
    }
}

/// <summary>The part of a game's request that the picture shows.</summary>
internal sealed record ShareRequest(string? TypeScene, string? SongName, ShareRow[] RawDataUser);

/// <param name="TotalCrown">For a single game: its stars and crowns, 0 to 6.</param>
internal sealed record ShareRow(int Rank, string? FbId, string? Name, int TotalCrown, int Level, int Score, bool Me);
