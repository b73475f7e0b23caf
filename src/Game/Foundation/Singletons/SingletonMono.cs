using Starlume.Engine;

namespace Starlume;

/// <summary>Base of services that live with their scene; the next use after it makes a new one. Null once the game has ended.</summary>
public abstract class SingletonMono<T> : Component where T : SingletonMono<T>, new()
{
    private static readonly SingletonStore<T> Store = new($"[@{typeof(T).Name}]", kept: false);

    public static T Instance => Store.Get()!;

    /// <summary>There is one, so that <see cref="Instance"/> neither makes one nor returns null.</summary>
    public static bool IsInstanceValid() => World.IsRunning && Store.IsValid;

    /// <summary>What is stored, alive or not; or with <paramref name="autoNew"/> the result of a new search.</summary>
    public static T? GetInstance(bool autoNew)
    {
        if (!World.IsRunning) return null;
        return autoNew ? Store.FindOrMake() : Store.Stored;
    }
}
