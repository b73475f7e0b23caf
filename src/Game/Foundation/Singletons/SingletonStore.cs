using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The one component of a kind: found in the loaded scenes or made on first use. The bases of the services differ only in
/// whether it answers while the game is not running, how a made object is named, and whether that outlives scene loads.
/// </summary>
internal sealed class SingletonStore<T>(string name, bool kept, bool alsoWhileNotRunning = false)
    where T : Component, new()
{
    private readonly PerWorld<T> _stored = new();

    /// <summary>What is stored, alive or not.</summary>
    public T? Stored
    {
        get => _stored.Value;
        set => _stored.Value = value;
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
        if (typeof(T).IsDefined(typeof(PartOfSceneAttribute), inherit: false)) throw new InvalidOperationException($"No {typeof(T).Name} is loaded.");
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
