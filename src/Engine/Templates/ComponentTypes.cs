using System.Reflection;

namespace Starlume.Engine;

/// <summary>The component classes that templates may name: all of the engine's and of the assemblies that register.</summary>
public static class ComponentTypes
{
    [KeptAcrossWorlds] private static readonly Dictionary<string, Type> Types = [];

    static ComponentTypes() => Register(typeof(Component).Assembly);

    public static void Register(Assembly assembly)
    {
        foreach (var type in assembly.GetTypes())
            if (type is { IsAbstract: false, IsGenericTypeDefinition: false } && type.IsSubclassOf(typeof(Component)) && type.GetConstructor([]) != null)
                Types[type.Name] = type;
    }

    internal static Type? Find(string name) => Types.GetValueOrDefault(name);
}
