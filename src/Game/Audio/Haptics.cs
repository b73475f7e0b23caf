namespace Starlume;

/// <summary>What the player feels in his hands. Desktops have nothing that could answer, so the log tells what would be felt.</summary>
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
