/*
 * Sends ad events to the game's AdsAnalyticsHelper and reads from the event log which analytics
 * and attribution events come out. Send empties the log's lines, handles one event and returns the
 * names it caused, so a result belongs to that event alone; Attributions then searches the same
 * lines for what went to attribution. Counters and the state of an ad session live on between
 * calls, which makes the order of the Send calls part of each test. xUnit creates the class anew
 * for each test, so a test begins with its own game and log.
 */
using System.Text.RegularExpressions;
using Starlume.Engine;
using static Starlume.AdsEventType;

namespace Starlume.Game.Tests.Ads;

public sealed class AdAnalyticsTests : IDisposable
{
    /// <summary>
    /// These constants hold event keys separated by blanks, in the order in which they are logged,
    /// because the table compares the joined keys as text.
    /// </summary>
    private const string Context = "connection location accumulated_count";
    private const string Song = "song_qvn_id song_name song_unlock_type";
    /// <summary>
    /// Differs from Song by the session id, which stands before song_unlock_type here. Rows that
    /// use Song add that key after it where they expect it, so the two can't be swapped.
    /// </summary>
    private const string PlayedSong = "song_qvn_id song_name song_session_id song_unlock_type";
    private const string Item = "unlock_cost unlock_progress cosmetic_id";

    private readonly GameDriver _game = new(20);
    /// <summary>
    /// Field initialisers run in the order of the text, so the log starts to listen after the game
    /// has been built.
    /// </summary>
    private readonly EventLog _log = EventLog.Listen();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Each_event_has_its_name_keys_and_attribution_status()
    {
        (AdsEventType Type, string Placement, string Name, string Keys, string OldKeys, string Status)[] table =
        [
            (INTER_REQUEST, "", "fullads_request", $"{Context} From Retry_Count ad_source", "From Retry_Count status ad_source",
                "ads_request"),
            (INTER_LOAD_FAILED, "", "fullads_request_failed", $"{Context} From Response_Time Retry_Count ad_source",
                "From Response_Time Retry_Count status ad_source", ""),
            (INTER_SHOW_READY, "", "fullads_show_ready", $"{Context} {Song} ad_source", "From status ad_source", ""),
            (INTER_SHOW_NOTREADY, "", "fullads_show_notready", $"{Context} {Song} song_session_id ads_session_id ad_source placement From",
                "status ad_source", "ads_show_notready"),
            (INTER_OPEN, "", "fullads_show", $"{Context} {Song} song_session_id ads_session_id ad_source placement From",
                "status placement ad_source From", "ads_show"),
            (INTER_SHOW_SUCCESS, "", "fullads_finish", $"{Context} {Song} ad_source placement From", "status ad_source From", "ads_finish"),
            (INTER_SHOW_FAILED, "", "fullads_show_failed",
                $"{Context} {Song} song_session_id error_code ads_session_id ad_source placement From",
                "status error_code ad_source From", "ads_expired ads_show_fail"),
            (REWARD_ADS_LOAD_FAILED, "x", "VideoAds_Request_Failed", "duration ad_source adsid", "duration ad_source adsid",
                "ads_request_failed"),
            (REWARD_ADS_SHOW_NOTREADY, "x", "videoads_show_notready", $"{Context} {PlayedSong} reward ad_source from", "ad_source from",
                "ads_show_notready"),
            (REWARD_ADS_SHOW_NOTREADY, "shop", "videoads_show_notready", $"connection location reward {Item} ad_source from",
                "ad_source from",
                "ads_show_notready"),
            (REWARD_ADS_OPEN, "x", "videoads_show", $"ad_source {Context} {PlayedSong} reward from adsid", "ad_source from adsid",
                "ads_show ads_show"),
            (REWARD_ADS_SHOW_FAILED, "shop", "videoads_show_failed",
                $"connection location reward accumulated_count {Item} ad_source from adsid",
                "ad_source from adsid", "ads_error"),
            (REWARD_ADS_REWARD_RECEIVED, "", "videoads_finish", $"{Context} {Song} reward ad_source adsid", "ad_source adsid",
                "ads_finish"),
            (BANNERADS_REQUEST_FAILED, "", "bannerads_request_failed", "adsid retry_count response_time status",
                "adsid retry_count response_time status", ""),
            (BANNERADS_REQUEST_SUCCESS, "", "bannerads_request_success", "From Retry_Count Response_Time status",
                "From Retry_Count Response_Time status", ""),
        ];
        foreach (var row in table)
        {
            Assert.Equal(row.Keys, KeysOf(option: 1));
            // The statuses come from the lines of the last Send, the one with option 1. This has
            // to stand between the two calls of KeysOf, as the second one empties the log again.
            // An event may cause several statuses, such as "ads_expired ads_show_fail".
            Assert.Equal(row.Status, string.Join(' ', Attributions("af_status\":\"(\\w+)")));
            Assert.Equal(row.OldKeys, KeysOf(option: 0));

            string KeysOf(int option)
            {
                // Option 0 selects the old names and keys and option 1 the new ones, so the name
                // looked up below is converted for option 0.
                AnalyticsHelper.ForcedAnalyticOption = option;
                // Begins a new ad session, since a session logs an event only once and the second
                // pass over a row would otherwise find nothing.
                Send(INTER_SHOW_CALLED);
                Send(row.Type, row.Placement);
                return string.Join(' ', _log.Last(option == 0 ? AnalyticsHelper.ConvertToOldEventName(row.Name) : row.Name).Data.Keys);
            }
        }
    }

