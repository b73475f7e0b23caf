namespace Starlume.Engine;

/// <summary>
/// Mixes all playing voices into stereo frames whenever the sound device, or a test, asks for the next ones.
/// Voices are controlled by the main thread; <see cref="Read"/> runs on any one thread and neither allocates nor locks.
/// </summary>
/// <param name="clock">Returns real time in seconds; called from both threads.</param>
public sealed class Mixer(Func<double> clock)
{
    /// <summary>Frames per second that <see cref="Read"/> yields.</summary>
    public const int Frequency = 48000;

    internal const int Block = 256;

    private readonly PullClock _pulls = new();
    private readonly Limiter _limiter = new();
    private readonly float[] _scratch = new float[Block * 2];
    private volatile Voice[] _voices = [];
    private long _frame;

    /// <summary>While set, all voices are paused.</summary>
    public bool IsPaused { get; set; }

    /// <summary>The frame being handed over right now, smooth although the device asks for many at a time.</summary>
    internal double FrameNow => _pulls.FrameAt(clock());

    /// <summary>Fills the buffer with the next interleaved stereo frames.</summary>
    public void Read(Span<float> stereo)
    {
        _pulls.Pull(clock(), _frame);
        stereo.Clear();
        while (stereo.Length > 0)
        {
            var block = stereo[..Math.Min(stereo.Length, Block * 2)];
            _frame += block.Length / 2;
            foreach (var voice in _voices) voice.Player!.Mix(block, _scratch.AsSpan(0, block.Length), _frame, IsPaused);
            _limiter.Apply(block);
            stereo = stereo[block.Length..];
        }
    }

    /// <summary>Adds a voice and removes those that have fallen silent.</summary>
    internal void Add(Voice voice)
    {
        if (!_voices.Contains(voice)) _voices = [.. _voices.Where(static other => !other.IsIdle), voice];
    }
}
