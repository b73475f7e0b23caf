/*
 * Decides whether the start may begin and what happens when it breaks. CheckFreeSpace calls Init
 * when the disk has room and otherwise opens a popup that can lead back to it. Reported failures
 * end in ShowFailure, which stops the chain and puts a message and the retry button on the splash.
 * RetryLastInitialization clears these, counts the attempt and picks the place to resume from
 * currentState.
 */
using Starlume.Engine;

namespace Starlume;

// The storage check, the failure messages and the retry.
public sealed partial class GameInitializer
{
    private const string FinishedState = "FinishAllStep";
    private const string OutOfSpaceText =
        "Your device is almost out of space!\nPlease clean up your storage to have at least {0}MB to continue.";

    /// <summary>
    /// The order matters: a retry compares with &lt;=, so whatever stands up to
    /// Init_Step3_GameConfig restarts from the top.
    /// </summary>
    public enum InitializeState
    {
        Init_Step1_Started,
        Init_Step2_CheckVersion,
        Init_Step3_GameConfig,
        Init_Step4_ConfigLocalization,
        Init_Step5_ConfigSong,
        Init_After_Main_Song,
        Init_Game_Service,
        Init_Final_LoginParse,
        Init_Game_Data,
    }

    /// <summary>Where a retry resumes. No shipped step advances it, so a retry starts from the top.</summary>
    public InitializeState currentState { get; set; }

    public int retryCount { get; private set; }

    /// <summary>
    /// The first retry brings the count to 1 and still goes online; this turns true from the second
    /// on.
    /// </summary>
    public bool forceLoadOffline => retryCount > 1;

    /// <summary>The build insists on a connection and there is none.</summary>
    private static bool IsCutOff => GameSettingInitial.Instance.NeedsConnection && !Device.IsOnline;

    public override void OnAppPause(bool paused)
    {
        if (paused && !loadingState.Contains(FinishedState)) FireEventStuckLoadingGame();
    }

    public void FireEventStuckLoadingGame() => AnalyticsHelper.LogNormalAnalytic("loading_stuck", "step", loadingState);

    /// <summary>Starts the chain if the disk has room.</summary>
    public void CheckFreeSpace()
    {
        var free = Device.FreeMegabytes();
        LogV2.Log(LogV2Type.EVENT_ANALYTICS, $"CheckAvailableSpace: {free} MB", verbose: true);
        // From the soft limit up the chain starts at once. Below it the popup appears, and only
        // with the hard limit still met can the player skip it.
        if (free >= GameSettingInitial.softLimitMB) Init();
        else ShowOutOfSpacePopup((int)free, canIgnore: free >= GameSettingInitial.hardLimitMB);
    }

    public void ShowOutOfSpacePopup(int availableSpace, bool canIgnore)
    {
        var pattern = Localization.GetOr("792", OutOfSpaceText);
        // The yes button repeats the check, so the popup returns until enough space is free,
        // unless the player skips or quits.
        SceneManager.Instance.OpenPopup(Scenes.MessageBoxPopup, new MessageBoxDataModel
        {
            message = string.Format(pattern, GameSettingInitial.softLimitMB) + "\n\n"
                + Localization.Get("start.free_space", availableSpace),
            messageYes = Localization.Get("CHECK AGAIN"),
            OnYesButtonComplete = CheckFreeSpace,
            messageNo = canIgnore ? Localization.Get("SKIP") : null,
            // The back key must not leave a splash on which nothing happens: it skips, or else offers to quit.
            OnNoButtonComplete = canIgnore ? Init : null,
            keyBack = canIgnore ? null : SceneManager.Instance.QuitGame,
        });
    }

    public void ShowPopUpStorage() => StorageNotice.Show(() => OnStorageFailed(Localization.Get("354")));

    public void OnStorageFailed(string errorMessage)
    {
        DebugInfo("OnStorageFailed: " + errorMessage);
        ShowFailure(errorMessage);
    }

    /// <summary>
    /// Takes effect between steps: the running step finishes, and the loop ends before the next.
    /// RunFrom clears the flag again.
    /// </summary>
    public void Stop() => _isStopped = true;

    /// <summary>
    /// The player sees a general text; the actual error goes to the log only.
    /// </summary>
    public void OnInitFailed(string errorMessage)
    {
        LogV2.LogWarning("The start failed: " + errorMessage);
        ShowFailure(Localization.Get("122"));
        LogLoadingResult("fail");
    }

    public void ShowUIInfo(bool isSucess, string str)
    {
        if (!isSucess) OnDownloadDataFail(str);
    }

    public void OnDownloadDataFail(string errorMessage)
    {
        DebugInfo("Error downloading: " + errorMessage);
        // Puts the last part of the state before the error: "FN_loading_step5" gives "step5". A
        // state without an underscore is used whole.
        ShowFailure(loadingState.Split('_')[^1] + errorMessage);
        LogV2.LogAppend("End OnDownloadDataFail:: " + SecondsSinceStart, endLine: true);
        LogV2.LogEnd(LogType.Exception, LogV2Type.LOADING_TIME, verbose: false);
    }

    public void LogGameOpenError(string loadingStep, string error) => AnalyticsHelper.LogOpenGameError(
        GlobalService.Instance.IsNewUser ? "FN_open_game_error" : "open_game_error", ["error", error, "loading_step", loadingStep]);

    [Bindable]
    public void RetryLastInitialization()
    {
        // Returns before anything changes, so the message and the button stay and the attempt is
        // not counted.
        if (IsCutOff) return;
        splashScreen.HideMessage();
        splashScreen.HideRetryButton();
        splashScreen.ShowLoading();
        retryCount++;
        switch (currentState)
        {
            // Goes through the storage check again, and Init then runs the chain from step 0.
            case <= InitializeState.Init_Step3_GameConfig:
                CheckFreeSpace();
                break;
            case InitializeState.Init_Step5_ConfigSong:
                ResumeAt("FN_loading_step5");
                break;
            case InitializeState.Init_After_Main_Song or InitializeState.Init_Game_Service or InitializeState.Init_Final_LoginParse:
                // The state from "Step" onwards, in this exact case, serves as the name to look
                // up. Without it null is passed, and ResumeAt shows a message instead of running.
                var at = loadingState.IndexOf("Step", StringComparison.Ordinal);
                ResumeAt(at < 0 ? null : loadingState[at..]);
                break;
        }
    }

    public static void DebugInfo(string message) => LogV2.Log(message);

    /// <summary>
    /// A null name and one missing from the table both give -1, and then no step is started.
    /// </summary>
    private void ResumeAt(string? stepName)
    {
        var index = stepName == null ? -1 : Array.FindIndex(StartSteps.All, step => step.Name == stepName);
        if (index >= 0) RunFrom(index);
        else splashScreen.ShowMessage(Localization.Get("128"));
    }

    private void ShowFailure(string text)
    {
        Stop();
        splashScreen.ShowMessage(text);
        splashScreen.ShowRetryButton();
    }

    /// <summary>
    /// The seconds count from Begin, which a retry does not repeat, so they include the failed
    /// attempts before it.
    /// </summary>
    private void LogLoadingResult(string result) =>
        AnalyticsHelper.LogLoadingResult(LoadingType.initial_loading, "init_loading", "init_loading", SecondsSinceStart, result);
}
