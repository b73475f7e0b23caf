using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// Routes touches to what is under them, views of the greatest depth first. A press goes to one target, and so do its drag,
/// its click and its release; see <see cref="IPressTarget"/> and its neighbours.
/// </summary>
public static class Pointer
{
    /// <summary>Screen units that a press may move before it becomes a drag.</summary>
    private const float DragDistance = 9;

    private static readonly List<Press> Presses = [];
    private static readonly Stack<Press> Spare = new();

    /// <summary>While false, no touches are delivered.</summary>
    public static bool IsOn { get; set; } = true;

    /// <summary>The topmost node that takes touches at a point of the screen.</summary>
    public static Node? HitTest(Vector2 screen) => HitTest(screen, out _);

    /// <summary>Sends the node a click, as if a finger had tapped it.</summary>
    public static void Click(Node node)
    {
        var press = new Press { Id = Press.NoTouch, Hit = node, Over = node, Position = node.WorldPosition, Start = node.WorldPosition };
        Send<IClickTarget>(Find<IClickTarget>(node), press, static (target, press) => target.OnClick(press));
    }

    /// <summary>From the window: the wheel turned by some notches at a place of the screen.</summary>
    public static void Wheel(Vector2 position, Vector2 notches)
    {
        UiFocus.Hide();
        if (IsOn)
            Send<IWheelTarget, Vector2>(Find<IWheelTarget>(HitTest(position)), notches,
                static (target, notches) => target.OnWheel(notches));
    }

    internal static void Route()
    {
        foreach (var touch in Touches.All)
        {
            var press = Get(touch.Id);
            if (press == null)
            {
                if (!IsOn || touch.Phase != TouchPhase.Began) continue;
                press = Begin(touch);
            }

            press.Position = touch.Position;
            press.Delta = touch.Delta;
            press.Over = HitTest(touch.Position);
            Hover(press, Find<IHoverTarget>(press.Over));
            if (touch.Delta != Vector2.Zero) Move(press);
            if (touch.IsOver) End(press, touch.Phase == TouchPhase.Cancelled);
        }
    }

    private static Node? HitTest(Vector2 screen, out ITouchSurface? surface)
    {
        var views = View.InOrder;
        for (var i = views.Count - 1; i >= 0; i--)
        {
            surface = views[i] as ITouchSurface;
            if (surface?.HitTest(screen) is { } hit) return hit;
        }

        surface = null;
        return null;
    }

    private static Press? Get(int id)
    {
        foreach (var press in Presses)
            if (press.Id == id) return press;
        return null;
    }

    private static Press Begin(Touch touch)
    {
        var press = Spare.TryPop(out var spare) ? spare : new Press();
        Presses.Add(press);
        press.Id = touch.Id;
        press.Position = touch.Position;
        press.Start = touch.Start;
        press.Delta = Vector2.Zero;
        press.Time = touch.PressTime;
        press.HasMoved = false;
        press.Hit = press.Over = HitTest(touch.Position, out var surface);
        if (touch.Id >= Touch.FirstKeyId && surface is UiCanvas canvas && !canvas.Camera.Alive()) press.Hit = null;
        press.Surface = surface;
        press.PressNode = Find<IPressTarget>(press.Hit);
        press.ClickNode = Find<IClickTarget>(press.Hit);
        press.DragNode = press.HoverNode = null;
        Send<IPressTarget>(press.PressNode, press, static (target, press) => target.OnPress(press));
        return press;
    }

    private static void Move(Press press)
    {
        if (!press.HasMoved)
        {
            if (Vector2.Distance(press.Start, press.Position) < DragDistance) return;
            press.HasMoved = true;
            press.DragNode = FindDrag(press);
            if (!press.DragNode.Alive()) return;
            // A list that starts to scroll takes the finger from the button it was pressed on.
            if (press.DragNode != press.PressNode) Release(press);
            if (press.DragNode != press.ClickNode) press.ClickNode = null;
            Send<IDragTarget>(press.DragNode, press, static (target, press) => target.OnDragBegin(press));
        }

        Send<IDragTarget>(press.DragNode, press, static (target, press) => target.OnDrag(press));
    }

    private static void End(Press press, bool cancelled)
    {
        Release(press);
        if (!cancelled && press.ClickNode.Alive() && press.ClickNode == Find<IClickTarget>(press.Over))
            Send<IClickTarget>(press.ClickNode, press, static (target, press) => target.OnClick(press));
        Send<IDragTarget>(press.DragNode, press, static (target, press) => target.OnDragEnd(press));
        Hover(press, null);
        Presses.Remove(press);
        press.Hit = press.Over = press.ClickNode = press.DragNode = null;
        press.Surface = null;
        Spare.Push(press);
    }

    private static void Release(Press press)
    {
        var node = press.PressNode;
        press.PressNode = null;
        Send<IPressTarget>(node, press, static (target, press) => target.OnRelease(press));
    }

    private static void Hover(Press press, Node? node)
    {
        if (press.HoverNode == node) return;
        var left = press.HoverNode;
        press.HoverNode = node;
        Send<IHoverTarget>(left, press, static (target, press) => target.OnLeave(press));
        Send<IHoverTarget>(node, press, static (target, press) => target.OnEnter(press));
    }

    private static Node? FindDrag(Press press)
    {
        for (var node = Find<IDragTarget>(press.Hit); node.Alive(); node = Find<IDragTarget>(node.Parent))
            foreach (var component in node.Components)
                if (component is IDragTarget target && component.IsWorking && target.WantsDrag(press)) return node;
        return null;
    }

    /// <summary>The node itself or its nearest ancestor with an enabled component of the type.</summary>
    private static Node? Find<T>(Node? node) where T : class
    {
        for (; node.Alive(); node = node.Parent)
            foreach (var component in node.Components)
                if (component is T && component.IsWorking) return node;
        return null;
    }

    private static void Send<T>(Node? node, Press press, Action<T, Press> call) where T : class => Send<T, Press>(node, press, call);

    private static void Send<T, TWhat>(Node? node, TWhat what, Action<T, TWhat> call) where T : class
    {
        if (!node.Alive()) return;
        // A listener may add or remove components of its node.
        for (var i = 0; i < node.Components.Count; i++)
        {
            var component = node.Components[i];
            if (component is not T target || !component.IsWorking) continue;
            try
            {
                call(target, what);
            }
            catch (Exception exception)
            {
                EngineLog.Exception(exception, component);
            }
        }
    }
}
