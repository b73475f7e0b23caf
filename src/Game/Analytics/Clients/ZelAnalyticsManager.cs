/*
 * Collects events, profiles, user records and session times, and turns them into requests on
 * ConnectionQueue. Set has to run before the queue is first used, and OnStart then begins a
 * session and the timer. Events gather in EventQueue until FlushEvents joins them into one
 * request, at the threshold, on a timer tick or on suspension. Suspend and Resume alternate,
 * guarded by _isSuspended: the first stores the end of a session, and the second reports that
 * session before it starts a new one.
 */
using System.Collections;
using Starlume.Engine;
using ZelAnalytics;

namespace Starlume;

/// <summary>
/// The client of our own analytics server: sessions, the player's profile and batched events, as GET requests through a persistent
/// queue. Without an <see cref="AppHost"/> it builds, stores and sends nothing.
/// </summary>
public sealed partial class ZelAnalyticsManager : MonoSingleton<ZelAnalyticsManager>
{
    public const string SDK_VERSION = "1.0";

    /// <summary>Base address of the server, with scheme and port.</summary>
    public string AppHost = "";

    public string AppKey = "";

    /// <summary>In seconds; the timer ticks every quarter of it.</summary>
    public int UpdateInterval = 60;

    /// <summary>The number of collected events that are batched into one request.</summary>
    public int EventSendThreshold = 10;

    public int QueueLimit = 1024;
    public int MaxRetries = 5;
    public bool QueueUsesStorage = true;
    public bool LoggingEnabled;

    private readonly DeviceInfo _deviceInfo = new();
    private bool _isRunning;
    /// <summary>
    /// Starts as true, so that the first Resume, called from OnStart, is not skipped and begins a
    /// session.
    /// </summary>
    private bool _isSuspended = true;

    /// <summary>When false, no request is built or sent. It hides the component's own switch on purpose: the timer runs on.</summary>
    public new bool Enabled { get; set; } = true;

    /// <summary>
    /// Created at first use with the limit and storage switch of that moment; changing QueueLimit
    /// or QueueUsesStorage later has no effect on it.
    /// </summary>
    public ZelAnalytics.Queue ConnectionQueue => field ??= new(QueueLimit, QueueUsesStorage);
    public SessionTracking SessionTracker => field ??= new();
    /// <summary>
    /// Held in memory only, until FlushEvents makes a request of them.
    /// </summary>
    public List<Event> EventQueue { get; } = new(16);

    private bool CanSend => Enabled && AppHost.Length > 0;

    /// <summary>
    /// Without an instance the static calls do nothing, and what they were given is not kept.
    /// </summary>
    public static void SendProfile(UserProfile profile) => Instance?.UpdateProfile(profile);

    public static void Emit(string key, long count, double sum = 0) => Emit(new Event { Key = key, Count = count, Sum = sum });

    public static void Emit(string key, long count, Dictionary<string, string> segmentation) =>
        Emit(new Event { Key = key, Count = count, Segmentation = segmentation });

    public static void Emit(string key, long count, double sum, Dictionary<string, string> segmentation) =>
        Emit(new Event { Key = key, Count = count, Sum = sum, Segmentation = segmentation });

    public static void Emit(Event counted) => Instance?.RecordEvent(counted);

    public static void RecordUser(Dictionary<string, object?> data, List<string> increasingFields,
        Dictionary<string, string> segmentation) =>
        Instance?.RecordUserData(data, increasingFields, segmentation);

    public static long getTimeStamp() => (long)ZelAnalytics.Utils.GetCurrentTime();

    public void Set(string appHost, string appKey, int updateInterval, int eventSendThreshold, int queueLimit, int maxRetries)
    {
        AppHost = appHost;
        AppKey = appKey;
        UpdateInterval = updateInterval;
        EventSendThreshold = eventSendThreshold;
        QueueLimit = queueLimit;
        MaxRetries = maxRetries;
    }

    public override void OnStart()
    {
        _isRunning = true;
        Resume();
        StartRoutine(RunTimer());
    }

    public override void OnAppPause(bool paused)
    {
        // A pause before OnStart is ignored, because no session has begun that could be ended.
        if (!_isRunning) return;
        if (paused) Suspend();
        else Resume();
    }

