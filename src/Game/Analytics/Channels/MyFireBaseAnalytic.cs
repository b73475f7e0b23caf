using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The one gate to the analytics SDK: it drops events that are not on its whitelist, cleans names and keys, and owns the
/// player's user properties. Events that come before it is ready are lost. Main thread only.
/// </summary>
public sealed partial class MyFireBaseAnalytic : MonoSingleton<MyFireBaseAnalytic>
{
    private const float CheckTimeOut = 30; // seconds

    /// <summary>The value with which <see cref="LogNormalInt"/> sends no parameter.</summary>
    private const int NoValue = -100;

    /// <summary>The channel is ready.</summary>
    public bool init { get; private set; }

    /// <summary>The SDK has everything it needs.</summary>
    public bool isFirebaseChecked { get; private set; }

    public override void OnStart()
    {
        AnalyticsSdk.CheckDependencies(status =>
        {
            if (status == DependencyStatus.Available) isFirebaseChecked = true;
            else EngineLog.Error($"Could not resolve all Firebase dependencies: {status}");
        });
        StartRoutine(WaitingFirebaseCheckDependency());
    }

    /// <summary>Makes the channel ready when the check has passed or its time is over.</summary>
    public IEnumerator WaitingFirebaseCheckDependency()
    {
        var left = CheckTimeOut;
        for (; !isFirebaseChecked && left > 0; left -= Clock.RealDelta) yield return null;
        if (isFirebaseChecked) LogV2.LogWarning("WaitingFirebaseCheckDependency Time :" + EventText.Of(CheckTimeOut - left));
        else EngineLog.Warning("WaitingFirebaseCheckDependency TimeOut !!!!");
        DoInit();
    }

    public void DoInit()
    {
        // The start usually has begun the fetch by now, and a second one would make it wait again.
        if (!FireBaseConfigManager.Instance.IsStarted) FireBaseConfigManager.Instance.InitializeFirebase();
        InitializeFirebase();
        CheckFireQueuedEvents();
    }

    public void InitializeFirebase()
    {
        AnalyticsSdk.IsCollecting = true;
        init = true;
    }

    public static string ValidateFirebaseName(string name) => name.Trim().Replace(' ', '_').Replace('-', '_');

    /// <summary>Sends every value as text. Loading steps pass beside the whitelist.</summary>
    public void LogNormalDic(string name, Dictionary<string, object> data)
    {
        var isLoadingStep = name.StartsWith("FN_loading_step", StringComparison.Ordinal)
            || name.StartsWith("loading_step", StringComparison.Ordinal);
        if (!isLoadingStep && !Whitelist.Contains(name)) return;
        var parameters = new List<SdkParameter>(data.Count);
        foreach (var (key, value) in data) parameters.Add(Parameter(key, EventText.Of(value)));
        FirebaseLogEvent(ValidateFirebaseName(name), [.. parameters]);
    }

    /// <summary>Sends the pairs up to the first one that is incomplete.</summary>
    public void LogNormal(string name, string key = "", string value = "", string key2 = "", string value2 = "")
    {
        if (!Whitelist.Contains(name)) return;
        var count = key.Length == 0 || value.Length == 0 ? 0 : key2.Length == 0 || value2.Length == 0 ? 1 : 2;
        SdkParameter[] parameters = [Parameter(key, value), Parameter(key2, value2)];
        FirebaseLogEvent(ValidateFirebaseName(name), parameters[..count]);
    }

    /// <summary>Does not ask the whitelist.</summary>
    public void LogNormalInt(string name, string key, int value) =>
        FirebaseLogEvent(ValidateFirebaseName(name), key.Length == 0 || value == NoValue ? [] : [Parameter(key, (long)value)]);

    /// <summary>Sends only the values that read as whole numbers. Does not ask the whitelist.</summary>
    public void LogNormalDicInt(string name, Dictionary<string, object> data)
    {
        var parameters = new List<SdkParameter>();
        foreach (var (key, value) in data)
            if (long.TryParse(EventText.Of(value), CultureInfo.InvariantCulture, out var number)) parameters.Add(Parameter(key, number));
        FirebaseLogEvent(ValidateFirebaseName(name), [.. parameters]);
    }

    public void FirebaseLogEvent(string name, SdkParameter[] parameters)
    {
        if (!init) return;
        if (LogV2.IsEnabled(LogV2Type.EVENT_ANALYTICS))
        {
            var lines = string.Join("\n", (object[])parameters);
            LogV2.Log(LogV2Type.EVENT_ANALYTICS, "FirebaseLogEvent: " + name + ", param->" + parameters.Length + "\n" + lines);
        }

        AnalyticsSdk.LogEvent(name, parameters);
    }

    /// <summary>Sends the event once the channel is ready.</summary>
    public IEnumerator C_FirebaseLogEvent(string name, SdkParameter[] parameters)
    {
        yield return Wait.Until(() => init);
        FirebaseLogEvent(name, parameters);
    }

    public static void DebugLog(string message) => LogV2.Log(message);

    private static SdkParameter Parameter(string key, object value) => new(ValidateFirebaseName(key), value);
}
