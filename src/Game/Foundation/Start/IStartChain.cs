using System.Collections;

namespace Starlume;

/// <summary>What a loading step may ask of the start-up chain that runs it. The steps are listed in App/Start/StartSteps.cs.</summary>
public interface IStartChain
{
    /// <summary>True from the second retry on: tables come from their local copies.</summary>
    bool forceLoadOffline { get; }

    /// <summary>True until the main song list has been loaded.</summary>
    bool bWaitDownloadConfig { get; set; }

    /// <summary>The option name of the song-data A/B test; "DEFAULT" until one is chosen.</summary>
    string lang { get; set; }

    /// <summary>Real seconds since the current step logged its event.</summary>
    float StepSeconds { get; }

    /// <summary>Moves the loading bar by one step.</summary>
    void UpdateStepProgress();

    /// <summary>Waits, and moves the bar after every <paramref name="period"/> frames while it is below <paramref name="limit"/>.</summary>
    IEnumerator WaitWhile(Func<bool> isPending, float limit, int period);

    /// <summary>Ends the chain after the current step, and shows the failure message and the retry button.</summary>
    void OnInitFailed(string errorMessage);

    void LogGameOpenError(string loadingStep, string error);

    /// <summary>Opens a span below the current one of the loading trace. It ends with its parent.</summary>
    void TraceStep(string name);

    void EndTraceLoadingWithUrl(string url, string error);
}
