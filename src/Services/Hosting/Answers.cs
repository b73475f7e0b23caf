using System.Text;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starlume.Services;

/// <summary>A JSON text that becomes part of an answer as it stands.</summary>
[JsonConverter(typeof(Writer))]
public sealed record StoredJson(string Text)
{
    private sealed class Writer : JsonConverter<StoredJson>
    {
        public override StoredJson Read(ref Utf8JsonReader reader, Type typeToConvert, JsonSerializerOptions options) =>
            throw new NotSupportedException();
        public override void Write(Utf8JsonWriter writer, StoredJson value, JsonSerializerOptions options) =>
            writer.WriteRawValue(value.Text);
    }
}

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
