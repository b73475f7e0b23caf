/*
 * MapForm turns a function of caller and JSON object into a POST route and writes what the
 * function returns as JSON. A Refusal is caught here, because these clients read "result_code" and
 * not the members that Gate would write.
 */
using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>The requests of seasons and tournaments: a form whose field "data" is a JSON object, answered with a "result_code".</summary>
internal static class FormRequests
{
    public const int TournamentNotFound = -5;
    public const int AccessDenied = -4;
    public const int UserNotFound = -2;
    public const int Ok = 1;

    public static void MapForm(this Server server, string path, Func<Caller, JsonObject, object> answer) =>
        server.Routes.MapPost(path, async context =>
        {
            var form = await context.Form();
            var data = form["data"].ToString();
            try
            {
                // A missing or empty field counts as an empty object; other text that is no JSON
                // object throws a JsonException, which passes the catch below.
                await context.Json(answer(Caller.Of(context), data.Length == 0 ? [] : JsonRequests.ParseObject(data)));
            }
            catch (Refusal refusal)
            {
                // The code is -4 for every refusal, so only the status and the detail tell them
                // apart.
                context.Response.StatusCode = refusal.Status;
                await context.Json(new { result_code = AccessDenied, detail = refusal.Message });
            }
        });
}
