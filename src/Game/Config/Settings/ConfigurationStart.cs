using System.Collections;
using Starlume.Engine;

namespace Starlume;

/// <summary>The start-up steps that settle the configuration.</summary>
public static class ConfigurationStart
{
    private const double LongestWait = 5; // seconds
    private const string OfflineSpinoffConfig = "kpop_sl3_config1010";

    private static bool IsPending => GeoLocationManager.Instance.waitingRequest || !FireBaseConfigManager.Instance.fetchCompleteOK;

    /// <summary>Starts the country lookup and the fetch of the remote configuration.</summary>
    public static void StartRequests()
    {
        GeoLocationManager.Instance.Initialize();
        FireBaseConfigManager.Instance.InitializeFirebase();
    }

    public static void LoadSpinoffConfig()
    {
        LogV2.LogWarning("Start Download RemoteConfig");
        var start = Clock.RealTime;
        ConfigManager.Instance.spinoffConfig = Device.IsOnline
            ? ConfigManager.Instance.configsFrb.spinoffConfig
            : JsonMapper.General.Read<GameSpinoffConfig>(BuiltIn.Need<string>(OfflineSpinoffConfig));
        LogV2.Log($"Load RemoteConfig:: {Clock.RealTime - start}");
    }

    /// <summary>Waits a moment for both answers, so that the install is drawn into the tests that run now.</summary>
    public static IEnumerator WaitingGeoLocationAndFirebaseRemoteConfig(IStartChain chain)
    {
        LogV2.LogWarning("Start Waiting waitingGeoLocation");
        var latest = Clock.Time + LongestWait;
        if (Device.IsOnline) yield return chain.WaitWhile(() => IsPending && Clock.Time < latest, 0.4f, 21);
        LogV2.LogWarning(GeoLocationManager.Instance.waitingRequest
            ? "WaitingGeoLocationAndFirebaseRemoteConfig Timeout !!!!!"
            : "WaitingGeoLocationAndFirebaseRemoteConfig Time:: " + chain.StepSeconds);
    }
}
