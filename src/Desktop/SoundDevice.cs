using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using Starlume.Engine;
using static SDL.SDL3;

namespace Starlume.Desktop;

/// <summary>The system's default sound device, which asks the mixer for samples. Where none opens the game plays on silently.</summary>
internal sealed unsafe class SoundDevice : IDisposable
{
    /// <summary>Frames that the device asks for at a time: 11 ms. A tap is heard at once, and the collector's pauses are not.</summary>
    private const int BufferFrames = 512;

    private static readonly float[] Samples = new float[4096];

    /// <summary>The outputs by id: one that has been removed no longer tells its name.</summary>
    private static readonly Dictionary<SDL_AudioDeviceID, string> Names = [];
    private static SoundDevice? _current;

    private SDL_AudioStream* _stream;

    public SoundDevice()
    {
        _current = this;
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_SAMPLE_FRAMES, BufferFrames.ToString());
        SDL_SetHint(SDL_HINT_AUDIO_DEVICE_STREAM_ROLE, "game"u8);
        SDL_InitSubSystem(SDL_InitFlags.SDL_INIT_AUDIO);
        Open();
        using var outputs = SDL_GetAudioPlaybackDevices();
        for (var i = 0; i < outputs?.Count; i++) Names[outputs[i]] = NameOf(outputs[i]);
    }

    private void Open()
    {
        if (_stream != null) return;
        var format = new SDL_AudioSpec { format = SDL_AUDIO_F32, channels = 2, freq = Mixer.Frequency };
        // The dummy device keeps bad time; the world's own clock is better.
        if (SDL_GetCurrentAudioDriver() is not (null or "dummy"))
            _stream = SDL_OpenAudioDeviceStream(SDL_AUDIO_DEVICE_DEFAULT_PLAYBACK, &format, &Fill, 0);
        if (_stream == null)
        {
            EngineLog.Warning($"No sound device, the game is silent: {SDL_GetError()}");
            return;
        }

        SDL_AudioSpec real;
        int frames;
        if (!SDL_GetAudioDeviceFormat(SDL_GetAudioStreamDevice(_stream), &real, &frames) || real.freq == 0)
            (real.freq, frames) = (Mixer.Frequency, BufferFrames);
        // A buffer begins to sound when the one before it ends. What the system adds is unknown, and about what it adds to a picture.
        AudioOutput.Open((double)frames / real.freq);
        SDL_ResumeAudioStreamDevice(_stream);
        AudioDevices.CurrentName = () => NameOf(SDL_GetAudioStreamDevice(_stream));
    }

    /// <summary>Reports an output that came or went. SDL also announces those that were there at the start.</summary>
    public static void Handle(in SDL_AudioDeviceEvent change)
    {
        if (change.recording) return;
        if (change.type == SDL_EventType.SDL_EVENT_AUDIO_DEVICE_REMOVED)
        {
            if (Names.Remove(change.which, out var name)) AudioDevices.Report(name, isConnected: false);
        }
        else if (Names.TryAdd(change.which, NameOf(change.which)))
        {
            AudioDevices.Report(Names[change.which], isConnected: true);
            // A game that began without an output; the system makes the new one its default a moment later.
            if (_current is { } silent && silent._stream == null) Tween.Call(null, 1, silent.Open).RealTime();
        }
    }

    public void Dispose()
    {
        _current = null;
        if (_stream == null) return;
        AudioDevices.CurrentName = static () => "";
        SDL_DestroyAudioStream(_stream);
        AudioOutput.Close();
    }

    private static string NameOf(SDL_AudioDeviceID device) => SDL_GetAudioDeviceName(device) ?? "";

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Fill(nint state, SDL_AudioStream* stream, int wantedBytes, int totalBytes)
    {
        const int frameBytes = 2 * sizeof(float);
        for (var frames = (wantedBytes + frameBytes - 1) / frameBytes; frames > 0;)
        {
            var block = Samples.AsSpan(0, Math.Min(frames * 2, Samples.Length));
            AudioOutput.Fill(block);
            fixed (float* samples = block) SDL_PutAudioStreamData(stream, (nint)samples, block.Length * sizeof(float));
            frames -= block.Length / 2;
        }
    }
}
