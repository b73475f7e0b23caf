using Zelltone.ZelSDK;

namespace Zelltone.ZelPassport;

/// <summary>The SDK's identity client: the ids by which analytics know the device and the player.</summary>
public interface IZelPassport : IZelSDKService
{
    /// <summary>The player's id has come, for the first time in this run.</summary>
    event ZelIdChanged? OnChanged;

    string? ZEL_ID { get; }
    string? ZEL_DEVICE_ID { get; }
    string? ADVERTISING_ID { get; }
    bool IS_TRACKING_ENABLED { get; }
    string? IDFV { get; }
    string? IDFA { get; }
    string? ANDROID_ID { get; }
    string? GAID { get; }
    string DEVICE_UNIQUE_ID { get; }
    string LANGUAGE { get; }
    string? IPADDRESS { get; }
    string? COUNTRY { get; }
    Location? LOCATION { get; }
    string? AppsflyerId { get; set; }
    string? IronSourceUserId { get; set; }

    /// <summary>Starts the client. Only the testers' panel does; a sign-in is reported without it too.</summary>
    void Init();

    void LoginWithFacebook(string accessToken);
    void LoginWithGoogle(string idToken);
    void LoginWithApple(string identityToken);
    void LoginWithAmazon(string idToken);
    void LogOut();
}
