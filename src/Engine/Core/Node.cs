using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// An object of a scene: a name, an active flag, a transform (see Node.Place.cs), children and components.
/// A node created with <c>new</c> belongs to the current scene and is active at once.
/// </summary>
public sealed partial class Node : IDestroyable
{
    private readonly List<Node> _children = [];
    private readonly List<Component> _components = [];
    private bool _active = true;
    private Node? _parent;

    public Node(string name, Node? parent = null)
    {
        Name = name;
        if (parent != null) AttachTo(parent);
        else SceneTree.Current.Adopt(this);
        ActiveInHierarchy = _parent?.ActiveInHierarchy ?? true;
    }

    /// <summary>
    /// For templates and copies: a node whose components get no callbacks until <see cref="Wake"/> is called on the root.
    /// </summary>
    internal Node(string name, Node? parent, bool active, bool inactive)
    {
        Name = name;
        _active = active;
        IsAsleep = inactive;
        if (parent != null) AttachTo(parent);
        else if (!inactive) SceneTree.Current.Adopt(this);
    }

    public string Name { get; set; }

    /// <summary>The `id` that a template gave it, by which tests find nodes that have no name of their own.</summary>
    public string? TemplateId { get; internal set; }

    /// <summary>A number that cameras and area queries select by.</summary>
    public int Layer { get; set; }

    public Scene? Scene { get; internal set; }
    public bool IsDestroyed { get; private set; }
    internal bool IsAsleep { get; private set; }
    internal bool DestroyRequested { get; private set; }

    /// <summary>The node's own flag; whether it shows depends on its parents too.</summary>
    public bool Active
    {
        get => _active;
        set
        {
            if (_active == value || IsDestroyed) return;
            _active = value;
            if (IsAsleep) return;
            if (value && (_parent?.ActiveInHierarchy ?? true)) Activation.Activate(this);
            else if (!value && ActiveInHierarchy) Activation.Deactivate(this);
            _parent?.ChildrenChanged();
        }
    }

    public bool ActiveInHierarchy { get; internal set; }

    /// <summary>The index in the traversal of all scenes' trees, as <see cref="BoardOrder"/> last computed it.</summary>
    internal int TreeOrder { get; set; }

    public ListView<Node> Children => new(_children);
    public ListView<Component> Components => new(_components);

    public Node? Parent => _parent;

    public Node Root => _parent?.Root ?? this;

    /// <summary>Sets the parent (null for the scene's root), by default keeping the local transform.</summary>
    public void SetParent(Node? parent, bool keepWorldPlace = false)
    {
        if (parent == _parent || IsDestroyed) return;
        if (parent != null && parent.IsWithin(this))
            throw new InvalidOperationException($"'{Name}' cannot move under its own child '{parent.Name}'.");
        Vector2 position = WorldPosition, scale = WorldScale;
        var angle = WorldAngle;
        var scene = Scene;
        Detach();
        if (parent != null) AttachTo(parent);
        else (scene ?? SceneTree.Current).Adopt(this);
        MoveToScene(_parent?.Scene ?? Scene);
        PlaceChanged();
        if (keepWorldPlace)
        {
            WorldPosition = position;
            WorldAngle = angle;
            var above = _parent?.WorldScale ?? Vector2.One;
            Scale = new Vector2(above.X == 0 ? 0 : scale.X / above.X, above.Y == 0 ? 0 : scale.Y / above.Y);
        }

        var active = _active && (_parent?.ActiveInHierarchy ?? true);
        if (!IsAsleep && active != ActiveInHierarchy)
        {
            if (active) Activation.Activate(this);
            else Activation.Deactivate(this);
        }

        foreach (var component in _components.ToArray()) component.Guard(static c => c.OnParentChange());
    }

