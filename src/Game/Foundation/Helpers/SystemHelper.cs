using Starlume.Engine;

namespace Starlume;

/// <summary>The identifier of this device as the game's services know it.</summary>
public static class SystemHelper
{
    private static string _id = "";

    public static string deviceUniqueID => _id.Length > 0 ? _id : _id = $"ANR_{Device.Id}".Replace("-", "").ToLowerInvariant();

    /// <summary>Takes an identifier that the backend gave, for the rest of the run.</summary>
    public static void SetNewDeviceId(string deviceId)
    {
        _id = deviceId;
        Prefs.SetString(" DEVICE_ID_PREF", deviceId);
    }
}
