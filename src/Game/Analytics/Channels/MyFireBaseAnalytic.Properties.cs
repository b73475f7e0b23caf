/*
 * Keeps the SDK's user properties in step with the player's profile and the stored counters.
 * Writes go through WhenReady, which runs them at once if init is set and otherwise puts them in
 * the queue. DoInit sets init first and then calls CheckFireQueuedEvents, which runs the waiting
 * actions in the order they came. Queued work reads what its closure reads at that later moment,
 * so a delayed full write sends the profile as it is then.
 */
using Starlume.Engine;

namespace Starlume;

/// <summary>The player's user properties. Those written before the channel is ready wait in a queue.</summary>
public sealed partial class MyFireBaseAnalytic
{
    public const string SEGMENT_USER_LEVEL = "lvl";
    public const string SEGMENT_USER_TYPE = "utype";
    public const string SEGMENT_USER_RUBY = "Rown";
    public const string SEGMENT_USER_RUBY_RECEIVE = "Rcol";
    public const string SEGMENT_USER_COIN = "Cown";
    public const string SEGMENT_USER_COIN_RECEIVE = "Ccol";
    public const string SEGMENT_USER_ADS = "FAd";
    public const string SEGMENT_USER_VIDEOADS = "RAd";
    public const string SEGMENT_USER_PURCHASED = "IAPLTV";
    public const string SEGMENT_USER_TIME_OPEN_GAME = "Session";
    public const string SEGMENT_USER_TIME_PLAY = "Songstart";
    public const string SEGMENT_USER_TIME_END = "Songend";
    public const string SEGMENT_USER_SONG_PURCHARSED = "SongBuy";
    public const string SEGMENT_USER_REFERER_SOURCE = "Source";
    public const string SEGMENT_USER_REFERER_CAMPAIGN = "Campaign";
    public const string SEGMENT_USER_TIME_IN_GAME = "TotalTime";
    public const string SEGMENT_USER_TIME_IN_GAMEPLAY = "TimeSP";
    public const string SEGMENT_USER_TIME_IN_GAMEPLAY_MP = "TimeMP";
    public const string SEGMENT_USER_ADVERTISE_ID = "UID";
    public const string SEGMENT_USER_APPSFLYER_ID = "appsflyer_id";
    public const string APPFLYER_ID_KEY = "properties_appflyer_id_key";

    /// <summary>
    /// Shared by the counting methods and by the zero checks in WriteAllProperties, so both must
    /// use the same key.
    /// </summary>
    private const string PlayStartKey = "FrB_CACHE_PLAY_START";
    private const string PlayEndKey = "FrB_CACHE_PLAY_END";
    private const int MaxQueuedEvents = 100;

    private readonly List<Action> _queuedEvents = [];

    /// <summary>
    /// The value is fixed when this is called; only the sending waits.
    /// </summary>
    public void SegmentProperties(string name, string value) => WhenReady(() => AnalyticsSdk.SetUserProperty(name, value));

    public void SegmentTimeOpen() => Count(SEGMENT_USER_TIME_OPEN_GAME, "FrB_CACHE_TIME_OPEN");
    public void SegmentTimePlayStart() => Count(SEGMENT_USER_TIME_PLAY, PlayStartKey);
    public void SegmentTimePlayEnd() => Count(SEGMENT_USER_TIME_END, PlayEndKey);

    public void SegmentUserType()
    {
        var type = MyUserType.OfPlayer().GetStringType();
        Set(SEGMENT_USER_TYPE, type);
        if (ConfigManager.Instance is { configs: not null, configsFrb.ENABLE_LOG_ANALYTICS: true }) DebugLog("SEGMENT->utype:" + type);
    }

    /// <summary>Writes all properties and counts the opening of the game.</summary>
    public void InitialSegmentInGame()
    {
        // Written before the opening is counted, and the queue keeps that order.
        WhenReady(WriteAllProperties);
        SegmentTimeOpen();
    }

    /// <summary>Gives the properties of a player who has never played their starting values, once.</summary>
    public void SetDefaultValueFirstTime()
    {
        // The played time is tested first, so the first-time mark is asked for only when less than
        // 0.1 is stored.
        if (Prefs.GetFloat(GameConsts.TimeInGameKey) >= 0.1f || !AnalyticsHelper.IsFirstTime("Firebase_FirstTime")) return;
        Set(SEGMENT_USER_LEVEL, 0);
        // A new object has only zero digits, so this sends "000000".
        Set(SEGMENT_USER_TYPE, new MyUserType().GetStringType());
        string[] zeros =
        [
            SEGMENT_USER_ADS, SEGMENT_USER_VIDEOADS, SEGMENT_USER_TIME_PLAY, SEGMENT_USER_TIME_IN_GAME, SEGMENT_USER_TIME_IN_GAMEPLAY,
            SEGMENT_USER_TIME_IN_GAMEPLAY_MP, SEGMENT_USER_TIME_END, SEGMENT_USER_RUBY, SEGMENT_USER_COIN, SEGMENT_USER_SONG_PURCHARSED,
        ];
        // Before the channel is ready, this method takes 12 of the 100 queue places: level, type
        // and these ten.
        foreach (var name in zeros) Set(name, 0);
    }

