using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// One playing sound: controlled by the main thread, rendered by the mixer's thread. A command takes effect with the
/// next frames that the device pulls; until then the properties already reflect it.
/// </summary>
public sealed class Voice(Mixer mixer)
{
    private Cue _cue = Cue.None;
    private double _smoothest, _played;
    private Spectrum? _spectrum;
    private bool _isPaused;

    /// <summary>Created on the first play.</summary>
    internal VoicePlayer? Player { get; private set; }

    /// <summary>The latest command, replaced atomically, so that the mixer never sees half of one.</summary>
    internal Cue Cue
    {
        get => Volatile.Read(ref _cue);
        private set
        {
            if (value.Move != _cue.Move) _smoothest = 0;
            if (value.IsPlaying) _isPaused = false;
            Volatile.Write(ref _cue, value);
            if (!value.IsPlaying) return;
            Player ??= new VoicePlayer(this);
            mixer.Add(this);
        }
    }

    /// <summary>Stopped, and its last sound has died away.</summary>
    internal bool IsIdle => !IsPlaying && Player!.Report.Read().IsQuiet;

    /// <summary>Changing the clip stops the voice.</summary>
    public AudioClip? Clip
    {
        get => _cue.Clip;
        set
        {
            if (value == _cue.Clip) return;
            Stop();
            Cue = _cue with { Clip = value };
        }
    }

    /// <summary>0 to 1.</summary>
    public float Volume { get; set => field = Level.Checked(value, 0, 1); } = 1;

    /// <summary>Playing speed; the pitch follows it unless <see cref="KeepPitch"/> is set. The voice stands still at 0.</summary>
    public float Speed { get; set => field = Level.Checked(value, 0, 8); } = 1;

    public bool KeepPitch { get; set; }

    public bool Loop { get; set; }

    /// <summary>True from the call to play until the end of the clip, a pause or a stop; also during a delayed start.</summary>
    public bool IsPlaying => _cue.IsPlaying && !(IsCurrent(out var report) && report.HasEnded);

    /// <summary>
    /// The position in seconds of the next frame that the device will get; what is audible now is older by the latency.
    /// Can be set at any time.
    /// </summary>
    public double Time
    {
        get => ToTime(IsCurrent(out var report) ? report.Position : _cue.Position);
        set
        {
            if (_cue.Clip is { } clip)
                Cue = _cue.MoveTo(Math.Round(Level.Checked(value, 0, (double)clip.Samples / clip.Frequency) * clip.Frequency));
        }
    }

    /// <summary>
    /// Like <see cref="Time"/>, but interpolated between two pulls of the device: even and monotonic, for everything that
    /// is drawn in time with the song.
    /// </summary>
    public double SmoothTime
    {
        get
        {
            if (!_cue.IsPlaying || !IsCurrent(out var report) || !report.IsMoving) return Time;
            var position = report.Position + (mixer.FrameNow - report.Frame) * report.Step;
            position = Math.Clamp(position, report.Start, report.Position + Mixer.Block * report.Step);
            _smoothest = Math.Max(_smoothest, position);
            return ToTime(_smoothest);
        }
    }

    /// <summary>Total seconds played, regardless of speed and seeks; as smooth as <see cref="SmoothTime"/>.</summary>
    internal double PlayedSeconds
    {
        get
        {
            if (Player == null) return 0;
            var report = Player.Report.Read();
            var since = report.IsMoving ? Math.Min(mixer.FrameNow - report.Frame, Mixer.Block) : 0;
            return _played = Math.Max(_played, (report.Played + since) / Mixer.Frequency);
        }
    }

    /// <summary>Plays from the current position; restarts if it is already playing or has reached the end.</summary>
    public void Play(double delay = 0)
    {
        var isCurrent = IsCurrent(out var report);
        var position = _cue.IsPlaying ? 0 : isCurrent ? report.Position : _cue.Position;
        Cue = _cue.MoveTo(position, Level.Checked(delay, 0, 3600) * Mixer.Frequency) with { IsPlaying = _cue.Clip.Alive() };
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        _isPaused = true;
        Cue = _cue with { IsPlaying = false };
    }

    /// <summary>Resumes after a pause; does nothing if the voice is not paused.</summary>
    public void Resume()
    {
        if (_isPaused) Cue = _cue with { IsPlaying = _cue.Clip.Alive() };
    }

    /// <summary>Stops and rewinds.</summary>
    public void Stop()
    {
        _isPaused = false;
        Cue = _cue.MoveTo(0) with { IsPlaying = false };
    }

    /// <summary>
    /// The spectrum of what plays now, before the volume: as many bands as the buffer holds, a power of two, evenly from 0 Hz to
    /// half of <see cref="Mixer.Frequency"/>.
    /// </summary>
    public void GetSpectrum(Span<float> bands)
    {
        if (!BitOperations.IsPow2(bands.Length) || bands.Length > 1024)
            throw new ArgumentException($"{bands.Length} bands are not possible", nameof(bands));
        Span<float> samples = stackalloc float[bands.Length * 2];
        if (IsPlaying) Player!.Recent.CopyTo(samples);
        else samples.Clear();
        if (_spectrum?.Bands != bands.Length) _spectrum = new Spectrum(bands.Length);
        _spectrum.Measure(samples, bands);
    }

    private bool IsCurrent(out VoiceReport report)
    {
        report = Player?.Report.Read() ?? default;
        return Player != null && report.Move == _cue.Move;
    }

    private double ToTime(double position)
    {
        if (_cue.Clip is not { } clip) return 0;
        var laps = Math.Max(0, Math.Ceiling(position / clip.Samples) - 1);
        return (position - laps * clip.Samples) / clip.Frequency;
    }
}
