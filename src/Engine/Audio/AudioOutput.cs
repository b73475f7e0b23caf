using System.Diagnostics;

namespace Starlume.Engine;

/// <summary>
/// Where the world's sound goes. The window opens a device whose thread calls <see cref="Fill"/>; without one, as in tests,
/// the frames themselves move the sound on, silently and in time.
/// </summary>
public static class AudioOutput
{
    /// <summary>After a longer frame the program had stood still, and the sound with it.</summary>
    private const double LongestFrame = 1;

    private static readonly float[] Unheard = new float[2048];
    private static volatile bool _hasDevice;
    private static double _owedFrames;

    public static Mixer Mixer { get; } = new(static () => _hasDevice ? Stopwatch.GetTimestamp() / (double)Stopwatch.Frequency : Clock.RealTime);

    /// <summary>Seconds from handing over a sample to hearing it, as the device tells; 0 without one.</summary>
    public static double Latency { get; private set; }

    /// <summary>The song that the game is played to: while it sounds, <see cref="Clock.SmoothDelta"/> keeps pace with it.</summary>
    public static AudioSource? Song { get; set; }

    /// <summary>Hears what is played while there is no device.</summary>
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

    /// <summary>The device's next frames, left and right in turn. Called on the device's own thread.</summary>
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

/// <summary>Takes stereo frames, left and right in turn.</summary>
public delegate void SoundListener(ReadOnlySpan<float> stereo);
