using System.Text;
using System.Text.Json;

namespace Starlume.Services;

/// <summary>Short forms for writing an answer.</summary>
public static class Answers
{
    /// <summary>Writes the members under their names as they stand.</summary>
    public static Task Json(this HttpContext context, object value) => context.Text(JsonSerializer.Serialize(value), "application/json");

    public static Task Text(this HttpContext context, string text, string type = "text/plain") =>
        context.Bytes(Encoding.UTF8.GetBytes(text), type + "; charset=utf-8");

    /// <summary>Announces the length, so that the game can show progress and notice a cut-off answer.</summary>
    public static async Task Bytes(this HttpContext context, byte[] body, string type = "application/octet-stream")
    {
        context.Response.ContentType = type;
        context.Response.ContentLength = body.Length;
        await context.Response.Body.WriteAsync(body, context.RequestAborted);
    }

    public static Task Status(this HttpContext context, int status)
    {
        context.Response.StatusCode = status;
        return Task.CompletedTask;
    }
}
