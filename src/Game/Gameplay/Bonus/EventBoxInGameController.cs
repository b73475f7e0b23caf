using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Lets a collected event box fly to a counter of the game's boxes. It lies on a canvas.</summary>
public sealed class EventBoxInGameController : Component
{
    public List<BoxAnimation> listAnm = [];

    /// <summary>The counter, which shows itself for a while.</summary>
    public Pop showBoxCollected = null!;

    /// <summary>Shows one of <see cref="sps"/>: the pictures of 0, 1, 2 and more boxes.</summary>
    public UiImage text = null!;
    public List<Sprite> sps = [];

    /// <param name="startPos">On the screen.</param>
    public void PlayAnimation(Vector2 startPos)
    {
        var box = listAnm.Find(static box => box.canPlay) ?? listAnm[0];
        box.Node.WorldPosition = startPos;
        box.PlayAnm();
        showBoxCollected.Node.Active = true;
        showBoxCollected.Restart();
        var count = GlobalService.Instance.BoxEventInGame;
        text.Sprite = sps[count < sps.Count ? count : 1];
    }
}

/// <summary>One flying box.</summary>
public sealed class BoxAnimation : Component
{
    private const float FlightSeconds = 0.7f;
    private const float BusySeconds = 1.2f;

    /// <summary>Where it lands, and at which scale.</summary>
    public Node goal = null!;
    public float goalScale = 0.36f;

    public bool canPlay { get; private set; } = true;

    public void PlayAnm()
    {
        canPlay = false;
        Tween.Kill(Node);
        Node.Scale = Vector2.One;
        Node.MoveWorldTo(goal.WorldPosition, FlightSeconds).Ease(Ease.InOutQuad);
        Node.ScaleTo(goalScale, FlightSeconds).Ease(Ease.InQuad);
        Tween.Call(Node, BusySeconds, EndAnim);
    }

    public void EndAnim()
    {
        canPlay = true;
        Node.Scale = Vector2.Zero;
    }
}
