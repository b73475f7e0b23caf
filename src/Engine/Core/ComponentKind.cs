/*
 * Reflects over a component class on first use and keeps the result for Activation's sorting and
 * for FrameLists, which enters a component only in the lists whose callbacks it overrides.
 */
using System.Collections.Concurrent;
using System.Reflection;

namespace Starlume.Engine;

/// <summary>Which frame callbacks a component class overrides, and its order number; cached per class.</summary>
internal sealed class ComponentKind
{
    private static readonly ConcurrentDictionary<Type, ComponentKind> Kinds = new();

    private ComponentKind(Type type)
    {
        // The attribute is inherited, so a subclass without its own takes the number of its base
        // class.
        Order = type.GetCustomAttribute<WakeOrderAttribute>()?.Order ?? 0;
        HasFixedStep = Overrides(nameof(Component.OnFixedStep));
        HasFrame = Overrides(nameof(Component.OnFrame));
        HasLateFrame = Overrides(nameof(Component.OnLateFrame));

        // An override in an intermediate base class counts too, since only Component's own empty
        // method is ruled out.
        bool Overrides(string method) =>
            type.GetMethod(method, BindingFlags.Instance | BindingFlags.Public, [])!.DeclaringType != typeof(Component);
    }

    public int Order { get; }
    public bool HasFixedStep { get; }
    public bool HasFrame { get; }
    public bool HasLateFrame { get; }

    public static ComponentKind Of(Component component) => Kinds.GetOrAdd(component.GetType(), static type => new ComponentKind(type));
}
