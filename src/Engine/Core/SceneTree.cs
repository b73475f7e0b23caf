namespace Starlume.Engine;

/// <summary>
/// The loaded scenes. A scene is loaded by name: its nodes come from <see cref="Source"/>,
/// by default the template "Scenes/" + name; they replace the loaded scenes or join them.
/// </summary>
public static class SceneTree
{
    private static readonly List<Scene> List = [];

    /// <summary>Builds the root nodes of a scene, inactive; null when there is no scene of that name.</summary>
    public static Func<string, Node?> Source { get; set; } = static name =>
        (Template.TryFind("Scenes/" + name) ?? Template.TryFind($"scenes/{name.ToLowerInvariant()}/{name}"))?.BuildInactive();

    /// <summary>Holds what outlives replacing loads.</summary>
    public static Scene Kept { get; } = new("Kept") { IsLoaded = true };

    /// <summary>Where new root nodes go: the scene loaded last, unless another has been chosen since.</summary>
    public static Scene Current { get; set; } = Kept;

    public static ListView<Scene> Loaded => new(List);

    /// <summary>Raised when a scene's nodes have been created and enabled.</summary>
    public static event Action<Scene>? SceneLoaded;

    public static Scene Load(string name, bool additive = false) => Activate(name, Build(name), additive);

    /// <summary>Loads in the background; the scene is activated in the frame after loading, or when its activation is allowed.</summary>
    public static SceneLoad LoadAsync(string name, bool additive = false, bool allowActivation = true)
    {
        var load = new SceneLoad(name, additive) { AllowActivation = allowActivation };
        Routines.Start(null, load.Run());
        return load;
    }

    public static void Unload(Scene scene)
    {
        if (!scene.IsLoaded || scene == Kept) return;
        scene.IsLoaded = false;
        List.Remove(scene);
        foreach (var root in scene.RootList.ToArray()) root.DestroyNow();
        if (Current == scene) Current = List.Count > 0 ? List[^1] : Kept;
    }

    /// <summary>The first component of a type in all loaded scenes.</summary>
    public static T? Find<T>(bool includeInactive = false) where T : class
    {
        foreach (var root in AllRoots())
            if (root.GetInChildren<T>(includeInactive) is { } found) return found;
        return null;
    }

    public static List<T> FindAll<T>(bool includeInactive = false) where T : class =>
        [.. AllRoots().SelectMany(root => root.AllInChildren<T>(includeInactive))];

    /// <summary>The first active node of a name over all loaded scenes.</summary>
    public static Node? FindNode(string name)
    {
        foreach (var root in AllRoots())
            if (Search(root) is { } found) return found;
        return null;

        Node? Search(Node node)
        {
            if (!node.ActiveInHierarchy) return null;
            if (node.Name == name) return node;
            foreach (var child in node.Children)
                if (Search(child) is { } found) return found;
            return null;
        }
    }

    internal static Node Build(string name) =>
        Source(name) ?? throw new FileNotFoundException($"There is no scene '{name}'.");

    internal static Scene Activate(string name, Node root, bool additive)
    {
        if (!additive)
            foreach (var old in List.ToArray()) Unload(old);
        var scene = new Scene(name) { IsLoaded = true };
        List.Add(scene);
        Current = scene;
        scene.Adopt(root);
        root.Wake();
        SceneLoaded?.Invoke(scene);
        return scene;
    }

    internal static IEnumerable<Node> AllRoots() => List.Append(Kept).SelectMany(scene => scene.RootList.ToArray());
}
