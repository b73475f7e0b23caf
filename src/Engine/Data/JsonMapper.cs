using System.Text;
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Nodes;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Starlume.Engine;

/// <summary>
/// Turns records into JSON and back. Files and peers use three flavours, which must not be mixed up; each is one mapper:
/// <see cref="General"/> unless there is a reason, <see cref="Plain"/> and <see cref="Members"/>.
/// <code>
/// var settings = JsonMapper.General.Read&lt;Settings>(text);               // throws a JsonException that names the place
/// if (!JsonMapper.General.TryRead(text, out Settings? read, out var why)) // the same without the exception
/// var text = JsonMapper.General.Write(settings);
/// </code>
/// All of them keep the defaults of members that the text does not name, ignore names that they do not know, replace lists
/// as a whole, accept "12" for a number and "true" for a boolean, and keep nulls out of non-nullable members and out of lists
/// and maps of non-nullable entries.
/// Members marked [JsonIgnore] are skipped, private ones marked [JsonInclude] are included, and a class that implements
/// <see cref="IJsonOnDeserialized"/> is called after reading. For JSON of unknown shape see <see cref="JsonTree"/>.
/// </summary>
public sealed class JsonMapper
{
    /// <summary>Public fields by their exact names, in declared order, maps included; what is not set is written as null.</summary>
    public static JsonMapper General { get; } = new(type => JsonShape.Fields(type, maps: true), new TextConverter(unset: null));

    /// <summary>
    /// Like <see cref="General"/>, but without maps and without lists at the top; a text that is not set is written as "".
    /// </summary>
    public static JsonMapper Plain { get; } = new(type => JsonShape.Fields(type, maps: false), new TextConverter(unset: ""),
        onlyObjects: true);

    /// <summary>Public fields and then public properties.</summary>
    public static JsonMapper Members { get; } = new(JsonShape.FieldsAndProperties, new TextConverter(unset: null));

    private readonly JsonSerializerOptions _options;
    private readonly bool _onlyObjects;

    private JsonMapper(Action<JsonTypeInfo> shape, TextConverter texts, bool onlyObjects = false)
    {
        _onlyObjects = onlyObjects;
        _options = new JsonSerializerOptions
        {
            TypeInfoResolver = new DefaultJsonTypeInfoResolver { Modifiers = { shape } },
            IncludeFields = true,
            NumberHandling = JsonNumberHandling.AllowReadingFromString | JsonNumberHandling.AllowNamedFloatingPointLiterals,
            ReadCommentHandling = JsonCommentHandling.Skip,
            AllowTrailingCommas = true,
            Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping,
            Converters =
            {
                texts, new SwitchConverter(), new WholeNumberConverter<int>(), new WholeNumberConverter<long>(),
                new EnumConverterFactory(), new AnythingConverter(),
            },
        };
    }

    public T Read<T>(string text)
    {
        if (_onlyObjects && text.AsSpan().TrimStart().StartsWith("[")) throw new JsonException("An object is expected.");
        var value = JsonSerializer.Deserialize<T>(text, _options) ?? throw new JsonException("A value is expected, not null.");
        return (T)JsonNulls.Drop(value, null);
    }

    public bool TryRead<T>(string? text, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out T? value, out string error)
    {
        try
        {
            value = Read<T>(text ?? "")!;
            error = "";
            return true;
        }
        catch (JsonException exception)
        {
            value = default;
            error = exception.Message;
            return false;
        }
    }

    public T? Read<T>(JsonNode? node) => Read(node, typeof(T)) is T value ? value : default;

    public object? Read(JsonNode? node, Type type) => node.Deserialize(type, _options) is { } value ? JsonNulls.Drop(value, null) : null;

    public string Write<T>(T value, bool indented = false)
    {
        if (!indented) return JsonSerializer.Serialize(value, _options);
        using var stream = new MemoryStream();
        using (var writer = new Utf8JsonWriter(stream, new JsonWriterOptions { Indented = true, Encoder = _options.Encoder }))
            JsonSerializer.Serialize(writer, value, _options);
        return Encoding.UTF8.GetString(stream.GetBuffer(), 0, (int)stream.Length);
    }

    public JsonNode? ToNode<T>(T value) => JsonSerializer.SerializeToNode(value, _options);
}
