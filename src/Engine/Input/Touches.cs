using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// The touches of this frame. Events arrive at any time between frames; a touch that begins and ends between two frames
/// is seen to begin in the first and to end in the next.
/// </summary>
public static class Touches
{
    private static readonly List<(TouchPhase Phase, int Id, Vector2 Position, double Time)> Events = [];
    private static readonly List<Touch> Current = [];

    public static ListView<Touch> All => new(Current);
    public static int Count => Current.Count;

    /// <summary>While false, all touches but the first are ignored.</summary>
    public static bool IsMultiTouchOn { get; set; } = true;

    /// <summary>The pointer without a button down, for a mouse that only hovers.</summary>
    public static Vector2 Hover { get; set; } = new(-1);

    public static Touch? Get(int id)
    {
        foreach (var touch in Current)
            if (touch.Id == id) return touch;
        return null;
    }

    public static void Begin(int id, Vector2 position, double? time = null) => Post(TouchPhase.Began, id, position, time);
    public static void Move(int id, Vector2 position) => Post(TouchPhase.Moved, id, position, null);
    public static void End(int id, Vector2 position) => Post(TouchPhase.Ended, id, position, null);
    public static void Cancel(int id, Vector2 position) => Post(TouchPhase.Cancelled, id, position, null);

    /// <summary>A hidden window is not told that fingers leave, and a touch without an end would swallow the next one.</summary>
    internal static void CancelAll()
    {
        foreach (var touch in Current) Cancel(touch.Id, touch.Position);
    }

    internal static void Advance()
    {
        for (var i = Current.Count - 1; i >= 0; i--)
        {
            var touch = Current[i];
            if (touch.IsOver)
            {
                Current.RemoveAt(i);
                continue;
            }

            touch.Phase = TouchPhase.Stationary;
            touch.Delta = Vector2.Zero;
        }

        var waiting = 0;
        for (var i = 0; i < Events.Count; i++)
            if (IsWaiting(Events[i].Id, waiting) || !Apply(Events[i])) Events[waiting++] = Events[i];
        Events.RemoveRange(waiting, Events.Count - waiting);
    }

    /// <summary>Events of one touch stay in their order.</summary>
    private static bool IsWaiting(int id, int waiting)
    {
        for (var i = 0; i < waiting; i++)
            if (Events[i].Id == id) return true;
        return false;
    }

    private static void Post(TouchPhase phase, int id, Vector2 position, double? time) =>
        Events.Add((phase, id, position, time ?? Clock.RealTime));

    /// <summary>False when the event has to wait for the next frame, because this one already shows its touch begin or end.</summary>
    private static bool Apply((TouchPhase Phase, int Id, Vector2 Position, double Time) e)
    {
        var touch = Get(e.Id);
        if (e.Phase == TouchPhase.Began)
        {
            if (touch is { IsOver: true }) return false;
            if (touch != null || (!IsMultiTouchOn && Current.Count > 0)) return true;
            Current.Add(new Touch { Id = e.Id, Phase = e.Phase, Position = e.Position, Start = e.Position, PressTime = e.Time });
            return true;
        }

        if (touch == null || touch.IsOver) return true;
        var isEnd = e.Phase != TouchPhase.Moved;
        if (touch.Phase == TouchPhase.Began) return !isEnd && Move(touch, e.Position);
        Move(touch, e.Position);
        touch.Phase = isEnd ? e.Phase : TouchPhase.Moved;
        return true;
    }

    private static bool Move(Touch touch, Vector2 position)
    {
        touch.Delta += position - touch.Position;
        touch.Position = position;
        return true;
    }
}
