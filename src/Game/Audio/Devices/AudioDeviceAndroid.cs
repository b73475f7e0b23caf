/*
 * Turns an output's name into "name;raw type" text and parses such text into an AudioDeviceInfo.
 * GetInfo does both for the current output, while the handler from RegisterEvents sends the text
 * to AudioDeviceDetector, which parses it with ParseStringInfo. RawTypeOf guesses the raw type
 * from words in the name, and MapDeviceType reduces it to a broad kind.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Describes the engine's audio outputs in the terms of the analytics. A desktop tells only names, so the kind is guessed.
/// </summary>
public sealed class AudioDeviceAndroid : IAudioDevice
{
    /// <summary>The first row with a word in the output's name gives its raw type.</summary>
    private static readonly (string RawType, string[] Words)[] Kinds =
    [
        ("TYPE_BLUETOOTH_SCO", ["hands-free", "handsfree"]),
        ("TYPE_BLUETOOTH_A2DP", ["bluetooth", "bluez", "a2dp", "buds", "pods"]),
        ("TYPE_WIRED_HEADSET", ["headset"]),
        ("TYPE_WIRED_HEADPHONES", ["headphone", "earphone"]),
        ("TYPE_HDMI", ["hdmi", "displayport"]),
        ("TYPE_USB_DEVICE", ["usb"]),
        ("TYPE_LINE_DIGITAL", ["s/pdif", "iec958"]),
        ("TYPE_BUILTIN_SPEAKER", ["speaker", "built-in", "internal"]),
    ];

    public static AudioDeviceType MapDeviceType(string? rawType) => rawType switch
    {
        "TYPE_BUILTIN_SPEAKER" or "TYPE_BUILTIN_EARPIECE" or "TYPE_BUILTIN_MIC" or "TYPE_BUILTIN_SPEAKER_SAFE" => AudioDeviceType.Internal,
        "TYPE_WIRED_HEADSET" or "TYPE_WIRED_HEADPHONES" or "TYPE_USB_DEVICE" or "TYPE_USB_ACCESSORY" or "TYPE_USB_HEADSET"
            or "TYPE_LINE_ANALOG" or "TYPE_LINE_DIGITAL" or "TYPE_AUX_LINE" or "TYPE_HDMI" or "TYPE_HDMI_ARC" or "TYPE_HDMI_EARC"
            or "TYPE_DOCK" or "TYPE_TELEPHONY" => AudioDeviceType.Wire,
        "TYPE_FM" or "TYPE_FM_TUNER" or "TYPE_IP" => AudioDeviceType.Wireless,
        "TYPE_BLUETOOTH_A2DP" or "TYPE_BLUETOOTH_SCO" or "TYPE_BLE_HEADSET" or "TYPE_BLE_SPEAKER" or "TYPE_BLE_BROADCAST"
            => AudioDeviceType.Bluetooth,
        _ => AudioDeviceType.Unknown,
    };

    /// <summary>
    /// Case is ignored and the order of the rows decides: "USB Headset" meets the headset row
    /// before the usb one and gives TYPE_WIRED_HEADSET. Without a match Array.Find returns a
    /// default tuple, whose null RawType becomes TYPE_UNKNOWN.
    /// </summary>
    public static string RawTypeOf(string name) =>
        Array.Find(Kinds, kind => Array.Exists(kind.Words, word => name.Contains(word, StringComparison.OrdinalIgnoreCase))).RawType
        ?? "TYPE_UNKNOWN";

    public void RegisterEvents()
    {
        LogV2.Log("[AudioDeviceInfo] Register events");
        // A second call would add another handler and report each change twice, so
        // AudioDeviceDetector guards the call with a flag.
        AudioDevices.Changed += static (name, isConnected) =>
        {
            if (isConnected) AudioDeviceDetector.Instance.OnAudioDeviceAddedAndroid(Describe(name));
            else AudioDeviceDetector.Instance.OnAudioDeviceRemovedAndroid(Describe(name));
        };
    }

    public AudioDeviceInfo? GetInfo()
    {
        var text = Describe(AudioDevices.CurrentName());
        LogV2.Log("[AudioDeviceInfo] Current output: " + text);
        return ParseStringInfo(text);
    }

    public AudioDeviceInfo? ParseStringInfo(string? param)
    {
        if (string.IsNullOrEmpty(param)) return null;
        // Exactly two parts are required; Describe keeps to this by replacing semicolons in the
        // name.
        if (param.Split(';') is not [var name, var rawType])
        {
            LogV2.LogError("[AudioDeviceInfo] cant parse param: " + param);
            return null;
        }

        var type = MapDeviceType(rawType);
        // An internal output goes by the device's model instead of its own name.
        name = type == AudioDeviceType.Internal ? Device.Model : AudioDeviceDetector.RemoveSurrogatePairs(name, "?");
        return new AudioDeviceInfo(type, name, rawType);
    }

    /// <summary>
    /// An empty name gives an empty text, which ParseStringInfo turns into null. "Desk;USB" becomes
    /// "Desk,USB;TYPE_USB_DEVICE".
    /// </summary>
    private static string Describe(string name) => name.Length == 0 ? "" : $"{name.Replace(';', ',')};{RawTypeOf(name)}";
}
