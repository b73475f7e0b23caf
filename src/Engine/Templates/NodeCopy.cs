/*
 * Duplicates a node with its components and descendants in two passes over the source. Nodes first
 * builds the new tree and records in _copies which new object stands for which old one; Values
 * then walks the source again and fills in the authored members. The second pass must wait for the
 * whole tree, since a member may refer to a node or component that comes later in it.
 */
using System.Collections;

namespace Starlume.Engine;

/// <summary>Copies of nodes, live or from templates: authored values are kept, references inside a copy point into the copy.</summary>
internal sealed class NodeCopy
{
    /// <summary>
    /// Holds nodes and components only, by identity; a list or record that is met twice is copied
    /// twice.
    /// </summary>
    private readonly Dictionary<object, object> _copies = new(ReferenceEqualityComparer.Instance);

    public static Node Make(Node source, Node? parent)
    {
        var copy = new NodeCopy();
        var root = copy.Nodes(source, parent);
        copy.Values(source);
        return root;
    }

    private Node Nodes(Node source, Node? parent)
    {
        var node = new Node(source.Name, parent, source.Active, inactive: true) { Layer = source.Layer, TemplateId = source.TemplateId };
        _copies[source] = node;
        if (source.Rect is { } rect)
        {
            var copy = node.MakeRect();
            copy.AnchorMin = rect.AnchorMin;
            copy.AnchorMax = rect.AnchorMax;
            copy.Pivot = rect.Pivot;
            copy.SizeDelta = rect.SizeDelta;
            copy.AnchoredPosition = rect.AnchoredPosition;
        }
        else
        {
            node.Position = source.Position;
        }

        node.Scale = source.Scale;
        node.Angle = source.Angle;
        foreach (var component in source.Components)
            if (!component.IsDestroyed) _copies[component] = node.Add((Component)Activator.CreateInstance(component.GetType())!);
        // A scroll view makes its content on demand; made any later, the copy would share it.
        _ = source.Get<UiScroll>()?.Content;
        // A child about to be destroyed gets no entry in _copies, so Values passes over it and
        // references to it keep pointing at the original.
        foreach (var child in source.Children)
            if (!child.DestroyRequested) Nodes(child, node);
        return node;
    }

    private void Values(Node source)
    {
        foreach (var component in source.Components)
            if (_copies.TryGetValue(component, out var copy)) Members(component, copy);
        foreach (var child in source.Children)
            if (_copies.ContainsKey(child)) Values(child);
    }

    /// <summary>
    /// Both objects must have the same type. Where a member has no setter, the copy keeps the
    /// object it was constructed with, and only a signal or list is refilled in place.
    /// </summary>
    private void Members(object source, object copy)
    {
        foreach (var member in AuthoredMember.Of(source.GetType()))
        {
            var value = member.Get(source);
            if (member.CanSet) member.Set(copy, Value(value));
            else if (value is Signal signal) ((Signal)member.Get(copy)!).CopyBindings(signal, target => (Component)Value(target)!);
            else if (value is IList list && member.Get(copy) is IList goal)
            {
                // The constructor may have added entries: with 2 of those and 3 in the source, the
                // list must end with 3, not 5.
                goal.Clear();
                foreach (var item in list) goal.Add(Value(item));
            }
        }
    }

    private object? Value(object? value)
    {
        switch (value)
        {
            case null or string or ValueType or Delegate:
                return value;
            case Node or Component:
                // A target outside the copied tree has no entry and is returned itself, so a list
                // of one inner and one outer node becomes the inner one's copy and the same outer
                // node.
                return _copies.GetValueOrDefault(value, value);
            case Signal signal:
                var copiedSignal = (Signal)Activator.CreateInstance(value.GetType())!;
                copiedSignal.CopyBindings(signal, target => (Component)Value(target)!);
                return copiedSignal;
            case Array array:
                var copiedArray = Array.CreateInstance(value.GetType().GetElementType()!, array.Length);
                for (var i = 0; i < array.Length; i++) copiedArray.SetValue(Value(array.GetValue(i)), i);
                return copiedArray;
            case IList list when value.GetType().IsGenericType:
                var copiedList = (IList)Activator.CreateInstance(value.GetType())!;
                foreach (var item in list) copiedList.Add(Value(item));
                return copiedList;
            default:
                // Records of templates belong to their component; everything else is shared.
                if (!value.GetType().IsDefined(typeof(AuthoredRecordAttribute), inherit: true)) return value;
                // Filled by the same rules as a component, to any depth, so records must not refer
                // to each other in a circle.
                var record = Activator.CreateInstance(value.GetType())!;
                Members(value, record);
                return record;
        }
    }
}

/// <summary>Marks plain data that templates write inside a component, such as the entries of a list of settings.</summary>
[AttributeUsage(AttributeTargets.Class)]
public sealed class AuthoredRecordAttribute : Attribute;
