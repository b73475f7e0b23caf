using System.Reflection;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>
/// A value that is bound to whichever component of a node can show it, and is read and written through reflection.
/// A template names the node: <c>&lt;text node="#label" /&gt;</c>.
/// </summary>
[AuthoredRecord]
public abstract class MagicProp
{
    private static readonly Dictionary<(Type Type, string Name), PropertyInfo?> AllProps = [];

    /// <summary>Where the target is looked for, unless code sets <see cref="m_target"/>.</summary>
    public Node? node;

    static MagicProp()
    {
        Add(typeof(UiText), "text");
        Add(typeof(UiImage), "fillAmount");
        Add(typeof(UiRect), "anchorMax");
        Add(typeof(UiGraphic), "color");
        Add(typeof(IText), "text");
        Add(typeof(IProgress), "progress");
        Add(typeof(IState), "state");
        Add(typeof(UiImage), "sprite");
        Add(typeof(ISprite), "sprite");
    }

    /// <summary>The bound component or rectangle.</summary>
    public object? m_target
    {
        get => field ??= node.Alive() ? DetectTarget(node) : null;
        set;
    }

    /// <summary>Registers a public property, whatever the case of its name.</summary>
    public static void Add(Type type, string name) =>
        AllProps[(type, name)] = type.GetProperty(name, BindingFlags.Instance | BindingFlags.Public | BindingFlags.IgnoreCase);

    /// <summary>The accessor registered for the type, or else for one of its base types or interfaces.</summary>
    public static PropertyInfo? GetProperty(Type type, string name) =>
        AllProps.GetValueOrDefault((type, name))
        ?? AllProps.FirstOrDefault(entry => entry.Key.Name == name && entry.Value != null && type.IsAssignableTo(entry.Key.Type)).Value;

    public static bool HasProperty(object component, string name) => GetProperty(component.GetType(), name) != null;

    public abstract object? DetectTarget(Node owner);

    protected static object? FirstWith(Node owner, string name) =>
        owner.Components.FirstOrDefault(component => HasProperty(component, name));
}

/// <inheritdoc/>
public abstract class MagicProp<TValue> : MagicProp
{
    public abstract TValue? Value { get; set; }

    /// <summary>Does nothing if the target has no such property.</summary>
    public virtual void SetValue(string name, TValue? value) => Accessor(name)?.SetValue(m_target, value);

    /// <summary>Returns the default value if the target has no such property.</summary>
    public virtual TValue? GetValue(string name) => Accessor(name)?.GetValue(m_target) is TValue value ? value : default;

    private PropertyInfo? Accessor(string name) =>
        m_target is { } target and not IDestroyable { IsDestroyed: true } ? GetProperty(target.GetType(), name) : null;
}
