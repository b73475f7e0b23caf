using System.Collections;
using Music.QVN;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// The game's one way to the content SDK. It chooses the catalogue before the SDK is created, turns the service's records into
/// songs of the game and keeps those that the song table lacks.
/// </summary>
public partial class QVNHelper : MonoSingleton<QVNHelper>
{
    public const string PREF_USE_KWR = "PREF_USE_KWR";
    public const string ApprovalKey = "gm_tool_approval_process";

    private bool _hasStartedLoad;

    /// <summary>The alternate catalogue is in use, whose songs get their covers from the service.</summary>
    public static bool UseKWR { get; set; }

    /// <summary>The testers' catalogue of songs that await approval is chosen.</summary>
    public bool gmApprovalProcess { get; set; }

    public InitState CurrentInitState => Sdk.CurrentInitState;

    private static QVNSDK Sdk => QVNSDK.Instance;

    private ContentMode Mode => UseKWR ? ContentMode.Alternate : gmApprovalProcess ? ContentMode.Approval : ContentMode.Default;

    public string GetPreciseLocale() => Sdk.Locale;

    public override void OnCreate()
    {
        gmApprovalProcess = Prefs.GetInt(ApprovalKey) == 1;
        UseKWR = Prefs.GetInt(PREF_USE_KWR) == 1;
        ApplySlotId();
        SdkDeployment.Current.identifier = Deployment.PackageName;
        SdkDeployment.Current.version = GameConsts.VERSION;
        var setting = QVNSetting.Load();
        setting.debuggable = false;
        setting.accessKey = Mode.AccessKey;
        // The SDK applies its log switch only when it starts signing in.
        QVNDebug.SetDebuggable(false);
        LogV2.Log($"Content service: using the {Mode.Name} access key");
        LoadObservability();
    }

    public override void OnStart() => _ = Sdk;

    /// <summary>Loads the search caches and reports how the sign-in went. Only the first call does anything.</summary>
    public void StartLoadQvn(Action? flowSuccess, Action? flowFailure)
    {
        if (_hasStartedLoad) return;
        _hasStartedLoad = true;
        LoadCacheSearch();
        if (Device.IsOnline) StartRoutine(WaitForFinishQVNLoading(flowSuccess, flowFailure));
        else flowFailure?.Invoke();
    }

    /// <summary>Reloads the search caches, then calls the first action when online and the second when not.</summary>
    public void RefreshQvn(Action? flowSuccess, Action? flowFailure)
    {
        LoadCacheSearch();
        (Device.IsOnline ? flowSuccess : flowFailure)?.Invoke();
    }

    /// <summary>Forgets what belongs to the current catalogue. The files of the search caches stay; load them again at once.</summary>
    public void ClearQvnState()
    {
        // The profile may already name a song that was cached since the last save.
        WriteCaches();
        FilterFinished = false;
        // A silent service would otherwise hold up the next check too, for the minute that a request may take.
        _catalogue++;
        _unansweredBatches = 0;
        _filterTable.Clear();
        _filterOffline.Clear();
        cacheSearchSong.Clear();
        cacheDiscovery.Clear();
        _needSaveSearch = false;
        _needSaveDiscovery = false;
        _areCachesCleared = true;
        GetCacheSongData.ClearMappingCache();
    }

    /// <summary>Takes the catalogue from the A/B test and signs in with its key, unless that is the key in use.</summary>
    public void CheckSwitchingAccessKey()
    {
        UseKWR = ABTestManager.Instance.ABTestKWR.enable;
        Prefs.SetInt(PREF_USE_KWR, UseKWR ? 1 : 0);
        if (!UseKWR) Prefs.SetInt(ApprovalKey, gmApprovalProcess ? 1 : 0);
        var key = Mode.AccessKey;
        if (Sdk.AccessKey == key) return;
        LogV2.Log($"Content service: switching to the {Mode.Name} access key");
        ClearQvnState();
        LoadCacheSearch();
        Sdk.SubmitSwitching("", key, error => LogV2.LogError("Content service: the switch failed: " + error), () =>
        {
            LogV2.Log("Content service: the switch succeeded");
            ApplySlotId();
        });
    }

    private IEnumerator WaitForFinishQVNLoading(Action? flowSuccess, Action? flowFailure)
    {
        while (CurrentInitState == InitState.Initializing) yield return Wait.Seconds(0.1f);
        (CurrentInitState == InitState.Successful ? flowSuccess : flowFailure)?.Invoke();
    }
}
