/*
 * Steps through a configured queue of offers and opens the popup of the current one when enough
 * days, song starts and songs since the last showing have passed. InitABTest must load the static
 * config first, then Init restores or picks the current offer. After a result,
 * CheckAndShowOfferPopup looks through the queue again, applies the limits and records the
 * showing, while a notification opens the current offer past those limits. The changed offer, the
 * first day, the showing counts and the last song start are kept in Prefs, so they outlast a
 * session.
 */
using System.Globalization;
using Starlume.Engine;

namespace Starlume;

/// <summary>The weekly plan at an introductory price: which offer of the queue is current, and when the result screen shows it.</summary>
public sealed class PayAsYouGoHelper : Component
{
    public const string WEEK_OFFER_1 = "week_offer_1";
    public const string WEEK_OFFER_2 = "week_offer_2";
    public const string CURRENT_OFFER_PREF = "current_offer_pref";
    public const string OFFER_FIRST_DATE_PREF = "offer_first_date_pref";
    public const string OFFER_SHOW_COUNT_PREF = "{0}_show_count";
    public const string OFFER_LAST_SONGSTART_PREF = "offer_last_songstart_pref";

    internal const string ForcedDaysKey = "gm_force_offer_daydiff";

    /// <summary>
    /// Used for both writing and parsing the first date, so a change of the device's language
    /// cannot make the stored text unreadable.
    /// </summary>
    private static readonly CultureInfo DateCulture = CultureInfo.GetCultureInfo("en-US");
    private static readonly ABConfigLoader<IntroductoryOfferConfig> abConfigLoader = new();

    private string _currentOfferId = "";

    public static IntroductoryOfferConfig? config { get; private set; }
    public static PayAsYouGoHelper? instance { get => field.IfAlive(); private set; }

    /// <summary>
    /// Being in the test is enough here even while config is still null, so the callers that read
    /// config check it for null as well.
    /// </summary>
    public static bool IsActive => !PlayerDataService.Instance.GetVipPass() && (IsInTest || config is { enable: true });
    public static string CurrentOfferId => instance?._currentOfferId ?? "";

    private static bool IsInTest => AbtestController.Instance.GetOptionAb(ABName.AB_INTRODUCTORY_OFFER) >= 0;
    private static int SongStarts => GlobalService.Instance.GetSongStartTotal(addOne: false);

    public static void InitABTest()
    {
        config = abConfigLoader.Init(ABName.AB_INTRODUCTORY_OFFER, ConfigManager.Instance.configsFrb.introductoryOfferConfig);
        // Being in the test wins over an enable flag that is off in the loaded settings.
        if (IsInTest) config.enable = true;
    }

    /// <summary>Returns whether the popup was opened.</summary>
    public static bool CheckAndShowOfferPopup() => instance?.CheckAndShowOffer() == true;

    /// <summary>Opens the current offer whether or not it is due.</summary>
    public static bool ShowOfferFromNotification()
    {
        if (config == null || !IsActive || CurrentOfferId.Length == 0) return false;
        Open(CurrentOfferId, config.layout, fromNotification: true);
        return true;
    }

    public static OfferConfig? GetOfferConfig(string offerId) => instance?.GetOfferConfig_Internal(offerId);
    public static int GetOfferShownTimes(string offerId) => instance?.GetOfferShownCount(offerId) ?? 0;

    public override void OnCreate()
    {
        if (instance.Alive())
        {
            LogV2.LogError("[Offer] Something's wrong, offer helper should have only 1 instance");
            return;
        }

        instance = this;
        Node.Root.Keep();
    }

    public void Init()
    {
        _currentOfferId = Prefs.GetString(CURRENT_OFFER_PREF);
        // This is more than a log line: on the first run GetFirstDate stores today's date, from
        // which GetDayDiff counts.
        Log("GetFirstDate: " + GetFirstDate());
        CheckOffer();
        Log("current: " + _currentOfferId);
    }

    /// <summary>Moves on to the last offer of the queue that the player has reached, and returns the current one.</summary>
    public string CheckOffer()
    {
        if (!IsActive || config is not { offerQueue: [var first, ..] queue }) return "";
        // The first offer becomes current even before its own days and song starts are reached,
        // and it is not saved here, so CheckAndShowOffer has to test those thresholds itself.
        if (_currentOfferId.Length == 0) _currentOfferId = first;
        // The last match wins, so offers can be skipped: if the second of three needs 3 days and
        // the third 7, a player who returns on day 8 with enough song starts goes straight to the
        // third. If none is reached, the current one stays.
        var reached = queue.FindLast(id => GetOfferConfig_Internal(id) is { } offer && IsReached(offer, "songStartTotal"));
        if (reached == null || reached == _currentOfferId) return _currentOfferId;
        Log("changed offer! " + reached);
        Prefs.SetString(CURRENT_OFFER_PREF, reached);
        Prefs.Save();
        return _currentOfferId = reached;
    }

