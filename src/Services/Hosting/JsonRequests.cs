using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Starlume.Services;

/// <summary>Reads what a client sent. Malformed JSON throws a <see cref="JsonException"/>, which is answered with 400.</summary>
public static class JsonRequests
{
    private static readonly JsonDocumentOptions Strict = new() { AllowDuplicateProperties = false };

    public static JsonObject JsonBody(this HttpContext context)
    {
        var body = (MemoryStream)context.Request.Body;
        return ParseObject(body.GetBuffer().AsSpan(0, (int)body.Length));
    }

    public static async Task<IFormCollection> Form(this HttpContext context) =>
        context.Request.HasFormContentType ? await context.Request.ReadFormAsync(context.RequestAborted) : FormCollection.Empty;

    // From a text, the parser would rent several times its length for each thread.
    public static JsonObject ParseObject(string text) => ParseObject(Encoding.UTF8.GetBytes(text).AsSpan());

    private static JsonObject ParseObject(ReadOnlySpan<byte> text)
    {
        CheckTexts(text);
        return JsonNode.Parse(text, null, Strict) as JsonObject ?? throw new JsonException();
    }

    /// <summary>
    /// Texts are decoded when a service reads them, so half a surrogate pair would only throw there. A JSON writer would notice
    /// too, but keeps six times the text's length for each thread.
    /// </summary>
    private static void CheckTexts(ReadOnlySpan<byte> json)
    {
        var reader = new Utf8JsonReader(json);
        var text = new byte[json.Length];
        try
        {
            while (reader.Read())
                if (reader.TokenType is JsonTokenType.PropertyName or JsonTokenType.String) reader.CopyString(text);
        }
        catch (InvalidOperationException exception)
        {
            throw new JsonException(exception.Message, exception);
        }
    }

    /// <summary>Empty when the member is missing or no text.</summary>
    public static string Text(this JsonObject? record, string key) =>
        record?[key] is JsonValue value && value.TryGetValue(out string? text) ? text : "";

    /// <summary>0 when the member is missing or no whole number.</summary>
    public static long Number(this JsonObject? record, string key) =>
        record?[key] is JsonValue value && value.TryGetValue(out long number) ? number : 0;
}
