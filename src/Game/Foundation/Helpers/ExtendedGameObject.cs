using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Copies nodes and tells a listener of each copy at the end of the frame, so that live events can restyle it.</summary>
public static class ExtendedGameObject
{
    public static event Action? OnObjectInstantiated;

    /// <summary>The host of the notices; without one the copies are made all the same.</summary>
    public static Component? Behaviour { get; set; }

    public static T? Instantiate<T>(Node source, Node? parent = null) where T : class => Announce<T>(source.Copy(parent));

    public static T? Instantiate<T>(Template source, Node? parent = null) where T : class => Announce<T>(source.Build(parent));

    /// <summary>The same at a place in the world; the angle in degrees.</summary>
    public static T? Instantiate<T>(Node source, Vector2 position, float angle, Node? parent = null) where T : class =>
        Announce<T>(source.Copy(parent, copy => (copy.WorldPosition, copy.Angle) = (position, angle)));

    private static T? Announce<T>(Node copy) where T : class
    {
        Behaviour.IfAlive()?.StartRoutine(Notify());
        return copy as T ?? copy.Get<T>();
    }

    private static IEnumerator Notify()
    {
        yield return Wait.EndOfFrame;
        OnObjectInstantiated?.Invoke();
    }
}
