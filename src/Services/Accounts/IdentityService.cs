using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>
/// Gives out the id by which analytics tell players apart: the same on all devices of an account, otherwise one for the device.
/// Nothing of the device's description is stored.
/// </summary>
internal static class IdentityService
{
    public static void Map(Server server)
    {
        foreach (var call in (string[])["get-zel-id", "logout"])
        {
            server.Routes.MapPost("/api/v2/passport/" + call, context =>
            {
                var body = context.JsonBody();
                var caller = Caller.Of(context);
                var token = (body["social"] as JsonObject).Text("socialToken");
                var who = server.Accounts.IdOf(caller, token) ?? caller.TokenHash;
                var data =
                    new { zelId = Accounts.HashOf("identity:" + who)[..32], zelDeviceId = (body["ids"] as JsonObject).Text("zelDeviceId") };
                return context.Json(new { data });
            });
        }
    }
}
