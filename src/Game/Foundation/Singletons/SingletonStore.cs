using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The one component of a kind: found in the loaded scenes or made on first use. The bases of the services differ only in
/// whether it answers while the game is not running, how a made object is named, and whether that outlives scene loads.
/// The scenes alone keep it: one that was destroyed must not hold its whole scene in memory until the next takes its place.
/// </summary>
internal sealed class SingletonStore<T>(string name, bool kept, bool alsoWhileNotRunning = false)
    where T : Component, new()
{
    private readonly PerWorld<WeakReference<T>> _stored = new();

    /// <summary>What is stored; a destroyed one for as long as something else holds it.</summary>
    public T? Stored
    {
        get => _stored.Value is { } stored && stored.TryGetTarget(out var component) ? component : null;
        set => _stored.Value = value.Alive() ? new WeakReference<T>(value) : null;
    }

    public bool IsValid => Stored.Alive();

    public T? Get()
    {
        if (!alsoWhileNotRunning && !World.IsRunning) return null;
        return Stored.Alive() ? Stored : FindOrMake();
    }

    public T FindOrMake()
    {
        Stored = SceneTree.Find<T>();
        if (Stored.Alive()) return Stored;
        if (typeof(T).IsDefined(typeof(PartOfSceneAttribute), inherit: false))
            throw new InvalidOperationException($"No {typeof(T).Name} is loaded.");
        var node = new Node(name);
        if (kept) node.Keep();
        // Stored before its callbacks run, so that those find it too.
        var made = new T();
        Stored = made;
        node.Add(made);
        return made;
    }
}

/// <summary>Marks a singleton that works only with what its scene gives it, so that none is made on first use.</summary>
[AttributeUsage(AttributeTargets.Class, Inherited = false)]
internal sealed class PartOfSceneAttribute : Attribute;
