using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>Runs the start-up chain, which is the table in <see cref="StartSteps"/>.</summary>
public sealed class GameInitializer : Component, IStartChain
{
    private double _stepStart;
    private bool _isStopped;

    public static int dataStep { get; private set; }
    public bool forceLoadOffline => false;
    public bool bWaitDownloadConfig { get; set; } = true;
    public string lang { get; set; } = "DEFAULT";
    public float StepSeconds => (float)(Clock.RealTime - _stepStart);

    public IEnumerator Init()
    {
        foreach (var step in StartSteps.All)
        {
            if (step.Start(this) is { } routine) yield return routine;
            if (_isStopped) throw new InvalidOperationException("A loading step failed.");
            if (!step.IsCounted) continue;
            UpdateStepProgress();
            yield return null;
        }
    }

    public void BeginStep(string eventName) => _stepStart = Clock.RealTime;

    public void UpdateStepProgress() => dataStep++;

    public IEnumerator WaitWhile(Func<bool> isPending, float limit, int period)
    {
        while (isPending()) yield return null;
    }

    public void Stop() => _isStopped = true;

    public void OnInitFailed(string errorMessage) => Stop();

    public void LogGameOpenError(string loadingStep, string error) => LogV2.LogWarning($"{loadingStep}: {error}");

    public void EndTraceLoadingWithUrl(string url, string error) => LogV2.LogWarning($"{error} -> {FileUtilities.WithoutQuery(url)}");

    /// <summary>Tells on chosen days after the install that the player is still there, in the first session of the day.</summary>
    public static void CheckAndLogRetention()
    {
        var player = PlayerDataService.Instance;
        if (player.session_in_day_0h != 1 || ConfigManager.Instance.configsFrb is { } config && !config.retentionLogDay.Contains(player.install_day_0h))
            return;
        var level = player.GetPlayerData().Level.ToString(CultureInfo.InvariantCulture);
        AnalyticsHelper.LogNormalAnalytic($"retention_r{player.install_day_0h}", "level", level);
    }
}
