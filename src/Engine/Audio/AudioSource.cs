namespace Starlume.Engine;

/// <summary>Plays one clip at a time from a node. It falls silent when the node is deactivated or destroyed.</summary>
public sealed class AudioSource : Component
{
    private readonly Voice _voice = new(AudioOutput.Mixer);

    internal Voice Voice => _voice;

    /// <summary>Changing the clip stops the source.</summary>
    [Authored]
    public AudioClip? Clip { get => _voice.Clip; set => _voice.Clip = value; }

    /// <summary>0 to 1.</summary>
    [Authored]
    public float Volume { get => _voice.Volume; set => _voice.Volume = value; }

    /// <summary>Playback speed; the pitch follows it unless <see cref="KeepPitch"/> is set.</summary>
    [Authored]
    public float Pitch { get => _voice.Speed; set => _voice.Speed = value; }

    [Authored]
    public bool KeepPitch { get => _voice.KeepPitch; set => _voice.KeepPitch = value; }

    [Authored]
    public bool Loop { get => _voice.Loop; set => _voice.Loop = value; }

    /// <summary>True from the call to play until the end of the clip, a pause or a stop.</summary>
    public bool IsPlaying => _voice.IsPlaying;

    /// <summary>Playback position in seconds, as handed to the device; it can also be set while paused.</summary>
    public double Time { get => _voice.Time; set => _voice.Time = value; }

    /// <summary><see cref="Time"/> smoothed from frame to frame, for what is drawn in sync with the sound.</summary>
    public double SmoothTime => _voice.SmoothTime;

    /// <summary>Plays from the current position; restarts if it is already playing or has reached the end.</summary>
    public void Play() => PlayDelayed(0);

    public void PlayDelayed(double seconds)
    {
        if (IsWorking) _voice.Play(seconds);
        else EngineLog.Warning($"{this} is not active and does not play.");
    }

    public void Pause() => _voice.Pause();

    /// <summary>Resumes after a pause; does nothing if the source is not paused.</summary>
    public void Resume()
    {
        if (IsWorking) _voice.Resume();
    }

    /// <summary>Stops and rewinds.</summary>
    public void Stop() => _voice.Stop();

    /// <inheritdoc cref="Voice.GetSpectrum"/>
    public void GetSpectrum(Span<float> bands) => _voice.GetSpectrum(bands);

    public override void OnDisable() => _voice.Stop();
}
