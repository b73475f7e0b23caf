using Starlume.Engine;

namespace Starlume;

/// <summary>Whether the player listens through a headset, and the sound delay that is stored for each kind of output.</summary>
public static class Headset
{
    /// <summary>After a kind's key: the name of the output on which its value was measured.</summary>
    private const string OutputSuffix = "_OUTPUT";

    /// <summary>After a kind's key: the value of an older version, which held for every output.</summary>
    private const string OlderSuffix = "_OLDER";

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
        set
        {
            var key = KeyOf(IsPluggedIn);
            if (Prefs.Has(key) && !Prefs.Has(key + OutputSuffix)) Prefs.SetFloat(key + OlderSuffix, Prefs.GetFloat(key));
            Prefs.SetFloat(key, value);
            Prefs.SetString(key + OutputSuffix, Output);
            Prefs.SetFloat($"{key}_{Output}", value);
        }
    }

    private static string Output => AudioDevices.CurrentName();

    /// <summary>Where the kind's value was measured on another output, the one in use has its own.</summary>
    public static float DelayOf(bool isHeadset)
    {
        var key = KeyOf(isHeadset);
        if (isHeadset != IsPluggedIn || Prefs.GetString(key + OutputSuffix, Output) == Output) return Prefs.GetFloat(key, DefaultDelay);
        return Prefs.GetFloat($"{key}_{Output}", Prefs.GetFloat(key + OlderSuffix, DefaultDelay));
    }

    private static string KeyOf(bool isHeadset) => isHeadset ? "HEADSET_SYNC" : "NORMAL_SYNC";
}
