namespace Starlume.Services;

/// <summary>The remote configuration: one JSON object whose values the game lays over its built-in ones.</summary>
internal static class ConfigurationService
{
    public static void Map(Server server)
    {
        var file = Path.Combine(server.Options.ContentFolder, "Server", "remote_config.json");
        server.Routes.MapGet("/config", async context =>
        {
            if (File.Exists(file)) await context.Text(await File.ReadAllTextAsync(file, context.RequestAborted), "application/json");
            else await context.Status(StatusCodes.Status404NotFound);
        });
    }
}
