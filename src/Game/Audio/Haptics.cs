namespace Starlume;

/// <summary>
/// Haptic feedback. A desktop has no device that can be felt, so what would be felt goes to the log; a device is driven from here.
/// </summary>
public static class Haptics
{
    public static void Play(HapticType kind)
    {
        if (kind != HapticType.None) LogV2.Log($"Haptic: {kind}");
    }

    /// <summary>A single knock; both values from 0 to 1.</summary>
    public static void PlayTransient(float intensity, float sharpness) => LogV2.Log($"Haptic: knock of {intensity} and {sharpness}");

    public static void StopAll() { }
}
