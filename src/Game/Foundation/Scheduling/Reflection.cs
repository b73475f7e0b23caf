/*
 * Reads, writes and calls members by name on an object, or on a class when a Type is passed in
 * place of the object. The public methods check their input with IsAsked or a test of the name,
 * choose the class with TypeOf, look the member up with Find and use it on Target. A member that
 * is not found gives a warning and null, but exceptions from reflection itself or from the called
 * member reach the caller.
 */
using System.Globalization;
using System.Reflection;
using Starlume;

namespace gc;

/// <summary>Finds and uses a method, field or property by name. What is missing is a warning, never a failure.</summary>
public static class Reflection
{
    /// <summary>
    /// FlattenHierarchy adds only the public and protected static members of base types; their
    /// private members are reached by the climb in Find.
    /// </summary>
    private const BindingFlags Everything =
        BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.Instance | BindingFlags.Static | BindingFlags.FlattenHierarchy;

    /// <summary>
    /// GetMember returns an array, so several methods of the same name are no problem here, whereas
    /// GetMethod would throw.
    /// </summary>
    public static bool HasMethod(object? obj, string methodName, Type? type = null, BindingFlags flags = Everything) =>
        IsAsked(obj, methodName)
        && Find(TypeOf(obj!, type), t => t.GetMember(methodName, MemberTypes.Method, flags).FirstOrDefault()) != null;

    /// <summary>
    /// The method's own arguments come after type and flags, so both have to be given before
    /// arguments can be listed by position.
    /// </summary>
    public static object? Invoke(object obj, string methodName, Type? type = null, BindingFlags flags = Everything,
        params object?[] parameters) =>
        Invoke(obj, methodName, null, type, flags, parameters);

    /// <summary>The parameter types pick one of several methods of the same name.</summary>
    public static object? Invoke(object obj, string methodName, Type[]? typeParams, Type? type, BindingFlags flags,
        params object?[] parameters)
    {
        if (string.IsNullOrEmpty(methodName)) return null;
        var owner = TypeOf(obj, type);
        // By name alone GetMethod throws AmbiguousMatchException when several overloads match;
        // passing typeParams avoids that.
        var method = Find(owner, t => typeParams == null ? t.GetMethod(methodName, flags) : t.GetMethod(methodName, flags, typeParams));
        // An exception thrown inside the method arrives wrapped in a TargetInvocationException.
        if (method != null) return method.Invoke(Target(obj), parameters);
        LogV2.LogWarning($"Invoke Error : <{methodName}> is not a method of type <{owner}>");
        return null;
    }

    /// <summary>
    /// Needs the full name with its namespace, such as "gc.Reflection". Only assemblies already
    /// loaded are searched, and the first match wins.
    /// </summary>
    public static Type? GetTypeByName(string typeName) =>
        AppDomain.CurrentDomain.GetAssemblies().Select(assembly => assembly.GetType(typeName)).FirstOrDefault(type => type != null);

    /// <summary>
    /// Follows the user's culture: "1,5" becomes 1.5 where the comma is the decimal sign, but not
    /// elsewhere. Text that cannot be converted throws.
    /// </summary>
    public static T? ChangeType<T>(object obj) => (T?)Convert.ChangeType(obj, typeof(T), CultureInfo.CurrentCulture);

    public static bool HasField(object? obj, string name, Type? type = null, BindingFlags flags = Everything) =>
        IsAsked(obj, name) && Find(TypeOf(obj!, type), t => t.GetField(name, flags)) != null;

    public static object? GetField(object? obj, string name, Type? type = null, BindingFlags flags = Everything)
    {
        if (!IsAsked(obj, name)) return false;
        var owner = TypeOf(obj!, type);
        if (Find(owner, t => t.GetField(name, flags)) is { } field) return field.GetValue(Target(obj!));
        // The null that follows looks the same as a field that holds null; HasField tells the two
        // apart.
        LogV2.LogWarning($"GetField Error : <{owner}> does not contains a field with name <{name}>");
        return null;
    }

    public static void SetField(object? obj, string name, object? value, Type? type = null, BindingFlags flags = Everything)
    {
        if (!IsAsked(obj, name)) return;
        var owner = TypeOf(obj!, type);
        // The value is not parsed or converted from text, and one that does not fit the field's
        // type throws an ArgumentException.
        if (Find(owner, t => t.GetField(name, flags)) is { } field) field.SetValue(Target(obj!), value);
        else LogV2.LogWarning($"SetField Error : <{owner}> does not contains a field with name <{name}>");
    }

    public static bool HasProperty(object? obj, string name, Type? type = null, BindingFlags flags = Everything) =>
        IsAsked(obj, name) && Find(TypeOf(obj!, type), t => t.GetProperty(name, flags)) != null;

    public static object? GetProperty(object? obj, string name, Type? type = null, BindingFlags flags = Everything)
    {
        if (!IsAsked(obj, name)) return null;
        var owner = TypeOf(obj!, type);
        if (Find(owner, t => t.GetProperty(name, flags)) is { } property) return property.GetValue(Target(obj!));
        LogV2.LogWarning($"GetProperty Error : <{owner}> does not contains a property with name <{name}>");
        return null;
    }

    public static void SetProperty(object? obj, string name, object? value, Type? type = null, BindingFlags flags = Everything)
    {
        if (!IsAsked(obj, name)) return;
        // A property that exists but has no setter is found, so it ends in an ArgumentException
        // and not in the warning.
        if (Find(TypeOf(obj!, type), t => t.GetProperty(name, flags)) is { } property) property.SetValue(Target(obj!), value);
        else LogV2.LogWarning($"SetProperty Error : <{obj}> does not contains a property with name <{name}>");
    }

    private static bool IsAsked(object? obj, string name) => obj != null && !string.IsNullOrEmpty(name);

    /// <summary>
    /// An explicit type wins, for instance to reach a base type's member hidden by a derived one.
    /// Next, a Type passed as the object stands for itself, and otherwise the runtime type is used.
    /// </summary>
    private static Type TypeOf(object obj, Type? type) => type ?? obj as Type ?? obj.GetType();

    /// <summary>
    /// A Type has no instance to work on, so the target is null and only static members can be used
    /// that way.
    /// </summary>
    private static object? Target(object obj) => obj is Type ? null : obj;

    /// <summary>Private members of base types are only found on those types themselves.</summary>
    private static TMember? Find<TMember>(Type type, Func<Type, TMember?> find) where TMember : MemberInfo
    {
        // Climbs from the given type to object and stops at the first hit, so a derived member
        // hides a base member of the same name. A private field of a base class is missed on the
        // derived type and found one step up.
        for (var at = type; at != null; at = at.BaseType)
            if (find(at) is { } member) return member;
        return null;
    }
}