    public bool CheckAndShowOffer()
    {
        if (!IsActive || config == null || _currentOfferId.Length == 0 || SceneManager.Instance.CurrentScene != Scenes.ResultUI)
            return false;
        var id = CheckOffer();
        if (GetOfferConfig_Internal(id) is not { } offer)
        {
            Log("offer config is null!" + id);
            return false;
        }

        if (!IsReached(offer, "totalSongStart")) return false;
        var songsSince = GetSongStartDiff();
        // The last song start is shared by all offers, so a new offer also waits out its
        // remindSongStart after the one before. With a last showing at start 10 and a
        // remindSongStart of 5, start 14 is refused and 15 passes. A stored value below 1 skips
        // the wait.
        if (Prefs.GetInt(OFFER_LAST_SONGSTART_PREF) < 1) Log("no need to check reminder");
        else if (songsSince < offer.remindSongStart) return false;
        else Log("songStartDiff: " + songsSince);

        // The count is -1 before the first showing and 1 after it, so a maximum of N allows N + 1 showings.
        var count = GetOfferShownCount(id);
        Log("showCount: " + count);
        // A maximum of 0 allows just the first showing, as the count goes from -1 straight to 1; a
        // negative maximum sets no limit.
        if (offer.maximum == 0 ? count >= 0 : offer.maximum > 0 && count > offer.maximum) return false;
        SetOfferShownCount(id, Math.Max(count + 1, 1));
        ResetSongStartDiff();
        Log($"Show offer popup! {id} reset songStartDiff: {songsSince}");
        ShowOfferPopup(id, config.layout);
        return true;
    }

    public OfferConfig? GetOfferConfig_Internal(string offerId) =>
        offerId.Length == 0 ? null : config?.offerConfig.Find(offer => offer.id == offerId);

    public int GetOfferShownCount(string id) => id.Length == 0 ? 0 : Prefs.GetInt(CountKey(id), -1);

    public void SetOfferShownCount(string id, int num)
    {
        if (id.Length > 0) Store(CountKey(id), num);
    }

    /// <summary>Song starts since the last showing.</summary>
    public int GetSongStartDiff() => Math.Max(SongStarts - Prefs.GetInt(OFFER_LAST_SONGSTART_PREF), 0);

    public void ResetSongStartDiff() => Store(OFFER_LAST_SONGSTART_PREF, SongStarts);

    /// <summary>Calendar days since the player first met the offers.</summary>
    public int GetDayDiff()
    {
        if (Prefs.GetInt(ForcedDaysKey, -1) is >= 0 and var forced) return forced;
        var first = GetFirstDate();
        var span = Clock.Today - first;
        Log($"GetFirstDate: {first} now: {Clock.Today} -----> dayDiff: {span}");
        return Math.Max(span.Days, 0);
    }

    public DateTime GetFirstDate()
    {
        var stored = Prefs.GetString(OFFER_FIRST_DATE_PREF);
        // An unreadable date counts as today and is left as stored, so the day count stays 0.
        if (stored.Length > 0) return DateTime.TryParse(stored, DateCulture, out var date) ? date : Clock.Today;
        Prefs.SetString(OFFER_FIRST_DATE_PREF, Clock.Today.ToString(DateCulture));
        Prefs.Save();
        return Clock.Today;
    }

    public void ShowOfferPopup(string id, int popupLayout) => Open(id, popupLayout, fromNotification: false);

    private static void Open(string id, int layout, bool fromNotification) => ViewFramework.OpenScreen(
        "IntroductoryOfferPopup",
        new IntroductoryPopupData { offerId = id, placement = "paygoffer_result", layout = layout, fromNotification = fromNotification });

    private static string CountKey(string id) => OFFER_SHOW_COUNT_PREF.Replace("{0}", id);
    private static void Log(string text) => LogV2.Log("[Offer] " + text);

    private static void Store(string key, int value)
    {
        Prefs.SetInt(key, value);
        Prefs.Save();
    }

    /// <summary>
    /// Both thresholds must be met; totalLabel only changes the log text.
    /// </summary>
    private bool IsReached(OfferConfig offer, string totalLabel)
    {
        var days = GetDayDiff();
        Log($"dayDiff: {days} {totalLabel}: {SongStarts}");
        return days >= offer.dayDiff && SongStarts >= offer.songStart;
    }
}

/// <summary>What the offer's screen is opened with.</summary>
public sealed class IntroductoryPopupData
{
    public string offerId = "";
    public string placement = "";
    public int layout = 1;
    public bool fromNotification;
}