    /// <summary>The position among its siblings; later ones are drawn above earlier ones.</summary>
    public int SiblingIndex
    {
        get => Siblings.IndexOf(this);
        set
        {
            var siblings = Siblings;
            siblings.Remove(this);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), this);
            World.OrderChanged();
            _parent?.ChildrenChanged();
        }
    }

    public void MoveToFront() => SiblingIndex = int.MaxValue;

    public bool IsWithin(Node ancestor)
    {
        for (var node = this; node != null; node = node._parent)
            if (node == ancestor) return true;
        return false;
    }

    /// <summary>A child by name or by a path of names such as "TitleBar/Back", also inactive ones.</summary>
    public Node? Find(string path)
    {
        var node = this;
        foreach (var name in path.Split('/'))
        {
            node = node._children.Find(child => child.Name == name);
            if (node == null) return null;
        }

        return node;
    }

    public T Add<T>() where T : Component, new() => (T)Add(new T());

    public Component Add(Component component)
    {
        component.AttachTo(this);
        _components.Add(component);
        if (!IsAsleep && ActiveInHierarchy) Activation.Wake(component);
        return component;
    }

    /// <summary>The first component of a class or interface on this node.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in _components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    public T Need<T>() where T : class =>
        Get<T>() ?? throw new InvalidOperationException($"'{Path}' has no {typeof(T).Name}.");

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    /// <summary>The first component of a type on this node or its descendants, depth first.</summary>
    public T? GetInChildren<T>(bool includeInactive = false) where T : class
    {
        if (!includeInactive && !ActiveInHierarchy) return null;
        if (Get<T>() is { } own) return own;
        foreach (var child in _children)
            if (child.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var node = this; node != null; node = node._parent)
            if (node.Get<T>() is { } found) return found;
        return null;
    }

    /// <summary>All components of a type on this node and its descendants, depth first.</summary>
    public List<T> AllInChildren<T>(bool includeInactive = false) where T : class
    {
        var found = new List<T>();
        Collect(this);
        return found;

        void Collect(Node node)
        {
            if (!includeInactive && !node.ActiveInHierarchy) return;
            foreach (var component in node._components)
                if (component is T match && !component.IsDestroyed) found.Add(match);
            foreach (var child in node._children) Collect(child);
        }
    }

    /// <summary>Lets the node outlive replacing scene loads.</summary>
    public void Keep()
    {
        if (_parent != null) SetParent(null, keepWorldPlace: true);
        Scene?.Release(this);
        SceneTree.Kept.Adopt(this);
        MoveToScene(SceneTree.Kept);
    }

    /// <summary>Destroys the node and its descendants at the end of the frame; until then it can still be read.</summary>
    public void Destroy()
    {
        if (IsDestroyed || DestroyRequested) return;
        DestroyRequested = true;
        World.DestroyLater(this);
    }

    public void DestroyNow()
    {
        if (IsDestroyed) return;
        if (ActiveInHierarchy) Activation.Deactivate(this);
        FinishDestroy();
        Detach();
    }

    /// <summary>The names from the scene's root to this node, for messages.</summary>
    public string Path => _parent == null ? Name : $"{_parent.Path}/{Name}";

    public override string ToString() => Path;

    internal void Remove(Component component) => _components.Remove(component);

    /// <summary>Activates a freshly built tree: its place in the scene is final and its callbacks start.</summary>
    internal void Wake()
    {
        if (_parent == null && Scene == null) SceneTree.Current.Adopt(this);
        MoveToScene(Scene);
        EndSleep();
        if (_active && (_parent?.ActiveInHierarchy ?? true)) Activation.Activate(this);
    }

    private void EndSleep()
    {
        IsAsleep = false;
        foreach (var child in _children) child.EndSleep();
    }

    private List<Node> Siblings => _parent?._children ?? Scene!.RootList;

    private void AttachTo(Node parent)
    {
        _parent = parent;
        parent._children.Add(this);
        Scene = parent.Scene;
        World.OrderChanged();
        parent.ChildrenChanged();
    }

    private void Detach()
    {
        var parent = _parent;
        if (parent != null)
        {
            _parent = null;
            parent._children.Remove(this);
            parent.ChildrenChanged();
        }
        else
        {
            Scene?.Release(this);
        }

        World.OrderChanged();
    }

    private void ChildrenChanged()
    {
        if (IsAsleep || IsDestroyed) return;
        for (var i = 0; i < _components.Count; i++) _components[i].Guard(static c => c.OnChildrenChange());
    }

    private void MoveToScene(Scene? scene)
    {
        Scene = scene;
        foreach (var child in _children) child.MoveToScene(scene);
    }

    private void FinishDestroy()
    {
        IsDestroyed = true;
        foreach (var child in _children.ToArray()) child.FinishDestroy();
        foreach (var component in _components.ToArray()) component.FinishDestroy();
        Routines.StopAll(this);
    }
}
