namespace Starlume;

public enum AudioDeviceType { Unknown, Internal, Wire, Wireless, Bluetooth }

public static class AudioDeviceTypeExtension
{
    public static string ToEventString(this AudioDeviceType type) => type.ToString().ToLowerInvariant();
}

/// <summary>An audio output. The raw type is the platform's own name for its kind.</summary>
public sealed record AudioDeviceInfo(AudioDeviceType deviceType, string deviceName, string deviceRawType)
{
    public override string ToString() =>
        deviceName.Length > 0 && deviceRawType.Length > 0
            ? $"type: {deviceType.ToEventString()} rawType:{deviceRawType} name:{deviceName}"
            : nameof(AudioDeviceInfo);
}

/// <summary>The platform's side of <see cref="AudioDeviceDetector"/>. It describes an output as "name;raw type".</summary>
public interface IAudioDevice
{
    void RegisterEvents();
    AudioDeviceInfo? GetInfo();
    AudioDeviceInfo? ParseStringInfo(string? param);
}
