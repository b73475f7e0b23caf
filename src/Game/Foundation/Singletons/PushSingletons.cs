using Starlume;
using Starlume.Engine;

namespace Zelltone.Push;

/// <summary>Base of the services behind notifications, which also answer while the game is ending.</summary>
public abstract class SingletonMono<T> : Component where T : SingletonMono<T>, new()
{
    private static readonly SingletonStore<T> Store = new($"[@{typeof(T).Name}]", kept: false, alsoWhileNotRunning: true);

    public static T Instance => Store.Get()!;
    public static T instance => Instance;

    public static bool IsInstanceValid() => Store.IsValid;
}

/// <summary>The same without a scene object.</summary>
public abstract class Singleton<T> : Starlume.Singleton<T> where T : Singleton<T>, new();
