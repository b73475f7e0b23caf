namespace Starlume.Services;

/// <summary>The time of day in the two forms that the game's clock reads, and the page of the connectivity check.</summary>
internal static class TimeService
{
    public static void Map(Server server)
    {
        var time = server.Options.Time;
        server.Routes.MapGet("/time/api/ip", context => context.Json(new { datetime = time.GetLocalNow() }));
        server.Routes.MapGet("/time/current_time_in_LA.aspx", context =>
            context.Text($"""<input type="hidden" id="serverTimeStamp" value="{time.GetUtcNow().ToUnixTimeMilliseconds()}">""",
                "text/html"));
        server.Routes.MapGet("/ping", context => context.Text("Starlume"));
    }
}
