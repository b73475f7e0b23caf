using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>
/// Runs the start-up chain, the table in <see cref="StartSteps"/>, behind the splash. This file has the loop, the progress and the
/// step events; the files beside it have the failures, the last steps and the trace.
/// </summary>
public sealed partial class GameInitializer : Component, IStartChain
{
    private const float totalSteps = 70;

    /// <summary>The bar's speeds are given in frames of this rate, so that it moves alike on every display.</summary>
    private const float FramesPerSecond = 60;

    private static readonly HashSet<int> StepsDoneOnce = [];

    public SplashSceneUGUI splashScreen = null!;

    private double _startTime;
    private double _stepStart;
    private double _lastTime;
    private string _lastStep = "Splash_screen";
    private bool _isStopped;
    private Routine? _chain;

    public static int dataStep { get; private set; }

    /// <summary>Not clamped: a retry goes on counting.</summary>
    public static float dataProgress => dataStep / totalSteps;

    /// <summary>The game has been entered.</summary>
    public static bool accessGame { get; private set; }

    /// <summary>Where the chain is, for failure reports.</summary>
    public string loadingState { get; set; } = "";

    public bool bWaitDownloadConfig { get; set; } = true;
    public string lang { get; set; } = "DEFAULT";
    public float StepSeconds => (float)(Clock.RealTime - _stepStart);

    private float SecondsSinceStart => (float)(Clock.RealTime - _startTime);

    public override void OnStart() => StartFailure.Watch(StartRoutine(Begin()));

    /// <summary>Runs the chain from its first step.</summary>
    public void Init()
    {
        StartNewTraceChildLoading("init_local");
        currentState = InitializeState.Init_Step1_Started;
        RunFrom(0);
    }

    /// <summary>Logs a numbered step's event and starts its timer.</summary>
    public void BeginStep(string eventName)
    {
        _stepStart = Clock.RealTime;
        CheckAndLogFN(eventName, isFinalStep: false);
    }

    public void UpdateStepProgress()
    {
        dataStep++;
        splashScreen.IfAlive()?.CalculateLoadingProgress();
    }

    public IEnumerator WaitWhile(Func<bool> isPending, float limit, int period)
    {
        var frames = 0f;
        while (isPending())
        {
            if (dataStep < limit * totalSteps && MathF.Round(frames) >= period)
            {
                UpdateStepProgress();
                frames = 0;
            }
            else
            {
                frames += Clock.Delta * FramesPerSecond;
            }

            yield return null;
        }
    }

    /// <summary>Logs a step's event, which carries the duration of the step before it.</summary>
    public void CheckAndLogFN(string eventName, bool isFinalStep)
    {
        var duration = 0f;
        if (eventName != _lastStep)
        {
            duration = CloseStep(eventName);
            // No later step would report the last one, so it is closed at once.
            if (isFinalStep) duration = CloseStep(eventName);
        }

        var data = new Dictionary<string, object>();
        if (!GlobalService.Instance.IsNewUser)
        {
            eventName = eventName.Replace("FN_", "").Replace("FN ", "");
            data["session_id"] = Prefs.GetInt(LaunchCounters.SessionKey, 2);
        }

        data["time"] = (float)Clock.Time;
        data["duration"] = duration;
        AnalyticsHelper.LogNormalAnalyticMultipleKeyValue(eventName, data);
    }

    /// <summary>Logs on chosen days after the install that the player is still there, in the first session of the day.</summary>
    public static void CheckAndLogRetention()
    {
        var player = PlayerDataService.Instance;
        var day = player.install_day_0h;
        if (player.session_in_day_0h != 1 || !ConfigManager.Instance.configsFrb.retentionLogDay.Contains(day))
            return;
        var level = player.GetPlayerData().Level.ToString(CultureInfo.InvariantCulture);
        AnalyticsHelper.LogNormalAnalytic($"retention_r{day}", "level", level);
    }

    private float CloseStep(string next)
    {
        var duration = (float)(Clock.Time - _lastTime);
        LogV2.Log($"{_lastStep}\t{duration}");
        _lastStep = next;
        _lastTime = Clock.Time;
        return duration;
    }

    private IEnumerator Begin()
    {
        GameStart.KeepNewServices();
        AnalyticsStart.OpenChannels();
        StartTraceLoading();
        _startTime = Clock.RealTime;
        splashScreen.Initialize();
        if (IsCutOff && PlayerDataService.Instance.isTutorialDone)
        {
            ShowFailure(Localization.Get("No Internet Connection"));
            yield break;
        }

        splashScreen.ShowLoading();
        CheckFreeSpace();
    }

    private void RunFrom(int first)
    {
        _chain?.Stop();
        _isStopped = false;
        _chain = StartRoutine(Run(first));
        StartFailure.Watch(_chain);
    }

    private IEnumerator Run(int first)
    {
        var steps = StartSteps.All;
        for (var index = first; index < steps.Length && !_isStopped; index++)
        {
            var step = steps[index];
            if (step.IsOnce && !StepsDoneOnce.Add(index)) continue;
            if (step.Start(this) is { } routine) yield return routine;
            if (!step.IsCounted) continue;
            UpdateStepProgress();
            yield return null;
        }
    }
}
