using System.Collections;
using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>Introduces the game to the content SDK and starts its sign-in. Nothing waits for the result.</summary>
public static class ContentSdkStart
{
    /// <summary>Call once, after the step that waits for the remote configuration.</summary>
    public static void Run()
    {
        SdkDeployment.Current.identifier = Deployment.PackageName;
        SdkDeployment.Current.version = GameConsts.VERSION;
        QVNDebug.SetDebuggable(QVNSetting.Load().debuggable);
        QVNSDK.RemoteConfig = new RemoteConfig();
        var sdk = QVNSDK.Instance;
        // The switches come first when they are there, so that the sign-in already names their media provider.
        sdk.StartRoutine(ApplySwitches(sdk));
        sdk.Initialize();
    }

    private static IEnumerator ApplySwitches(QVNSDK sdk)
    {
        var remote = FireBaseConfigManager.Instance;
        while (!remote.fetchCompleteOK) yield return null;
        if (remote.Source.Keys != null) sdk.NotifyFirebaseConfigFetched();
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
