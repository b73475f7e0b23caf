using Starlume.Engine;

namespace Starlume;

/// <summary>Whether the player listens through a headset, and the sound delay that is stored for each kind of output.</summary>
public static class Headset
{
    /// <summary>Asks the system each time. A monitor's or a USB box's speakers are not a headset.</summary>
    public static bool IsPluggedIn =>
        AudioDeviceAndroid.RawTypeOf(AudioDevices.CurrentName())
            is "TYPE_WIRED_HEADSET" or "TYPE_WIRED_HEADPHONES" or "TYPE_BLUETOOTH_A2DP" or "TYPE_BLUETOOTH_SCO";

    /// <summary>The delay of an output that has not been calibrated: what the device reports.</summary>
    public static float DefaultDelay => (float)AudioOutput.Latency;

    /// <summary>Seconds from mixing a sound to hearing it, on the output in use.</summary>
    public static float Delay
    {
        get => DelayOf(IsPluggedIn);
        set => Prefs.SetFloat(KeyOf(IsPluggedIn), value);
    }

    public static float DelayOf(bool isHeadset) => Prefs.GetFloat(KeyOf(isHeadset), DefaultDelay);

    private static string KeyOf(bool isHeadset) => isHeadset ? "HEADSET_SYNC" : "NORMAL_SYNC";
}