    public void AddQueuedEvents(Action action)
    {
        // A full queue keeps the older actions and drops the new one.
        if (_queuedEvents.Count < MaxQueuedEvents) _queuedEvents.Add(action);
        else DebugLog("Too many events queued, can not queue more events");
    }

    /// <summary>Runs what was queued before the channel was ready.</summary>
    public void CheckFireQueuedEvents()
    {
        if (!init || _queuedEvents.Count == 0) return;
        DebugLog("Queued firebase events: " + _queuedEvents.Count);
        // Loops over a copy, because an action that adds to the queue would otherwise break the
        // enumeration.
        foreach (var action in _queuedEvents.ToArray())
        {
            DebugLog("Sending queued firebase events: " + action.Target);
            // One failing action must not hold back the rest. It is not tried again, since the
            // queue is cleared afterwards.
            try
            {
                action();
            }
            catch (Exception exception)
            {
                DebugLog("Error while trying to send queued firebase event: " + exception.Message);
            }
        }

        // Must come before Clear, which would make the count zero; failed actions are included.
        // LogNormalInt is needed here because this name is not on the whitelist.
        LogNormalInt("Send_Queued_Events", "count", _queuedEvents.Count);
        _queuedEvents.Clear();
    }

    private void WhenReady(Action action)
    {
        if (init) action();
        else AddQueuedEvents(action);
    }

    private void Set(string name, object value) => SegmentProperties(name, EventText.Of(value));

    /// <summary>
    /// The counter goes up inside the delayed action, not at the call, so an action dropped by a
    /// full queue leaves the stored count unchanged.
    /// </summary>
    private void Count(string name, string counter) => WhenReady(() => Set(name, AnalyticsHelper.CountUp(counter)));

    private void WriteAllProperties()
    {
        var profile = PlayerDataService.Instance.GetPlayerData();
        try
        {
            // A null id throws ArgumentNullException, which the catch below covers, so the
            // remaining properties are still written.
            AnalyticsSdk.SetUserId(profile.device_id);
        }
        catch (ArgumentException)
        {
            LogV2.LogError("SetUserId exception");
        }

        Set(SEGMENT_USER_LEVEL, profile.Level);
        SegmentUserType();
        // Sent only when stored, so a missing source does not overwrite the property with an empty
        // text.
        if (Prefs.GetString(GameConsts.RefererKey) is { Length: > 0 } source) Set(SEGMENT_USER_REFERER_SOURCE, source);
        if (Prefs.GetString("SL_REFERER_CAMPAIGN") is { Length: > 0 } campaign) Set(SEGMENT_USER_REFERER_CAMPAIGN, campaign);
        Set(SEGMENT_USER_SONG_PURCHARSED, profile.song_buy.Count);
        Set(SEGMENT_USER_ADS, Prefs.GetInt("INC_FULL_ADS"));
        Set(SEGMENT_USER_VIDEOADS, Prefs.GetInt("INC_VIDEO_ADS"));
        // Only a zero is sent here. With 7 stored starts nothing goes out, and the next counted
        // start sends the raised number.
        if (Prefs.GetInt(PlayStartKey) == 0) Set(SEGMENT_USER_TIME_PLAY, 0);
        if (Prefs.GetInt(PlayEndKey) == 0) Set(SEGMENT_USER_TIME_END, 0);
        Set(SEGMENT_USER_TIME_IN_GAME, Prefs.GetFloat(GameConsts.TimeInGameKey));
        Set(SEGMENT_USER_TIME_IN_GAMEPLAY, Prefs.GetFloat("INC_TIME_GAMEPLAY"));
        Set(SEGMENT_USER_TIME_IN_GAMEPLAY_MP, Prefs.GetFloat("INC_TIME_GAMEPLAY_MP"));
        Set(SEGMENT_USER_ADVERTISE_ID, Advertising.Id);
        Set(SEGMENT_USER_RUBY, profile.Ruby);
        Set(SEGMENT_USER_RUBY_RECEIVE, profile.rubies_achive);
        Set(SEGMENT_USER_COIN, profile.Coin);
        Set(SEGMENT_USER_COIN_RECEIVE, profile.coin_achive);
        Set(APPFLYER_ID_KEY, AttributionSdk.Id);
    }
}
