using System.Numerics;
using Starlume.Engine;

namespace Starlume.Game.Tests;

// A name is the name or the template id of an active node. "Sheet/Close" is a node "Close" anywhere below a node "Sheet".
// Of several nodes with the name, the first that the pointer can reach is meant.
public sealed partial class GameDriver
{
    /// <summary>How long a node may take to appear or to be uncovered.</summary>
    private const double ReachSeconds = 3;

    /// <summary>Taps a node and lets transitions end. Throws if it is missing, off the screen or covered.</summary>
    public void Tap(string name) => TapAt(PlaceOf(name));

    public void Tap(Node node) => TapAt(PlaceOf(node));

    /// <summary>Taps a text field and types into it.</summary>
    public void Type(string field, string text)
    {
        Tap(field);
        Host.Type(text);
    }

    /// <summary>Drags from the middle of a node by a distance in screen units; y points up.</summary>
    public void Drag(string name, Vector2 by)
    {
        var from = PlaceOf(name);
        Host.Drag(from, from + by);
        Settle();
    }

    /// <summary>Turns the mouse wheel over a node; negative notches scroll down.</summary>
    public void Wheel(string name, float notches)
    {
        Host.Wheel(PlaceOf(name), notches);
        Settle();
    }

    /// <summary>Presses a key, such as "Return" or "Escape", and lets transitions end.</summary>
    public void Press(string key)
    {
        Host.PressKey(key);
        Settle();
    }

    /// <summary>The point on the screen at which the pointer reaches a node, for tests that time their taps themselves.</summary>
    public Vector2 PlaceOf(string name) => Reach(name, () => NodesNamed(name));

    public Vector2 PlaceOf(Node node) => Reach(node.Path, () => node.ActiveInHierarchy ? [node] : []);

    /// <summary>Whether a node of this name is active and nothing covers it.</summary>
    public static bool CanReach(string name) => NodesNamed(name).Exists(node => Obstacle(node) == null);

    /// <summary>The first active component of a kind; throws if there is none.</summary>
    public static T Find<T>() where T : class =>
        SceneTree.Find<T>() ?? throw new InvalidOperationException($"No {typeof(T).Name} is active.");

    /// <summary>The first active node of a name, reachable or not; throws if there is none.</summary>
    public static Node Find(string name) =>
        NodesNamed(name).FirstOrDefault() ?? throw new InvalidOperationException($"No node '{name}' is active.");

    /// <summary>The text of the first label on or below a node.</summary>
    public static string TextOf(string name) =>
        Find(name).GetInChildren<UiText>()?.Text ?? throw new InvalidOperationException($"'{name}' has no label.");

    public static bool IsCalled(Node node, string name) => node.Name == name || node.TemplateId == name;

    private void TapAt(Vector2 place)
    {
        Host.Tap(place);
        Settle();
    }

    private Vector2 Reach(string name, Func<List<Node>> candidates)
    {
        Node? found = null;
        try
        {
            Until(() => (found = candidates().Find(node => Obstacle(node) == null)) != null, ReachSeconds);
            return MiddleOf(found!);
        }
        catch (TimeoutException)
        {
            var reason = candidates() is [var first, ..] ? $"{first.Path} {Obstacle(first)}" : "no such node is active";
            throw new InvalidOperationException($"'{name}' cannot be reached: {reason}.");
        }
    }

    /// <summary>Why a tap on the node's middle would not arrive; null if it would.</summary>
    private static string? Obstacle(Node node)
    {
        var place = MiddleOf(node);
        if (place.X < 0 || place.Y < 0 || place.X > Screen.Width || place.Y > Screen.Height) return "is off the screen";
        if (!Pointer.IsOn) return "gets no input, since the pointer is switched off";
        if (Pointer.HitTest(place) is not { } hit) return "takes no touches";
        // A label or icon is tapped through the button that it lies on.
        if (hit.IsWithin(node) || (node.IsWithin(hit) && hit.Get<IClickTarget>() != null)) return null;
        return $"is covered or takes no touches; the tap would go to {hit.Path}";
    }

    private static Vector2 MiddleOf(Node node)
    {
        var middle = node.Rect is { } rect ? node.ToWorld((rect.Min + rect.Max) / 2) : node.WorldPosition;
        return node.GetInParents<UiCanvas>()?.Camera.IfAlive()?.WorldToScreen(middle) ?? middle;
    }

    private static List<Node> NodesNamed(string name)
    {
        var names = name.Split('/');
        var found = new List<Node>();
        foreach (var root in SceneTree.Loaded.Append(SceneTree.Kept).SelectMany(scene => scene.Roots)) Search(root, 0);
        return found;

        void Search(Node node, int matched)
        {
            if (!node.ActiveInHierarchy) return;
            if (IsCalled(node, names[matched]))
            {
                if (matched == names.Length - 1) found.Add(node);
                else matched++;
            }

            foreach (var child in node.Children) Search(child, matched);
        }
    }
}
