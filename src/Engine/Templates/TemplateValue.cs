/*
 * Converts the text of an attribute or element to the type of its member and stores it.
 * TemplateBuilder sorts members with IsReference, ElementType and CanRead, then calls Read and Set
 * for text, or Fill for entries it has made itself. No values are kept between calls, and a text
 * that cannot be read ends in an exception, to which the builder adds the place.
 */
using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Starlume.Engine;

/// <summary>How templates write values: numbers, texts, colours, vectors, anything with a static Parse, built-in assets by path.</summary>
internal static class TemplateValue
{
    private static readonly CultureInfo Plain = CultureInfo.InvariantCulture;

    /// <summary>
    /// These are written as ids and resolved by the builder, not read here. Generic interfaces are
    /// left out.
    /// </summary>
    public static bool IsReference(Type type) =>
        type == typeof(Node) || typeof(Component).IsAssignableFrom(type) || (type.IsInterface && !type.IsGenericType);

    /// <summary>The type of a list's or array's entries; null for everything else.</summary>
    public static Type? ElementType(Type type) =>
        type.IsArray ? type.GetElementType()
        : type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) ? type.GetGenericArguments()[0] : null;

    public static string NameOf(Type type) => (Nullable.GetUnderlyingType(type) ?? type).Name;

    /// <summary>
    /// When this is false for a list's entry, the builder creates the entry and fills its fields
    /// instead.
    /// </summary>
    public static bool CanRead(Type type) =>
        type.IsValueType || type == typeof(string) || ParseMethod(type) != null || typeof(IDestroyable).IsAssignableFrom(type)
        || type == typeof(Template);

    /// <summary>
    /// The order of the tests matters. Enums come before IConvertible, which they implement too
    /// although ChangeType cannot make them from text, and Color[] comes before lists, which would
    /// split a gradient into single colours.
    /// </summary>
    public static object? Read(string text, Type type)
    {
        // An "int?" is read as an int.
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return text;
        if (type.IsEnum) return Enum.Parse(type, text);
        if (type == typeof(Color)) return StyleSheet.ParseColor(text);
        if (type == typeof(Color[])) return text.Length == 0 ? null : StyleSheet.ParseGradient(text);
        if (type == typeof(Vector2))
        {
            var parts = text.Split(' ', StringSplitOptions.RemoveEmptyEntries);
            if (parts.Length != 2) throw new FormatException("Two numbers are needed.");
            return new Vector2(float.Parse(parts[0], Plain), float.Parse(parts[1], Plain));
        }

        // Numbers and booleans. The invariant culture makes "0.5" mean the same on every system.
        if (typeof(IConvertible).IsAssignableFrom(type)) return Convert.ChangeType(text, type, Plain);
        if (ElementType(type) is { } item) return ReadList(text, type, item);
        if (type == typeof(Template)) return Template.Find(text);
        if (ParseMethod(type) is { } parse) return Invoke(parse, text);
        // A built-in asset goes before one from a bundle. If neither has the path, Need is left to
        // deal with it.
        if (!BuiltIn.Has(text) && AssetBundle.Find(text, type) is { } bundled) return bundled;
        return Invoke(typeof(BuiltIn).GetMethod(nameof(BuiltIn.Need))!.MakeGenericMethod(type), text);
    }

    public static void Set(object owner, AuthoredMember member, object? value)
    {
        // A member without a setter must already hold a list, whose entries are replaced.
        if (member.CanSet) member.Set(owner, value);
        else Fill(owner, member, [.. ((IEnumerable)value!).Cast<object?>()]);
    }

    /// <summary>Puts entries into a list or array member, also into a list that cannot be replaced.</summary>
    public static void Fill(object owner, AuthoredMember member, object?[] values)
    {
        // The list object stays the same, so whoever holds it sees the new entries.
        if (!member.CanSet)
        {
            var present = (IList)member.Get(owner)!;
            present.Clear();
            foreach (var value in values) present.Add(value);
            return;
        }

        member.Set(owner, MakeList(member.Type, ElementType(member.Type)!, values));
    }

    /// <summary>
    /// "1 2 3" as floats gives three entries, and "1 0; 0 1" as vectors gives two. A single vector
    /// needs a semicolon, "1 2;", or its numbers would be taken as two entries. Strings are parted
    /// only by semicolons, so "one two; three" gives "one two" and "three".
    /// </summary>
    private static object ReadList(string text, Type type, Type item)
    {
        // Entries that contain blanks themselves are parted by semicolons.
        var parts = text.Split(text.Contains(';') || item == typeof(string) ? ';' : ' ',
            StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);
        return MakeList(type, item, [.. parts.Select(part => Read(part, item))]);
    }

    private static object MakeList(Type type, Type item, object?[] values)
    {
        if (type.IsArray)
        {
            // Created through the item type, so that the result is a float[], for example, and not
            // an object[], which the member would refuse.
            var array = Array.CreateInstance(item, values.Length);
            for (var i = 0; i < values.Length; i++) array.SetValue(values[i], i);
            return array;
        }

        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var value in values) list.Add(value);
        return list;
    }

    private static MethodInfo? ParseMethod(Type type) =>
        type.GetMethod("Parse", BindingFlags.Public | BindingFlags.Static, [typeof(string)]);

    private static object? Invoke(MethodInfo method, string text)
    {
        try
        {
            return method.Invoke(null, [text]);
        }
        catch (TargetInvocationException exception)
        {
            // Reflection wraps what the method throws; the inner exception carries the reason that
            // the template's author needs to see.
            throw exception.InnerException!;
        }
    }
}
