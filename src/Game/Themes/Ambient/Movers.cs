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

    private Vector2 _start;
    private Vector2 _way;
    private float _seconds;

    /// <summary>Since the flight began; negative while it waits.</summary>
    private float _age;

    public override void OnEnable() => Prepare();

    public override void OnFrame()
    {
        _age += Clock.Delta;
        if (_age < 0) return;
        var share = _age < _seconds ? Ease.OutQuad(_age / _seconds) : 1;
        Node.Position = _start + _way * share;
        Node.Scale = new Vector2(1 - share);
        if (_age >= _seconds) Prepare();
    }

    private void Prepare()
    {
        _start = new Vector2(Rand.Range(bottomLeft.X, topRight.X), Rand.Range(bottomLeft.Y, topRight.Y));
        _way = new Vector2(Rand.Range(bottomLeft.X, topRight.X), Rand.Range(_start.Y, topRight.Y)) - _start;
        _seconds = _way.Length() / Rand.Range(normalSpeed.X, normalSpeed.Y);
        _age = -Rand.Range(limmitTimeWait.X, limmitTimeWait.Y);
        Node.Position = _start;
        Node.Angle = _way.Length() > 1e-5f ? float.RadiansToDegrees(MathF.Atan2(-_way.X, _way.Y)) : 0;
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

    private float _pause;
    private float _age;

    /// <summary>Of this crossing; a change of <see cref="speed"/> waits for the next.</summary>
    private float _seconds;

    public override void OnEnable() => Prepare();

    public override void OnFrame()
    {
        if (_pause >= 0)
        {
            _pause -= Clock.RealDelta;
            _seconds = speed;
            return;
        }

        _age += Clock.Delta;
        if (_age < _seconds) tfMove.X = float.Lerp(startPos.X, endPos.X, _age / _seconds);
        else Prepare();
    }

    public void SetStartPos() => startPos = Node.Position;

    public void SetEndPos() => endPos = Node.Position;

    private void Prepare()
    {
        tfMove.Position = startPos;
        if (clounds.Length > 0) rend.Sprite = Rand.Pick(clounds);
        _pause = Rand.Range(0, randomDelay);
        _age = 0;
    }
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
