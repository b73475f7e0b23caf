/*
 * Signs in to the service and reports the outcome once per loop. Initialize applies the settings,
 * starts telemetry and launches AutoLoopCheckInit, which sends one request at a time through
 * InitGameService and waits for OnAnswer. When the loop ends, the general response event comes
 * first, then either the failure event or, after the times are recorded, the success event.
 */
using System.Collections;
using System.Globalization;
using Starlume.Engine;

namespace Music.QVN;

/// <summary>How far signing in has come.</summary>
public enum InitState { Entry, Failed, Initializing, Successful }

/// <summary>The sign-in loop: up to 20 attempts within the time budget.</summary>
public sealed partial class QVNSDK
{
    private const string FirstInitializedKey = "key_first_initialized_time_stamp";
    private const int MaxAttempts = 20;

    public InitializeEvent OnResponse_Initialize { get; } = new();
    public InitializationSuccessEvent OnInitializationSuccess { get; } = new();
    public InitializationFailureEvent OnInitializationFailure { get; } = new();

    /// <summary>Also <see cref="InitState.Failed"/> between two attempts.</summary>
    public InitState CurrentInitState { get; set; }

    // Unix milliseconds of this run's sign-in and of the first one on this device.
    public long InitializedTime { get; private set; }
    public long FirstInitializedTime { get; private set; }

    /// <summary>Applies the settings and starts signing in. Each call starts a loop of its own.</summary>
    public void Initialize()
    {
        // Passes the stored flags through their setters, because loading the settings only stores
        // them.
        SetDebuggable(IsDebuggable);
        SetEnableFirebaseAnalytics(IsEnableFirebaseAnalytics);
        InitTelemetry(GameService.Endpoint, _useHoneycombProxy);
        StartRoutine(AutoLoopCheckInit());
    }

    /// <summary>One sign-in attempt.</summary>
    public void InitGameService(string accessKey, Action<SdkResponse<InitResponse>>? callback) => GameService.Init(accessKey, callback);

    public void InitTelemetry(string endpoint, bool useProxy) => HoneycombManager.Initialize(endpoint, useProxy);

    private IEnumerator AutoLoopCheckInit()
    {
        var started = Clock.RealTime;
        // A request is under way while responses is lower than requests. An attempt without an
        // access key raises neither.
        var requests = 0;
        var responses = 0;
        var error = "";
        SdkResponse<InitResponse>? last = null;
        for (var attempt = 1; ; attempt++)
        {
            var attemptStarted = Clock.RealTime;
            CurrentInitState = InitState.Initializing;
            if (string.IsNullOrEmpty(AccessKey))
            {
                QVNDebug.Error("Please enter QVN GameKey to Init QVNSDK");
                CurrentInitState = InitState.Failed;
                error = "Invalid access key";
            }
            else
            {
                QVNDebug.Log("Trying to initialize, tryCount: " + ++requests);
                // The request is counted before it is sent, so an answer that arrives during this
                // call also balances the counts.
                InitGameService(AccessKey, OnAnswer);
                while (responses < requests) yield return null;
            }

            // Checked only between attempts, so a pending request is not cut short. With a limit
            // of 30, a failure after 29 seconds is followed by another attempt and one after 30 is
            // not.
            var isOutOfTime = InitTimeout >= 1 && Clock.RealTime - started >= InitTimeout;
            if (CurrentInitState == InitState.Successful || isOutOfTime || attempt == MaxAttempts) break;
            // An attempt that ended within half a second is followed by a short pause, a slower
            // one by a full second.
            yield return Wait.Seconds(Clock.RealTime - attemptStarted < 0.5 ? 0.1f : 1);
        }

        // The response is null when the access key was empty throughout, since no request was ever
        // sent.
        Utils.InvokeCallback(OnResponse_Initialize, last);
        if (CurrentInitState != InitState.Successful)
        {
            Utils.InvokeCallback(OnInitializationFailure, error);
            yield break;
        }

        RecordSignInTime();
        Utils.InvokeCallback(OnInitializationSuccess);

        void OnAnswer(SdkResponse<InitResponse> response)
        {
            last = response;
            error = response.ErrorMessage ?? "";
            CurrentInitState = response.IsSuccess ? InitState.Successful : InitState.Failed;
            if (response.IsSuccess) QVNDebug.Log("QVN SDK init successfully");
            else QVNDebug.Error("Qvn Sdk Init failed with reason : " + error);
            // Counted last, so the loop finds the state and the error already set when it stops
            // waiting.
            responses++;
        }
    }

    private void RecordSignInTime()
    {
        InitializedTime = Utils.UnixNow;
        var stored = Prefs.GetString(FirstInitializedKey, "0");
        // Unreadable text leaves first at 0, the same as a missing entry, so the current time is
        // then stored as the first sign-in.
        if (!long.TryParse(stored, CultureInfo.InvariantCulture, out var first))
            QVNDebug.Warning("The time of the first sign-in is no number: " + stored);
        FirstInitializedTime = first != 0 ? first : InitializedTime;
        // A time already stored is never overwritten, which keeps the first sign-in stable across
        // runs.
        if (first != 0) return;
        Prefs.SetString(FirstInitializedKey, InitializedTime.ToString(CultureInfo.InvariantCulture));
        Prefs.Save();
    }
}
