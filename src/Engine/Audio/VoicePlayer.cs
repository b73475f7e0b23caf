namespace Starlume.Engine;

/// <summary>The half of a voice that runs on the mixer's thread: executes the commands and renders the clip without clicks.</summary>
internal sealed class VoicePlayer(Voice voice)
{
    /// <summary>Changes of volume and starts amid a sound take a few milliseconds, in steps for each frame.</summary>
    private const float GainStep = 1f / 240, StartStep = 1f / 48;

    private readonly Tail _tail = new();
    private readonly Stretcher _stretcher = new();
    private AudioClip? _clip;
    private int _move;
    private long _played;
    private double _position, _start, _end, _delay;
    private float _gain, _fadeIn = 1;
    private bool _isMoving, _hasEnded, _isStretched;

    public Latest<VoiceReport> Report { get; } = new();

    public RecentSamples Recent { get; } = new();

    /// <summary>Adds the next frames to the mix; the frame number is the one after them.</summary>
    public void Mix(Span<float> mix, Span<float> scratch, long frame, bool isPaused)
    {
        Follow(voice.Cue, isPaused);
        var pace = _clip is { } clip ? Pace.Of(voice, clip) : default; // also for a destroyed one, which must come to its end
        if (_isMoving) _played += mix.Length / 2;
        if (_isMoving && pace.Time > 0) Sound(mix, scratch, pace);
        _tail.AddTo(mix);
        Report.Write(new VoiceReport(_move, frame, _position, _start, _delay > 0 ? 0 : pace.Time, _played, _isMoving, _hasEnded,
            !_isMoving && _tail.IsOver));
    }

    private void Follow(Cue cue, bool isPaused)
    {
        var moves = cue.Move != _move;
        var plays = cue.IsPlaying && !isPaused && (moves || !_hasEnded);
        if (_isMoving && (moves || !plays)) CutOff();
        if (moves)
        {
            _move = cue.Move;
            _clip = cue.Clip;
            _position = cue.Position;
            _delay = cue.Delay;
            _hasEnded = false;
        }

        if (plays && (moves || !_isMoving))
        {
            _start = _position;
            _gain = voice.Volume;
            _fadeIn = _position == 0 ? 1 : 0;
            _isStretched = false;
        }

        _isMoving = plays;
    }

    private void Sound(Span<float> mix, Span<float> scratch, Pace pace)
    {
        if (_delay > 0)
        {
            var wait = (int)Math.Min(Math.Round(_delay), mix.Length / 2);
            _delay -= wait;
            mix = mix[(wait * 2)..];
            scratch = scratch[(wait * 2)..];
            if (mix.Length == 0) return;
        }

        var clip = _clip!;
        _end = voice.Loop ? double.MaxValue : Math.Max(1, Math.Ceiling(_position / clip.Samples)) * clip.Samples;
        if (pace.IsStretched != _isStretched) SwitchStretcher(pace);
        if (pace is { Time: 1, Pitch: 1 }) _position = Math.Round(_position); // from here on the clip's own samples
        Render(scratch, pace);
        Recent.Add(scratch);
        _position = Math.Min(_position + pace.Time * scratch.Length / 2, _end);
        _hasEnded = _position >= _end || clip.IsDestroyed;
        _isMoving = !_hasEnded;
        AddRamped(mix, scratch);
    }

    private void Render(Span<float> stereo, Pace pace)
    {
        if (_isStretched) _stretcher.Read(_clip!, _position, _end, pace, stereo);
        else ClipReader.Read(_clip!, _position, pace.Time, _end, stereo);
    }

    /// <summary>The stretcher begins where the clip is, but leaves it elsewhere.</summary>
    private void SwitchStretcher(Pace pace)
    {
        if (_isStretched)
        {
            CutOff();
            _fadeIn = 0;
        }
        else
        {
            _stretcher.Reset(_clip!, _position, _end, pace);
        }

        _isStretched = pace.IsStretched;
    }

    private void AddRamped(Span<float> mix, Span<float> source)
    {
        var target = voice.Volume;
        for (var i = 0; i < mix.Length; i += 2)
        {
            if (_gain != target) _gain = _gain < target ? Math.Min(_gain + GainStep, target) : Math.Max(_gain - GainStep, target);
            if (_fadeIn < 1) _fadeIn = Math.Min(_fadeIn + StartStep, 1);
            mix[i] += source[i] * _gain * _fadeIn;
            mix[i + 1] += source[i + 1] * _gain * _fadeIn;
        }
    }

    private void CutOff()
    {
        var pace = Pace.Of(voice, _clip!);
        if (_delay > 0 || pace.Time <= 0) return;
        Span<float> next = stackalloc float[Tail.Frames * 2];
        Render(next, pace);
        _tail.Keep(next, _gain * _fadeIn);
    }
}
