using System.Numerics;

namespace Starlume.Engine;

/// <summary>
/// One sound being played: steered by the main thread, sounded by the mixer's thread. Every order holds from the
/// next frames that the device asks for; until then the answers already tell what was ordered.
/// </summary>
public sealed class Voice(Mixer mixer)
{
    private Cue _cue = Cue.None;
    private double _smoothest, _played;
    private Spectrum? _spectrum;
    private bool _isPaused;

    /// <summary>Exists from the first play on.</summary>
    internal VoicePlayer? Player { get; private set; }

    /// <summary>The latest order, replaced whole, so that the mixer never sees half of one.</summary>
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

    public MixerGroup? Group { get; set; }

    /// <summary>True from the order to play until the end of the clip, a pause or a stop; also while a delayed start is awaited.</summary>
    public bool IsPlaying => _cue.IsPlaying && !(IsCurrent(out var report) && report.HasEnded);

    /// <summary>
    /// The place in the clip, in seconds, of the next frame that the device will get: what it plays now is older by its latency.
    /// Can be set at any time.
    /// </summary>
    public double Time
    {
        get => ToTime(IsCurrent(out var report) ? report.Position : _cue.Position);
        set
        {
            if (_cue.Clip is { } clip) Cue = _cue.MoveTo(Math.Round(Level.Checked(value, 0, (double)clip.Samples / clip.Frequency) * clip.Frequency));
        }
    }

    /// <summary>
    /// Like <see cref="Time"/>, but also between two requests of the device: moves on evenly and never back, for everything that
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

    /// <summary>How long it has sounded in all, whatever its speed and place; as even as <see cref="SmoothTime"/>.</summary>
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

    /// <summary>Plays from the present place; from the beginning when already playing or played to the end.</summary>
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

    /// <summary>Goes on after a pause; a voice that was not paused stays as it is.</summary>
    public void Resume()
    {
        if (_isPaused) Cue = _cue with { IsPlaying = _cue.Clip.Alive() };
    }

    /// <summary>Stops and goes back to the beginning.</summary>
    public void Stop()
    {
        _isPaused = false;
        Cue = _cue.MoveTo(0) with { IsPlaying = false };
    }

    /// <summary>The last samples of the first channel, before the volume; silence while it does not play.</summary>
    public void GetRecentSamples(Span<float> samples)
    {
        if (IsPlaying) Player!.Recent.CopyTo(samples);
        else samples.Clear();
    }

    /// <summary>
    /// Loudness by pitch of what plays now, before the volume: as many bands as the buffer holds, a power of two, evenly from 0 Hz to
    /// half of <see cref="Mixer.Frequency"/>.
    /// </summary>
    public void GetSpectrum(Span<float> bands)
    {
        if (!BitOperations.IsPow2(bands.Length) || bands.Length > 1024) throw new ArgumentException($"{bands.Length} bands are not possible", nameof(bands));
        Span<float> samples = stackalloc float[bands.Length * 2];
        GetRecentSamples(samples);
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
