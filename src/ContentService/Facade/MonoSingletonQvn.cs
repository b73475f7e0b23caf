using Starlume.Engine;

namespace Music.QVN;

/// <summary>Base of a component that exists once and outlives scene loads. The first read of <see cref="Instance"/> registers it.</summary>
public abstract class MonoSingletonQvn<T> : Component where T : MonoSingletonQvn<T>, new()
{
    private static readonly PerWorld<T> Registered = new();
    private static readonly PerWorld<bool> IsTemporary = new();

    public static bool IsInitialized => Registered.Value.Alive();

    /// <summary>No scene held the component, so <see cref="Instance"/> created it.</summary>
    public static bool IsTemporaryInstance => IsTemporary.Value;

    public static T Instance => Registered.Value = Registered.Value.IfAlive() ?? SceneTree.FindAll<T>().FirstOrDefault() ?? Create();

    public static void DestroyInstance()
    {
        Registered.Value.IfAlive()?.Node.DestroyNow();
        Registered.Value = null;
    }

    public sealed override void OnCreate()
    {
        if (IsInitialized)
        {
            QVNDebug.Error($"Another instance of {typeof(T).Name} is already exist! Destroying self...");
            Node.Destroy();
            return;
        }

        Node.Keep();
        OnAwake();
    }

    public override void OnAppQuit() => Registered.Value = null;

    /// <summary>Runs once, and only for the component that becomes the instance.</summary>
    protected virtual void OnAwake()
    {
    }

    private static T Create()
    {
        QVNDebug.Warning($"No instance of {typeof(T).Name}, a temporary one is created.");
        IsTemporary.Value = true;
        return new Node($"[{typeof(T).Name}]").Add<T>();
    }
}
