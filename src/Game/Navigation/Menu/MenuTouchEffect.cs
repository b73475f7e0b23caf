using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Marks each new touch outside a game with a ring that spreads and fades.</summary>
public sealed class MenuTouchEffect : Component
{
    private const float Seconds = 0.3f;

    /// <summary>An inactive image, of which each touch gets a copy.</summary>
    public Node? effectTouch;

    public Node parentSpawn = null!;

    /// <summary>Only for an effect on the board; a canvas is measured in screen units.</summary>
    public Camera? touchCamera;

    public Vector2 localScale = new(2);

    private NodePool? _pool;

    public Dictionary<int, TouchCover> dicTouchCover { get; } = new() { [Touch.MouseId] = new TouchCover(Touch.MouseId) };

    public override void OnFrame()
    {
        if (Touches.Count == 0 || SceneManager.Instance.CurrentScene is Scenes.GamePlay or Scenes.GamePlayOnline) return;
        foreach (var touch in Touches.All)
        {
            if (!dicTouchCover.TryGetValue(touch.Id, out var cover)) dicTouchCover[touch.Id] = cover = new TouchCover(touch.Id);
            cover.position = touch.Position;
            cover.phase = touch.Phase;
            SpawnParticle(cover);
        }
    }

    public void SpawnParticle(TouchCover touch)
    {
        if (touch.phase != TouchPhase.Began || !effectTouch.Alive()) return;
        var pool = _pool ??= new NodePool(effectTouch, parentSpawn);
        var ring = pool.Take();
        var image = ring.Need<UiImage>();
        ring.Active = true;
        ring.WorldPosition = touchCamera.IfAlive()?.ScreenToWorld(touch.position) ?? touch.position;
        Spread(0);
        Tween.Between(ring, 0, 1, Seconds, Spread).RealTime().OnDone(() => pool.Return(ring));

        void Spread(float share)
        {
            ring.Scale = localScale * float.Lerp(0.3f, 1, share);
            image.Alpha = 1 - share;
        }
    }
}

/// <summary>Passes drags on its node to two callbacks.</summary>
public sealed class DragHomeEffect : Component, IDragTarget
{
    public Action<Vector2>? onDrag { get; set; }
    public Action? onDragEnd { get; set; }

    public void OnDrag(Vector2 delta) => onDrag?.Invoke(delta);
    public void OnDragEnd() => onDragEnd?.Invoke();

    void IDragTarget.OnDrag(Press press) => OnDrag(press.Delta);
    void IDragTarget.OnDragEnd(Press press) => OnDragEnd();
}
