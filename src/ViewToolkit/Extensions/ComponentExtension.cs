using System.Collections;
using Starlume.Engine;

namespace Zelltone.Tindra;

/// <summary>Helpers for nodes and components whose class is known only at run time.</summary>
public static class ComponentExtension
{
    /// <summary>Destroys a node, a component or an asset at the end of the frame.</summary>
    public static void Destroy(this IDestroyable target)
    {
        switch (target)
        {
            case Node node: node.Destroy(); break;
            case Component component: component.Destroy(); break;
            case Sprite sprite: AtEndOfFrame(sprite.Destroy); break;
            case Texture texture: AtEndOfFrame(texture.Destroy); break;
            case AudioClip clip: AtEndOfFrame(clip.Destroy); break;
            default: throw new NotSupportedException($"A {target.GetType().Name} cannot be destroyed this way.");
        }
    }

    public static bool HasComponent<T>(this Component component) where T : class => component.HasComponent(typeof(T));

    public static bool HasComponent(this Component component, Type type) => Find(component, type).Alive();

    /// <summary>Makes the presence of a component on the same node match <paramref name="isAdd"/>, and returns it if present.</summary>
    public static Component? AddOrRemoveComponent(this Component component, Type type, bool isAdd)
    {
        var present = Find(component, type);
        if (isAdd) return present.IfAlive() ?? component.Node.Add((Component)Activator.CreateInstance(type)!);
        present.IfAlive()?.Destroy();
        return null;
    }

    /// <summary>The names from the root down, joined by "/".</summary>
    public static string GetHierarchyName(this Node node) => node.Path;

    public static string GetHierarchyName(this UiRect rect) => rect.Node.Path;

    private static Component? Find(Component sibling, Type type) => sibling.Node.Components.FirstOrDefault(type.IsInstanceOfType);

    private static void AtEndOfFrame(Action action)
    {
        REradiv.Host.StartRoutine(Steps());

        IEnumerator Steps()
        {
            yield return Wait.EndOfFrame;
            action();
        }
    }
}
