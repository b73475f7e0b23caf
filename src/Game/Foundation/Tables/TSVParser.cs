using System.Globalization;
using System.Reflection;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>
/// Reads tab-separated text into records: each column fills the field whose name has the same letters and digits as its header.
/// There is no quoting. Every line is a record, so a table of several columns must not end with a line break. Main thread only.
/// </summary>
public static class TSVParser
{
    private static readonly char[] Delimiters = [',', ';'];
    private static readonly Dictionary<Type, Func<string, object>> Converters = MakeConverters();

    /// <summary>Null for a column that fills nothing, so that it is reported only once.</summary>
    private static readonly Dictionary<(Type Record, string Header), FieldInfo?> Fields = [];

    /// <summary>Parses a table whose first line holds the headers.</summary>
    /// <exception cref="ArgumentOutOfRangeException">A line has too few cells.</exception>
    public static List<T> Parse<T>(string text) where T : class, new() => Parse<T>(text, text.iSplit("\n").First().Split('\t'), skip: 1);

    public static List<T> Parse<T>(string text, string[] headers, int skip = 0) where T : class, new() =>
        [.. text.iSplit("\n").Skip(skip).Select(line => ParseOne<T>(line, headers))];

    public static TSVLazyParser<T> LazyParse<T>(string text) where T : class, new() => new(text);

    internal static T ParseOne<T>(string line, string[] headers) where T : class, new()
    {
        var cells = line.Split('\t');
        var record = new T();
        for (var i = 0; i < headers.Length; i++)
        {
            var header = headers[i];
            if (string.IsNullOrWhiteSpace(header)) continue;
            if (i >= cells.Length) throw new ArgumentOutOfRangeException(nameof(line), $"A line has no cell for `{header.Trim()}`.");
            if (!Fields.TryGetValue((typeof(T), header), out var field))
            {
                field = GetFieldInfo(typeof(T), header);
                Fields[(typeof(T), header)] = field;
            }

            if (field == null) continue;
            var cell = cells[i].Trim();
            try
            {
                field.SetValue(record, Converters[field.FieldType](cell));
            }
            catch (Exception exception) when (exception is FormatException or OverflowException)
            {
                EngineLog.Warning($"can not parse TSV (field: `{header}` -- value: `{cell}` -- type: `{field.FieldType.Name}`)\n{line}");
            }
        }

        return record;
    }

    private static FieldInfo? GetFieldInfo(Type type, string header)
    {
        var wanted = Standardize(header);
        // The compiler's backing fields are left out, since properties are never filled.
        var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic)
            .Where(field => !field.Name.StartsWith('<')).ToList();
        if (fields.Find(field => Standardize(field.Name) == wanted) is not { } found)
        {
            EngineLog.Warning($"field `{header}` is not declared in `{type.FullName}`");
            foreach (var name in fields.Select(field => Standardize(field.Name)))
                EngineLog.Info($"check: {name} {name.Length} {wanted} {wanted.Length} {name.Length == wanted.Length}");
            return null;
        }

        if (Converters.ContainsKey(found.FieldType)) return found;
        EngineLog.Warning($"the type `{found.FieldType.Name}` of field `{header}` is not supported");
        return null;
    }

    private static string Standardize(string name) => string.Concat(name.Where(char.IsLetterOrDigit)).ToLowerInvariant();

    private static Dictionary<Type, Func<string, object>> MakeConverters()
    {
        var converters = new Dictionary<Type, Func<string, object>>();
        Add(cell => cell);
        Add(cell => int.Parse(cell, CultureInfo.InvariantCulture));
        Add(cell => float.Parse(cell, CultureInfo.InvariantCulture));
        Add(cell => int.Parse(cell, CultureInfo.InvariantCulture) != 0);
        return converters;

        void Add<TValue>(Func<string, TValue> convert) where TValue : notnull
        {
            converters[typeof(TValue)] = cell => convert(cell);
            converters[typeof(TValue[])] = cell => cell.Split(Delimiters).Select(convert).ToArray();
            converters[typeof(List<TValue>)] = cell => cell.Split(Delimiters).Select(convert).ToList();
        }
    }
}
