using System.Collections;
using Music.QVN;

namespace Starlume;

/// <summary>Introduces the game to the content SDK and starts its sign-in. Nothing waits for the result.</summary>
public static class ContentSdkStart
{
    /// <summary>Call once, after the remote configuration and the A/B tests, which choose the catalogue.</summary>
    public static void Run()
    {
        // The helper comes first: it chooses the access key with which the SDK is created.
        var helper = QVNHelper.Instance;
        LogService.Analytics = new Analytics();
        QVNSDK.RemoteConfig = new RemoteConfig();
        var sdk = QVNSDK.Instance;
        // The switches come first when they are there, so that the sign-in already names their media provider.
        sdk.StartRoutine(ApplySwitches(sdk));
        sdk.Initialize();
        // Only after the sign-in, whose answer would otherwise race with that of the switch.
        helper.StartLoadQvn(helper.CheckSwitchingAccessKey, () => sdk.OnInitializationSuccess.Add(helper.CheckSwitchingAccessKey));
    }

    private static IEnumerator ApplySwitches(QVNSDK sdk)
    {
        var remote = FireBaseConfigManager.Instance;
        while (!remote.fetchCompleteOK) yield return null;
        if (remote.Source.Keys == null) yield break;
        sdk.NotifyFirebaseConfigFetched();
        sdk.ParseConfig_SongParams();
        sdk.ParseConfig_EventClient();
    }

    private sealed class Analytics : ISdkAnalytics
    {
        public void LogEvent(string name, IReadOnlyList<KeyValuePair<string, object>> parameters) =>
            AnalyticsSdk.LogEvent(name, [.. parameters.Select(parameter => new SdkParameter(parameter.Key, parameter.Value))]);

        public void SetUserProperty(string name, string value) => AnalyticsSdk.SetUserProperty(name, value);
    }

    private sealed class RemoteConfig : IRemoteConfig
    {
        public bool LastFetchSucceeded { get; private set; }
        public IEnumerable<string> Keys => Source.Keys ?? [];

        private static IRemoteConfigSource Source => FireBaseConfigManager.Instance.Source;

        /// <summary>The game's source has no cache: it fetches every time.</summary>
        public async Task FetchAsync(TimeSpan cacheAge)
        {
            LastFetchSucceeded = false;
            await Source.Fetch();
            LastFetchSucceeded = Source.LastFetchStatus == LastFetchStatus.Success;
        }

        public Task Activate() => Source.Activate();
        public string GetString(string key) => Source.GetValue(key);
    }
}
