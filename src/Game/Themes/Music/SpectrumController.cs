using System.Numerics;
using Starlume.Engine;

namespace Starlume;

/// <summary>A row of equaliser bars. A travelling wave drives them, not the sound; they reach higher while tiles are played.</summary>
public sealed class SpectrumController : Component
{
    private const int Columns = 16;
    private const int Modes = 3;

    /// <summary>When empty, the columns are made from the first child.</summary>
    public List<SpectrumContent> listContent = [];

    /// <summary>From one column to the next.</summary>
    public float size = 85;
    public bool isHit;

    /// <summary>Seconds before a release may end the touch.</summary>
    public float hitDuration = 1;

    /// <summary>The wave's phase, its advance per second and its step per column, in degrees.</summary>
    public float angle;
    public float speed = 20;
    public float step = 40;

    /// <summary>0 signed, 1 mirrored, 2 random.</summary>
    public int mode = 1;

    /// <summary>Seconds between two random draws of a column.</summary>
    public float mode2_delay = 0.5f;
    public float changeModeDuration = 3;
    public bool shouldRandomMode = true;

    private float _secondsInMode;
    private float _touchChangedAt;

    /// <summary>How many segments a column may light.</summary>
    public int maxTile => isHit ? 5 : 3;

    public override void OnStart()
    {
        if (listContent.Count == 0 && Node.Children.Count > 0) InitContent();
    }

    public override void OnFrame()
    {
        for (var i = 0; i < listContent.Count; i++) listContent[i].Show(float.SinPi((angle + step * i) / 180), maxTile, mode, mode2_delay);
        angle += speed * Clock.Delta;
        _secondsInMode += Clock.Delta;
        if (_secondsInMode < changeModeDuration) return;
        _secondsInMode = 0;
        ChangeMode();
    }

    /// <summary>A release that comes too soon is ignored, and the wait for one starts again.</summary>
    public void NoteTouch(bool touchOn, bool forceEnd)
    {
        if (!forceEnd && touchOn == isHit) return;
        if (forceEnd || touchOn || Clock.Time - _touchChangedAt >= hitDuration) isHit = touchOn;
        _touchChangedAt = Clock.Time;
    }

    [Bindable]
    public void PlaySpectrum() => isHit = true;

    [Bindable]
    public void ChangeMode()
    {
        if (shouldRandomMode) mode = Rand.Range(0, Modes);
    }

    /// <summary>Copies the first child to a whole row.</summary>
    public void InitContent()
    {
        var template = Node.Children[0];
        for (var i = 1; i < Columns; i++)
        {
            var copy = template.Copy(Node);
            copy.Name = template.Name + i;
            copy.Scale = Vector2.One;
        }

        listContent = Node.AllInChildren<SpectrumContent>();
        LogV2.Log(listContent.Count);
        for (var i = 0; i < listContent.Count; i++) listContent[i].Node.X += size * i;
    }
}

/// <summary>One column of a <see cref="SpectrumController"/>.</summary>
public sealed class SpectrumContent : Component
{
    /// <summary>The segments above and below the middle, in the order in which they light up.</summary>
    public SpriteRenderer[] listTop = [];
    public SpriteRenderer[] listBot = [];

    /// <summary>Segments in each half.</summary>
    public int numContent = 4;

    private double _lastDrawAt;

    public int showTop { get; private set; }
    public int showBot { get; private set; }

    /// <param name="value">The wave at this column, -1 to 1.</param>
    public void Show(float value, int maxTile, int mode, float delay)
    {
        var count = (int)(Math.Min(Math.Abs(value), 1) * maxTile);
        if (mode is 0 or 1)
        {
            showTop = mode == 1 || value > 0 ? count : 0;
            showBot = mode == 1 || value < 0 ? count : 0;
        }
        else if (Clock.RealTime > _lastDrawAt + delay)
        {
            showTop = Rand.Range(0, maxTile);
            showBot = Rand.Range(0, maxTile);
            _lastDrawAt = Clock.RealTime;
        }

        PlayEffect();
    }

    public void PlayEffect()
    {
        Light(listTop, Math.Min(numContent, showTop));
        Light(listBot, Math.Min(numContent, showBot));
    }

    private static void Light(SpriteRenderer[] segments, int count)
    {
        for (var i = 0; i < segments.Length; i++)
            if (segments[i].Enabled != i < count) segments[i].Enabled = i < count;
    }
}
