/*
 * Finds by reflection which members of a class take part in templates and copying, and reads or
 * writes them on a given instance. Callers ask Of for a type's members; the first request runs
 * Find, and the array then stays in a cache that threads can share. Each entry wraps its field or
 * property in delegates, so callers need not tell the two apart.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Starlume.Engine;

/// <summary>A field or property that templates set and copies keep.</summary>
internal sealed class AuthoredMember
{
    [KeptAcrossWorlds] private static readonly ConcurrentDictionary<Type, AuthoredMember[]> Known = new();
    private readonly Func<object, object?> _get;
    private readonly Action<object, object?>? _set;

    private AuthoredMember(MemberInfo member, NullabilityInfoContext nullability)
    {
        Name = member.Name;
        if (member is FieldInfo field)
        {
            Type = field.FieldType;
            _get = field.GetValue;
            _set = field.IsInitOnly ? null : field.SetValue;
            // False for value types, and for reference types compiled without nullable
            // annotations, whose state is Unknown.
            IsRequired = !Type.IsValueType && nullability.Create(field).ReadState == NullabilityState.NotNull;
        }
        else
        {
            var property = (PropertyInfo)member;
            Type = property.PropertyType;
            _get = property.GetValue;
            // SetMethod also finds a private setter, so such a property counts as settable.
            _set = property.SetMethod == null ? null : property.SetValue;
            IsRequired = !Type.IsValueType && nullability.Create(property).ReadState == NullabilityState.NotNull
                && property.GetCustomAttribute<AuthoredAttribute>() is not { IsOptional: true };
        }
    }

    public string Name { get; }
    public Type Type { get; }

    /// <summary>The member is declared non-nullable.</summary>
    public bool IsRequired { get; }

    /// <summary>False for a list or signal that is filled but never replaced.</summary>
    public bool CanSet => _set != null;

    /// <summary>
    /// Returns the cached array itself, so callers must not change it.
    /// </summary>
    public static AuthoredMember[] Of(Type type) => Known.GetOrAdd(type, static type => Find(type));

    public object? Get(object owner) => _get(owner);
    public void Set(object owner, object? value) => _set!(owner, value);

    private static AuthoredMember[] Find(Type type)
    {
        // Made anew for each search, because the context is not thread-safe and two threads may
        // search at once.
        var nullability = new NullabilityInfoContext();
        var found = new Dictionary<string, AuthoredMember>();
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public;
        // A public field counts unless it is marked or holds a delegate; a property must be marked
        // to count.
        foreach (var field in type.GetFields(flags))
            if (!field.IsDefined(typeof(NotAuthoredAttribute)) && !typeof(Delegate).IsAssignableFrom(field.FieldType))
                found[field.Name] = new AuthoredMember(field, nullability);
        foreach (var property in type.GetProperties(flags))
            if (property.IsDefined(typeof(AuthoredAttribute), inherit: true))
                found[property.Name] = new AuthoredMember(property, nullability);
        return [.. found.Values];
    }
}
