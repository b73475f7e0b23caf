/*
 * Swaps a component that an included template brought for a new instance of a derived class.
 * Replace copies the settable member values, Redirect turns the pointers of the other owners in
 * _sources to the new component, and only then is the old one destroyed.
 */
using System.Collections;
using System.Xml.Linq;

namespace Starlume.Engine;

/// <summary>A template may put a derived class in the place of a component that an included template brought.</summary>
internal sealed partial class TemplateBuilder
{
    private const string ReplacesAttribute = "Replaces";

    /// <summary>
    /// Filled here and from included builders, so that FillComponent can find a replacement by the
    /// name of its base class.
    /// </summary>
    private readonly HashSet<Component> _replacements = [];

    private Component Replace(Node node, XAttribute baseName, Type type)
    {
        Component? old = null;
        foreach (var present in node.Components)
            if (present.GetType().Name == baseName.Value && type.IsSubclassOf(present.GetType())) old = present;
        if (!old.Alive()) throw Wrong(baseName, $"The node has no '{baseName.Value}' from which {type.Name} derives.");

        var component = node.Add((Component)Activator.CreateInstance(type)!);
        foreach (var member in AuthoredMember.Of(old.GetType()))
            if (member.CanSet) member.Set(component, member.Get(old));
        _sources.Remove(old);
        // References inside included templates are already set by now, so they must be turned by
        // hand; those still waiting in _later will find the new component themselves.
        foreach (var owner in _sources.Keys) Redirect(owner, old, component);
        old.DestroyNow();
        _replacements.Add(component);
        return component;
    }

    private static void Redirect(object owner, Component from, Component to)
    {
        foreach (var member in AuthoredMember.Of(owner.GetType()))
        {
            var value = member.Get(owner);
            if (ReferenceEquals(value, from)) member.Set(owner, to);
            else if (value is Signal signal) signal.Rebind(from, to);
            else if (value is IList list && list.IndexOf(from) is >= 0 and var index) list[index] = to;
        }
    }
}
