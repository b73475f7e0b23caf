using System.Diagnostics;

namespace Starlume.Engine;

/// <summary>
/// The world's audio output. The window opens a device whose thread calls <see cref="Fill"/>; without one, as in tests,
/// the frames advance playback silently and in time.
/// </summary>
public static class AudioOutput
{
    /// <summary>A longer frame means that the program was suspended, and playback with it.</summary>
    private const double LongestFrame = 1;

    private static readonly float[] Unheard = new float[2048];
    private static volatile bool _hasDevice;
    private static double _owedFrames;

    public static Mixer Mixer { get; } =
        new(static () => _hasDevice ? Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency : Clock.RealTime);

    /// <summary>Output latency in seconds as the device reports it; 0 without a device.</summary>
    public static double Latency { get; private set; }

    /// <summary>The song being played: while it plays, <see cref="Clock.SmoothDelta"/> stays in sync with it.</summary>
    public static AudioSource? Song { get; set; }

    /// <summary>Receives the mixed output while there is no device.</summary>
    public static SoundListener? Listener { get; set; }

    /// <summary>A device is about to ask for stereo frames at <see cref="Mixer.Frequency"/>.</summary>
    public static void Open(double latency)
    {
        Latency = latency;
        _hasDevice = true;
    }

    /// <summary>The device is gone; no more calls of <see cref="Fill"/> will come.</summary>
    public static void Close()
    {
        Latency = 0;
        _hasDevice = false;
    }

    /// <summary>Fills the device's next interleaved stereo frames. Called on the device's thread.</summary>
    public static void Fill(Span<float> stereo) => Mixer.Read(stereo);

    internal static void Advance(double seconds)
    {
        if (_hasDevice) return;
        _owedFrames += Math.Min(seconds, LongestFrame) * Mixer.Frequency;
        while (_owedFrames >= 1)
        {
            var count = (int)Math.Min(_owedFrames, Unheard.Length / 2);
            _owedFrames -= count;
            Mixer.Read(Unheard.AsSpan(0, count * 2));
            Listener?.Invoke(Unheard.AsSpan(0, count * 2));
        }
    }
}

/// <summary>Receives interleaved stereo frames.</summary>
public delegate void SoundListener(ReadOnlySpan<float> stereo);
