using System.Reflection;

namespace Starlume.Engine;

/// <summary>The component classes that templates may name: those of the engine and of all assemblies that build on it.</summary>
internal static class ComponentTypes
{
    [KeptAcrossWorlds] private static readonly Dictionary<string, Type[]> Types = [];
    [KeptAcrossWorlds] private static readonly HashSet<Assembly> Known = [];

    /// <summary>The classes of a short name. More than one is a mistake, since templates know no namespaces.</summary>
    public static Type[] Find(string name)
    {
        if (Types.TryGetValue(name, out var types)) return types;
        // An assembly may have been loaded since the last look.
        foreach (var assembly in AppDomain.CurrentDomain.GetAssemblies()) Add(assembly);
        return Types.GetValueOrDefault(name, []);
    }

    private static void Add(Assembly assembly)
    {
        var engine = typeof(Component).Assembly;
        if (!Known.Add(assembly)) return;
        if (assembly != engine && !assembly.GetReferencedAssemblies().Any(name => name.Name == engine.GetName().Name)) return;
        foreach (var type in assembly.GetTypes())
            if (type is { IsAbstract: false, IsGenericTypeDefinition: false } && type.IsSubclassOf(typeof(Component))
                && type.GetConstructor([]) != null)
                Types[type.Name] = [.. Types.GetValueOrDefault(type.Name, []), type];
    }
}
