using System.Collections;
using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A firework that bursts at random places of an area, in random sizes.</summary>
public sealed class FireworkShow : Component
{
    public Node topRight = null!;
    public Node bottomLeft = null!;
    public Node tfMain = null!;
    public ClipPlayer? pars;
    public float minScale = 50;
    public float maxScale = 130;

    /// <summary>Starts an endless series of bursts, with pauses between two numbers of real seconds.</summary>
    public void ActiveEffect(float min, float max)
    {
        if (pars.Alive()) StartRoutine(ScenePieces.RepeatAtRandom(min, max, Burst));
    }

    private void Burst()
    {
        tfMain.Position = new Vector2(Rand.Range(bottomLeft.X, topRight.X), Rand.Range(bottomLeft.Y, topRight.Y));
        tfMain.Scale = new Vector2(Rand.Range(minScale, maxScale));
        pars.IfAlive()?.Replay();
    }
}

/// <summary>Plays its animation again and again, each time after a pause and at another angle.</summary>
public sealed class RandomRotateObj : Component
{
    /// <summary>The least and the most: degrees, and seconds of the pause.</summary>
    public Vector2 limmitRotate = new(-10, 10);
    public Vector2 limmitTimeWait = new(0, 7);
    public ClipPlayer anm = null!;

    public override void OnEnable() => StartRoutine(Sway());

    public override void OnDisable() => StopAllRoutines();

    private IEnumerator Sway()
    {
        var wait = new ReusableWait();
        yield return Wait.EndOfFrame;
        while (true)
        {
            while (anm.Playing.Length > 0) yield return null;
            yield return wait.Seconds(Rand.Range(limmitTimeWait.X, limmitTimeWait.Y));
            Node.Angle = Rand.Range(limmitRotate.X, limmitRotate.Y);
            anm.Replay();
        }
    }
}

/// <summary>A light that pulses without end.</summary>
public sealed class LightFade : Component
{
    /// <summary>Seconds of one fade, and real seconds before the first.</summary>
    public float speedFade = 0.5f;
    public float delayFade = 3;
    public float fadeEndValue = 0.2f;

    /// <summary>That of its own node by default.</summary>
    public SpriteRenderer? rend;

    public override void OnEnable()
    {
        var light = rend ??= Node.Need<SpriteRenderer>();
        Tween.Call(this, delayFade, () => light.FadeTo(fadeEndValue, speedFade).Loop(-1, yoyo: true)).RealTime();
    }
}

/// <summary>Plays an animation once, some real seconds after it was shown.</summary>
public sealed class SmokeEffect : Component
{
    public ClipPlayer anm = null!;
    public float time;

    public override void OnEnable() => Tween.Call(this, time, anm.Replay).RealTime();
}

/// <summary>Starts the clip "isAnim" of its node at a random moment, so that trees do not sway in step.</summary>
public sealed class TreeAnimation : Component
{
    private const float LongestDelay = 2;

    public ClipPlayer? mainAnimator { get; private set; }

    public override void OnStart()
    {
        mainAnimator = Get<ClipPlayer>();
        if (mainAnimator.Alive()) Tween.Call(this, Rand.Range(0, LongestDelay), () => mainAnimator.Play("isAnim"));
    }
}