    /// <summary>
    /// Quitting ends the session like a pause. If the game was already paused, Suspend returns at
    /// once and the earlier end time stands.
    /// </summary>
    public override void OnAppQuit() => OnAppPause(true);

    public void UpdateProfile(UserProfile profile)
    {
        UpdateDeviceInfo();
        Enqueue(("user_details", profile.JSONSerializeProfile()));
        ProcessConnectionQueue();
    }

    public void RecordEvent(Event counted)
    {
        if (!CanSend) return;
        // Read before the flush, which may add a request. Sending is started here only when
        // nothing was waiting beforehand.
        var wasEmpty = ConnectionQueue.Count == 0;
        EventQueue.Add(counted);
        // With a threshold of 10, nine events stay in the list and the tenth sends all ten off as
        // one request.
        FlushEvents(EventSendThreshold);
        if (wasEmpty) ProcessConnectionQueue();
    }

    public void RecordUserData(Dictionary<string, object?> data, List<string> increasingFields, Dictionary<string, string> segmentation)
    {
        if (!CanSend) return;
        var record = new UserRecord(data, increasingFields, segmentation);
        Enqueue(("record", record.JSONSerialize()));
        ProcessConnectionQueue();
        AnalyticsSdk.Write("Log Event:RecordUserData, param->" + EventText.WithoutSecrets(record.JSONSerializeData()));
    }

    public void Attribute(string campaignId)
    {
        if (!CanSend) return;
        // The "at/" prefix is also what Queue looks for when it loads its file; an entry with
        // another beginning would be dropped there.
        ConnectionQueue.Enqueue("at/" + Uri.EscapeDataString(campaignId));
        ProcessConnectionQueue(isPath: true);
    }

    private void Resume()
    {
        if (!_isSuspended) return;
        _isSuspended = false;
        UpdateDeviceInfo();
        if (CanSend) BeginSession();
    }

    private void Suspend()
    {
        if (_isSuspended) return;
        _isSuspended = true;
        UpdateDeviceInfo();
        // A threshold of 0 flushes whatever has been collected, so that the events reach the
        // queue, and its file if storage is on, while the game is in the background.
        FlushEvents(0);
        if (CanSend) SessionTracker.Suspend();
    }

    private void BeginSession()
    {
        var session = SessionTracker;
        // The tracker holds the previous session, from this run or loaded from its file. One of a
        // second or less is not reported.
        if (session.HasSession)
        {
            Enqueue(("session", session.JSONSerialize()), ("sdk_version", SDK_VERSION), ("metrics", session.MetricString));
            ProcessConnectionQueue();
        }

        // Has to follow the report: this overwrites the old start time, and the next line the old
        // metrics, which both belong to the session just queued.
        session.Resume();
        session.MetricString = _deviceInfo.JSONSerializeMetrics();
    }

    private void UpdateDeviceInfo()
    {
        _deviceInfo.Update();
        Log("Succesfully updated device info");
    }

    /// <summary>The request waits in the queue for the next sending run.</summary>
    private void FlushEvents(int threshold)
    {
        // The first test is needed for a threshold of 0, which would otherwise queue an empty
        // array.
        if (EventQueue.Count == 0 || EventQueue.Count < threshold) return;
        Enqueue(("events", ZelAnalytics.Utils.JSONArray(EventQueue.Select(counted => counted.JSONSerialize()))));
        EventQueue.Clear();
    }

    private IEnumerator RunTimer()
    {
        var wait = new ReusableWait();
        // Three steps take turns: refresh the device info, flush the events, do nothing. With an
        // interval of 60 a tick is 15 seconds and a round 45, so events are flushed after about
        // 30, 75 and 120 seconds.
        for (var step = 0; ; step = (step + 1) % 3)
        {
            // The division is between integers, so an interval of 10 gives ticks of 2 seconds.
            // While suspended, step 0 repeats its wait, which holds up the round until the game
            // resumes.
            do yield return wait.Seconds(UpdateInterval / 4);
            while (step == 0 && _isSuspended);
            if (step == 0) UpdateDeviceInfo();
            if (step == 1) FlushEvents(0);
        }
    }

    private void Log(string line)
    {
        if (LoggingEnabled) AnalyticsSdk.Write(line);
    }
}