    [Fact]
    public void A_session_logs_an_event_once_while_its_counts_go_on()
    {
        Send(INTER_SHOW_CALLED);
        Assert.Equal("fullads_click fullads_click_1", Send(INTER_CLICK));
        // Within one session the plain click event isn't repeated, but its numbered companion goes
        // on to 2.
        Assert.Equal("fullads_click_2", Send(INTER_CLICK));
        Assert.Equal("FullAds_Expired fullads_show_failed", Send(INTER_SHOW_FAILED));
        Assert.Equal("", Send(INTER_SHOW_FAILED));
        Send(INTER_SHOW_CALLED);
        Assert.Equal("fullads_click", Send(INTER_CLICK));
        // The third click comes in a new session, so the plain event is logged again, and its
        // count covers both sessions.
        Assert.Equal("3", _log.Last("fullads_click")["accumulated_count"]);
        Assert.Equal(3, LogActionService.Instance.GetLogAction().ClickAds);
    }

    [Fact]
    public void A_buyer_of_no_ads_logs_only_what_was_really_seen()
    {
        PlayerDataService.Instance.SetRemoveAds(1);
        // The query is lazy: Send runs only when ToList below walks through the types. Walking
        // through it twice would send the events again and spoil the counts checked after it.
        var logged = Enum.GetValues<AdsEventType>().Where(type => $"{type}".StartsWith("INTER") && Send(type).Length > 0);
        Assert.Equal([INTER_OPEN, INTER_CLICK], logged.ToList());
        // The one opened ad raises COUNTADS to 1, while INC_FULL_ADS stays at 0 for a buyer.
        Assert.Equal((1, 0), (Prefs.GetInt("COUNTADS"), Prefs.GetInt("INC_FULL_ADS")));
        Assert.Equal("VideoAds_Cancel", Send(REWARD_ADS_CLOSE));
    }

