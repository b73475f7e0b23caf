using System.Collections;
using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.CompilerServices;

namespace Starlume.Engine;

/// <summary>
/// Makes a fresh world: puts every static field of our assemblies back to what it held when the program had just started,
/// with the contents of the collections and objects behind it. Whoever adds a static value need not do anything for it.
/// Generic classes are the exception, because their static fields cannot be listed: they keep state in a <see cref="PerWorld{T}"/>.
/// </summary>
public static class Statics
{
    private const BindingFlags AllStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;
    private const BindingFlags AllInstance =
        BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly;

    [KeptAcrossWorlds] private static readonly List<Action> Restorers = [];
    [KeptAcrossWorlds] private static readonly HashSet<object> Seen = new(ReferenceEqualityComparer.Instance);
    [KeptAcrossWorlds] private static Assembly[] _assemblies = [];

    [field: KeptAcrossWorlds]
    internal static int Generation { get; private set; }

    /// <summary>Takes a snapshot of the initial static state. Called once, before any of the program has run.</summary>
    public static void Remember(params Assembly[] assemblies)
    {
        _assemblies = assemblies;
        foreach (var type in assemblies.SelectMany(assembly => assembly.GetTypes()).Where(HoldsState))
        {
            RuntimeHelpers.RunClassConstructor(type.TypeHandle);
            foreach (var field in type.GetFields(AllStatic))
            {
                if (field.IsLiteral || field.IsDefined(typeof(KeptAcrossWorldsAttribute)) || field.IsDefined(typeof(ThreadStaticAttribute)))
                    continue;
                var value = field.GetValue(null);
                if (!field.IsInitOnly) Restorers.Add(() => field.SetValue(null, value));
                RememberContents(value);
            }
        }
    }

    /// <summary>Restores the snapshot, which discards the old world.</summary>
    public static void Renew()
    {
        if (_assemblies.Length == 0) throw new InvalidOperationException("Remember the fresh state first.");
        foreach (var restore in Restorers) restore();
        Generation++;
    }

    /// <summary>Static fields that a fresh world does not reset, for the test that rejects them.</summary>
    public static IEnumerable<string> Unrenewed() =>
        from assembly in _assemblies
        from type in assembly.GetTypes()
        where type.ContainsGenericParameters && !type.IsDefined(typeof(CompilerGeneratedAttribute))
        from field in type.GetFields(AllStatic)
        where !field.IsLiteral && !field.IsDefined(typeof(KeptAcrossWorldsAttribute))
        where !(field.IsInitOnly && (field.FieldType.IsValueType || IsPerWorld(field.FieldType) || IsPlain(field.FieldType)))
        select $"{type.FullName}.{field.Name}";

    private static bool IsPerWorld(Type type) => type.IsGenericType && type.GetGenericTypeDefinition() == typeof(PerWorld<>);

    private static bool HoldsState(Type type) =>
        !type.ContainsGenericParameters && !type.IsEnum && !type.IsInterface && !type.Name.StartsWith('<');

    private static void RememberContents(object? value)
    {
        if (value == null || !IsOwnOrCollection(value.GetType()) || !Seen.Add(value)) return;
        if (value.GetType().Namespace == typeof(ConcurrentQueue<>).Namespace)
        {
            RememberShared(value);
            return;
        }

        if (value is Array array)
        {
            if (array.Length == 0 || array.Rank != 1) return;
            var copy = (Array)array.Clone();
            Restorers.Add(() => Array.Copy(copy, array, copy.Length));
            if (!IsPlain(array.GetType().GetElementType()!))
                foreach (var element in array) RememberContents(element);
            return;
        }

        for (var type = value.GetType(); type != null && type != typeof(object); type = type.BaseType)
        {
            foreach (var field in type.GetFields(AllInstance))
            {
                var content = field.GetValue(value);
                Restorers.Add(() => field.SetValue(value, content));
                if (!IsPlain(field.FieldType)) RememberContents(content);
            }
        }
    }

    /// <summary>Other threads may be using it while the world is renewed, so its fields must not change behind its back.</summary>
    private static void RememberShared(object collection)
    {
        var clear = collection.GetType().GetMethod("Clear")!.CreateDelegate<Action>(collection);
        Restorers.Add(clear);
        // What is queued is never part of a fresh world.
        if (collection is not IDictionary dictionary) return;
        foreach (DictionaryEntry entry in dictionary) Restorers.Add(() => dictionary[entry.Key] = entry.Value);
    }

    private static bool IsPlain(Type type) =>
        type.IsPrimitive || type.IsEnum || type == typeof(string) || typeof(Delegate).IsAssignableFrom(type)
        || typeof(MemberInfo).IsAssignableFrom(type);

    private static bool IsOwnOrCollection(Type type) =>
        !IsPlain(type) && (type.IsArray || _assemblies.Contains(type.Assembly)
            || type.Namespace is "System.Collections.Generic" or "System.Collections.Concurrent" or "System.Collections");
}

/// <summary>Marks a static field that outlives the world, such as a cache of facts about the program itself.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class KeptAcrossWorldsAttribute : Attribute;

/// <summary>A static value of a generic class; a fresh world finds it empty.</summary>
public sealed class PerWorld<T>
{
    private int _generation;
    private T? _value;

    public T? Value
    {
        get => _generation == Statics.Generation ? _value : default;
        set
        {
            _value = value;
            _generation = Statics.Generation;
        }
    }
}
