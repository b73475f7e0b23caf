using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>The tile of the tap practice. It falls down the first lane until it has been hit perfectly.</summary>
public sealed class TileTutorial : Component, IPressTarget
{
    public SpriteRenderer sprite = null!;
    public BoxCollider box = null!;

    /// <summary>Seconds of one fall.</summary>
    public float speedMove = 2;

    /// <summary>The tile was hit with its middle at this height.</summary>
    public static event Action<float>? OnTutorialHit;

    public bool isHit { get; private set; }
    public bool isloop { get; private set; } = true;

    private static GamePlayCore Game => GamePlayCore.Instance;

    public void Setup()
    {
        Node.Active = true;
        sprite.Size = box.Size = new Vector2(Game.tileSizeX, Game.tileSizeY);
        box.Offset = new Vector2(0, Game.tileSizeY / 2);
        sprite.Alpha = 1;
        isHit = false;
        Node.WorldPosition = new Vector2(Game.LaneX(0), Game.top.WorldPosition.Y + 7);
    }

    public void Play() =>
        Node.MoveWorldTo(new Vector2(Game.LaneX(0), Game.bottom.WorldPosition.Y - Game.tileSizeY), speedMove).Ease(Ease.Linear).OnDone(
            Loop);

    public void Loop()
    {
        if (!isloop) return;
        Setup();
        Play();
    }

    public void StopLoop() => isloop = false;

    public void OnPress(Press press) => Hide();

    public void Hide()
    {
        if (isHit) return;
        isHit = true;
        sprite.Alpha = 0.2f;
        OnTutorialHit?.Invoke(Node.WorldPosition.Y + Game.tileSizeY / 2);
    }
}
