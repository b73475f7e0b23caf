using Starlume.Engine;

namespace Starlume;

/// <summary>Base of services that need no scene object; made on first use and never replaced.</summary>
public abstract class Singleton<T> where T : Singleton<T>, new()
{
    private static readonly PerWorld<T> Stored = new();

    public static T Instance => Stored.Value ??= new T();
    public static T instance => Instance;
}
