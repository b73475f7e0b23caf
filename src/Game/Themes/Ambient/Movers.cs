using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>Rises from a random place of an area to another while it shrinks away, again and again.</summary>
public sealed class RandomPosMove : Component
{
    public Node bottomLeft = null!;
    public Node topRight = null!;

    /// <summary>The least and the most: seconds before a flight, and units per second.</summary>
    public Vector2 limmitTimeWait = new(1, 10);
    public Vector2 normalSpeed = new(10, 40);

    private Tween? _flight;

    public override void OnEnable() => Fly();

    public override void OnDisable() => _flight?.Kill();

    private void Fly()
    {
        var start = new Vector2(Rand.Range(bottomLeft.X, topRight.X), Rand.Range(bottomLeft.Y, topRight.Y));
        var end = new Vector2(Rand.Range(bottomLeft.X, topRight.X), Rand.Range(start.Y, topRight.Y));
        var way = end - start;
        var seconds = way.Length() / Rand.Range(normalSpeed.X, normalSpeed.Y);
        Node.Position = start;
        Node.Angle = way.Length() > 1e-5f ? float.RadiansToDegrees(MathF.Atan2(-way.X, way.Y)) : 0;
        _flight = Tween.Between(this, 0, 1, seconds, share =>
        {
            Node.Position = start + way * share;
            Node.Scale = new Vector2(1 - share);
        }).Delay(Rand.Range(limmitTimeWait.X, limmitTimeWait.Y)).OnDone(Fly);
    }
}

/// <summary>A cloud that crosses the sky again and again, each time in another shape.</summary>
public sealed class CloudsMove : Component
{
    /// <summary>The longest pause before a crossing, in real seconds.</summary>
    public float randomDelay = 2;
    public Vector2 startPos;
    public Vector2 endPos;
    public Node tfMove = null!;
    public SpriteRenderer rend = null!;
    public Sprite[] clounds = [];

    /// <summary>Seconds for one crossing.</summary>
    public float speed;

    public override void OnEnable() => Prepare();

    public override void OnDisable() => Tween.Kill(this);

    public void SetStartPos() => startPos = Node.Position;

    public void SetEndPos() => endPos = Node.Position;

    private void Prepare()
    {
        tfMove.Position = startPos;
        if (clounds.Length > 0) rend.Sprite = Rand.Pick(clounds);
        Tween.Call(this, Rand.Range(0, randomDelay), Cross).RealTime();
    }

    private void Cross() => tfMove.MoveXTo(endPos.X, speed).Ease(Ease.Linear).For(this).OnDone(Prepare);
}

/// <summary>Turns its node steadily.</summary>
public sealed class bl_Rotator : Component
{
    /// <summary>1 turns anticlockwise, -1 clockwise.</summary>
    public float Direction = 1;

    /// <summary>A quarter of the degrees per second.</summary>
    public float Speed = 50;

    public override void OnFrame() => Node.Angle = (Node.Angle + Direction * Clock.Delta * Speed * 4) % 360;
}

/// <summary>Adapts the width of an effect that was made for a screen of 9 by 16 to the screen's shape.</summary>
public sealed class AutoScaleEffectWithScreenSize : Component
{
    private const float Tall = 16f / 9;

    public bool scaleX = true;

    /// <summary>How <see cref="ScaleFor"/> finds the depth. The board is flat, so neither changes what is seen.</summary>
    public bool scaleZ;
    public bool zFlowX;

    public override void OnCreate() => Node.Scale = ScaleFor(new Vector3(Node.Scale, 1), Screen.Size).AsVector2();

    public Vector3 ScaleFor(Vector3 scale, Vector2 screen)
    {
        var factor = Tall * screen.X / screen.Y;
        var x = scaleX ? scale.X * factor : scale.X;
        return new Vector3(x, scale.Y, scaleZ ? scale.Z / factor : zFlowX ? x : scale.Z);
    }
}
