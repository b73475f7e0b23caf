/*
 * Rewrites the serializer's description of a class before it is used. JsonMapper passes one of the
 * two entry methods to the resolver as a modifier; both go through Keep, which filters and sorts
 * the members and has RefuseNull wrap their setters. The wrapped setters later run during reading
 * and clean lists and maps through JsonNulls.
 */
using System.Collections;
using System.Reflection;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Starlume.Engine;

/// <summary>Decides which members of a class are in its JSON, in which order, and protects them from nulls.</summary>
internal static class JsonShape
{
    /// <summary>
    /// A property gets in only when marked [JsonInclude]; the map rule applies to it too.
    /// </summary>
    public static void Fields(JsonTypeInfo type, bool maps) =>
        Keep(type, member => (member is FieldInfo || member.IsDefined(typeof(JsonIncludeAttribute))) && (maps || !IsMap(TypeOf(member))));

    public static void FieldsAndProperties(JsonTypeInfo type) => Keep(type, _ => true);

    private static void Keep(JsonTypeInfo type, Func<MemberInfo, bool> isWanted)
    {
        if (type.Kind != JsonTypeInfoKind.Object) return;
        var nulls = new NullabilityInfoContext();
        // Tokens number the members of a class in declared order, fields before properties.
        var members = type.Properties
            .Select(property => (Property: property, Member: property.AttributeProvider as MemberInfo))
            .Where(entry => entry.Member != null && !entry.Member.IsDefined(typeof(JsonIgnoreAttribute)) && isWanted(entry.Member))
            .OrderBy(entry => Depth(entry.Member!.DeclaringType))
            .ThenBy(entry => entry.Member!.MetadataToken)
            .Select(entry => RefuseNull(type, entry.Property, NullabilityOf(nulls, entry.Member!)))
            .ToList();
        // The ToList above must have run by now, since the query reads the very list that is
        // cleared here.
        type.Properties.Clear();
        foreach (var member in members) type.Properties.Add(member);
    }

    private static JsonPropertyInfo RefuseNull(JsonTypeInfo type, JsonPropertyInfo property, NullabilityInfo declared)
    {
        if (property.Set is not { } set) return property;
        // A type compiled without nullable annotations has an unknown state and counts as
        // nullable.
        var isNullable = declared.WriteState != NullabilityState.NotNull;
        var guarded = property;
        // The serializer would throw on a null for an int before calling the setter. Declared as
        // int?, the property lets the null through to the setter below.
        if (property.PropertyType.IsValueType && !isNullable)
        {
            guarded = type.CreateJsonPropertyInfo(typeof(Nullable<>).MakeGenericType(property.PropertyType), property.Name);
            guarded.Get = property.Get;
            guarded.AttributeProvider = property.AttributeProvider;
        }

        // A null for a non-nullable member is dropped, so a field initialised to 5 stays 5. The
        // captured set is the former setter, so this does not call itself.
        guarded.Set = (owner, value) =>
        {
            if (value != null) set(owner, JsonNulls.Drop(value, declared));
            else if (isNullable) set(owner, null);
        };
        return guarded;
    }

    private static NullabilityInfo NullabilityOf(NullabilityInfoContext context, MemberInfo member) =>
        member is FieldInfo field ? context.Create(field) : context.Create((PropertyInfo)member);

    private static Type TypeOf(MemberInfo member) => member is FieldInfo field ? field.FieldType : ((PropertyInfo)member).PropertyType;

    private static bool IsMap(Type type) => typeof(IDictionary).IsAssignableFrom(type);

    /// <summary>
    /// Base classes have the smaller depth, so their members come first.
    /// </summary>
    private static int Depth(Type? type) => type == null ? 0 : 1 + Depth(type.BaseType);
}
