using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The click track and the marker. The marker is placed by the track's own position, so the two cannot drift apart: it passes the
/// bar's zero when a click is mixed, and goes round its path once for each click.
/// </summary>
public sealed partial class SyncMusicPopup
{
    private const float FirstClickAfter = 1;
    private const float ResumeAfter = 0.2f;

    public AudioSource audioSource = null!;
    public AudioClip click = null!;

    /// <summary>Seconds from one click to the next.</summary>
    public float time = 1;

    public PressArea tapArea = null!;

    // All in the space of one parent, in which the bar begins at x = 0 and is as wide as "bar"
    public Node bar = null!;
    public Node leftPos = null!;
    public Node rightPos = null!;
    public Node startPos = null!;
    public Node runningPoint = null!;
    public UiImage yellowLine = null!;

    public bool startMoving { get; private set; }

    public override void OnEnable()
    {
        Keys.Pressed += OnKey;
        UntilDisabled(() => Keys.Pressed -= OnKey);
    }

    public override void OnDestroy() => audioSource.Clip.IfAlive()?.Destroy();

    public override void OnAfterShow() => StartLater(FirstClickAfter);

    public override void OnAppPause(bool paused) => OnAppFocus(!paused);

    public override void OnAppFocus(bool focused)
    {
        if (!focused) Silence();
        else if (!startMoving) StartLater(ResumeAfter);
    }

    public void StartAudio()
    {
        runningPoint.X = startPos.X;
        audioSource.Stop();
        audioSource.Play();
        startMoving = true;
    }

    /// <summary>Brings the menu's music back.</summary>
    public void StopAudio()
    {
        Silence();
        MenuMusic.Restore(1, volume: 1);
    }

    /// <summary>The player tapped to the click.</summary>
    [Bindable]
    public void OnClickPinkGround() => Tap(tapArea.PressTime);

    [Bindable]
    public void TapByKey() => Tap(Keys.PressTime);

    private void PrepareTrack()
    {
        var samples = new float[(int)(time * click.Frequency) * click.Channels];
        click.GetSamples(samples);
        audioSource.Clip = new AudioClip("Click track", samples, click.Channels, click.Frequency);
        runningPoint.X = startPos.X;
    }

    private void StartLater(float seconds)
    {
        Tween.Kill(audioSource);
        if (IsOpen) Tween.Call(audioSource, seconds, StartAudio).RealTime();
    }

    private void Silence()
    {
        Tween.Kill(audioSource);
        Tween.Kill(yellowLine);
        yellowLine.Alpha = 0;
        audioSource.Stop();
        startMoving = false;
    }

    /// <summary>Space and the letter and digit keys tap, so the player can use the keys of the lanes.</summary>
    private void OnKey(string key)
    {
        if ((key != "Space" && key.Length > 1) || Overlays.Top != Node.GetInParents<Overlay>()) return;
        Keys.Consume(key);
        TapByKey();
    }

    private void MoveMarker()
    {
        if (startMoving) runningPoint.X = MarkerAt(Clock.RealTime + Clock.DisplayDelay);
    }

    private float MarkerAt(double realTime)
    {
        var distance = rightPos.X - leftPos.X;
        var rounds = (startPos.X - leftPos.X) / distance + (audioSource.SmoothTime + realTime - Clock.RealTime) / time;
        return leftPos.X + (float)(rounds - Math.Floor(rounds)) * distance;
    }

    private void Tap(double realTime)
    {
        if (!startMoving) return;
        var x = MarkerAt(realTime);
        yellowLine.Node.X = x;
        Tween.Kill(yellowLine);
        new TweenSequence(yellowLine).Append(yellowLine.FadeTo(1, 0.035f)).Interval(1).Append(yellowLine.FadeTo(0, 1.25f));
        var share = x / bar.Rect!.Width;
        if (share is >= 0 and <= 1) OnScrollbarChange(share);
    }
}
