using System.Runtime.InteropServices;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>The SDK's versions, as every SDK event carries them.</summary>
public sealed class SDKInfo
{
    public string qvn_version = QVNVersion.VERSION;
    public string qvn_version_meta = QVNVersion.META;
    public string honeycomb_lib_name = HoneycombManager.LibraryName;
    public string honeycomb_lib_version = HoneycombManager.LibraryVersion;
}

/// <summary>The device, as every SDK event describes it.</summary>
public class DeviceInfo
{
    public string device_model = $"PC ({RuntimeInformation.OSArchitecture})";

    /// <summary>Not the machine's name, which often holds its owner's and would end up in logs.</summary>
    public string device_name = "Desktop";
    public string device_unique_identifier = Device.Id;
    public string operating_system = RuntimeInformation.OSDescription;

    internal static string SystemFamily => OperatingSystem.IsWindows() ? "Windows" : OperatingSystem.IsMacOS() ? "MacOSX" : "Linux";
}

/// <summary>The device, as span records describe it. Facts that the runtime does not offer keep their "unknown" values.</summary>
public sealed class DeviceInfoExtend : DeviceInfo
{
    private static DeviceInfoExtend? _shared;

    public int processor_count = Environment.ProcessorCount;

    /// <summary>MHz.</summary>
    public int processor_frequency;

    /// <summary>MB.</summary>
    public int system_memory_size = Device.MemoryMegabytes;
    public float battery_level = -1;
    public bool supports_async_compute;
    public bool supports_audio = true;
    public string device_type = "Desktop";
    public string battery_status = "Unknown";
    public string device_advertising_id = new DeviceService().DeviceUniqueId;
    public string device_ip = Utils.GetLocalIPAddress();
    public string operating_system_family = SystemFamily;
    public string processor_type = RuntimeInformation.ProcessArchitecture.ToString();

    /// <summary>Built at the first call and kept for the run.</summary>
    public static DeviceInfoExtend GetDeviceInfoExtend() => _shared ??= new DeviceInfoExtend();
}
