/*
 * Compares the configuration records with a table of their keys, types and defaults, in both
 * directions. Reflection finds each record by its name, and a fresh instance supplies the actual
 * defaults. Name and Default turn a field into the notation of the table, so each comparison is
 * one of plain text. Differences are collected and reported together.
 */
using System.Reflection;
using Starlume.Engine;

namespace Starlume.Game.Tests;

/// <summary>
/// The table in defaults.tsv is what other parts of the game and the services count on: every key with its type and default.
/// A default is its JSON text, "new" for a record with its own defaults, or "set" for one that a deployment chooses.
/// </summary>
public class ConfigDefaultsTests
{
    /// <summary>
    /// The first line holds the headings. Rows are grouped by their first column, the record; key,
    /// type and default follow in columns 1 to 3.
    /// </summary>
    private static readonly ILookup<string, string[]> Table =
        File.ReadLines(Path.Combine(AppContext.BaseDirectory, "Config", "defaults.tsv")).Skip(1)
            .Select(line => line.Split('\t')).ToLookup(row => row[0]);

    [Fact]
    public void Every_record_has_exactly_the_keys_types_and_defaults_of_the_table()
    {
        using var world = new Headless();
        var wrong = new List<string>();
        foreach (var record in Table)
        {
            var type = typeof(GameConfigFirebase).Assembly.GetType("Starlume." + record.Key)!;
            var fresh = Activator.CreateInstance(type)!;
            var fields = type.GetFields(BindingFlags.Instance | BindingFlags.Public);
            // Finds fields that the table lacks; the loop below finds rows whose field is missing
            // or differs.
            wrong.AddRange(
                fields.Select(field => field.Name).Except(record.Select(row => row[1])).Select(
                    name => $"{record.Key}.{name} is in no table"));
            foreach (var row in record)
            {
                var field = type.GetField(row[1]);
                var found = field == null ? "missing" : $"{Name(field.FieldType)} {Default(field, fresh, row[3])}";
                if (found != $"{row[2]} {row[3]}")
                    wrong.Add($"{record.Key}.{row[1]}: {found}, not {row[2]} {row[3]}");
            }
        }

        Assert.Empty(wrong);
        // Guards against a table that lost its rows, since an empty one would find nothing wrong.
        Assert.True(Table[nameof(GameConfigFirebase)].Count() > 200);
    }

    /// <summary>
    /// Returns the expected word itself when its rule holds, so that the caller's text comparison
    /// succeeds, and otherwise the JSON, which then shows up in the message. Records are compared
    /// with a new instance by their JSON, so they need no equality of their own.
    /// </summary>
    private static string Default(FieldInfo field, object record, string expected)
    {
        var value = field.GetValue(record);
        var text = JsonMapper.General.Write(value);
        return expected switch
        {
            "new" => text == JsonMapper.General.Write(Activator.CreateInstance(field.FieldType)) ? "new" : text,
            "set" => value is null or "" ? text : "set",
            _ => text,
        };
    }

    /// <summary>
    /// Arrays and generics are named recursively, so an array of lists of int becomes
    /// "List&lt;int&gt;[]"; only the first type argument is written. Enums must be tested before
    /// the type codes, because an enum reports the code of its underlying number and would be
    /// called "int".
    /// </summary>
    private static string Name(Type type) =>
        type.IsArray ? Name(type.GetElementType()!) + "[]"
        : type.IsGenericType && !type.IsNested ? $"{type.Name.Split('`')[0]}<{Name(type.GetGenericArguments()[0])}>"
        : Type.GetTypeCode(type) switch
        {
            _ when type.IsEnum => type.Name,
            TypeCode.Boolean => "bool",
            TypeCode.Int32 => "int",
            TypeCode.Int64 => "long",
            TypeCode.Single => "float",
            TypeCode.String => "string",
            _ => type.Name,
        };
}
