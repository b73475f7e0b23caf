namespace Starlume;

public enum AudioDeviceType { Unknown, Internal, Wire, Wireless, Bluetooth }

/// <summary>An audio output. The raw type is the platform's own name for its kind.</summary>
public sealed record AudioDeviceInfo(AudioDeviceType deviceType, string deviceName, string deviceRawType);

/// <summary>Stub of the service that follows the audio output: no device is known.</summary>
public static class AudioDeviceDetector
{
    public static AudioDeviceInfo? GetInfo() => null;

    public static void RegisterAudioDeviceEvents() { }
}
