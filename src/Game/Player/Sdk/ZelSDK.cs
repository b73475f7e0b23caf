namespace Starlume;

/// <summary>Stub of the SDK's registry: it answers for the services that were added to it.</summary>
public static class ZelSDK
{
    public static List<IZelSDKService> services { get; } = [];

    public static T? GetService<T>() where T : class => services.OfType<T>().FirstOrDefault();
}

/// <summary>A service in the SDK's registry.</summary>
public interface IZelSDKService
{
    /// <summary>Gives the sender and an error text, which is null on success.</summary>
    event Action<object, string?>? OnInitComplete;

    bool IsInitialized { get; }
}

/// <summary>The identity service, as the event gateway and the testers use it.</summary>
public interface IZelPassport : IZelSDKService
{
    string? AdvertisingId { get; }
    bool IsTrackingEnabled { get; }
    string? IDFV { get; }
    string? IDFA { get; }
    string? AndroidId { get; }
    string? GAID { get; }
    string? Language { get; }
    string? IpAddress { get; }
    string? Country { get; }
    (string lat, string lon)? Location { get; }

    /// <summary>Starts the client. Only the testers' panel does.</summary>
    void Init();
}
