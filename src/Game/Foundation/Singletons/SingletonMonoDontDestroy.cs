using Starlume.Engine;

namespace Starlume;

/// <summary>Like <see cref="SingletonMono{T}"/>, but an object made for the service outlives scene loads.</summary>
public abstract class SingletonMonoDontDestroy<T> : Component where T : SingletonMonoDontDestroy<T>, new()
{
    private static readonly SingletonStore<T> Store = new($"[@{typeof(T).Name}]", kept: true);

    public static T Instance => Store.Get()!;

    public static bool IsInstanceValid() => World.IsRunning && Store.IsValid;
}
