using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>Copies nodes and tells a listener of each copy at the end of the frame, so that live events can restyle it.</summary>
public static class ExtendedGameObject
{
    public static event Action? OnObjectInstantiated;

    /// <summary>Who hosts the notices; without one the copies are made all the same.</summary>
    public static Component? Behaviour { get; set; }

    public static T? Instantiate<T>(Node source, Node? parent = null) where T : class
    {
        var copy = source.Copy(parent);
        Behaviour.IfAlive()?.StartRoutine(Tell());
        return copy as T ?? copy.Get<T>();
    }

    private static IEnumerator Tell()
    {
        yield return Wait.EndOfFrame;
        OnObjectInstantiated?.Invoke();
    }
}
