using Starlume;
using Zelltone.ZelSDK;

namespace Zelltone.ZelPassport;

/// <summary>The addresses of the identity service.</summary>
public static class Config
{
    public const string SERVER_URL = Deployment.Passport;
    public const string GET_ZEL_ID = "get-zel-id";
    public const string LOG_OUT = "logout";
}

/// <summary>The request for the player's id.</summary>
public sealed class GetZelIdData
{
    public string? zelId;
    public Social social = new();
    public DeviceInfo ids = new();
}

/// <summary>The proof of a sign-in.</summary>
public sealed class Social
{
    public string? socialToken;
    public string? socialPlatform;
}

/// <summary>The report of a sign-out.</summary>
public sealed class LogOutData
{
    public DeviceInfo ids = new();
}

/// <summary>What the identity service is told of the device.</summary>
public sealed class DeviceInfo
{
    public string? zelDeviceId;
    public string? idfa;
    public string? gaid;
    public string? idfv;
    public string? firebaseUserPseudoId;
    public string? appsflyerId;
    public string? ironsourceId;
    public string? androidId;
    public string? deviceModel;
    public string? deviceName;
    public int graphicsDeviceId;
    public int graphicsDeviceVendorId;
    public string? operatingSystem;
    public string? processorType;

    /// <summary>In megabytes.</summary>
    public int systemMemorySize;
    public string? ipAddress;
    public Location location = new();
}

/// <summary>The reply to both requests.</summary>
public sealed class ZelPassportResponseData
{
    public ZelPassportResponseDataContent data = new();
}

/// <summary>The ids in a reply.</summary>
public sealed class ZelPassportResponseDataContent
{
    public string zelId = "";
    public string zelDeviceId = "";
}

/// <summary>The reply of the location service.</summary>
public sealed class GeoData
{
    public string country = "";
    public string countryCode = "";
    public string region = "";
    public string regionName = "";
    public string city = "";
    public string lat = "";
    public string lon = "";
    public string timezone = "";

    /// <summary>The device's address.</summary>
    public string query = "";
}
