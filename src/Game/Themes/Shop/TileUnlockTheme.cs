using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>For templates: a tile that waits on the perfect line and unlocks a theme when it is tapped.</summary>
public class TileUnlockTheme : Component, IPressTarget
{
    private const float PressScale = 0.95f;

    public SpriteRenderer sprite = null!;
    public Action? OnTapUnlockTheme;

    public int lane { get; private set; }

    public override void OnEnable() => sprite.Alpha = 1;

    public virtual void SetLane(int laneIndex)
    {
        var game = GamePlayCore.Instance;
        lane = laneIndex;
        Node.WorldPosition = new Vector2(game.LaneX(lane), game.perfectLine.WorldPosition.Y - sprite.Bounds.Size.Y / 2);
    }

    public void OnPress(Press press)
    {
        Node.Scale = new Vector2(PressScale);
        OnTapUnlockTheme?.Invoke();
    }

    public void OnRelease(Press press) => Node.Scale = Vector2.One;
}
