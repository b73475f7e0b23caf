/*
 * Switches a subtree in two steps: first the flags of the nodes it reaches change and their
 * components are collected, then the callbacks run. A callback therefore sees the branch already
 * in its new state. Activation goes through Wake and Enable in wake order, deactivation through
 * Disable in tree order. Enable and Disable also keep FrameLists in step with IsWorking.
 */
namespace Starlume.Engine;

/// <summary>Creates, enables and disables the components of a subtree in their order.</summary>
internal static class Activation
{
    // Branches are switched on and off all the time during play; the lists for it are used again.
    private static readonly Stack<List<Component>> Spare = new();

    public static void Activate(Node root)
    {
        // Callbacks may activate further branches, so each call borrows a list of its own.
        var woken = Borrow();
        Mark(root, woken);
        SortByOrder(woken);
        foreach (var component in woken) Wake(component);
        GiveBack(woken);
    }

    public static void Deactivate(Node root)
    {
        var working = Borrow();
        Unmark(root, working);
        foreach (var component in working) Disable(component);
        GiveBack(working);
    }

    public static void Wake(Component component)
    {
        // Callbacks of components earlier in the list may have destroyed this one or deactivated
        // its node.
        if (component.IsDestroyed || !component.Node.ActiveInHierarchy) return;
        if (!component.IsCreated)
        {
            // Set first, so that a nested activation from within OnCreate does not create it
            // twice.
            component.IsCreated = true;
            component.Guard(static c => c.OnCreate());
        }

        // OnCreate may have switched off the component or its node, so both are checked again.
        if (component.Enabled && component.Node.ActiveInHierarchy) Enable(component);
    }

    public static void Enable(Component component)
    {
        if (component.IsWorking || component.IsDestroyed) return;
        // Set before the callback, so that OnEnable can disable the component again and Disable
        // finds it working.
        component.IsWorking = true;
        FrameLists.Add(component);
        component.Guard(static c => c.OnEnable());
    }

    public static void Disable(Component component)
    {
        if (!component.IsWorking) return;
        component.IsWorking = false;
        FrameLists.Remove(component);
        component.RunDisable();
    }

    private static List<Component> Borrow() => Spare.TryPop(out var list) ? list : [];

    private static void GiveBack(List<Component> list)
    {
        list.Clear();
        Spare.Push(list);
    }

    /// <summary>Stable: siblings without a number keep the order of the tree.</summary>
    private static void SortByOrder(List<Component> list)
    {
        for (var i = 1; i < list.Count; i++)
        {
            var component = list[i];
            var order = ComponentKind.Of(component).Order;
            var j = i;
            // Only greater orders move up, which keeps equals in sequence: 0, -5, 0 becomes -5, 0,
            // 0.
            for (; j > 0 && ComponentKind.Of(list[j - 1]).Order > order; j--) list[j] = list[j - 1];
            list[j] = component;
        }
    }

    private static void Mark(Node node, List<Component> woken)
    {
        // A node switched off by its own flag keeps its whole branch out.
        if (!node.Active) return;
        node.ActiveInHierarchy = true;
        foreach (var component in node.Components) woken.Add(component);
        foreach (var child in node.Children) Mark(child, woken);
    }

    private static void Unmark(Node node, List<Component> working)
    {
        if (!node.ActiveInHierarchy) return;
        node.ActiveInHierarchy = false;
        Routines.StopAll(node);
        foreach (var component in node.Components) working.Add(component);
        foreach (var child in node.Children) Unmark(child, working);
    }
}
