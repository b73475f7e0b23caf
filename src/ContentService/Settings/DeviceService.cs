using Starlume.Engine;

namespace Music.QVN;

/// <summary>The ids by which the service knows this device.</summary>
public interface IDeviceService
{
    /// <summary>Empty when it cannot be read.</summary>
    string DeviceUniqueId { get; }

    string GetAdvertisingID();

    /// <summary>Returns whether the id was stored.</summary>
    bool SaveAdvertisingID(string? id);
}

/// <summary>A desktop has no hardware id: the random id of the installation takes its place.</summary>
public sealed class DeviceService : IDeviceService
{
    private const string AdvertisingIdKey = "@Qvn_AdsId_key@";
    private string? _id;

    public string DeviceUniqueId
    {
        get
        {
            try
            {
                return _id ??= Device.Id;
            }
            catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
            {
                QVNDebug.Warning("Error get deviceId : " + exception);
                return "";
            }
        }
    }

    public string GetAdvertisingID() => Prefs.GetString(AdvertisingIdKey);

    public bool SaveAdvertisingID(string? id)
    {
        if (string.IsNullOrEmpty(id)) return false;
        try
        {
            Prefs.SetString(AdvertisingIdKey, id);
            Prefs.Save();
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            QVNDebug.Warning("Error when saving adsId : " + exception);
            return false;
        }
    }
}
