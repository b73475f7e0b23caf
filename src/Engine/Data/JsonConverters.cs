/*
 * Reads loosely typed JSON into strict .NET values. JsonMapper registers these converters in its
 * options, and the serializer picks one by the type of the value at hand. Input that a converter
 * refuses ends in a JsonException without a message; the serializer adds the place, and
 * JsonMapper.TryRead turns it into an error text. No converter changes its own state, so one
 * instance can serve many reads.
 */
using System.Globalization;
using System.Numerics;
using System.Text.Json;
using System.Text.Json.Serialization;

namespace Starlume.Engine;

/// <summary>Strings. A number, a boolean, an object or an array in place of a string is read as its JSON text.</summary>
internal sealed class TextConverter(string? unset) : JsonConverter<string>
{
    /// <summary>
    /// If false, the serializer handles null itself. If true, null also reaches Write, which puts
    /// the unset text in its place, and Read, which must then accept a null token.
    /// </summary>
    public override bool HandleNull => unset != null;

    public override string? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        if (reader.TokenType == JsonTokenType.String) return reader.GetString();
        if (reader.TokenType == JsonTokenType.Null) return null;
        // ParseValue moves the reader to the end of the value, as a converter must. The raw text
        // keeps the source's spelling: 1.50 becomes "1.50".
        using var document = JsonDocument.ParseValue(ref reader);
        return document.RootElement.GetRawText();
    }

    public override void Write(Utf8JsonWriter writer, string? value, JsonSerializerOptions options) =>
        writer.WriteStringValue(value ?? unset);
}

/// <summary>Booleans, also written as a string or as 0 and 1.</summary>
internal sealed class SwitchConverter : JsonConverter<bool>
{
    /// <summary>
    /// A whole number other than 0 is true, so 2 is. The string "1" and the number 1.0 match no
    /// case and are refused.
    /// </summary>
    public override bool Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
    {
        JsonTokenType.True => true,
        JsonTokenType.False => false,
        JsonTokenType.String when bool.TryParse(reader.GetString(), out var value) => value,
        JsonTokenType.Number when reader.TryGetInt64(out var number) => number != 0,
        _ => throw new JsonException(),
    };

    public override void Write(Utf8JsonWriter writer, bool value, JsonSerializerOptions options) => writer.WriteBooleanValue(value);
}

/// <summary>Integers, also written as a string or as 12.0.</summary>
internal sealed class WholeNumberConverter<T> : JsonConverter<T> where T : struct, IBinaryInteger<T>, IMinMaxValue<T>
{
    public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        // A decimal holds the whole range of long exactly; a double would round large values.
        decimal number = 0;
        var isNumber = reader.TokenType switch
        {
            JsonTokenType.Number => reader.TryGetDecimal(out number),
            JsonTokenType.String => decimal.TryParse(reader.GetString(), NumberStyles.Float, CultureInfo.InvariantCulture, out number),
            _ => false,
        };
        // 12.0 passes, 12.5 does not, and 3000000000 is too large for int. Without the range check
        // CreateChecked would throw an OverflowException, which TryRead does not catch.
        if (!isNumber || !decimal.IsInteger(number) || number < decimal.CreateChecked(T.MinValue)
            || number > decimal.CreateChecked(T.MaxValue))
            throw new JsonException();
        return T.CreateChecked(number);
    }

    public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
        writer.WriteNumberValue(long.CreateChecked(value));
}

/// <summary>Enumerations are written as numbers and read from numbers and names.</summary>
internal sealed class EnumConverterFactory : JsonConverterFactory
{
    public override bool CanConvert(Type type) => type.IsEnum;

    /// <summary>
    /// The enumeration is known only at run time, hence the reflection. It needs a public
    /// constructor without parameters on EnumConverter.
    /// </summary>
    public override JsonConverter CreateConverter(Type type, JsonSerializerOptions options) =>
        (JsonConverter)Activator.CreateInstance(typeof(EnumConverter<>).MakeGenericType(type))!;

    private sealed class EnumConverter<T> : JsonConverter<T> where T : struct, Enum
    {
        /// <summary>
        /// A number that no member has is kept, not refused. Enum.TryParse also takes digits, so
        /// "2" reads like 2.
        /// </summary>
        public override T Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) => reader.TokenType switch
        {
            JsonTokenType.Number when reader.TryGetInt64(out var number) => (T)Enum.ToObject(typeof(T), number),
            JsonTokenType.String when Enum.TryParse(reader.GetString(), ignoreCase: true, out T value) => value,
            _ => throw new JsonException(),
        };

        public override void Write(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WriteNumberValue(Convert.ToInt64(value, CultureInfo.InvariantCulture));

        public override T ReadAsPropertyName(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options) =>
            Enum.TryParse(reader.GetString(), ignoreCase: true, out T value) ? value : throw new JsonException();

        /// <summary>
        /// Keys are names although values are numbers. A value without a name becomes digits, which
        /// ReadAsPropertyName parses again.
        /// </summary>
        public override void WriteAsPropertyName(Utf8JsonWriter writer, T value, JsonSerializerOptions options) =>
            writer.WritePropertyName(value.ToString());
    }
}

/// <summary>
/// Values of unknown type: integers as long, other numbers as double, arrays as List&lt;object?>, objects as maps in source order.
/// </summary>
internal sealed class AnythingConverter : JsonConverter<object>
{
    public override object? Read(ref Utf8JsonReader reader, Type type, JsonSerializerOptions options)
    {
        using var document = JsonDocument.ParseValue(ref reader);
        return Read(document.RootElement);
    }

    public override void Write(Utf8JsonWriter writer, object value, JsonSerializerOptions options)
    {
        // The run-time type leads to that type's own converter. A bare object would come back here
        // and recurse without end, so it is written as {}.
        if (value.GetType() != typeof(object))
        {
            JsonSerializer.Serialize(writer, value, value.GetType(), options);
            return;
        }

        writer.WriteStartObject();
        writer.WriteEndObject();
    }

    private static object? Read(JsonElement element)
    {
        switch (element.ValueKind)
        {
            case JsonValueKind.String: return element.GetString();
            case JsonValueKind.True: return true;
            case JsonValueKind.False: return false;
            // Without the cast to object both branches would become double, and 12 would be read
            // as 12.0. Integers beyond the range of long do become double.
            case JsonValueKind.Number: return element.TryGetInt64(out var whole) ? (object)whole : element.GetDouble();
            // ToList reads the entries now, while the document is open; a lazy sequence would run
            // after its disposal.
            case JsonValueKind.Array: return element.EnumerateArray().Select(Read).ToList();
            case JsonValueKind.Object:
                var map = new OrderedDictionary<string, object?>();
                // Of two members with the same name the last value wins, at the place of the
                // first.
                foreach (var member in element.EnumerateObject()) map[member.Name] = Read(member.Value);
                return map;
            default: return null;
        }
    }
}