    [Fact]
    public void Milestones_come_at_their_numbers()
    {
        // The location becomes part of the milestone's name, as in videoads_show_revive_min2.
        SceneManager.Instance.SceneLocation = SceneLocationForAnalytics.revive;
        // The number before the colon tells which event of ten brought the milestone. A "min"
        // milestone comes one event after its number: min_2 at the third ad and min_3 at the
        // fourth, while Interstitial_Ads_10 comes at exactly ten.
        Assert.Equal("3:full_ads_show_min_2 4:full_ads_show_min_3 10:Interstitial_Ads_10",
            Repeat(INTER_OPEN, () => Attributions(@"^AttributionSdk: (full_ads\w+|Interstitial\w+)")));
        Assert.Equal("3:videoads_show_revive_min2 5:Video_Ads_5 10:Video_Ads_10",
            Repeat(REWARD_ADS_OPEN, () => Attributions(@"^AttributionSdk: (\w+_min2|Video_Ads_\d+) with [01] values")));
        // After ten opened videos the stored counter reads 5, while the user property RAd has gone
        // on to 10.
        Assert.Equal((5, "10"), (Prefs.GetInt("accumulate_count_videoads_show"), AnalyticsSdk.UserProperties["RAd"]));
        // The first name is the click event itself, so it is skipped and only the numbered ones at
        // 2 and 4 remain.
        Assert.Equal("2:videoads_click_2 4:videoads_click_4", Repeat(REWARD_ADS_CLICK, () => _log.Names.Skip(1)));

        // SelectMany reads the names of one event to the end before it sends the next, which
        // matters because Send empties the log that they come from.
        string Repeat(AdsEventType type, Func<IEnumerable<string>> read) => string.Join(' ', Enumerable.Range(1, 10).SelectMany(number =>
        {
            Send(type);
            return read().Select(name => $"{number}:{name}");
        }));
    }

    [Fact]
    public void A_video_reports_its_song_or_shop_item_and_banners_are_throttled()
    {
        var song = GameDriver.Song(102);
        GlobalService.Instance.rewardedSongData = song;
        Send(REWARD_ADS_OPEN);
        Assert.Equal(song.songName, _log.Last("videoads_show")["song_name"]);
        Send(REWARD_ADS_CLOSE);
        // Closing the video clears the song, so a later video can't be reported under it.
        Assert.Null(GlobalService.Instance.rewardedSongData);

        AnalyticsContext.SelectedShopItem = new() { id = 7, amount = 4 };
        PlayerDataService.Instance.GetPlayerData().ShopData.shopItemProgress.Add(new() { itemId = 7, progressAmount = 2 });
        Send(REWARD_ADS_OPEN, "shop");
        Assert.Contains("unlock_cost=4 unlock_progress=2 cosmetic_id=7", $"{_log.Last("videoads_show")}");
        Send(REWARD_ADS_REWARD_RECEIVED, "shop");
        // The reward event already counts the step just earned: 2 were stored before, so it
        // reports 3.
        Assert.Equal("3", _log.Last("videoads_finish")["unlock_progress"]);

        var now = Clock.UtcNow;
        // The clock returns the captured variable, so time stands still until the loop below moves
        // it.
        Clock.WallClock = () => now;
        // The second banner comes 0.5 seconds after the first and is dropped. The third comes 0.6
        // seconds later, 1.1 after the last one logged, and is logged again.
        foreach (var (seconds, expected) in new[] { (2, "bannerads_show"), (0.5, ""), (0.6, "bannerads_show") })
        {
            now = now.AddSeconds(seconds);
            Assert.Equal(expected, Send(BANNERADS_SHOW));
        }
    }

    /// <summary>Returns the names of the analytics events that it causes.</summary>
    private string Send(AdsEventType type, string placement = "")
    {
        // Without this, names and statuses of earlier events would be mixed into the result.
        _log.Lines.Clear();
        GameDriver.Find<AdsAnalyticsHelper>().HandleTrackingEvent(
            new() { type = type, adsNetworkId = AdsV2_IronSrc.ID, placementId = placement });
        return string.Join(' ', _log.Names);
    }

    /// <summary>
    /// Takes the first group of the first match in each line and drops lines without a match, so a
    /// pattern has to capture the part that is wanted.
    /// </summary>
    private List<string> Attributions(string pattern) =>
        [.. _log.Lines.Select(line => Regex.Match(line, pattern)).Where(match => match.Success).Select(match => match.Groups[1].Value)];
}
