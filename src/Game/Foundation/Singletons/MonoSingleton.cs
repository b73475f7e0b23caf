using Starlume.Engine;

namespace Starlume;

/// <summary>Base of services that live on an object of their own and outlive scene loads. Null once the game has ended.</summary>
public abstract class MonoSingleton<T> : Component where T : MonoSingleton<T>, new()
{
    private static readonly SingletonStore<T> Store = new(typeof(T).Name, kept: true);
    private static readonly PerWorld<bool> IsCreated = new();

    public static T Instance
    {
        get
        {
            if (!World.IsRunning) return null!;
            if (IsCreated.Value) return Store.Stored!;
            if (Store.IsValid) return Store.Stored!;
            var found = Store.FindOrMake();
            IsCreated.Value = true;
            return found;
        }
    }

    public static T instance => Instance;

    /// <summary>A service that overrides this calls the base, otherwise the destroyed instance stays in use.</summary>
    public override void OnDestroy()
    {
        if (!World.IsRunning || !Store.IsValid || Store.Stored!.Node != Node) return;
        if (Store.Stored != this) Store.Stored.Destroy();
        Store.Stored = null;
        IsCreated.Value = false;
    }
}
